#include "tests/battle/battle_fixture.h"

using StageTest = BattleFixture;

TEST_F(StageTest, ANewHeroClearsStageAfterStage) {
    BattleMgr::SInitStage();
    for (int i = 0; i < 60; ++i) {
        Step(5);
        printf("%d s: stage %d wave %d/%d alive %d left %d hp %.2f state %d pos %.1f %.1f pause %d lv %d\n",
               i * 5 + 5, Stage(), Battle().flow.iWave, Battle().flow.iTotalWave, Battle().monsters.Alive(),
               Battle().clock.iStageTimeLeft, Battle().qzChar.GetHpPer(), int(Battle().qzChar.State()),
               Battle().qzChar.GetPos().x, Battle().qzChar.GetPos().y, CreatureBase::B_BattlePause,
               DataHandler::PlayData->playerLv);
    }
}
