/*
 * Checks a scrolling list that builds objects only for the rows in its window and fills them again
 * as it moves. Show writes a small screen and a row template to a temporary folder and loads them,
 * and Load then gives the list its ids. Row n has the id n × 10, so the ids on screen tell which
 * rows are there. Three counters record how often rows are made, filled and refreshed, and Show
 * sets them back to zero once the list is ready.
 */
#include "engine/base/files.h"
#include "engine/ui/binder.h"
#include "engine/ui/scroll.h"
#include "tests/ui/ui_fixture.h"
#include "ui/kit/row_list.h"

namespace {

int made = 0, filled = 0, refreshed = 0;

// Bind runs once for each object, while SetData runs each time an object gets a row, so the two
// counters tell new objects from reused ones.
class TestRow : public ListRow {
public:
    void Bind(Binder&) override { ++made; }
    void SetData(int id) override {
        itemID = id;
        ++filled;
    }
    void RefreshCellView() override { ++refreshed; }
};
// Lets the template below name this class in its component attribute.
REGISTER_COMPONENT(TestRow)

// Rows are 40 high with 10 between them; the window shows 250.
class ListTest : public UiFixture {
protected:
    // The attributes go into the scroll tag as they are, so each test can set padding or looping.
    void Show(std::string_view attributes = {}) {
        Files::MakeFolder(folder + "/scenes");
        Files::MakeFolder(folder + "/templates");
        Files::Write(folder + "/templates/row.xml",
                     "<templates><template name=\"Row\"><object size=\"100 40\" component=\"TestRow\"/>"
                     "</template></templates>");
        Files::Write(folder + "/scenes/list.xml",
                     "<scroll size=\"200 250\" component=\"RecyclingView RowList\" set.spacing=\"10\" "
                     "set.cellViewTemplate=\"Row\" " +
                         std::string(attributes) + "><object name=\"content\"/></scroll>");
        ScreenFile::SetFolder(folder);
        Object* object = ScreenFile::Load("list", canvas);
        ASSERT_NE(object, nullptr);
        list = object->Get<RecyclingView>();
        rows = object->Get<RowList>();
        Step();
        made = filled = refreshed = 0;
    }
    void Load(int count) {
        std::vector<int> ids;
        for (int i = 0; i < count; ++i) ids.push_back(i * 10);
        rows->LoadDatas(ids);
    }
    std::vector<int> Shown() {
        std::vector<int> ids;
        for (int i = 0; i < list->GetCellViewsCount(); ++i)
            ids.push_back(static_cast<ListRow*>(list->GetCellViewsAtCellIndex(i))->itemID);
        return ids;
    }
    // The upper edge of a row, from the window's.
    float TopOf(int n) {
        // World heights grow upwards, so this order gives a distance that is positive for rows
        // below the window's edge.
        return list->object->WorldRect().Top() - list->GetCellViewsAtCellIndex(n)->object->WorldRect().Top();
    }
    const std::string folder = testing::TempDir() + "list_test";
    RecyclingView* list = nullptr;
    RowList* rows = nullptr;
};

TEST_F(ListTest, BuildsOnlyWhatCanBeSeenAndUsesItAgain) {
    Show();
    Load(1000);
    // Rows start every 50, so the sixth starts at 250, right at the window's lower edge, and still
    // counts as visible.
    EXPECT_EQ(Shown(), (std::vector<int>{0, 10, 20, 30, 40, 50}));
    EXPECT_EQ(made, 6);
    EXPECT_FLOAT_EQ(TopOf(1), 50);
    // The last row has no spacing after it, and the window's own height can't be scrolled: 50,000
    // - 10 - 250 = 49,740.
    EXPECT_FLOAT_EQ(list->ScrollSize(), 1000 * 50 - 10 - 250);

    list->SetScrollPosition(50);  // a row further
    EXPECT_EQ(Shown(), (std::vector<int>{10, 20, 30, 40, 50, 60}));
    EXPECT_EQ(made, 6);
    // Six fills came from loading. The seventh is row 6, which took over the object of row 0.
    EXPECT_EQ(filled, 7);
    EXPECT_EQ(list->GetCellViewsAtCellIndex(5)->object->Name(), "Cell0006");
    // 25,000 / 50 is row 500, whose id is 5000. A jump this far must still get by with nearly the
    // same objects.
    list->SetScrollPosition(25000);
    EXPECT_EQ(Shown().front(), 5000);
    EXPECT_LE(made, 7);
    EXPECT_EQ(list->GetCellViewsAtCellIndex(-1), nullptr);
    EXPECT_EQ(list->GetCellViewsAtCellIndex(6), nullptr);
}

TEST_F(ListTest, FollowsTheFinger) {
    Show();
    Load(1000);
    canvas->Find("list")->Add<Image>()->takesTouches = true;
    Step();
    Vec2 finger = list->object->WorldRect().Center();
    Input::PressTouch(finger);
    Step();
    for (int i = 0; i < 10; ++i) {
        finger.y += 20;
        Input::MoveTouch(finger);
        Step();
    }
    Input::ReleaseTouch();
    Step();
    EXPECT_TRUE(list->IsScrolling());
    Step(4);
    EXPECT_FALSE(list->IsScrolling());
    // The finger moved 200, which is four rows and would bring id 40 to the top. A higher id shows
    // that the list rolled on after the release.
    EXPECT_GT(Shown().front(), 40);
    // Together these two checks prove that no gap wider than the spacing opens at the top and none
    // at the bottom.
    EXPECT_LE(TopOf(0), 10);
    EXPECT_GT(TopOf(list->GetCellViewsCount() - 1), 250 - 50);
}

TEST_F(ListTest, ReloadsAndJumps) {
    Show("set.padding=\"0, 20, 0, 5\"");
    Load(100);
    list->ReloadData(1);
    EXPECT_EQ(Shown().back(), 990);
    EXPECT_FLOAT_EQ(list->NormalizedScrollPosition(), 1);
    EXPECT_FLOAT_EQ(TopOf(list->GetCellViewsCount() - 1), 250 - 40 - 5);
    list->ReloadData();
    EXPECT_FLOAT_EQ(TopOf(0), 20);

    // The padding is 20 above and 5 below. Row 7 starts at 20 + 7 × 50 = 370 and ends at 410, but
    // the position before row 0 is 0, so that its padding stays in view. Rows outside the list
    // count as the nearest one: 500 gives the end of row 99, and -3 the start of row 0.
    const struct {
        int row;
        RecyclingView::CellViewPositionEnum where;
        float position;
    } cases[] = {{0, RecyclingView::Before, 0},    {0, RecyclingView::After, 60},
                 {7, RecyclingView::Before, 370},  {7, RecyclingView::After, 410},
                 {99, RecyclingView::After, 5010}, {500, RecyclingView::After, 5010},
                 {-3, RecyclingView::Before, 0}};
    for (const auto& one : cases)
        EXPECT_FLOAT_EQ(list->GetScrollPositionForDataIndex(one.row, one.where), one.position) << one.row;
    list->JumpToDataIndex(7);
    EXPECT_EQ(Shown().front(), 70);

    Load(3);  // fits
    EXPECT_EQ(list->ScrollSize(), 0);
    EXPECT_EQ(list->NormalizedScrollPosition(), 0);
    EXPECT_EQ(Shown(), (std::vector<int>{0, 10, 20}));
}

TEST_F(ListTest, MayBeEmpty) {
    Show("set.padding=\"0, 20, 0, 5\"");
    // Going from empty to filled and back covers both changes. Five rows with their padding are
    // 265 high, so all of them are still partly visible at the end of the list.
    for (int count : {0, 5, 0}) {
        Load(count);
        list->ReloadData(1);
        list->RefreshActiveCellViews();
        Step();
        EXPECT_EQ(list->GetCellViewsCount(), count);
    }
    EXPECT_EQ(list->ScrollSize(), 0);
    EXPECT_EQ(list->GetScrollPositionForDataIndex(3, RecyclingView::After), 0);
}

TEST_F(ListTest, TellsTheRowsOnScreen) {
    Show();
    Load(1000);
    filled = 0;
    // A new type must not fill rows again, but rows that scroll into view later must know it too.
    rows->SetType(2);
    EXPECT_EQ(filled, 0);
    list->RefreshActiveCellViews();
    EXPECT_EQ(refreshed, 6);
    list->SetScrollPosition(5000);
    for (int i = 0; i < list->GetCellViewsCount(); ++i)
        EXPECT_EQ(static_cast<ListRow*>(list->GetCellViewsAtCellIndex(i))->iType, 2);
}

TEST_F(ListTest, AnEndlessListGoesRound) {
    Show("set.loop=\"true\"");
    Load(6);  // 300 long
    EXPECT_EQ(Shown().front(), 0);
    Step();
    // One row back from the first must lead to the last, which has the id 50.
    list->SetScrollPosition(list->ScrollPosition() - 50);
    Step();
    EXPECT_EQ(Shown().front(), 50);
    int last = 50;
    for (int i = 0; i < 40; ++i) {  // several rounds, a row at a time
        list->SetScrollPosition(list->ScrollPosition() + 50);
        Step();
        // The ids go from 0 to 50 in tens, so the one after 50 is 60 % 60 = 0.
        EXPECT_EQ(Shown().front(), (last + 10) % 60);
        EXPECT_GT(TopOf(list->GetCellViewsCount() - 1), 250 - 50);
        last = Shown().front();
    }
}

TEST_F(ListTest, FollowsTheWindow) {
    Show();
    Load(1000);
    list->object->SetSize({200, 500});
    Step();
    // Rows now start at 0, 50 and so on up to 500, the new lower edge, which makes eleven.
    EXPECT_EQ(Shown().size(), 11u);
}

}  // namespace
