// What the player sees of the field.

#include "engine/draw/camera.h"
#include "battle/field/battle_camera.h"
#include "core/preferences.h"
#include "engine/draw/drawable.h"
#include "engine/draw/screen.h"
#include "engine/scene/world.h"
#include "store/families/skills.h"
#include "tests/battle/battle_fixture.h"
#include "tests/battle/samples.h"

namespace {

// Checks how the battle camera picks its zoom, stays within the background, shakes, follows the
// hero and leaves room for the buttons. The tests drive the static BattleCamera and read the
// outcome from the camera's position or view, with a step after a new screen size or hero position
// so that the camera can take it in. The screen's size is shared by the tests, so TearDown sets it
// back to 1560 x 720 before the base class cleans up. The tests with buttons run in the scene
// "game", where the skill bar can be found.
class CameraTest : public BattleFixture {
protected:
    void TearDown() override {
        Screen::Resize(1560, 720);
        BattleFixture::TearDown();
    }
    static void ResizeScreen(int pixelsWide, int pixelsHigh) {
        Screen::Resize(pixelsWide, pixelsHigh);
        Step();
    }
    static Object& Background() { return *World::Find("battle/background"); }
};

TEST_F(CameraTest, EveryScreenHasThreeZoomLevels) {
    // The middle level shows 40 units across, the others 20 % less or more. On a narrow screen the view would
    // become too high, so its half height is limited to 9.5, 12 and 13.5 units.
    struct Case {
        int width, height;
        float halfHeights[3];  // Half the height of what is shown, in units.
    };
    // At 1920 x 1080, 40 units across are 40 * 1080 / 1920 = 22.5 units high, so the middle half
    // height is 11.25, and 32 and 48 units give 9 and 13.5. At 960 x 720 the same widths would
    // give 12, 15 and 18, so there the limits decide.
    for (const auto& [width, height, halfHeights] :
         {Case{1920, 1080, {9, 11.25f, 13.5f}}, Case{960, 720, {9.5f, 12, 13.5f}},
          Case{2400, 1080, {7.2f, 9, 10.8f}}})
        for (int zoom = 0; zoom < 3; ++zoom) {
            ResizeScreen(width, height);
            EXPECT_EQ(BattleCamera::SelectZoom(zoom), zoom);
            EXPECT_FLOAT_EQ(Camera::Main()->halfHeight, halfHeights[zoom]) << width << ' ' << zoom;
        }
    EXPECT_EQ(BattleCamera::SelectZoom(3), 0) << "after the widest comes the closest";
}

TEST_F(CameraTest, NeverShowsTheEdgeOfTheWorld) {
    BattleManager::BeginStages();
    Step(1);
    const Object& background = Background();
    const Vec2 size = background.Get<SpriteView>()->tiledSize * background.Scale();
    // The widest view is 48 units across, so a background of more than 100 leaves the camera room
    // to move. The bounds below are measured from the background's middle, taken to be at the
    // origin.
    ASSERT_GT(size.x, 100);
    for (const auto& [width, height] : {std::pair{1560, 720}, {960, 720}, {2400, 1080}})
        for (int zoom = 0; zoom < 3; ++zoom)
            for (const Vec2 corner : {Vec2{-99, -99}, Vec2{99, -99}, Vec2{-99, 99}, Vec2{99, 99}}) {
                ResizeScreen(width, height);
                BattleCamera::SelectZoom(zoom);
                BattleCamera::JumpTo(corner);
                const Rect view = Camera::Main()->VisibleArea();
                EXPECT_GE(view.x, -size.x / 2);
                EXPECT_LE(view.Right(), size.x / 2);
                EXPECT_GE(view.y, -size.y / 2);
                EXPECT_LE(view.Top(), size.y / 2);
            }
}

TEST_F(CameraTest, AStrongerShakeWinsAndTheViewComesBack) {
    Object* camera = Camera::Main()->object;
    const Vec3 rest = camera->Position();
    BattleCamera::Shake(0.2f, 1, 20);  // Seconds, strength and swings a second.
    BattleCamera::Shake(5, 0.5f, 20);  // It is weaker, and so has no effect.
    Step(0.1);
    EXPECT_NE(camera->Position(), rest);
    // By now 0.3 seconds have passed: more than the first shake lasts, but far less than the 5 of
    // the second. An exact return to rest shows that the weaker shake was dropped and not kept for
    // later.
    Step(0.2);
    EXPECT_EQ(camera->Position(), rest);
    Preferences::Set(Switch::Shake, false);
    BattleCamera::Shake(1, 3, 20);
    Step(0.1);
    EXPECT_EQ(camera->Position(), rest);
    Preferences::Set(Switch::Shake, true);
}

TEST_F(CameraTest, FollowsTheHeroInTheFight) {
    BattleManager::BeginStages();
    ASSERT_TRUE(Until(5, Fighting));
    Step(8);
    const Vec3 hero = CurrentBattle().hero.Position();
    const Rect area = BattleCamera::Current()->PositionRange();
    const Vec3 position = BattleCamera::Current()->object->Position();
    // The camera follows the hero on both axes separately. Where he is beyond the range, it stops
    // at the range's edge, so the expected place is the hero's own, clamped.
    EXPECT_FLOAT_EQ(position.x, std::clamp(hero.x, area.x, area.Right()));
    EXPECT_FLOAT_EQ(position.y, std::clamp(hero.y, area.y, area.Top()));
}

class CameraAndButtonsTest : public CameraTest {
protected:
    std::string Scene() const override { return "game"; }
};

TEST_F(CameraAndButtonsTest, TheButtonsDontCoverTheHeroAtTheFieldsEdges) {
    BattleManager::BeginStages();
    ASSERT_TRUE(Until(5, Fighting));
    const Rect area = CurrentBattle().combat.field.area;
    for (const auto& [width, height] : {std::pair{1560, 720}, {960, 720}, {2400, 1080}})
        for (int zoom = 0; zoom < 3; ++zoom) {
            SCOPED_TRACE(std::to_string(width) + ", " + std::to_string(zoom));
            ResizeScreen(width, height);
            BattleCamera::SelectZoom(zoom);
            CurrentBattle().hero.SetPosition({area.Right(), 0});
            Step();
            // A point one unit to the right of the hero must still be left of the buttons, so that
            // not just his middle stays visible.
            constexpr Vec3 shoulder(1, 0, 0);
            EXPECT_LT(Camera::Main()->ToScreen(CurrentBattle().hero.Position() + shoulder).x,
                      World::Find("skillBar/sets")->WorldRect().x);
        }
}

TEST_F(CameraAndButtonsTest, DoesntJumpAsAFightBegins) {
    for (const eBattleType kind : Samples::Kinds) {
        const BattleRun<SideMode> run = Samples::Begin(kind);
        Vec3 before;
        ASSERT_TRUE(Until(9, [&before] {
            // This is overwritten at each check until the fight begins, so it ends as the camera's
            // place at the last check before.
            if (!Fighting()) before = BattleCamera::Current()->object->Position();
            return Fighting();
        }));
        EXPECT_LT((BattleCamera::Current()->object->Position() - before).XY().Length(), 1.5f) << int(kind);
    }
}

}  // namespace
