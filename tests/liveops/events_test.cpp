/*
 * Plays the events screen from opening to reward: coins are added, an event is opened by its kind,
 * its buttons are pressed, and the popup, the rows and the stored goods are compared. Several
 * tests rewrite event rows or move the clock to reach states that would otherwise take days, such
 * as an event that hasn't begun or a new month. Others lose an answer, kill the game or come back
 * to it, to check that costs and rewards are counted once. Widget paths contain row numbers, so
 * these tests depend on the order in which events are listed.
 */
#include "store/families/events.h"

#include "core/time_utils.h"
#include "data/records/attendance.h"
#include "data/records/currency.h"
#include "data/records/play_data.h"
#include "data/records/quests.h"
#include "data/records/system_data.h"
#include "data/rules/event_rules.h"
#include "data/rules/goals.h"
#include "engine/base/text.h"
#include "store/derived/stat_totals.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/mail.h"
#include "store/families/player.h"
#include "store/families/quests.h"
#include "store/upkeep/new_day.h"
#include "tests/liveops/live_fixture.h"

namespace {

using namespace DataHandler;

class EventsTest : public LiveFixture {
protected:
    // Opens the screen directly at one event, without a press on its row, and gives it a second to
    // settle before the caller touches it.
    void Open(eMoveType event) {
        ASSERT_TRUE(Screens::Open("Events", {.jump = event}));
        Run(1);
    }
    // Being static, it can be used by lambdas that capture nothing, such as those that read the
    // numbers of the raise event.
    static const std::string Sheet;
};
const std::string EventsTest::Sheet = "Events/sheet/";

// The coins were won a moment ago, so the server doesn't know of them yet.
TEST_F(EventsTest, CoinsThatWereJustWonBuyAndSpinOnce) {
    EnterAs({});
    AddEventCoins(GoodsType::TradeCoin, 65);
    AddEventCoins(GoodsType::RouletteCoin, 105);
    AddEventCoins(GoodsType::RaiseCoin, 25);
    AddGold(777);
    // The gold is noted before anything is bought or drawn. As prizes may add to it, the later
    // check asks for at least this much.
    const BigInt gold = Goods->gold;

    Open(eMoveType::Exchange);
    ExpectViewFits("events_exchange");
    Tap(Sheet + "exchange/offers/content/cell0/buy");
    Tap("itemBuyPopup/yes");
    Run(1);
    Do("back");
    // The offer costs 30 coins: 65 - 30 = 35.
    EXPECT_EQ(GetGoodsCount(GoodsType::TradeCoin, 1), 35);

    Open(eMoveType::Roulette);
    ExpectViewFits("events_roulette");
    Tap(Sheet + "roulette/buttons/many");                 // 105 coins pay for ten spins at once.
    script.Do("tap " + Sheet + "roulette/buttons/many");  // Impatient players tap twice.
    Run(4);
    EXPECT_TRUE(Seen("goodsPopup"));
    Do("back");
    // Ten spins cost 100 of the 105 coins. The second tap must not cost anything, and the 5 coins
    // left couldn't pay for another spin.
    EXPECT_EQ(GetGoodsCount(GoodsType::RouletteCoin, 1), 5);
    Tap(Sheet + "roulette/rewards/list/content/cell0/claim");
    Run(1);
    Do("back");
    Run(0.5);
    EXPECT_TRUE(Seen(Sheet + "roulette/rewards/list/content/cell0/done"));

    Open(eMoveType::Raise);
    ExpectViewFits("events_raise");
    // These two read the texts on the screen, while GetGoodsCount reads the store. The two differ
    // for a while on purpose, so the checks below must not swap them.
    const auto remaining = [] { return Says(Sheet + "raise/gifts/count"); };
    const auto coins = [] { return Says("Events/head/amounts/raiseCoin/label"); };
    const std::string before = remaining();
    Tap(Sheet + "raise/buttons/one");
    // The store already has the new amount, 25 - 10 = 15, while the screen still shows 25. It
    // follows when the gift is revealed, so that the result isn't given away early.
    EXPECT_TRUE(Until([] { return GetGoodsCount(GoodsType::RaiseCoin, 1) == 15; }, 5));
    Run(1.2);
    EXPECT_EQ(remaining(), before) << "the numbers change only when the popup shows the gift";
    EXPECT_EQ(coins(), "25");
    Run(2);
    EXPECT_NE(remaining(), before);
    EXPECT_EQ(coins(), "15");
    Do("back");
    EXPECT_EQ(GetGoodsCount(GoodsType::RaiseCoin, 1), 15);

    EXPECT_GE(Goods->gold, gold);
    const BigInt tickets = GetGoodsCount(GoodsType::Currency, Currency::WeaponTicket);
    // Everything bought and drawn must look the same after the return, including the tickets,
    // which may have been among the prizes.
    ComeBack();
    EXPECT_EQ(GetGoodsCount(GoodsType::TradeCoin, 1), 35);
    EXPECT_EQ(GetGoodsCount(GoodsType::RouletteCoin, 1), 5);
    EXPECT_EQ(GetGoodsCount(GoodsType::RaiseCoin, 1), 15);
    EXPECT_EQ(GetGoodsCount(GoodsType::Currency, Currency::WeaponTicket), tickets);
    EXPECT_EQ(EventRules::DrawsMade(*events.roulette.row, *events.roulette.state), 10);
}

// Compares the prize at the top of the wheel with the one in the popup for four spins, then claims
// two rewards in reverse order. With 29 spins made before, the first spin here reaches the 30 that
// the second reward asks for.
TEST_F(EventsTest, TheWheelStopsAtWhatItPaysAndEachRewardIsClaimedByItsOwnButton) {
    // The wheel was spun 29 times, for ten coins each.
    EnterAs({.edit = [](Player& player) { player.play.playEventRoulette->itemUsed = 290; }});
    AddEventCoins(GoodsType::RouletteCoin, 40);
    Open(eMoveType::Roulette);
    for (int spin = 0; spin < 4; ++spin) {
        Tap(Sheet + "roulette/buttons/one");
        EXPECT_TRUE(Until([] { return Heard("LevelStep"); }, 2)) << "the wheel ticks";
        ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 10));
        Run(0.5);
        const std::string prize = Sheet + "roulette/wheel/disc/prize";
        // Finds the prize that stands highest on the screen after the disc has turned. It starts
        // with prize 0 and moves on to any of the other seven with a larger y.
        int top = 0;
        for (int n = 1; n < 8; ++n)
            if (ScreenPosition(World::Find(prize + std::to_string(n))).y >
                ScreenPosition(World::Find(prize + std::to_string(top))).y)
                top = n;
        EXPECT_EQ(Says("goodsPopup/goods/content/tile0/countText"),
                  Says(prize + std::to_string(top) + "/count"));
        Do("back");
        Run(0.5);
    }
    Tap(Sheet + "roulette/rewards/list/content/cell1/claim");
    ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 5));
    EXPECT_EQ(Says("goodsPopup/goods/content/tile0/countText"), "20") << "the reward for 30 spins";
    Do("back");
    Run(0.5);
    // Claiming the second reward must leave the first one open. That is why the badge stays
    // although 4 * 10 coins have used up all 40.
    EXPECT_TRUE(Seen(Sheet + "roulette/rewards/list/content/cell1/done"));
    EXPECT_FALSE(Seen(Sheet + "roulette/rewards/list/content/cell0/done"));
    const char* badge = "Events/stage/events/content/cell5/badge";
    EXPECT_TRUE(Seen(badge)) << "all coins are spent, but a reward can be claimed";
    Tap(Sheet + "roulette/rewards/list/content/cell0/claim");
    ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 5));
    Do("back");
    Run(0.5);
    EXPECT_FALSE(Seen(badge));
}

