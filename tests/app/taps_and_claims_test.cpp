// What many screens share: claims, red dots, sales, and protection from double taps.

#include "data/records/currency.h"
#include "engine/input/input.h"
#include "server/goods.h"
#include "session/buy.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/quests.h"
#include "tests/app/player_fixture.h"

using namespace DataHandler;

namespace {

// Touch presses a place on the screen, whereas Tap names its target. A touch therefore reaches
// whatever is there by then, just as a player's second tap does when one button has replaced
// another.
class TapsAndClaimsTest : public PlayerFixture {
protected:
    // The game runs between press and release so that it notices both. A touch takes a tenth of a
    // second in all.
    static void Touch(Vec2 position) {
        Input::PressTouch(position);
        Run(0.05);
        Input::ReleaseTouch();
        Run(0.05);
    }
    // Takes the first object at this path that can be seen, as there may be hidden ones, too. If
    // there is none, the test is marked as failed but goes on with an empty position.
    static Vec2 PositionOf(const std::string& path) {
        for (const Object* found : World::FindAll(path))
            if (CanBeSeen(found)) return ScreenPosition(found);
        ADD_FAILURE() << path << " can't be seen";
        return {};
    }
    // Taps `button`, and taps `next` as soon as it can be seen.
    void TapBoth(const std::string& button, const std::string& next) {
        Tap(button);
        // Waits for the input cover to go as well. Otherwise the cover could catch the second tap,
        // and the button's own protection wouldn't be tested.
        ASSERT_TRUE(Until([&next] { return Seen(next) && !InputCover::IsOn(); }, 5)) << next;
        Touch(PositionOf(next));
    }
};

TEST_F(TapsAndClaimsTest, ASecondTapDoesntPressTheButtonThatHasReplacedTheFirst) {
    EnterAs({.stage = 115, .goods = "Currency, FreeGems, 1000", .edit = [](Player& player) {
                 *player.play.playSupply = {.blueprint = 100, .supplyLv = 2, .upgradeLv = 2};
                 GrantArmor(player, {.type = GoodsType::ArmorVest, .rarity = 2, .grade = 1, .lv = 5});
             }});
    OpenScreen("Supply");
    const int gems = GetGems();
    TapBoth("upgradeButton", "finish");
    // A round takes 0.2 + 0.1 = 0.3 seconds, so the six last 1.8 seconds, much longer than the
    // pause of 0.5 that is enough below. Each tap must therefore start the wait anew.
    for (int i = 0; i < 6; ++i) {
        Run(0.2);
        Touch(PositionOf("finish"));
    }
    Run(0.5);
    EXPECT_EQ(GetGems(), gems) << "taps that quickly follow each other mustn't finish the upgrade";
    Touch(PositionOf("finish"));
    EXPECT_TRUE(Until([gems] { return GetGems() < gems; }, 3))
        << "after a pause, a tap there finishes the upgrade";

    Run(0.5);
    Views::CloseAll();
    OpenScreen("Bag");
    Tap("tabArmor");
    Tap("armor/shelf/content/cell0");
    TapBoth("wear", "takeOff");
    EXPECT_TRUE(Seen("takeOff")) << "the second tap mustn't take the armor off";
    Run(0.5);
    Touch(PositionOf("takeOff"));
    EXPECT_TRUE(Seen("wear"));
}

TEST_F(TapsAndClaimsTest, AClaimSavesFirstAndAFailedSaveClaimsNothing) {
    EnterAs({});
    // The count changes on the device first, so the server can grant the claim only after a save.
    AddRecord(eCondition::MonsterCnt, 300);
    OpenScreen("Quests");
    // The quest to defeat 300 monsters, which gives 50 gems.
    const std::string claim = "Quests/sheet/daily/quests/content/cell1/claim";
    const BigInt gems = GetGoodsCount(GoodsType::Currency, Currency::FreeGems);
    SetFault({.path = "user/save", .code = RefusalCode});
    Tap(claim);
    Run(2);
    // Used only to read the server's copy of the player, which must have as many gems as before.
    client.Server().EditPlayers([&gems](const Player& player) {
        EXPECT_EQ(HeldAmount(player, GoodsType::Currency, Currency::FreeGems), gems)
            << "the claim was sent although the save had failed";
    });
    EXPECT_FALSE(Seen("goodsPopup"));
    client.Server().SetFaults({});
    while (Views::TopCode() != Screens::Find("Quests")->TopViewCode()) Views::Back();
    Tap(claim);
    ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 5));
    EXPECT_EQ(GetGoodsCount(GoodsType::Currency, Currency::FreeGems), gems + 50);
}

