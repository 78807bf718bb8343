/*
 * Checks how scene and template files become objects, and how their attributes are tied to
 * components. Two components registered here stand at the receiving end: one writes down the
 * handler calls it gets, the other stores the parts it is given. The tests write or show markup,
 * then look at the objects, at those components and at the list of problems. Most mistakes in a
 * file are expected to leave a message and a usable screen, while a file that can't be parsed
 * gives no object.
 */
#include <algorithm>

#include "engine/draw/sprite.h"
#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "tests/engine/ui/canvas_fixture.h"

namespace {

// Records the calls of its handlers. Binds handlers, values and an event, as the game's components do.
class CallRecorder : public Component {
public:
    // The names given here are the ones markup uses, in click="Tab(7)" or after "set." as in
    // set.size="80". The parameter type of a handler decides how the text in its brackets is read:
    // a number for Tab, the whole text for Name, two numbers for Move.
    void Bind(Binder& bind) override {
        bind.On("Press", this, &CallRecorder::Press);
        bind.On("Tab", this, &CallRecorder::Tab);
        bind.On("Name", this, &CallRecorder::Name);
        bind.On("Move", this, &CallRecorder::Move);
        bind.Value("size", size);
        bind.Value("sizes", sizes);
        bind.Event("move", onMove);
    }
    // Each handler adds a word with a space after it, so one string shows which calls came, with
    // what values and in what order.
    void Press() { calls += "press "; }
    void Tab(int number) { calls += "tab" + std::to_string(number) + " "; }
    void Name(const std::string& name) { calls += name + " "; }
    void Move(Vec2 offset) {
        calls += std::to_string(int(offset.x)) + "/" + std::to_string(int(offset.y)) + " ";
    }