TEST_F(EventsTest, TheSeedlingGrowsAndGivesNoMoreGiftsThanItHas) {
    EnterAs({});
    AddEventCoins(GoodsType::RaiseCoin, 500);
    const std::string figure = Sheet + "raise/garden/figure";
    // The name of the sprite tells the stages of growth apart, so the test needs no knowledge of
    // the pictures themselves.
    const auto picture = [&figure] { return World::Find(figure)->Get<Image>()->GetSprite()->name; };
    Open(eMoveType::Raise);
    const std::string seed = picture();
    Tap(Sheet + "raise/buttons/many");
    ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 5));
    EXPECT_NE(picture(), seed) << "it grows while the player looks";
    // The popup and the screen are closed before the state is changed by hand, and the screen
    // opened later reads the new state.
    Views::CloseAll();
    Run(0.5);

    // One less than the ten draws that the button makes at least, so the request must be turned
    // down with a toast.
    constexpr int remaining = 9;
    cEventItem& seedling = *events.raise.state;
    seedling.rewards.clear();
    // Everything except the last nine gifts counts as drawn. The coins used are set to match, as
    // draws times price.
    int drawn = EventRules::RemainingGifts(*events.raise.row, seedling) - remaining;
    seedling.itemUsed = drawn * events.raise.row->price;
    // Hands the draws out to the gifts in order, each up to its limit. With limits of 5 and 10 and
    // 12 draws, the first gift gets 5 and the second 7, and later ones get 0.
    for (const nRewardLimit& gift : events.raise.row->rewards) {
        const int count = std::min(drawn, gift.cnt);
        seedling.rewards.push_back({.sid = gift.id, .cnt = count});
        drawn -= count;
    }
    Open(eMoveType::Raise);
    EXPECT_NE(picture(), seed);
    Tap(Sheet + "raise/buttons/many");  // This draws at least ten times.
    EXPECT_EQ(Toast(), "There aren't enough gifts left.");
}

