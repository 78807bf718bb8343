/*
 * Tests how touches reach buttons: which button a finger presses, when a tap becomes a drag, and
 * how a held button repeats and ends. The tests show a small screen, move one or two fingers
 * through the fixture or Input, and step frames. Buttons record their callbacks as letters in a
 * string, so one comparison covers both their number and their order.
 */
#include <functional>
#include <numeric>

#include "engine/ui/scroll_view.h"
#include "engine/ui/widgets.h"
#include "tests/engine/ui/canvas_fixture.h"

namespace {

class FingerTest : public CanvasFixture {
protected:
    // Records a button's events as letters: down, repeat, up and click.
    void Listen(std::string_view path, std::string& recorded, bool repeats = false) {
        // A button gets either onRepeat or onClick here, so the string shows which kind of tap it
        // took. The strings are captured by reference and must outlive the screen, as the
        // fixture's members do.
        Button& button = Get<Button>(path);
        button.onDown = [&recorded] { recorded += 'd'; };
        button.onUp = [&recorded] { recorded += 'u'; };
        if (repeats)
            button.onRepeat = [&recorded] { recorded += 'r'; };
        else
            button.onClick = [&recorded] { recorded += 'c'; };
    }
    // Returns the name of the button that a finger presses at this offset from the screen's middle.
    std::string Pressed(Vec2 fromMiddle) {
        Step(31);  // Otherwise the tap could be ignored as a double tap.
        Press(Screen::Size() / 2 + fromMiddle);
        std::string name;
        // Has to ask before the release, while the button is still held. The name stays empty if
        // no button is pressed.
        for (Button* button : screen->GetAll<Button>())
            if (Touches::IsPressed(button->object)) name = button->object->Name();
        Release();
        return name;
    }
    std::string events, otherEvents;
};

// The content is 900 points high in a window of 300, so the list can scroll by 600. The lock and
// the cover are inactive until a test needs them. The cover comes last and so lies on top of the
// list.
constexpr const char* List = R"(
    <scroll name="list" size="400 300"><object name="content" size="400 900">
      <button name="btn" anchor="top" at="0 -50" size="200 100"><image name="lock" anchor="stretch" touch="block" active="false"/></button>
    </object></scroll>
    <image name="cover" size="600 600" touch="true" active="false"/>)";

TEST_F(FingerTest, EachFingerPressesByItselfAndAWidgetBelongsToTheFirst) {
    Show(R"(<button name="a" at="-300 0" size="100 100"/><button name="b" at="300 0" size="100 100"/>)");
    Listen("a", events);
    Listen("b", otherEvents);
    Press("a");
    constexpr int secondFinger = 1;
    for (const char* path : {"b", "a"}) {
        // The second finger presses and lifts within one frame, and button "b" must still notice
        // both. On "a" it changes nothing, because the first finger holds that button.
        Input::PressTouch(Middle(path), secondFinger);
        Input::ReleaseTouch(false, secondFinger);
        Step(2);
    }
    EXPECT_EQ(events, "d");
    EXPECT_EQ(otherEvents, "duc");
    // This press has no step of its own. The step within Release() delivers it together with the
    // lifting of the first finger.
    Input::PressTouch(Middle("b"), secondFinger);
    Release();
    EXPECT_EQ(events, "duc");
    // Releasing all touches ends the press with an up but without a click.
    Touches::ReleaseAll();
    EXPECT_EQ(otherEvents, "ducdu");
}

TEST_F(FingerTest, SmallButtonsTakeTouchesAroundThemUnlessANeighborIsNearer) {
    Show(R"(<button name="dimmer" anchor="stretch"/>
            <button name="alone" size="40 40"/>
            <button name="left" at="-25 200" size="46 46"/><button name="right" at="25 200" size="46 46"/>
            <button name="large" at="400 0" size="200 100"/><button name="small" at="525 0" size="40 40"/>
            <button name="row" at="0 -200" size="600 90"><button name="info" size="30 30"/></button>
            <button name="under" at="-400 0" size="40 40"/><image at="-400 0" size="50 50" touch="true"/>
            <button name="corner" anchor="left bottom" size="40 40"/>)");
    // A fingertip is 81 points wide, so a small button takes touches up to 40 points from its middle, or more
    // in a corner of the screen.
    const std::pair<Vec2, const char*> cases[] = {
        {{40, 0}, "alone"},       {{-40, -40}, "alone"}, {{42, 0}, "dimmer"}, {{-1, 200}, "left"},
        {{1, 235}, "right"},      {{-64, 200}, "left"},  {{498, 0}, "large"}, {{503, 0}, "small"},
        {{400, 55}, "dimmer"},    {{38, -200}, "info"},  {{45, -200}, "row"}, {{-435, 0}, "dimmer"},
        {{-700, -280}, "corner"},
    };
    // Between "large", which ends at 500, and "small", which begins at 505, a touch at 503 is
    // nearer to the small one. "large" is bigger than a fingertip and gains nothing, so 55 above
    // its middle is outside. The middle of "corner" is at -760, -340, which is 60 points from its
    // touch in both directions.
    for (const auto& [at, name] : cases) EXPECT_EQ(Pressed(at), name) << at.x << " " << at.y;

    const auto touchSize = [&](const char* path) {
        return Touches::ReachableArea(screen->Find(path)).Size();
    };
    constexpr float fingertip = Touches::FingertipSize;
    EXPECT_LT((touchSize("alone") - Vec2{fingertip, fingertip}).Length(), 0.2f);
    // "left" reaches half a fingertip, 40.5 points, to its outer side, but only 25 to the middle
    // between it and its neighbor: 65.5 in all.
    EXPECT_LT((touchSize("left") - Vec2{fingertip / 2 + 25, fingertip}).Length(), 0.2f);
    EXPECT_LT((touchSize("large") - Vec2{200, 100}).Length(), 0.2f);
    // An image covers this button completely, so it takes no touches around itself either.
    EXPECT_EQ(touchSize("under"), Vec2{});
}

