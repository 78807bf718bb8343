/*
 * Drives a SelectableList through a small scene of its own and checks which cells exist, where
 * they lie and how often they are made or drawn. Build writes the templates and the scene to a
 * temporary folder and loads them, and only then can Load fill the list. Two counters shared by
 * the cells and the drawing callback tell a new cell from a reused one. Most expected numbers
 * follow from a pitch of 50 points, a cell of 40 and a gap of 10.
 */
#include <algorithm>

#include "engine/base/files.h"
#include "engine/ui/binder.h"
#include "engine/ui/scroll_view.h"
#include "tests/ui/ui_fixture.h"
#include "ui/kit/widgets/selectable_list.h"

namespace {

int made = 0, drawn = 0;

class TestCell : public Component {
public:
    // Counts cell objects, not indices: a cell that is reused for another index isn't bound again,
    // so `made` stays put while `drawn` grows.
    void Bind(Binder&) override { ++made; }
};
REGISTER_COMPONENT(TestCell)

// A list with cells of 90 × 40 points that are 10 apart. Its window is 250 points high.
class SelectableListTest : public UiFixture {
protected:
    // `attributes` goes unchanged into the scroll tag, so it must be well-formed XML. `cells`
    // names one template or several with commas between them, and getTemplateIndex picks among
    // them by position.
    void Build(std::string_view attributes = {}, std::string_view cells = "Row") {
        Files::MakeFolder(folder + "/scenes");
        Files::MakeFolder(folder + "/templates");
        Files::Write(folder + "/templates/row.xml", R"(<templates>
            <template name="Row"><button size="90 40" component="TestCell"><object name="select"/></button></template>
            <template name="Heading"><object size="90 20" component="TestCell"/></template></templates>)");
        Files::Write(
            folder + "/scenes/list.xml",
            "<scroll size=\"300 250\" component=\"SelectableList\" set.spacing=\"10 10\" set.cell=\"" +
                std::string(cells) + "\" " + std::string(attributes) +
                "><object name=\"content\"/><object name=\"empty\"/></scroll>");
        ScreenFile::SetFolder(folder);
        Object* object = ScreenFile::Load("list", canvas);
        ASSERT_NE(object, nullptr);
        list = object->Get<SelectableList>();
        Step();
        // Cleared after the first step, so that the tests count only what happens from Load on.
        made = drawn = 0;
    }
    // The callback also checks the name, so a reused cell must be renamed before it is drawn.
    void Load(int count) {
        list->Show(count, [](Object& cell, int n) {
            EXPECT_EQ(cell.Name(), "cell" + std::to_string(n));
            ++drawn;
        });
    }
    // Goes by index, so the result ascends. An index counts as shown when the list has an object
    // for it, even one just touching the window's edge.
    std::vector<int> Shown() {
        std::vector<int> shown;
        for (int n = 0; n < list->Count(); ++n)
            if (list->Cell(n)) shown.push_back(n);
        return shown;
    }
    // Returns the distance of a cell's upper edge from that of the window.
    float TopOf(int n) { return list->object->WorldRect().Top() - list->Cell(n)->WorldRect().Top(); }
    // Only for cells of the Row template, since Heading has no child of that name.
    bool IsFramed(int n) { return list->Cell(n)->Child("select")->IsActiveSelf(); }

