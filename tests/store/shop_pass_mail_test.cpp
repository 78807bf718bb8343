/*
 * Checks how the store handles shop offers, passes, mail, banners, quests, boosts and the
 * maintenance notice. Most tests load a small table, add the player's saved state where there is
 * one, call the store's functions and read the result back. The tables go in before the states
 * that refer to them. Time comes from the fixture: a test starts at Noon, and Clock::Advance moves
 * the clock, after which a reset function has to run before expired entries are replaced.
 */
#include "core/localization_text.h"
#include "data/records/currency.h"
#include "store/families/boosts.h"
#include "store/families/events.h"
#include "store/families/mail.h"
#include "store/families/notices.h"
#include "store/families/passes.h"
#include "store/families/quests.h"
#include "store/families/shop.h"
#include "tests/store/store_fixture.h"

using namespace DataHandler;

namespace {

class ShopPassMailTest : public StoreFixture {
protected:
    // The price is in cents, so 1299 means 12.99. Three purchases per account use up the offer.
    static dShop Offer(int id, int order, eShopType type = eShopType::General) {
        return {.id = id,
                .sortOrder = order,
                .refreshType = eRefreshType::Account,
                .limitCnt = 3,
                .shopType = type,
                .buyingType = GoodsType::Cash,
                .buyingCnt = 1299,
                .rewards = {{GoodsType::Currency, Currency::Gold, 1}}};
    }
};

}  // namespace

TEST_F(ShopPassMailTest, OffersAreSortedWithSoldOutPacksLastAndPurchasesCountForTheirPeriod) {
    using enum eShopType;
    // Offers 2 and 4 share the order 1 and stay in the sequence in which they were loaded, so the
    // list expected below is 2, 4, 3, 1.
    LoadShopTable({Offer(1, 3), Offer(2, 1), Offer(3, 2), Offer(4, 1), Offer(5, 1, SpecialPack),
                   Offer(6, 50, SpecialPack),
                   dShop{.id = 7, .shopType = General}});  // An offer without goods isn't listed.
    SetShopStates({{.sid = 5, .buyCnt = 3, .totalCnt = 9, .refreshAt = Noon},
                   {.sid = 6, .buyCnt = 1, .totalCnt = 1, .refreshAt = Noon.AddDays(1)}});
    EXPECT_EQ(GetShopIds(General), (std::vector<int>{2, 4, 3, 1}));
    EXPECT_EQ(GetShop(5)->buyCnt, 0);  // The saved count was valid until noon, which is now.
    EXPECT_EQ(GetShop(5)->totalCnt, 9);
    // This brings the count to the limit of 3. Offer 5 is now sold out and falls behind offer 6,
    // although its order is 1 and that of offer 6 is 50.
    BuyShop(5, 3, 12, Noon.AddDays(1));
    EXPECT_EQ(GetShopIds(SpecialPack), (std::vector<int>{6, 5}));
    EXPECT_EQ(GetShop(5)->refreshAt, DateTime::Max());  // BuyShop ignores the date for a limit per account.
    BuyShop(2, 3, 3, Noon);
    EXPECT_EQ(GetShopIds(General).front(), 2);  // In this section sold-out offers keep their place.
    BuyShop(-1, 1, 1, Noon);                    // An unknown offer is ignored.
    Clock::Advance(86400);
    // The clock now stands exactly at the refresh time of offer 6, which already counts as
    // expired. Offer 5 has no end to its period and keeps its count.
    ResetShop();
    EXPECT_EQ(GetShop(6)->buyCnt, 0);  // The saved count was valid for a day.
    EXPECT_EQ(GetShop(5)->buyCnt, 3);
}

TEST_F(ShopPassMailTest, PricesAreWrittenForTheirButtons) {
    dShop money = Offer(1, 1), ad = Offer(2, 1), gems = Offer(3, 1);
    money.productId = "gems1";
    ad.buyingType = GoodsType::Ads;
    gems.buyingType = GoodsType::Currency;
    LoadShopTable({money, ad, gems});
    // The offer has a product id, but no platform price is set yet, so the table's price is used:
    // 2 times 1299 cents is 25.98.
    EXPECT_EQ(GetShopPrice(1, 2), "$ 25.98");
    EXPECT_EQ(GetShopPrice(2, 2), "adbuff_playad");  // The key of "Watch ad".
    EXPECT_EQ(GetShopPrice(3, 2), "2,598");
    EXPECT_EQ(GetShopPrice(9, 2), "$ 99.99");  // The price of an unknown offer.
    // With this hook in place, its text is shown as it is, without a dollar sign or any
    // conversion.
    getPlatformPrice = [](const std::string& product) { return "1,300 for " + product; };
    EXPECT_EQ(GetShopPrice(1, 1), "1,300 for gems1");
    // Empties the hook again, so that this text can't turn up in later prices.
    getPlatformPrice = {};
}

