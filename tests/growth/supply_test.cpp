/*
 * Follows crates of armor from their arrival to the piece that the hero takes, and the upgrades
 * that change their odds. The player's records are set before entering, and an offer can be
 * planted on the server so that its cards are known. Opening a crate shows three cards; choosing
 * one and taking it ends the offer and uses up the crate. Until then the server keeps the offer.
 */
#include "store/families/supply.h"
#include "data/records/server_error.h"
#include "server/goods.h"
#include "store/families/armor.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "tests/app/player_fixture.h"

using namespace DataHandler;

namespace {

constexpr int SupplyView = 95000, OfferView = 95010;

// Derives rarity and grade from the level, in steps of four: level 12 gives rarity 15 / 4 = 3 and
// grade 11 % 4 + 1 = 4, level 5 gives 2 and 1. The level must be at least 1. Extra abilities are
// all alike, so just their number matters.
cArmor Piece(int id, int part, int level, size_t abilityCount = 0) {
    return {.id = id,
            .type = part,
            .rarity = (level + 3) / 4,
            .grade = (level - 1) % 4 + 1,
            .lv = level,
            .extras = std::vector(abilityCount, dAbility{eEffectType::AtkBuff, 45'000})};
}

class SupplyTest : public PlayerFixture {
protected:
    void EnterWith(const std::function<void(cSupplyData&)>& change, int stage = 0) {
        EnterAs({.stage = stage, .goods = "Currency, FreeGems, 1000", .edit = [=](Player& player) {
                     change(*player.play.playSupply);
                 }});
    }
    // Worn pieces go into the first preset under the id that GrantArmor returns, so the 0 in their
    // Piece is just a filler. The offer is planted as if a crate had been opened already, and two
    // crates are in stock.
    void EnterWithAnOffer(std::vector<cArmor> worn, std::vector<cArmor> offer) {
        EnterAs({.edit = [=](Player& player) {
            player.play.playSupply->supply = 2;
            for (const cArmor& piece : worn)
                player.play.playUser->armorPresets[0][GetArmorSlotIndex(piece.type)] =
                    GrantArmor(player, piece).id;
            player.supplyOffer = offer;
        }});
    }
    // Offers a worse cap, a much better vest and slightly better boots than the hero wears.
    void EnterWithAnOffer() {
        EnterWithAnOffer({Piece(0, GoodsType::ArmorCap, 12, 1), Piece(0, GoodsType::ArmorVest, 12, 1),
                          Piece(0, GoodsType::ArmorBoot, 12, 1)},
                         {Piece(1, GoodsType::ArmorCap, 9), Piece(2, GoodsType::ArmorVest, 25, 4),
                          Piece(3, GoodsType::ArmorBoot, 14, 1)});
    }
    void OpenCrate(const std::string& button = "openSupplyOffer") {
        Tap(button);
        // Waits for the last of the three cards and for the cover to go, so that the next press
        // reaches the cards.
        ASSERT_TRUE(Until([] { return Seen("cards/card2") && !InputCover::IsOn(); }, 5));
    }
    void TakeFirstPiece() {
        Press("cards/card0");
        Press("take");
    }
};

TEST_F(SupplyTest, CratesArriveOnTheMainScreenAndAreCollectedAndOpened) {
    EnterWith([](cSupplyData& supply) {
        supply.supply = 0;
        // 600 - 585 leaves 15 seconds, long enough to see the countdown and the early refusal
        // before the crate arrives.
        supply.lastSupplyTime = supply.lastSupplyTime.AddSeconds(-585);  // A crate takes 600 s.
    });
    EXPECT_EQ(Says("openSupply/caption").substr(0, 3), "00:");
    EXPECT_FALSE(Seen("openSupply/badge"));
    Press("openSupplyOffer");
    EXPECT_EQ(Views::TopCode(), 0);
    Press("openSupply");
    EXPECT_EQ(Views::TopCode(), SupplyView);
    Press("collect");
    EXPECT_EQ(Toast(), "The next crate is still on its way.");

    ASSERT_TRUE(Until([] { return Seen("collect/badge"); }, 15));
    EXPECT_TRUE(Screens::Find("Supply")->HasBadge());
    ExpectViewFits("supply");
    Press("collect");
    EXPECT_FALSE(Seen("collect/badge"));
    EXPECT_EQ(PlaySupply->supply, 1);
    OpenCrate("foot/open");
    EXPECT_EQ(Views::TopCode(), OfferView);
    TakeFirstPiece();
    Views::CloseAll();
    Run(1.1);
    EXPECT_EQ(Says("openSupplyOffer/caption"), "0");
    EXPECT_EQ(armors.sortedIds.size(), 1u);
    EXPECT_EQ(PlayerTotalRecord->missionRecord.SupplyUseCntNew, 1);
}

TEST_F(SupplyTest, AnOfferIsKeptOverClosingAndARestartAndALostAnswerGivesOnePiece) {
    EnterWith([](cSupplyData& supply) { supply = {.supply = 1, .supplyLv = 7, .upgradeLv = 7}; });
    const auto cards = [] {
        return Says("card0/nameText") + Says("card1/nameText") + Says("card2/nameText");
    };
    EXPECT_EQ(Says("openSupply/caption"), "-") << "all crates are waiting";
    OpenCrate();
    const std::string offer = cards();
    Do("back");
    Run(0.3);
    // This refusal has no effect, because the server isn't asked again.
    RefuseOnce("supply/open", eErrorCode::DEFAULT_INTERNAL_ERROR);
    OpenCrate();
    EXPECT_EQ(cards(), offer);
    // Clears the refusal that was not used up. It would otherwise wait for the next opening that
    // asks the server.
    client.Server().SetFaults({});
    ComeBack();
    OpenCrate();
    EXPECT_EQ(cards(), offer);

    LoseAnswerOnce("armor/get");
    TakeFirstPiece();
    ASSERT_TRUE(Until([] { return !Screens::IsOpen("SupplyOffer"); }));
    ComeBack();
    // One piece and no crate left show that the repeated request didn't take a second one.
    EXPECT_EQ(armors.sortedIds.size(), 1u);
    EXPECT_EQ(PlaySupply->supply, 0);
}

TEST_F(SupplyTest, PiecesForEmptySlotsAndTheHighestRankAreRecommendedAndNoneIsChosenBeforehand) {
    using namespace GoodsType;
    const std::vector worn{Piece(0, ArmorCap, 12), Piece(0, ArmorVest, 2), Piece(0, ArmorBoot, 1)};
    // Cap 12 is worn, yet cap 5 wins in the second case, so the pieces of an offer are ranked
    // against each other. Level comes first and abilities decide between equals: cap 5 beats vest
    // 5 by one ability, and boots 4 lose with four. Equal pieces are both marked, as in the first
    // case. In the third, glove and helmet fill empty slots and go before cap 20, and the helmet
    // has the higher level.
    const struct {
        std::vector<cArmor> offer;
        std::vector<int> recommended;
    } cases[] = {
        {{Piece(1, ArmorCap, 3), Piece(2, ArmorVest, 5), Piece(3, ArmorBoot, 5)}, {1, 2}},
        {{Piece(1, ArmorCap, 5, 1), Piece(2, ArmorVest, 5), Piece(3, ArmorBoot, 4, 4)}, {0}},
        {{Piece(1, ArmorCap, 20, 4), Piece(2, ArmorGlove, 1), Piece(3, ArmorHelmet, 2)}, {2}},
    };
    EnterWithAnOffer(worn, {});
    for (const auto& [offer, recommended] : cases) {
        // Changes the player on the server, so the client sees the new offer after it has entered
        // again. No piece is taken in the loop, so a crate remains for every case.
        client.Server().EditPlayers([&offer](Player& player) { player.supplyOffer = offer; });
        ComeBack();
        OpenCrate();
        for (int card = 0; card < 3; ++card) {
            const std::string path = "cards/card" + std::to_string(card);
            EXPECT_EQ(Seen(path + "/mark"), std::ranges::count(recommended, card) > 0) << card;
            EXPECT_FALSE(Seen(path + "/select"));
        }
        Press("take");
        EXPECT_EQ(Toast(), "Pick a reward first.");
    }
    ExpectViewFits("supply_offer");
}

TEST_F(SupplyTest, AnOfferIsComparedWithTheSetInUseAndOpensNoOtherCrate) {
    EnterWithAnOffer();
    OpenCrate();
    const std::string firstStat = "/lines/content/ValueLine/valueText";
    EXPECT_TRUE(Says("card0" + firstStat).starts_with("▼")) << Says("card0" + firstStat);
    EXPECT_FALSE(Seen("card0/picture/sign"));
    EXPECT_TRUE(Seen("card1/picture/sign")) << "an arrow tells the higher level";
    Press("cards/card1");
    EXPECT_TRUE(Seen("slots/slot3/select")) << "the vest's slot must be selected";
    ExpectViewFits("supply_offer_chosen");
    Press("take");
    EXPECT_FALSE(Screens::IsOpen("SupplyOffer"));
    EXPECT_TRUE(Seen("goodsPopup"));
    ExpectViewFits("supply_taken");
    EXPECT_EQ(GetArmorByIndex(GoodsType::ArmorVest, 0)->lv, 25);
    EXPECT_EQ(PlaySupply->supply, 1);
}

TEST_F(SupplyTest, RefusalsLeaveNoEmptyOfferOnTheScreen) {
    EnterWithAnOffer();
    OpenCrate();
    RefuseOnce("armor/get", eErrorCode::SUPPLY_NO_SELECT);
    TakeFirstPiece();
    EXPECT_FALSE(Screens::IsOpen("SupplyOffer"));
    EXPECT_EQ(armors.sortedIds.size(), 3u);

    // The hero owns the three worn pieces. A limit of 3 leaves no room, and 4 lets the next press
    // get as far as the server's refusal.
    Const->armorMaxCnt = 3;
    Press("openSupplyOffer");
    EXPECT_EQ(Toast(), "You have no room for more armor. Dismantle some first.");
    Const->armorMaxCnt = 4;

    RefuseOnce("supply/open", eErrorCode::NOT_ENOUGH_SUPPLY);
    Press("openSupplyOffer");
    Run(1);
    EXPECT_FALSE(Screens::IsOpen("SupplyOffer") || InputCover::IsOn());
    // The client still counted two crates. The refusal corrects that to 0.
    EXPECT_EQ(Says("openSupplyOffer/caption"), "0");
}

TEST_F(SupplyTest, AnUpgradeIsShortenedByAnAdvertisementAndFinishedForThePriceShown) {
    constexpr int stage = 115;  // Level 3 unlocks after stage 1-15.
    EnterWith([](cSupplyData& supply) { supply = {.blueprint = 100, .supplyLv = 2, .upgradeLv = 2}; }, stage);
    const dSupply level3 = supply.levels[2];
    Press("openSupply");
    const int before = GetGems();
    TapTwice("Supply/sheet/upgrade/needs/buttons/upgradeButton");
    Run(0.5);
    EXPECT_EQ(GetGems(), before) << "the second tap was not meant for the button that finishes it for gems";
    EXPECT_EQ(PlaySupply->blueprint, 100 - level3.buyingCnt);
    ExpectViewFits("supply_upgrading");
    Press("shorten");
    ASSERT_TRUE(script.Do("tap AdCard/card/skip"));
    Run(1);
    EXPECT_EQ(Says("shorten/price/label"), "5 / 5") << "a skipped advertisement doesn't count";
    Press("shorten");
    Run(6);
    EXPECT_EQ(Says("shorten/price/label"), "4 / 5");

    // The advertisement has saved 15 minutes.
    const int price = (level3.upgradeTime - 15) * Const->supplyUpgradeDia, gems = GetGems();
    // The price is per minute, and a minute that has begun counts in full. An upgrade of 60
    // minutes would cost 45 times the price, although some seconds have passed.
    EXPECT_EQ(Says("finish/price/label"), std::to_string(price));
    Press("finish");
    EXPECT_EQ(Says("Supply/stage/top/label"), "Supplies Lv.3");
    EXPECT_EQ(GetGems(), gems - price);
    Press("upgradeButton");  // Level 4 unlocks after stage 1-30.
    EXPECT_NE(Toast().find("1-30"), std::string::npos);
    ComeBack();
    EXPECT_EQ(PlaySupply->supplyLv, 3);
}

TEST_F(SupplyTest, TheLastUpgradeEndsByItselfAndLeavesOneColumnOfOdds) {
    EnterWith([](cSupplyData& supply) {
        supply.supplyLv = 9;
        supply.upgradeLv = 10;
        // An upgrade is running while upgradeLv is above supplyLv, and this one ends 15 seconds
        // after lastSupplyTime.
        supply.upgradeTime = supply.lastSupplyTime.AddSeconds(15);
    });
    Press("openSupply");
    // The odds of the coming level stand in the next column. After the upgrade they move to the
    // current one, and the next column is empty because no level follows.
    EXPECT_EQ(Says("rows/rarity7/nextText"), "0.5%");
    ASSERT_TRUE(Until([] { return Seen("upgrade/best"); }, 16));
    EXPECT_EQ(Says("rows/rarity7/now"), "0.5%");
    EXPECT_EQ(Says("rows/rarity7/nextText"), "");
    ExpectViewFits("supply_best");
    ExpectViewFits("supply_odds", [this] {
        if (Views::TopCode() != SupplyView) Views::Back();  // Closes the odds in the previous language.
        Run(0.3);
        Press("Supply/sheet/odds");
    });
}

}  // namespace
