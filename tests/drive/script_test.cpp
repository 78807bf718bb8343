/*
 * Plays short command scripts against a scene with buttons, a text field, a slider, a list and a
 * hidden popup, then compares the printed output or the error with the state of the widgets and of
 * Input. SetUp loads the scene anew for each test. Within a test, Play can be called repeatedly,
 * and fingers, keys and an open popup stay as the previous call left them. A script stops at its
 * first failing line, and Play then returns that error in place of the output.
 */
#include "tools/drive/script.h"

#include <filesystem>
#include <sstream>

#include "engine/base/files.h"
#include "engine/input/input.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/widgets.h"
#include "tests/engine/empty_game_fixture.h"

namespace {

// The popup starts hidden. Its canvas has the higher order, so once shown it covers widgets of
// "main". "label" and "close" each occur more than once, so a bare name can be ambiguous.
constexpr std::string_view Scene = R"(<scene>
  <canvas name="main">
    <button name="open" at="-300 0" size="100 60"><text name="label" text="&lt;color=#ff0000&gt;Open&lt;/color&gt;"/></button>
    <button name="close" at="300 0" size="100 60"/>
    <input name="field" at="0 -200" size="200 60"><text name="label"/></input>
    <button name="far" at="5000 0" size="100 60"/>
    <slider name="bar" at="0 250" size="200 40"/>
    <scroll name="list" at="-600 0" size="100 100"><object name="content" size="100 150"/></scroll>
  </canvas>
  <canvas name="popups" order="1">
    <object name="popup" active="false" touch="true" color="#000000">
      <text name="label" text="Line&#10;two" anchor="top" size="200 60"/>
      <button name="close" size="100 60"/>
    </object>
  </canvas>
</scene>)";

class ScriptTest : public EmptyGameFixture {
protected:
    std::string folder = testing::TempDir() + "script_test";
    std::ostringstream out;
    // Must be declared after `out`, since members are initialised in that order and the script
    // writes to it.
    Script script{out};
    int opened = 0;

    // The scene file has to exist before LoadScene, and the click handlers can be attached only
    // after it, when World::Find has widgets to return.
    void SetUp() override {
        Files::MakeFolder(folder + "/art");
        Files::MakeFolder(folder + "/scenes");
        Files::Write(folder + "/scenes/test.xml", Scene);
        contentFolder = folder;
        EmptyGameFixture::SetUp();
        LoadScene("test");
        World::Find("open")->Get<Button>()->onClick = [this] {
            ++opened;
            World::Find("popup")->SetActive(true);
        };
        World::Find("popup/close")->Get<Button>()->onClick = [] { World::Find("popup")->SetActive(false); };
    }
    void TearDown() override {
        EmptyGameFixture::TearDown();
        std::filesystem::remove_all(folder);
    }
    // Runs a script and returns what it prints, or the error that ends it.
    std::string Play(const std::string& lines) {
        std::istringstream in(lines);
        // Without this, the output of an earlier Play in the same test would be returned again.
        out.str({});
        return script.Run(in) ? out.str() : script.Error();
    }
};

TEST_F(ScriptTest, PlaysThroughTheRealInput) {
    EXPECT_EQ(Play(R"(
# a popup opens and closes
expect open Open
expect-gone popup
tap open
wait popup 1
expect popup Line\ntwo
tap close
expect-gone popup
type field "my name"
text main/field
hold open 0.5
drag bar 50 0
)"),
              "line 13: drag bar 50 0: it is covered by test/popups/popup");
    EXPECT_EQ(opened, 2);  // "hold" has opened the popup again.
    // "hold" left the popup open over the slider, so it is closed before the next drag.
    EXPECT_EQ(Play("tap popup/close\ntext field"), "my name\n");
    EXPECT_EQ(World::Find("field")->Get<TextField>()->Text(), "my name");
    EXPECT_EQ(Play("drag bar 50 0"), "");
    // The drag starts in the middle of the slider, which is 200 wide: 0.5 + 50 / 200 = 0.75.
    EXPECT_FLOAT_EQ(World::Find("bar")->Get<Slider>()->Value(), 0.75);
}

TEST_F(ScriptTest, RepeatedTapsHitWhatHasAppearedThere) {
    // The popup's button lies over the one that opens the popup.
    World::Find("popup")->SetSize({800, 200});
    World::Find("popup/close")->SetAnchoredPosition({-300, 0});
    // Taps three times, 0.2 seconds apart. A button that has just appeared ignores hasty taps.
    EXPECT_EQ(Play("twice open 0.2 3"),
              "tap 1: test/main/open\n"
              "tap 2: test/popups/popup/close, which ignored it\n"
              "tap 3: test/popups/popup/close, which ignored it\n");
    EXPECT_EQ(opened, 1);
    // The pause lets the popup's button accept taps. The first tap closes the popup, so the
    // second, at the same place, reaches the button below.
    EXPECT_EQ(Play("run 0.5\ntwice popup/close 0.6 2"),
              "tap 1: test/popups/popup/close\ntap 2: test/main/open\n");
}