TEST_F(TapsAndClaimsTest, ARedDotDisappearsWhenEverythingBehindItWasLookedAt) {
    EnterAs({});
    AddBox(1, 1);
    AddBox(2, 1);
    EXPECT_TRUE(Until([] { return Seen("openBag/badge"); }, 5));
    Tap("openBag");
    Tap("tabItems");
    EXPECT_TRUE(Seen("tabItems/badge"));
    Run(0.6);
    Tap("tabArmor");
    // Gives the red dots a little over a second to catch up with what was looked at.
    Run(1.1);
    EXPECT_FALSE(Seen("tabItems/badge"));
    // With the bag closed, its button is in view again, so a missing dot isn't merely covered.
    Views::CloseAll();
    Run(1.1);
    EXPECT_FALSE(Seen("openBag/badge"));
}

TEST_F(TapsAndClaimsTest, ASaleHasACountAndAnEndAndMayCostAnAd) {
    EnterAs({.goods = "Currency, Dice, 250"});
    OpenScreen("Bag");
    GameScreen& screen = *Screens::Find("Bag");
    int bought = 0;
    // Stands in for the request to the server. It only adds up the counts and takes no dice, so
    // all 250 remain for the next offers.
    const auto send = [&bought](int count) { bought += count; };
    // Five are left, but 250 dice at 100 each pay for only two, so here the dice set the limit and
    // not the stock.
    Sale sale{.goods = {{GoodsType::Currency, Currency::GearStone, 10}},
              .price = {GoodsType::Currency, Currency::Dice, 100},
              .remaining = 5};
    Buy(screen, sale, send);
    Run(0.3);
    Tap("itemBuyPopup/count/buttons/most");
    EXPECT_EQ(Says("itemBuyPopup/yes/label"), "200") << "250 dice pay for two";
    Tap("itemBuyPopup/yes");
    EXPECT_EQ(bought, 2);
    // With a single one left there is nothing to choose, so the popup must leave out the count.
    sale.remaining = 1;
    Buy(screen, sale, send);
    Run(0.3);
    EXPECT_FALSE(Seen("itemBuyPopup/count"));
    ExpectViewFits("buy_one", [&] { Views::Back(), Buy(screen, sale, send); });
    Views::Back();

    sale.endAt = Clock::SteadyNow().AddMinutes(-1);
    Buy(screen, sale, send);
    Run(0.3);
    EXPECT_TRUE(Seen("messagePopup")) << "an expired offer must be refused";
    Views::Back();

    // An end that never comes rules out a refusal for lateness, so only the ad decides about the
    // sale.
    sale.endAt = DateTime::Max();
    sale.price = {GoodsType::Ads, 0, 1};
    Buy(screen, sale, send);
    Run(0.5);
    ASSERT_TRUE(script.Do("tap AdCard/card/skip")) << script.Error();
    Run(1);
    EXPECT_EQ(bought, 2) << "a skipped ad must buy nothing";
    Buy(screen, sale, send);
    // Ten seconds are enough to watch the whole ad, and the one item then raises the sum from 2 to
    // 3.
    EXPECT_TRUE(Until([&bought] { return bought == 3; }, 10));
}

}  // namespace
