/*
 * Reports fights and sweeps to the server and checks the tickets, rewards, levels and refusals
 * that follow. Small functions build the reports, and the fixture lifts the player to the stage
 * where the dungeons are open. Tests set the clock to move between days, and edit the stored
 * player to reach distant levels. The rounding of rewards is tested directly on the rules, without
 * a server.
 */
#include "data/records/answers/dungeons.h"
#include "data/records/answers/player.h"
#include "data/records/currency.h"
#include "data/rules/dungeon_rules.h"
#include "tests/server/handler_fixture.h"

namespace {

using enum eErrorCode;

// The values are the level, whether it was won, the index of the loadout and the bonus, where 1
// doubles the reward.
nDungeonTryInfo Win(int level, float bonus = 0) {
    return {level, true, 0, bonus};
}
nDungeonTryInfo Loss(int level) {
    return {level, false, 0, 0.f};
}
// The second true marks a sweep, and the count says how many wins it stands for.
nDungeonTryInfo Sweep(int level, int count, float bonus = 0) {
    return {level, true, true, count, 0, bonus};
}
// Here the robot's number comes between the level and the result.
nDungeonTryInfo RobotWin(int level, int robot) {
    return {level, robot, true, 0, 0.f};
}

class DungeonServerTest : public HandlerFixture {
protected:
    DungeonServerTest() { Give(HeadStart{.stage = 210}); }  // All dungeons are open at stage 2-10.
};

TEST(DungeonRewards, EachWinsRewardIsRoundedDownAndEmptyRewardsAreLeftOut) {
    nDiffRew level;
    level.rewards = {{GoodsType::Currency, Currency::Gold, 1000},
                     {GoodsType::Currency, Currency::Bolt, 0},
                     {GoodsType::Box, 100, 1}};
    const auto goods = DungeonRules::Rewards(level, 0.25f, 4);  // Four wins with a bonus of a quarter.
    ASSERT_EQ(goods.size(), 2u);
    // 1000 with the bonus is 1250, and four wins make 5000.
    EXPECT_EQ(goods[0].propertyCount, 5000);
    // One box with the bonus is 1.25, rounded down to 1 for each win. Rounding the sum instead
    // would give 5. The empty Bolt reward is left out, so the box is at index 1.
    EXPECT_EQ(goods[1].propertyCount, 4);
}

TEST_F(DungeonServerTest, AWinAndASweepCostTicketsAndALossNone) {
    Give(GoodsType::StoneQuarryTicket, 1, 2);  // With today's two there are four.
    const BigInt stones = AmountOf(GoodsType::Currency, Currency::GearStone);
    const BigInt reward = Data().sysDgReinStone->diffs[0].rewards[0].rewardCount;

    // A loss is counted as a try, but it keeps the level and all four tickets and brings no
    // reward.
    auto answer = Ask(Api::ReinStoneDungeon, Loss(1));
    EXPECT_FALSE(answer.result);
    EXPECT_EQ(answer.playDgReinStone->ticket, 4);
    EXPECT_EQ(answer.playDgReinStone->lv, 1);

    Ask(Api::ReinStoneDungeon, Win(1));
    // Three sweeps with the loadout of index 4, for twice the reward.
    answer = Ask(Api::ReinStoneDungeon, {1, true, true, 3, 4, 1});
    // One reward for the win and three doubled ones for the sweeps make seven.
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::GearStone), stones + reward * 7);
    const cPlayerDungeonInfo play = *answer.playDgReinStone;
    // Only the win raises the level, to 2, while the win and the three sweeps use a ticket each.
    EXPECT_EQ(std::tuple(play.lv, play.ticket, play.ticketUsed, play.useTotalPreset), std::tuple(2, 0, 4, 4));
    // The five tries are the loss, the win and the three sweeps.
    EXPECT_EQ(std::tuple(play.totalTry, play.totalClear, play.totalFail), std::tuple(5, 4, 1));
    EXPECT_EQ(Refusal(Api::ReinStoneDungeon, Win(2)), NOT_ENOUGH_DG_JOIN);

    Clock::UseVirtual(Start.AddDays(1));
    // The new day brings two tickets, of which this win takes one, and the daily counts begin
    // again.
    const cPlayerDungeonInfo next = *Ask(Api::ReinStoneDungeon, Win(2)).playDgReinStone;
    EXPECT_EQ(std::tuple(next.ticket, next.dailyTry, next.dailyClear, next.dailyFail),
              std::tuple(1, 1, 1, 0));
}