TEST_F(FingerTest, AButtonDoesntShrinkFromUnderTheFinger) {
    Show(R"(<button name="wide" size="600 100"/>)");
    Listen("wide", events);
    // The finger is 5 points inside the edge. If the area shrank by only 2 percent during the
    // press, it would end at 294 and the click would be lost.
    Press(Middle("wide") + Vec2{295, 0});
    Release();
    EXPECT_EQ(events, "duc");
}

TEST_F(FingerTest, ATapInAListMayMoveALittle) {
    Show(List);
    Listen("list/content/btn", events);
    for (const float distance : {17.f, 20.f}) {  // A drag begins at 18 points.
        Press("list/content/btn");
        Move({0, distance});
        Release();
    }
    // The first tap moves 17 points and clicks. The second moves 20, becomes a drag and ends
    // without a click.
    EXPECT_EQ(events, "ducdu");
}

TEST_F(FingerTest, ALockKeepsTapsFromItsButtonButNotDragsFromItsList) {
    Show(List);
    Listen("list/content/btn", events);
    screen->Find("list/content/btn/lock")->SetActive(true);
    Tap("list/content/btn");
    Press("list/content/btn");
    Move({0, 60});
    EXPECT_EQ(events, "");
    // The list follows the full 60 points, including those before the drag began.
    EXPECT_NEAR(Get<ScrollView>("list").Offset().y, 60, 0.1);
}

TEST_F(FingerTest, ATapThatDisablesItsButtonIsNoTapOnADisabledButton) {
    Show(List);
    auto& button = Get<Button>("list/content/btn");
    // In a list, a short tap calls onRepeat at its end. The button is then already disabled when
    // the tap is over, which must not count as a tap on a disabled button.
    button.onRepeat = [&] {
        events += 'r';
        button.SetInteractable(false);
    };
    button.onDisabledClick = [&] { events += 'x'; };
    Tap("list/content/btn");
    EXPECT_EQ(events, "r");
    Tap("list/content/btn");
    EXPECT_EQ(events, "rx");
}

TEST_F(FingerTest, AHeldButtonWaitsAndThenRepeatsEverFaster) {
    Show(R"(<button name="btn" size="100 100" pace="0.49 0.195 0.045"/>)");
    std::vector<int> pauses;  // In frames.
    int frames = 0;
    Get<Button>("btn").onRepeat = [&] { pauses.push_back(std::exchange(frames, 0)); };
    Press("btn");
    // Counts the frame before it runs, so a repeat within it includes it. The first call came
    // during Press() and has a pause of 0.
    for (int i = 0; i < 300; ++i) ++frames, Step();
    ASSERT_GT(pauses.size(), 20u);
    // The button calls onRepeat as soon as it is pressed, again after 0.49 s and after another 0.195 s, and
    // then at ever shorter intervals, down to 0.045 s. That is 2.7 frames, so some last 2 frames and most 3.
    EXPECT_EQ(std::vector(pauses.begin(), pauses.begin() + 4), (std::vector{0, 30, 12, 10}));
    // A pause may be one frame longer than the one before, since 2.7 frames are rounded to 2 or 3.
    // The search skips the initial 0.
    const auto isLonger = [](int pause, int next) { return next > pause + 1; };
    EXPECT_EQ(std::adjacent_find(pauses.begin() + 1, pauses.end(), isLonger), pauses.end());
    EXPECT_NEAR(std::accumulate(pauses.end() - 20, pauses.end(), 0), 20 * 2.7, 1);
}

TEST_F(FingerTest, AHeldButtonAlwaysEndsWithOneRelease) {
    // Looks the button up anew, because each case builds another screen.
    const auto button = [&]() -> Button& { return Get<Button>("list/content/btn"); };
    // A button in a list calls onRepeat when it has been held for 12 frames, and again 24 frames later. A
    // shorter tap calls it once, at its end.
    const struct {
        const char* what;
        int heldFrames;  // Before `interrupt`.
        std::function<void()> interrupt;
        const char* events;
    } cases[] = {
        {"a tap", 2, Release, "dru"},
        {"a scroll", 2, [&] { Move({0, 60}); }, "du"},
        {"lifted", 40, Release, "drru"},
        {"the finger leaves", 15, [&] { Move({150, 0}); }, "dru"},
        {"covered", 15, [&] { screen->Child("cover")->SetActive(true); }, "dru"},
        {"locked", 15, [&] { button().object->Child("lock")->SetActive(true); }, "dru"},
        {"disabled", 15, [&] { button().SetInteractable(false); }, "dru"},
        {"hidden and shown again", 15,
         [&] { button().object->SetActive(false), button().object->SetActive(true); }, "dru"},
        {"destroyed", 15, [&] { button().object->Destroy(); }, "dru"},
        {"paused", 15, [] { Input::Clear(), Touches::ReleaseAll(); }, "dru"},
        {"disabled by its own repeat", 2,
         [&] { button().onRepeat = [&] { events += 'r', button().SetInteractable(false); }; }, "dru"},
    };
    for (const auto& c : cases) {
        SetUp();
        Show(List);
        events.clear();
        Listen("list/content/btn", events, true);
        Press("list/content/btn");
        Step(c.heldFrames);
        c.interrupt();
        // Long enough for several more repeats, so a button that is still held after the
        // interruption would give itself away.
        Step(90);
        EXPECT_EQ(events, c.events) << c.what;
        // Lifting the finger must not add a second up to a press that has already ended.
        Release();
        EXPECT_EQ(events, c.events) << c.what;
    }
}

}  // namespace
