#include "store/families/night.h"
#include "data/rules/night_rules.h"

#include "store/derived/stat_totals.h"
#include "store/families/potions.h"
#include "tests/store/store_fixture.h"

using namespace DataHandler;
using enum eEffectType;

namespace {

class NightStoreTest : public StoreFixture {
protected:
    NightStoreTest() {
        for (int level = 1; level <= 7; level++)
            night.potionLevels.push_back({.atk = level, .atkEnhanced = 10 * level, .hp = 100 * level});
    }
};

}  // namespace

TEST_F(NightStoreTest, APathDecidesEffectAndLevelOfAPotion) {
    const struct {
        PotionPath path;
        eEffectType effect;
        int level, canGrow, remainingSteps;
    } cases[] = {
        // The level is 1, plus 1 for each cell of the effect. A potion with empty steps gets 1 more, or 2 if
        // it was finished two steps early. Cells 1, 8, 21 and 38 belong to attack, 2, 10, 24 and 39 to
        // health, and 36 to the levels of passive skills. Cells from 37 on end a path. Brewing takes seven
        // steps, although most paths here have room for six.
        {{-1, -1, -1, -1, -1, -1}, None, 2, 1, 7},
        {{0, 1, 8, 21, 38, -1}, AtkBuff, 6, 0, 0},
        {{0, 1, 2, 10, 24, 39}, HpBuff, 5, 0, 0},
        // Attack and health have one cell each. The later one decides.
        {{0, 1, 2, 7, -1, -1}, HpBuff, 3, 1, 3},
        {{0, 7, 20, 19, 36, 35}, PassiveLvInc, 2, 0, 0},
        // The server makes paths of seven steps, so this potion was finished two steps early.
        {{0, 1, 8, 21, 38, -1, -1}, AtkBuff, 7, 0, 0},
        {{}, None, 1, 1, 7},
    };
    for (auto& c : cases) {
        const PotionStat potion = CalcPotionLevel(c.path);
        EXPECT_EQ(potion.effect, c.effect);
        EXPECT_EQ(potion.ilevel, c.level);
        EXPECT_EQ(CanPotionGrow(c.path), c.canGrow);
        EXPECT_EQ(GetRemainingPotionSteps(c.path), c.remainingSteps);
    }
    // The highest level is 7, and the home slot of attack is 0.
    EXPECT_TRUE(IsBestPotion(0, AtkBuff, 7));
    EXPECT_FALSE(IsBestPotion(0, AtkBuff, 6));
    EXPECT_FALSE(IsBestPotion(1, AtkBuff, 7));
}

TEST_F(NightStoreTest, EquippedPotionsFeedTheTotals) {
    cHordeNightEnhance equipped(1);
    equipped.potion[0] = {0, 1, 8, 21, 38, -1};
    equipped.potion[1] = {0, 1, 8, 21, 38, -1};
    equipped.potion[2] = {0, 1, -1, -1, -1, -1};
    SetPotionStates({cHordeNightEnhance(0), equipped});
    // Each effect is stronger in its home slot. For attack this is the first. The unfinished potion in the
    // third slot gives the bonus of its level, 3.
    EXPECT_EQ(StatTotals::Instance.Value(StatSource::HordeNight, eEffectType::AtkBuff), 60 + 6 + 3);
    EXPECT_EQ(GetPotionTotalLevel(), 12);  // The third potion isn't finished.

    equipped.potion[0] = equipped.potion[1] = {0, 2, 10, 24, 39, -1};
    equipped.potion[2].assign(6, -1);
    SetPotionStates({cHordeNightEnhance(0), equipped});
    EXPECT_EQ(StatTotals::Instance.Value(StatSource::HordeNight, eEffectType::AtkBuff), 0);
    // The potion in the first slot gives 600. The second slot is the home slot of health. There the value is
    // `hpEnhanced`, which is 0 here.
    EXPECT_EQ(StatTotals::Instance.Value(StatSource::HordeNight, eEffectType::HpBuff), 600);
}

