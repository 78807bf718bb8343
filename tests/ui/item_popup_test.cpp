#include "data/records/armor.h"
#include "data/store/goods.h"
#include "data/store/skills.h"
#include "engine/ui/scroll.h"
#include "tests/ui/ui_fixture.h"
#include "ui/goods/goods_detail.h"
#include "ui/kit/row_list.h"
#include "ui/popups/compare_popup.h"
#include "ui/popups/goods_info_popup.h"
#include "ui/popups/goods_popup.h"
#include "ui/popups/item_buy_count_popup.h"
#include "ui/popups/item_select_popup.h"
#include "ui/popups/item_use_to_popup.h"
#include "ui/popups/items_use_to_popup.h"
#include "ui/popups/odds_popup.h"
#include "ui/popups/popup_layer.h"
#include "ui/popups/rarity_check_popup.h"

namespace {

class ItemPopupTest : public UiFixture {
protected:
    void SetUp() override {
        UiFixture::SetUp();
        layer = canvas->Add<PopupLayer>();
    }
    // Presses what is seen there, as a finger does.
    void Press(const GamePopup& popup, std::string_view path) {
        Step(0.3);
        const Object* button = popup.object->Find(path);
        ASSERT_NE(button, nullptr) << path;
        EXPECT_TRUE(Tap(button)) << path;
    }
    static std::string Text(const GamePopup& popup, std::string_view path) {
        return popup.object->Find(path)->Get<Label>()->Text();
    }
    static bool Shown(const GamePopup& popup, std::string_view path) {
        return popup.object->Find(path)->ActiveSelf();
    }
    Action Note(const char* what) {
        return [this, what] { log += what; };
    }
    CountSteps Steps() { return {Note("-"), Note("+"), Note("<"), Note(">")}; }
    PopupText Answers() { return {.yes = Note("yes"), .no = Note("no")}; }

