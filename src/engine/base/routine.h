#pragma once

#include <coroutine>
#include <cstdint>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

class RoutineHost;

// What a suspended routine waits for. The host looks at it once a frame.
struct Wait {
    enum Kind : uint8_t { Frames, Seconds, RealSeconds, Condition, LateFrame, Other } kind = Frames;
    int frames = 1;
    double seconds = 0;
    std::function<bool()> condition;
};

// A step-wise routine: a coroutine that runs in stretches on the frame loop. Its first stretch runs inside
// the call that starts it. A coroutine that is a member function of a RoutineHost (every component is one)
// belongs to that host and ends with it; the returned Routine may be dropped, or kept to stop it or to wait
// for it. A free coroutine takes its host as first parameter.
//
//     Routine Door::Open() {
//         co_await Seconds(0.5f);          // game time
//         while (!lifted) co_await NextFrame();
//         co_await other->Close();         // another routine
//     }
class Routine {
public:
    struct promise_type;
    struct State {  // outlives the coroutine as long as somebody holds it
        std::coroutine_handle<promise_type> handle;
        RoutineHost* host = nullptr;
        Wait wait;
        std::shared_ptr<State> inner;  // the routine that this one waits for
        bool running = false;          // a stretch is on the stack
        bool stopped = false;          // to be destroyed once the stretch is over
        bool done = false;
    };

    Routine() = default;
    explicit Routine(std::shared_ptr<State> state) : state_(std::move(state)) {}

    bool Running() const { return state_ && !state_->done; }
    void Stop();  // also from inside itself: then it ends at its next wait

    // Waiting for a routine ends when it does, also when it was stopped.
    bool await_ready() const { return !Running(); }
    void await_suspend(std::coroutine_handle<promise_type> waiter) const;
    void await_resume() const {}

private:
    std::shared_ptr<State> state_;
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
inline WaitFor Seconds(double seconds) {
    return {{Wait::Seconds, 0, seconds, {}}};
}  // game time
inline WaitFor RealSeconds(double seconds) {
    return {{Wait::RealSeconds, 0, seconds, {}}};
}  // unscaled
inline WaitFor EndOfFrame() {
    return {{Wait::LateFrame, 0, 0, {}}};
}
inline WaitFor Until(std::function<bool()> condition) {
    return {{Wait::Condition, 0, 0, std::move(condition)}};
}

// Owns routines and delayed calls and carries them on, frame by frame. Both end with it.
class RoutineHost {
public:
    RoutineHost();
    virtual ~RoutineHost();
    RoutineHost(const RoutineHost&) = delete;
    RoutineHost& operator=(const RoutineHost&) = delete;

    void StopAllRoutines();

    // A call after so many game seconds. The number cancels it; 0 is never a number.
    int Delay(double seconds, std::function<void()> call);
    int Repeat(double first, double every, std::function<void()> call);
    void CancelDelay(int& number);  // sets it to 0
    void CancelAllDelays();
    bool HasRoutines() const;

private:
    friend class Routines;
    friend struct Routine::promise_type;
    struct Work;
    std::unique_ptr<Work> work_;  // made with the first routine or delayed call
};

// All hosts that have work. The frame loop steps it once a frame.
class Routines {
public:
    static void Step(double gameSeconds, double realSeconds);
    static void LateStep();  // carries on what waits for the end of the frame
};

struct Routine::promise_type {
    std::shared_ptr<State> state;

    template <class Host, class... Args>
    promise_type(Host& host, Args&...) : promise_type(static_cast<RoutineHost*>(&host)) {}
    explicit promise_type(RoutineHost* host);
    ~promise_type();
    Routine get_return_object() { return Routine(state); }
    std::suspend_never initial_suspend() noexcept;
    std::suspend_always final_suspend() noexcept;
    void return_void() {}
    void unhandled_exception();

    static void* operator new(size_t size);  // from a pool: routines start in fights
    static void operator delete(void* memory, size_t size);
};
