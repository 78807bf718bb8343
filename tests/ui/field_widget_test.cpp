/*
 * Drives battle and menu widgets frame by frame and checks what a player would see or a handler
 * would receive. Many tests write a small scene text to a temporary folder, load it under the
 * fixture's canvas and look up its objects; others make finished widgets or build objects in the
 * world. The expectations rest on exact times and distances, so the order of input and Step calls
 * matters: a touch needs a Step before its effect is checked.
 */
#include "battle/hud/hp_bar.h"
#include "battle/hud/talk_box.h"
#include "battle/hud/trace_target.h"
#include "data/records/stages.h"
#include "engine/base/files.h"
#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/ui/binder.h"
#include "engine/ui/scroll_view.h"
#include "tests/ui/ui_fixture.h"
#include "ui/kit/effects/auto_destroy_particle.h"
#include "ui/kit/effects/path_follower.h"
#include "ui/kit/effects/touch_viewer.h"
#include "ui/kit/effects/trace_ui.h"
#include "ui/kit/extra/check_toggle.h"
#include "ui/kit/extra/object_drag.h"
#include "ui/kit/extra/tab_arrows.h"
#include "ui/kit/extra/trace_object.h"
#include "ui/kit/extra/unmirrored.h"
#include "ui/kit/widgets/virtual_pad_area.h"