    std::string calls;
    // Stays at this value unless the file has a set.size that can be read.
    float size = 100;
    std::vector<int> sizes;
    // Filled from set.move, which names a handler just as click does. It stays empty if the file
    // doesn't set it.
    std::function<void(Vec2)> onMove;
};

// Asks for parts that exist, one that is missing and one of the wrong kind, so that one Bind shows
// each outcome. A part that isn't found leaves its pointer null and adds a problem.
class Finder : public Component {
public:
    void Bind(Binder& bind) override {
        // The number in brackets counts children from 0, so [1] is the second row.
        bind.Part("rows/[1]/label", second);
        bind.Part("missing/label", missing);
        bind.Part("rows", wrongKind);
        bind.Part("template", chosen);
        // Gathers a Label from each row, where Part would look for one on "rows" itself.
        bind.Parts("rows", labels);
    }
    Label *second = nullptr, *missing = nullptr, *wrongKind = nullptr;
    Object* chosen = nullptr;  // The part that the file names by set.template.
    std::vector<Label*> labels;
};

REGISTER_COMPONENT(CallRecorder)
REGISTER_COMPONENT(Finder)

class ScreenFileTest : public CanvasFixture {
protected:
    // Joins the messages, one to a line and in the order they were reported, so that a test can
    // search them or compare them whole.
    static std::string Problems() {
        std::string all;
        for (const auto& problem : ScreenFile::Problems()) all += problem + "\n";
        return all;
    }
};

TEST_F(ScreenFileTest, ReportsWhatItCantRead) {
    const struct {
        const char *element, *problem;
        // False where the message isn't expected to begin with the line of the element in
        // test.xml.
        bool hasLine = true;
    } cases[] = {
        {"<imag/>", "unknown element <imag>"},
        {"<image colour=\"#fff\"/>", "<image> has no attribute colour"},
        {"<image color=\"red\"/>", "color=\"red\" can't be read"},
        {"<image size=\"10\"/>", "size=\"10\" can't be read"},
        {"<image anchor=\"up\"/>", "anchor=\"up\" can't be read"},
        {"<image click=\"Press\"/>", "<image> has no attribute click"},
        {"<text at=\"0 0\" text=\"a\"/>", "<text> needs a size"},
        {"<button use=\"Gone\"/>", "no template Gone"},
        {"<object component=\"Nobody\"/>", "no component Nobody"},
        {"<object copies=\"many\"/>", "copies=\"many\" isn't a number up to 1000"},
        {"<include file=\"gone\"/>", "gone.xml: there is no such file", false},
        {"<include file=\"test\"/>", "scene test includes itself"},
        {"<button name=\"b\" click=\"Gone(1)\"/>", "test/b: no handler Gone"},
        {"<button name=\"b\" click=\"(1\"/>", "test/b: \"(1\" isn't a handler"},
        {"<object name=\"o\" component=\"CallRecorder\" set.weight=\"1\"/>",
         "test/o: no component reads set.weight"},
        {"<object name=\"o\" component=\"CallRecorder\" set.size=\"big\"/>", "set.size=\"big\" can't be read",
         false},
    };
    for (const auto& c : cases) {
        // Starts afresh for each case. The check that the messages begin with "test.xml:2: " would
        // otherwise meet those of the case before.
        SetUp();
        EXPECT_TRUE(Show(c.element)) << "the screen is shown all the same";
        EXPECT_NE(Problems().find(c.problem), std::string::npos) << c.element << ": " << Problems();
        EXPECT_TRUE(!c.hasLine || Problems().starts_with("test.xml:2: ")) << Problems();
    }
}

TEST_F(ScreenFileTest, ADamagedFileIsAnErrorWithItsLine) {
    Write("scenes/broken.xml", "<canvas>\n<image>\n</canvas>\n");
    EXPECT_EQ(ScreenFile::Load("broken", World::SceneRoot()), nullptr);
    EXPECT_EQ(Problems().find("broken.xml:3: "), 0u) << Problems();
    EXPECT_EQ(ScreenFile::Load("../templates/x", World::SceneRoot()), nullptr);
    EXPECT_EQ(ScreenFile::Load("nowhere", World::SceneRoot()), nullptr);

    // A file that includes a broken one is built without it.
    Write("scenes/whole.xml", "<canvas><include file=\"broken\"/><image name=\"a\"/></canvas>");
    Object* whole = ScreenFile::Load("whole", World::SceneRoot());
    ASSERT_TRUE(whole);
    EXPECT_TRUE(whole->Child("a"));
}

TEST_F(ScreenFileTest, PartsOfATemplateAreChangedByName) {
    Write("templates/kit.xml",
          "<templates><template name=\"Base\"><button size=\"100 50\" press=\"1\">"
          "<image name=\"icon\" size=\"20 20\"/><text name=\"label\" font=\"30\" "
          "text=\"base\"/></button></template>"
          "<template name=\"Wide\"><button use=\"Base\" size=\"200 50\"/></template>"
          "<template name=\"Ring\"><object use=\"Ring\"/></template></templates>");
    // A child whose name the template already has changes that child, and an unknown name adds
    // one. So "icon" is altered and "more" is appended.
    Show(
        "<button name=\"a\" use=\"Wide\" text=\"short\"><image name=\"icon\" active=\"false\"/><image "
        "name=\"more\" size=\"1 1\"/></button>"
        "<object name=\"b\" use=\"Base\"><text name=\"label\" text=\"long\"/></object>"
        "<object use=\"Ring\"/>");
    const Object* a = screen->Child("a");
    // The chain is Base, then Wide, then the button, and the later size wins: 200 by 50 replaces
    // 100 by 50.
    EXPECT_EQ(a->LocalRect().Size(), (Vec2{200, 50}));
    // These are icon and label from Base, then "more" at index 2.
    EXPECT_EQ(a->ChildCount(), 3);
    EXPECT_EQ(a->Child(2)->Name(), "more");
    EXPECT_FALSE(a->Child("icon")->IsActiveSelf());
    // The element that switched the icon off gave no size, so the template's 20 remains.
    EXPECT_EQ(a->Child("icon")->LocalRect().width, 20);
    // The text attribute stands on the button but ends up in its label, and the font size of 30
    // from Base is kept.
    EXPECT_EQ(Get<Label>("a/label").Text(), "short");
    EXPECT_EQ(Get<Label>("a/label").style.size, 30);
    EXPECT_EQ(Get<Label>("b/label").Text(), "long");
    // A template that uses itself has to be stopped and reported, or building it would never end.
    EXPECT_NE(Problems().find("template Ring uses itself"), std::string::npos);

    Object* made = ScreenFile::MakeFromTemplate("Wide", screen);
    ASSERT_TRUE(made);
    EXPECT_TRUE(made->IsActive());
    // An object made from code is named after its template and is active at once.
    EXPECT_EQ(made->Name(), "Wide");
    EXPECT_EQ(ScreenFile::MakeFromTemplate("Gone", screen), nullptr);
}

TEST_F(ScreenFileTest, CopiesAreNumbered) {
    Show(
        "<object name=\"tabSkill\" copies=\"3\" component=\"CallRecorder\" at=\"10 0\" step=\"20 5\" "
        "size=\"9 9\">"
        "<button name=\"b\" size=\"9 9\" click=\"Tab({n+1})\"/></object>"
        "<object name=\"row{n}\" copies=\"2\"><object name=\"cell{n}\" copies=\"2\"/></object>");
    ASSERT_TRUE(screen->Child("tabSkill (2)"));
    // The first copy keeps the plain name, so "(2)" is the third. It lies two steps from the
    // start: 10 + 2 * 20 = 50 and 0 + 2 * 5 = 10.
    EXPECT_EQ(screen->Child("tabSkill (2)")->AnchoredPosition(), (Vec2{50, 10}));
    EXPECT_TRUE(screen->Find("row1/cell1"));
    Tap("tabSkill (2)/b");
    // In the third copy n is 2, so {n+1} gives 3. The call goes to the recorder of that same copy.
    EXPECT_EQ(Get<CallRecorder>("tabSkill (2)").calls, "tab3 ");
    EXPECT_EQ(Get<CallRecorder>("tabSkill").calls, "");
}

TEST_F(ScreenFileTest, HandlersGetTheirValue) {
    Show(
        "<object name=\"near\" component=\"CallRecorder\">"
        "  <button name=\"b0\" click=\"Press\"/><button name=\"b1\" click=\"Tab(7)\"/>"
        "  <button name=\"b2\" click=\"Name(some text)\"/><button name=\"b3\" click=\"Move(1 -2)\"/>"
        "  <button name=\"b4\" click=\"Tab(1); CallRecorder.Press\"/>"
        "  <toggle name=\"t\" change=\"Tab\"/><input name=\"i\" submit=\"Name\"/></object>"
        "<button name=\"far\" click=\"CallRecorder.Tab(9)\"/>"
        "<object name=\"pad\" component=\"CallRecorder\" set.move=\"Move\" set.size=\"80\" set.sizes=\"1, "
        "2,3\"/>");
    ASSERT_EQ(Problems(), "") << "the far button, too, finds a component with its handler";
    auto& recorder = Get<CallRecorder>("near");
    // The callbacks are run directly, without touches, so the buttons need no size.
    for (const char* name : {"b0", "b1", "b2", "b3", "b4"})
        Get<Button>(std::string("near/") + name).onClick();
    Get<Toggle>("near/t").Set(true);
    Get<TextField>("near/i").onSubmit("typed");
    // The fifth button runs two handlers, split at the semicolon. The toggle passes its new state,
    // and true arrives at the int parameter as 1.
    EXPECT_EQ(recorder.calls, "press tab7 some text 1/-2 tab1 press tab1 typed ");

    auto& pad = Get<CallRecorder>("pad");
    // On "pad" set.move names the object's own Move, so raising the event comes back to the same
    // recorder.
    pad.onMove({3, 4});
    EXPECT_EQ(pad.calls, "3/4 ");
    EXPECT_EQ(pad.size, 80);
    EXPECT_EQ(pad.sizes, (std::vector<int>{1, 2, 3}));

    // A destroyed component gets no more calls.
    const auto late = Get<Button>("near/b0").onClick;
    screen->Child("near")->Destroy();
    Step();
    late();
}

TEST_F(ScreenFileTest, TheBinderFindsPartsAndTellsWhatIsMissing) {
    Show(
        "<object name=\"Base\" active=\"false\" component=\"Finder\" set.template=\"kept/row\">"
        "<object name=\"rows\"><object copies=\"2\" name=\"row\"><text name=\"label\" "
        "text=\"{n}\"/></object></object></object>"
        "<object name=\"kept\"><object name=\"row\"/></object>");
    auto& finder = Get<Finder>("Base");
    ASSERT_TRUE(finder.second);
    // Copies are numbered from 0, so the rows read "0" and "1".
    EXPECT_EQ(finder.second->Text(), "1");
    EXPECT_EQ(finder.labels.size(), 2u);
    // The value of set.template is a path here. It leads to an object outside the one that holds
    // the Finder.
    EXPECT_EQ(finder.chosen, screen->Find("kept/row"));
    EXPECT_FALSE(finder.missing);
    EXPECT_FALSE(finder.wrongKind);
    // The inactive object is bound too, and its problems come in the order in which Bind asks for
    // the parts.
    EXPECT_EQ(Problems(),
              "test.xml: test/Base/missing/label: no such child\n"
              "test.xml: test/Base/rows: lacks the component that is needed\n");
}

TEST_F(ScreenFileTest, ATemplateCanBeAPart) {
    Show(
        "<template name=\"Row\"><object component=\"CallRecorder\" set.move=\"Move\"/></template>"
        "<object name=\"list\" component=\"Finder CallRecorder\" set.template=\"Row\" "
        "set.move=\"CallRecorder.Move\"/>");
    const auto& finder = Get<Finder>("list");
    ASSERT_TRUE(finder.chosen);
    // Here set.template names a template instead of an object. The Finder gets an object made from
    // it, inactive but with its own handlers already bound.
    EXPECT_FALSE(finder.chosen->IsActive());
    EXPECT_TRUE(finder.chosen->Get<CallRecorder>()->onMove);
    EXPECT_TRUE(Get<CallRecorder>("list").onMove);
}

TEST_F(ScreenFileTest, ACopyIsBoundToItself) {
    Show(
        "<object name=\"row\" component=\"CallRecorder\" at=\"0 -200\" size=\"100 100\"><button name=\"b\" "
        "size=\"90 90\" click=\"Tab(1)\"/></object>");
    Object* row = screen->Child("row");
    row->SetAnchoredPosition({0, 200});
    Object* copy = row->Copy(screen);
    copy->Rename("copy");
    // The two rows are 300 apart and 100 wide, so the tap can't hit the original.
    copy->SetAnchoredPosition({300, 200});
    Step();
    Tap("copy/b");
    // If copying kept the old binding, this call would land in the original row.
    EXPECT_EQ(copy->Get<CallRecorder>()->calls, "tab1 ");
    EXPECT_EQ(row->Get<CallRecorder>()->calls, "");
}

TEST_F(ScreenFileTest, AChangeOfLanguageChangesOnlyTextsWithAKey) {
    // Static, so that the lambda below can use it without a capture and see the later change.
    static std::string language = "EN ";
    Label::translate = [](const std::string& key) { return language + key; };
    Show("<text name=\"a\" key=\"all_ok\"/><text name=\"b\" text=\"all_ok\"/>");
    EXPECT_EQ(Get<Label>("a").Text(), "EN all_ok");
    language = "KO ";
    Label::RefreshAll();
    EXPECT_EQ(Get<Label>("a").Text(), "KO all_ok");
    EXPECT_EQ(Get<Label>("b").Text(), "all_ok");
    // Text set from code replaces the key as well, so the next refresh leaves it alone.
    Get<Label>("a").SetText("7");
    Label::RefreshAll();
    EXPECT_EQ(Get<Label>("a").Text(), "7");
    // The translator is shared by all labels and would otherwise stay in place for later tests.
    Label::translate = nullptr;
}

}  // namespace
