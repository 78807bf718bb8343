#pragma once

#include <coroutine>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

class RoutineHost;

// A coroutine that runs on the frame loop and can wait for frames, seconds, conditions and other routines.
// The call that starts it runs it to its first wait. A coroutine that is a member function of a RoutineHost,
// such as a component, belongs to that host and ends with it. A free coroutine has its host as the first
// parameter, by reference. The returned Routine can stop the coroutine or wait for it, and may be ignored.
//
//     Routine Door::Open() {
//         co_await Seconds(0.5f);
//         while (!lifted) co_await NextFrame();
//         co_await other->Close();
//     }
//
// Routines resume in the order in which they were started. A routine that waits for another resumes in the
// frame in which the other ends or is stopped.
class Routine {
public:
    struct promise_type;
    struct State;

    Routine() = default;
    explicit Routine(std::shared_ptr<State> state);

    bool IsRunning() const;
    void Stop();  // A routine that stops itself ends at its next wait.

    struct Join {
        std::shared_ptr<State> joined;
        bool ownsJoined;
        bool await_ready() const { return false; }
        bool await_suspend(std::coroutine_handle<promise_type> waiter);
        void await_resume() const {}
    };
    Join operator co_await() const&;
    // Waits for a temporary Routine, as in `co_await Open()`. If no other Routine refers to that coroutine
    // and both have the same host, it also ends when the waiting one is stopped.
    Join operator co_await() &&;

private:
    std::shared_ptr<State> state_;
};

// What a suspended routine waits for. Frames, seconds and conditions are checked once a frame, beginning with
// the next frame.
struct Wait {
    enum Kind : uint8_t {
        Frames,
        Seconds,
        RealSeconds,
        Condition,
        PhysicsStep,
        LateFrame,
        OtherRoutine
    } kind = Frames;
    int frames = 1;
    double seconds = 0;
    std::function<bool()> condition;
    bool continuesWhileHidden = false;
};

struct [[nodiscard]] WaitFor {
    Wait wait;
    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<Routine::promise_type> waiter);
    void await_resume() const {}
};
inline WaitFor NextFrame() {
    return {{Wait::Frames, 1, 0, {}}};
}
inline WaitFor Frames(int count) {
    return {{Wait::Frames, count, 0, {}}};
}
// Waits in game time.
inline WaitFor Seconds(double seconds) {
    return {{Wait::Seconds, 1, seconds, {}}};
}
inline WaitFor RealSeconds(double seconds) {
    return {{Wait::RealSeconds, 1, seconds, {}}};
}
// Not used by the game today.
inline WaitFor NextPhysicsStep() {
    return {{Wait::PhysicsStep, 0, 0, {}}};
}
// Waits until the LateFrame() of every component has run. Not used by the game today.
inline WaitFor EndOfFrame() {
    return {{Wait::LateFrame, 0, 0, {}}};
}
template <class Condition>
WaitFor Until(Condition&& condition) {
    static_assert(
        std::is_lvalue_reference_v<Condition> || std::is_trivially_copyable_v<Condition>,
        "GCC 12 destroys such a lambda twice when it is written inside the co_await: name it first");
    return {{Wait::Condition, 1, 0, std::forward<Condition>(condition)}};
}

// Owns routines and delayed calls, which end when it is destroyed. If the routines of a derived class use its
// members, its destructor must call StopAllRoutines. For components the scene does that.
class RoutineHost {
public:
    RoutineHost();
    virtual ~RoutineHost();
    RoutineHost(const RoutineHost&) = delete;
    RoutineHost& operator=(const RoutineHost&) = delete;

    void StopAllRoutines();
    // Called when the host is hidden. Stops its routines, except those whose wait continues while the host is
    // hidden, or that wait for such a routine. These go on until their next ordinary wait, and end there if
    // the host is still hidden.
    void StopRoutinesOnHide();
    // Called when the host is shown again. Routines that are still running then go on as usual.
    void KeepRoutinesOnShow();

    // Calls a function after some game seconds, once or repeatedly. Returns an id for CancelDelay, which is
    // never 0. If several calls are due in one frame, they are made in the order of their times, repeated
    // ones several times.
    int Delay(double seconds, std::function<void()> call);
    int Repeat(double delay, double interval, std::function<void()> call);
    void CancelDelay(int& id);  // Sets the id to 0.
    void CancelAllDelays();

private:
    friend class Routines;
    friend struct Routine::promise_type;
    struct Tasks;
    Tasks& GetOrCreateTasks();
    std::unique_ptr<Tasks> tasks_;  // Null until the first routine or delayed call.
};

// Runs the routines and delayed calls of all hosts. The frame loop calls it, on the main thread.
class Routines {
public:
    // Advances the time. Called in each frame before the steps below, so that new waits begin at the new
    // time.
    static void BeginFrame(double gameSeconds, double realSeconds);
    static void PhysicsStep();
    static void Step();
    static void LateStep();

    static void Step(double gameSeconds, double realSeconds) {
        BeginFrame(gameSeconds, realSeconds);
        Step();
    }

private:
    static void ResumeWaiting(Wait::Kind kind);
    static void RunDelayedCalls();
};

struct Routine::promise_type {
    std::shared_ptr<State> state;

    template <class Host, class... Args>
    promise_type(Host& host, Args&...) : promise_type(static_cast<RoutineHost*>(&host)) {}
    explicit promise_type(RoutineHost* host);
    ~promise_type();
    Routine get_return_object() { return Routine(state); }
    std::suspend_never initial_suspend() noexcept { return {}; }
    std::suspend_never final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();

    static void* operator new(size_t size);  // Uses a pool, since battles start many routines.
    static void operator delete(void* memory, size_t size);
};
