/*
 * Checks when tweens read their start value, how their time counts, and how they end: by
 * themselves, by Kill or Finish, or with their target. Tweens advance in World::Step, and
 * callbacks write into the list of EventRecorder. The last test compares counts of memory
 * allocations instead. MoveX uses linear easing, so expected positions can be worked out by plain
 * proportion.
 */
#include "engine/scene/tween.h"

#include "engine/draw/drawable.h"
#include "tests/engine/scene/allocations.h"
#include "tests/engine/scene/scene_fixture.h"

namespace {

class TweenTest : public SceneFixture {
protected:
    Object* object = nullptr;
    void SetUp() override {
        SceneFixture::SetUp();
        object = World::SceneRoot()->AddChild("object");
    }
    static std::function<void()> Record(const char* text) {
        // Only the pointer is kept, so the text must outlive the tween, as string literals do.
        return [text] { EventRecorder::events.emplace_back(text); };
    }
    float X() const { return object->Position().x; }
    Tween MoveX(float to, float seconds) {
        return Tween::Move(object, {to, object->Position().y, object->Position().z}, seconds)
            .SetEase(Ease::Linear);
    }
};

TEST_F(TweenTest, PlaysFromTheValueFoundAtItsStart) {
    const Tween move = MoveX(10, 1).SetDelay(0.5f).OnDone(Record("done"));
    // The first step uses up the delay, and the tween starts from the 2 set here, not from the 0
    // it was created at. A quarter of the way is then 2 + (10 - 2) * 0.25 = 4.
    object->SetPosition(Vec2{2, 0});
    World::Step(0.5);
    World::Step(0.25);
    EXPECT_FLOAT_EQ(X(), 4);
    EXPECT_TRUE(move.IsAlive());
    World::Step(5);
    EXPECT_FLOAT_EQ(X(), 10);
    EXPECT_FALSE(move.IsAlive());
    EXPECT_EQ(TakeEvents(), Events{"done"});
}

TEST_F(TweenTest, EndsWithoutCallbacksWhenItsTargetIsDestroyed) {
    const Tween fade = Tween::Run(object->AddChild("child"), 1, [](float) {
                           EventRecorder::events.emplace_back("set");
                       }).OnDone(Record("done"));
    // The tween's target is the child, which is destroyed along with its parent.
    object->Destroy();
    World::Step(2);
    EXPECT_EQ(TakeEvents(), Events{});
    EXPECT_FALSE(fade.IsAlive());
}

// A tween that starts during a frame shows its first value in that frame, and its time counts from then on.
TEST_F(TweenTest, ATweenThatStartsDuringAFrameKeepsItsFullTime) {
    auto* firstFrameCheck =
        object->Add<SteppingRecorder>("a", "late", [this] { EXPECT_EQ(object->Scale().x, 0); });
    object->Add<SteppingRecorder>(
        "b", "started", [this] { Tween::Scale(object, {1, 1}, 1).StartFrom(0).SetEase(Ease::Linear); });
    World::Step(0.5);
    EXPECT_EQ(object->Scale(), Vec2());
    // The check runs in each LateFrame() and expects 0, but the next frame reaches 0.5.
    firstFrameCheck->SetEnabled(false);
    World::Step(0.5);
    EXPECT_EQ(object->Scale(), (Vec2{0.5f, 0.5f}));
}

TEST_F(TweenTest, CallbacksMayStopTheirOwnTweenAndStartAnother) {
    // A callback that kills its tween can still use what it has captured.
    Tween::Run(nullptr, 1, [&, text = std::string(40, 'x')](float) {
        // Ends the tweens without a target, including the one whose callback is running. The text
        // is therefore recorded once, and OnDone isn't called.
        Tween::KillAll(nullptr);
        EventRecorder::events.push_back(text);
    }).OnDone(Record("never"));
    World::Step(2);
    World::Step(0.1);
    EXPECT_EQ(TakeEvents(), Events{std::string(40, 'x')});

    // The second move starts where the first ended, so after half of its time x is 1 + (3 - 1) *
    // 0.5 = 2.
    MoveX(1, 1).OnDone([&] { MoveX(3, 1).OnDone(Record("there")); });
    World::Step(1);
    World::Step(0.5);
    EXPECT_FLOAT_EQ(X(), 2);
    World::Step(0.5);
    EXPECT_EQ(TakeEvents(), Events{"there"});
}

TEST_F(TweenTest, ALoopRunsUntilItIsKilledAndOthersCanBeFinished) {
    Tween clock = Tween::Rotate(object, 360, 1).SetEase(Ease::Linear).Loop().OnDone(Record("never"));
    // Three full turns and a quarter: 0.25 * 360 = 90.
    World::Step(3.25);
    EXPECT_FLOAT_EQ(object->Rotation(), 90);
    clock.Kill();
    World::Step(1);
    EXPECT_FLOAT_EQ(object->Rotation(), 90);

    Tween move = MoveX(1, 9).OnDone(Record("done"));
    move.Finish();
    // The tween has ended already, so this second call does nothing and "done" is recorded once.
    move.Finish();
    EXPECT_FLOAT_EQ(X(), 1);
    EXPECT_EQ(TakeEvents(), Events{"done"});
}

TEST_F(TweenTest, RealTimeGoesOnWhileTheGameIsFrozen) {
    MoveX(1, 1);
    Tween::Rotate(object, 90, 1).UseRealTime();
    // The game is frozen only as long as this variable lives, so the result must be kept.
    Hold freeze = Time::Freeze();
    World::Step(2);
    EXPECT_EQ(X(), 0);
    EXPECT_FLOAT_EQ(object->Rotation(), 90);
}

TEST_F(TweenTest, AShakeLeavesTheObjectInItsPlace) {
    object->SetPosition(Vec2{5, 5});
    Tween::Shake(object, 1, 0.5f);
    Tween second = Tween::Shake(object, 10, 0.5f);
    float farthest = 0;
    // The 30 steps make 1.2 s. The first shake, of 1 s, is over by then, and the second is still
    // running, so Kill has to take back its displacement.
    for (int i = 0; i < 30; ++i) {
        World::Step(0.04);
        farthest = std::max(farthest, (object->Position().XY() - Vec2{5, 5}).Length());
    }
    EXPECT_GT(farthest, 0.2f);
    EXPECT_LE(farthest, 1);  // Each of the two shakes moves the object by up to 0.5.
    second.Kill();
    EXPECT_NEAR(X(), 5, 1e-4);
    EXPECT_NEAR(object->Position().y, 5, 1e-4);
}

TEST_F(TweenTest, FadesWhatIsDrawn) {
    object->Add<SpriteView>()->color = {0.5f, 0.5f, 0.5f, 1};
    Tween::Fade(object, 0, 1).SetEase(Ease::Linear);
    World::Step(0.25);
    // A quarter of the way from 1 to 0 leaves an alpha of 0.75. The other channels keep their
    // values.
    EXPECT_EQ(object->Get<SpriteView>()->color, (Color{0.5f, 0.5f, 0.5f, 0.75f}));
}

TEST_F(TweenTest, AFrameAllocatesNothing) {
    // The overrides do nothing, but they make the component take part in each frame, so showing
    // and hiding the objects also tests how the lists of components are kept.
    struct Stepper : Component {
        void Frame() override {}
        void LateFrame() override {}
    };
    for (int i = 0; i < 100; ++i) object->AddChild("text")->Add<Stepper>();
    auto frames = [&] {
        for (int i = 0; i < 20; ++i) {
            for (int n = 0; n < 10; ++n) {
                // Within a frame, n * 3 runs from 0 to 27, so the ten objects are different ones.
                Object* text = object->Child((i * 7 + n * 3) % 100);
                text->SetActive(true);
                // With steps of 0.03 s, a move of 0.05 s ends in its second step, so moves of two
                // frames overlap.
                Tween::Move(text, {1, 2, 3}, 0.05f).OnDone([text] { text->SetActive(false); });
            }
            World::Step(0.03);
        }
    };
    frames();  // Allocates memory that later frames use again.
    size_t before = Allocations();
    frames();
    EXPECT_EQ(Allocations() - before, 0u);
}

}  // namespace
