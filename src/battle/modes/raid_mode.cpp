#include "battle/modes/raid_mode.h"

#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "combat/fighters/monster.h"
#include "core/format_string.h"
#include "store/families/guild.h"
#include "store/families/player.h"
#include "store/rows.h"

namespace {

constexpr Vec2 BossPosition{7, -6};
constexpr float RestSeconds = 2.16f;
// The boss breathes fire this long after its clip has begun.
constexpr float BreathSeconds = 0.54f;
constexpr float WindUpSeconds = 0.1f, FollowThroughSeconds = 0.2f;
// The first part of RestSeconds, in which the previous attack's clip still plays.
constexpr float RecoverSeconds = 0.8f;

std::vector<BigInt> StepHealths() {
    std::vector<BigInt> steps;
    for (const dGuildSosStep& step : DataHandler::guild.raidSteps) steps.push_back(step.hp);
    return steps;
}

const dGuildSosStep& StepAt(int index) {
    return RowOf(DataHandler::guild.raidSteps, index, "raid step");
}

}  // namespace

RaidMode::RaidMode(Battle& battle)
    : EndlessBossMode(battle, BattleKinds::Raid, StepHealths(), "guild_sosstep") {}

BattleSetup RaidMode::Setup() const {
    return {.background = DataHandler::guild.rules->bgId, .seconds = DataHandler::guild.rules->timeout};
}

void RaidMode::SetUpEnemies() {
    SummonBoss(DataHandler::Const->guildSosMon, StepAt(0).def, BossPosition);
    Delay(1, [this] { Boss().PlayClip("move", true); });  // The boss has arrived and stamps its feet.
}

void RaidMode::ShowNumbers() {
    bar_.ShowNumbers(FormatString::TextCountPerOrangeBlank(
        FormatString::TextBigNumber(health_.Remaining()), FormatString::TextBigNumber(health_.StepHealth())));
}

// Hits the hero until the battle ends. Defense doesn't help against these hits.
Routine RaidMode::Attack() {
    for (;;) {
        const BigInt attack = StepAt(health_.RowIndex()).atk;
        co_await Seconds(RecoverSeconds);
        Boss().PlayClip("idle", true);
        co_await Seconds(RestSeconds - RecoverSeconds);
        Boss().PlayClip("attack", false);
        co_await Seconds(BreathSeconds);
        battle_.combat.sounds.Play(FightSound::Laser);
        co_await Seconds(WindUpSeconds);
        battle_.combat.targets.Friends().ApplyHit({.attack = attack, .pierce = FullRate});
        co_await Seconds(FollowThroughSeconds);
    }
}

void RaidMode::OnWon() {
    Boss().PlayClip("die", false);
    EndlessBossMode::OnWon();
}

void RaidMode::OnLost() {
    Boss().PlayClip("idle", true);
    EndlessBossMode::OnLost();
}
