#include "battle/modes/stage_mode.h"

#include "assets/sounds.h"
#include "battle/battle_parts.h"
#include "battle/spawn_stage.h"
#include "data/store/books.h"
#include "data/store/conditions.h"
#include "data/store/passes.h"
#include "data/store/player.h"
#include "data/store/stages.h"
#include "engine/base/random.h"

using DataHandler::PlayData;

void StageMode::OneSecond(int left) {
    battle_.hud.ShowTime(left);
}

void StageMode::SummonWave() {
    const int stage = PlayData->curStage;
    const bool last = battle_.flow.iWave == battle_.flow.iTotalWave;
    if (last) {
        battle_.hud.BossIncoming();
        Sounds::PlayEffect(SoundName::SummonBoss);
    }
    StageWaves::Spawn(DataHandler::GetArea(stage), stage, last, battle_.qzChar.Position().XY(), Dice(),
                      battle_.monsters.NewWave());
    battle_.monsters.SendWave();
}

void StageMode::ShowWave() {
    battle_.hud.waves.Show(battle_.flow.iWave, battle_.flow.iTotalWave,
                           StageWaves::EndsWithBoss(PlayData->curStage));
}

void StageMode::EnemyDied(Rank cls, int monsterId, Vec3 position) {
    DataHandler::CountBookKill(monsterId);
    DataHandler::AddPassProgress(eCondition::MonsterCnt, 1);
    DataHandler::AddRecord(eCondition::MonsterCnt, 1);
    battle_.rewards.EnemyFell(cls, position);
}

void StageMode::Won() {
    StageFlow& flow = battle_.flow;
    flow.bChangeArea = !battle_.bRetry && PlayData->curStage % 100 >= DataHandler::Const->stageMax;
    DataHandler::ClearStage(!battle_.bRetry);
    DataHandler::AddRecord(eCondition::StageClearCnt, 1);
    if (flow.bChangeArea) {
        flow.Queue(0);
        flow.Say();
    }
    flow.Play(flow.bChangeArea ? StageFlow::ChangeArea : StageFlow::ChangeStage);
    battle_.rewards.ClearReward(battle_.qzChar.Position());
}

void StageMode::Lost() {
    battle_.flow.bChangeArea = PlayData->curStage % 100 == 1 && PlayData->curStage >= 200;
    DataHandler::FailStage();
    battle_.bRetry = true;
    PlayData->stageRepeat = true;
    PlayData->Save();
    battle_.hud.SetRetry(true);
    battle_.flow.Defeat();
}
