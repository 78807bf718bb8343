/*
 * Plays one stage and passes its outcome on to the player's progress. The first wave rolls the
 * rewards, each death counts towards the records and drops loot, and the victory grants what was
 * rolled. Both endings update the progress first and begin the next stage last.
 */
#include "battle/modes/stage_mode.h"

#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "battle/spawn/stage_waves.h"
#include "combat/fighters/hero.h"
#include "core/format_string.h"
#include "engine/base/random.h"
#include "store/families/books.h"
#include "store/families/conditions.h"
#include "store/families/passes.h"
#include "store/families/player.h"
#include "store/families/stages.h"

using DataHandler::GetArea;
using DataHandler::PlayData;

// Keeps its own copy of the number, because curStage can move on while this battle still needs the
// stage it was fought on.
StageMode::StageMode(Battle& battle) : BattleMode(battle, BattleKinds::Stage), stage_(PlayData->curStage) {}

BattleSetup StageMode::Setup() const {
    // The number holds the area in its hundreds and the stage in the rest: 1203 becomes "12-3".
    return {.background = GetArea(stage_).bgId,
            .seconds = DataHandler::Const->stageTimeout,
            .waves = GetArea(stage_).wave,
            .endsWithBoss = StageWaves::EndsWithBoss(stage_),
            .title = Text::Format("{0:#,0}-{1}", stage_ / 100, stage_ % 100)};
}

void StageMode::SetUpEnemies() {
    for (const StageWaves::StageMonster& monster : StageWaves::Monsters)
        battle_.monsters.LoadFigures(monster.slots, monster.RowIn(GetArea(stage_)));
}

void StageMode::SendWave() {
    const bool last = battle_.flow.IsLastWave();
    // Must come before the wave appears, since deaths drop loot from what was rolled.
    if (battle_.flow.WaveNumber() == 1) battle_.rewards.RollRewards(GetArea(stage_));
    const SpawnOrders orders =
        StageWaves::Orders(GetArea(stage_), stage_, last, battle_.hero.Position().XY(), GameRandom());
    if (last) battle_.hud.AnnounceMonster(orders.front().row.id, StageWaves::EndsWithBoss(stage_));
    battle_.monsters.Spawn(orders);
}

void StageMode::OnEnemyDied(const Fighter& enemy) {
    DataHandler::CountBookKill(battle_.monsters.SpawnOrderOf(enemy.Slot()).row.id);
    DataHandler::AddPassProgress(eCondition::MonsterCnt, 1);
    DataHandler::AddRecord(eCondition::MonsterCnt, 1);
    battle_.rewards.DropLoot(enemy.GetRank(), enemy.Position());
}

void StageMode::OnWon() {
    const bool advances = !PlayData->stageRepeat;
    // Is worked out from stage_ before ClearStage changes the progress. If stageMax were 20, stage
    // 1220 would leave its area, but not while the player repeats it.
    const bool leavesArea = advances && stage_ % 100 >= DataHandler::Const->stageMax;
    DataHandler::ClearStage(advances);
    DataHandler::AddRecord(eCondition::StageClearCnt, 1);
    if (leavesArea) battle_.hud.speech.Say(Speech::Victory);

    // Gold and experience are those of the stage that is played next.
    battle_.hud.results.ShowReward(battle_.rewards.Grant(GetArea(PlayData->curStage), battle_.hero));
    battle_.BeginStage(leavesArea ? Transitions::NextArea : Transitions::NextStage);
}

void StageMode::OnLost() {
    battle_.hud.speech.Say(Speech::Defeat);
    // Comes before BeginStage, because a new StageMode takes its number from curStage.
    DataHandler::FailStage();
    battle_.hud.ShowRepeat();
    battle_.BeginStage(Transitions::AfterDefeat);
}
