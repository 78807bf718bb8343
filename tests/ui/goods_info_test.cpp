/*
 * Loads the holdings screen with a known amount of gold and taps its tiles and a tab. Each tap
 * must change the name in the detail panel, and among currencies it must also move the selection
 * mark. The data is loaded before the screen, and a step passes before rows are looked up in a
 * newly shown list.
 */
#include "ui/main/holdings_screen.h"

#include "data/store/goods.h"
#include "tests/ui/ui_fixture.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/row_list.h"
#include "ui/screens/screens.h"

namespace {

class GoodsInfoTest : public UiFixture {
protected:
    void SetUp() override {
        UiFixture::SetUp();
        // Starting from default data leaves the player without gems, so the first tile is locked,
        // while the gold unlocks the second.
        DataHandler::LoadGoods(cGoodsData{});
        DataHandler::Goods->gold = 1234;
        screen = ScreenFile::Load("screens/holdings", World::Root());
        info = screen->Get<HoldingsScreen>();
        Step();
    }
    void TearDown() override {
        World::Reset();
        DataHandler::inventory = {};
        UiFixture::TearDown();
    }
    std::string Name() { return screen->Find("canvasLeftPn/window/detail/txtName")->Get<Label>()->Key(); }
    // Here n counts the rows that are built at the moment, which equals the row's number while the
    // list is at its top.
    const Object* Row(std::string_view list, int n) {
        return screen->Find("canvasRightPn/window")
            ->Child(list)
            ->Get<RecyclingView>()
            ->GetCellViewsAtCellIndex(n)
            ->object;
    }
    Object* screen = nullptr;
    HoldingsScreen* info = nullptr;
};

TEST_F(GoodsInfoTest, ShowsWhatIsHeldAndWhatIsChosen) {
    info->Open();
    Step();
    EXPECT_EQ(Name(), "currency3");
    const Object* row = Row("TabCurrency", 0);
    EXPECT_TRUE(row->Child(0)->Child("lock")->ActiveSelf());  // no gems
    EXPECT_FALSE(row->Child(1)->Child("lock")->ActiveSelf());
    EXPECT_TRUE(Tap(row->Child(1)));
    EXPECT_EQ(Name(), "currency11");
    EXPECT_FALSE(row->Child(0)->Child("select")->ActiveSelf());
    EXPECT_TRUE(row->Child(1)->Child("select")->ActiveSelf());

    EXPECT_TRUE(Tap(screen->Find("canvasRightPn/window/tabWrapTop/tab (1)")));
    EXPECT_EQ(Name(), "item301");
    Step();
    // Six tickets at four to a row leave two for this row, so child 1 is the last one in use.
    row = Row("TabTicket", 1);
    EXPECT_TRUE(row->Child(1)->ActiveSelf());
    EXPECT_FALSE(row->Child(2)->ActiveSelf());  // six tickets
    EXPECT_TRUE(Tap(row->Child(1)));
    EXPECT_EQ(Name(), "item350");
}

}  // namespace
