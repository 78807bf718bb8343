/*
 * Covers the safe area, the on-screen keyboard and two rules of layout. Screen supplies the outer
 * conditions, the markup given to Show supplies the objects, and Step lets the interface react
 * before RectOf reads where things ended up. The keyboard tests depend on order: the resting
 * rectangle is taken before the tap that starts typing, and the keyboard height is set after it,
 * so that the lift and the return can both be compared with it.
 */
#include "engine/ui/widgets.h"
#include "tests/engine/ui/canvas_fixture.h"

namespace {

class SafeAreaAndKeyboardTest : public CanvasFixture {
protected:
    Rect RectOf(std::string_view path) { return screen->Find(path)->WorldRect(); }
};

TEST_F(SafeAreaAndKeyboardTest, SafeObjectsAvoidTheCameraHoleAndBackgroundsReachTheEdge) {
    Show(R"(<image name="sky" anchor="stretch"/><object name="hud" safe="true"/>
            <object name="corner" anchor="left bottom" size="50 50" safe="true"/><object name="window" size="1560 720"/>)");
    for (const int width : {1600, 1280, 960}) {
        for (const Screen::Margin margin : {Screen::Margin{.left = 80, .bottom = 20},
                                            Screen::Margin{.top = 10, .right = 60}, Screen::Margin{}}) {
            SCOPED_TRACE(testing::Message() << "screen width " << width << ", margins: left " << margin.left
                                            << ", right " << margin.right);
            Screen::Resize(width, 720);
            Screen::SetSafeMargin(margin);
            Step();
            const auto screenWidth = float(width);
            // The stretched image ignores the margins and must match the window in pixels at each
            // width, however the canvas is scaled.
            EXPECT_LT((RectOf("sky").Size() - Vec2{screenWidth, 720}).Length(), 0.01f);
            EXPECT_NEAR(RectOf("hud").x, margin.left, 1);
            EXPECT_NEAR(RectOf("hud").Right(), screenWidth - margin.right, 1);
            EXPECT_NEAR(RectOf("hud").Top(), 720 - margin.top, 1);
            EXPECT_NEAR(RectOf("corner").x, margin.left, 1);
            EXPECT_NEAR(RectOf("corner").y, margin.bottom, 1);
            // What is centered keeps clear of the larger margin on both sides.
            EXPECT_GE(RectOf("window").x, std::max(margin.left, margin.right) - 0.01f);
            // The same holds upright: with 20 covered at the bottom, the window must also start at
            // least 20 up, although nothing is covered at the top.
            EXPECT_GE(RectOf("window").y, std::max(margin.top, margin.bottom) - 0.01f);
        }
    }
}

TEST_F(SafeAreaAndKeyboardTest, ASafeCanvasCoversTheSafeAreaOnly) {
    Screen::SetSafeMargin({.left = 80, .bottom = 20});
    Write("scenes/hud.xml", R"(<canvas safe="true"/>)");
    const Rect rect = ScreenFile::Load("hud", World::SceneRoot())->WorldRect();
    EXPECT_LT((Vec2{rect.x, rect.y} - Vec2{80, 20}).Length(), 0.01f);
    // Only the left and bottom sides give way, so the right and top edges stay at 80 + 1480 = 1560
    // and 20 + 700 = 720.
    EXPECT_LT((rect.Size() - Vec2{1480, 700}).Length(), 0.01f);
}

constexpr const char* Field =
    R"(<input name="name" at="0 -100" size="300 60" limit="3"><text name="label"/></input>
                                 <button name="ok" at="0 200" size="100 100"/>)";

TEST_F(SafeAreaAndKeyboardTest, TextIsShownWhileItIsComposedAndKeptWhenTheFieldIsLeft) {
    Show(Field);
    auto& field = Get<TextField>("name");
    Tap("name");
    Input::Type("한");
    Input::SetComposition("그");
    Step();
    EXPECT_EQ(Get<Label>("name/label").Text(), "한그");
    // The field keeps finished text apart from the composition, so code that reads Text() here
    // doesn't see a half-made syllable.
    EXPECT_EQ(field.Text(), "한");
    // This key arrives while a composition is open. If the field took it as its own, it would
    // delete the finished syllable before it.
    Input::PressKey(Input::Backspace);  // The input method deletes its own character.
    Input::SetComposition("");
    Step();
    EXPECT_EQ(Get<Label>("name/label").Text(), "한");
    Input::SetComposition("글");
    Step();
    // No key confirms the last syllable, so leaving the field has to add it to the text.
    Tap("ok");
    EXPECT_EQ(field.Text(), "한글");
    EXPECT_EQ(Get<Label>("name/label").Text(), "한글");
}

TEST_F(SafeAreaAndKeyboardTest, AFieldStaysAboveTheKeyboard) {
    Screen::Resize(1280, 720);
    Show(Field);
    const Rect before = RectOf("name");
    Tap("name");
    // At 1280 pixels the layout is scaled by 1280 / 1560, about 0.82. The field's lower edge then
    // rests near 360 - 130 * 0.82 = 253, well under a keyboard of 430.
    Screen::SetKeyboardHeight(430);
    Step(5);
    EXPECT_NEAR(TextField::TypingArea().y, 430 + 16, 1) << "the field must end 16 points above the keyboard";
    Input::PressKey(Input::Return);
    Step(2);
    // The comparison is exact, so the way back must not leave a small remainder.
    EXPECT_EQ(RectOf("name"), before);

    // The screen moves back only when the finger is lifted, so a tap still hits the button that was touched.
    int clicks = 0;
    Get<Button>("ok").onClick = [&] { ++clicks; };
    Tap("name");
    // The step lets the screen react to the typing before "ok" is tapped.
    Step();
    Tap("ok");
    EXPECT_EQ(clicks, 1);
    Step();
    EXPECT_EQ(RectOf("name"), before);
}

TEST_F(SafeAreaAndKeyboardTest, AnExpandingLayoutDividesItsSpaceAnewWhenAChildAppears) {
    Show(R"(<layout name="bar" direction="horizontal" size="400 20" expand="true">
              <object name="a" size="0 20"/><object name="b" size="40 20"/><object name="c" size="0 20" active="false"/></layout>)");
    // The child c starts inactive, so the layout has to notice the change by itself within the
    // next step.
    screen->Find("bar/c")->SetActive(true);
    Step();
    // Each of the three children gets a third of the 360 points that are free.
    EXPECT_FLOAT_EQ(RectOf("bar/c").width, 120);
    EXPECT_FLOAT_EQ(RectOf("bar/b").width, 160);
    // The children fill the bar without a gap: 120 + 160 + 120 = 400.
    EXPECT_FLOAT_EQ(RectOf("bar/c").Right(), RectOf("bar").Right());
}

TEST_F(SafeAreaAndKeyboardTest, AMarginOnASideThatIsNotStretchedIsReported) {
    Show(R"(<object name="fine" anchor="stretch top" margin="10 0" size="0 50"/>
            <object name="lost" anchor="left stretch" margin="24 10" size="300 0"/>)");
    ASSERT_EQ(ScreenFile::Problems().size(), 1u);
    EXPECT_NE(ScreenFile::Problems()[0].find("test.xml:3: margin=\"24 10\""), std::string::npos)
        << ScreenFile::Problems()[0];
}

}  // namespace