TEST_F(EventsTest, TheWelcomeEventEndsWithItsLastGift) {
    EnterAs({.edit = [](Player& player) {
        // Six of the seven gifts are claimed, the last of them yesterday.
        for (cAttend& board : *player.play.playAttend)
            if (board.attendType == GiftBoards::FirstWeek)
                board = {board.attendType, 6, 0, Clock::SteadyNow().AddDays(-1)};
    }});
    Open(eMoveType::Attend7);
    // The name in row 1 is kept because the event leaves the list after its last gift. Another
    // event then takes the row, and the name must differ.
    const std::string name = Says("Events/stage/events/content/cell1/nameText");
    Press(Sheet + "firstWeek/board/day7");
    Back();
    Run(0.5);
    EXPECT_FALSE(Seen(Sheet + "firstWeek"));
    EXPECT_NE(Says("Events/stage/events/content/cell1/nameText"), name);
}

TEST_F(EventsTest, ASpinCostsAndPaysOnceEvenIfItsAnswerIsLostOrTheGameKilled) {
    EnterAs({});
    AddEventCoins(GoodsType::RouletteCoin, 100);
    // The first pass loses the answer and gives the game eight seconds to recover. The second
    // kills it a tenth of a second after the tap and starts it again.
    for (const bool killed : {false, true}) {
        const int coins = GetGoodsCount(GoodsType::RouletteCoin, 1).ToInt();
        Open(eMoveType::Roulette);
        LoseAnswerOnce("event/roulette/1");
        Tap(Sheet + "roulette/buttons/one");
        Run(killed ? 0.1 : 8);
        if (killed) KillAndStartAgain();
        Views::CloseAll();
        const Player stored = Stored();
        // The draws add up over both passes, so one is expected after the first and two after the
        // second. The coins are read anew in each pass and go from 100 to 90 to 80.
        EXPECT_EQ(EventRules::DrawsMade(*events.roulette.row, *stored.play.playEventRoulette), 1 + killed);
        EXPECT_EQ(GetGoodsCount(GoodsType::RouletteCoin, 1), coins - 10);
        // Which prize comes up isn't known beforehand, so the held amount of every possible prize
        // is compared with what is stored.
        for (const nRewardLimit& prize : events.roulette.row->props)
            EXPECT_EQ(GetGoodsCount(prize.rewardType, prize.rewardId),
                      HeldAmount(stored, prize.rewardType, prize.rewardId));
    }
}

