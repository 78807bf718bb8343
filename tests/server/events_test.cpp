/*
 * Sends the game's event requests through a handler fixture and checks prices, limits, odds, gifts
 * and the change of months. The tests give the player coins or edit his stored state, send a
 * request with Ask or Refusal, and compare the answer with the stored amounts and the rows of the
 * rule tables. Some move the clock forward to open a new day or month, or set it far off and back
 * again. Several expected numbers repeat prices and limits from those tables, so a change there
 * has to be made here as well.
 */
#include <cmath>
#include <map>

#include "data/records/answers/attendance.h"
#include "data/records/answers/events.h"
#include "data/records/answers/quests.h"
#include "data/records/attendance.h"
#include "data/records/currency.h"
#include "data/rules/event_rules.h"
#include "data/rules/game_calendar.h"
#include "data/rules/goals.h"
#include "tests/server/handler_fixture.h"

namespace {

class EventHandlersTest : public HandlerFixture {
protected:
    // Event coins are goods types of their own. Their balance lies under id 1, which is also the
    // id that the tests pass to Give.
    BigInt Coins(int type) { return AmountOf(type, 1); }
};

TEST_F(EventHandlersTest, TheExchangeSellsUpToItsLimitForCoins) {
    const nRewardLimit& offer = Data().sysEventTrade->rewards[4];  // 20 dice for 20 coins, 50 times
    const auto buy = [&](int count) { return Refusal(Api::TradeEvent, {.sid = offer.id, .buyCnt = count}); };
    EXPECT_EQ(buy(1), eErrorCode::NOT_ENOUGH_CURRENCY);
    // All 50 purchases cost 50 * 20 = 1000 coins, so 100 remain at the end. Every refusal for the
    // limit below therefore happens with enough coins in hand.
    Give(GoodsType::TradeCoin, 1, 1100);
    const BigInt dice = AmountOf(GoodsType::Currency, Currency::Dice);
    const auto answer = Ask(Api::TradeEvent, {.sid = offer.id, .buyCnt = 3});
    EXPECT_EQ(answer.result.at(0).propertyCount, 60);
    // 50 purchases less the 3 just made. The limit counts purchases, not the 60 dice.
    EXPECT_EQ(EventRules::RemainingPurchases(*answer.playEventTrade, offer), 47);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::Dice), dice + 60);
    EXPECT_EQ(Coins(GoodsType::TradeCoin), 1040);
    for (const int count : {0, -1}) EXPECT_EQ(buy(count), eErrorCode::BAD_REQUEST_VALIDATION);
    // One more than the 47 that remain. The request is refused as a whole, so the next one can
    // still buy all 47.
    EXPECT_EQ(buy(48), eErrorCode::UNABLE_PURCHASE);
    EXPECT_EQ(buy(47), eErrorCode::NONE);
    EXPECT_EQ(buy(1), eErrorCode::UNABLE_PURCHASE);
    EXPECT_EQ(Refusal(Api::TradeEvent, {.sid = 99, .buyCnt = 1}), eErrorCode::BAD_REQUEST_VALIDATION);
    // 1100 - 50 * 20: none of the refused requests has taken coins.
    EXPECT_EQ(Coins(GoodsType::TradeCoin), 100);
}

