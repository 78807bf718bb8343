/*
 * Tests how stage numbers find their table rows, how wins, defeats and choices move the player,
 * and how experience becomes levels. A stage number is the area times 100 plus the stage within
 * it, so with fifty stages in an area, 201 follows 150. Each test sets up the global PlayData,
 * Goods and areas, calls the store's functions and reads the same globals again.
 */
#include "store/families/stages.h"

#include <limits>

#include "core/global.h"
#include "store/families/passes.h"
#include "store/families/player.h"
#include "tests/store/store_fixture.h"

using namespace DataHandler;

namespace {

class StagesStoreTest : public StoreFixture {
protected:
    StagesStoreTest() {
        PlayData = cPlayData::New();
        Goods = cGoodsData();
        Global::TestMode = false;
        FillAreas(1500);
    }
    // Each row's id is its index, so the id of the returned area tells which row was chosen.
    static void FillAreas(int rows) {
        stages.areas.clear();
        for (int i = 0; i < rows; i++) stages.areas.push_back({.id = i});
    }
    static void SetStages(int stage, int cleared) {
        PlayData->curStage = stage;
        PlayData->clearStage = cleared;
    }
};

}  // namespace

TEST_F(StagesStoreTest, EachStageHasItsRow) {
    // With fifty rows for each area, stage 3050 has row (30 - 1) x 50 + 49 = 1499. Stage 3101
    // would need row 1500, one past the end, and numbers below 101 use row 0.
    const std::pair<int, int> cases[] = {{5, 0},    {100, 0},     {101, 0},     {150, 49},
                                         {201, 50}, {3001, 1450}, {3050, 1499}, {3101, 1499}};
    for (auto& [stage, row] : cases) EXPECT_EQ(GetArea(stage).id, row) << stage;
    FillAreas(20);  // A short table repeats its last row.
    EXPECT_EQ(GetArea(137).id, 19);
    EXPECT_EQ(GetArea(201).id, 19);
    FillAreas(0);
    EXPECT_EQ(GetArea(101).id, 0);
}

TEST_F(StagesStoreTest, AnAreaHasAsManyStagesAsTwoDigitsCount) {
    constexpr int most = std::numeric_limits<int>::max();
    for (const auto& [sent, used] : {std::pair(0, 1), {most, 99}, {50, 50}}) {
        dConst constants;
        constants.stageMax = sent;
        LoadConstants(constants);
        EXPECT_EQ(Const->stageMax, used);
    }
}

TEST_F(StagesStoreTest, AWinLeadsOnIntoTheNextAreaUnlessTheStageIsRepeated) {
    constexpr bool goToNext = true;
    // -1 is neither of the two answers, so the check below also fails if the change is never
    // announced.
    int isFirstWin = -1;
    auto listening = Changes::Listen(Change::CurrentStage, [&](int value) { isFirstWin = value; });
    SetStages(149, 148);
    EXPECT_FALSE(ClearStage(goToNext));
    EXPECT_EQ(PlayData->curStage, 150);
    EXPECT_TRUE(ClearStage(goToNext));
    EXPECT_EQ(PlayData->curStage, 201);
    EXPECT_EQ(PlayData->clearStage, 150);
    EXPECT_EQ(GetMaxStage(), 201);
    EXPECT_EQ(GetReachedArea(), 2);
    EXPECT_EQ(isFirstWin, 1);

    // Winning stage 120 again must not lower the highest cleared stage from 150.
    SetStages(120, 150);
    EXPECT_FALSE(ClearStage(!goToNext));
    EXPECT_EQ(PlayData->curStage, 120);
    EXPECT_EQ(PlayData->clearStage, 150);
    EXPECT_EQ(isFirstWin, 0);
}

TEST_F(StagesStoreTest, ADefeatStepsBack) {
    for (auto& [from, to] : {std::pair(201, 150), {101, 101}, {137, 136}}) {
        SetStages(from, 0);
        FailStage();
        EXPECT_EQ(PlayData->curStage, to);
    }
}

TEST_F(StagesStoreTest, OnlyTheNextStageAndClearedOnesCanBeChosen) {
    SetStages(101, 110);
    GoToStage(3, 60);
    EXPECT_EQ(PlayData->curStage, 111);
    // Without a win, clearStage + 1 would be 1, which is no stage of an area, so 101 has to be
    // open from the start.
    SetStages(101, 0);
    GoToStage(1, 1);
    EXPECT_EQ(PlayData->curStage, 101) << "before the first win";
    Global::TestMode = true;
    GoToStage(3, 60);
    EXPECT_EQ(PlayData->curStage, 350);  // An area has only fifty stages.
}

TEST_F(StagesStoreTest, ExperienceRaisesLevels) {
    // The formula is level² / 2 + 449.5 x level + 50, with each part rounded down.
    EXPECT_EQ(GetExpForNextLevel(1), BigInt(499));
    EXPECT_EQ(GetExpForNextLevel(2), BigInt(951));
    EXPECT_EQ(GetExpForNextLevel(10), BigInt(4595));
    EXPECT_EQ(GetExpForNextLevel(100), BigInt(50000));

    passes.regular.Set(eCondition::PlayerLv, dPass{.condType = eCondition::PlayerLv});
    // Level 1 takes 499 of the 1449. The other 950 are one short of the 951 that level 2 needs.
    EXPECT_TRUE(AddPlayerExp(1449));
    EXPECT_EQ(PlayData->playerLv, 2);
    EXPECT_EQ(PlayData->playerExp, BigInt(950));
    EXPECT_FALSE(AddPlayerExp(0));
    // The 1 completes level 2, and the rest pays exactly for levels 3 and 4. So one call can raise
    // several levels, each worth one point.
    EXPECT_TRUE(AddPlayerExp(BigInt(1) + GetExpForNextLevel(3) + GetExpForNextLevel(4)));
    EXPECT_EQ(PlayData->playerLv, 5);
    EXPECT_EQ(Goods->point, 4);
    EXPECT_EQ(passes.regular[eCondition::PlayerLv].progress, 5);
}

TEST_F(StagesStoreTest, TheExperienceBarStaysFullAtTheHighestLevel) {
    PlayData->playerLv = Const->playerMaxLv;
    PlayData->playerExp = GetExpForNextLevel(PlayData->playerLv) - BigInt(1);
    // Only 1 was missing, so the other 4 are dropped.
    EXPECT_FALSE(AddPlayerExp(5));
    EXPECT_EQ(PlayData->playerExp, GetExpForNextLevel(PlayData->playerLv));
    EXPECT_EQ(GetPlayerExpFraction(), 1);
    EXPECT_EQ(Goods->point, 0);
}

TEST_F(StagesStoreTest, TheExperienceBarIsRoundedDownToMillionths) {
    PlayData->playerExp = 1;
    // 1 / 499 is 0.002004008, which is 2004 whole millionths. EXPECT_FLOAT_EQ is strict enough to
    // tell the two apart.
    EXPECT_FLOAT_EQ(GetPlayerExpFraction(), 0.002004f);  // The first level needs 499.
}
