// Which monsters come, from a hand-made stage.

#include "battle/battle_tables.h"
#include "battle/spawn_stage.h"
#include "battle/stage_rewards.h"
#include "data/store/goods.h"
#include "data/store/stages.h"
#include "data/store/stat_totals.h"
#include "tests/battle/battle_fixture.h"

namespace {

class SpawnTest : public BattleFixture {
protected:
    void SetUp() override {
        BattleFixture::SetUp();
        DataHandler::Const->waveMonsterCount = 60;
        DataHandler::Const->monEliteHp = 2'000'000;
        DataHandler::Const->monBossHp = 3'000'000;
    }
    static SpawnOrders Wave(int stage, bool last, Vec2 hero = {}) {
        const dArea row{
            .monsterNormal = {1, 2}, .monsterEpic = {3, 4}, .monsterBoss = {5}, .hp = 100, .atk = 10};
        SpawnOrders orders;
        StageWaves::Spawn(row, stage, last, hero, Dice(), orders);
        return orders;
    }
};

TEST_F(SpawnTest, CommonWavesComeFromAllSides) {
    int kinds[2]{}, sides[4]{};
    for (const SpawnOrder& order : Wave(101, false)) {
        ++kinds[order.slots.first / 100];
        EXPECT_EQ(order.slots.count, 100);
        EXPECT_EQ(order.status.health, 100);
        EXPECT_EQ(order.waits, 0);
        const Vec2 from = order.position - Battle::V3_CharOrigin;
        EXPECT_TRUE(std::abs(from.x) >= 15 || std::abs(from.y) >= 10) << "beyond the view";
        ++sides[std::abs(from.x) > 20 ? from.x > 0 : 2 + (from.y > 0)];
    }
    EXPECT_EQ(kinds[0] + kinds[1], 60);
    for (int count : {kinds[0], kinds[1], sides[0], sides[1], sides[2], sides[3]}) EXPECT_GT(count, 3);
}

TEST_F(SpawnTest, TheLastWaveIsOneThatAnnouncesItself) {
    struct Case {
        int stage;
        float hero, x;
        int slot, hp;
    };
    for (const auto [stage, hero, x, slot, hp] :
         {Case{101, 0, 15, 200, 200}, Case{149, 0.1f, -14.9f, 200, 200}, Case{150, -3, 12, 220, 300}}) {
        const SpawnOrders orders = Wave(stage, true, {hero, 4});
        ASSERT_EQ(orders.size(), 1u);
        EXPECT_EQ(orders[0].slots.first / 20 * 20, slot);
        EXPECT_EQ(orders[0].status.health, hp);
        EXPECT_FLOAT_EQ(orders[0].position.x, x);
        EXPECT_EQ(orders[0].position.y, 4);
        EXPECT_EQ(orders[0].waits, 2);
    }
}

TEST_F(SpawnTest, AFullBlockSkipsWhoHasNoRoom) {
    const SpawnOrder order{{0, 3}, Wave(101, false)[0].status, 1, {}};
    for (bool room : {true, true, true, false}) EXPECT_EQ(Parts().monsters.Summon(order), room);
    EXPECT_EQ(Parts().monsters.Alive(), 3);
}

TEST_F(SpawnTest, ChestsAreWonAtTheStartAndGrantedAtTheEnd) {
    dArea& row = DataHandler::stages.areas[0];
    row.normalBox = 5;
    row.normalBoxCnt = 1;
    row.gearBox = row.accBox = row.petBox = 0;
    DataHandler::PlayData->curStage = 101;
    StageRewards& rewards = Parts().rewards;

    DataHandler::Const->normalBoxRate = 0;
    rewards.GetStageItemGetPercent();
    EXPECT_TRUE(rewards.Chests().empty());
    DataHandler::Const->normalBoxRate = 1'000'000;
    rewards.GetStageItemGetPercent();
    EXPECT_EQ(rewards.Chests(), std::vector{5});

    const int before = DataHandler::GetBoxCount(5);
    rewards.EnemyFell(Rank::Elite, {});
    EXPECT_GE(Parts().drops.Shown(), 3);  // gold, experience, the box
    EXPECT_EQ(DataHandler::GetBoxCount(5), before);
    rewards.ClearReward({});
    EXPECT_EQ(DataHandler::GetBoxCount(5), before + 1);

    rewards.GetStageItemGetPercent();
    rewards.NoReward();
    rewards.ClearReward({});
    EXPECT_EQ(DataHandler::GetBoxCount(5), before + 1);

    row.normalBoxCnt = 3;  // as many as the window shows
    rewards.GetStageItemGetPercent();
    rewards.ClearReward({});
    EXPECT_EQ(DataHandler::GetBoxCount(5), before + 4);
}

}  // namespace
