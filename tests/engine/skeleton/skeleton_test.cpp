/*
 * Checks how skeletal figures are loaded, animated and drawn. The SkeletonTest cases write tiny
 * figure files into a temporary folder, move the clips on by calling SkeletonView::StepAll with
 * chosen times, and read the outcome from a string of event names, from bone positions or from the
 * widths of recorded quads. The SkeletonContent cases load the game's own figures instead and
 * check the clips, events and ground position that the game relies on. Both groups share the
 * folder set by SkeletonData::Open and the log's running error count, so a test has to open its
 * folder before it loads a figure and compares error counts with an earlier one.
 */
#include "engine/skeleton/skeleton_view.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/draw/painter.h"
#include "engine/scene/world.h"
#include "engine/skeleton/skeleton_model.h"

namespace {

// The three drawings have the same height but different widths, so a test can tell from the width
// of a quad which drawing a slot shows. Their view boxes are centered on the origin.
constexpr const char* Parts = R"svg(<svg xmlns="http://www.w3.org/2000/svg">
  <symbol id="square" viewBox="-5 -5 10 10"><path d="M-5-5H5V5H-5z" fill="var(--main,#ff0000)"/></symbol>
  <symbol id="wide" viewBox="-10 -5 20 10"><path d="M-10-5H10V5H-10z" fill="#00ff00"/></symbol>
  <symbol id="long" viewBox="-20 -5 40 10"><path d="M-20-5H20V5H-20z" fill="#0000ff"/></symbol>
</svg>)svg";

// With a detail of 100, a bone at "100 0" lies one unit from its parent. The events of "strike"
// are deliberately out of order, and "end" has no time, which puts it at the end of the clip, at
// 0.6 s. The slots are drawn in the order of the file: body, weapon, hat. The hat has an empty
// drawing and adds no quad until an outfit fills it.
constexpr const char* Stickman = R"(<skeleton parts="shapes" detail="100">
  <bone name="root"><bone name="arm" at="100 0"><bone name="hand" at="100 0"/></bone></bone>
  <slot name="body" bone="root" drawing="square"><part name="other" drawing="long"/></slot>
  <slot name="weapon" bone="hand" drawing="wide"/>
  <slot name="hat" bone="root" drawing=""/>
  <clip name="strike" length="0.6">
    <pose at="0.4" ease="linear" arm="turn 90"/>
    <event at="0.5" name="after"/><event at="0.2" name="hit"/><event name="end"/>
  </clip>
  <clip name="walk" length="0.25"><event at="0" name="left"/><event at="0.1" name="right"/></clip>
  <clip name="show" length="1" stays="true"><pose at="0.5" body="show other tint #ffffff00"/></clip>
</skeleton>)";

// Records the vertices that a figure draws.
class RecordingPainter : public Painter {
public:
    // A hundredth of a unit per point fits the detail of 100 in the test figure and the factor of
    // 100 in Widths().
    RecordingPainter() { pointSize_ = 0.01f; }
    std::vector<Vertex> vertices;
    // Appends to what is already recorded, so the vertices of several calls stay in drawing order.
    // A painter that is used for two drawings would mix them, which is why DrawnWidths() makes a
    // new one each time.
    void DrawTriangles(const Texture&, std::span<const Vertex> drawn, std::span<const uint16_t>,
                       Blend) override {
        vertices.insert(vertices.end(), drawn.begin(), drawn.end());
    }
    // Clipping is ignored, so quads are recorded at their full size.
    void PushClip(const Matrix&, Rect) override {}
    void PopClip() override {}

    // Returns the widths of the quads in the order in which they are drawn, in the drawings' points.
    std::vector<int> Widths() const {
        std::vector<int> widths;
        // Relies on four vertices per quad, of which the first two span its width. The length of
        // that edge is right for a turned quad, too. The square has an edge of 0.1 units, and 0.1
        // * 100 gives 10. Rounding keeps a value such as 9.9999 from becoming 9.
        for (size_t i = 0; i < vertices.size(); i += 4) {
            const float x = vertices[i + 1].x - vertices[i].x, y = vertices[i + 1].y - vertices[i].y;
            widths.push_back(int(std::lround(std::hypot(x, y) * 100)));
        }
        return widths;
    }
};

