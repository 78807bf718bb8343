#include "battle/modes/raid_mode.h"

#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "combat/fighters/monster.h"
#include "core/format_string.h"
#include "store/families/guild.h"
#include "store/families/player.h"
#include "store/rows.h"

namespace {

constexpr Vec2 BossPlace{7, -6};
constexpr float RestSeconds = 2.7f, WindUpSeconds = 0.1f, AfterSeconds = 0.2f;
// The first part of RestSeconds, in which the last attack's clip ends.
constexpr float RecoverSeconds = 0.8f;

std::vector<BigInt> StepHealth() {
    std::vector<BigInt> steps;
    for (const dGuildSosStep& step : DataHandler::guild.raidSteps) steps.push_back(step.hp);
    return steps;
}

const dGuildSosStep& Step(int index) {
    return RowOf(DataHandler::guild.raidSteps, index, "raid step");
}

}  // namespace

RaidMode::RaidMode(Battle& battle)
    : EndlessBossMode(battle, BattleKinds::Raid, StepHealth(), "guild_sosstep") {}

BattlePlan RaidMode::Plan() const {
    return {.background = DataHandler::guild.rules->bgId, .seconds = DataHandler::guild.rules->timeout};
}

void RaidMode::SetUpEnemies() {
    SummonBoss(DataHandler::Const->guildSosMon, Step(0).def, BossPlace);
    Delay(1, [this] { Boss().PlayClip("move", true); });  // The boss has arrived and stamps its feet.
}

void RaidMode::ShowFigures() {
    bar_.ShowFigures(FormatString::TextCountPerOrangeBlank(FormatString::TextBigNumber(health_.Left()),
                                                           FormatString::TextBigNumber(health_.Whole())));
}

// Hits the hero until the battle closes. Defense doesn't help against these hits.
Routine RaidMode::Attack() {
    for (;;) {
        const BigInt attack = Step(health_.Row()).atk;
        co_await Seconds(RecoverSeconds);
        Boss().PlayClip("idle", true);
        co_await Seconds(RestSeconds - RecoverSeconds);
        Boss().PlayClip("attack", false);
        battle_.combat.sounds.Play(FightSound::Laser);
        co_await Seconds(WindUpSeconds);
        battle_.combat.dispatch.Friends().Strike({.attack = attack, .pierce = Damage::Rate});
        co_await Seconds(AfterSeconds);
    }
}

void RaidMode::Won() {
    Boss().PlayClip("die", false);
    EndlessBossMode::Won();
}

void RaidMode::Lost() {
    Boss().PlayClip("idle", true);
    EndlessBossMode::Lost();
}
