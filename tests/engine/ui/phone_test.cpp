/*
 * Checks how screens built from markup cope with a display whose edges or lower part are covered.
 * The tests set size, safe margins or keyboard height through static calls on Screen, show some
 * markup, let frames pass with Step, and compare world rectangles, which are in screen pixels,
 * with worked-out numbers. Those on the text field also feed it through Input and watch both the
 * label, which shows text, and the field, which holds it.
 */
#include "engine/ui/widgets.h"
#include "tests/engine/ui/screen_fixture.h"

namespace {

class PhoneTest : public ScreenFixture {
protected:
    Rect Place(std::string_view path) { return screen->Find(path)->WorldRect(); }
};

TEST_F(PhoneTest, WhatIsSafeKeepsClearOfTheHoleAndBackgroundsRunToTheEdge) {
    Show(R"(<image name="sky" anchor="stretch"/><object name="hud" safe="true"/>
            <object name="corner" anchor="left bottom" size="50 50" safe="true"/><object name="window" size="1560 720"/>)");
    for (const int width : {1600, 1280, 960}) {
        // The four values are left, top, right and bottom, so the first case covers 80 at the left
        // and 20 at the bottom.
        for (const Screen::Margin margin :
             {Screen::Margin{80, 0, 0, 20}, Screen::Margin{0, 10, 60, 0}, Screen::Margin{}}) {
            SCOPED_TRACE(testing::Message() << width << " " << margin.left << " " << margin.right);
            Screen::Resize(width, 720);
            Screen::SetSafeMargin(margin);
            Step();
            const auto wide = float(width);
            EXPECT_LT((Place("sky").Size() - Vec2{wide, 720}).Length(), 0.01f);
            EXPECT_NEAR(Place("hud").x, margin.left, 1);
            EXPECT_NEAR(Place("hud").Right(), wide - margin.right, 1);
            EXPECT_NEAR(Place("hud").Top(), 720 - margin.top, 1);
            EXPECT_NEAR(Place("corner").x, margin.left, 1);
            EXPECT_NEAR(Place("corner").y, margin.bottom, 1);
            // The window is as large as the whole layout and sits in the middle, so the canvas
            // must shrink to clear a margin. At width 1600 with 80 at the left, the window may be
            // at most 1600 - 2 * 80 = 1440 wide.
            EXPECT_GE(Place("window").x, std::max(margin.left, margin.right) - 0.01f);
            EXPECT_GE(Place("window").y, std::max(margin.top, margin.bottom) - 0.01f);
        }
    }
}

TEST_F(PhoneTest, ASafeCanvasCoversTheSafeAreaOnly) {
    Screen::SetSafeMargin({80, 0, 0, 20});
    Write("scenes/hud.xml", R"(<canvas safe="true"/>)");
    const Rect place = ScreenFile::Load("hud", World::SceneRoot())->WorldRect();
    EXPECT_LT((Vec2{place.x, place.y} - Vec2{80, 20}).Length(), 0.01f);
    // The lost margins come off the full 1560 by 720: 1560 - 80 = 1480 and 720 - 20 = 700.
    EXPECT_LT((place.Size() - Vec2{1480, 700}).Length(), 0.01f);
}

constexpr const char* Field =
    R"(<input name="name" at="0 -100" size="300 60" limit="3"><text name="label"/></input>
                                 <button name="ok" at="0 200" size="100 100"/>)";

TEST_F(PhoneTest, WhatIsBeingComposedIsShownAndNotLost) {
    Show(Field);
    auto& field = Get<TextField>("name");
    Tap("name");
    Input::Type("한");
    Input::SetComposition("그");
    Step();
    EXPECT_EQ(Get<Label>("name/label").Text(), "한그");
    // Text() leaves out the syllable still being composed, while the label shows both.
    EXPECT_EQ(field.Text(), "한");
    Input::PressKey(Input::Backspace);  // the input method takes its own back
    Input::SetComposition("");
    Step();
    EXPECT_EQ(Get<Label>("name/label").Text(), "한");
    Input::SetComposition("글");
    Step();
    // Tapping elsewhere ends the typing, and the open composition must then become part of the
    // text.
    Tap("ok");
    EXPECT_EQ(field.Text(), "한글");
    EXPECT_EQ(Get<Label>("name/label").Text(), "한글");
}

TEST_F(PhoneTest, AFieldStaysAboveTheKeyboard) {
    Screen::Resize(1280, 720);
    Show(Field);
    const Rect before = Place("name");
    Tap("name");
    Screen::SetKeyboardHeight(430);
    Step(5);
    EXPECT_NEAR(TextField::TypingArea().y, 446, 1);
    Input::PressKey(Input::Return);
    Step(2);
    // The test leaves the keyboard height at 430, so it is the end of typing that has to bring the
    // field back.
    EXPECT_EQ(Place("name"), before);

    // A finger that taps beside the field finds its button where it was.
    int clicks = 0;
    Get<Button>("ok").onClick = [&] { ++clicks; };
    Tap("name");
    Step();
    Tap("ok");
    EXPECT_EQ(clicks, 1);
    Step();
    EXPECT_EQ(Place("name"), before);
}

TEST_F(PhoneTest, AScreenMayMakeRoomForTheKeyboardItself) {
    Screen::Resize(780, 720);  // where the canvas is drawn at half its size
    Show(Field);
    const Rect before = Place("name");
    std::vector<float> told;
    // With this callback set, the field stays where it is and reports the covered height instead.
    Get<TextField>("name").onKeyboardHeight = [&](float covered) { told.push_back(covered); };
    Tap("name");
    Step();
    Screen::SetKeyboardHeight(200);
    Step(3);
    EXPECT_EQ(Place("name"), before);
    Tap("ok");
    Step();
    // The height is told in canvas units: 200 pixels at half size are 400. Three steps add one
    // entry, so a steady height isn't repeated, and leaving the field tells 0.
    EXPECT_EQ(told, (std::vector<float>{400, 0}));

    Tap("name");
    Step();
    screen->Find("name")->Destroy();  // the screen ends while the player types
    Step(2);
    // Tapping again tells 400 anew, but destroying the field adds no closing 0.
    EXPECT_EQ(told, (std::vector<float>{400, 0, 400}));
}

TEST_F(PhoneTest, ExpandingLayoutsShareAnewWhenAChildJoins) {
    Show(R"(<layout name="bar" direction="horizontal" size="400 20" expand="true">
              <object name="a" size="0 20"/><object name="b" size="40 20"/><object name="c" size="0 20" active="false"/></layout>)");
    screen->Find("bar/c")->SetActive(true);
    Step();
    // The fixed widths take 40 of 400, and the free 360 is split three ways. The child b gets 40 +
    // 120 = 160.
    EXPECT_FLOAT_EQ(Place("bar/c").width, 120);
    EXPECT_FLOAT_EQ(Place("bar/b").width, 160);
    EXPECT_FLOAT_EQ(Place("bar/c").Right(), Place("bar").Right());
}

TEST_F(PhoneTest, AMarginOnASideThatIsNotStretchedIsReported) {
    Show(R"(<object name="fine" anchor="stretch top" margin="10 0" size="0 50"/>
            <object name="lost" anchor="left stretch" margin="24 10" size="300 0"/>)");
    // "fine" is stretched sideways, where its margin of 10 applies. "lost" is fixed to the left,
    // so its 24 has no use.
    ASSERT_EQ(ScreenFile::Problems().size(), 1u);
    EXPECT_NE(ScreenFile::Problems()[0].find("test.xml:3: margin=\"24 10\""), std::string::npos)
        << ScreenFile::Problems()[0];
}

}  // namespace