class SkeletonTest : public testing::Test {
protected:
    SkeletonTest() {
        // Removes what an earlier run may have left behind if it ended before the destructor.
        std::filesystem::remove_all(folder);
        Files::MakeFolder(folder + "/parts");
        Files::Write(folder + "/parts/shapes.svg", Parts);
        WriteSkeleton("stickman", Stickman);
        SkeletonData::Open(folder, "");
        World::Reset();
    }
    ~SkeletonTest() override {
        // The figures go before their files do. Then the usual content folder is opened again,
        // because the opened folder outlives this fixture.
        World::Reset();
        std::filesystem::remove_all(folder);
        SkeletonData::Open("content/skeletons", "");
    }

    // Replaces an existing file of the same key, which lets a test load one key repeatedly with
    // different contents.
    void WriteSkeleton(const std::string& key, const std::string& text) {
        Files::Write(folder + "/" + key + ".xml", text);
    }

    SkeletonView* Make(std::string_view key = "stickman") {
        auto* view = World::SceneRoot()->AddChild("figure")->Add<SkeletonView>();
        // The data comes before any Play(), because a view without data finds no clip. The
        // handlers of all figures made here append to the same string, so it also shows the order
        // of events between figures. A test that needs to react to an event replaces onEvent
        // afterwards and keeps onClipEnd.
        view->SetData(SkeletonData::Load(key));
        view->onEvent = [this, view](int event) { events += view->Data()->EventName(event) + " "; };
        view->onClipEnd = [this](int) { events += "over "; };
        return view;
    }

    // Draws the figure as it is now, without moving its clip on.
    std::vector<int> DrawnWidths(SkeletonView* view) {
        RecordingPainter painter;
        view->Draw(painter);
        return painter.Widths();
    }

    // The process id keeps test processes that run at the same time out of each other's folders.
    const std::string folder =
        (std::filesystem::temp_directory_path() / "skeleton_test").string() + std::to_string(getpid());
    // Each event name is followed by a space, and the end of a clip adds "over ".
    std::string events;
};

TEST_F(SkeletonTest, EventsComeOnceAndInOrderWhateverTheFrameRate) {
    struct Case {
        float frame, speed;
    };
    // The clip lasts 0.6 s. At triple speed a frame of 0.016 s moves it by 0.048 s, so it ends in
    // the 13th frame. The frame of 5 s passes the whole clip at once and must still report each
    // event in order of time.
    for (const auto [frame, speed] : {Case{0.016f, 1}, Case{0.016f, 3}, Case{0.1f, 1}, Case{5, 1}}) {
        events.clear();
        SkeletonView* view = Make();
        view->timeScale = speed;
        view->Play("strike", false);
        // Goes on after the clip has ended, so an event that came twice would show up in the
        // string.
        for (float time = 0; time < 1; time += frame) SkeletonView::StepAll(frame, frame);
        EXPECT_EQ(events, "hit after end over ") << frame << " x " << speed;
        view->object->Destroy();
    }
}

TEST_F(SkeletonTest, ALongFrameReportsTheEventsOfEveryRoundOfALoop) {
    SkeletonView* view = Make();
    view->Play("walk", true);
    // A step without any time reports nothing, not even the event at 0. That one comes with the
    // first step that takes time.
    SkeletonView::StepAll(0, 0);
    EXPECT_EQ(events, "");
    // Rounds begin at 0, 0.25 and 0.5 s, which gives three times "left". "right" follows at 0.1,
    // 0.35 and 0.6 s, the last one exactly at the end of the step. A looping clip reports no
    // "over".
    SkeletonView::StepAll(0.6f, 0.6f);
    EXPECT_EQ(events, "left right left right left right ");
}