TEST_F(NightStoreTest, APotionGrowsAlongFreeCells) {
    cHordeNightEnhance set(0);
    SetPotionState(set);
    EXPECT_EQ(FindNearCell(0, 2, 0), 0);  // Each path begins at cell 0, the center.
    set.potion[2] = {0, 1, 8, 7, -1, -1};
    SetPotionState(set);
    for (int i = 0; i < 50; i++) {
        const int cell = FindNearCell(0, 2, 4);  // A neighbor of cell 7 that isn't on the path yet.
        EXPECT_TRUE(cell == 20 || cell == 6 || cell == 18 || cell == 19) << cell;
    }
    EXPECT_FALSE(GetHordeNightPotion(0, 6));  // There are only six potions.
}

TEST_F(NightStoreTest, CardsAreGroupedByKind) {
    using enum eSelectionKinds;
    for (int i = 0; i < 2; i++)  // Loading again must not add the cards twice.
        LoadHordeNightSelectionTable(
            {{.kind = buff}, {.kind = ActiveSkill, .weight = 5}, {.kind = Utility}, {}});
    // The kinds buff, dmgObject and Utility share a list.
    EXPECT_EQ(*GetSortedSelectionKinds(dmgObject), (std::vector<int>{1, 3}));
    EXPECT_EQ(*GetSortedSelectionKinds(ActiveSkill), (std::vector<int>{2}));
    EXPECT_FALSE(GetSortedSelectionKinds(eSelectionKinds::None));
    EXPECT_EQ(GetHordeNightSelectionWeight(2), 5);
    EXPECT_EQ(GetEffectValue(eSelection::DamInc, 150000), 15);  // A rate, in percent.
    EXPECT_EQ(GetEffectValue(eSelection::TimeStop, 3), 3);
}

TEST_F(NightStoreTest, RewardsRiseWithTheKillsAndEntriesAreRefilled) {
    LoadHordeNightRewardTable({{.killCount = 500}, {.killCount = 1000}});
    // With more kills than in the last row, the grade is one higher, but the reward is that row's.
    const struct {
        int kills, grade, killCount;  // `killCount` tells which reward the grade gets.
    } cases[] = {{0, 1, 500}, {500, 1, 500}, {501, 2, 1000}, {5000, 3, 1000}};
    for (auto& c : cases) {
        EXPECT_EQ(GetHordeNightRewardGrade(c.kills), c.grade);
        EXPECT_EQ(GetNightReward(c.grade - 1).killCount, c.killCount);
    }
    // Entries are refilled to two. A player who has more keeps them.
    SetHordeNightState({});
    EXPECT_EQ(night.state.joinCnt, 2);
    night.state.joinCnt = 5;
    RefreshHordeNightEnterCount();
    EXPECT_EQ(night.state.joinCnt, 5);
    night.state.joinCnt = 0;
    RefreshHordeNightEnterCount();
    EXPECT_EQ(night.state.joinCnt, 2);
}

TEST_F(NightStoreTest, SmallGroupsShareAWaveOfUpToFiftyMonsters) {
    std::vector<dHordeNightArea> rows;
    for (int count : {9, 9, 9, 9, 18, 18, 60})  // Also the id of the group's monster.
        rows.push_back({.sid = 2, .monsterCount = count, .monsterKinds = count});
    rows.push_back({.sid = 4, .monsterCount = 1});              // There is no map 4.
    for (int i = 0; i < 2; i++) LoadHordeNightAreaTable(rows);  // Loading again must not add them twice.
    const auto waves = SortWaveInfo(2);
    ASSERT_EQ(waves.size(), 3u);
    EXPECT_EQ(waves[0].Waves, (std::vector<int>{0, 1, 2, 3}));
    EXPECT_EQ(*waves[0].dWaveCount.Find(9), 36);
    EXPECT_EQ(waves[2].Waves, (std::vector<int>{6}));
    EXPECT_TRUE(SortWaveInfo(1).empty());
}
