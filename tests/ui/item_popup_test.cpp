/*
 * Opens the popups that deal with goods, presses their parts by path and compares the texts, the
 * visible children and the answers. Callbacks append to a shared log, each entry followed by a
 * space, so one string shows which answers came and in what order. Several tests open the same
 * popup twice with different contents, because whatever the first opening showed must not remain
 * in the second. TearDown closes the fixture first and then resets the data.
 */
#include "data/records/currency.h"
#include "engine/ui/scroll_view.h"
#include "store/families/goods.h"
#include "store/upkeep/loading.h"
#include "tests/ui/popup_fixture.h"
#include "tests/ui/sample_screen.h"
#include "ui/popups/goods_info_popup.h"
#include "ui/popups/goods_popup.h"
#include "ui/popups/item_buy_popup.h"
#include "ui/popups/item_use_popup.h"
#include "ui/popups/materials_popup.h"
#include "ui/popups/odds_popup.h"
#include "ui/popups/owned_effects_popup.h"
#include "ui/popups/rarity_check_popup.h"
#include "ui/screens/views.h"

namespace {

class ItemPopupTest : public PopupFixture {
protected:
    void TearDown() override {
        PopupFixture::TearDown();
        DataHandler::ResetAll();
    }
    // Counts direct children only; hidden ones don't count, so spare tiles left from an earlier
    // opening don't matter.
    int ShownChildren(std::string_view path) const {
        int shown = 0;
        for (int i = 0; i < Part(path).ChildCount(); ++i) shown += Part(path).Child(i)->IsActive();
        return shown;
    }
    const nGoods gold{GoodsType::Currency, Currency::Gold, 5}, ticket{GoodsType::GoldVaultTicket, 0, 9};
};

TEST_F(ItemPopupTest, ACountStaysInItsRange) {
    // The count starts at its maximum of 9, so the first press on "more" must change nothing.
    // Later "fewer" is pressed at the minimum of 2 and must leave 2 there.
    ItemUsePopup::Open({.used = ticket,
                        .results = {gold},
                        .countRange = CountRange{.min = 2, .max = 9, .initial = 9},
                        .onConfirm = LogNumber()},
                       {});
    const std::pair<std::string, const char*> presses[] = {{"more", "9"},  {"fewer", "8"}, {"least", "2"},
                                                           {"fewer", "2"}, {"most", "9"},  {"fewer", "8"}};
    for (const auto& [button, count] : presses) {
        Press("itemUsePopup/count/buttons/" + button);
        EXPECT_EQ(Text("itemUsePopup/count/buttons/count/label"), count) << button;
    }
    // The slider must follow the buttons, since both set the same count.
    EXPECT_FLOAT_EQ(Part("itemUsePopup/count/slider").Get<Slider>()->Value(), 8);
    Press("itemUsePopup/yes");

    // This use has no count and no results, so the popup hides those that it showed before.
    ItemUsePopup::Open({.armor = cArmor{.id = 1, .type = GoodsType::ArmorBoot, .rarity = 3, .lv = 12},
                        .onConfirm = LogNumber()},
                       {});
    EXPECT_FALSE(Shown("itemUsePopup/count") || Shown("itemUsePopup/tiles/result"));
    Press("itemUsePopup/yes");
    // The 8 is the last count chosen in the first popup, and the 1 comes from the second, which
    // has no range.
    EXPECT_EQ(log, "8 1 ") << "without a count, one is used";
}

TEST_F(ItemPopupTest, PricesFollowTheCountAndDontOverflow) {
    // At the highest count the price is 100,000 × 100,000 = 10,000,000,000. That is more than a
    // 32-bit integer can hold, so the product must be calculated in a wider type.
    ItemBuyPopup::Open({.goods = {ticket},
                        .price = {GoodsType::Currency, Currency::FreeGems, 100000},
                        .countRange = CountRange{.min = 1, .max = 100000, .initial = 1},
                        .onConfirm = LogNumber()});
    EXPECT_EQ(Text("itemBuyPopup/yes/label"), "100,000");
    Press("itemBuyPopup/count/slider");  // The tap hits its middle.
    // The middle of 1 to 100,000 is 50,000.5, hence the tolerance of 1.
    EXPECT_NEAR(Part("itemBuyPopup/count/slider").Get<Slider>()->Value(), 50000, 1);
    Press("itemBuyPopup/count/buttons/most");
    EXPECT_EQ(Text("itemBuyPopup/yes/label"), "10,000,000,000");
    Press("itemBuyPopup/yes");
    EXPECT_EQ(log, "100000 ");
}

TEST_F(ItemPopupTest, EveryMaterialIsNeeded) {
    // The first material is there in plenty, 5 of 3, but of the second there is 1 where 2 are
    // needed. One shortage is enough to block "yes".
    Recipe recipe{.used = {GoodsType::Box, 1, 1},
                  .result = {GoodsType::Weapon, 1, 1},
                  .materials = {{.needed = {GoodsType::Currency, Currency::GearStone, 3}, .owned = 5},
                                {.needed = {GoodsType::Currency, Currency::SkillStone, 2}, .owned = 1}}};
    MaterialsPopup::Open(recipe, LogAnswers());
    EXPECT_EQ(ShownChildren("materialsPopup/materials"), 2);
    Press("materialsPopup/yes");
    EXPECT_EQ(log, "");
    EXPECT_NE(Text("materialsPopup/materials/tile1/need").find("<color"), std::string::npos)
        << "the amount of the missing material is red";
    // Now the amount owned equals the amount needed, which must be enough.
    recipe.materials[1].owned = 2;
    MaterialsPopup::Open(recipe, LogAnswers());
    Press("materialsPopup/yes");
    EXPECT_EQ(log, "yes ");
}

TEST_F(ItemPopupTest, APopupWithGoodsHasTheirSizeAndMayCloseByItself) {
    GoodsPopup::Open({gold, ticket});
    // The width with two goods is the measure for the popup with forty, which must be wider and
    // still has to scroll.
    const float narrow = Part("goodsPopup").LocalRect().width;
    GoodsPopup::Open(std::vector(40, gold), {.yes = LogText("many ")});
    Step();
    EXPECT_EQ(ShownChildren("goodsPopup/goods/content"), 40);
    EXPECT_GT(Part("goodsPopup").LocalRect().width, narrow);
    EXPECT_GT(Part("goodsPopup/goods").Get<ScrollView>()->MaxOffset().y, 0);
    Press("goodsPopup/yes");
    EXPECT_EQ(log, "many ");

    // The goods close by themselves after two seconds. The log at the end holds a single "yes", so
    // this closing gives no answer.
    GoodsPopup::Open({{GoodsType::ActiveSkill, 7, 1}}, LogAnswers(),
                     {.closeAfterSeconds = 2, .showsAwakening = true});
    EXPECT_EQ(ShownChildren("goodsPopup/goods/content"), 1);
    EXPECT_NE(Text("goodsPopup/goods/content/tile0/nameText").find("→"), std::string::npos);
    Step(2.1);
    EXPECT_FALSE(Drawn());
    // The options are left out this time, so the popup must return to plain names and forget the
    // awakening of the opening before.
    GoodsPopup::Open({{GoodsType::ActiveSkill, 7, 1}}, LogAnswers());
    EXPECT_EQ(Text("goodsPopup/goods/content/tile0/nameText"), "active7");
    Step(0.3);
    Input::PressTouch({20, 20});  // A tap beside the popup means "yes".
    Step();
    Input::ReleaseTouch();
    Step();
    EXPECT_EQ(log, "many yes ");
}

TEST_F(ItemPopupTest, AnInfoPopupTellsWhereToGetTheGoods) {
    GoodsInfoPopup::Open(GoodsType::ActiveSkill, 7);  // The player doesn't get skills in a single place.
    EXPECT_FALSE(Drawn());
    const struct {
        int type, id;
        const char* name;
        int ways;
    } cases[] = {{GoodsType::Currency, Currency::LevelPoint, "currency12", 1},
                 {GoodsType::GoldVaultTicket, 0, "item301", 1},
                 {GoodsType::Currency, Currency::FreeGems, "currency3", 3}};
    for (const auto& testCase : cases) {
        GoodsInfoPopup::Open(testCase.type, testCase.id);
        EXPECT_EQ(Text("goodsInfoPopup/detail/name"), testCase.name);
        EXPECT_EQ(ShownChildren("goodsInfoPopup/detail/ways"), testCase.ways);
    }
    // The sample screen takes the place of the real one and records what it is opened with.
    const SampleScreen& dungeons = SampleScreen::Add("BattleMenu");
    GoodsInfoPopup::Open(GoodsType::Currency, Currency::Pudding);
    // Calls the handlers of the visible buttons directly. The list compared below has one entry,
    // so exactly one of them may open the screen.
    for (Button* go : Part("goodsInfoPopup/detail/ways").GetAll<Button>(false)) go->onClick();
    EXPECT_EQ(dungeons.openings, std::vector{eMoveType::DgPet});
    EXPECT_FALSE(Shown("goodsInfoPopup"));
}

TEST_F(ItemPopupTest, SelectedRaritiesArePassedAsABitMask) {
    // Rarity n has the bit n - 1, so rarity 7 is 0b1000000. Without that bit the gain has a count
    // of 0, which blocks "yes".
    const auto gain = [](int rarities) { return nGoods(GoodsType::Blueprint, 0, rarities & 0b1000000); };
    // The mask 0b101 selects rarities 1 and 3 from the start. Pressing rarity 7 adds its bit, and
    // the result is 0b1000101, or 69.
    RarityCheckPopup::Open({.rarityMask = 0b101, .getGain = gain, .onConfirm = LogNumber()}, {});
    Press("rarityCheckPopup/yes");  // Does nothing, because only rarity 7 brings goods.
    Press("rarityCheckPopup/rarities/rarity7");
    Press("rarityCheckPopup/yes");
    EXPECT_EQ(log, std::to_string(0b1000101) + " ");
}

TEST_F(ItemPopupTest, OddsComeInPages) {
    // Pages are numbered from 1, so "previous" on the first page must stay there. Page 1 has seven
    // entries and page 2 only three, which shows whether lines that are no longer needed are
    // emptied.
    OddsPopup::Open({.lastPage = 2, .getPage = [](int page) {
                         return OddsPage{.title = std::to_string(page),
                                         .rarities = {"", std::vector<std::string>(page == 1 ? 7 : 3, "a")}};
                     }});
    Press("oddsPopup/page/previous");
    EXPECT_EQ(Text("oddsPopup/title"), "1");
    Press("oddsPopup/page/next");
    Press("oddsPopup/page/next");  // There is no third page.
    EXPECT_EQ(Text("oddsPopup/title"), "2");
    EXPECT_EQ(Text("oddsPopup/page/rarities/lines/line (3)"), "");  // Page 1 filled this fourth line.
    EXPECT_FALSE(Shown("oddsPopup/page/other/tile"));
}

TEST_F(ItemPopupTest, AnOddsPageShowsGoodsWithOrWithoutATick) {
    // All pages carry the text, but it appears only where there are no goods. Page 1 is checked
    // and yet has no tick, because a tick needs goods. Page 2 has goods without a tick, and page 3
    // has both.
    OddsPopup::Open({.lastPage = 3, .getPage = [](int page) {
                         OddsPage odds{.otherText = "instead"};
                         if (page > 1) odds.otherGoods = nGoods(GoodsType::Box, 1, 7);
                         odds.isChecked = page != 2;
                         return odds;
                     }});
    const auto seen = [this] {
        return std::tuple(Shown("oddsPopup/page/other/tile"), Shown("oddsPopup/page/other/tick"),
                          Text("oddsPopup/page/other/text"));
    };
    EXPECT_EQ(seen(), std::tuple(false, false, "instead"));
    Press("oddsPopup/page/next");
    EXPECT_EQ(seen(), std::tuple(true, false, ""));
    Press("oddsPopup/page/next");
    EXPECT_EQ(seen(), std::tuple(true, true, ""));
}

TEST_F(ItemPopupTest, OnlyEffectsThatAreOwnedAreListed) {
    OrderedMap<eEffectType, int64_t> effects;
    effects[eEffectType::AtkBase] = 5000;
    effects[eEffectType::HpBase] = 300;
    // An effect with the value 0 isn't listed. Each row has two texts.
    for (int third : {1, 0}) {
        // The value is also the number of extra rows: with 1 there are three rows and six texts,
        // with 0 two rows and four texts. The second round proves that the third row disappears
        // again.
        effects[eEffectType::GoldDropRate] = third;
        OwnedEffectsPopup::Open("All", effects);
        EXPECT_EQ(Part("ownedEffectsPopup/list").GetAll<Label>(false).size(), 2u * (2 + third));
        EXPECT_FALSE(Part("ownedEffectsPopup/none").IsActive());
    }
    // With nothing to list, a note takes the place of the rows.
    OwnedEffectsPopup::Open("All", {});
    EXPECT_TRUE(Part("ownedEffectsPopup/none").IsActive());
}

}  // namespace