    PopupLayer* layer = nullptr;
    std::string log;
};

TEST_F(ItemPopupTest, TheScreenKeepsTheCount) {
    auto& use = Make<ItemUseToPopup>("PopupItemUseTo");
    use.Open({301, 0, 9}, {222, 0, 1}, Steps(), Answers());
    for (const char* button : {"btnSub", "btnAdd", "btnMin", "btnMax"})
        Press(use, std::string("groupControl/") + button);
    EXPECT_EQ(log, "-+<>");
    use.SetCount(7);
    EXPECT_EQ(Text(use, "groupControl/count/txtCount"), "7");
    Press(use, "btnYes");
    EXPECT_EQ(log, "-+<>yes");
    EXPECT_FALSE(layer->AnyOpen());

    // A piece of armour has no count, and nothing is left of the old one.
    use.OpenSimple({.id = 1, .type = 213, .rarity = 3, .lv = 12}, {222, 0, 1}, Answers());
    EXPECT_FALSE(Shown(use, "groupControl"));
    EXPECT_EQ(Text(use, "GoodsItemUse/txtCount"), "Lv.12");
    Press(use, "btnNo");
    EXPECT_EQ(log, "-+<>yesno");
}

TEST_F(ItemPopupTest, PricesDontOverflow) {
    auto& buy = Make<ItemBuyCountPopup>("PopupItemBuyCount");
    buy.Open({301, 0, 1}, {100, 3, 50}, Steps(), Answers());
    EXPECT_EQ(Text(buy, "btnYes/txt"), "50");
    buy.SetCount(3, 10, 50);
    EXPECT_EQ(Text(buy, "btnYes/txt"), "150");
    buy.SetCount(100000, 1, 100000);
    EXPECT_EQ(Text(buy, "btnYes/txt"), "10,000,000,000");
    Press(buy, "groupControl/btnMax");
    Press(buy, "btnYes");
    EXPECT_EQ(log, ">yes");
}

TEST_F(ItemPopupTest, EveryMaterialMustSuffice) {
    auto& popup = Make<ItemsUseToPopup>("PopupItemsUseTo");
    popup.Open({{100, 13, 1}, {100, 17, 1}}, {600, 1, 1}, {201, 1, 1}, Answers());
    int shown = 0;
    for (int i = 0; i < popup.object->Find("uses")->ChildCount(); ++i)
        shown += popup.object->Find("uses")->Child(i)->ActiveSelf();
    EXPECT_EQ(shown, 2);
    popup.SetCount({5, 1}, {3, 2});
    Press(popup, "btnYes");
    EXPECT_EQ(log, "");
    EXPECT_NE(Text(popup, "uses/GoodsItem (1)/txtUse").find("<color"), std::string::npos);
    popup.SetCount({5, 2}, {3, 2});
    Press(popup, "btnYes");
    EXPECT_EQ(log, "yes");
}

class ItemSelectTest : public ItemPopupTest {
protected:
    static std::vector<nBoxRew> Rewards(int count) {
        std::vector<nBoxRew> rewards(static_cast<size_t>(count));
        for (int i = 0; i < count; ++i) rewards[static_cast<size_t>(i)].rewardId = i + 1;
        return rewards;
    }
};

TEST_F(ItemSelectTest, ChoosesOneOfSeveralRows) {
    auto& popup = Make<ItemSelectPopup>("PopupItemSelect");
    popup.Open(Rewards(15), {1, 5, 2}, Answers());
    Step(0.3);
    auto* list = popup.object->Child("Sv")->Get<RecyclingView>();
    EXPECT_EQ(popup.GetItemIndex(2, 0), 14);
    EXPECT_EQ(popup.GetItemIndex(2, 3), -1);
    EXPECT_EQ(popup.GetItemByIndex(15), nullptr);
    Press(popup, "btnYes");  // nothing is chosen yet
    EXPECT_TRUE(popup.IsOpen());
    EXPECT_TRUE(Tap(list->GetCellViewsAtCellIndex(0)->object->Child(3)));
    EXPECT_EQ(popup.GetSelectedIndex(), 3);
    list->SetScrollPosition(1000);
    Step();
    const Object* last = list->GetCellViewsAtCellIndex(list->GetCellViewsCount() - 1)->object;
    EXPECT_TRUE(last->Child(0)->ActiveSelf());
    EXPECT_FALSE(last->Child(1)->ActiveSelf());
    EXPECT_TRUE(Tap(last->Child(0)));
    EXPECT_EQ(popup.GetSelectedIndex(), 14);

    Press(popup, "groupControl/btnMax");
    Press(popup, "groupControl/btnAdd");
    EXPECT_EQ(popup.GetCurCount(), 5);
    Press(popup, "groupControl/btnSub");
    EXPECT_EQ(popup.GetCurCount(), 4);
    EXPECT_FLOAT_EQ(popup.object->Child("slider")->Get<Slider>()->Value(), 4);
    Press(popup, "btnYes");
    EXPECT_EQ(log, "yes");

    popup.OpenNow(Rewards(3), {1, 1, 1});
    EXPECT_EQ(popup.GetSelectedIndex(), -1);
    Press(popup, "groupControl/btnMax");
    EXPECT_EQ(popup.GetCurCount(), 1);
    EXPECT_EQ(list->GetCellViewsCount(), 1);
    Press(popup, "btnNo");
    EXPECT_EQ(log, "yesno");
}

TEST_F(ItemPopupTest, ReceivedGoodsTakeOneToThreeLines) {
    auto& popup = Make<GoodsPopup>("PopupGoods");
    const struct {
        size_t goods;
        int lines;
        float height;
    } cases[] = {{11, 1, 200}, {12, 2, 340}, {22, 2, 340}, {23, 3, 480}, {3, 1, 200}};
    for (const auto& one : cases) {
        popup.Open(std::vector<nGoods>(one.goods, {100, 11, 5}));
        EXPECT_EQ(popup.Lines(), one.lines);
        EXPECT_FLOAT_EQ(popup.object->LocalRect().height, one.height);
    }
    EXPECT_FALSE(Shown(popup, "wrapper/GoodsItemName (3)"));

    popup.Open({{251, 7, 1}}, Answers(), 2, true);
    EXPECT_NE(Text(popup, "wrapper/GoodsItemName/txtName").find("→"), std::string::npos);
    Step(2.1);
    EXPECT_FALSE(popup.IsOpen());
    EXPECT_EQ(log, "");
    popup.Open({{251, 7, 1}}, Answers());
    EXPECT_EQ(Text(popup, "wrapper/GoodsItemName/txtName"), "active7");
    Step(0.3);
    Input::PressTouch({20, 20});  // anywhere
    Step();
    Input::ReleaseTouch();
    Step();
    EXPECT_EQ(log, "yes");
}

TEST_F(ItemPopupTest, GoodsWithoutAPlaceOpenNothing) {
    DataHandler::LoadWhereToGet();
    auto& popup = Make<GoodsInfoPopup>("PopupGoodsInfo");
    for (int type : {201, 213, 251, 241, 231}) popup.OpenGoodsInfoPopUp(type, 1);
    EXPECT_FALSE(popup.IsOpen() || layer->AnyOpen());
    const struct {
        int type, id;
        const char* name;
        int ways;
    } cases[] = {{100, 3, "currency3", 3}, {100, 12, "currency12", 1}, {301, 0, "item301", 1}};
    for (const auto& one : cases) {
        popup.OpenGoodsInfoPopUp(one.type, one.id);
        popup.OpenGoodsInfoPopUp(one.type, one.id);
        EXPECT_EQ(Text(popup, "detail/txtName"), one.name);
        EXPECT_EQ(Text(popup, "detail/txtDesc"), std::string(one.name) + "_desc");
        int ways = 0;
        for (int i = 0; i < 3; ++i) ways += popup.object->Find("detail/MoveContents")->Child(i)->ActiveSelf();
        EXPECT_EQ(ways, one.ways);
        Press(popup, "btnClose");
        EXPECT_FALSE(layer->AnyOpen());
    }
    DataHandler::inventory = {};
}

TEST_F(ItemPopupTest, ComparesArmour) {
    auto& popup = Make<ComparePopup>("PopupCompare");
    cArmor low{.id = 1, .type = 213, .rarity = 2, .lv = 5}, high{.id = 2, .type = 213, .rarity = 3, .lv = 9};
    high.isLock = true;
    const struct {
        ComparePopup::eMode mode;
        float width, height;
        bool current, other, buttons, red, redWorks;
    } cases[] = {
        {ComparePopup::Supply, 1028, 580, true, true, false, false, false},
        {ComparePopup::ArmorPreset, 508, 660, true, false, true, false, false},
        {ComparePopup::ArmorCur, 508, 660, true, false, true, true, true},
        {ComparePopup::ArmorNew, 508, 660, false, true, true, true, false},
        {ComparePopup::ArmorAll, 1028, 660, true, true, true, true, false},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.mode);
        log.clear();
        popup.Open(one.mode, low, high, Answers());
        Step(0.3);
        EXPECT_EQ(popup.object->LocalRect().Size(), (Vec2{one.width, one.height}));
        EXPECT_EQ(Shown(popup, "items/CompareItemCur"), one.current);
        EXPECT_EQ(Shown(popup, "items/CompareItemNew"), one.other);
        EXPECT_EQ(Shown(popup, "wrapper"), one.buttons);
        EXPECT_EQ(Shown(popup, "wrapper/btnRed"), one.red);
        if (one.buttons) Press(popup, "wrapper/btnYellow");
        if (one.red) Press(popup, "wrapper/btnRed");
        EXPECT_EQ(log, std::string(one.buttons ? "yes" : "") + (one.redWorks ? "no" : ""));
        EXPECT_TRUE(popup.IsOpen());
        popup.Back();
        EXPECT_FALSE(popup.IsOpen());
    }
}

