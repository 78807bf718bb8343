#include "engine/base/routine.h"

#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "tests/engine/scene/allocations.h"

namespace {

std::string story;  // what happened, in order

// Tells when a coroutine's locals are gone; its text is on the heap, so that a leak is seen.
struct Local {
    std::string name;
    ~Local() { story += "~" + name + " "; }
};

class Bystander {
public:
    virtual ~Bystander() = default;
    int padding = 0;
};

// A host whose base doesn't lie at its start.
class Actor : public Bystander, public RoutineHost {
public:
    explicit Actor(std::string name = "a") : name_(std::move(name)) {}

    Routine Walk(int frames) {
        Local local{"walk"};
        for (int i = 0; i < frames; i++) {
            story += name_ + std::to_string(i) + " ";
            co_await NextFrame();
        }
        story += name_ + "! ";
    }
    Routine Follow(Actor* other, int frames) {
        Local local{"follow"};
        co_await other->Walk(frames);
        story += name_ + "followed ";
    }
    Routine WaitForIt(Routine other) {
        co_await other;
        story += name_ + "went on ";
    }
    Routine Sleep(double seconds) {
        co_await Seconds(seconds);
        story += name_ + " ";
    }
    Routine SleepReal(double seconds) {
        co_await RealSeconds(seconds);
        story += name_ + " ";
    }
    Routine Watch(std::string text, const bool* flag) {
        const auto condition = [text, flag] { return *flag; };
        co_await Until(condition);
        story += text + " ";
    }
    Routine Late() {
        for (;;) {
            co_await EndOfFrame();
            story += name_ + "late ";
        }
    }
    Routine CallHandler(std::function<void()> handler, bool waitAfter) {
        Local local{"handler"};
        co_await NextFrame();
        handler();
        story += "handled ";
        if (waitAfter) co_await Nothing();
        if (waitAfter) story += "never ";
    }
    Routine CallAtOnce(std::function<void()> handler) {
        Local local{"once"};
        handler();
        co_await NextFrame();
        story += "never ";
    }
    Routine Nothing() { co_return; }
    Routine Throw() {
        co_await NextFrame();
        throw std::runtime_error("broken");
    }

private:
    std::string name_;
};

Routine Free(RoutineHost&, std::string text) {
    co_await NextFrame();
    story += text;
}

class RoutineTest : public testing::Test {
protected:
    void SetUp() override { story.clear(); }

