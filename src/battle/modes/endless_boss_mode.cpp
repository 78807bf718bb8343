#include "battle/modes/endless_boss_mode.h"

#include "battle/battle_parts.h"
#include "core/localization_text.h"
#include "data/store/arcade.h"
#include "data/store/guild.h"
#include "engine/base/random.h"

namespace {

constexpr SideMode::Ending RaidEnd{.seconds = 1.5f, .question = 351};
constexpr SideMode::Ending ArcadeEnd{.seconds = 1.5f, .question = 971, .cameraFollows = true};
constexpr int Taunts = 4;

bool IsArcade(const BattleParts& battle) {
    return battle.type == eBattleType::Arcade;
}

}  // namespace

EndlessBossMode::EndlessBossMode(BattleParts& battle, Ended ended)
    : SideMode(battle, IsArcade(battle) ? ArcadeEnd : RaidEnd, std::move(ended)),
      arcade_(IsArcade(battle)),
      bar_(battle.hud.Parts(), arcade_ ? "arcade_step" : "guild_sosstep") {
    std::vector<BigInt> steps;
    if (arcade_) steps = DataHandler::arcade.bossHealths;
    for (const dGuildSosStep& step : DataHandler::guild.raidSteps)
        if (!arcade_) steps.push_back(step.hp);
    hp_.Start(std::move(steps));
    bar_.ShowStep(hp_);
}

void EndlessBossMode::OneSecond(int left) {
    if (arcade_ && Dice().Int(0, 4) == 0) iStageTimeTemp = left;  // it keeps quiet in this second
    bar_.ShowTime(left);
}

void EndlessBossMode::AddDamageRecord(bool bfriendly, const BigInt& bidmg, float left) {
    SideMode::AddDamageRecord(bfriendly, bidmg, left);
    if (bfriendly) return;
    if (hp_.Take(bidmg)) bar_.ShowStep(hp_);
    bar_.ShowLeft(hp_);
    if (arcade_) {
        bar_.ShowTotal(result_.damage.biBattleDmg);
        Taunt();
    } else {
        bar_.ShowNumbers(hp_);
    }
}

void EndlessBossMode::Taunt() {
    if (std::exchange(iStageTimeTemp, battle_.clock.iStageTimeLeft) == battle_.clock.iStageTimeLeft) return;
    const float side = Dice().Int(0, 2) == 0 ? -1.f : 1.f;
    const Vec2 place{side * Dice().Float(180, 420), Dice().Float(50, 200)};
    battle_.hud.ShowTalkBoxStand(
        place, LocalizationText::GetText("talkenemy" + std::to_string(Dice().Int(0, Taunts))));
}

void EndlessBossMode::Finish(bool won) {
    result_.iBattleStep = hp_.iBattleStep();
    SideMode::Finish(won);
}