// Days begin at 01:00 UTC.
TEST_F(DungeonServerTest, AWinAfterMidnightTakesATicketThatTheLastDayHasLeft) {
    // This win leaves one of the day's two tickets.
    Ask(Api::GoldDungeon, Win(1));
    Clock::UseVirtual({2026, 3, 13, 1, 5});
    EXPECT_EQ(Ask(Api::GoldDungeon, Loss(2)).playDgGold->ticket, 2);
    EXPECT_EQ(Ask(Api::GoldDungeon, Sweep(1, 1)).playDgGold->ticket, 1) << "a sweep takes no time";
    // This fight can have begun before 01:00, so it takes yesterday's ticket, and today's count
    // stays at 1.
    EXPECT_EQ(Ask(Api::GoldDungeon, Win(2)).playDgGold->ticket, 1);
    EXPECT_EQ(Ask(Api::GoldDungeon, Win(3)).playDgGold->ticket, 0) << "only one fight can have begun before";
    // All tickets of the 13th were used, so this win takes one of the two new ones.
    Clock::UseVirtual({2026, 3, 14, 1, 5});
    EXPECT_EQ(Ask(Api::GoldDungeon, Win(4)).playDgGold->ticket, 1) << "the last day has left none";
    // The 14th has left a ticket, but at 01:15 it no longer helps, so today's two become one.
    Clock::UseVirtual({2026, 3, 15, 1, 15});
    EXPECT_EQ(Ask(Api::GoldDungeon, Win(5)).playDgGold->ticket, 1) << "no fight takes a quarter of an hour";
}

TEST_F(DungeonServerTest, GemsAndSummonTicketsComeOnlyWithTheFirstWinOfALevel) {
    EXPECT_EQ(Ask(Api::GoldDungeon, Win(1)).result->size(), 2u);  // Gold and gems.
    const auto swept = Ask(Api::GoldDungeon, Sweep(1, 1)).result.value();
    ASSERT_EQ(swept.size(), 1u);
    EXPECT_EQ(swept[0].propertyId, Currency::Gold);
    // Stones for weapons and skills, and summon tickets.
    EXPECT_EQ(Ask(Api::ReinStoneDungeon, Win(1)).result->size(), 3u);
    // The sweep brings both kinds of stones but no summon tickets.
    EXPECT_EQ(Ask(Api::ReinStoneDungeon, Sweep(1, 1)).result->size(), 2u);
}

