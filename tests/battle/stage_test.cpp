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
TEST_F(StageTest, Dbg) {
    BattleMgr::SInitStage();
    Step(2.5);
    BattleParts& battle = Battle();
    battle.clock.iStageTimeLeft = 1'000'000;
    battle.monsters.Clear();
    CreatureStatus strong;
    strong.ChangeStatus(1, BigInt::PowerOfTen(30), 100, 0, 0, 350'000, 1'000'000, 2, 1e8f, 0, 0, 0, 1'000'000, 0, 0,
                        1'000'000);
    battle.qzChar.SetStatus({1000, BigInt::PowerOfTen(30), 100, 0, 1'500'000, 1'000'000, 1'000'000, 3, 1000, 0,
                             200'000, 0, 1'000'000, 0, 0, 1'000'000},
                            false, false, 1);
    for (int i = 0; i < Battlefield::Monsters; ++i)
        battle.monsters.Summon({{i, 1}, strong, 1, {Dice().Float(-15, 15), Dice().Float(-10, 8)}, 0});
    for (int i = 0; i < 10; ++i) { Step(1);
        int n[12]{}; for (int k=0;k<222;++k) n[int(battle.monsters.At(k).State())]++;
        printf("pause %d hero %d hp %.3f idle %d move %d attack %d shown %d able %d\n", CreatureBase::B_BattlePause, int(battle.qzChar.State()), battle.qzChar.GetHpPer(), n[0], n[1], n[2], battle.monsters.At(3).Running(), battle.combat.field.able.Has(3)); }
}