TEST_F(ScriptTest, FingersStayDownWhileOthersTap) {
    const auto* bar = World::Find("bar")->Get<Slider>();
    // Each "move" starts from where the finger is: 50 to the right, then 100 to the left, ends 50
    // left of the middle, so 0.5 - 50 / 200 = 0.25.
    EXPECT_EQ(Play("press 1 bar\nmove 1 50 0\ntype field ab\ncompose 한\ntext field\nmove 1 -100 0\nlift 1"),
              "ab한\n");
    EXPECT_FLOAT_EQ(bar->Value(), 0.25);
    EXPECT_EQ(Play("press 2 open\npress 2 bar"), "line 2: press 2 bar: that finger is down already");
    EXPECT_EQ(opened, 0);
    // The refused second press left finger 2 on the "open" button, so lifting it now completes the
    // click.
    EXPECT_EQ(Play("lift 2"), "");
    EXPECT_EQ(opened, 1);
}

TEST_F(ScriptTest, KeysAndTheMouseWorkAsOnADesktop) {
    // Copying takes the whole text, "heao", and pasting puts it at the caret, before the "o".
    EXPECT_EQ(Play("type field hero\nkey left\nkey backspace\nkey a\nkey ctrl+c\nkey ctrl+v\ntext field"),
              "heaheaoo\n");
    EXPECT_EQ(Play("hold-key w"), "");
    EXPECT_TRUE(Input::IsKeyDown('w'));
    EXPECT_EQ(Play("lift-key w\nmouse bar"), "");
    EXPECT_FALSE(Input::IsKeyDown('w'));
    EXPECT_EQ(Input::MousePosition(), World::Find("bar")->WorldRect().Center());
    EXPECT_EQ(Play("wheel list -1"), "");
    Step(1);
    // The content is 150 high in a view of 100, so it can scroll by 50 at most.
    EXPECT_NEAR(World::Find("list")->Get<ScrollView>()->Offset().y, 50, 0.01f) << "the end of the list";
}

TEST_F(ScriptTest, ReportsWhyACommandFails) {
    const std::pair<const char*, const char*> cases[] = {
        {"jump", "jump: there is no such command"},
        {"tap", "there is nothing of that name"},
        {"tap nothing", "there is nothing of that name"},
        {"tap popup", "it can't be seen"},
        {"tap far", "it lies outside the screen, at 5780 360"},  // The screen's middle is at 780 360.
        {"text label", "it could mean\n    test/main/open/label\n    test/main/field/label"},
        {"expect open Close", "it says \"Open\""},
        {"expect-gone open", "it can be seen"},
        {"wait popup 0.5", "it can't be seen after 0.5 seconds"},
        {"run fast", "\"fast\" is no number"},
        {"run -2", "-2 is negative"},
        {"lift 3", "that finger isn't down"},
        {"press 10 open", "\"10\" is no finger"},
        {"compose x", "no field is typed into"},
        {"key shift", "\"shift\" is no key"},
        {"lift-key a", "that key isn't down"},
        {"back twice", "\"twice\" is too much"},
        {"type open x", "it takes no text"},
        {"language ko", "this scene has one language only"},
        {"sleep 8", "the game hasn't begun"},
    };
    for (auto& [line, error] : cases) {
        std::string output = Play(line);
        // The message repeats the command after its line number, and the reason follows.
        EXPECT_TRUE(output.starts_with("line 1: " + std::string(line))) << output;
        EXPECT_NE(output.find(error), output.npos) << output;
    }
}

TEST_F(ScriptTest, PrintsWhatTheScreenShows) {
    World::Find("open")->Get<Button>()->SetInteractable(false);
    World::Find("open")->Get<Button>()->onClick = nullptr;
    // "label#2" picks the second visible label, the field's. Its text is empty, which gives the
    // blank line at the end. Colour tags are left out and line breaks are shown as \n.
    EXPECT_EQ(Play("tree main\ntree popup\ntext label#2"),
              "main\n"
              "  open button, disabled\n"
              "    label \"Open\"\n"
              "  close button\n"
              "  field field \"\"\n"
              "    label \"\"\n"
              "  far button\n"
              "  bar 0\n"
              "  list\n"
              "    content\n"
              "popup (hidden)\n"
              "  label \"Line\\ntwo\"\n"
              "  close button\n"
              "\n");
}

TEST_F(ScriptTest, GameTimeFollowsItsScale) {
    double before = Time::GameSeconds();
    // Two seconds at triple speed are six seconds of game time.
    EXPECT_EQ(Play("scale 3\nrun 2"), "");
    EXPECT_NEAR(Time::GameSeconds() - before, 6, 1e-3);
}

}  // namespace