TEST_F(EventsTest, RowsTellWhenAnEventStartsAndLeadToThePass) {
    EnterAs({});
    AddEventCoins(GoodsType::TradeCoin, 500);
    // This is a copy. The change takes effect when the row is put back with Set.
    dEvent exchange = *GetEventByKind(eMoveType::Exchange);
    exchange.startAt = TimeUtils::Now().AddDays(2);
    events.rows.Set(exchange.id, exchange);
    Open(eMoveType::Exchange);
    EXPECT_FALSE(Seen(Sheet + "exchange")) << "the exchange hasn't begun";
    EXPECT_TRUE(Seen(Sheet + "happyHour")) << "the next event is shown instead";
    Screens::ForceClose("Events");
    Run(0.05);
    // The sheet has to stay active while the screen slides out, or the player would see it vanish.
    // It is switched off once the movement is over.
    EXPECT_TRUE(World::Find(Sheet + "happyHour")->IsActiveSelf()) << "the screen is still sliding away";
    Run(0.5);
    EXPECT_FALSE(World::Find(Sheet + "happyHour")->IsActiveSelf());
    OpenScreen("Events");
    // Row 3 is the exchange, and row 7 the pass.
    const std::string rows = "Events/stage/events/content/cell";
    // The player holds 500 coins, which would be enough to buy something, but a locked event shows
    // no badge.
    EXPECT_TRUE(Seen(rows + "3/lock") && !Seen(rows + "3/badge"));
    Press(rows + "3");
    // The start was set two days ahead and some time has passed since, so the countdown has just
    // dropped below two days. The rest of the text changes every second and is cut off.
    EXPECT_EQ(Toast().substr(0, 16), "Starts in 1d 23:");
    EXPECT_FALSE(Seen(Sheet + "exchange"));
    EXPECT_TRUE(Seen(Sheet + "tenDays")) << "the event at which the screen opened is still shown";
    // Scrolls the list so that row 7 can be pressed.
    Do("drag " + rows + "4 0 400");
    Run(1);
    Press(rows + "7");
    EXPECT_TRUE(Screens::IsOpen("Pass") && !Screens::IsOpen("Events"));
}

// Tables of other servers may have several events of one kind, and offers without ids.
TEST_F(EventsTest, EachEventHasARowOfItsOwnAndOffersGoByTheirPlaces) {
    EnterAs({});
    dEvent second = *GetEventByKind(eMoveType::Exchange);
    // A new id keeps this event apart from the first exchange, although both have the same kind.
    // It comes last in the table and gets the ninth row, cell8.
    second.id = 44;
    second.endAt = TimeUtils::Now().AddHours(5);
    nSystemData tables;
    tables.sysEvent.emplace();
    for (const auto& [id, event] : GetEvents()) tables.sysEvent->push_back(event);
    tables.sysEvent->push_back(second);
    tables.sysEventTrade = events.trade.row.Copy();
    // With all ids at 0, an offer can be told from the others by nothing but its place in the
    // list. Buying from cell4 must still give the dice of that offer.
    for (nRewardLimit& offer : tables.sysEventTrade->rewards) offer.id = 0;
    ApplyNewEvents(tables, nPlayData());
    AddEventCoins(GoodsType::TradeCoin, 20);
    OpenScreen("Events");
    Do("drag Events/stage/events/content/cell4 0 400");
    Run(1);
    const std::string row = "Events/stage/events/content/cell8";
    EXPECT_EQ(Says(row + "/nameText"), "Coin Swap");
    // The event ends five hours after the test set it up, so slightly less is left by now.
    EXPECT_TRUE(Says(row + "/note").starts_with("Drops : 4h 59m left")) << Says(row + "/note");
    Press(row);
    EXPECT_TRUE(Seen(row + "/select") && Seen(Sheet + "exchange"));

    const BigInt dice = GetGoodsCount(GoodsType::Currency, Currency::Dice);
    Press(Sheet + "exchange/offers/content/cell4/buy");
    Press("itemBuyPopup/yes");
    ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 5));
    EXPECT_EQ(GetGoodsCount(GoodsType::Currency, Currency::Dice), dice + 20);
}