TEST_F(SkeletonTest, ClipsFollowGameTimeUnlessTheyUseRealTime) {
    SkeletonView *inGameTime = Make(), *inRealTime = Make(), *stopped = Make();
    const int hand = stopped->Data()->FindBone("hand");
    inRealTime->usesRealTime = true;
    stopped->timeScale = 0;
    for (SkeletonView* view : {inGameTime, inRealTime, stopped}) view->Play("strike", false);
    // The first argument is game time and the second is real time. The arm turns evenly by 90
    // degrees in 0.4 s, so after 0.1 s it stands at 22.5 degrees, or pi / 8, and after 0.3 s at
    // 67.5 degrees, or 3 * pi / 8.
    SkeletonView::StepAll(0.1f, 0.3f);
    // The clip turns the arm, one unit long, by 90 degrees within 0.4 s.
    EXPECT_NEAR(inGameTime->BonePosition(hand).y, std::sin(3.14159265f / 8), 0.001f);
    EXPECT_NEAR(inRealTime->BonePosition(hand).y, std::sin(3.14159265f * 3 / 8), 0.001f);
    EXPECT_NEAR(stopped->BonePosition(hand).y, 0, 0.001f);
}

TEST_F(SkeletonTest, AnEventHandlerMayStartTheClipAgain) {
    SkeletonView* view = Make();
    int hits = 0;
    view->onEvent = [&](int event) {
        events += view->Data()->EventName(event) + " ";
        // Only the first hit starts the clip again. Without the counter, each playback would end
        // at its hit.
        if (view->Data()->EventName(event) == "hit" && ++hits == 1) view->Play("strike", false);
    };
    view->Play("strike", false);
    // The step is longer than the clip, so "after" and "end" are already due when the handler
    // runs. The new playback doesn't use up the rest of this step either, or a second "hit" would
    // follow at once.
    SkeletonView::StepAll(2, 2);
    EXPECT_EQ(events, "hit ") << "the remaining events of the first playback are dropped";
    SkeletonView::StepAll(2, 2);
    EXPECT_EQ(events, "hit hit after end over ");
}

TEST_F(SkeletonTest, AnEventHandlerMayHideOrDestroyFigures) {
    SkeletonView *first = Make(), *second = Make(), *third = Make();
    for (SkeletonView* view : {first, second, third}) view->Play("strike", false);
    first->onEvent = [&](int) {
        events += "first ";
        // All of this happens while StepAll is still going through the figures. The other two must
        // not be stepped any more, and the first one must drop its own remaining events because it
        // has hidden itself.
        second->object->SetActive(false);
        third->object->Destroy();
        first->object->SetActive(false);
    };
    SkeletonView::StepAll(2, 2);
    EXPECT_EQ(events, "first ");
    // Lets a whole frame pass with one figure destroyed and two hidden, before the second one is
    // shown and played again.
    World::Step(0.016);
    second->object->SetActive(true);
    second->Play("strike", false);
    SkeletonView::StepAll(2, 2);
    EXPECT_EQ(events, "first hit after end over ");
}

TEST_F(SkeletonTest, BonesFollowTheirClipAndTheirParents) {
    SkeletonView* view = Make();
    view->object->SetPosition(Vec2{10, 0});
    const int hand = view->Data()->FindBone("hand");
    // The arm begins one unit from the root, and the hand one unit from there.
    EXPECT_NEAR(view->BonePosition(hand).x, 12, 0.001f);
    view->Play("strike", false);
    // The clip turns the arm by 90 degrees within 0.4 s, and back until it ends after 0.6 s.
    for (const auto& [step, degrees] : {std::pair{0.2f, 45.f}, {0.2f, 90.f}, {0.1f, 45.f}, {0.2f, 0.f}}) {
        // The steps add up to 0.2, 0.4, 0.5 and 0.7 s. At 0.5 s the arm is halfway back from 90
        // degrees. The last step goes beyond the clip's end at 0.6 s, and the arm is at rest
        // again.
        SkeletonView::StepAll(step, step);
        const float radians = degrees * 3.14159265f / 180;
        // The arm's own place stays at x = 11, as turning it moves only what is attached to it.
        // The hand circles around that point at a distance of one unit.
        EXPECT_NEAR(view->BonePosition(hand).x, 11 + std::cos(radians), 0.001f) << degrees;
        EXPECT_NEAR(view->BonePosition(hand).y, std::sin(radians), 0.001f) << degrees;
    }
}

