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
        return [text] { EventRecorder::events.emplace_back(text); };
    }
    float X() const { return object->Position().x; }
};

TEST_F(TweenTest, PlaysFromTheValueFoundAtItsStart) {
    Tween move = Tween::MoveX(object, 10, 1).SetEase(Ease::Linear).SetDelay(0.5f).OnDone(Record("done"));
    object->SetPosition(Vec3(2, 3, 4));
    World::Step(0.5);
    World::Step(0.25);
    EXPECT_FLOAT_EQ(X(), 4);
    EXPECT_TRUE(move.IsPlaying());
    World::Step(5);
    EXPECT_EQ(object->Position(), (Vec3(10, 3, 4)));
    EXPECT_FALSE(move.IsAlive());
    EXPECT_EQ(TakeEvents(), Events{"done"});
    move.Restart();
    World::Step(0.5);
    EXPECT_FLOAT_EQ(X(), 10) << "a tween that is gone can't be restarted";
}

TEST_F(TweenTest, EndsWithoutCallbacksWhenItsTargetIsDestroyed) {
    Object* child = object->AddChild("child");
    Tween fade =
        Tween::Run(child, 1, [](float) { EventRecorder::events.emplace_back("set"); }).OnDone(Record("done"));
    Tween sequence = Tween::Sequence().Append(Tween::MoveX(child, 1, 0.1f)).Call(Record("call"));
    sequence.Play();
    object->Destroy();
    World::Step(2);
    EXPECT_EQ(TakeEvents(), Events{});
    EXPECT_FALSE(fade.IsAlive());
    EXPECT_FALSE(sequence.IsAlive());
}

// A tween that starts during a frame shows its first value in that frame, and its time counts from then on.
TEST_F(TweenTest, ATweenThatStartsDuringAFrameKeepsItsFullTime) {
    auto* firstFrameCheck =
        object->Add<SteppingRecorder>("a", "late", [this] { EXPECT_EQ(object->Scale().x, 0); });
    object->Add<SteppingRecorder>(
        "b", "started", [this] { Tween::Scale(object, {1, 1}, 1).StartFrom(0).SetEase(Ease::Linear); });
    World::Step(0.5);
    EXPECT_EQ(object->Scale(), Vec2());
    firstFrameCheck->SetEnabled(false);
    World::Step(0.5);
    EXPECT_EQ(object->Scale(), (Vec2{0.5f, 0.5f}));
}

TEST_F(TweenTest, CallsComeInOrderWhateverTheFrameRate) {
    for (int frames : {1, 7, 100}) {
        SCOPED_TRACE(frames);
        object->SetPosition(Vec2{});
        Tween sequence = Tween::Sequence(object);
        sequence.Call(Record("first"))
            .Append(Tween::MoveX(object, 4, 0.5f).OnDone(Record("there")))
            .Call([this] { EXPECT_EQ(X(), 4); })
            .Wait(0.25f)
            .Append(Tween::MoveX(object, 1, 0.25f).SetEase(Ease::Linear))
            .Insert(0, Tween::MoveY(object, 2, 0.25f).OnDone(Record("up")))
            .Insert(0.25f, Tween::MoveY(object, 0, 0.25f).OnDone(Record("down")))
            .Call(Record("last"))
            .OnDone(Record("done"));
        EXPECT_FALSE(sequence.IsPlaying());
        World::Step(1);
        EXPECT_EQ(TakeEvents(), Events{});
        sequence.Play();
        for (int i = 0; i < frames; ++i) World::Step(1.001 / frames);
        EXPECT_EQ(TakeEvents(), (Events{"first", "up", "there", "down", "last", "done"}));
        EXPECT_EQ(object->Position(), (Vec3(1, 0, 0)));
        EXPECT_FALSE(sequence.IsAlive());
    }
}

TEST_F(TweenTest, AKeptSequenceRestartsInAnyState) {
    Tween sequence = Tween::Sequence(object);
    sequence.Append(Tween::MoveX(object, 4, 0.5f).SetEase(Ease::Linear))
        .Call(Record("call"))
        .Wait(0.5f)
        .KeepAtEnd();
    auto expectRestart = [&](const char* state) {
        SCOPED_TRACE(state);
        TakeEvents();
        sequence.Restart();
        EXPECT_EQ(X(), 0);
        World::Step(0.25);
        EXPECT_FLOAT_EQ(X(), 2);
        World::Step(0.5);
        EXPECT_EQ(TakeEvents(), Events{"call"});
        World::Step(0.5);
        EXPECT_FALSE(sequence.IsPlaying());
        EXPECT_TRUE(sequence.IsAlive());
    };
    expectRestart("never played");
    expectRestart("ended");
    sequence.Restart();
    World::Step(0.25);
    expectRestart("playing");
    sequence.Restart();
    World::Step(0.6);
    sequence.Pause();
    World::Step(1);
    EXPECT_EQ(X(), 4);
    expectRestart("paused");
    sequence.Restart();
    sequence.Finish();
    EXPECT_EQ(TakeEvents(), Events{"call"});
    expectRestart("finished");

    int rounds = 0;
    Tween again = Tween::Sequence(object);
    again.Wait(0.1f).Call([&] {
        if (++rounds < 3) again.Restart();
    });
    again.KeepAtEnd().Play();
    for (int i = 0; i < 10; ++i) World::Step(0.1);
    EXPECT_EQ(rounds, 3) << "a sequence can be restarted by its own callback";
}