    static void Step(int frames = 1, double seconds = 0.1, double real = 0.1) {
        for (int i = 0; i < frames; i++) {
            Routines::Step(seconds, real);
            Routines::LateStep();
        }
    }
    static std::string Told() { return std::exchange(story, {}); }
};

TEST_F(RoutineTest, RunsInStretchesInTheOrderOfStarting) {
    Actor a("a"), b("b");
    const Routine first = a.Walk(2);
    b.Walk(1);
    Free(a, "free ");
    EXPECT_EQ(Told(), "a0 b0 ");
    EXPECT_TRUE(first.IsRunning());
    Step();
    EXPECT_EQ(Told(), "a1 b! ~walk free ");
    Step();
    EXPECT_EQ(Told(), "a! ~walk ");
    EXPECT_FALSE(first.IsRunning());
    EXPECT_FALSE(a.HasRoutines());
}

TEST_F(RoutineTest, NextFrameIsTheNextFrameWhereverTheWaitBegan) {
    Actor a;
    Routines::BeginFrame(0.1, 0.1);
    a.Walk(1);  // in an input handler, before the routines' turn
    a.Sleep(0.1);
    Routines::Step();
    EXPECT_EQ(Told(), "a0 ");
    Routines::LateStep();
    Step();
    EXPECT_EQ(Told(), "a! ~walk a ");
}

TEST_F(RoutineTest, WaitsForAnotherRoutine) {
    Actor a("a"), b("b");
    a.Follow(&b, 1);
    Step();
    EXPECT_EQ(Told(), "b0 b! ~walk afollowed ~follow ");  // without a frame in between
    a.Follow(&b, 0);
    EXPECT_EQ(Told(), "b! ~walk afollowed ~follow ");

    Routine walk = b.Walk(5);
    a.WaitForIt(walk);
    a.WaitForIt(walk);
    a.WaitForIt(Routine());
    EXPECT_EQ(Told(), "b0 awent on ");
    walk.Stop();
    EXPECT_EQ(Told(), "~walk ");
    Step();
    EXPECT_EQ(Told(), "awent on awent on ");
}

TEST_F(RoutineTest, StoppingAlsoStopsWhatWasStartedForTheWaitAlone) {
    Actor a("a"), b("b");
    Routine own = a.Follow(&a, 3), others = a.Follow(&b, 3);
    Told();
    own.Stop();
    EXPECT_EQ(Told(), "~follow ~walk ");
    others.Stop();
    EXPECT_EQ(Told(), "~follow ");  // b walks on: it is b's routine
    Step();
    EXPECT_EQ(Told(), "b1 ");
}

TEST_F(RoutineTest, EachWaiterGetsItsFullTime) {
    Actor a("a"), b("b"), c("c"), real("real");
    a.Sleep(1);
    real.SleepReal(1);
    Step(5);
    b.Sleep(1);
    c.Sleep(0);
    Step(4);
    EXPECT_EQ(Told(), "c ");
    Step(1);
    EXPECT_EQ(Told(), "a real ");
    Step(4);
    EXPECT_EQ(Told(), "");
    Step(1);
    EXPECT_EQ(Told(), "b ");

    a.Sleep(0.5);
    real.SleepReal(0.5);
    Step(10, 0);  // game time stands still
    EXPECT_EQ(Told(), "real ");
}

TEST_F(RoutineTest, WaitsForConditionsAndTheEndOfTheFrame) {
    Actor a;
    bool flag = false;
    a.Watch("a text that is too long to live inside the object", &flag);
    a.Late();
    Routines::Step(0.1, 0.1);
    EXPECT_EQ(Told(), "");
    Routines::LateStep();
    EXPECT_EQ(Told(), "alate ");
    flag = true;
    Step();
    EXPECT_EQ(Told(), "a text that is too long to live inside the object alate ");
    a.Watch("dropped while it waits, with all that it holds", &flag);
}

TEST_F(RoutineTest, AHandlerMayStopTheRoutineThatCallsIt) {
    for (const bool waitAfter : {false, true}) {
        Actor a;
        Routine self;
        self = a.CallHandler([&] { self.Stop(); }, waitAfter);
        Step();
        EXPECT_EQ(Told(), "handled ~handler ");
        EXPECT_FALSE(self.IsRunning());

        a.CallHandler([&] { a.StopAllRoutines(); }, waitAfter);
        a.Walk(9);
        Step();
        EXPECT_EQ(Told(), "a0 ~walk handled ~handler ");
    }
    Actor a;
    a.CallAtOnce([&] { a.StopAllRoutines(); });
    EXPECT_EQ(Told(), "~once ");
}

TEST_F(RoutineTest, EndsWithItsHost) {
    auto a = std::make_unique<Actor>();
    const Routine walk = a->Walk(5);
    a->Delay(0.1, [] { story += "never "; });
    a.reset();
    EXPECT_EQ(Told(), "a0 ~walk ");
    EXPECT_FALSE(walk.IsRunning());

    for (const bool waitAfter : {false, true}) {
        a = std::make_unique<Actor>();
        a->CallHandler([&] { a.reset(); }, false);
        Step();
        EXPECT_EQ(Told(), "handled ~handler ") << waitAfter;
    }
    a = std::make_unique<Actor>();
    a->CallAtOnce([&] { a.reset(); });
    EXPECT_EQ(Told(), "~once ");
    Step();
    EXPECT_EQ(Told(), "");
}

TEST_F(RoutineTest, AnExceptionEndsOnlyItsRoutine) {
    Log::SetSink([](LogLevel, std::string_view text) { story += text; });
    Actor a;
    a.Throw();
    a.Walk(1);
    Step();
    EXPECT_EQ(Told(), "a0 a routine ended early: brokena! ~walk ");
    Log::SetSink(nullptr);
}

TEST_F(RoutineTest, DelayedCallsComeInOrderAlsoInOneLongFrame) {
    Actor a, b;
    a.Delay(0.25, [] { story += "once "; });
    int ticks = a.Repeat(0.1, 0.1, [] { story += "tick "; });
    b.Delay(0.15, [&] {
        story += "b ";
        b.Delay(0, [] { story += "new "; });  // in the next frame
    });
    Step(1, 0.35);
    EXPECT_EQ(Told(), "tick b tick once tick ");
    Step(1, 0.1);
    EXPECT_EQ(Told(), "new tick ");
    a.CancelDelay(ticks);
    EXPECT_EQ(ticks, 0);
    a.CancelDelay(ticks);
    Step(5);
    EXPECT_EQ(Told(), "");
}

TEST_F(RoutineTest, ADelayedCallMayCancelItselfOrDestroyItsHost) {
    auto a = std::make_unique<Actor>();
    int number = 0, count = 0;
    const std::string text = "a text that is too long to live inside the object ";
    number = a->Repeat(0.1, 0, [&, text] {
        if (++count == 3) a->CancelDelay(number);
        story += text;
    });
    Step(5);
    EXPECT_EQ(Told(), text + text + text);

    a->Repeat(0.1, 0.1, [&, text] {
        a.reset();
        story += text;
    });
    Step(1, 1);
    EXPECT_EQ(Told(), text);
    EXPECT_FALSE(a);
}

TEST_F(RoutineTest, WaitingCostsNoMemory) {
    Actor a;
    bool flag = false;
    for (int i = 0; i < 100; i++) {
        a.Sleep(1000);
        a.Watch("", &flag);
        a.Late();
        a.Delay(1000, [] {});
    }
    story.reserve(100000);
    Step();
    const size_t before = Allocations();
    Step(10);
    EXPECT_EQ(Allocations(), before);
    static_assert(sizeof(RoutineHost) ==
                  2 * sizeof(void*));  // its table of virtual functions and one pointer
}

}  // namespace
