/*
 * Checks the shop's sections, its purchases and their limits. A purchase goes from a card through
 * the confirmation popup to the "shop/buy" request, and the tests then compare gems, goods and the
 * remaining purchases. Answers are lost, refused or delayed on purpose, because a purchase must be
 * paid once and count for the day on which it was made. Other tests move the calendar while the
 * shop is open, or check which tab and place the shop returns to.
 */
#include "store/families/shop.h"
#include "core/format_string.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "store/families/wardrobe.h"
#include "tests/liveops/live_fixture.h"
#include "tests/ui/sample_screen.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/screens/router.h"

using namespace DataHandler;

namespace {

// The codes of the shop's tabs, and of the popup with the contents of a pack.
constexpr int LimitedTab = 90000, OutfitPacksTab = 90200, GemsTab = 90300, ItemsTab = 90600,
              ArcadeTab = 90800, PackContents = 90001;
constexpr int Crates = 601;  // An offer: ten crates for 100 gems, up to five times a day.
// Card completes this path with the index of the offer and a part of its card.
constexpr const char* Cells = "Shop/sheet/offers/content/cell";

class ShopTest : public LiveFixture {
protected:
    // Card(0, "buy") gives "Shop/sheet/offers/content/cell0/buy". The index follows the order on
    // the open tab, so it can name another offer after a purchase.
    static std::string Card(int n, const char* part) { return Cells + std::to_string(n) + "/" + part; }
    // Uses the counts that the game holds, not those of the server. The offer has to exist. With a
    // limit of 5 and one purchase it returns 4.
    static int Remaining(int offer) { return GetShop(offer)->limitCnt - GetShop(offer)->buyCnt; }
    // Only presses the button. The callers wait for the answer themselves, because some of them
    // need it to be late.
    void Confirm() { Press("itemBuyPopup/yes"); }
};

TEST_F(ShopTest, EachSectionFitsAndATapOnAPackShowsItsContents) {
    EnterAs({.stage = 450, .goods = "Currency, FreeGems, 4000; Outfit, 2, 1"});
    OpenScreen("Shop");
    for (const char* tab : {"Limited", "Packs", "OutfitPacks", "Gems", "Outfits", "WeaponSkins", "Items",
                            "Mileage", "Arcade"}) {
        // The shop opens on this tab, so it needs no tap.
        if (tab != std::string("Limited")) Press(std::string("tab") + tab);
        ExpectViewFits(std::string("shop_") + tab);
    }
    Press("tabOutfitPacks");
    Press(Card(0, "picture"));
    EXPECT_EQ(Views::TopCode(), PackContents);
    EXPECT_READS("Shop/contents/detail/lines",
                 "Chef's Whites|When owned: Attack bonus +1.00%, Health bonus +1.00%|");
    ExpectViewFits("shop_contents");
    // Closes only the contents, and the tab below has to be still there.
    Back();
    EXPECT_EQ(Views::TopCode(), OutfitPacksTab);
}

TEST_F(ShopTest, APackForAnAdvertisementCanBeHadFromItsContents) {
    constexpr int pack = 201;
    EnterAs({});
    // GetShop returns a constant record, hence the cast. It is changed before the shop opens, so
    // the cards are built with the advertisement as the price.
    const_cast<dShop*>(GetShop(pack))->buyingType = GoodsType::Ads;
    OpenScreen("Shop");
    Press("tabOutfitPacks");
    Press(Card(0, "picture"));
    EXPECT_EQ(Says("contents/detail/buttons/buy/label"), "Watch ad");
    Press("contents/detail/buttons/buy");
    EXPECT_TRUE(Seen("AdCard"));
}

// The player owns Chef's Whites already. So the goods popup shows only the weapon skin.
TEST_F(ShopTest, APackHasOnePriceAlsoForThoseWhoOwnAPartOfIt) {
    EnterAs({.goods = "Currency, FreeGems, 4000; Outfit, 2, 1"});
    OpenScreen("Shop");
    Press("tabOutfitPacks");
    // Both are read before the purchase, so the full price can be compared although one part of
    // the pack is owned already.
    const int gems = GetGems(), price = GetShop(201)->buyingCnt;
    Press(Card(0, "buy"));
    EXPECT_EQ(Says("itemBuyPopup/name"), "Hard Worker Pack");
    EXPECT_EQ(Says("itemBuyPopup/yes/label"), FormatString::TextInt(price));
    Confirm();
    ASSERT_TRUE(Until([] { return !InputCover::IsOn(); }));
    EXPECT_EQ(GetGems(), gems - price);
    // The stored record keeps free and paid gems apart, while GetGems returns their sum.
    EXPECT_EQ(Stored().play.playCurrency->diaFree + Stored().play.playCurrency->diaPaid, GetGems());
    EXPECT_TRUE(wardrobe.weaponSkins.Has(2));
    EXPECT_TRUE(Seen("goodsPopup"));
    EXPECT_FALSE(Seen("goodsPopup/goods/content/tile1")) << "only the weapon skin is new";
    Back();
    EXPECT_EQ(Says(Card(5, "overlay/plate/label")), "Owned");  // The pack is now the last of six.
}

TEST_F(ShopTest, ThePopupShowsTheGoodsOfAllChosenPurchases) {
    EnterAs({.stage = 450, .goods = "Currency, FreeGems, 4000"});
    OpenScreen("Shop");
    Press(Card(1, "buy"));  // A pack with four tickets for the Stone Quarry, up to twice a month.
    EXPECT_EQ(Says("itemBuyPopup/tiles/tile0/countText"), "4");
    Press("itemBuyPopup/count/buttons/most");
    // Two purchases of four tickets each make 8.
    EXPECT_EQ(Says("itemBuyPopup/tiles/tile0/countText"), "8");
}

TEST_F(ShopTest, TheShopOpensAtTheTabShownLastWhereAdsAreNoLongerNeededOnceTheyAreRemoved) {
    EnterAs({});
    OpenScreen("Shop");
    EXPECT_EQ(Views::TopCode(), LimitedTab);
    Press("tabGems");
    EXPECT_EQ(Says(Card(0, "watch/label")), "Watch ad");
    // Set while the shop is still open. The label is checked after the shop has been opened again.
    PlayData->adRemove = true;
    Do("back");
    OpenScreen("Shop");
    EXPECT_EQ(Views::TopCode(), GemsTab);
    EXPECT_EQ(Says(Card(0, "watch/label")), "Free");

    Press("tabOutfits");
    // This pointer is used again after the shop was closed and reopened, which relies on the list
    // staying the same object.
    auto* offers = World::Find("Shop/sheet/offers")->Get<RecyclingView>();
    offers->SetOffset(offers->MaxOffset());
    Do("back");
    OpenScreen("Shop");
    EXPECT_EQ(offers->Offset(), offers->MaxOffset()) << "the list keeps its place, too";
    Press("tabWeaponSkins");
    // The kept place belongs to the tab with outfits, so another tab begins at the top.
    EXPECT_EQ(offers->Offset(), 0);
}

// Goes through a lost answer, a refusal and a kill before the answer. After each, the gems, the
// limit and the gold must fit the number of purchases that really happened.
TEST_F(ShopTest, APurchaseIsPaidOnceWhateverHappens) {
    EnterAs({.goods = "Currency, FreeGems, 4000"});
    OpenScreen("Shop");
    Press("tabItems");
    const auto expectBought = [this](int times, const BigInt& gold) {
        // The 4000 granted gems and the first 100 make 4100. After two purchases 3900 are left.
        EXPECT_EQ(GetGems(), 4100 - 100 * times);  // A new player has 100.
        EXPECT_EQ(Remaining(Crates), 5 - times);
        // More gold is allowed. Only a loss fails the test.
        EXPECT_GE(Goods->gold, gold);
        EXPECT_EQ(Stored().play.playCurrency->diaFree + Stored().play.playCurrency->diaPaid, GetGems());
    };
    AddGold(777);  // The server hasn't heard of this gold, and its answers mustn't take it away.
    const BigInt gold = Goods->gold;
    LoseAnswerOnce("shop/buy");
    Press(Card(0, "buy"));
    Do("tap itemBuyPopup/yes");
    script.Do("tap itemBuyPopup/yes");  // By now the popup may have closed.
    // Waits for the cover to go, too, because it would catch the next taps.
    ASSERT_TRUE(Until([] { return Remaining(Crates) < 5 && !InputCover::IsOn(); }, 20));
    expectBought(1, gold);

    RefuseOnce("shop/buy");
    Back();
    Press(Card(0, "buy"));
    Press("itemBuyPopup/count/buttons/most");
    // One of the five purchases is used up, so the most that can be chosen is four, for 100 gems
    // each.
    EXPECT_EQ(Says("itemBuyPopup/yes/label"), "400");
    Confirm();
    Run(1);
    EXPECT_EQ(Toast(), "The purchase didn't go through.");
    expectBought(1, gold);
    while (Views::TopCode() != ItemsTab) Back();

    SetFault({.path = "shop/buy", .drop = true});
    AddGold(777);
    Press(Card(0, "buy"));
    Confirm();
    Run(1);
    // Without an answer the game hasn't counted the second purchase yet. It has to appear after
    // the restart, and only once.
    EXPECT_EQ(Remaining(Crates), 4);
    KillAndStartAgain();
    expectBought(2, gold + 777);
}

TEST_F(ShopTest, LimitsFollowTheCalendarWhileTheShopIsOpen) {
    Clock::UseVirtual(DateTime(2025, 1, 30, 9, 0, 0));  // A Thursday.
    EnterAs({.stage = 450, .goods = "Currency, FreeGems, 9000; Currency, Mileage, 900"});
    OpenScreen("Shop");
    // Buys one piece of an offer and closes the popup with the goods, so that the next tab can be
    // pressed.
    const auto buy = [this](const char* tab, int cell) {
        Press(tab);
        Press(Card(cell, "buy"));
        Confirm();
        ASSERT_TRUE(Until([] { return !InputCover::IsOn(); }));
        Run(0.3);
        Back();
    };
    constexpr int monthly = 104, daily = Crates, weekly = 701;  // Up to 2, 5 and 5 purchases.
    buy("tabItems", 0);
    buy("tabMileage", 0);
    buy("tabLimited", 0);
    // Each row gives the moment of a change and what remains after it. January 31 renews only the
    // daily offer, February 1 also the monthly one, and February 3, a Monday, the weekly one.
    const struct {
        DateTime time;  // Days begin at 1:00.
        int daily, weekly, monthly;
    } days[] = {{{2025, 1, 31, 1}, 5, 4, 1}, {{2025, 2, 1, 1}, 5, 4, 2}, {{2025, 2, 3, 1}, 5, 5, 2}};
    EXPECT_EQ(Remaining(daily), 4);
    for (const auto& day : days) {
        SCOPED_TRACE(day.time.ToString());
        PlayPast(day.time);
        EXPECT_EQ(Views::TopCode(), LimitedTab) << "the same tab stays open";
        EXPECT_EQ(Remaining(daily), day.daily);
        EXPECT_EQ(Remaining(weekly), day.weekly);
        EXPECT_EQ(Remaining(monthly), day.monthly);
        // The card's text may follow the new count a little later, so it gets two seconds.
        EXPECT_TRUE(Until([&] { return Says(Card(0, "left")) == std::to_string(day.monthly) + " / 2"; }, 2));
    }
    // From February 3 to March 1 at 1:00 are 26 days. A few seconds of them have passed, so the
    // clock shows 25 full days.
    EXPECT_EQ(Says("stage/limited/clock/time").substr(0, 3), "25d");  // The month's offers end on March 1.
}

TEST_F(ShopTest, AnAnswerThatComesOnTheNextDayDoesntUseUpThatDaysLimit) {
    Clock::UseVirtual(DateTime(2025, 1, 31, 0, 30, 0));  // The next day begins at 1:00.
    EnterAs({.goods = "Currency, FreeGems, 4000"});
    OpenScreen("Shop");
    Press("tabItems");
    // Leaves three seconds of January 30, so the purchase is made on that day and answered on the
    // next.
    Clock::Advance((DateTime(2025, 1, 31, 1) - Clock::SteadyNow()).TotalSeconds() - 3);
    SetFault({.path = "shop/buy", .drop = true});
    Press(Card(0, "buy"));
    Confirm();
    // Answers are let through only when the game has begun the new day. Otherwise the purchase
    // would simply count for the old one.
    ASSERT_TRUE(Until([] { return DataHandler::player.day == DateTime(2025, 1, 31); }, 20));
    client.Server().SetFaults({});
    // The purchase costs 100 of the player's 4100 gems.
    ASSERT_TRUE(Until([] { return GetGems() == 4000 && !InputCover::IsOn(); }, 60));
    // The gems are gone, but the purchase belongs to January 30, so the new day keeps all five.
    EXPECT_EQ(Remaining(Crates), 5);
}

TEST_F(ShopTest, AStageThatIsWonWhileTheShopIsOpenUnlocksItsOffer) {
    EnterAs({.stage = 106, .goods = "Currency, FreeGems, 4000"});
    OpenScreen("Shop");
    Press("tabPacks");
    const std::string lockReason = Card(1, "overlay/plate/label");
    EXPECT_EQ(Says(lockReason), "Clear stage 1-7");
    // Puts the player on the stage that the offer asks for, so that winning it meets the
    // condition.
    PlayData->curStage = GetShop(101)->openStage;
    ClearStage(true);
    Run(0.1);
    // The lock has to go without the shop being opened again.
    EXPECT_FALSE(Seen(lockReason));
}

TEST_F(ShopTest, TheBackKeyLeadsToTheArcadeThatOpenedTheShop) {
    EnterAs({});
    SampleScreen& arcade = SampleScreen::Add("Arcade");
    arcade.Open();
    Screens::Open("Shop", {.jump = eMoveType::ShopArcade});
    Run(0.5);
    EXPECT_EQ(Views::TopCode(), ArcadeTab);
    // The shop was opened by a jump, so one press has to leave it altogether and not lead to
    // another tab.
    Back();
    EXPECT_TRUE(arcade.IsPresent());
}

}  // namespace