    // The process id keeps test programs that run at the same time out of each other's files.
    const std::string folder = testing::TempDir() + "list_test" + std::to_string(getpid());
    SelectableList* list = nullptr;
};

TEST_F(SelectableListTest, BuildsOnlyVisibleCellsAndReusesThem) {
    Build();
    Load(1000);
    // Cell 5 begins at 5 * 50 = 250, right at the lower edge, and still gets an object.
    EXPECT_EQ(Shown(), (std::vector<int>{0, 1, 2, 3, 4, 5}));
    EXPECT_EQ(made, 6);
    EXPECT_FLOAT_EQ(TopOf(1), 50);
    EXPECT_FLOAT_EQ(list->MaxOffset(), 1000 * 50 - 10 - 250);

    list->SetOffset(50);  // One row further.
    EXPECT_EQ(Shown(), (std::vector<int>{1, 2, 3, 4, 5, 6}));
    EXPECT_EQ(made, 6);
    // Six at first and one more for cell 6, which takes over the object of cell 0.
    EXPECT_EQ(drawn, 7);
    list->SetOffset(25000);
    EXPECT_EQ(Shown().front(), 500);
    EXPECT_LE(made, 7);
    drawn = 0;
    list->Redraw();
    EXPECT_EQ(drawn, 6);

    list->object->SetSize({300, 500});
    Step();
    // 500 / 50 = 10 rows and the one at the edge.
    EXPECT_EQ(Shown().size(), 11u);
}

TEST_F(SelectableListTest, FollowsTheFinger) {
    Build();
    Load(1000);
    // Gives the list itself something that takes touches, so that a drag can begin where no cell
    // lies.
    list->object->Add<Image>()->takesTouches = true;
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
    Step(4);
    // The finger moves 10 * 20 = 200 points, which is four rows. A first cell beyond 4 means that
    // the list glided on after the release.
    EXPECT_GT(Shown().front(), 4);
    EXPECT_LE(TopOf(Shown().front()), 10);
    // With the check above, this shows that no gap wider than the spacing opened at either end.
    // The drag must not count as a tap either.
    EXPECT_GT(TopOf(Shown().back()), 250 - 50);
    EXPECT_EQ(list->Selected(), SelectableList::None);
}

TEST_F(SelectableListTest, ScrollsToACellOrJustFarEnoughToShowIt) {
    Build("set.padding=\"0, 20, 0, 5\"");
    Load(100);
    EXPECT_FLOAT_EQ(TopOf(0), 20);
    list->JumpTo(7);
    EXPECT_FLOAT_EQ(TopOf(7), 20);
    list->Reveal(9);  // It can be seen already.
    EXPECT_FLOAT_EQ(TopOf(7), 20);
    list->Reveal(30);
    // Reveal moves a cell from below only up to the lower padding, and one from above only down to
    // the upper padding.
    EXPECT_FLOAT_EQ(TopOf(30), 250 - 40 - 5);
    list->Reveal(3);
    EXPECT_FLOAT_EQ(TopOf(3), 20);
    list->JumpTo(500);
    // An index past the end leads to the last cell, here 99, which stops at 250 - 40 - 5 = 205.
    EXPECT_FLOAT_EQ(TopOf(99), 250 - 40 - 5);

    list->SetCount(3);  // All cells fit.
    // 20 + 3 * 50 - 10 + 5 = 165 points are less than the window's 250, so the old offset has to
    // fall back to 0.
    EXPECT_EQ(list->MaxOffset(), 0);
    EXPECT_EQ(Shown(), (std::vector<int>{0, 1, 2}));
    EXPECT_FLOAT_EQ(TopOf(0), 20);
}

TEST_F(SelectableListTest, ShowsThatItIsEmptyButNotWhileItLoads) {
    Build();
    const Object& empty = *list->object->Child("empty");
    for (int count : {0, 5, 0}) {
        Load(count);
        // With no cells, jumping and selecting must do nothing. With five, 5 * 50 - 10 = 240
        // points fit, so all are shown.
        list->JumpTo(3);
        list->Select(0);
        Step();
        EXPECT_EQ(std::ssize(Shown()), count);
        EXPECT_EQ(list->Selected(), count > 0 ? 0 : SelectableList::None);
        EXPECT_EQ(empty.IsActiveSelf(), count == 0);
        list->ClearUntilLoaded();
        Step();
        EXPECT_FALSE(empty.IsActiveSelf());
    }
}

TEST_F(SelectableListTest, AGridFramesOnlyTheSelectedCellWhenCellsAreReused) {
    Build("set.columns=\"3\"");
    Load(1000);
    std::vector<int> selected;
    list->onSelect = [&](int n) { selected.push_back(n); };
    EXPECT_FLOAT_EQ(TopOf(5), 50);
    // Cell 5 is the third in the second row: 2 * (90 + 10) = 200.
    EXPECT_FLOAT_EQ(list->Cell(5)->WorldRect().x - list->object->WorldRect().x, 200);
    Tap(list->Cell(4));
    EXPECT_TRUE(IsFramed(4));

    list->JumpTo(999);
    Step();
    EXPECT_EQ(Shown().back(), 999);  // It is alone in its row.
    // The cell that was framed as number 4 may now serve another index, and its frame must not
    // come along.
    EXPECT_TRUE(std::ranges::none_of(Shown(), [&](int n) { return IsFramed(n); }));
    Tap(list->Cell(999));
    EXPECT_EQ(selected, (std::vector<int>{4, 999}));
    EXPECT_LE(made, 7 * 3);  // Seven rows of three cells.
    // Removes the last index, 999, which is the selected one.
    list->SetCount(999);
    EXPECT_EQ(list->Selected(), SelectableList::None);
}

TEST_F(SelectableListTest, RowsMayDifferInKindAndLength) {
    Build({}, "Row, Heading");
    // True becomes 1, so every third cell, from 0 on, is a Heading and the others are Rows.
    list->getTemplateIndex = [](int n) { return n % 3 == 0; };
    Load(100);
    EXPECT_FLOAT_EQ(TopOf(4), 30 + 50 + 50 + 30);  // Below a heading, two rows and a heading.
    list->JumpTo(51);
    // Only Row has a button, so this fails if a cell is reused for an index of the other kind.
    for (int n : Shown()) EXPECT_EQ(list->Cell(n)->Get<Button>() == nullptr, n % 3 == 0) << n;

    // Given lengths replace those of the templates: 10, 20 and 30 points, each followed by a gap
    // of 10, put cell 3 at 90.
    list->getLength = [](int n) { return 10.f * float(n + 1); };
    Load(100);
    EXPECT_FLOAT_EQ(TopOf(3), 20 + 30 + 40);
    EXPECT_FLOAT_EQ(list->Cell(2)->LocalRect().height, 30);
}

TEST_F(SelectableListTest, AnEndlessListGoesRound) {
    Build("set.endless=\"true\"");
    Load(8);
    // One row back from the start brings cell 7 to the top. A round is 8 * 50 = 400 points, with a
    // gap at the seam too.
    list->SetOffset(list->Offset() - 50);
    Step();
    for (int row = 7; row < 47; ++row) {  // Several rounds, one row at a time.
        EXPECT_NEAR(TopOf(row % 8), 0, 0.01) << row;
        EXPECT_NEAR(TopOf((row + 4) % 8), 200, 0.01) << row;
        list->SetOffset(list->Offset() + 50);
        Step();
    }
}

}  // namespace
