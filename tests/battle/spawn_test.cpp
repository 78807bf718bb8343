// Which monsters a stage sends, where they appear, and what they leave.

#include <limits>
#include <set>

#include "battle/battle_kinds.h"
#include "battle/spawn/night_waves.h"
#include "battle/spawn/stage_waves.h"
#include "store/families/events.h"
#include "store/families/goods.h"
#include "store/families/stages.h"
#include "tests/battle/battle_fixture.h"
#include "tests/battle/samples.h"

namespace {

// Fixes the size of a wave and the health factors, so that expected numbers don't depend on the
// content. Wave asks StageWaves for the orders of a made-up area without spawning anything, while
// other tests hand orders to the battle's monsters and look at slots and figures.
class SpawnTest : public BattleFixture {
protected:
    void SetUp() override {
        BattleFixture::SetUp();
        DataHandler::Const->waveMonsterCount = 60;
        // Factors in millionths: with the row's 100 health, an elite gets 200 and a boss 300.
        DataHandler::Const->monEliteHp = 2'000'000;
        DataHandler::Const->monBossHp = 3'000'000;
    }
    static constexpr bool First = false, Last = true;
    static SpawnOrders Wave(int stage, bool last, Vec2 hero = {}) {
        const dArea row{
            .monsterNormal = {1, 2}, .monsterEpic = {3, 4}, .monsterBoss = {5}, .hp = 100, .atk = 10};
        return StageWaves::Orders(row, stage, last, hero, GameRandom());
    }
};

TEST_F(SpawnTest, CommonWavesComeFromAllSides) {
    int kinds[2]{};  // Each of the two kinds has 100 slots.
    // Counts the monsters that appear more than 20 units to the left and right, and all others below and
    // above.
    int sides[4]{};
    for (const SpawnOrder& order : Wave(101, First)) {
        // The kinds own the slots from 0 and from 100, so the division gives 0 or 1.
        ++kinds[order.slots.first / 100];
        EXPECT_EQ(order.slots.count, 100);
        EXPECT_EQ(order.baseStats.health, 100);
        EXPECT_EQ(order.wakeDelay, 0);
        const Vec2 from = order.position - DefaultHeroPosition;
        // It is enough to be far away on one axis: (14, 10) passes and (14, 9) doesn't.
        EXPECT_TRUE(std::abs(from.x) >= 15 || std::abs(from.y) >= 10) << "it appears too near the hero";
        // Index 0 is left, 1 right, 2 below and 3 above. An offset of (25, -3) counts as 1, and
        // (-5, 12) as 3.
        ++sides[std::abs(from.x) > 20 ? from.x > 0 : 2 + (from.y > 0)];
    }
    EXPECT_EQ(kinds[0] + kinds[1], 60);
    // The split is random, so the test asks for a few of each kind and on each side, not for equal
    // shares.
    for (int count : {kinds[0], kinds[1], sides[0], sides[1], sides[2], sides[3]}) EXPECT_GT(count, 3);

    // The greatest int also shows that the count is capped without overflowing. Two kinds with 100
    // slots each give 200.
    DataHandler::Const->waveMonsterCount = std::numeric_limits<int>::max();
    EXPECT_EQ(Wave(101, First).size(), 200u) << "no more fit on the field";
}

TEST_F(SpawnTest, TheLastWaveIsOneMonsterThatWaitsWhileItIsAnnounced) {
    struct Case {
        int stage;
        // At 0 both sides are equal and the monster comes from the right. At 0.1 the left has more
        // room, so 0.1 - 15 = -14.9, and at -3 the right has, so -3 + 15 = 12.
        float heroX, monsterX;
        int rankSlot;  // The first slot of its rank.
        int health;
    };
    // The monster appears 15 units from the hero, on the side with more room.
    for (const auto [stage, heroX, monsterX, rankSlot, health] :
         {Case{101, 0, 15, 200, 200}, Case{149, 0.1f, -14.9f, 200, 200}, Case{150, -3, 12, 220, 300}}) {
        const SpawnOrders orders = Wave(stage, Last, {heroX, 4});
        ASSERT_EQ(orders.size(), 1u);
        // One of the two kinds of elites has the slots from 200 on, the other those from 210 on.
        EXPECT_EQ(orders[0].slots.first / 20 * 20, rankSlot);
        // Stage 149 still ends with an elite, and stage 150, the last of its area, with the boss.
        EXPECT_EQ(orders[0].baseStats.health, health);
        EXPECT_FLOAT_EQ(orders[0].position.x, monsterX);
        EXPECT_EQ(orders[0].position.y, 4);
        EXPECT_EQ(orders[0].wakeDelay, 2);
    }
    // The boss follows the length of an area: with 30 stages, 130 and 230 end one, while 150
    // doesn't.
    DataHandler::Const->stageMax = 30;
    for (const auto& [stage, hasBoss] : {std::pair{120, false}, {130, true}, {230, true}, {150, false}})
        EXPECT_EQ(Wave(stage, Last)[0].slots.first == BossSlot.first, hasBoss)
            << stage << ", where an area has 30 stages";
}

TEST_F(SpawnTest, AMonsterWithoutAFreeSlotIsSkippedEvenWhileFiguresLoad) {
    SpawnOrder order = Wave(101, First)[0];
    order.slots = {4, 3};
    CurrentBattle().monsters.LoadFigures(order.slots, order.row);
    // Three slots from 4 on take three monsters. The fourth finds none free and gets -1 without
    // disturbing the others.
    for (int slot : {4, 5, 6, -1}) EXPECT_EQ(CurrentBattle().monsters.Spawn(order), slot);
    EXPECT_EQ(CurrentBattle().monsters.AliveCount(), 3);
    // No time has passed since LoadFigures, so the monsters were spawned before this step could
    // show them.
    Step(0.1);
    for (int slot : {4, 5, 6}) EXPECT_TRUE(CurrentBattle().combat.field.shown.Has(slot));
}

TEST_F(SpawnTest, EveryMonsterWearsItsOwnFigure) {
    MonsterField& monsters = CurrentBattle().monsters;
    constexpr SlotRange slots{0, 2};
    monsters.LoadFigures(slots, DataHandler::GetMonster(1));
    monsters.Spawn(MakeSpawnOrder(DataHandler::GetMonster(1), {}, slots));
    // The free slot is prepared for monster 2, but then monster 3 appears there.
    monsters.LoadFigures(slots, DataHandler::GetMonster(2));
    // Slot 0 is taken, so monster 3 gets slot 1. It must replace the figure that was prepared
    // there, or it would look like monster 2.
    monsters.Spawn(MakeSpawnOrder(DataHandler::GetMonster(3), {}, slots));
    Step(0.1);
    EXPECT_TRUE(HasFigure(0, 1));
    EXPECT_TRUE(HasFigure(1, 3));
    EXPECT_TRUE(CurrentBattle().combat.field.shown.Has(1));
}

TEST_F(SpawnTest, ABodyKeepsItsFigureUntilTheNextMonsterAppears) {
    MonsterField& monsters = CurrentBattle().monsters;
    constexpr SlotRange slots{0, 1};
    monsters.Spawn(MakeSpawnOrder(DataHandler::GetMonster(1), {}, slots));
    Step(0.1);
    monsters.At(0).Die();
    // The dead monster still lies in slot 0 while the next figure loads for the same slot.
    monsters.LoadFigures(slots, DataHandler::GetMonster(2));
    Step(0.1);
    EXPECT_TRUE(HasFigure(0, 1));
    monsters.Spawn(MakeSpawnOrder(DataHandler::GetMonster(2), {}, slots));
    // No step is needed here, because the figure was loaded during the step before.
    EXPECT_TRUE(HasFigure(0, 2));
}

TEST_F(SpawnTest, TheFirstTenStagesEndWithDifferentMonsters) {
    std::set<int> foes;
    for (int stage = 101; stage <= 110; ++stage)
        foes.insert(
            StageWaves::Orders(DataHandler::GetArea(stage), stage, Last, {}, GameRandom()).front().row.id);
    // A set drops duplicates, so ten entries mean that no two of the stages share a monster.
    EXPECT_EQ(foes.size(), 10u);
}

TEST_F(SpawnTest, TheNightsSectionsShareTheFieldsSlots) {
    std::vector<HordeNightWaveInfo> sections(6);
    sections[0].dWaveCount[5] = 20;  // 20 monsters with the id 5.
    sections[0].dWaveCount[9] = 30;
    sections[4].dWaveCount[7] = 50;
    // Turns the range into a pair, so that first slot and count are compared together.
    const auto slots = [&](int section, int monster) {
        const SlotRange range = NightWaves::SlotsOf(sections, section, monster);
        return std::pair(range.first, range.count);
    };
    EXPECT_EQ(slots(0, 5), std::pair(0, 20));
    // Monsters of a section are packed one after another: id 5 takes slots 0 to 19, so id 9 begins
    // at 20.
    EXPECT_EQ(slots(0, 9), std::pair(20, 30));
    EXPECT_EQ(slots(4, 7), std::pair(0, 50)) << "the fifth section uses the slots of the first again";
    EXPECT_EQ(slots(1, 7), std::pair(0, 0)) << "the section doesn't have this monster";
    EXPECT_EQ(slots(9, 7), std::pair(0, 0)) << "there is no such section";
}

TEST_F(SpawnTest, BoxesAreRolledAtTheStartAndGrantedAtTheEnd) {
    const dArea row{.normalBox = 5, .normalBoxCnt = 3};
    StageRewards& rewards = CurrentBattle().rewards;
    const int before = DataHandler::GetBoxCount(5);
    // Counts all boxes granted since the start of the test, not just those of the last call. This
    // is why the count stays at 3 after the discarded roll.
    const auto grantAndCount = [&] {
        rewards.Grant(row, CurrentBattle().hero);
        return DataHandler::GetBoxCount(5) - before;
    };

    DataHandler::Const->normalBoxRate = 0;
    rewards.RollRewards(row);
    EXPECT_EQ(grantAndCount(), 0);

    // At this rate a box is certain, just as a rate of 0 rules it out.
    DataHandler::Const->normalBoxRate = 1'000'000;
    rewards.RollRewards(row);
    rewards.DropLoot(Rank::Elite, {});
    EXPECT_GE(World::Find("loot")->GetAll<SpriteView>(false).size(), 3u);  // Gold, experience, the box.
    // Dropping loot only shows it. The store changes with Grant, so the count is still the old
    // one.
    EXPECT_EQ(DataHandler::GetBoxCount(5), before);
    EXPECT_EQ(grantAndCount(), 3) << "the box on the ground stands for all three";

    rewards.RollRewards(row);
    rewards.Discard();
    EXPECT_EQ(grantAndCount(), 3) << "discarded boxes aren't granted";
}

TEST_F(SpawnTest, CoinsOfAnEventThatEndsDuringAStageArentShownAsWon) {
    auto& exchange = DataHandler::events.trade.row;
    exchange = dEventInfo();
    exchange->id = 1;
    // An empty date lies in the past, so the event has begun. The same value as its end makes it
    // over.
    exchange->startAt = DateTime();
    exchange->endAt = DateTime(2099, 1, 1);
    // Row 4 of the event table is the exchange. Each stage gives 3 to 8 of its coins.
    DataHandler::LoadEventTable({{.id = 4, .scale1 = FullRate, .scale2 = 3, .scale3 = 9}});
    // Counts the entries for coins among the granted goods, not the coins themselves, so the
    // result doesn't depend on the amount rolled.
    const auto won = [&] {
        const auto goods = CurrentBattle().rewards.Grant({}, CurrentBattle().hero);
        return std::ranges::count(goods, GoodsType::TradeCoin, &nGoods::propertyType);
    };
    for (const bool ends : {false, true}) {
        CurrentBattle().rewards.RollRewards({});
        // The coins are already rolled when the event ends, so Grant has to check again whether it
        // still runs.
        if (ends) exchange->endAt = DateTime();
        EXPECT_EQ(won(), !ends);
    }
}

}  // namespace