TEST_F(EventHandlersTest, TheWheelPaysItsPrizesByTheirOddsAndEachGiftForSpinsOnce) {
    EXPECT_EQ(Refusal(Api::SpinWheel.WithNumber(1)), eErrorCode::NOT_ENOUGH_CURRENCY);
    constexpr int rounds = 200;
    // A spin costs ten coins, and a request has up to thirty spins.
    Give(GoodsType::RouletteCoin, 1, 10 * 30 * rounds + 5);
    // A request takes 1 to 30 spins, so these are the nearest counts outside. Which error they get
    // doesn't matter here.
    for (const int count : {0, 31}) EXPECT_NE(Refusal(Api::SpinWheel.WithNumber(count)), eErrorCode::NONE);
    // The refused spins above don't count towards the gift for ten spins.
    EXPECT_EQ(Refusal(Api::SpinReward, {.sid = 1}), eErrorCode::UNABLE_REWARD);

    // The answer names goods and not rows of the table, so a prize is recognized by its id
    // together with its count.
    std::map<std::pair<int, BigInt>, int> won;
    for (int round = 0; round < rounds; round++)
        for (const nGoods& prize : Ask(Api::SpinWheel.WithNumber(30)).result)
            won[{prize.propertyId, prize.propertyCount}]++;
    // Exactly ten coins were taken for each of the 6000 spins.
    EXPECT_EQ(Coins(GoodsType::RouletteCoin), 5);
    for (const nRewardLimit& prize : Data().sysEventRoulette->props) {
        // `prop` is a share of a million. With a prop of 50,000, 6000 spins should give 300 prizes
        // with a deviation of about 17, so between 214 and 386 would pass. Five deviations make a
        // failure by chance very rare.
        const double expected = 30. * rounds * prize.prop / 1'000'000, deviation = std::sqrt(expected);
        EXPECT_NEAR((won[{prize.rewardId, prize.rewardCount}]), expected, 5 * deviation) << prize.id;
    }
    // Read after the spins, so that nothing the wheel has paid is mistaken for the gift.
    const BigInt gems = AmountOf(GoodsType::Currency, Currency::FreeGems);
    EXPECT_GT(Ask(Api::SpinReward, {.sid = 1}).playEventRoulette->rewards.at(0).cond, 0)
        << "the gift is marked as claimed";
    EXPECT_EQ(Refusal(Api::SpinReward, {.sid = 1}), eErrorCode::UNABLE_REWARD);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::FreeGems), gems + 200) << "the gift for ten spins";
}

TEST_F(EventHandlersTest, TheSeedlingGivesEachOfItsGiftsAndNoMore) {
    constexpr int gifts = 227;  // All that the seedling has in a month. Each costs ten coins.
    // More than the 2270 coins that all gifts cost, so the refusal at the end can't come from a
    // lack of coins.
    Give(GoodsType::RaiseCoin, 1, 5000);
    std::map<std::pair<int, BigInt>, int> won;
    // 227 gifts take seven requests for 30 and a last one for 17.
    for (int remaining = gifts; remaining > 0; remaining -= 30)
        for (const nGoods& gift : Ask(Api::WaterSeedling.WithNumber(std::min(remaining, 30))).result)
            won[{gift.propertyId, gift.propertyCount}]++;
    // Unlike the wheel, the seedling draws from a fixed stock. Once it is empty, each count has to
    // match exactly, whatever the order of the gifts was.
    for (const nRewardLimit& gift : Data().sysEventRaise->rewards)
        EXPECT_EQ((won[{gift.rewardId, gift.rewardCount}]), gift.cnt) << gift.id;
    EXPECT_EQ(Refusal(Api::WaterSeedling.WithNumber(1)), eErrorCode::UNABLE_REWARD);
    EXPECT_EQ(Coins(GoodsType::RaiseCoin), 5000 - 10 * gifts);
}

