/*
 * Drives coroutines and delayed calls frame by frame and compares what they did, in order, with an
 * expected text. The actor's routines append to one global string, and a local object in some of
 * them records when its coroutine is destroyed. A started routine runs at once up to its first
 * wait; after that, only the steps of a frame carry it on. Many tests stop routines or destroy
 * their host at awkward moments, such as from a handler that the routine itself is calling.
 */
#include "engine/base/routine.h"

#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "tests/engine/scene/allocations.h"

namespace {

std::string events;  // What happened, in order.

// So long that std::string puts it on the heap. If a copy is used after it was freed, the address sanitizer
// reports that.
const std::string LongText = "a text that doesn't fit into the string object";

// Records when a coroutine's locals are destroyed.
struct Local {
    std::string name;
    ~Local() { events += "~" + name + " "; }
};

class OtherBase {
public:
    virtual ~OtherBase() = default;
    int padding = 0;
};

// RoutineHost is its second base class, and so doesn't lie at the start of the object.
class Actor : public OtherBase, public RoutineHost {
public:
    explicit Actor(std::string name = "a") : name_(std::move(name)) {}

    Routine Walk(int frames) {
        Local local{"walk"};
        for (int i = 0; i < frames; i++) {
            events += name_ + std::to_string(i) + " ";
            co_await NextFrame();
        }
        events += name_ + "! ";
    }
    Routine Follow(Actor* other, int frames) {
        Local local{"follow"};
        // The awaited walk belongs to the other actor, which decides whether stopping this routine
        // stops the walk, too.
        co_await other->Walk(frames);
        events += name_ + " followed ";
    }
    Routine WaitForIt(Routine other) {
        co_await other;
        events += name_ + " went on ";
    }
    Routine Sleep(double seconds) {
        co_await Seconds(seconds);
        events += name_ + " ";
    }
    Routine SleepReal(double seconds) {
        co_await RealSeconds(seconds);
        events += name_ + " ";
    }
    // The text is taken by value, so the coroutine owns a copy for as long as it waits.
    Routine Watch(std::string text, const bool* flag) {
        const auto condition = [text, flag] { return *flag; };
        co_await Until(condition);
        events += text + " ";
    }
    // Never ends by itself, only when it is stopped or its host is destroyed.
    Routine Late() {
        for (;;) {
            co_await EndOfFrame();
            events += name_ + " late ";
        }
    }
    // The handler may destroy this actor, so nothing after the call may touch a member unless
    // waitAfter is set. With waitAfter, Nothing is called on the actor, so it must still exist.
    Routine CallHandler(std::function<void()> handler, bool waitAfter) {
        Local local{"handler"};
        co_await NextFrame();
        handler();
        events += "handled ";
        if (waitAfter) co_await Nothing();
        if (waitAfter) events += "never ";
    }
    // The handler runs while the routine is being started, before the caller has received the
    // Routine.
    Routine CallAtOnce(std::function<void()> handler) {
        Local local{"once"};
        handler();
        co_await NextFrame();
        events += "never ";
    }
    Routine Nothing() { co_return; }
    Routine Throw() {
        co_await NextFrame();
        throw std::runtime_error("broken");
    }

private:
    std::string name_;
};

Routine FreeRoutine(RoutineHost&, std::string text) {
    co_await NextFrame();
    events += text;
}

class RoutineTest : public testing::Test {
protected:
    void SetUp() override { events.clear(); }

