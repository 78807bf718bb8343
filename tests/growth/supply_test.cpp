#include "store/families/supply.h"
#include "core/format_string.h"
#include "data/records/server_error.h"
#include "server/goods.h"
#include "store/derived/stat_totals.h"
#include "store/derived/strength.h"
#include "store/families/armor.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "tests/app/player_fixture.h"

using namespace DataHandler;

namespace {

constexpr int SupplyView = 95000, OfferView = 95010;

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
    void Press(const std::string& path) {
        Tap(path);
        Run(0.35);
    }
    void OpenCrate(const std::string& button = "openSupplyOffer") {
        Tap(button);
        ASSERT_TRUE(Until([] { return Seen("take"); }, 5));
    }
    void Refuse(const std::string& path, eErrorCode code) {
        SetFault({.path = path, .code = int(code), .times = 1});
    }
    static std::string Toast() { return Says("toastTop/message"); }
};

TEST_F(SupplyTest, CratesArriveOnTheMainScreenAndAreCollectedAndOpened) {
    EnterWith([](cSupplyData& supply) {
        supply.supply = 0;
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
    Press("take");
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
    OpenCrate();
    const std::string offer = cards();
    Do("back");
    Run(0.3);
    // This refusal has no effect, because the server isn't asked again.
    Refuse("supply/open", eErrorCode::DEFAULT_INTERNAL_ERROR);
    OpenCrate();
    EXPECT_EQ(cards(), offer);
    client.Server().SetFaults({});
    ComeBack();
    OpenCrate();
    EXPECT_EQ(cards(), offer);

    LoseAnswerOnce("armor/get");
    Press("take");
    ASSERT_TRUE(Until([] { return !Screens::IsOpen("SupplyOffer"); }));
    ComeBack();
    EXPECT_EQ(armors.sortedIds.size(), 1u);
    EXPECT_EQ(PlaySupply->supply, 0);
}

TEST_F(SupplyTest, OneCrateOpensAfterTheOtherUntilNoneIsLeft) {
    EnterWith([](cSupplyData& supply) { supply = {.supply = 3, .supplyLv = 7, .upgradeLv = 7}; });
    OpenCrate();
    for (size_t owned = 1; owned <= 3; owned++) {
        Press("take");
        EXPECT_EQ(armors.sortedIds.size(), owned);
        Run(1.5);
    }
    EXPECT_FALSE(Screens::IsOpen("SupplyOffer"));
    ExpectViewFits("supply_taken");
}

TEST_F(SupplyTest, ShowingAnotherSetComparesTheOfferWithItAndEquipsNothing) {
    EnterWithAnOffer();
    const BigInt power = StatTotals::Instance.BattlePower();
    OpenCrate();
    EXPECT_TRUE(Says("card0/lines/content/ValueLine/valueText").find("▼") != std::string::npos)
        << Says("card0/lines/content/ValueLine/valueText");
    Press("cards/card2");
    Press("SupplyOffer/stage/top/nextButton");
    EXPECT_EQ(Says("SupplyOffer/stage/top/plate/label"), "Set 2");
    EXPECT_EQ(Says("SupplyOffer/stage/plate/valueText"),
              FormatString::TextBigNumber(StrengthWithArmorSet(1).BattlePower()));
    EXPECT_TRUE(Seen("card1/mark") && Seen("card2/select"))
        << "the recommendation and the player's choice stay";
    ExpectViewFits("supply_offer_other_set");
    EXPECT_EQ(PlayData->useArmorPreset, 0);
    EXPECT_EQ(StatTotals::Instance.BattlePower(), power);
}

TEST_F(SupplyTest, TheBestPieceIsPreselectedAndThePredictedPowerComesTrue) {
    EnterWithAnOffer();
    OpenCrate();
    EXPECT_TRUE(Seen("card1/mark") && Seen("card1/select"));
    EXPECT_TRUE(Seen("slots/slot3/select")) << "the vest's slot must be selected";
    EXPECT_FALSE(Seen("card0/mark") || Seen("card2/mark"));
    ExpectViewFits("supply_offer");
    Press("cards/card0");
    EXPECT_TRUE(Says("SupplyOffer/stage/plate/change").starts_with("▼"));

    Press("cards/card2");
    const BigInt predicted =
        StatTotals::Instance.BattlePower() + PowerGainedBy(Piece(3, GoodsType::ArmorBoot, 14, 1));
    Press("take");
    const cArmor& boots = *GetArmorByIndex(GoodsType::ArmorBoot, 0);
    EXPECT_EQ(boots.lv, 14);
    EditArmorPreset(0, GetArmorSlotIndex(GoodsType::ArmorBoot), boots.id);
    EXPECT_EQ(StatTotals::Instance.BattlePower(), predicted);
}

TEST_F(SupplyTest, WhatMakesTheHeroStrongestIsChosenAndMarked) {
    using namespace GoodsType;
    EnterWithAnOffer({Piece(0, ArmorUniform, 12), Piece(0, ArmorCap, 2), Piece(0, ArmorGlove, 4)},
                     {Piece(1, ArmorUniform, 9), Piece(2, ArmorCap, 8), Piece(3, ArmorGlove, 7)});
    OpenCrate();
    EXPECT_TRUE(Seen("card1/mark") && Seen("card1/select"));
    EXPECT_FALSE(Seen("card0/mark") || Seen("card2/mark"));
    EXPECT_TRUE(Says("SupplyOffer/stage/plate/change").starts_with("▲"));
    Press("cards/card0");
    EXPECT_TRUE(Seen("card1/mark") && Seen("card0/select"));
}

TEST_F(SupplyTest, APieceThatIsWeakerThanOneInTheBagIsNotRecommended) {
    using namespace GoodsType;
    EnterAs({.edit = [](Player& player) {
        GrantArmor(player, Piece(0, ArmorUniform, 9));
        player.play.playSupply->supply = 1;
        player.supplyOffer = {Piece(1, ArmorUniform, 8), Piece(2, ArmorCap, 1), Piece(3, ArmorUniform, 7)};
    }});
    OpenCrate();
    EXPECT_TRUE(Seen("card1/mark") && Seen("card1/select"));
    EXPECT_FALSE(Seen("card0/mark") || Seen("card2/mark"));
}

TEST_F(SupplyTest, WhereNothingMakesTheHeroStrongerTheRarestIsChosenForItsBlueprints) {
    using namespace GoodsType;
    EnterWithAnOffer({Piece(0, ArmorUniform, 20), Piece(0, ArmorCap, 20), Piece(0, ArmorGlove, 20)},
                     {Piece(1, ArmorUniform, 9), Piece(2, ArmorCap, 1), Piece(3, ArmorGlove, 13)});
    OpenCrate();
    EXPECT_TRUE(Seen("card2/select"));
}

TEST_F(SupplyTest, RefusalsLeaveNoEmptyOfferOnTheScreen) {
    EnterWithAnOffer();
    OpenCrate();
    Refuse("armor/get", eErrorCode::SUPPLY_NO_SELECT);
    Press("take");
    EXPECT_FALSE(Screens::IsOpen("SupplyOffer"));
    EXPECT_EQ(armors.sortedIds.size(), 3u);

    Const->armorMaxCnt = 3;
    Press("openSupplyOffer");
    EXPECT_EQ(Toast(), "You have no room for more armor. Dismantle some first.");
    Const->armorMaxCnt = 4;

    Refuse("supply/open", eErrorCode::NOT_ENOUGH_SUPPLY);
    Press("openSupplyOffer");
    Run(1);
    EXPECT_FALSE(Screens::IsOpen("SupplyOffer") || InputCover::IsOn());
    EXPECT_EQ(Says("openSupplyOffer/caption"), "0");
}

TEST_F(SupplyTest, AnUpgradeIsShortenedByAnAdvertisementAndFinishedForThePriceShown) {
    constexpr int stage = 115;  // Level 3 unlocks after stage 1-15.
    EnterWith([](cSupplyData& supply) { supply = {.blueprint = 100, .supplyLv = 2, .upgradeLv = 2}; }, stage);
    const dSupply level3 = player.supplyLevels[2];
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
        supply.upgradeTime = supply.lastSupplyTime.AddSeconds(15);
    });
    Press("openSupply");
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
