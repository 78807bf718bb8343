/*
 * Tests the plan screens on the example of the holdings, along with the panels and pickers that
 * such screens are built from. The fixture starts a new game with a known amount of one currency
 * and opens the holdings, and the tests then tap objects by path, let time run and read labels
 * back. Widgets that the holdings don't contain are made from templates and hung below parts of
 * the open screen, so that they can be tapped like the rest.
 */
#include "ui/plan/plan_screen.h"
#include "data/records/currency.h"
#include "engine/ui/screen_file.h"
#include "store/families/goods.h"
#include "tests/app/game_fixture.h"
#include "tests/ui/view_check.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/widgets/count_picker.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/plan/equipment_slots.h"
#include "ui/plan/tab_panel.h"
#include "ui/screens/screens.h"

namespace {

class PlanScreenTest : public GameFixture {
protected:
    void SetUp() override {
        GameFixture::SetUp();
        // Must be set before EnterNew, which starts the game with these goods.
        options.headStart = {.goods = "Currency, Pudding, 12345"};
        EnterNew();
        ASSERT_TRUE(Screens::Open("Holdings"));
    }
    // Finds the direct child by its name and looks it up anew at each call.
    static Object* Part(std::string_view name) { return Screens::Find("Holdings")->object->Child(name); }
};

TEST_F(PlanScreenTest, HoldingsShowWhatIsOwnedAndSelected) {
    Tap("shelf/content/cell6");  // The pudding.
    EXPECT_EQ(Says("cell6/countText"), "12,345");
    EXPECT_TRUE(Seen("cell6/select"));
    EXPECT_FALSE(Seen("cell0/select"));
    // "none" grays out what the player has none of.
    EXPECT_FALSE(Seen("cell6/none"));
    EXPECT_TRUE(Seen("cell7/none"));
    EXPECT_EQ(Says("pane/detail/name"), LocalizationText::GetText("currency16"));
    ExpectViewFits("holdings");

    Tap("tabTickets");
    // Changing the tab also moves the selection to the first cell, and the pane describes that
    // one.
    EXPECT_EQ(Says("pane/detail/name"), LocalizationText::GetText("item301"));
    EXPECT_TRUE(Seen("cell0/select"));
    // There are six kinds of tickets.
    EXPECT_TRUE(Seen("shelf/content/cell5"));
    EXPECT_FALSE(Seen("shelf/content/cell6"));
    ExpectViewFits("holdings_tickets");

    // Spends all but seven, whatever the new game started with.
    DataHandler::SpendGems(DataHandler::GetGems() - 7);
    Run(0.1);
    EXPECT_EQ(Says("amounts/gems/label"), "7");

    Tap("tabCurrencies");
    // Adds just the difference to 1,234,000, so the result doesn't depend on the starting amount.
    // The check compares the two labels with each other, which holds the list and the bar to the
    // same way of writing amounts.
    DataHandler::AddGold(1'234'000 - DataHandler::Goods->gold);
    Run(1.1);  // The list is redrawn once a second.
    EXPECT_EQ(Says("shelf/content/cell1/countText"), Says("amounts/gold/label"));
}

// Bought gems are stored as a currency of their own. The popup for a tapped amount must show the
// same sum as the bar and not just one of the two parts.
TEST_F(PlanScreenTest, AnAmountTellsOfAllGemsWhetherBoughtOrNot) {
    DataHandler::AddCurrency(Currency::BoughtGems, 40);
    Run(0.1);
    Tap("Holdings/head/amounts/gems");
    EXPECT_EQ(Says("goodsInfoPopup/detail/tile/countText"), Says("amounts/gems/label"));
    EXPECT_EQ(Says("goodsInfoPopup/detail/name"), LocalizationText::GetText("currency1"));
}

TEST_F(PlanScreenTest, IgnoresTouchesWhileItSlidesInAndIsHiddenOnceClosed) {
    GameScreen& screen = *Screens::Find("Holdings");
    Run(0.05);
    // After 0.05 seconds the sheet is still on its way, and after 0.25 in all it is at rest.
    EXPECT_TRUE(IsSliding(Part("sheet")));
    Run(0.2);
    const Rect restArea = Part("sheet")->WorldRect();
    EXPECT_FLOAT_EQ(restArea.x, 512);  // The window's 1560 points less the sheet's 988 and its margin of 60.
    constexpr int holdingsView = 46;
    EXPECT_EQ(screen.TopViewCode(), holdingsView);

    screen.Close();
    Run(0.05);
    // Opening must work in the middle of closing, and the sheet must then come to rest in its old
    // place instead of carrying on from a shifted one.
    ASSERT_TRUE(screen.Open());  // It is still sliding away.
    Run(0.3);
    EXPECT_EQ(Part("sheet")->WorldRect().x, restArea.x);
    Tap("Holdings/head/closeButton");
    Run(0.2);
    // A closed screen keeps its objects but switches them off, so nothing of it is drawn or takes
    // touches.
    EXPECT_FALSE(Part("stage")->IsActive());
    EXPECT_FALSE(Seen("Holdings/dimmer"));
}

TEST_F(PlanScreenTest, TheBackdropReachesTheBottomInEveryWindowSize) {
    dynamic_cast<PlanScreen&>(*Screens::Find("Holdings")).ShowBackdrop("lobby/arena");
    Run(0.5);
    const Object* picture = Part("ground")->Child("picture");
    const Vec2 size = picture->Get<Image>()->GetSprite()->size;
    // A wide window and a narrow one: 1560 by 720 is about 2.17 to 1, and 960 by 720 is 1.33 to 1.
    // In both the picture must start at the lower edge and keep the proportions of its sprite.
    for (const int width : {1560, 960}) {
        Screen::Resize(width, 720);
        Run(0.1);
        const Rect seen = picture->WorldRect();
        EXPECT_NEAR(seen.y, 0, 0.5) << width;
        EXPECT_NEAR(seen.width / seen.height, size.x / size.y, 0.01) << width;
    }
    // The window's size is shared, and the resting place of 512 checked above is right only for a
    // width of 1560.
    Screen::Resize(1560, 720);
}

// Spoils the view in several ways at once and expects exactly these eight kinds. A fault that goes
// unnoticed fails the test, and so does a kind nobody has provoked.
TEST_F(PlanScreenTest, TheViewCheckFindsEightKindsOfFaults) {
    // The title is small and cut.
    Label& title = *Part("head")->Child("label")->Get<Label>();
    title.style.minSize = title.style.size = 17;
    title.SetText(std::string(200, 'm'));
    // These buttons are too narrow for a finger.
    for (float x : {0.f, 44.f, 88.f}) {
        // The buttons are 40 points wide and start 44 apart, which leaves a gap of 4. They are too
        // narrow, but they don't overlap.
        Object* button = ScreenFile::MakeFromTemplate("IconButton", Part("stage"));
        button->SetSize({40, 84});
        button->SetAnchoredPosition({x, 0});
    }
    // The short word breaks into two lines.
    Object* tab = ScreenFile::MakeFromTemplate("PairTab", Part("stage"));
    tab->SetSize({84, 84});
    tab->Child("label")->Get<Label>()->SetText("すべて");
    // The second plate covers the text of the first.
    for (const char* text : {"first", "second"})
        ScreenFile::MakeFromTemplate("NamePlate", Part("sheet"))->Child("label")->Get<Label>()->SetText(text);
    // These buttons overlap, and their icons have no picture.
    for (float x : {0.f, 50.f})
        ScreenFile::MakeFromTemplate("IconButton", Part("sheet"))->SetAnchoredPosition({x, 0});
    // A set, because one kind may be found several times. The kind is the part of a fault before
    // the colon, so "text on text: a and b" becomes "text on text".
    std::set<std::string> kinds;
    for (const std::string& fault : ViewCheck::Faults("spoilt"))
        kinds.insert(fault.substr(0, fault.find(':')));
    const std::set<std::string> expected{"cut",
                                         "torn",
                                         "small",
                                         "text on text",
                                         "under a picture",
                                         "smaller than a fingertip",
                                         "a white patch",
                                         "button on button"};
    EXPECT_EQ(kinds, expected);
}

std::string endings;  // What has ended, in this order.
// Adds its name to endings when it is destroyed, which makes the order of destruction visible.
struct EndNote {
    const char* name;
    ~EndNote() { endings += name; }
};

class WorkingPanel : public TabPanel {
public:
    using TabPanel::TabPanel;
    void Bind(Binder&) override {}
    void Draw() override {}
    // Waits far longer than the test runs, so it is still suspended when the screen is destroyed.
    // Its note is then written only because the routine itself is destroyed.
    Routine Work() {
        const EndNote note{"routine "};
        co_await RealSeconds(1000);
    }

private:
    // Written when the panel's members are destroyed, so it marks the end of the panel.
    EndNote note_{"panel "};
};
struct WorkingScreen : PlanScreen {
    WorkingPanel panel{*this};
};

// A routine of a panel uses the panel's members, so it has to be gone before they are. In the
// opposite order, the log would read "panel routine ".
TEST_F(PlanScreenTest, ThePanelOfATabOutlivesItsRoutines) {
    Object* object = World::SceneRoot()->AddChild("screen");
    object->Add<WorkingScreen>()->panel.Work();
    object->Destroy();
    Run(0.1);
    EXPECT_EQ(endings, "routine panel ");
}

TEST_F(PlanScreenTest, PickersWrapAroundOrStopAtTheirEnds) {
    auto* sets = ScreenFile::MakeFromTemplate("SetPicker", Part("stage"))->Get<SetPicker>();
    // Six sets with the first one selected. Positions count from 0 but labels from 1, so stepping
    // back wraps to position 5, which reads "Set 6".
    sets->Show(6, 0);
    Tap("previousButton");
    EXPECT_EQ(Says("SetPicker/plate/label"), "Set 6");
    sets->Show(20, 18);  // With more sets than dots, the picker stops at its ends.
    Tap("SetPicker/nextButton");
    // The first tap goes from 18 to 19, the last position. This one must stay there and not wrap
    // to 0.
    Tap("SetPicker/nextButton");
    EXPECT_EQ(sets->Selected(), 19);

    auto* count = ScreenFile::MakeFromTemplate("CountPicker", Part("sheet"))->Get<CountPicker>();
    // The smallest count, the largest and the one to start with. 99 is cut to 12, so one tap on
    // "fewer" gives 11.
    count->Show({1, 12, 99});  // It shows no more than its maximum, 12.
    Tap("CountPicker/buttons/fewer");
    EXPECT_EQ(count->Count(), 11);
    // Holding the button repeats the step, and three seconds are more than enough to get from 11
    // down to 1, where it stops.
    Do("hold CountPicker/buttons/fewer 3");
    EXPECT_EQ(count->Count(), 1);
    Tap("CountPicker/buttons/most");
    // The count is already at its maximum, so this tap changes nothing.
    Tap("CountPicker/buttons/more");
    EXPECT_EQ(Says("CountPicker/buttons/count/label"), "12");
}

TEST_F(PlanScreenTest, ATileFliesToItsSlotWhichStillTakesTaps) {
    auto* slots = ScreenFile::MakeFromTemplate("SixSlots", Part("stage"))->Get<EquipmentSlots>();
    // Starts as no slot, so a tap that never arrives can't pass for a hit.
    int tapped = EquipmentSlots::NoSlot;
    slots->onTap = [&](int slot) { tapped = slot; };
    Run(0.3);
    GoodsItem& tile = slots->ShowTile(3);
    tile.SetGoods(GoodsType::ActiveSkill, 2, -1);
    const Object* cell = World::FindAll("shelf/content/cell2").front();
    slots->PlayFlyIn(3, cell);
    // Checked before any time passes: the tile must start over the cell it comes from, without
    // showing up in its slot first.
    EXPECT_NEAR(ScreenPosition(tile.object).x, ScreenPosition(cell).x, 0.1);
    Run(0.3);
    EXPECT_NEAR(ScreenPosition(tile.object).x, ScreenPosition(tile.object->Parent()).x, 0.1);
    // The tile now lies over the slot, and the tap must still reach the slot below it.
    Tap("slot3");
    EXPECT_EQ(tapped, 3);
}

}  // namespace