TEST_F(EventsTest, TheListShowsLockedEventsWhileNoneHasBegun) {
    EnterAs({});
    const auto setStart = [](dEvent event, DateTime start) {
        event.startAt = start;
        events.rows.Set(event.id, event);
    };
    // The events are copied out first, so that no row is written while the loop over GetEvents()
    // is still running.
    const std::vector<dEvent> all = [] {
        std::vector<dEvent> rows;
        for (const auto& [id, event] : GetEvents()) rows.push_back(event);
        return rows;
    }();
    for (const dEvent& event : all) setStart(event, TimeUtils::Now().AddDays(2));
    OpenScreen("Events");
    const std::string rows = "Events/stage/events/content/cell";
    EXPECT_TRUE(Seen(rows + "0/lock"));
    // The copy has the original start and ends now. Once it has ended, row 0 must still show a
    // locked event.
    dEvent over = all.front();
    over.endAt = TimeUtils::Now();
    events.rows.Set(over.id, over);
    Run(2);
    EXPECT_TRUE(Seen(rows + "0/lock"));
    // One event begins while the screen is open and showing nothing but locked ones. The screen
    // must take this without closing.
    setStart(*GetEventByKind(eMoveType::Exchange), TimeUtils::Now());
    Run(2);
    EXPECT_TRUE(Screens::IsOpen("Events"));
}

TEST_F(EventsTest, TheTasksOfADayAreClaimedByOneTapAndTheOneThatCountsThemByTheNext) {
    // One task counts as claimed from the start, so the count begins at 1 and not at 0.
    constexpr size_t trainingIndex = 3;
    EnterAs({.stage = 130, .level = 50, .edit = [](Player& player) {
                 player.play.playQuestEvent->at(trainingIndex).cond = Goals::Claimed;
             }});
    // Adds progress for the tasks of the first day, which the stage and level given above don't
    // cover.
    AddRecord(eCondition::MonsterCnt, 5000);
    PlayerTotalRecord->gachaWeaponCnt = 100;
    Open(eMoveType::Mission);
    ExpectViewFits("events_growth");
    EXPECT_TRUE(Seen("Events/stage/events/content/cell2/badge"));
    const auto done = [] { return CountClaimedEventQuests(1); };
    EXPECT_EQ(done(), 1);
    Tap(Sheet + "growth/days/day2");
    Run(0.5);
    EXPECT_EQ(Says(Sheet + "growth/tasks/content/cell0/goal"), "Clear stage 1-10")
        << "the second day is locked, so the first one stays selected";
    // The first tap claims four tasks, from 1 to 5. These claims complete the task that counts
    // them, so the badge is still there and a second tap brings the count to 6.
    for (const int expected : {5, 6}) {
        EXPECT_TRUE(Seen(Sheet + "growth/days/day1/badge"));
        Tap(Sheet + "growth/claimAll");
        Run(1);
        Do("back");
        Run(0.5);
        EXPECT_EQ(done(), expected);
    }
    EXPECT_FALSE(Seen(Sheet + "growth/days/day1/badge"));
    ComeBack();
    EXPECT_EQ(done(), 6);
}