TEST_F(EventHandlersTest, TasksOfTheGrowthChallengeOpenDayByDayAndPayOnce) {
    // Ids of tasks. `wholeDay` is done when the day's five other tasks have been claimed, and `heroLevel`
    // when the hero has reached a level.
    constexpr int wholeDay = 1, heroLevel = 5, nextDay = 8;
    // Fulfils the tasks claimed below except the training of the attack, so that each refusal has
    // a single cause.
    Edit([](Player& player) {
        player.play.playUser->clearStage = 1150;
        player.play.playUser->playerLv = 200;
        player.play.playRecordTotal = cTotalRecord{.monsterKill = 100'000, .gachaWeaponCnt = 1000};
    });
    EXPECT_EQ(Ask(Api::ClaimEventQuest, {.sid = heroLevel}).playQuestEvent->cond, Goals::Claimed);
    // In this order: already claimed, other tasks of the day still unclaimed, a day that hasn't
    // begun, and two ids without a task.
    for (const int id : {heroLevel, wholeDay, nextDay, 0, 999})
        EXPECT_EQ(Refusal(Api::ClaimEventQuest, {.sid = id}), eErrorCode::UNABLE_REWARD) << id;
    // One bad entry, here a repeated id, refuses the whole list. Tasks 2 and 3 stay unclaimed and
    // can be claimed below.
    EXPECT_EQ(Refusal(Api::ClaimEventQuests, {.sid = {2, 3, 3}}), eErrorCode::UNABLE_REWARD);
    EXPECT_EQ(Refusal(Api::ClaimEventQuests, {.sid = {2, 3, 4}}), eErrorCode::UNABLE_REWARD)
        << "task 4, training the attack, isn't done";

    Edit([](Player& player) { player.play.playCharEnhanceGold->front().lv = 1000; });
    // Task 5 was claimed above and 2, 3, 4 and 6 are claimed here, so `wholeDay` counts claims
    // made in its own request.
    Ask(Api::ClaimEventQuests, {.sid = {2, 3, 4, 6, wholeDay}});
    EXPECT_EQ(Refusal(Api::ClaimEventQuest, {.sid = wholeDay}), eErrorCode::UNABLE_REWARD);
    Clock::Advance(24 * 60 * 60);
    Ask(Api::ClaimEventQuest, {.sid = nextDay});
}

TEST_F(EventHandlersTest, TheOpeningGiftComesOnceByMail) {
    const size_t mailsBefore = Stored().mails.size();
    EXPECT_GT(Ask(Api::OpeningGift, {}).playEventReward->sid, 0);
    EXPECT_EQ(Refusal(Api::OpeningGift, {}), eErrorCode::UNABLE_REWARD);
    // The refused second request has sent no letter either.
    EXPECT_EQ(Stored().mails.size(), mailsBefore + 1);
    EXPECT_EQ(Stored().mails.front().rewards.at(0).rewardCount, 300);  // Gems.
}

TEST_F(EventHandlersTest, AClockThatWasWrongForAWhileTakesNoCoins) {
    for (const int coins : {GoodsType::TradeCoin, GoodsType::RaiseCoin, GoodsType::RouletteCoin})
        Give(coins, 1, 500);
    // Eight years back and thirty years ahead. Both lie outside the month of the coins, so they
    // have to vanish for that time and return with the right date.
    for (const int years : {-8, 30}) {
        Clock::UseVirtual(Start.AddDays(365 * years));
        EXPECT_EQ(Ask(Api::PlayData).playEventTrade->item, 0);
        EXPECT_EQ(Coins(GoodsType::TradeCoin), 0);  // Player::pastEvents keeps the coins.
        Clock::UseVirtual(Start);
        EXPECT_EQ(Ask(Api::PlayData).playEventTrade->item, 500);
        for (const int coins : {GoodsType::TradeCoin, GoodsType::RaiseCoin, GoodsType::RouletteCoin})
            EXPECT_EQ(Coins(coins), 500) << years;
    }
    // The player has already been seen thirty years ahead. That must not keep the following days
    // from starting.
    Clock::Advance(24 * 60 * 60);
    Ask(Api::PlayData);
    EXPECT_EQ(Stored().day, GameCalendar::DayStart(Clock::SteadyNow())) << "new days still begin";
}

// The player plays in the middle of each month and at the end of its exchange.
TEST_F(EventHandlersTest, EveryMonthBringsItsEventsAndLeavesThreeDaysToSpendTheCoins) {
    int lastExchangeId = 0;
    // Fourteen months lead from April 2026 to May 2027, so the turn of a year is among them.
    for (int month = 0; month < 14; month++) {
        const DateTime begin = DateTime(2026, 4, 1, 9).AddMonths(month);
        const auto travelTo = [](DateTime time) {
            // Measures from the current time, so the clock lands on `time` however far the
            // previous step went.
            Clock::Advance((time - Clock::SteadyNow()).TotalSeconds());
        };
        SCOPED_TRACE(begin.ToString());
        travelTo(begin.AddDays(14));
        const auto tables = Ask(Api::SystemData);
        for (const dEvent& event : *tables.sysEvent)
            EXPECT_TRUE(event.startAt <= Clock::SteadyNow() && Clock::SteadyNow() < event.endAt) << event.id;
        const dEventInfo& exchange = *tables.sysEventTrade;
        EXPECT_EQ(exchange.closeAt - exchange.endAt, TimeSpan::Days(3));
        EXPECT_NE(lastExchangeId, exchange.id);
        lastExchangeId = exchange.id;
        EXPECT_EQ(Coins(GoodsType::TradeCoin), 0) << "last month's coins are gone";
        Give(GoodsType::TradeCoin, 1, 30);
        // The first day can be claimed again in each month, so the board has started over.
        EXPECT_EQ(Ask(Api::Attend, {.attendType = GiftBoards::TenDays, .attendDay = 1}).playAttend->day, 1);

        // A minute before closing, long after `endAt`: the exchange still sells in its last three
        // days.
        travelTo(exchange.closeAt.AddSeconds(-60));
        Ask(Api::TradeEvent, {.sid = 1, .buyCnt = 1});
    }
}

}  // namespace
