/*
 * Plays a finger on the screen and checks which widget reacts and how. Press, Move, Release and
 * Tap create the touches, Step lets frames pass, and Listen counts what a button reports. The
 * central rule is that a button told of a press is told of one release, whatever happens between,
 * and of a click only if the touch ended properly on it. Further tests cover stacking, scrolling,
 * canvas scaling and the shape of the mouse cursor.
 */
#include <functional>

#include "engine/mouse_cursor.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/widgets.h"
#include "tests/engine/ui/canvas_fixture.h"

namespace {

// The handlers set by Listen capture this test object, so the counts outlive the button that
// raises them, even when it is destroyed during a press.
class TouchTest : public CanvasFixture {
protected:
    // Counts a button's events.
    void Listen(Button& button) {
        button.onDown = [this] { ++downs; };
        button.onUp = [this] { ++ups; };
        button.onClick = [this] { ++clicks; };
    }
    // They add up over the whole test. Tests that run through several cases set them back for each
    // one.
    int downs = 0, ups = 0, clicks = 0;
};

constexpr const char* ButtonInGroup =
    "<group name=\"panel\"><button name=\"btn\" size=\"100 60\"/></group>"
    "<image name=\"cover\" size=\"400 400\" touch=\"true\" active=\"false\"/>";

TEST_F(TouchTest, APressAlwaysGetsOneRelease) {
    // Each row is something that happens between press and release, with the clicks it should
    // leave. The button is 100 wide, so a move of 300 takes the finger well off it, and the
    // opposite move brings it back.
    const struct {
        const char* what;
        std::function<void()> interrupt;
        int clicks;
    } cases[] = {
        {"nothing", [] {}, 1},
        {"the finger leaves", [&] { Move({300, 0}); }, 0},
        {"the finger leaves and comes back", [&] { Move({300, 0}), Move({-300, 0}); }, 1},
        {"a cover comes up", [&] { screen->Child("cover")->SetActive(true); }, 0},
        {"the button is disabled", [&] { Get<Button>("panel/btn").SetInteractable(false); }, 0},
        {"the button is hidden", [&] { screen->Find("panel/btn")->SetActive(false); }, 0},
        {"the panel is hidden", [&] { screen->Child("panel")->SetActive(false); }, 0},
        {"the panel is destroyed", [&] { screen->Child("panel")->Destroy(); }, 0},
        {"the button's component is switched off", [&] { Get<Button>("panel/btn").SetEnabled(false); }, 0},
        {"the panel stops taking touches", [&] { Get<Group>("panel").touchable = false; }, 0},
        {"the canvas is switched off", [&] { screen->Get<Canvas>()->SetEnabled(false); }, 0},
        {"the interface's layer is hidden", [] { Canvas::visibleLayers = 2; }, 0},
        {"the device cancels the touch", [] { Input::ReleaseTouch(true); }, 0},
        {"the game loses the focus", [] { Input::Clear(), Touches::ReleaseAll(); }, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // The setup is repeated because a case may destroy the panel, or hide a layer for every
        // canvas.
        SetUp();
        Show(ButtonInGroup);
        Listen(Get<Button>("panel/btn"));
        downs = ups = clicks = 0;
        Press("panel/btn");
        EXPECT_EQ(downs, 1);
        EXPECT_EQ(ups, 0);
        c.interrupt();
        // Gives the interface a frame to notice the change while the finger is still down.
        Step();
        Release();
        Step(2);
        // The one release may come at the interruption or when the finger lifts. The Release after
        // a cancelled touch must not add a second.
        EXPECT_EQ(ups, 1);
        EXPECT_EQ(clicks, c.clicks);
    }
}

TEST_F(TouchTest, TheTopmostWidgetGetsTheTouch) {
    Show(
        "<button name=\"low\" size=\"200 200\"/>"
        "<image name=\"picture\" size=\"200 200\"/>"  // It lets touches through.
        "<canvas name=\"inner\"><button name=\"high\" size=\"50 50\"/></canvas>");
    const Vec2 middle = Middle("low");
    // Gives the name of the object that would take a touch, or an empty string where there is
    // none.
    const auto under = [&](Vec2 at) {
        return Touches::FindObjectAt(at) ? Touches::FindObjectAt(at)->Name() : "";
    };
    EXPECT_EQ(under(middle), "high");
    // "high" reaches 25 from the middle and "low" reaches 100, so 60 is beyond the first and 160
    // beyond both.
    EXPECT_EQ(under(middle + Vec2{60, 0}), "low");
    EXPECT_EQ(under(middle + Vec2{160, 0}), "");

    Get<Canvas>("inner").SetOrder(-1);  // It is below the outer canvas now.
    EXPECT_EQ(under(middle), "low");
    screen->Child("low")->SetActive(false);
    // The picture on the outer canvas now lies over "high", but it takes no touches and so doesn't
    // hide it.
    EXPECT_EQ(under(middle), "high");
    Get<Canvas>("inner").SetEnabled(false);
    EXPECT_EQ(under(middle), "");
}

// A picture that takes touches belongs to the widget around it.
TEST_F(TouchTest, APictureHandsTheTouchToItsWidget) {
    Show(
        "<button name=\"btn\" size=\"100 60\"><image name=\"icon\" at=\"100 0\" size=\"60 60\" "
        "touch=\"true\"/></button>");
    Listen(Get<Button>("btn"));
    // The icon spans 70 to 130 from the button's middle, while the button ends at 50. The tap
    // therefore misses the button's own area and counts only through its child.
    Tap("btn/icon");
    EXPECT_EQ(clicks, 1);
}

TEST_F(TouchTest, AButtonWhosePictureTakesNoTouchesIsOutOfReach) {
    Show("<button name=\"btn\" size=\"100 60\" color=\"#ffffff\" touch=\"true\"/>");
    Listen(Get<Button>("btn"));
    // The button stays interactable, but it is found through its image, so without that no press
    // arrives.
    Get<Image>("btn").takesTouches = false;
    Tap("btn");
    EXPECT_EQ(downs, 0);
}

// The outer view can scroll 900 - 300 = 600 upwards and the strip 1000 - 400 = 600 sideways. The
// button lies in both, so a drag that starts on it could belong to either view.
constexpr const char* Nested =
    "<scroll name=\"outer\" size=\"400 300\"><object name=\"content\" size=\"400 900\">"
    "  <scroll name=\"strip\" direction=\"horizontal\" anchor=\"top\" size=\"400 200\">"
    "    <object name=\"content\" size=\"1000 200\"><button name=\"btn\" anchor=\"left\" size=\"300 "
    "100\"/></object>"
    "  </scroll>"
    "</object></scroll>";

TEST_F(TouchTest, DragsGoToTheViewThatScrollsThatWay) {
    const struct {
        Vec2 drag;
        Vec2 outer, strip;  // How far each view has scrolled afterwards.
        int clicks;
    } cases[] = {
        {{0, 120}, {0, 120}, {0, 0}, 0},
        {{-120, 0}, {0, 0}, {120, 0}, 0},
        {{-120, 40}, {0, 0}, {120, 0}, 0},  // The finger moves more sideways than up.
        {{4, 4}, {0, 0}, {0, 0}, 1},        // A trembling finger still taps.
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.drag.x << " " << c.drag.y);
        SetUp();
        Show(Nested);
        Listen(Get<Button>("outer/content/strip/content/btn"));
        downs = ups = clicks = 0;
        Press("outer/content/strip/content/btn");
        Move(c.drag);
        const auto near = [](Vec2 a, Vec2 b) { return (a - b).Length() < 0.1f; };
        // Offsets grow as the content follows the finger: 120 up gives y = 120, and 120 to the
        // left gives x = 120. Only one of the views may move, even on a slanted drag.
        EXPECT_TRUE(near(Get<ScrollView>("outer").Offset(), c.outer)) << Get<ScrollView>("outer").Offset().y;
        EXPECT_TRUE(near(Get<ScrollView>("outer/content/strip").Offset(), c.strip));
        Release();
        EXPECT_EQ(downs, 1);
        // A drag that turns into scrolling still ends the button's press, but without a click.
        EXPECT_EQ(ups, 1);
        EXPECT_EQ(clicks, c.clicks);
    }
}

TEST_F(TouchTest, WhatIsScrolledOutOfSightCantBeTapped) {
    Show(Nested);
    Listen(Get<Button>("outer/content/strip/content/btn"));
    // The button's middle is 100 below the top of the strip, so scrolling by 190 puts it 90 above
    // the edge of the view.
    Get<ScrollView>("outer").SetOffset({0, 190});
    const Vec2 hidden = Middle("outer/content/strip/content/btn");
    EXPECT_GT(hidden.y, screen->Child("outer")->WorldRect().Top());
    Press(hidden);
    Release();
    EXPECT_EQ(downs, 0);
}

TEST_F(TouchTest, AFlungContentGlidesAndSpringsBack) {
    Show(Nested);
    auto& view = Get<ScrollView>("outer");
    // The strip covers the upper 200 of the 300 visible units. This point is 30 above the lower
    // edge, so the outer view gets the touch directly.
    const Vec2 belowStrip = Middle("outer") + Vec2{0, -120};
    Press(belowStrip);
    Move({0, 100});
    Release();
    const float released = view.Offset().y;
    EXPECT_GT(view.Speed().y, 100);
    Step(10);
    // No finger is down any more, so this further way comes from the speed alone.
    EXPECT_GT(view.Offset().y, released + 20);

    Press(belowStrip);  // A touch stops the content.
    EXPECT_EQ(view.Speed(), Vec2{});
    Release();

    view.SetSpeed({0, 9000});
    Step(8);
    EXPECT_GT(view.Offset().y, view.MaxOffset().y);  // It has glided past the end.
    Step(120);
    // The comparison is exact: the spring has to settle on the end, not just come near it.
    EXPECT_EQ(view.Offset().y, view.MaxOffset().y);
    EXPECT_EQ(view.ScrollFraction().y, 0);  // It counts from the bottom.
}

TEST_F(TouchTest, ATouchThatStopsAListPressesNothingInIt) {
    Show(R"(<scroll name="list" size="400 300"><object name="content" size="400 900">
              <button name="btn" anchor="top" size="100 90"/>
              <toggle name="switch" anchor="top" at="0 -100" size="100 90"/>
            </object></scroll>)");
    Listen(Get<Button>("list/content/btn"));
    auto& list = Get<ScrollView>("list");
    const auto isOn = [&] { return Get<Toggle>("list/content/switch").IsOn(); };
    const bool before = isOn();
    // The speed is set again before each tap, because the touch itself stops the list.
    list.SetSpeed({0, 200});
    Tap("list/content/btn");
    // Not even the press is reported, so the button doesn't look pushed while the list is being
    // stopped.
    EXPECT_EQ(downs, 0);
    list.SetSpeed({0, 200});
    Tap("list/content/switch");
    EXPECT_EQ(isOn(), before);

    // The list stands still now, so the same two taps work as usual.
    Tap("list/content/btn");
    Tap("list/content/switch");
    EXPECT_EQ(clicks, 1);
    EXPECT_NE(isOn(), before);
    list.SetSpeed({0, 20});  // The player doesn't see that it still moves.
    Tap("list/content/btn");
    EXPECT_EQ(clicks, 2);
}

TEST_F(TouchTest, AContentKeepsItsStartWhenItsSizeChanges) {
    Show(Nested);
    auto& view = Get<ScrollView>("outer");
    const float top = screen->Child("outer")->WorldRect().Top();
    view.Content()->SetSize({400, 1500});
    // Growing about its middle would have moved the top by (1500 - 900) / 2 = 300.
    EXPECT_FLOAT_EQ(view.Content()->WorldRect().Top(), top);
    // This is the far end: 1500 - 300 = 1200.
    view.SetOffset({0, 1200});
    view.Content()->SetSize({400, 200});  // It fits now.
    EXPECT_EQ(view.MaxOffset(), Vec2{});
    Step(60);
    // With a content of 200 in a view of 300 nothing is left to scroll, so the old offset has to
    // run back to zero.
    EXPECT_EQ(view.Offset(), Vec2{});
}

TEST_F(TouchTest, ACanvasFillsEveryWindowAndHasRoomForALayoutOf1560By720) {
    // The button reaches to 770 of 780 at the right and to -330 of -360 below, so it fits the
    // smallest canvas and must be tappable in each window.
    Show(
        "<object name=\"corner\" anchor=\"right top\"/><button name=\"btn\" at=\"740 -300\" size=\"60 "
        "60\"/>");
    Listen(Get<Button>("btn"));
    for (const Vec2 pixels : {Vec2{1560, 720}, Vec2{1280, 800}, Vec2{1920, 1080}, Vec2{2400, 1080}}) {
        SCOPED_TRACE(pixels.x);
        clicks = 0;
        Screen::Resize(int(pixels.x), int(pixels.y));
        Step();
        const Rect canvas = screen->LocalRect();
        // The tighter side sets the scale and the other side gets more room. At 1280 by 800 the
        // canvas is 1560 by 975, and at 2400 by 1080 it is 1600 by 720.
        EXPECT_GE(canvas.width, 1559.9f);
        EXPECT_GE(canvas.height, 719.9f);
        const Vec2 corner = screen->Child("corner")->WorldPosition().XY();
        EXPECT_LT((corner - Screen::Size()).Length(), 0.1f);
        // The corner's own position, turned back from the screen into its local space, must be its
        // origin.
        EXPECT_LT(Canvas::FromScreen(corner, screen->Child("corner")).Length(), 0.1f);
        Tap("btn");
        EXPECT_EQ(clicks, 1);
    }
}

TEST_F(TouchTest, TheMouseCursorShowsWhatAClickWouldDo) {
    Show(R"(<button name="plain" size="100 100" at="-600 0"/>
            <button name="open" size="100 100" at="-400 0"/>
            <button name="grey" size="100 100" at="-200 0" interactable="false"/>
            <button name="telling" size="100 100" at="0 0" interactable="false"/>
            <toggle name="switch" size="100 100" at="200 0"/>
            <input name="field" size="100 100" at="400 0"/>
            <image name="picture" size="100 100" at="600 0" touch="true"/>)");
    // "plain" has no handler, and a tap on "telling" tells why it is disabled.
    for (const char* button : {"open", "grey"}) Listen(Get<Button>(button));
    Get<Button>("telling").onDisabledClick = [] {};
    // A hand means that a tap would do something. The picture takes touches, but no widget around
    // it would answer, so it keeps the arrow.
    const std::pair<const char*, MouseCursor::Shape> rows[] = {
        {"plain", MouseCursor::Arrow},   {"open", MouseCursor::Hand},   {"grey", MouseCursor::Arrow},
        {"telling", MouseCursor::Hand},  {"switch", MouseCursor::Hand}, {"field", MouseCursor::TextBar},
        {"picture", MouseCursor::Arrow},
    };
    for (const auto& [name, shape] : rows) EXPECT_EQ(MouseCursor::ShapeAt(Middle(name)), shape) << name;
    EXPECT_EQ(MouseCursor::ShapeAt({1, 1}), MouseCursor::Arrow);
}

}  // namespace