namespace {

// Keeps what a joystick reports.
class Walker : public Component {
public:
    // The scene texts call these handlers by name, such as Walker.Go. Go has to carry a Vec2,
    // because std::get throws when the value holds another type; the other two only count calls.
    void Bind(Binder& bind) override {
        bind.On("Go", [this](const HandlerValue& value) { directions.push_back(std::get<Vec2>(value)); });
        bind.On("Drag", [this](const HandlerValue&) { ++drags; });
        bind.On("End", [this](const HandlerValue&) { ++ends; });
    }
    std::vector<Vec2> directions;
    int drags = 0, ends = 0;
};
REGISTER_COMPONENT(Walker)

class FieldWidgetTest : public UiFixture {
protected:
    // Each call overwrites the same test.xml, wraps the elements in one stretched root and returns
    // that root, so callers look up their objects below it. The folder has to be set before Load,
    // which gets only the scene's bare name.
    Object* Build(const std::string& elements) {
        const std::string folder = testing::TempDir() + "field_widgets";
        Files::MakeFolder(folder + "/scenes");
        Files::Write(folder + "/scenes/test.xml", "<object anchor=\"stretch\">" + elements + "</object>");
        Files::MakeFolder(folder + "/templates");
        ScreenFile::SetFolder(folder);
        return ScreenFile::Load("test", canvas);
    }
};

TEST_F(FieldWidgetTest, AJoystickTellsADirection) {
    Object* screen = Build(
        "<image touch=\"true\" name=\"pad\" anchor=\"stretch\" component=\"VirtualPadArea Walker\" "
        "set.move=\"Walker.Go\" set.moving=\"Walker.Drag\" "
        "set.stop=\"Walker.End\"><image name=\"base\" size=\"9 9\" active=\"false\"/>"
        "<image name=\"stick\" size=\"9 9\" active=\"false\"/></image>");
    auto* walker = screen->Child("pad")->Get<Walker>();
    const Object* stick = screen->Find("pad/stick");
    Step();
    const Vec2 touchStart{300, 200};
    Input::PressTouch(touchStart);
    // A resting finger shows no stick and reports nothing; the drag begins only with a move.
    Step(0.1);
    EXPECT_FALSE(stick->IsActive());
    EXPECT_TRUE(walker->directions.empty());
    Input::MoveTouch(touchStart + Vec2{200, 0});
    Step(0.1);
    EXPECT_TRUE(stick->IsActive());
    EXPECT_FLOAT_EQ(stick->WorldRect().Center().x, touchStart.x + 82);  // The stick moves no further.
    // Directions keep coming while the finger is held: one move followed by 0.1 s gives at least
    // five. Their length is 1 even though the finger is 200 away.
    EXPECT_GE(walker->directions.size(), 5u);
    EXPECT_EQ(walker->directions.back(), (Vec2{1, 0}));
    Input::MoveTouch(touchStart + Vec2{0, 40});
    Step();
    EXPECT_FLOAT_EQ(stick->WorldRect().Center().y, touchStart.y + 40);
    // Back at the start the drag goes on and reports a zero direction, so a figure can stop
    // without the finger being lifted.
    Input::MoveTouch(touchStart);
    Step();
    EXPECT_EQ(walker->directions.back(), Vec2{});
    Input::ReleaseTouch();
    Step();
    const size_t count = walker->directions.size();
    Step(0.1);
    EXPECT_EQ(walker->directions.size(), count);
    EXPECT_FALSE(stick->IsActive());
    // One for each MoveTouch so far, to (500, 200), (300, 240) and (300, 200); the frames held
    // between them add none.
    EXPECT_EQ(walker->drags, 3);
    EXPECT_EQ(walker->ends, 1);

    Input::PressTouch(touchStart);
    Step();
    Input::MoveTouch(touchStart + Vec2{50, 0});
    Step();
    screen->SetActive(false);  // Hiding the joystick ends the drag.
    EXPECT_EQ(walker->ends, 2);
}

TEST_F(FieldWidgetTest, ADragEndsWhenTheJoystickIsHidden) {
    Object* screen = Build(
        "<image touch=\"true\" name=\"pad\" anchor=\"stretch\" component=\"VirtualPad Walker\" "
        "set.move=\"Walker.Go\"><image name=\"base\" size=\"9 9\" active=\"false\"/>"
        "<image name=\"stick\" size=\"9 9\" active=\"false\"/></image>");
    Object* pad = screen->Child("pad");
    auto* walker = screen->Child("pad")->Get<Walker>();
    Step();
    Input::PressTouch({300, 200});
    Step();
    Input::MoveTouch({400, 200});
    Step();
    EXPECT_FALSE(walker->directions.empty());
    pad->SetActive(false);
    Step();
    // Drops the reports of the drag itself, so that whatever is found later came after the hiding.
    walker->directions.clear();
    Input::MoveTouch({450, 200});
    Step(0.1);
    EXPECT_TRUE(walker->directions.empty());
    EXPECT_FALSE(screen->Find("pad/stick")->IsActive());
    pad->SetActive(true);  // The finger that is still down moves nothing any more.
    Step(0.1);
    EXPECT_TRUE(walker->directions.empty());
}

TEST_F(FieldWidgetTest, BarsFollowTheirFighterForAMoment) {
    World::SceneRoot()->AddChild("camera")->Add<Camera>();
    Object* fighter = World::SceneRoot()->AddChild("fighter");
    fighter->SetPosition(Vec3(1, 1));
    auto& bar = Make<HpBar>("FighterBar");
    auto* follower = bar.object->Get<TraceTarget>();
    follower->SetTarget(fighter, 2);
    const auto position = [&] { return bar.object->Position().XY(); };
    bar.Show(0);
    EXPECT_FLOAT_EQ(bar.object->Get<Slider>()->Value(), 0.06f);  // An empty bar stays visible.
    // Show places the bar at once, without a step: the fighter at (1, 1) plus a height of 2 gives
    // the world point (1, 3).
    EXPECT_EQ(position(), Canvas::FromWorld({1, 3}, canvas));
    Step(0.4);
    bar.Show(0.5);
    EXPECT_FLOAT_EQ(bar.object->Get<Slider>()->Value(), 0.5f);
    fighter->SetPosition(Vec3(2, 1));
    // This ends 0.8 s after the first Show but 0.4 s after the second, and each Show starts the
    // time anew. The next 0.25 s make it 0.65 s, which is too long.
    Step(0.4);
    EXPECT_TRUE(bar.IsOn());
    EXPECT_EQ(position(), Canvas::FromWorld({2, 3}, canvas));
    Step(0.25);
    EXPECT_FALSE(bar.IsOn());
    follower->SetHeight(1000);
    bar.Show(1);
    EXPECT_GT(bar.object->WorldPosition().y, Screen::Size().y);  // It may leave the screen.
    const Vec2 last = position();
    // With its target gone, the follower has to leave the bar at its last place and not read the
    // destroyed object.
    fighter->Destroy();
    Step();
    EXPECT_EQ(position(), last);
}

TEST_F(FieldWidgetTest, SpeechLastsAsLongAsItsLastSentence) {
    auto& speech = Make<TalkBox>("TalkBoxUi");
    Object* speaker = canvas->AddChild("speaker");
    speaker->SetAnchoredPosition({100, 50});
    speech.object->Get<TraceUi>()->SetTarget(speaker, 40);
    speech.Say("long", 5);
    Step(1);
    EXPECT_EQ(speech.object->AnchoredPosition(), (Vec2{100, 90}));
    speech.Say("short", 2);
    // The second sentence replaces the first along with its time: 1.9 of its 2 s are over here and
    // 2.1 s after the next step, well before the first one's 5 s would have run out.
    Step(1.9);
    EXPECT_TRUE(speech.IsOn());
    EXPECT_EQ(speech.object->Child("text")->Get<Label>()->Text(), "short");
    Step(0.2);
    EXPECT_FALSE(speech.IsOn());
}

TEST_F(FieldWidgetTest, OnlyANewTouchShowsSparks) {
    TouchViewer::Init();
    TouchViewer::Init();
    EXPECT_EQ(World::PersistentRoot()->GetAll<TouchViewer>().size(), 1u);
    const Object* viewer = TouchViewer::Current()->object;
    const auto playing = [&] {
        int count = 0;
        for (int i = 0; i < viewer->ChildCount(); ++i) count += viewer->Child(i)->IsActiveSelf();
        return count;
    };
    Step();
    Input::PressTouch({700, 300});
    Step();
    EXPECT_EQ(playing(), 1);
    EXPECT_EQ(viewer->Child(0)->WorldPosition().XY(), (Vec2{700, 300}));
    Input::MoveTouch({800, 300});
    Step();
    Input::ReleaseTouch();
    Step();
    EXPECT_EQ(playing(), 1);
    for (int i = 0; i < 8; ++i) TouchViewer::Current()->PlayAt({1, 1});  // There are fewer effects than that.
    EXPECT_EQ(playing(), viewer->ChildCount());
    Step(2);
    EXPECT_EQ(playing(), 0);
}

TEST_F(FieldWidgetTest, AnEffectThatIsShownAgainPlaysToItsEnd) {
    Object* effect = Build(
                         "<object name=\"effect\" component=\"AutoDestroyParticle\" "
                         "set.lingers=\"1\"/>")
                         ->Child("effect");
    Step(0.7);
    effect->SetActive(false);
    effect->SetActive(true);
    // That makes 1.4 s in all but only 0.7 s since it was shown again, so its 1 s must have
    // started afresh. Another 0.4 s make 1.1 s and switch it off.
    Step(0.7);
    EXPECT_TRUE(effect->IsActiveSelf());
    Step(0.4);
    EXPECT_FALSE(effect->IsActiveSelf());
}

TEST_F(FieldWidgetTest, AnEffectFollowsItsPath) {
    Object* screen = Build(
        "<object name=\"path\"><object name=\"a\" at=\"0 0\" size=\"1 1\"/><object name=\"b\" at=\"100 0\" "
        "size=\"1 1\"/><object name=\"c\" at=\"100 100\" size=\"1 1\"/><object name=\"d\" at=\"0 100\" "
        "size=\"1 1\"/></object><object name=\"spark\" size=\"1 1\" component=\"PathFollower\" "
        "set.corners=\"path\" set.seconds=\"2\"/>");
    const auto frozen = Time::Freeze();  // The effect moves even while game time is stopped.
    const Object* spark = screen->Child("spark");
    const Vec2 start = screen->Find("path/a")->WorldPosition().XY();
    // The four sides of 100 form a closed loop of 400, covered in 2 s, so the spark moves 200 a
    // second. The waits add up: 0.25 s is 50 along the first side, 0.75 s is 150 and thus (100,
    // 50), 1.75 s is 350 and on the way back from d to a, and 2.25 s is 450, which is 50 into the
    // second round.
    const struct {
        double wait;
        Vec2 position;
    } cases[] = {{0.25, {50, 0}}, {0.5, {100, 50}}, {1, {0, 50}}, {0.5, {50, 0}}};
    for (const auto& testCase : cases) {
        Step(testCase.wait);
        const Vec2 position = spark->WorldPosition().XY() - start;
        EXPECT_NEAR(position.x, testCase.position.x, 5);
        EXPECT_NEAR(position.y, testCase.position.y, 5);
    }
}

TEST_F(FieldWidgetTest, TabArrowsShowWhereThereIsMore) {
    Object* screen = Build(
        "<object name=\"tabs\" component=\"TabArrows\" set.tabs=\"tabs/bar\" "
        "set.leftArrow=\"tabs/left\" set.rightArrow=\"tabs/right\"><scroll name=\"bar\" size=\"100 50\" "
        "direction=\"horizontal\" change=\"Scrolled\"><object name=\"content\" size=\"300 "
        "50\"/></scroll>"
        "<object name=\"left\"/><object name=\"right\"/></object>");
    auto* tabs = screen->Child("tabs")->Get<TabArrows>();
    auto* bar = screen->Find("tabs/bar")->Get<ScrollView>();
    const auto arrows = [&] {
        return std::string(screen->Find("tabs/left")->IsActiveSelf() ? "<" : "") +
               (screen->Find("tabs/right")->IsActiveSelf() ? ">" : "");
    };
    Step();
    tabs->EnableScrolling();
    EXPECT_EQ(arrows(), ">");
    // Content of 300 in a view of 100 scrolls from 0 to 200, so 100 is in the middle and 200 is
    // the right end. The arrows change within SetOffset, with no step in between.
    bar->SetOffset({100, 0});
    EXPECT_EQ(arrows(), "<>");
    bar->SetOffset({200, 0});
    EXPECT_EQ(arrows(), "<");
    bar->SetOffset({0, 0});  // A jump from one end to the other.
    EXPECT_EQ(arrows(), ">");
    tabs->DisableScrolling();
    EXPECT_EQ(arrows(), "");
}

TEST_F(FieldWidgetTest, ATogglesColorsFollowItsState) {
    Object* screen = Build(
        "<toggle name=\"tgl\" size=\"50 50\" component=\"CheckToggle\"><image name=\"image\"/>"
        "<text name=\"label\"/></toggle>");
    const auto* image = screen->Find("tgl/image")->Get<Image>();
    screen->Child("tgl")->Get<Toggle>()->Set(true);
    Step();
    EXPECT_EQ(image->color, Color::White());
    screen->Child("tgl")->Get<Toggle>()->Set(false);
    EXPECT_EQ(image->color, Color::Bytes(166, 166, 166, 178));
    EXPECT_EQ(screen->Find("tgl/label")->Get<Label>()->color, Color::Black());

    // The picture of this other kind is always black.
    screen = Build("<toggle size=\"50 50\" component=\"CheckToggleImage\"><image name=\"image\"/></toggle>");
    Step();
    EXPECT_EQ(screen->Child(0)->Child("image")->Get<Image>()->color, Color::Black());
}

TEST_F(FieldWidgetTest, AFollowerIsAtItsTargetAtOnceOrApproachesIt) {
    Object* target = World::SceneRoot()->AddChild("target");
    auto* rigid = World::SceneRoot()->AddChild("a")->Add<TraceObject>();
    auto* smooth = World::SceneRoot()->AddChild("b")->Add<TraceObject>();
    rigid->heightAbove = 2;
    smooth->fractionPerFrame = 0.125f;
    target->SetPosition(Vec3(8, 0));
    rigid->SetTarget(target);
    smooth->SetTarget(target);
    // In this one frame the smooth follower covers an eighth of the 8 units to its target and
    // reaches x = 1, while the rigid one is already there, 2 higher.
    Step();
    EXPECT_EQ(rigid->object->WorldPosition(), Vec3(8, 2));
    EXPECT_FLOAT_EQ(smooth->object->WorldPosition().x, 1);
}

TEST_F(FieldWidgetTest, ANameStaysReadableAboveAMirroredFigure) {
    Object* figure = World::SceneRoot()->AddChild("figure");
    Object* name = figure->AddChild("name");
    name->Add<Unmirrored>();
    for (const float scaleX : {-2.f, 2.f, 0.f}) {
        figure->SetScale({scaleX, 1});
        name->SetActive(false);
        // Showing the name again makes Unmirrored look at the figure's new scale.
        name->SetActive(true);
        // Only the sign is countered, not the size: -2 gives -1, and the two multiply to 2, so the
        // text reads the right way round. A scale of 0 counts as mirrored and gives -1.
        EXPECT_EQ(name->Scale(), (Vec2{scaleX > 0 ? 1.f : -1.f, 1})) << scaleX;
    }
}

TEST_F(FieldWidgetTest, AnObjectIsDraggedOnlyInsideItsArea) {
    Object* cameraObject = World::SceneRoot()->AddChild("camera");
    cameraObject->SetPosition(Vec3(-1.5f, 16));
    const auto* camera = cameraObject->Add<Camera>();
    Object* parent = Build("<object name=\"thing\" component=\"ObjectDrag\" set.body=\"thing\"/>");
    // The screen was loaded under the canvas, but the thing is dragged in the world, so it moves
    // there before its world position is set.
    parent->SetParent(World::SceneRoot());
    Object* thing = parent->Child("thing");
    auto* drag = thing->Get<ObjectDrag>();
    thing->SetWorldPosition(Vec3(0, 16));
    const auto finger = [&](Vec2 world) { return camera->ToScreen(Vec3(world)); };

    Input::PressTouch(finger({-3, 16}));  // Beside the thing.
    Step();
    Input::MoveTouch(finger({-2, 16}));
    Step();
    Input::ReleaseTouch();
    Step();
    EXPECT_EQ(thing->WorldPosition(), Vec3(0, 16));

    Input::PressTouch(finger({0.5f, 16}));
    Step();
    for (int i = 0; i < 30; ++i) {  // To a point far beyond the area's upper right corner.
        Input::MoveTouch(finger({0.5f + 0.2f * float(i), 20}));
        Step();
        // The press had a step of its own, so i = 17 is the 18th step after it, which is 0.3 s at
        // 60 steps a second.
        EXPECT_EQ(drag->isCarried, i >= 17) << i;  // After 0.3 s it is no tap any more.
    }
    EXPECT_NEAR(thing->WorldPosition().x, 2.1f, 0.001f);
    EXPECT_NEAR(thing->WorldPosition().y, 18.2f, 0.001f);
    EXPECT_EQ(thing->WorldPosition().z, -1);  // In front of all things that lie in the area.
    Input::ReleaseTouch();
    // Dropped at y = 18.2, the thing gets (18.2 - 16.5) / 100 = 0.017; at the lower edge it would
    // be (14.2 - 16.5) / 100 = -0.023. A smaller z is nearer the front, so lower things cover
    // higher ones.
    Step();
    // Once it is dropped, a hundredth of its height above 16.5 is its depth.
    EXPECT_FLOAT_EQ(thing->WorldPosition().z, 0.017f);
    // The area's lower edge is at 14.2.
    EXPECT_FLOAT_EQ(ObjectDrag::NearestRestingPosition({0, 0}).z, -0.023f);

    const Vec3 rest = thing->WorldPosition();
    Input::PressTouch(finger(rest.XY()));
    Step();
    Input::MoveTouch(finger({-2, 15}));
    Step();
    EXPECT_NE(thing->WorldPosition(), rest);
    // PutBack also ends the drag: the finger is still down at (-2, 15), yet its release must not
    // drop the thing there.
    drag->PutBack();
    Input::ReleaseTouch();
    Step();
    EXPECT_EQ(thing->WorldPosition(), rest);
    const Vec3 resting = ObjectDrag::RandomRestingPosition();
    EXPECT_NE(resting, ObjectDrag::RandomRestingPosition());
    // A random position already lies inside the area and has the depth that fits its height, so
    // the nearest resting position is the point itself.
    EXPECT_EQ(resting, ObjectDrag::NearestRestingPosition(resting));
}

}  // namespace