TEST_F(ItemPopupTest, RaritiesTravelAsAMask) {
    auto& popup = Make<RarityCheckPopup>("PopupRarityCheck");
    popup.Open({222, 0, 1}, 5, Note("t"), Answers());
    EXPECT_EQ(popup.GetPopupRarityCheck(), 5);
    EXPECT_EQ(log, "");
    Press(popup, "tgls/tgl (6)");
    EXPECT_EQ(popup.GetPopupRarityCheck(), 5 + 64);
    popup.SetBtnYes(false);
    Press(popup, "btnYes");
    popup.SetBtnYes(true);
    Press(popup, "btnYes");
    EXPECT_EQ(log, "tyes");
    EXPECT_EQ(popup.GetPopupRarityCheck(), 5 + 64);  // still to be read
}

TEST_F(ItemPopupTest, OddsComeInPages) {
    auto& popup = Make<OddsPopup>("RarityRatePopup");
    const auto shown = [&] {
        int rows = 0;
        for (int i = 0; i < 7; ++i)
            rows += popup.object->Find("groupRate/groupRarity/rates")->Child(i)->ActiveSelf();
        return rows;
    };
    popup.SetRarityRates("", {"a", "b", "c"});
    EXPECT_EQ(shown(), 3);
    popup.SetTitleContent("t", "text");
    EXPECT_FALSE(Shown(popup, "groupRate"));
    popup.SetRarityRates("", std::vector<std::string>(7, "a"));
    EXPECT_EQ(shown(), 7);
    EXPECT_TRUE(Shown(popup, "groupRate") && !Shown(popup, "txtCon"));
    popup.SetPrevNext("t", false, true);
    popup.Open(Note("previous"), Note("next"));
    Press(popup, "groupRate/btnPrev");
    Press(popup, "groupRate/btnNext");
    EXPECT_EQ(log, "next");
    Press(popup, "btnClose");
    EXPECT_FALSE(layer->AnyOpen());
}

}  // namespace