TEST_F(DungeonServerTest, WhatCannotHaveBeenPlayedIsRefused) {
    // Afterwards level 2 is the next to win, level 1 is the only one to sweep, and one ticket is
    // left. The cases below rely on this.
    Ask(Api::GoldDungeon, Win(1));
    const std::pair<nDungeonTryInfo, eErrorCode> cases[] = {
        {Win(1), UNABLE_DG_LV},
        {Win(3), UNABLE_DG_LV},
        {Sweep(2, 1), UNABLE_DG_LV},
        {Sweep(0, 1), UNABLE_DG_LV},
        {Sweep(1, 0), INVALID_DATA},
        {Sweep(1, -5), INVALID_DATA},
        {Sweep(1, 2), NOT_ENOUGH_DG_JOIN},
        {{1, false, true, 2'000'000'000, 0, 0}, INVALID_DATA},  // Sweeps are always won.
        {{2, true, 6, 0.f}, INVALID_DATA},                      // The loadouts end with index 5.
    };
    for (int n = 0; const auto& [run, refusal] : cases)
        EXPECT_EQ(Refusal(Api::GoldDungeon, run), refusal) << n++;
    // None of the refused runs has taken the last ticket.
    EXPECT_EQ(AmountOf(GoodsType::GoldVaultTicket, 1), 1);

    Edit([](Player& player) { player.play.playDgGold->lv = 101; });  // The last level is 100.
    EXPECT_EQ(Refusal(Api::GoldDungeon, Win(101)), UNABLE_DG_LV);
    SignIn("beginner");
    EXPECT_EQ(Refusal(Api::GoldDungeon, Win(1)), NOT_MATCHED_STAGE);
}

TEST_F(DungeonServerTest, TheBonusIsLimitedAndTheTrialOfAwakeningPaysNone) {
    const BigInt gold = Data().sysDgGold->diffs[0].rewards[0].rewardCount;
    // A negative bonus counts as none instead of reducing the reward.
    EXPECT_EQ(Ask(Api::GoldDungeon, Win(1, -3)).result->front().propertyCount, gold);
    // The largest bonus adds ten times the reward.
    EXPECT_EQ(Ask(Api::GoldDungeon, Sweep(1, 1, 1e30f)).result->front().propertyCount, gold * 11);
    // The same bonus of 1 doubles the relic reward and leaves the awakening reward as it is.
    EXPECT_EQ(Ask(Api::RelicDungeon, Win(1, 1)).result->front().propertyCount,
              Data().sysDgRelic->diffs[0].rewards[0].rewardCount * 2);
    EXPECT_EQ(Ask(Api::AwakenDungeon, Win(1, 1)).result->front().propertyCount,
              Data().sysDgAwaken->diffs[0].rewards[0].rewardCount);
}

TEST_F(DungeonServerTest, TheFirstSixTrialsOfAwakeningOpenASlotEachAndNoneIsSwept) {
    // The seventh win is accepted and raises the level to 8, but the open slots stay at 6.
    for (int level = 1; level <= 7; ++level)
        EXPECT_EQ(Ask(Api::AwakenDungeon, Win(level)).playAwaken->awaken, std::min(level, 6));
    EXPECT_EQ(Stored().play.playDgAwaken->lv, 8);
    // Level 1 has been won, which is enough for a sweep in the gold dungeon, so it is this dungeon
    // that rules sweeps out.
    EXPECT_EQ(Refusal(Api::AwakenDungeon, Sweep(1, 1)), UNABLE_DG_LV);
}

// The robot lab has fifteen levels for each of the two robots, one robot after the other.
TEST_F(DungeonServerTest, ARobotWithAllItsExperienceGrowsAndTheLastLevelLeadsToTheNextRobot) {
    // Gives the newest robot this level, and all experience that it needs for the next level.
    const auto train = [this](int level) {
        // Replaces the newest robot's row and keeps only its type.
        Edit([level](Player& player) {
            player.play.playRobot->back() = {player.play.playRobot->back().type, level, 100, true};
        });
    };
    // The two hours make the mine's opening time differ from the start of the test.
    Clock::UseVirtual(Start.AddHours(2));
    auto answer = Ask(Api::RobotDungeon, RobotWin(1, 1));
    EXPECT_EQ(answer.playRobot->lv, 1);
    EXPECT_EQ(answer.playMine->getAt, Start.AddHours(2)) << "the mine opens with the first robot";
    // The new robot lacks the experience for level 2, so even the right robot's next level is
    // refused.
    EXPECT_EQ(Refusal(Api::RobotDungeon, RobotWin(2, 1)), UNABLE_DG_LV);

    train(1);
    // The experience is there now, but level 2 belongs to robot 1.
    EXPECT_EQ(Refusal(Api::RobotDungeon, RobotWin(2, 2)), UNABLE_DG_LV);
    answer = Ask(Api::RobotDungeon, RobotWin(2, 1));
    // Growing uses up the experience, so it is 0 again.
    EXPECT_EQ(std::pair(answer.playRobot->lv, answer.playRobot->exp), std::pair(2, 0));

    // With fifteen levels for each robot, 16 is the first of robot 2. It is open although 3 to 15
    // were never fought here, so the newest robot's level decides what comes next.
    train(15);
    // Losing level 16 brings no second robot.
    Ask(Api::RobotDungeon, {16, 2, false, 0, 0.f});
    EXPECT_EQ(Stored().play.playRobot->size(), 1u);
    answer = Ask(Api::RobotDungeon, RobotWin(16, 2));
    EXPECT_EQ(std::pair(answer.playRobot->type, answer.playRobot->lv), std::pair(2, 1));
    EXPECT_EQ(answer.playDgRobot->type, 2);

    // Robot 2 at 15 has reached level 30, the last one, and there is no third robot for 31.
    train(15);
    EXPECT_EQ(Refusal(Api::RobotDungeon, RobotWin(31, 2)), UNABLE_DG_LV);
}

TEST_F(DungeonServerTest, ALoadoutHasOnlySetsThatExist) {
    // The loadout's number, and the indexes of its sets of armor, skills, pets and awakening abilities.
    EXPECT_EQ(Refusal(Api::SavePreset, {1, 5, 5, 5, 2}), NONE);
    // Each loadout breaks one limit: armor 6, skills -1, pets 6 and awakening 3. The highest valid
    // indexes, 5, 5, 5 and 2, were accepted above.
    for (const nPreset& loadout :
         {nPreset(1, 6, 0, 0, 0), {1, 0, -1, 0, 0}, {1, 0, 0, 6, 0}, {1, 0, 0, 0, 3}})
        EXPECT_EQ(Refusal(Api::SavePreset, loadout), INVALID_DATA);
}

}  // namespace