namespace {

// Makes a pass of 45 levels in which level i needs a progress of 10 * i. With 20 levels to a page,
// page 0 has levels 1 to 20, page 1 has 21 to 40 and page 2 has the last five.
dPass Pass(int type, DateTime start, DateTime end) {
    dPass pass{.id = 10 + type,
               .passType = type,
               .passUnit = 20,
               .condType = eCondition::MonsterCnt,
               .startAt = start,
               .endAt = end};
    for (int i = 1; i <= 45; i++)
        pass.levels.push_back({.condValue = 10 * i,
                               .freeRewardType = 1,
                               .freeReward = 1,
                               .paidRewardType = 2,
                               .paidReward = 10});
    return pass;
}

}  // namespace

TEST_F(ShopPassMailTest, APassOffersRewardsThatAreReachedAndNotClaimed) {
    constexpr int type = PassType::Once;
    constexpr auto kind = eCondition::MonsterCnt;
    LoadPassTable({Pass(type, {}, DateTime::Max())});
    // Level 33 needs 330 and level 34 needs 340, so 339 reaches level 33.
    AddPassProgress(kind, 339);  // Level 33 of 45, on the second page of 20 levels.
    SetPassRewardsClaimed(type, kind, 0, 20);
    EXPECT_TRUE(CanClaimPassReward(type, kind));
    EXPECT_FALSE(CanClaimPassReward(type, kind, 0));
    EXPECT_TRUE(CanClaimPassReward(type, kind, 1));
    // The last argument is a level of the whole pass and not a position on the page. Level 33 is
    // the highest one reached, so nothing is left to claim.
    SetPassRewardsClaimed(type, kind, 1, 33);
    EXPECT_FALSE(CanClaimPassReward(type, kind));
    AddPassProgress(kind, 2000000000);
    AddPassProgress(kind, 2000000000);  // The sum is limited to 32 bits.
    // The level stops at the last row, however large the progress is.
    EXPECT_EQ(GetPass(type, kind)->availLevel, 45);
    EXPECT_FALSE(GetPass(PassType::Event, kind));
}

TEST_F(ShopPassMailTest, TheNextEventPassFollows) {
    constexpr int event = PassType::Event;
    // The second pass starts at the very moment the first one ends, so there is no gap between
    // them.
    LoadPassTable({Pass(event, {}, Noon.AddDays(1)), Pass(event, Noon.AddDays(1), Noon.AddDays(2))});
    EXPECT_FALSE(ResetPass());
    Clock::Advance(86400);
    EXPECT_TRUE(ResetPass());
    EXPECT_EQ(passes.event->endAt, Noon.AddDays(2));
    EXPECT_FALSE(passes.nextEvent);
    Clock::Advance(86400);
    // ResetPass also returns true when a pass ends and none follows it.
    EXPECT_TRUE(ResetPass());
    EXPECT_FALSE(passes.event);
}

TEST_F(ShopPassMailTest, MailIsFetchedAgainWhenTheCountChanges) {
    constexpr int unclaimed = 0, claimed = 1;
    EXPECT_FALSE(GetMailByIndex(unclaimed, 0));
    SetMails({{.id = "a"}, {.id = "b"}});
    EXPECT_EQ(mail.unclaimedCount, 2);
    // The count matches the two mails held, so the list stays valid for five more minutes. A
    // different count makes it stale at once, but its mails can still be read until new ones
    // arrive.
    SetMailCount(2);
    EXPECT_EQ(mail.unclaimedStaleAt, Noon.AddMinutes(5));
    SetMailCount(3);
    EXPECT_EQ(mail.unclaimedStaleAt, Noon);
    EXPECT_EQ(GetMailByIndex(unclaimed, 1)->id, "b");
    EXPECT_FALSE(GetMailByIndex(unclaimed, 2));
    EXPECT_FALSE(GetMailByIndex(claimed, 0));
}