TEST_F(SkeletonTest, SpritesOutfitsColorsAndClipsChangeWhatSlotsShow) {
    // The outfit takes everything from the stickman and changes two slots, so its slots match
    // those of the figure that wears it.
    WriteSkeleton(
        "outfit",
        R"(<skeleton base="stickman"><slot name="body" drawing=""/><slot name="hat" drawing="wide"/></skeleton>)");
    SkeletonView* view = Make();
    const int weapon = view->Data()->FindSlot("weapon");
    using Widths = std::vector<int>;  // The square drawing is 10 wide, the wide one 20 and the long one 40.
    EXPECT_EQ(DrawnWidths(view), (Widths{10, 20}));
    view->SetOutfit(SkeletonData::Load("outfit"));
    EXPECT_EQ(DrawnWidths(view), (Widths{20, 20})) << "the outfit hides the body and fills the hat";

    // A width that no drawing has shows that the quad comes from this sprite. The sprite takes
    // precedence in its slot while the outfit still fills the hat, and a null sprite gives the
    // slot its drawing back.
    auto sprite = std::make_shared<Sprite>();
    sprite->texture = std::make_shared<Texture>();
    sprite->size = {70, 10};
    view->SetSlotSprite(weapon, sprite);
    EXPECT_EQ(DrawnWidths(view), (Widths{70, 20}));
    view->SetSlotSprite(weapon, nullptr);
    view->SetOutfit(nullptr);
    EXPECT_EQ(DrawnWidths(view), (Widths{10, 20}));

    // The colors of slot and figure are multiplied and stored as bytes. Vertex 0 begins the body's
    // quad: 0.2 * 255 = 51. Vertex 4 begins the weapon's quad: 0.5 * 255 = 127.5, rounded to 128.
    view->SetSlotColor(weapon, {0.5f, 1, 1, 1});
    view->color = {1, 0.2f, 1, 1};
    RecordingPainter painter;
    view->Draw(painter);
    EXPECT_EQ(painter.vertices[0].g, 51) << "the body has the figure's color";
    EXPECT_EQ(painter.vertices[4].r, 128) << "the weapon also has the color of its slot";

    view->Play("show", false);
    // Just before the pose at 0.5 s the body still shows its square. A part is switched when its
    // pose is reached, not blended, so no width of 40 may appear yet.
    SkeletonView::StepAll(0.49f, 0.49f);
    EXPECT_EQ(DrawnWidths(view), (Widths{10, 20}));
    // The clip is over now, but it stays, so its last pose holds. The tint there has an alpha of
    // 0, and a slot that can't be seen draws no quad at all.
    SkeletonView::StepAll(1, 1);
    EXPECT_EQ(DrawnWidths(view), (Widths{20})) << "the body has faded out";
    view->ClearClip();
    EXPECT_EQ(DrawnWidths(view), (Widths{10, 20}));
}

TEST_F(SkeletonTest, AViewMayHaveNoFigure) {
    auto* view = World::SceneRoot()->AddChild("figure")->Add<SkeletonView>();
    // Without data there are no clips, slots or bones, so even index 0 is out of range. These
    // calls must do nothing, and the getters return -1 or zero.
    view->SetData(nullptr);
    view->Play("idle", true);
    view->SetSlotColor(0, {});
    view->SetSlotSprite(0, nullptr);
    view->SetOutfit(nullptr);
    SkeletonView::StepAll(1, 1);
    EXPECT_EQ(view->Clip(), -1);
    EXPECT_TRUE(DrawnWidths(view).empty());
    EXPECT_EQ(view->BonePosition(0), Vec2{});

    view->SetData(SkeletonData::Load("stickman"));
    // An unknown clip is no error for the caller. The figure stays in its rest pose and draws its
    // body and weapon.
    view->Play("no such clip", true);
    EXPECT_EQ(view->Clip(), -1);
    EXPECT_EQ(DrawnWidths(view).size(), 2u);
}

