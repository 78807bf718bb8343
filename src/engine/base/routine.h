#pragma once

#include <coroutine>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

class RoutineHost;

// A step-wise routine: a coroutine that runs in stretches on the frame loop. Its first stretch runs inside
// the call that starts it. A coroutine that is a member function of a RoutineHost (every component is one)
// belongs to that host and ends with it; the returned Routine may be dropped, or kept to stop it or to wait
// for it. A free coroutine takes its host as first parameter, by reference.
//
//     Routine Door::Open() {
//         co_await Seconds(0.5f);          // game time
//         while (!lifted) co_await NextFrame();
//         co_await other->Close();         // another routine
//     }
//
// Routines go on in the order in which they were started. A routine that waits for another goes on in the
// frame in which the other ends or is stopped.
class Routine {
public:
    struct promise_type;
    struct State;  // outlives the coroutine as long as somebody holds it

    Routine() = default;
    explicit Routine(std::shared_ptr<State> state);

    bool Running() const;
    void Stop();  // also from inside itself: then it ends at its next wait

    struct Join {
        std::shared_ptr<State> other;
        bool own;
        bool await_ready() const { return false; }
        bool await_suspend(std::coroutine_handle<promise_type> waiter);
        void await_resume() const {}
    };
    Join operator co_await() const&;
    // One that was started for this wait alone, by the same host, also ends when the waiting one is stopped.
    Join operator co_await() &&;

private:
    std::shared_ptr<State> state_;
};

// What a suspended routine waits for. It is looked at once a frame, from the next frame on.
struct Wait {
    enum Kind : uint8_t {
        Frames,
        Seconds,
        RealSeconds,
        Condition,
        PhysicsStep,
        LateFrame,
        Other
    } kind = Frames;
    int frames = 1;
    double seconds = 0;
    std::function<bool()> condition;
    bool lasting = false;  // goes on while the host is hidden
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
inline WaitFor Seconds(double seconds) {  // game time
    return {{Wait::Seconds, 1, seconds, {}}};
}
inline WaitFor RealSeconds(double seconds) {  // unscaled
    return {{Wait::RealSeconds, 1, seconds, {}}};
}
inline WaitFor NextPhysicsStep() {
    return {{Wait::PhysicsStep, 0, 0, {}}};
}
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

// Owns routines and delayed calls and carries them on, frame by frame. Both end with it. A derived class
// whose routines hold on to its members calls StopAllRoutines in its own destructor (the scene does it for
// components).
class RoutineHost {
public:
    RoutineHost();
    virtual ~RoutineHost();
    RoutineHost(const RoutineHost&) = delete;
    RoutineHost& operator=(const RoutineHost&) = delete;

    void StopAllRoutines();
    // The host is hidden. Its routines end, but for those in a lasting wait (or that wait for such a one):
    // they go on, and end at their next other wait unless the host is back by then.
    void LeaveRoutines();
    void ReturnToRoutines();

    // Calls back after `seconds` of game time. The returned number cancels it and is never 0. Calls that come
    // due in one long frame are made in the order of their times, a repeated one as often as it is due.
    int Delay(double seconds, std::function<void()> call);
    int Repeat(double first, double every, std::function<void()> call);
    void CancelDelay(int& number);  // sets it to 0
    void CancelAllDelays();
    bool HasRoutines() const;

private:
    friend class Routines;
    friend struct Routine::promise_type;
    struct Work;
    Work& Needed();
    std::unique_ptr<Work> work_;  // made with the first routine or delayed call
};

// All hosts that have work, carried on by the frame loop. Main thread only.
class Routines {
public:
    // First thing in a frame: moves the time from which new waits count.
    static void BeginFrame(double gameSeconds, double realSeconds);
    static void PhysicsStep();  // carries on what waits for it
    static void Step();
    static void LateStep();  // carries on what waits for the end of the frame

    static void Step(double gameSeconds, double realSeconds) {
        BeginFrame(gameSeconds, realSeconds);
        Step();
    }

private:
    static void StepWaiting(Wait::Kind kind);
    static void RunDelays();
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

    static void* operator new(size_t size);  // from a pool: routines start in fights
    static void operator delete(void* memory, size_t size);
};