TEST_F(TweenTest, CallbacksMayStopTheirOwnTween) {
    Tween sequence = Tween::Sequence(object);
    sequence.Call([&] { sequence.Pause(); }).Call(Record("after the pause")).Call([&] { sequence.Kill(); });
    sequence.Call(Record("never")).OnDone(Record("never"));
    sequence.Play();
    World::Step(1);
    EXPECT_EQ(TakeEvents(), Events{});
    sequence.Play();
    World::Step(1);
    EXPECT_EQ(TakeEvents(), Events{"after the pause"});
    EXPECT_FALSE(sequence.IsAlive());

    // A callback that kills its tween can still use what it has captured.
    Tween::Run(nullptr, 1, [&, text = std::string(40, 'x')](float) {
        Tween::KillAll(nullptr);
        EventRecorder::events.push_back(text);
    });
    World::Step(0.1);
    World::Step(0.1);
    EXPECT_EQ(TakeEvents(), Events{std::string(40, 'x')});
}

TEST_F(TweenTest, ALoopRunsTheGivenNumberOfTimesOrForever) {
    constexpr bool pingPong = true;
    Tween::MoveX(object, 1, 1).SetEase(Ease::Linear).Loop(3, pingPong).OnDone(Record("done"));
    std::vector<float> positions;
    for (int i = 0; i < 8; ++i) {
        World::Step(0.5);
        positions.push_back(X());
    }
    EXPECT_EQ(positions, (std::vector<float>{0.5f, 1, 0.5f, 0, 0.5f, 1, 1, 1}));
    EXPECT_EQ(TakeEvents(), Events{"done"});

    object->SetPosition(Vec2{});
    Tween clock = Tween::Sequence(object);
    clock.Append(Tween::Rotate(object, 720, 0.5f).SetEase(Ease::Linear))
        .Call(Record("tick"))
        .Wait(0.5f)
        .Loop();
    clock.Play();
    World::Step(3.25);
    EXPECT_EQ(TakeEvents(), (Events{"tick", "tick", "tick"}));
    EXPECT_FLOAT_EQ(object->Rotation(), 360);
    clock.Finish();
    EXPECT_EQ(TakeEvents(), Events{"tick"});
    EXPECT_FALSE(clock.IsAlive());
}

TEST_F(TweenTest, RealTimeGoesOnWhileTheGameIsFrozen) {
    Tween::MoveX(object, 1, 1);
    Tween::MoveY(object, 1, 1).UseRealTime();
    Hold freeze = Time::Freeze();
    World::Step(2);
    EXPECT_EQ(object->Position(), (Vec3(0, 1, 0)));
}

TEST_F(TweenTest, AShakeLeavesTheObjectInItsPlace) {
    object->SetPosition(Vec2{5, 5});
    Tween::Shake(object, 1, 0.5f);
    Tween second = Tween::Shake(object, 10, 0.5f);
    float farthest = 0;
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
    EXPECT_EQ(object->Get<SpriteView>()->color, (Color{0.5f, 0.5f, 0.5f, 0.75f}));
    object->Remove(object->Get<SpriteView>());
    World::Step(0.25);  // Nothing is left to fade, which does no harm.
}

TEST_F(TweenTest, AFrameAllocatesNothing) {
    struct Stepper : Component {
        void Frame() override {}
        void LateFrame() override {}
    };
    std::vector<Tween> rises;
    for (int i = 0; i < 100; ++i) {
        Object* text = object->AddChild("text");
        text->Add<Stepper>();
        Tween rise = Tween::Sequence(text);
        rise.Append(Tween::MoveY(text, 1, 0.1f)).Call([text] { text->SetActive(false); }).KeepAtEnd();
        rises.push_back(rise);
    }
    auto frames = [&] {
        for (int i = 0; i < 20; ++i) {
            for (int n = 0; n < 10; ++n) {
                const int index = (i * 7 + n * 3) % 100;
                object->Child(index)->SetActive(true);
                rises[size_t(index)].Restart();
                Tween::Move(object, {1, 2, 3}, 0.05f);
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