TEST_F(SkeletonTest, ADamagedFileNamesItsFaultAndPlace) {
    struct Case {
        const char *text, *error;
    };
    // Each text is only searched for in the message, so the rest of the wording may change. The
    // line is that of the faulty element, and a missing base is reported under its own file name.
    // A slot without a bone attribute looks for a bone of its own name, hence the complaint about
    // bone "a".
    const Case cases[] = {
        {"<skeleton>\n<bone name=\"a\">\n</skeleton>", "bad.xml, line 3: "},
        {"<figure/>", "bad.xml, line 1: no <skeleton> element"},
        {"<skeleton base=\"bad\"/>", "bad.xml, line 1: the figure is based on itself"},
        {"<skeleton base=\"missing\"/>", "missing.xml: can't be read"},
        {"<skeleton base=\"../stickman\"/>", "isn't a valid name"},
        {"<skeleton>\n<bones/></skeleton>", "line 2: unknown element <bones>"},
        {"<skeleton>\n<bone name=\"a\" at=\"1\"/></skeleton>", "line 2: at=\"1\" can't be read"},
        {"<skeleton>\n<bone name=\"a\" at=\"1 nan\"/></skeleton>", "line 2: at=\"1 nan\" can't be read"},
        {"<skeleton>\n<bone name=\"a\" angle=\"1\"/></skeleton>", "line 2: unknown attribute angle"},
        {"<skeleton>\n\n<slot name=\"a\"/></skeleton>", "line 3: no bone \"a\""},
        {"<skeleton base=\"stickman\">\n<clip name=\"a\"/></skeleton>", "line 2: a clip needs"},
        {"<skeleton base=\"stickman\">\n<clip name=\"a\" length=\"1\">\n<pose at=\"2\"/></clip></skeleton>",
         "line 3: \"at\" lies outside of the clip"},
        {"<skeleton base=\"stickman\">\n<clip name=\"a\" length=\"1\">\n<pose leg=\"turn "
         "5\"/></clip></skeleton>",
         "line 3: no bone \"leg\""},
        {"<skeleton base=\"stickman\">\n<clip name=\"a\" length=\"1\">\n<pose arm=\"bend "
         "5\"/></clip></skeleton>",
         "line 3: arm=\"bend 5\" isn't understood"},
        {"<skeleton base=\"stickman\">\n<clip name=\"a\" length=\"1\">\n<pose body=\"show "
         "x\"/></clip></skeleton>",
         "line 3: slot \"body\" has no part \"x\""},
    };
    for (const Case& wrong : cases) {
        // The same key is used for each case, so a failed load must not keep the next one from
        // reading the file again.
        WriteSkeleton("bad", wrong.text);
        std::string error;
        EXPECT_EQ(SkeletonData::Load("bad", &error), nullptr) << wrong.text;
        EXPECT_NE(error.find(wrong.error), std::string::npos) << error;
    }
    // The file still holds the last case. The callback counts only if it gets a null figure, and
    // it has to come by the end of the next frame.
    int callbacks = 0;
    SkeletonData::LoadAsync("bad", [&](SkeletonRef figure) { callbacks += figure == nullptr; });
    World::Step(0.016);
    EXPECT_EQ(callbacks, 1) << "the callback is called after a failure, too";
}

TEST_F(SkeletonTest, AMissingDrawingShowsAPlaceholder) {
    WriteSkeleton(
        "holey", R"(<skeleton parts="shapes"><bone name="a"/><slot name="a" drawing="nothing"/></skeleton>)");
    SkeletonView* view = Make("holey");
    // The count is taken after loading, so it covers only the drawing. Two drawings may add just
    // one error, or a missing drawing would fill the log frame by frame.
    const int errors = Log::ErrorCount();
    EXPECT_EQ(DrawnWidths(view).size(), 1u);
    EXPECT_EQ(DrawnWidths(view).size(), 1u);
    EXPECT_EQ(Log::ErrorCount(), errors + 1);
}

