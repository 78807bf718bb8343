/*
 * Checks when a limit on purchases begins anew, and what an offer costs and brings. RefreshTime is
 * tested by itself at a fixed moment. Purchases go through requests, with the goods of the stored
 * player compared before and after, and the clock is moved to the next day to see the limit start
 * over.
 */
#include "data/records/answers/shop.h"
#include "data/records/currency.h"
#include "data/rules/shop_rules.h"
#include "server/tables/master_tables.h"
#include "tests/server/handler_fixture.h"

using enum eErrorCode;

namespace {

TEST(ShopRules, PurchasesCountUntilTheirPeriodEnds) {
    // In the game it is still Friday, because its days start at 01:00.
    const DateTime saturday(2026, 2, 28, 0, 30);
    const DateTime end(2026, 3, 9, 12);
    // Max stands for a count that never begins anew. The daily one ends only half an hour later,
    // at 01:00 on the same date. Going by the calendar day instead would give March 1. The weekly
    // one ends on Monday.
    const std::pair<eRefreshType, DateTime> cases[] = {
        {eRefreshType::None, DateTime::Max()},
        {eRefreshType::Account, DateTime::Max()},
        {eRefreshType::Period, end},
        {eRefreshType::Daily, {2026, 2, 28, 1}},
        {eRefreshType::Weekly, {2026, 3, 2, 1}},
        {eRefreshType::Monthly, {2026, 3, 1, 1}},
    };
    for (const auto& [type, refreshAt] : cases)
        EXPECT_EQ(ShopRules::RefreshTime({.refreshType = type, .endAt = end}, saturday).ToString(),
                  refreshAt.ToString());
}

class ShopHandlersTest : public HandlerFixture {
protected:
    // This offer brings ten crates and 5 mileage for 100 gems, up to five times a day.
    static constexpr int CratesOffer = 601;

    BigInt Count(int currency) { return AmountOf(GoodsType::Currency, currency); }
    eErrorCode RefusalOf(int offer, int count = 1) {
        return Refusal(Api::BuyOffer, {.sid = offer, .buyCnt = count});
    }
};

TEST_F(ShopHandlersTest, APurchaseTakesItsPriceAndBringsGoodsAndMileageForEachUnit) {
    const DateTime nextDay{2026, 3, 13, 1};  // The test begins on March 12, and days start at 01:00.
    Give(GoodsType::Currency, Currency::BoughtGems, 1000);
    const BigInt gems = Count(Currency::Gems), crates = AmountOf(GoodsType::Supply, 0);
    const nShopBuyReturn answer = Ask(Api::BuyOffer, {.sid = CratesOffer, .buyCnt = 3});
    EXPECT_EQ(Count(Currency::Gems), gems - 300);
    EXPECT_EQ(AmountOf(GoodsType::Supply, 0), crates + 30);
    EXPECT_EQ(answer.playCurrency->mileage, 15);
    EXPECT_EQ(answer.playShop->buyCnt, 3);
    EXPECT_EQ(answer.playShop->refreshAt, nextDay);
    // Three of the five are bought, so three more are refused as a whole and not cut down to the
    // two that are left.
    EXPECT_EQ(RefusalOf(CratesOffer, 3), UNABLE_PURCHASE);
    EXPECT_EQ(Ask(Api::BuyOffer, {.sid = CratesOffer, .buyCnt = 2}).playShop->totalCnt, 5);
    EXPECT_EQ(RefusalOf(CratesOffer), UNABLE_PURCHASE);
    // This is exactly the time in refreshAt, and it already belongs to the new period. The count
    // starts again, so it is 1 and not 6.
    Clock::UseVirtual(nextDay);
    EXPECT_EQ(Ask(Api::BuyOffer, {.sid = CratesOffer, .buyCnt = 1}).playShop->buyCnt, 1);
}

TEST_F(ShopHandlersTest, WhatCantBeBoughtCostsNothingAndAPackHasOnePrice) {
    // With these goods the player owns all of offers 401 and 201, but only one piece of offer 202.
    Give({.stage = 145, .goods = "Outfit, 2, 1; WeaponSkin, 2, 1; Outfit, 4, 1"});
    // Both kinds of gems are set, so the total is exactly 4000 whatever a new player starts with.
    Edit([](Player& player) {
        player.play.playCurrency->diaFree = 4000;
        player.play.playCurrency->diaPaid = 0;
    });
    // The balance must not be the reason for the wrong refusal. Six purchases of crates would cost
    // 600 of the 4000 gems, so only the limit can refuse them.
    const struct {
        const char* why;
        int offer, count;
        eErrorCode refusal;
    } cases[] = {
        {"an unknown offer", 99999, 1, INVALID_DATA},
        {"a count of 0", CratesOffer, 0, INVALID_DATA},
        {"a negative count", CratesOffer, -2, INVALID_DATA},
        {"two purchases for one advertisement", 301, 2, INVALID_DATA},
        {"beyond the limit", CratesOffer, 6, UNABLE_PURCHASE},
        {"for a later stage", 5, 1, NOT_MATCHED_COND},
        {"too expensive", 1, 1, NOT_ENOUGH_CURRENCY},
        {"an outfit that is owned", 401, 1, ALREADY_HAVE},
        {"a pack that is owned", 201, 1, ALREADY_HAVE},
    };
    for (const auto& [why, offer, count, refusal] : cases) EXPECT_EQ(RefusalOf(offer, count), refusal) << why;
    EXPECT_EQ(Count(Currency::Gems), 4000);
    // The price is the full 2000 gems, with nothing taken off for the piece that is already owned.
    Ask(Api::BuyOffer, {.sid = 202, .buyCnt = 1});  // One of its two pieces is owned.
    EXPECT_EQ(Count(Currency::Gems), 2000);
}

TEST_F(ShopHandlersTest, TheRemovalOfAdvertisementsIsSoldOnce) {
    Give(GoodsType::Currency, Currency::FreeGems, 9900);
    Ask(Api::BuyOffer, {.sid = 1, .buyCnt = 1});
    EXPECT_TRUE(Stored().play.playUser->adRemove);
    // The code tells that the limit refuses the second purchase, not a lack of gems, which would
    // be NOT_ENOUGH_CURRENCY.
    EXPECT_EQ(RefusalOf(1), UNABLE_PURCHASE);
}

}  // namespace
