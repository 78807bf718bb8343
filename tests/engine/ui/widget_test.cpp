/*
 * Shows small screens written as markup, drives them with simulated fingers, keys, wheel and
 * clipboard, and checks how buttons, sliders, toggles, text fields, layouts and lists react. Show
 * builds the objects, Get and Find reach them by path, and Press, Move and Release form one
 * gesture that stays open across the lines between them. Typed input and scrolling need a Step
 * before their effect is checked. FieldTest adds a text field and a shorthand for keys, and
 * LayoutTest measures children from the upper left corner of their group. Tests that loop over
 * whole screens call SetUp again for each case.
 */
#include <vector>

#include "engine/input/clipboard.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/widgets.h"
#include "tests/engine/ui/canvas_fixture.h"

namespace {

class WidgetTest : public CanvasFixture {};

// The finger goes down, the button is disabled under it, and only then is the finger lifted. The
// disabled state must win over the press, and the release must not bring the normal look back.
TEST_F(WidgetTest, AButtonsGraphicsFollowItsState) {
    Show(R"(<button name="btn" size="100 60" color="#ff0000" touch="true" follow="label icon">
              <text name="label" text="a"/><image name="icon"/></button>)");
    auto& button = Get<Button>("btn");
    auto& label = Get<Label>("btn/label");
    auto& icon = Get<Image>("btn/icon");
    // These come from the button itself, so other default colors don't break the test.
    const Color pressed = button.MainFace().pressed, disabled = button.MainFace().disabled;
    Press("btn");
    EXPECT_EQ(label.tint, pressed);
    EXPECT_LT(screen->Child("btn")->Scale().x, 1);
    button.SetInteractable(false);  // The finger is still on it.
    EXPECT_EQ(icon.tint, disabled);
    EXPECT_EQ(label.tint, Color::White()) << "a darkened text could hardly be read";
    EXPECT_EQ(Get<Image>("btn").tint, disabled);
    Release();
    EXPECT_EQ(icon.tint, disabled);
    EXPECT_EQ(screen->Child("btn")->Scale(), (Vec2{1, 1}));
    // Enabling resets the tint alone. States write to tint and leave color as the markup set it,
    // which is why both are checked.
    button.SetInteractable(true);
    EXPECT_EQ(label.tint, Color::White());
    EXPECT_EQ(Get<Image>("btn").color, Color::Hex(0xff0000));  // Its own color stays.
}

// With a range of 1 to 5 on a bar of 200 points, a value of 2 fills (2 - 1) / (5 - 1) = a quarter,
// or 50 points. A press in the middle gives 1 + 0.5 * 4 = 3.
TEST_F(WidgetTest, SlidersFollowTheFinger) {
    Show(
        "<slider name=\"bar\" size=\"200 40\" lowest=\"1\" whole=\"true\">"
        "<object name=\"area\"><image name=\"fill\" anchor=\"stretch\"/></object>"
        "<object name=\"track\"><image name=\"handle\" size=\"20 20\"/></object></slider>");
    auto& slider = Get<Slider>("bar");
    slider.maxValue = 5;
    // The second argument keeps onChange quiet, here and in the later calls.
    slider.Set(2, false);
    std::vector<float> values;
    int downs = 0, ups = 0;
    slider.onChange = [&](float value) { values.push_back(value); };
    slider.onDown = [&] { ++downs; };
    slider.onUp = [&] { ++ups; };
    EXPECT_FLOAT_EQ(screen->Find("bar/area/fill")->LocalRect().width, 50);

    Press(Middle("bar"));
    Move({500, 0});  // This is far beyond its end.
    Release();
    // The press itself already sets a value, and the move ends at the maximum instead of going
    // past it. One gesture makes one onDown and one onUp, however many values it passes.
    EXPECT_EQ(values, (std::vector<float>{3, 5}));
    EXPECT_EQ(downs, 1);
    EXPECT_EQ(ups, 1);
    EXPECT_FLOAT_EQ(screen->Find("bar/area/fill")->LocalRect().width, 200);

    // A value below the range is raised to the lowest one, 1. An empty bar hides its fill
    // altogether, so the minimum length checked below doesn't apply to it.
    slider.Set(-3, false);
    EXPECT_EQ(slider.Value(), 1);
    EXPECT_EQ(values.size(), 2u);
    EXPECT_FALSE(screen->Find("bar/area/fill")->IsActiveSelf());
    // By its share alone the fill would be 200 * 1 / 999, about 0.2 points long. It gets the 40
    // points of the bar's height instead.
    slider.maxValue = 1000;
    slider.Set(2, false);
    EXPECT_FLOAT_EQ(screen->Find("bar/area/fill")->LocalRect().width, 40)
        << "round ends need a fill at least as long as it is high";
    // Back to the lowest value, so that a tap in the middle would show as a clear change if the
    // slider still took it.
    slider.Set(1, false);

    slider.interactable = false;  // It is a progress bar now.
    Tap("bar");
    EXPECT_EQ(slider.Value(), 1);
}

// With handleOnly a press beside the handle starts no drag, and the move that follows is ignored
// as well. A press on the handle keeps its distance from the handle's middle during the drag.
TEST_F(WidgetTest, AHandleTakenAtItsEdgeDoesntJump) {
    Show(
        "<slider name=\"bar\" size=\"200 40\" handleOnly=\"true\"><image name=\"handle\" size=\"40 "
        "40\"/></slider>");
    auto& slider = Get<Slider>("bar");
    const Vec2 handle = Middle("bar/handle");
    Press(handle + Vec2{150, 0});  // This is the free end of the track.
    Move({20, 0});
    Release();
    EXPECT_EQ(slider.Value(), 0);
    // The finger lands 10 points right of the middle. That distance must not count: the 100 points
    // moved are half of the 200 wide bar and give 0.5, where a handle that jumped to the finger
    // would end at 0.55.
    Press(handle + Vec2{10, 0});
    EXPECT_EQ(slider.Value(), 0);
    Move({100, 0});
    Release();
    EXPECT_FLOAT_EQ(slider.Value(), 0.5f);
}

// Without a choice each toggle stands for itself. With one, turning a toggle on turns the other
// off, and a second tap on the toggle that is on leaves it on, so the group doesn't become empty.
TEST_F(WidgetTest, ChoiceLimitsHowManyTogglesOfAGroupAreOn) {
    const struct {
        const char *choice, *taps;
        std::vector<int> on;
    } cases[] = {
        {"", "0 1", {0, 1}},
        {"choice=\"true\"", "0 1", {1}},
        {"choice=\"true\"", "1 1", {1}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(std::string(c.choice) + " " + c.taps);
        // Each case needs a group with no toggle on yet, so the fixture is set up anew inside the
        // loop.
        SetUp();
        Show("<object name=\"group\" " + std::string(c.choice) +
             "><toggle name=\"t{n}\" copies=\"2\" at=\"0 0\" step=\"100 0\" size=\"50 50\"><object "
             "name=\"on\"/></toggle></object>");
        // The taps are single digits with spaces between them, and each digit completes the name
        // of a toggle: copies=\"2\" makes t0 and t1.
        for (const char* tap = c.taps; *tap; ++tap)
            if (*tap != ' ') Tap(std::string("group/t") + *tap);
        std::vector<int> on;
        for (int i : {0, 1}) {
            auto& toggle = Get<Toggle>("group/t" + std::to_string(i));
            EXPECT_EQ(toggle.object->Child("on")->IsActiveSelf(), toggle.IsOn());
            if (toggle.IsOn()) on.push_back(i);
        }
        EXPECT_EQ(on, c.on);
    }
}

// A silent change must be silent for the whole group: b goes on and a goes off because of it, and
// neither handler may run.
TEST_F(WidgetTest, SettingAToggleCanBeSilent) {
    Show(
        "<object choice=\"true\" name=\"group\"><toggle name=\"a\" size=\"9 9\"/><toggle "
        "name=\"b\" size=\"9 9\"/></object>");
    // This happens before the handlers are set, so it isn't counted.
    Get<Toggle>("group/a").Set(true);
    int changes = 0;
    for (const char* name : {"group/a", "group/b"}) Get<Toggle>(name).onChange = [&](bool) { ++changes; };
    Get<Toggle>("group/b").Set(true, false);
    EXPECT_FALSE(Get<Toggle>("group/a").IsOn());
    EXPECT_EQ(changes, 0);
    Get<Toggle>("group/a").Set(true);
    EXPECT_EQ(changes, 2);  // Both have changed.
}

// Follows one field through gaining the focus, typing, deleting, submitting and losing the focus.
// The limit of 5 is chosen so that an emoji fits at one point and not at another.
TEST_F(WidgetTest, AFieldTakesWhatIsTypedWhileItHasTheFocus) {
    Show(
        "<input name=\"name\" size=\"300 60\" limit=\"5\"><text name=\"label\"/><text name=\"Placeholder\" "
        "text=\"?\"/></input>"
        "<image name=\"elsewhere\" at=\"0 200\" size=\"50 50\" touch=\"true\"/>");
    auto& field = Get<TextField>("name");
    std::string submitted;
    field.onSubmit = [&](const std::string& text) { submitted = text; };
    // Both helpers step a frame, so that the field has taken the input before the next check.
    const auto type = [](const char* text) {
        Input::Type(text);
        Step();
    };
    const auto key = [](int code) {
        Input::PressKey(code);
        Step();
    };
    type("x");  // No field has the focus yet.
    EXPECT_EQ(field.Text(), "");
    Tap("name");
    EXPECT_TRUE(TextField::IsAnyFocused());
    // The label must show the text as it was typed, although it looks like a markup tag. These
    // four characters leave room for one more.
    type("a<i>");
    EXPECT_EQ(Get<Label>("name/label").Text(), "a<i>");
    EXPECT_FALSE(screen->Find("name/Placeholder")->IsActiveSelf());
    // Four and two would make six, over the limit of 5. The emoji is dropped as a whole and not
    // cut in half.
    type("😀");  // It counts as two characters, and there is room for one.
    EXPECT_EQ(field.Text(), "a<i>");
    key(Input::Backspace);
    key(Input::Backspace);
    // Two deletions left \"a<\", so the emoji fits now. The line break is not added and doesn't
    // submit either: the Backspace below still reaches the field. Only the Return key ends the
    // typing.
    type("😀\n");
    EXPECT_EQ(field.Text(), "a<😀");
    key(Input::Backspace);
    EXPECT_EQ(field.Text(), "a<");
    key(Input::Return);
    EXPECT_EQ(submitted, "a<");
    EXPECT_FALSE(field.IsFocused());

    // A tap on another object that takes touches ends the focus, and what is typed afterwards is
    // lost.
    Tap("name");
    Tap("elsewhere");
    type("b");
    EXPECT_EQ(field.Text(), "a<");

    // A handler may put another text in place of what was typed.
    field.onChange = [&](const std::string& text) { field.SetText(text == "a<b" ? "ab" : text); };
    Tap("name");
    // The tap may have put the caret anywhere in the text, and the handler only replaces \"a<b\",
    // with the new letter at the end.
    key(Input::End);
    type("b");
    EXPECT_EQ(field.Text(), "ab");
}

// Shows a field with a caret that can be measured, and a second field for the focus to move to.
// The limit of 20 characters and the font of 24 are the basis of the numbers in the tests.
class FieldTest : public CanvasFixture {
protected:
    // This replaces the base's SetUp, so it has to call it, and before Show.
    void SetUp() override {
        CanvasFixture::SetUp();
        Show(
            R"(<input name="name" size="200 60" limit="20"><text name="label" font="24" smallest="12" alignX="left" wrap="false"/>
                  <image name="caret" size="3 30"/></input>
                <input name="other" at="0 -200" size="200 60"/>)");
    }
    TextField& Field() { return Get<TextField>("name"); }
    float Caret() { return Middle("name/caret").x; }
    // Types small letters, digits and spaces, all in one frame. A sign stands for a key, and a capital letter
    // for Control with that letter.
    void Type(std::string_view line) {
        for (const char c : line) switch (c) {
                case '<': Input::PressKey(Input::ArrowLeft); break;
                case '>': Input::PressKey(Input::ArrowRight); break;
                case '[': Input::PressKey(Input::Home); break;
                case ']': Input::PressKey(Input::End); break;
                case '-': Input::PressKey(Input::Backspace); break;
                case '+': Input::PressKey(Input::Delete); break;
                case '!': Input::PressKey(Input::Return); break;
                case 'A': Input::PressKey('a', true); break;
                case 'C': Input::PressKey('c', true); break;
                case 'X': Input::PressKey('x', true); break;
                case 'V': Input::PressKey('v', true); break;
                default:  // A device reports the key first, and then its character.
                    Input::PressKey(c);
                    Input::Type(std::string(1, c));
            }
        // There is one step for the whole line, not one for each key. The field therefore has to
        // keep keys and characters in a common order within a frame.
        Step();
    }
};

// Deleting or moving beyond either end does nothing, as the surplus signs in the first and fourth
// case show. An arrow after Control with A goes to that end of the selection: \"miraA<x\" gives
// \"xmira\". In the last case the copy leaves the text alone, x goes after \"mi\", and the paste
// at the end gives \"mixra\" + \"mira\".
TEST_F(FieldTest, EveryKeyCountsInItsOrderHoweverSlowTheMachineIs) {
    // Control with C or X takes the whole text, even if it isn't selected.
    const std::pair<const char*, const char*> cases[] = {
        {"old--------mira", "mira"}, {"mra<<i", "mira"},
        {"xmira[+]s", "miras"},      {"mira[<<-]>>+", "mira"},
        {"mira<Xs[V", "miras"},      {"miraCAVV", "miramira"},
        {"miraAtom", "tom"},         {"miraA-x", "x"},
        {"miraA<x", "xmira"},        {"mira<A>x", "mirax"},
        {"mira<<Cx]V", "mixramira"},
    };
    for (const auto& [typed, text] : cases) {
        Field().SetText({});
        Tap("name");
        Type(typed);
        EXPECT_EQ(Field().Text(), text) << typed;
    }
    // What is typed after Return goes into the next field if that has the focus.
    Field().onSubmit = [&](const std::string&) { Get<TextField>("other").SetFocused(true); };
    // The field still has \"mixramira\" from the last case. Return submits it, the handler moves
    // the focus, and the letters later in the same frame must already go to the other field.
    Type("]!ab");
    EXPECT_EQ(Field().Text(), "mixramira");
    EXPECT_EQ(Get<TextField>("other").Text(), "ab");
}

TEST_F(FieldTest, KeysDeleteWholeCharactersAndTheLimitHoldsInTheMiddleToo) {
    Tap("name");
    // This waits for the step in the next call, so the text and the three keys arrive in one
    // frame. Two arrows put the caret behind the first character, and Backspace removes that one.
    Input::Type("가😀나");
    Type("<<-");
    EXPECT_EQ(Field().Text(), "😀나");
    Type("[+");
    EXPECT_EQ(Field().Text(), "나");
    // One character and 18 digits make 19. Three arrows back, the caret stands before 678, where x
    // is the twentieth character and y and z are dropped, without pushing out the digits at the
    // end.
    Type("]123456789012345678<<<xyz");  // Only x fits: the limit is 20 characters.
    EXPECT_EQ(Field().Text(), "나123456789012345x678");
    Clipboard::Copy(" one\ntwo ");
    Field().SetText({});
    Type("V");  // A pasted text is trimmed, and its lines are joined.
    EXPECT_EQ(Field().Text(), "one two");
}

// Measures the width of one letter and then expects the caret at multiples of it, so the test
// doesn't depend on the exact font.
TEST_F(FieldTest, TheCaretStandsWhereTheNextCharacterGoes) {
    Tap("name");
    const float start = Caret();
    Type("mm");
    const float width = (Caret() - start) / 2;
    // With letters of no width, all the positions below would agree by accident.
    EXPECT_GT(width, 10);
    Type("mm<");
    EXPECT_NEAR(Caret(), start + 3 * width, 0.5f);
    Input::SetComposition("m");  // It appears at the caret, which moves behind it.
    Step();
    EXPECT_EQ(Get<Label>("name/label").Text(), "mmmmm");
    EXPECT_NEAR(Caret(), start + 4 * width, 0.5f);
    // The unfinished letter was only displayed. Once it is taken back, four letters remain, and
    // the caret is behind the third again.
    Input::SetComposition({});
    Step();
    int digit = 0;
    // A press puts the caret at the nearest gap between letters: 1.1 widths is behind the first,
    // 0.3 before it, and 9 is past the end of the line and means its end. Each digit stays in the
    // text for the next round.
    for (const auto& [letters, text] : {std::pair{1.1f, "m1mmm"}, {9.f, "m1mmm2"}, {0.3f, "3m1mmm2"}}) {
        Press(Vec2{start + letters * width, Middle("name").y});
        Release();
        Type(std::to_string(++digit));
        EXPECT_EQ(Field().Text(), text);
    }
}

// Twenty letters, each more than 10 points wide, don't fit into 200 points. The text has to slide
// so that the caret stays within the label, up to a few points at its edges.
TEST_F(FieldTest, ALongLineMovesWithItsCaret) {
    Tap("name");
    const Rect area = screen->Find("name/label")->WorldRect();
    Type("mmmmmmmmmmmmmmmmmmmm");
    EXPECT_NEAR(Caret(), area.Right(), 4);
    for (int i = 0; i < 20; ++i) {
        Type("<");
        EXPECT_GE(Caret(), area.x - 1);
        EXPECT_LE(Caret(), area.Right() + 4);
    }
    EXPECT_NEAR(Caret(), area.x, 4);
    Type("]!");  // After the typing, the beginning of the line is shown again.
    EXPECT_NEAR(Get<Label>("name/label").CaretX(0), Get<Label>("name/label").object->LocalRect().x, 0.1f);
}

// The first letter gives the height of a single line, and the second the width of a letter and the
// left edge.
TEST_F(FieldTest, ATextThatWrapsHasItsCaretOnEachLine) {
    Get<Label>("name/label").style.wrap = true;
    Tap("name");
    Type("m");
    const Vec2 first = Middle("name/caret");
    EXPECT_NEAR(first.y, Middle("name").y, 0.5f);
    Type("m");
    const float width = Caret() - first.x, start = first.x - width;
    // Now there are seven letters on each line, and two arrows back leave the caret behind the
    // fifth of the lower one.
    Type("mmmmm mmmmmmm<<");
    const Vec2 second = Middle("name/caret");
    EXPECT_NEAR(second.x, start + 5 * width, 0.5f);
    EXPECT_NEAR(std::abs(second.y - first.y), 14.4f, 0.5f);  // Half a line: two lines are centered together.
    // The lines lie equally far above and below the height of the single line, so mirroring the
    // lower caret gives the upper line. At 2.1 widths the caret goes behind the second letter.
    Press(Vec2{start + 2.1f * width, 2 * first.y - second.y});  // This is on the upper line.
    Release();
    Type("1");
    EXPECT_EQ(Field().Text(), "mm1mmmmm mmmmmmm");
    // Nine widths is beyond the seven letters of this line, so the caret goes to its end.
    Press(Vec2{start + 9 * width, second.y});
    Release();
    Type("2");
    EXPECT_EQ(Field().Text(), "mm1mmmmm mmmmmmm2");
}

TEST_F(FieldTest, ARedrawnListDoesntEndTheTyping) {
    Tap("name");
    Object* row = Field().object;
    row->SetActive(false);  // A list that is redrawn may hide a row and show it again in the same frame.
    row->SetActive(true);
    Type("ab");
    EXPECT_EQ(Field().Text(), "ab");
    // This time the row is still hidden when the frame runs, and the focus ends.
    row->SetActive(false);
    Step();
    EXPECT_FALSE(TextField::IsAnyFocused());
}

class LayoutTest : public CanvasFixture {
protected:
    // Returns the upper left corners of the active children, measured from the group's.
    std::vector<Vec2> ChildPositions(std::string_view path) {
        const Object* group = screen->Find(path);
        const Rect outer = group->WorldRect();
        std::vector<Vec2> positions;
        for (int i = 0; i < group->ChildCount(); ++i)
            if (const Rect child = group->Child(i)->WorldRect(); group->Child(i)->IsActiveSelf())
                positions.push_back({child.x - outer.x, outer.Top() - child.Top()});
        return positions;
    }
};

// Every child is 40 by 20. In the first case the second one is at 5 + 20 + 10 = 35, after padding,
// child and spacing. Aligned to the end, three children of 20 start at 400 - 60 = 340. Expanding
// shares 300 points out as 100 for each. The first grid is exactly two cells wide, 50 + 10 + 50,
// so the third cell begins a row at 30 + 5.
TEST_F(LayoutTest, PlacesItsChildren) {
    const struct {
        const char* layout;
        std::vector<Vec2> positions;
    } cases[] = {
        {"size=\"100 400\" spacing=\"10\" padding=\"5\" cross=\"start\"", {{5, 5}, {5, 35}, {5, 65}}},
        {"size=\"100 400\" spacing=\"10\" cross=\"center\"", {{30, 0}, {30, 30}, {30, 60}}},
        {"size=\"100 400\" align=\"end\" cross=\"end\"", {{60, 340}, {60, 360}, {60, 380}}},
        {"size=\"400 100\" direction=\"horizontal\" align=\"center\" cross=\"start\"",
         {{140, 0}, {180, 0}, {220, 0}}},
        {"size=\"300 100\" direction=\"horizontal\" expand=\"true\" cross=\"start\"",
         {{0, 0}, {100, 0}, {200, 0}}},
        {"size=\"110 100\" direction=\"grid\" cell=\"50 30\" spacing=\"10 5\" cross=\"start\"",
         {{0, 0}, {60, 0}, {0, 35}}},
        {"size=\"200 100\" direction=\"grid\" cell=\"50 30\" columns=\"2\" cross=\"center\"",
         {{50, 0}, {100, 0}, {50, 30}}},
        {"size=\"100 30\" align=\"end\" cross=\"start\"",
         {{0, 0}, {0, 20}, {0, 40}}},  // What doesn't fit is placed from the start on.
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.layout);
        SetUp();
        Show("<layout name=\"group\" " + std::string(c.layout) +
             "><image name=\"a\" copies=\"3\" size=\"40 20\"/></layout>");
        const auto positions = ChildPositions("group");
        // The loop below reads both lists by the same index, so a different count has to end the
        // test here.
        ASSERT_EQ(positions.size(), c.positions.size());
        for (size_t i = 0; i < positions.size(); ++i) {
            EXPECT_NEAR(positions[i].x, c.positions[i].x, 0.01f) << i;
            EXPECT_NEAR(positions[i].y, c.positions[i].y, 0.01f) << i;
        }
    }
}

TEST_F(LayoutTest, SizesCanBeReadInTheSameFrame) {
    Show(
        "<layout name=\"group\" fit=\"true\" spacing=\"10\" size=\"0 0\">"
        "<image name=\"a\" copies=\"3\" size=\"40 20\"/>"
        "<layout name=\"inner\" fit=\"true\" size=\"0 0\"><image name=\"b\" size=\"40 "
        "100\"/></layout></layout>");
    Object* group = screen->Child("group");
    // The height is 3 * 20 + 100 + 3 * 10, for three images, the inner layout and the gaps between
    // the four. The width is that of the widest child.
    EXPECT_EQ(group->LocalRect().Size(), (Vec2{40, 190}));
    group->Child(1)->SetActive(false);
    group->Find("inner/b")->SetSize({60, 50});
    // Arrange also measures the inner layout anew, whose image has just changed: 2 * 20 + 50 + 2 *
    // 10 = 110. The hidden image takes no space and no gap, so the next one moves up to 20 + 10 =
    // 30.
    group->Get<LayoutGroup>()->Arrange();
    EXPECT_EQ(group->LocalRect().Size(), (Vec2{60, 110}));
    EXPECT_FLOAT_EQ(ChildPositions("group")[1].y, 30);

    group->Child(1)->SetActive(true);  // Without Arrange, the layout changes at the end of the frame.
    Step();
    // The third image and its gap come back: 110 + 20 + 10.
    EXPECT_EQ(group->LocalRect().height, 140);
}

// The wheel goes to the innermost list under the mouse that can still move, and then to the list
// around it. The inner list has 150 points of rows in a height of 100, so it ends at 50, half a
// notch.
TEST_F(LayoutTest, TheWheelScrollsTheListUnderTheMouse) {
    Show(R"(<list name="outer" size="200 300" padding="0" spacing="0">
              <list name="inner" size="200 100" spacing="0" padding="0"><image name="row" copies="3" size="180 50"/></list>
              <image name="below" copies="9" size="180 50"/></list>
            <list name="side" at="400 0" size="100 50" direction="horizontal"><image name="row" copies="9" size="80 40"/></list>
            <image name="inFront" at="400 0" size="200 200" touch="true" active="false"/>)");
    const auto turn = [&](std::string_view path, float notches) {  // A notch scrolls by 100 points.
        Input::MoveMouse(Middle(path));
        Input::TurnWheel({0, notches});
        // The list takes a while to glide to its place, so the offset is read after 60 frames, and
        // rounded.
        Step(60);
    };
    const auto offset = [&](std::string_view path) {
        const Vec2 offset = Get<ScrollView>(path).Offset();
        return Vec2{std::round(offset.x), std::round(offset.y)};
    };
    turn("outer/content/inner", -1);
    EXPECT_EQ(offset("outer/content/inner"), (Vec2{0, 50}));
    EXPECT_EQ(offset("outer"), Vec2{});
    turn("outer/content/inner", -1);  // The inner list is at its end.
    EXPECT_EQ(offset("outer"), (Vec2{0, 100}));
    turn("outer", 0.5f);
    EXPECT_EQ(offset("outer"), (Vec2{0, 50}));
    // A list that only scrolls sideways turns the vertical wheel into a horizontal movement.
    turn("side", -1);
    EXPECT_EQ(offset("side"), (Vec2{100, 0}));
    // The image covers the list and takes touches, so it keeps the wheel from the list below it.
    // The offset stays where the last turn left it.
    screen->Child("inFront")->SetActive(true);
    turn("side", -1);
    EXPECT_EQ(offset("side"), (Vec2{100, 0}));
}

TEST_F(LayoutTest, AListScrollsWithTheFinger) {
    Show(
        "<list name=\"Sv\" size=\"200 100\" spacing=\"5\" padding=\"3\"><image name=\"row\" copies=\"10\" "
        "size=\"180 40\"/></list>");
    EXPECT_EQ(screen->Find("Sv/content")->ChildCount(), 10);
    // Ten rows, nine gaps and the padding at both ends make 451, of which 100 are visible.
    EXPECT_FLOAT_EQ(Get<ScrollView>("Sv").MaxOffset().y, 10 * 40 + 9 * 5 + 2 * 3 - 100);
    Press("Sv");
    Move({0, 90});
    Release();
    // This measures the direct child of Sv, the content that holds the rows. The tolerance is wide
    // because the list need not follow the finger to the exact point.
    EXPECT_NEAR(ChildPositions("Sv")[0].y, -90, 20);
}

}  // namespace