// Fighters wait for these events. Without one of them, a fighter may do no damage or stand still for ever.
TEST(SkeletonContent, FiguresHaveTheClipsAndEventsThatTheyNeed) {
    // An empty list of events demands only that the clip exists. Its events aren't compared then.
    struct RequiredClip {
        std::string clip;
        std::vector<std::string> events;  // In this order, the last one at the clip's end.
    };
    const std::vector<RequiredClip> fighter = {{"idle", {}},
                                               {"move", {}},
                                               {"attack", {"AttackDamage", "CheckAttackState"}},
                                               {"damage", {"CheckDamageState"}},
                                               {"die", {}},
                                               {"warp_in", {"CheckPInState"}},
                                               {"warp_out", {"CheckPOutState"}}};
    std::vector<RequiredClip> monster = fighter, hero = fighter;
    monster.push_back({"idle2", {}});
    for (const char* clip : {"rush", "ceremony", "rope"}) hero.push_back({clip, {}});
    const std::vector<RequiredClip> companion = {{"idle", {}}, {"move", {}}, {"attack", {}}};

    // Outfits are loaded here as figures of their own and need all clips of the hero, since they
    // can be played like him.
    std::vector<std::pair<std::string, std::vector<RequiredClip>>> figures = {
        {"hero", hero}, {"SleepJelly", {{"idle", {}}, {"wakeup", {}}}}};
    for (int i = 1; i <= 36; ++i) figures.emplace_back("mon/" + std::to_string(i), monster);
    for (int i = 1; i <= 8; ++i) figures.emplace_back("guardian/" + std::to_string(i), companion);
    for (int i = 1; i <= 28; ++i) figures.emplace_back("pet/" + std::to_string(i), companion);
    for (int i = 1; i <= 12; ++i) figures.emplace_back("outfit/" + std::to_string(i), hero);

    // The absolute path makes the test independent of the folder in which it is started.
    SkeletonData::Open(SOURCE_FOLDER "/content/skeletons", "");
    for (const auto& [key, requiredClips] : figures) {
        std::string error;
        const SkeletonRef figure = SkeletonData::Load(key, &error);
        ASSERT_TRUE(figure) << error;
        for (const RequiredClip& required : requiredClips) {
            const int index = figure->FindClip(required.clip);
            ASSERT_GE(index, 0) << key << " has no clip " << required.clip;
            const Clip& clip = figure->Get().clips[size_t(index)];
            std::vector<std::string> events;
            for (const Clip::Event& event : clip.events)
                events.push_back(figure->EventName(event.eventIndex));
            // The whole lists are compared, so an additional event is a failure just like a
            // missing or misplaced one.
            if (!required.events.empty()) {
                EXPECT_EQ(events, required.events) << key << " " << required.clip;
                EXPECT_FLOAT_EQ(clip.events.back().time, clip.duration) << key << " " << required.clip;
            }
        }
        // The index can't be -1 here: "attack" is among the clips required of a monster, and a
        // missing one has already ended the test.
        if (key.starts_with("mon/")) {
            EXPECT_GE(figure->Get().clips[size_t(figure->FindClip("attack"))].duration, 1)
                << key << " would strike too often";
        }
    }
    const SkeletonRef figure = SkeletonData::Load("hero");
    EXPECT_FLOAT_EQ(figure->Get().clips[size_t(figure->FindClip("attack"))].duration, 0.433f)
        << "the delay between the hero's attacks is calculated from this";
    const int weapon = figure->FindSlot("weapon");
    ASSERT_GE(weapon, 0);
    EXPECT_GE(figure->Get().FindPart(weapon, "weapon"), 0);
}

TEST(SkeletonContent, EveryFigureLoadsAndAllButTheHelicopterStandOnTheGround) {
    SkeletonData::Open(SOURCE_FOLDER "/content/skeletons", "");
    const int errors = Log::ErrorCount();
    for (const auto& file :
         std::filesystem::recursive_directory_iterator(SOURCE_FOLDER "/content/skeletons")) {
        if (file.path().extension() != ".xml") continue;
        // The key is the path below the content folder without its extension, so mon/1.xml becomes
        // "mon/1".
        const std::string key = std::filesystem::relative(file.path(), SOURCE_FOLDER "/content/skeletons")
                                    .replace_extension("")
                                    .string();
        const SkeletonRef figure = SkeletonData::Load(key);
        ASSERT_TRUE(figure) << key;
        // A figure without slots draws nothing and has no bounds to check.
        if (figure->Get().slots.empty()) continue;
        const Rect bounds = figure->Bounds();
        EXPECT_GT(bounds.height, 1) << key;
        // The helicopter is compared with its own lower edge, which exempts it from this check
        // alone. For the others, a figure 2 units high may begin up to 0.24 units above or below
        // 0.
        const float ground = key == "helicopter" ? bounds.y : 0;
        EXPECT_NEAR(bounds.y, ground, bounds.height * 0.12f) << key << " should stand on the ground";
    }
    EXPECT_EQ(Log::ErrorCount(), errors);
}

}  // namespace
