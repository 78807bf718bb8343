#include "data/records/answers/awakening.h"
#include "data/records/answers/makeup.h"
#include "data/records/answers/robots.h"
#include "data/records/currency.h"
#include "tests/server/handler_fixture.h"

using enum eErrorCode;

namespace {

class GrowthTabsServerTest : public HandlerFixture {
protected:
    GrowthTabsServerTest() { Give({.stage = Data().constData->makeupOpenStage}); }

    void SetMask(cMakeup mask) {
        Edit([&](Player& player) { player.play.playMakeup = mask; });
    }
    // A robot is given by its type, level and experience, and whether the player has it.
    void SetRobots(std::vector<cPlayRobot> robots, int mineLevel = 1) {
        Edit([&](Player& player) {
            player.play.playRobot = robots;
            player.play.playMine->back() = {mineLevel, 1, Clock::SteadyNow()};
        });
    }
    static void AdvanceClock(double seconds) { Clock::UseVirtual(Clock::SteadyNow().AddSeconds(seconds)); }
    int Count(int currency) { return AmountOf(GoodsType::Currency, currency).ToInt(); }
};

// A request names the set, a bit for each slot to roll, and the number of slots that it keeps. A reroll costs
// ten dice, and ten more for each kept slot.
TEST_F(GrowthTabsServerTest, ARerollChangesOnlyTheNamedSlotsOfItsSetAndEachKeptOneCosts) {
    Edit([](Player& player) { player.play.playAwaken->awaken = 3; });  // Unlocks three slots.
    Give(GoodsType::Currency, Currency::Dice, 39);
    const auto first = Ask(Api::RerollAwakening, {2, 0b111, 0}).playAwaken->extras;
    EXPECT_EQ(first[0], cAwakenData().extras[0]);
    EXPECT_EQ(std::ranges::count(first[1], -1), 3);
    EXPECT_EQ(first[1][3], -1);
    EXPECT_EQ(Count(Currency::Dice), 29);

    EXPECT_EQ(Refusal(Api::RerollAwakening, {2, 0b001, 0}), NOT_ENOUGH_CURRENCY);
    const auto second = Ask(Api::RerollAwakening, {2, 0b101, 0});  // The request claims that it keeps none.
    EXPECT_EQ(second.playAwaken->extras[1][1], first[1][1]);
    EXPECT_NE(second.playAwaken->extras[1], first[1]);
    EXPECT_EQ(second.playCurrency->changeStone, 9);

    Give(GoodsType::Currency, Currency::Dice, 100);
    for (const int slots : {0, -1, 0b1000})
        EXPECT_EQ(Refusal(Api::RerollAwakening, {1, slots, 0}), NOT_MATCHED_COND) << slots;
    for (const int set : {0, 4}) EXPECT_EQ(Refusal(Api::RerollAwakening, {set, 1, 2}), INVALID_DATA) << set;
    EXPECT_EQ(Count(Currency::Dice), 109);
}

TEST_F(GrowthTabsServerTest, AwakeningHasAsManySlotsAsTrialsWereWonWhateverTheDeviceSays) {
    // A slot is never lost, and there are six at most.
    for (const auto& [nextTrial, slots] : {std::pair{1, 0}, {4, 3}, {2, 3}, {9, 6}}) {
        Edit([&](Player& player) { player.play.playDgAwaken->lv = nextTrial; });
        cAwakenData request;
        request.awaken = 5;
        request.extras[0][0] = 7;
        const auto answer = Ask(Api::OpenAwakenSlots, request);
        EXPECT_EQ(std::pair(answer.playAwaken->awaken, answer.playAwaken->extras[0][0]),
                  std::pair(slots, -1));
    }
}

TEST_F(GrowthTabsServerTest, AMaskIsPaintedInOrderWithinItsRangeAndOnlyThenEnhanced) {
    // At this level, painting or wiping costs 44 might, and a try to enhance the mask costs 220. Each painted
    // part adds 14.2 to 30 percent to the chance.
    SetMask({.lv = 13});
    Give(GoodsType::Currency, Currency::Might, 5 * 44 + 44 + 219);
    EXPECT_EQ(Refusal(Api::WipeMask), NOT_MATCHED_COND);
    Ask(Api::PaintMask);
    EXPECT_EQ(Ask(Api::WipeMask).playMakeup->rates, cMakeup().rates);
    // A request to enhance names the mask's level and the number of wrenches, which is 0 or 1.
    for (size_t part = 0; part < 4; ++part) {
        EXPECT_EQ(Refusal(Api::EnhanceMask, {13, 0}), NOT_MATCHED_COND);
        const std::vector<int> rates = Ask(Api::PaintMask).playMakeup->rates;
        EXPECT_TRUE(rates[part] >= 142'000 && rates[part] <= 300'000) << rates[part];
        EXPECT_EQ(rates[part] % 100, 0) << "the screen shows hundredths of a percent";
        EXPECT_EQ(std::ranges::count(rates, 0), 3 - part);
    }
    EXPECT_EQ(Refusal(Api::PaintMask), NOT_MATCHED_COND);
    EXPECT_EQ(Refusal(Api::EnhanceMask, {13, 0}), NOT_ENOUGH_CURRENCY);
    Give(GoodsType::Currency, Currency::Might, 1);
    EXPECT_EQ(Refusal(Api::EnhanceMask, {12, 0}), NOT_MATCHED_COND);
    EXPECT_EQ(Refusal(Api::EnhanceMask, {13, 2}), BAD_REQUEST_VALIDATION);
    EXPECT_EQ(Refusal(Api::EnhanceMask, {13, 1}), NOT_ENOUGH_CURRENCY) << "no wrench";
    EXPECT_EQ(Count(Currency::Might), 220);
    EXPECT_EQ(Ask(Api::EnhanceMask, {13, 0}).playCurrency->condMight, 0);

    Give(GoodsType::Currency, Currency::Might, 10'000);
    SetMask({.lv = 100});  // The highest level.
    EXPECT_EQ(Refusal(Api::PaintMask), NOT_MATCHED_COND);
    SetMask({});
    Give({.stage = Data().constData->makeupOpenStage - 1});
    EXPECT_EQ(Refusal(Api::PaintMask), NOT_MATCHED_STAGE);
}

TEST_F(GrowthTabsServerTest, PartsFailuresAndAWrenchRaiseTheChanceOfATry) {
    constexpr int tries = 400;
    const std::vector<int> rates{10'000, 20'000, 30'000, 40'000};
    Give(GoodsType::Currency, Currency::Might, 3 * tries * 100);
    Give(GoodsType::Currency, Currency::Wrench, tries);
    // The parts add up to 0.1. Each failure adds 0.01, and a wrench 0.1. A try costs 100 might.
    const struct {
        int failures, wrench;
        double chance;
    } cases[] = {{0, 0, 0.1}, {80, 0, 0.9}, {80, 1, 1}};
    for (const auto& c : cases) {
        int wins = 0;
        for (int n = 0; n < tries; ++n) {
            SetMask({0, c.failures, rates});
            const cMakeup after = *Ask(Api::EnhanceMask, {0, c.wrench}).playMakeup;
            wins += after.lv;
            ASSERT_EQ(after.failCnt, after.lv == 1 ? 0 : c.failures + 1);
            ASSERT_EQ(after.rates, after.lv == 1 ? cMakeup().rates : rates);
        }
        EXPECT_NEAR(wins, tries * c.chance, c.chance < 1 ? 20 : 0) << c.chance;
    }
    EXPECT_EQ(std::pair(Count(Currency::Might), Count(Currency::Wrench)), std::pair(0, 0));

    Give(GoodsType::Currency, Currency::Might, 100);
    Give(GoodsType::Currency, Currency::Wrench, 1);
    SetMask({0, 90, rates});
    EXPECT_EQ(Ask(Api::EnhanceMask, {0, 1}).playMakeup->lv, 1);
    EXPECT_EQ(Count(Currency::Wrench), 1) << "a try that is sure to succeed takes no wrench";
}

TEST_F(GrowthTabsServerTest, FiveEnhancementsFillARobotsLevel) {
    Give(GoodsType::Currency, Currency::Bolt, 599);  // Each enhancement costs 100.
    EXPECT_EQ(Refusal(Api::EnhanceRobot, {1}), NOT_MATCHED_COND) << "it isn't built";
    SetRobots({{1, 1, 0, true}});
    // Robots 0 and 3 don't exist, and the player doesn't have robot 2.
    for (const int kind : {0, 2, 3}) EXPECT_EQ(Refusal(Api::EnhanceRobot, {kind}), INVALID_DATA) << kind;
    for (int step = 1; step <= 5; ++step) EXPECT_EQ(Ask(Api::EnhanceRobot, {1}).playRobot->exp, 20 * step);
    EXPECT_EQ(Refusal(Api::EnhanceRobot, {1}), NOT_MATCHED_COND) << "the next level is won in the robot lab";
    SetRobots({{1, 1, 80, true}});
    EXPECT_EQ(Refusal(Api::EnhanceRobot, {1}), NOT_ENOUGH_CURRENCY);
    EXPECT_EQ(Count(Currency::Bolt), 99);
}

// The mine digs as many bolts a minute as its level. Requests name the newest robot and the bolts that the
// device has counted, but the server ignores both.
TEST_F(GrowthTabsServerTest, TheMineDigsWholeMinutesForADayAtMostWhateverTheDeviceSays) {
    AdvanceClock(600);
    EXPECT_EQ(Refusal(Api::CollectBolts, {1, 10}), NOT_MATCHED_COND) << "no robot yet";
    SetRobots({{1, 3, 0, true}}, 3);
    AdvanceClock(59);
    EXPECT_EQ(Refusal(Api::CollectBolts, {1, 3}), UNABLE_REWARD);
    int bolts = 0;
    for (const auto& [seconds, collected] : {std::pair{1, 3}, {179, 6}, {86'400, 4320}, {400'000, 4320}}) {
        AdvanceClock(seconds);
        EXPECT_EQ(Ask(Api::CollectBolts, {1, 999'999}).playCurrency->bolt, bolts += collected) << seconds;
        EXPECT_EQ(Refusal(Api::CollectBolts, {1, collected}), UNABLE_REWARD);
    }
}

TEST_F(GrowthTabsServerTest, TheMineGrowsUpToTheSumOfRobotLevelsAndPaysThePastAtItsOldRate) {
    SetRobots({{1, 15, 100, true}, {2, 1, 0, true}}, 15);
    AdvanceClock(600);
    const auto answer = Ask(Api::UpgradeMine, {2});
    EXPECT_EQ(std::pair(answer.playMine->lv, answer.playCurrency->bolt), std::pair(16, 150));
    EXPECT_EQ(Refusal(Api::UpgradeMine, {2}), NOT_MATCHED_COND);
    AdvanceClock(60);
    EXPECT_EQ(Ask(Api::CollectBolts, {2, 16}).playCurrency->bolt, 166);
}

}  // namespace
