#include "battle/modes/dungeon_mode.h"

#include "battle/battle.h"
#include "battle/spawn/dungeon_waves.h"
#include "combat/fighters/hero.h"
#include "combat/fighters/monster.h"
#include "core/localization_text.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "main_layer/hud.h"
#include "store/derived/lost_fights.h"
#include "store/families/books.h"
#include "store/families/dungeons.h"
#include "store/families/robots.h"
#include "ui/popups/question_popup.h"
#include "ui/screens/views.h"

namespace {

// The offer of the next level ends after it has been visible for OfferSeconds. While a screen covers it, it
// waits longer, but not forever, because the player may have put the game away.
constexpr int OfferSeconds = 8, CoveredOfferSeconds = 180;

// The scenery of some dungeons slows the hero, and more so at each level.
constexpr float SlowSeconds = 0.5f, SlowAtFirst = 0.4f, SlowPerLevel = 0.02f;

const dDungeonInfo& InfoOf(const DungeonKind& dungeon) {
    static const dDungeonInfo none;
    const dDungeonInfo* info = DataHandler::GetDungeonRow(dungeon.battle.type);
    return info ? *info : none;
}

// Returns the level's number as the player sees it: in the lab, levels count from 1 again for each robot.
int ListedLevel(eBattleType dungeon, int level) {
    return dungeon == eBattleType::RobotDungeon ? DataHandler::GetVersionFromLab(level) : level;
}

}  // namespace

DungeonMode::DungeonMode(Battle& battle, eBattleType dungeon, int level)
    : SideMode(battle, DungeonKindOf(dungeon).battle), dungeon_(DungeonKindOf(dungeon)), level_(level) {}

DungeonWaves DungeonMode::Waves() const {
    return {dungeon_, InfoOf(dungeon_), level_};
}

BattlePlan DungeonMode::Plan() const {
    const dDungeonInfo& info = InfoOf(dungeon_);
    return {.background = info.bgId,
            .seconds = info.timeOut,
            .waves = info.wave,
            .boss = Waves().EndsWithBoss(),
            .title = Text::Format(LocalizationText::GetText(dungeon_.title),
                                  ListedLevel(dungeon_.battle.type, level_))};
}

void DungeonMode::Begun() {
    SideMode::Begun();
    DataHandler::DropSideBookKills();  // The Monster Book counts this level's kills only after a victory.
}

void DungeonMode::SetUpEnemies() {
    for (const SpawnOrder& kind : Waves().Kinds()) battle_.monsters.Dress(kind.slots, kind.row);
    battle_.scenery.SetSlow(battle_.combat, SlowSeconds, SlowAtFirst + SlowPerLevel * float(level_));
}

void DungeonMode::SendWave() {
    for (const SpawnOrder& order :
         Waves().Orders(battle_.flow.Wave(), battle_.hero.Position().XY(), Dice())) {
        const int slot = battle_.monsters.Summon(order);
        if (!order.asleep || slot < 0) continue;
        sleeper_ = slot;
        battle_.monsters.At(slot).PlayClip("idle2", true);
    }
}

void DungeonMode::EnemyFell(const Fighter& enemy) {
    SideMode::EnemyFell(enemy);
    DataHandler::CountSideBookKill(battle_.monsters.OrderOf(enemy.Place()).row.id);
    if (sleeper_ < 0 || battle_.monsters.Alive() != 1) return;
    Monster& boss = battle_.monsters.At(std::exchange(sleeper_, -1));
    boss.Wake();
    boss.PlayClip("idle", true);
    battle_.hud.AnnounceBoss();
}

void DungeonMode::Won() {
    DataHandler::KeepSideBookKills();
    QuestionPopup::Withdraw(BattleKind::Question::Group);
    battle_.hud.speech.SayBelowWindow(Speech::Victory);
    Tell(BattleResult::Outcome::Won);
}

void DungeonMode::Lost() {
    LostFights::Note(dungeon_.battle.type, level_);
    battle_.hud.speech.Say(Speech::Defeat);
    Tell(BattleResult::Outcome::Lost);
    battle_.BeginStage(Transitions::AfterDefeat);
}

void DungeonMode::ShowReward(const std::vector<nGoods>& goods) {
    battle_.hud.results.ShowReward(goods);
}

void DungeonMode::ShowAwakening() {
    battle_.hud.results.ShowAwakening(level_);
}

Answer<bool> DungeonMode::OfferNextLevel(const nGoods& ticket) {
    offering_ = true;
    if (OnField()) {
        const bool tooHard = IsFarTooHard(dungeon_.battle.type, level_ + 1);
        battle_.hud.results.OfferNext(ticket, tooHard, [this](bool accepted) {
            goesOn_ = accepted;
            offering_ = false;
        });
        CountOfferDown(OfferSeconds, CoveredOfferSeconds);
    }
    return {Until([this] { return !offering_ || !OnField(); }), {shared_from_this(), &goesOn_}};
}

void DungeonMode::AskToLeave() {
    if (offering_) return battle_.hud.results.AnswerOffer(false);
    SideMode::AskToLeave();
}

void DungeonMode::CountOfferDown(int visibleSeconds, int coveredSeconds) {
    if (!offering_ || !OnField()) return;
    if (Hud::AutoNext()) return battle_.hud.results.AnswerOffer(true);  // The player has ticked it meanwhile.
    if (visibleSeconds == 0 || coveredSeconds == 0) return battle_.hud.results.AnswerOffer(false);
    Delay(1, [=, this] {
        if (Views::Top() == 0)
            CountOfferDown(visibleSeconds - 1, coveredSeconds);
        else
            CountOfferDown(OfferSeconds, coveredSeconds - 1);
    });
}