    // Plays whole frames: first the step for ordinary waits, then the late one for those at the
    // end of the frame.
    static void Step(int frames = 1, double gameSeconds = 0.1, double realSeconds = 0.1) {
        for (int i = 0; i < frames; i++) {
            Routines::Step(gameSeconds, realSeconds);
            Routines::LateStep();
        }
    }
    // Empties the record, so that each check sees only what happened since the last one.
    static std::string TakeEvents() { return std::exchange(events, {}); }
};

TEST_F(RoutineTest, RoutinesRunInTheOrderOfStarting) {
    Actor a("a"), b("b");
    const Routine first = a.Walk(2);
    b.Walk(1);
    FreeRoutine(a, "free ");
    EXPECT_EQ(TakeEvents(), "a0 b0 ");
    EXPECT_TRUE(first.IsRunning());
    Step();
    EXPECT_EQ(TakeEvents(), "a1 b! ~walk free ");
    Step();
    EXPECT_EQ(TakeEvents(), "a! ~walk ");
    EXPECT_FALSE(first.IsRunning());
}

TEST_F(RoutineTest, NextFrameIsTheNextFrameWhereverTheWaitBegan) {
    Actor a;
    Routines::BeginFrame(0.1, 0.1);
    // The walk began after BeginFrame but before this frame's step, which must not already count
    // as its next frame. The sleep, too, gets its full 0.1 seconds from the frame after this one.
    a.Walk(1);  // Input handlers start routines at this point of a frame.
    a.Sleep(0.1);
    Routines::Step();
    EXPECT_EQ(TakeEvents(), "a0 ");
    Routines::LateStep();
    Step();
    EXPECT_EQ(TakeEvents(), "a! ~walk a ");
}

TEST_F(RoutineTest, WaitsForAnotherRoutine) {
    Actor a("a"), b("b");
    a.Follow(&b, 1);
    Step();
    // Actor a goes on in the frame in which b's walk ends.
    EXPECT_EQ(TakeEvents(), "b0 b! ~walk a followed ~follow ");
    a.Follow(&b, 0);
    EXPECT_EQ(TakeEvents(), "b! ~walk a followed ~follow ");

    Routine walk = b.Walk(5);
    a.WaitForIt(walk);
    a.WaitForIt(walk);
    // An empty Routine counts as finished, so this waiter goes on at once. The two others wait for
    // the same walk, and are released in the step after it was stopped.
    a.WaitForIt(Routine());
    EXPECT_EQ(TakeEvents(), "b0 a went on ");
    walk.Stop();
    EXPECT_EQ(TakeEvents(), "~walk ");
    Step();
    EXPECT_EQ(TakeEvents(), "a went on a went on ");
}

TEST_F(RoutineTest, StoppingAlsoStopsTheAwaitedRoutineOfTheSameHost) {
    Actor a("a"), b("b");
    // The first routine waits for a walk of its own host, the second for one of b. Both walks have
    // started when the stops come.
    Routine own = a.Follow(&a, 3), others = a.Follow(&b, 3);
    TakeEvents();
    own.Stop();
    EXPECT_EQ(TakeEvents(), "~follow ~walk ");
    others.Stop();
    EXPECT_EQ(TakeEvents(), "~follow ");  // The walk goes on, because its host is b.
    Step();
    EXPECT_EQ(TakeEvents(), "b1 ");
}

TEST_F(RoutineTest, EachWaiterGetsItsFullTime) {
    Actor a("a"), b("b"), c("c"), real("real");
    // Due in the tenth frame, although ten doubles of 0.1 add up to slightly less than 1.
    a.Sleep(1);
    real.SleepReal(1);
    Step(5);
    b.Sleep(1);
    // Even a sleep of no length lasts until the next frame.
    c.Sleep(0);
    Step(4);
    EXPECT_EQ(TakeEvents(), "c ");
    Step(1);
    EXPECT_EQ(TakeEvents(), "a real ");
    Step(4);
    EXPECT_EQ(TakeEvents(), "");
    Step(1);
    EXPECT_EQ(TakeEvents(), "b ");

    a.Sleep(0.5);
    real.SleepReal(0.5);
    Step(10, 0);  // Game time stands still.
    EXPECT_EQ(TakeEvents(), "real ");
}

TEST_F(RoutineTest, WaitsForConditionsAndTheEndOfTheFrame) {
    Actor a;
    bool flag = false;
    a.Watch(LongText, &flag);
    a.Late();
    Routines::Step(0.1, 0.1);
    EXPECT_EQ(TakeEvents(), "");
    Routines::LateStep();
    EXPECT_EQ(TakeEvents(), "a late ");
    flag = true;
    Step();
    EXPECT_EQ(TakeEvents(), LongText + " a late ");
    // The actor is destroyed before this routine can go on.
    a.Watch("dropped while it waits, with all that it holds", &flag);
}

TEST_F(RoutineTest, AHandlerMayStopTheRoutineThatCallsIt) {
    for (const bool waitAfter : {false, true}) {
        Actor a;
        Routine self;
        // The handler uses self by reference. It is assigned in time, because the routine waits a
        // frame before it calls the handler.
        self = a.CallHandler([&] { self.Stop(); }, waitAfter);
        Step();
        EXPECT_EQ(TakeEvents(), "handled ~handler ");
        EXPECT_FALSE(self.IsRunning());

        a.CallHandler([&] { a.StopAllRoutines(); }, waitAfter);
        a.Walk(9);
        Step();
        // The waiting walk is destroyed at once. The running routine first returns from its
        // handler and records "handled", then ends at its next wait or its end.
        EXPECT_EQ(TakeEvents(), "a0 ~walk handled ~handler ");
    }
    Actor a;
    a.CallAtOnce([&] { a.StopAllRoutines(); });
    EXPECT_EQ(TakeEvents(), "~once ");
}

TEST_F(RoutineTest, EndsWithItsHost) {
    auto a = std::make_unique<Actor>();
    const Routine walk = a->Walk(5);
    a->Delay(0.1, [] { events += "never "; });
    a.reset();
    EXPECT_EQ(TakeEvents(), "a0 ~walk ");
    EXPECT_FALSE(walk.IsRunning());

    a = std::make_unique<Actor>();
    a->CallHandler([&] { a.reset(); }, false);
    Step();
    EXPECT_EQ(TakeEvents(), "handled ~handler ");
    a = std::make_unique<Actor>();
    a->CallAtOnce([&] { a.reset(); });
    EXPECT_EQ(TakeEvents(), "~once ");
    Step();
    EXPECT_EQ(TakeEvents(), "");
}

TEST_F(RoutineTest, AnExceptionEndsOnlyItsRoutine) {
    // The sink adds log entries to the events, which shows that the error is logged before the
    // next routine goes on.
    Log::SetSink([](LogLevel, std::string_view text) { events += std::string(text) + " "; });
    Actor a;
    a.Throw();
    a.Walk(1);
    Step();
    EXPECT_EQ(TakeEvents(), "a0 a routine ended early: broken a! ~walk ");
    Log::SetSink(nullptr);
}

TEST_F(RoutineTest, DelayedCallsComeInOrderAlsoInOneLongFrame) {
    Actor a, b;
    a.Delay(0.25, [] { events += "once "; });
    int tickId = a.Repeat(0.1, 0.1, [] { events += "tick "; });
    b.Delay(0.15, [&] {
        events += "b ";
        b.Delay(0, [] { events += "new "; });  // It runs in the next frame.
    });
    // Within one frame of 0.35 seconds the calls run by due time, across hosts: 0.1 tick, 0.15 b,
    // 0.2 tick, 0.25 once, 0.3 tick.
    Step(1, 0.35);
    EXPECT_EQ(TakeEvents(), "tick b tick once tick ");
    Step(1, 0.1);
    EXPECT_EQ(TakeEvents(), "new tick ");
    a.CancelDelay(tickId);
    EXPECT_EQ(tickId, 0);
    // Canceling set the id to 0, and canceling 0 does nothing.
    a.CancelDelay(tickId);
    Step(5);
    EXPECT_EQ(TakeEvents(), "");
}

TEST_F(RoutineTest, ADelayedCallMayCancelItselfOrDestroyItsHost) {
    auto a = std::make_unique<Actor>();
    int id = 0, calls = 0;
    // With an interval of 0 it runs once a frame, so three of the five frames call it. It uses its
    // captured text after canceling itself, so the function must live until it returns.
    id = a->Repeat(0.1, 0, [&, text = LongText] {
        if (++calls == 3) a->CancelDelay(id);
        events += text;
    });
    Step(5);
    EXPECT_EQ(TakeEvents(), LongText + LongText + LongText);

    a->Repeat(0.1, 0.1, [&, text = LongText] {
        a.reset();
        events += text;
    });
    // A frame of one second would hold about ten calls, but the first one destroys the host and
    // with it the rest.
    Step(1, 1);
    EXPECT_EQ(TakeEvents(), LongText);
    EXPECT_FALSE(a);
}

TEST_F(RoutineTest, WaitingAllocatesNoMemory) {
    Actor a;
    bool flag = false;
    for (int i = 0; i < 100; i++) {
        a.Sleep(1000);
        a.Watch("", &flag);
        a.Late();
        a.Delay(1000, [] {});
    }
    // The late routines append to events in each frame: 100 routines, 7 characters and 11 frames
    // make 7700, so the string doesn't grow while allocations are counted.
    events.reserve(100000);
    Step();
    const size_t before = Allocations();
    Step(10);
    EXPECT_EQ(Allocations(), before);
    // A host without routines contains only the pointer to its virtual functions and one more.
    static_assert(sizeof(RoutineHost) == 2 * sizeof(void*));
}

}  // namespace
