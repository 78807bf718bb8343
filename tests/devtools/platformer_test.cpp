#include "devtools/platformer/runner.h"
#include "engine/draw/camera.h"
#include "engine/input/input.h"
#include "tests/engine/empty_game_fixture.h"

namespace {

constexpr float RunSpeed = 6;
constexpr float Gravity = 9.81f;
constexpr float FallGravity = 2.5f * Gravity;  // Gravity while the runner falls.

// The developers' platformer scene, played with keys and the mouse.
class PlatformerTest : public EmptyGameFixture {
protected:
    void SetUp() override {
        EmptyGameFixture::SetUp();
        LoadScene("devtools/platformer");
        runner = World::Find("runner")->Get<Runner>();
        Step(0.5);
    }
    void TearDown() override {
        Input::Clear();
        EmptyGameFixture::TearDown();
    }
    static void Press(char key) { Input::PressKey(key); }
    static void Release(char key) { Input::ReleaseKey(key); }
    Vec2 Position() const { return runner->object->WorldPosition().XY(); }

    // Returns the height of a jump for which the key is held for `held` seconds.
    float JumpHeight(double held) {
        const float ground = Position().y;
        float highest = 0;
        Press('w');
        for (double elapsed = 0; elapsed < 3; elapsed += 1 / 60.) {
            if (elapsed >= held) Release('w');
            Step();
            highest = std::max(highest, Position().y - ground);
        }
        EXPECT_FALSE(runner->IsAirborne()) << "it has landed";
        return highest;
    }
    // Jumps to the next wall at the right and holds the key towards it.
    void JumpToWall() {
        Press('d');
        Step(0.45);
        Press('w');
        Step(0.4);
        Release('w');
        ASSERT_TRUE(runner->IsOnWall());
        ASSERT_GT(Position().y, 1.8) << "it needs some height to slide down";
    }

    Runner* runner = nullptr;
};

TEST_F(PlatformerTest, RunsOnlyWhileOneKeyIsHeld) {
    Press('d');
    Step(0.5);
    EXPECT_FLOAT_EQ(runner->Velocity().x, RunSpeed);
    EXPECT_TRUE(runner->FacesRight());
    Press('a');
    Step(0.3);
    EXPECT_FLOAT_EQ(runner->Velocity().x, 0) << "the two keys cancel each other";
    Release('d');
    Step(0.1);
    EXPECT_FLOAT_EQ(runner->Velocity().x, -RunSpeed);
    EXPECT_FALSE(runner->FacesRight());
    Release('a');
    Step(0.3);
    EXPECT_FLOAT_EQ(runner->Velocity().x, 0);

    const auto* dummy = World::Find("dummy")->Get<Runner>();
    EXPECT_FALSE(dummy->FacesRight());
    EXPECT_NEAR(dummy->object->WorldPosition().x, -7, 0.01) << "it turns, but stays in its place";
}

TEST_F(PlatformerTest, JumpsHigherIfTheKeyIsHeldAndFallsFasterThanItRises) {
    // It starts upward with a speed of 7. The held key takes 60 % of its weight off, for 0.35 seconds at
    // most.
    const float liftedHeight = 7 * 0.35f - 0.4f * Gravity * 0.35f * 0.35f / 2,
                speedAfterLift = 7 - 0.4f * Gravity * 0.35f;
    EXPECT_NEAR(JumpHeight(0.01), 7 * 7 / (2 * Gravity), 0.25);
    EXPECT_NEAR(JumpHeight(0.4), liftedHeight + speedAfterLift * speedAfterLift / (2 * Gravity), 0.25);
    EXPECT_NEAR(JumpHeight(1), liftedHeight + speedAfterLift * speedAfterLift / (2 * Gravity), 0.25)
        << "the held key no longer lifts it";

    Press('w');
    Step(0.2);
    Release('w');
    Step();
    const float rising = runner->Velocity().y;
    Press('w');
    Step();
    EXPECT_LE(runner->Velocity().y, rising) << "no second jump in the air";
    while (runner->Velocity().y > 0) Step();
    const float before = runner->Velocity().y;
    Step(0.2);
    EXPECT_NEAR(before - runner->Velocity().y, FallGravity * 0.2f, 0.6);
}

TEST_F(PlatformerTest, SlidesDownAWallAndJumpsOffItUnsteered) {
    JumpToWall();
    while (runner->Velocity().y > -1) Step();
    Step(0.1);
    const float startHeight = Position().y;
    Step(0.25);
    // In each frame gravity adds to the speed, and then friction takes 15 % off. At this speed they
    // balance each other.
    const float steadySpeed = 0.85f * FallGravity / 60 / 0.15f;
    EXPECT_NEAR((startHeight - Position().y) / 0.25f, steadySpeed, 0.5);

    // It jumps to the left with a speed of 7, and upward with 90 % of that.
    Press('w');
    Step();
    EXPECT_NEAR(runner->Velocity().x, -7, 0.01);
    EXPECT_NEAR(runner->Velocity().y, 0.9f * 7, 0.4);
    EXPECT_FALSE(runner->FacesRight());
    Step(0.25);
    EXPECT_NEAR(runner->Velocity().x, -7, 0.01) << "the key for running has no effect yet";
    Step(0.1);
    EXPECT_FLOAT_EQ(runner->Velocity().x, RunSpeed);
}

TEST_F(PlatformerTest, ASlashCarriesItTowardsTheMouse) {
    const Vec2 aim = Camera::Main()->ToScreen(runner->object->WorldPosition() + Vec3(-2, 2));
    Input::MoveMouse(aim);
    Input::PressTouch(aim);
    Step(0.15);
    EXPECT_NEAR(runner->Velocity().Length(), 0, 0.1) << "the blade hasn't come down";
    while (runner->Velocity().Length() < 1) Step();
    // The slash gives it a speed of 8, here to the upper left.
    EXPECT_NEAR(runner->Velocity().y, 8 * std::sqrt(0.5f), 0.5);
    EXPECT_NEAR(runner->Velocity().x, -8 * std::sqrt(0.5f), 0.5);
    Step();
    EXPECT_TRUE(runner->FacesRight()) << "only the picture turns";
    EXPECT_LT(runner->object->Child("figure")->Scale().x, 0);
}

}  // namespace