// With day 3 reached, the first three days can be selected. The first visit starts at day 1, and
// after closing and opening again the list shows day 3, which was selected last.
TEST_F(EventsTest, TheChallengeOpensAtItsFirstDayAndThenAtTheOneShownLast) {
    EnterAs({.stage = 130, .edit = [](Player& player) { player.play.playQuestEventAttend->day = 3; }});
    OpenScreen("Events");
    EXPECT_TRUE(Seen(Sheet + "tenDays")) << "the first event";
    const std::string firstGoal = Sheet + "growth/tasks/content/cell0/goal";
    Open(eMoveType::Mission);
    const std::string ofDay1 = Says(firstGoal);
    EXPECT_EQ(ofDay1, "Clear stage 1-10");
    Tap(Sheet + "growth/days/day3");
    Run(0.5);
    const std::string ofDay3 = Says(firstGoal);
    EXPECT_NE(ofDay3, ofDay1);
    Do("back");
    Open(eMoveType::Mission);
    EXPECT_EQ(Says(firstGoal), ofDay3);
}

TEST_F(EventsTest, TheLastGiftOfABoardShowsOnlyNewGoods) {
    EnterAs({.edit = [](Player& player) {
        // Nine of the ten gifts are claimed, the last of them yesterday.
        for (cAttend& board : *player.play.playAttend)
            if (board.attendType == GiftBoards::TenDays)
                board = {board.attendType, 9, 0, Clock::SteadyNow().AddDays(-1)};
    }});
    // The player already has the outfit and the weapon skin of the last day.
    AddGoods(nGoods::ParseReward(GetGiftBoard(GiftBoards::TenDays)->rewards[9].rewards));
    Open(eMoveType::Attend10);
    Press(Sheet + "tenDays/board/day10");
    // The outfit and the weapon skin are already owned, so they are left out of the popup. The
    // gems move up to tile0, and there is no tile1.
    EXPECT_EQ(Says("goodsPopup/goods/content/tile0/countText"), "500") << "the gems of the last day";
    EXPECT_FALSE(Seen("goodsPopup/goods/content/tile1"));
    Tap("goodsPopup/yes");
    EXPECT_TRUE(Seen(Sheet + "tenDays/board/day10/claimed"));
}

TEST_F(EventsTest, HappyHourKeepsItsHoursAndItsDates) {
    EnterAs({});  // It is 18:00 in the time zone of schedules.
    dEvent hour = *GetEventByKind(eMoveType::Hottime);
    // Sets the hours of the event. Returns when the running Happy Hour ends, or an empty text if none is
    // running.
    const auto setHoursAndGetEnd = [&](const char* from, const char* to) {
        TimeSpan::Parse(from, hour.startTime);
        TimeSpan::Parse(to, hour.endTime);
        events.rows.Set(hour.id, hour);
        const auto end = GetHappyHourEnd();
        return end ? Text::Format("{0:HH:mm}", *end) : std::string();
    };
    EXPECT_EQ(setHoursAndGetEnd("19:00:00", "23:00:00"), "");
    // The end hour itself no longer belongs to the event: at 18:00, one that runs until 18:00 is
    // over.
    EXPECT_EQ(setHoursAndGetEnd("17:00:00", "18:00:00"), "");
    EXPECT_EQ(setHoursAndGetEnd("17:00:00", "23:00:00"), "23:00");
    // When the end lies before the start, the event doesn't run at all, even if the end hour is
    // still ahead, as 18:30 is here.
    for (const char* end : {"02:00:00", "18:30:00"})
        EXPECT_EQ(setHoursAndGetEnd("23:00:00", end), "") << "it never runs past midnight";
    EXPECT_EQ(setHoursAndGetEnd("18:00:00", "18:00:00"), "");
    // Whichever comes first ends the event: five minutes from now is about 18:05, well before
    // 19:00. The last digit is left out, as the clock may have moved on.
    hour.endAt = TimeUtils::Now().AddMinutes(5);
    EXPECT_EQ(setHoursAndGetEnd("17:00:00", "19:00:00").substr(0, 4), "18:0")
        << "the event ends before 19:00";
    hour.startAt = TimeUtils::Now().AddMinutes(1);
    EXPECT_EQ(setHoursAndGetEnd("17:00:00", "19:00:00"), "");
    // Lifts both limits again, so that only the hours decide in the part below.
    hour.startAt = DateTime();
    hour.endAt = DateTime::Max();

    setHoursAndGetEnd("18:30:00", "19:30:00");
    const auto gold = [] { return StatTotals::Instance.Total(eEffectType::GoldDropRate); };
    const int64_t before = gold();
    EXPECT_FALSE(Seen("hotTime/mark"));
    // 31 minutes lead from 18:00 to just after 18:30, when the event begins. Running for another
    // 61 seconds gives the game time to notice and to renew the totals.
    Clock::Advance(31 * 60);
    Run(61);
    EXPECT_EQ(gold(), 2 * before);
    Tap("hotTime/mark");
    Run(1);
    EXPECT_EQ(Says(Sheet + "happyHour/cards/gold/factor"), "×2");
    ExpectViewFits("events_happy_hour");
    // One more hour leads past 19:30, and the gold bonus must fall back to its earlier value.
    Clock::Advance(60 * 60);
    Run(61);
    EXPECT_EQ(gold(), before);
}

