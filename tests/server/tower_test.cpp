/*
 * Checks the tower through its two requests: a floor is joined, which returns its waves and
 * monsters, and then the result of the fight is reported. The server remembers the joined floor
 * between the two, so most steps of the first test depend on those before them. The second test
 * compares one floor of each kind with the tables. Floors are stored as area * 100 + floor, with
 * 20 floors to an area.
 */
#include "data/records/answers/tower.h"
#include "data/records/tower.h"

#include <algorithm>
#include <numeric>

#include "tests/server/handler_fixture.h"

namespace {

class TowerServerTest : public HandlerFixture {
protected:
    // Opens the tower for the first player of each test. An account that signs in later doesn't
    // get this stage, which the newcomer below relies on.
    TowerServerTest() { Give({.stage = Data().constData->towerOpenStage}); }

    // Makes this the highest floor that the player has cleared. 203 is the third floor of the second area.
    void SetCleared(int floor) {
        // Changes the cleared floor alone, so a test can jump ahead without fighting its way up.
        Edit([floor](Player& player) { player.play.playTower->clearFloor = floor; });
    }
    // The preset is always 2, a value that the answer to a won fight must repeat.
    static nBattleResultRequest Report(int area, int floor, int result) {
        return {.totalPreset = 2, .step = area, .subStep = floor, .battleResult = result};
    }
};

TEST_F(TowerServerTest, FloorsAreJoinedInOrderAndPayOnce) {
    constexpr int cleared = 1, failed = 2;
    const auto joinResult = [this](int area, int floor) { return Refusal(Api::JoinFloor, {area, floor}); };
    // Floor 101 of area 0 would be stored under the same number as 1-1.
    for (const auto& [area, floor] : {std::pair{1, 2}, {2, 1}, {0, 101}, {1, 0}, {1, -1}})
        EXPECT_EQ(joinResult(area, floor), eErrorCode::NOT_MATCHED_AREA) << area << "-" << floor;
    EXPECT_EQ(Refusal(Api::ReportFloor, Report(1, 1, cleared)), eErrorCode::UNABLE_REWARD) << "not joined";

    const nReward& reward = Data().sysTower->front().floors.front().reward;
    const BigInt before = AmountOf(reward.rewardType, reward.rewardId);
    EXPECT_EQ(joinResult(1, 1), eErrorCode::NONE);
    // An unknown result is refused but doesn't use up the join, as the report of the lost fight
    // right after it is accepted.
    EXPECT_EQ(Refusal(Api::ReportFloor, Report(1, 1, 3)), eErrorCode::INVALID_DATA);
    EXPECT_EQ(Ask(Api::ReportFloor, Report(1, 1, failed)).playTower->clearFloor, 0);
    EXPECT_EQ(Refusal(Api::ReportFloor, Report(1, 1, cleared)), eErrorCode::UNABLE_REWARD)
        << "after a lost fight, the floor must be joined again";
    EXPECT_EQ(AmountOf(reward.rewardType, reward.rewardId), before);

    EXPECT_EQ(joinResult(1, 1), eErrorCode::NONE);
    // Reporting another floor than the joined one is refused, and the join of 1-1 survives it, so
    // the next report can win.
    EXPECT_EQ(Refusal(Api::ReportFloor, Report(1, 2, cleared)), eErrorCode::UNABLE_REWARD);
    const nTowerResultReturn won = Ask(Api::ReportFloor, Report(1, 1, cleared));
    // The floor is stored as 1 * 100 + 1 = 101. Both accepted joins of 1-1 count, the one before
    // the lost fight too, but just one clear. Refused requests count as neither.
    EXPECT_EQ(std::tuple(won.playTower->clearFloor, won.playTower->totalPreset, won.playTower->joinCnt,
                         won.playTower->clearCnt),
              std::tuple(101, 2, 2, 1));
    EXPECT_TRUE(won.playCurrency);
    // The reward is compared with the amount from before the first fight, so this also shows that
    // neither the loss nor a refused report paid anything.
    EXPECT_EQ(AmountOf(reward.rewardType, reward.rewardId), before + reward.rewardCount);
    EXPECT_EQ(Refusal(Api::ReportFloor, Report(1, 1, cleared)), eErrorCode::UNABLE_REWARD);
    EXPECT_EQ(joinResult(1, 1), eErrorCode::NOT_MATCHED_AREA) << "it is cleared";

    // After 120 comes 201: the twentieth floor ends an area, and 1-21 doesn't exist although its
    // number would follow.
    SetCleared(120);
    EXPECT_EQ(joinResult(1, 21), eErrorCode::NOT_MATCHED_AREA);
    EXPECT_EQ(joinResult(2, 1), eErrorCode::NONE);
    SetCleared(1020);
    EXPECT_EQ(joinResult(11, 1), eErrorCode::NOT_MATCHED_AREA) << "the tower ends with floor 10-20";

    SignIn("newcomer");
    EXPECT_EQ(joinResult(1, 1), eErrorCode::NOT_MATCHED_STAGE);
}

TEST_F(TowerServerTest, EachKindOfFloorHasItsMonsters) {
    // Each row is one floor with its stageType and what the server should make of it. For example,
    // 1-10 is a single monster with 64 times the health and 4 times the attack of its stage.
    const struct {
        int area, floor, type, waves, monstersPerWave;
        double health, attack;  // Multiples of the values in `strength`, below.
        ePassiveEffect bonus;
    } cases[] = {
        {1, 4, 0, 3, 8, 1, 1, ePassiveEffect::None},      {1, 5, 1, 3, 8, 1, 0.7, ePassiveEffect::AtkSpd},
        {1, 1, 2, 3, 8, 1, 0.7, ePassiveEffect::Atk},     {1, 2, 3, 2, 2, 5, 2, ePassiveEffect::None},
        {3, 1, 4, 2, 24, 1.3, 0.3, ePassiveEffect::None}, {1, 10, 5, 1, 1, 64, 4, ePassiveEffect::None}};
    for (const auto& [area, floor, type, waves, monstersPerWave, health, attack, bonus] : cases) {
        SCOPED_TRACE(type);
        const dTowerFloor& row = Data().sysTower->at(size_t(area - 1)).floors.at(size_t(floor - 1));
        ASSERT_EQ(row.stageType, type);
        // The floor before this one is cleared. An area has 20 floors.
        SetCleared(floor > 1 ? area * 100 + floor - 1 : area > 1 ? (area - 1) * 100 + 20 : 0);
        const nTowerJoinReturn answer = Ask(Api::JoinFloor, {area, floor});
        EXPECT_EQ(std::ssize(answer.waves), waves);
        // The first wave has to bring each kind of the floor. For later waves, only the last kind
        // is required.
        EXPECT_EQ(answer.waves[0].monIds, row.mons) << "the tower's screen shows these";
        for (const dTowerWave& wave : answer.waves) {
            EXPECT_EQ(std::accumulate(wave.monCnts.begin(), wave.monCnts.end(), 0), monstersPerWave);
            EXPECT_LE(std::ranges::max(wave.monCnts), 25) << "there is no room for more of one kind";
            EXPECT_EQ(wave.monIds.back(), row.mons.back()) << "the strongest one always comes";
            // The four lists belong together by index, so a shorter one would leave a kind of
            // monster without its count or place.
            EXPECT_TRUE(wave.monIds.size() == wave.monCnts.size() &&
                        wave.monIds.size() == wave.spawnSpots.size() &&
                        wave.monIds.size() == wave.spawnRanges.size());
        }
        // By the table `towerStages`, the first floor is as strong as the 49th stage, the second one as the
        // 53rd, and so on.
        const int rowNumber = 45 + 4 * ((area - 1) * 20 + floor);
        // Floor 1-10 uses row 45 + 4 * 10 = 85 and floor 3-1 row 45 + 4 * 41 = 209. Rows count
        // from 1, the vector from 0.
        const dArea& strength = Data().sysArea->at(size_t(rowNumber - 1));
        EXPECT_EQ(answer.monsters.size(), row.mons.size());
        for (const dTowerMon& monster : answer.monsters) {
            // A difference of up to one point is allowed: 1000 health times 1.3 passes from 1299
            // to 1301.
            EXPECT_NEAR(monster.monHp.ToDouble(), strength.hp.ToDouble() * health, 1);
            EXPECT_NEAR(monster.monAtk.ToDouble(), strength.atk.ToDouble() * attack, 1);
            EXPECT_FALSE(monster.path.empty());
            // A monster without effects counts as None, which also keeps the first effect from
            // being read in an empty list.
            EXPECT_EQ(monster.efcs.empty() ? ePassiveEffect::None : monster.efcs[0].efcType, bonus);
        }
    }
}

}  // namespace