TEST_F(ShopPassMailTest, BannersAreShownInTheirTime) {
    // The start belongs to the time a banner is shown and the end doesn't. At noon, banner 1 has
    // just begun, 2 begins a second later, 3 has just ended and 4 has a second left.
    LoadBannerTable({{.id = 1, .startAt = Noon, .endAt = DateTime::Max()},
                     {.id = 2, .startAt = Noon.AddSeconds(1), .endAt = DateTime::Max()},
                     {.id = 3, .endAt = Noon},
                     {.id = 4, .endAt = Noon.AddSeconds(1)}});
    EXPECT_EQ(GetBannerCount(), 2);
    EXPECT_EQ(GetShownBanner(1)->id, 4);
    // The index doesn't wrap around: 5 modulo 2 would give banner 4.
    EXPECT_EQ(GetShownBanner(5)->id, 1);  // There are only two, so this is the first.
    LoadBannerTable({});
    EXPECT_FALSE(GetShownBanner(0));
}

TEST_F(ShopPassMailTest, EachQuestHasItsState) {
    LoadDailyQuestTable({{.id = 1}, {.id = 2}, {.id = 3}});
    // The states come in another order than the table and leave out quest 2, which then gets a
    // fresh state with its own id. No quest has the id 77.
    SetDailyQuestStates({{.sid = 3, .cond = 2}, {.sid = 1, .cond = 1}, {.sid = 77}});
    EXPECT_EQ(GetDailyQuestState(1).cond, 1);
    EXPECT_EQ(GetDailyQuestState(2).sid, 2);
    SetDailyQuestState({.sid = 2, .cond = 2, .limitCnt = 4});
    SetDailyQuestState({.sid = 4, .cond = 2});
    EXPECT_EQ(GetDailyQuestState(2).limitCnt, 4);
    ResetDailyQuest();
    // One sum checks two values. Without the reset it would be 4 + 2.
    EXPECT_EQ(GetDailyQuestState(2).limitCnt + GetDailyQuestState(3).cond, 0);

    LoadEventQuestTable({{.id = 1, .day = 1}, {.id = 2, .day = 2}, {.id = 3, .day = 2}, {.id = 4, .day = 2}});
    SetEventQuestStates({{.sid = 2, .cond = 1}, {.sid = 3, .cond = 2}, {.sid = 4, .cond = 0}});
    EXPECT_EQ(CountClaimedEventQuests(2), 2);  // Every `cond` but 0 means claimed.
    EXPECT_EQ(GetEventDayQuest(2).id, 2);      // The first quest of day 2, although it is claimed.
    EXPECT_EQ(GetEventDayQuest(9).id, 1);      // Day 9 has no quests, so this is the first of all.
}

TEST_F(ShopPassMailTest, BoostLevelsOutsideTheTableUseItsNearestRow) {
    LoadBoostTable({{.lv = 1}, {.lv = 2}, {.lv = 3}});
    // The first pair sets the element type, which can't be deduced from the braced ones. Level 0
    // gets row 1, and level 50 gets row 3.
    for (auto& [level, row] : {std::pair(0, 1), {1, 1}, {3, 3}, {50, 3}})
        EXPECT_EQ(GetBoostLevel(level).lv, row);
}

TEST_F(ShopPassMailTest, AMaintenanceIsAnnouncedWithItsTime) {
    ASSERT_TRUE(LocalizationText::CreateContent(
        R"(<?xml version="1.0"?><Texts><Text><TextKey name="time_hour"><EN>h tt</EN></TextKey></Text></Texts>)"));
    // No report is expected to send -1, so a 0 below proves that the listener was called.
    int reported = -1;
    // Declared after the variable its callback writes to, so it is destroyed first.
    auto listening = Changes::Listen(Change::UpdateNotice, [&](int on) { reported = on; });
    ReportUpdateNotice();
    EXPECT_EQ(reported, 0);
    SetUpdateNoticeInfo(true, Noon, "Back soon: {0}");
    ReportUpdateNotice();
    EXPECT_EQ(reported, 1);
    // Noon less four hours is 08:00, which takes the place of {0}.
    EXPECT_EQ(GetUpdateNoticeText(), "Back soon: 08:00 (UTC-4)");
}