TEST_F(EventsTest, ANewMonthBringsNewEventsWhileTheScreenIsOpen) {
    // The date is set before the player enters, so the events of that month are the ones that get
    // loaded.
    Clock::UseVirtual(DateTime(2025, 1, 30, 9));
    EnterAs({});
    EXPECT_FALSE(CanWinEventCoins(GoodsType::TradeCoin))
        << "in the last days of a month, coins can only be spent";
    AddEventCoins(GoodsType::TradeCoin, 500);
    Open(eMoveType::Exchange);
    const std::string exchangeRow = "Events/stage/events/content/cell3/";
    EXPECT_TRUE(Seen(exchangeRow + "badge"));
    // The row says nothing about drops while coins can't be won, but its badge remains, because
    // the coins can still be spent.
    EXPECT_EQ(Says(exchangeRow + "note").find("Drops"), std::string::npos);
    // Forty hours after 9:00 on 30 January it is 1:00 on 1 February.
    Clock::Advance(40 * 60 * 60);
    Run(30);
    EXPECT_TRUE(Screens::IsOpen("Events"));
    EXPECT_TRUE(CanWinEventCoins(GoodsType::TradeCoin));
    EXPECT_LT(GetGoodsCount(GoodsType::TradeCoin, 1), 500) << "last month's coins are gone";
    EXPECT_NE(Says(exchangeRow + "note").find("Drops"), std::string::npos);
    EXPECT_TRUE(Seen(Sheet + "exchange")) << "the new month's exchange";
}

TEST_F(EventsTest, TheOpeningGiftGoesToTheMailAndItsButtonDisappears) {
    EnterAs({});
    const int letters = mail.unclaimedCount;
    // Makes the gift end in three seconds and keeps the real end. The five seconds of running
    // below pass that moment while the window is open.
    const DateTime end = std::exchange(events.openingGift->endAt, TimeUtils::Now().AddSeconds(3));
    Tap("openOpeningGift");
    Run(5);
    EXPECT_FALSE(Screens::IsOpen("OpeningGift")) << "its time is over";
    // With the real end restored, the same button must open the window again.
    events.openingGift->endAt = end;
    Tap("openOpeningGift");
    Run(0.5);
    ExpectViewFits("opening_gift");
    Tap("OpeningGift/window/claim");
    Run(1);
    Do("back");
    Run(1.5);
    // The claim adds one letter to the mail instead of paying out at once. After the return there
    // must still be just one more than before.
    EXPECT_EQ(mail.unclaimedCount, letters + 1);
    EXPECT_FALSE(Seen("openOpeningGift"));
    ComeBack();
    EXPECT_FALSE(Seen("openOpeningGift"));
    EXPECT_EQ(mail.unclaimedCount, letters + 1);
}

}  // namespace
