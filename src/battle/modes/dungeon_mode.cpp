#include "battle/modes/dungeon_mode.h"

#include "battle/battle.h"
#include "battle/spawn/dungeon_waves.h"
#include "combat/fighters/hero.h"
#include "combat/fighters/monster.h"
#include "core/localization_text.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "store/families/books.h"
#include "store/families/dungeons.h"
#include "store/families/robots.h"
#include "ui/popups/question_popup.h"

namespace {

// The mud of the Stone Quarry takes a fraction of the hero's speed, and more at each level. He recovers
// within SlowSeconds after leaving it.
constexpr float SlowSeconds = 0.5f, InitialSlow = 0.4f, SlowPerLevel = 0.02f;

const dDungeonInfo& InfoOf(const DungeonKind& dungeon) {
    static const dDungeonInfo none;
    const dDungeonInfo* info = DataHandler::GetDungeonRow(dungeon.battle.type);
    return info ? *info : none;
}

// Returns the level's number as the player sees it: in the robot lab, levels count from 1 again for
// each robot.
int ShownLevelNumber(eBattleType dungeon, int level) {
    return dungeon == eBattleType::RobotDungeon ? DataHandler::GetRobotVersion(level) : level;
}

}  // namespace

DungeonMode::DungeonMode(Battle& battle, eBattleType dungeon, int level)
    : SideMode(battle, DungeonKindOf(dungeon).battle), dungeon_(DungeonKindOf(dungeon)), level_(level) {}

DungeonWaves DungeonMode::Waves() const {
    return {dungeon_, InfoOf(dungeon_), level_};
}

BattleSetup DungeonMode::Setup() const {
    const dDungeonInfo& info = InfoOf(dungeon_);
    return {.background = info.bgId,
            .seconds = info.timeOut,
            .waves = info.wave,
            .title = Text::Format(LocalizationText::GetText(dungeon_.titleKey),
                                  ShownLevelNumber(dungeon_.battle.type, level_))};
}

void DungeonMode::OnBegin() {
    SideMode::OnBegin();
    DataHandler::ClearDungeonBookKills();  // The Monster Book counts this level's kills only after a victory.
}

void DungeonMode::SetUpEnemies() {
    for (const SpawnOrder& kind : Waves().MonsterKinds()) battle_.monsters.LoadFigures(kind.slots, kind.row);
    // Does nothing in dungeons without mud.
    battle_.scenery.SetSlow(battle_.combat, SlowSeconds, InitialSlow + SlowPerLevel * float(level_));
}

void DungeonMode::SendWave() {
    for (const SpawnOrder& order :
         Waves().Orders(battle_.flow.WaveNumber(), battle_.hero.Position().XY(), GameRandom())) {
        const int slot = battle_.monsters.Spawn(order);
        if (!order.asleep || slot < 0) continue;
        sleepingBossSlot_ = slot;
        battle_.monsters.At(slot).PlayClip("idle2", true);
    }
}

void DungeonMode::OnEnemyDied(const Fighter& enemy) {
    SideMode::OnEnemyDied(enemy);
    DataHandler::CountDungeonBookKill(battle_.monsters.SpawnOrderOf(enemy.Slot()).row.id);
    if (sleepingBossSlot_ < 0 || battle_.monsters.AliveCount() != 1) return;
    Monster& boss = battle_.monsters.At(std::exchange(sleepingBossSlot_, -1));
    boss.Wake();
    boss.PlayClip("idle", true);
    battle_.hud.AnnounceBoss();
}

void DungeonMode::OnWon() {
    DataHandler::AddDungeonBookKills();
    QuestionPopup::DeclineGroup(BattleKind::LeaveQuestion::PopupGroup);
    battle_.hud.speech.Say(Speech::Victory);
    PublishResult(BattleResult::Outcome::Won);
}

void DungeonMode::OnLost() {
    battle_.hud.speech.Say(Speech::Defeat);
    PublishResult(BattleResult::Outcome::Lost);
    battle_.BeginStage(Transitions::AfterDefeat);
}

void DungeonMode::ShowAwakening() {
    battle_.hud.results.ShowAwakening(level_);
}
