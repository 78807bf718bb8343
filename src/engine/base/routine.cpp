#include "engine/base/routine.h"

#include <algorithm>
#include <exception>
#include <map>
#include <memory_resource>
#include <vector>

#include "engine/base/log.h"

struct Routine::State {
    std::coroutine_handle<promise_type> handle;
    RoutineHost* host = nullptr;
    Wait wait;
    int64_t resumeFrame = 0;        // The earliest frame in which it resumes.
    double resumeTime = 0;          // Game time, or real time for RealSeconds.
    std::shared_ptr<State> joined;  // The routine that this one waits for.
    bool ownsJoined = false;
    bool executing = true;       // True while its code runs, from one wait to the next.
    bool stopRequested = false;  // It is destroyed as soon as it isn't executing.
    bool done = false;
    bool hostIsHidden = false;

    bool ContinuesWhileHidden() const {
        return wait.continuesWhileHidden ||
               (wait.kind == Wait::OtherRoutine && joined && joined->ContinuesWhileHidden());
    }
    void Stop();
    void Suspend(Wait next);
    void Resume();
    bool IsDue() const;
};

namespace {

constexpr double Tolerance = 1e-6;  // Seconds. Rounding errors must not delay a wait by a frame.

// Keeps freed memory for the next routines and delayed calls, since battles start many. It is never
// destroyed, since hosts may exist until the program ends.
std::pmr::memory_resource* Memory() {
#ifdef __SANITIZE_ADDRESS__
    return std::pmr::new_delete_resource();  // Reused memory would hide errors from the sanitizer.
#else
    static auto* pool = new std::pmr::unsynchronized_pool_resource;
    return pool;
#endif
}

struct DelayKey {
    double dueTime;
    int id;
    auto operator<=>(const DelayKey&) const = default;
};

struct DelayedCall {
    RoutineHost* host;
    double interval;  // Game seconds; negative: the call isn't repeated.
    std::function<void()> call;
};

struct Loop {
    std::vector<std::shared_ptr<Routine::State>> routines;  // Sorted by the time of starting.
    std::pmr::map<DelayKey, DelayedCall> delayedCalls{Memory()};
    double gameTime = 0, realTime = 0;
    int64_t frame = 0;
    int lastDelayId = 0;
    bool hasEndedRoutines = false;  // Other routines may have waited for one that ended.
    bool stepping = false;
};

Loop& TheLoop() {
    static auto& loop = *new Loop;  // Never destroyed, like its memory.
    return loop;
}

// Resumes the routines for which `isDue` returns true, then those that waited for a routine that has ended.
template <class IsDue>
void ResumeRoutines(IsDue isDue) {
    Loop& loop = TheLoop();
    // Routines that are started meanwhile have already run to their first wait.
    const size_t count = loop.routines.size();
    const auto resumeIf = [&](size_t i, auto& condition) {
        Routine::State& routine = *loop.routines[i];
        // Checking the condition may stop the routine.
        if (!routine.done && !routine.executing && condition(routine) && !routine.done) routine.Resume();
    };
    for (size_t i = 0; i < count; i++) resumeIf(i, isDue);
    const auto joinedHasEnded = [](const Routine::State& routine) {
        return routine.wait.kind == Wait::OtherRoutine && routine.joined->done;
    };
    while (loop.hasEndedRoutines) {
        loop.hasEndedRoutines = false;
        for (size_t i = 0; i < loop.routines.size(); i++) resumeIf(i, joinedHasEnded);
    }
    std::erase_if(loop.routines, [](auto& routine) { return routine->done; });
}

}  // namespace

struct RoutineHost::Tasks {
    std::vector<Routine::State*> routines;
    std::vector<DelayKey> delayKeys;
};

void Routine::State::Stop() {
    stopRequested = true;
    if (done || executing) return;
    executing = true;  // Destructors inside the coroutine may call Stop again.
    const auto joinedRoutine = ownsJoined ? std::move(joined) : nullptr;
    handle.destroy();
    if (joinedRoutine) joinedRoutine->Stop();
}

// Starts a wait. It may destroy the coroutine, and nothing of it may be used after that.
void Routine::State::Suspend(Wait next) {
    const Loop& loop = TheLoop();
    resumeFrame = loop.frame + std::max(next.frames, 0);
    resumeTime = (next.kind == Wait::RealSeconds ? loop.realTime : loop.gameTime) + next.seconds;
    wait = std::move(next);
    executing = false;
    if (stopRequested || (hostIsHidden && !ContinuesWhileHidden())) Stop();
}

void Routine::State::Resume() {
    executing = true;
    joined.reset();
    handle.resume();
}

bool Routine::State::IsDue() const {
    const Loop& loop = TheLoop();
    if (loop.frame < resumeFrame) return false;
    switch (wait.kind) {
        case Wait::Frames: return true;
        case Wait::Seconds: return loop.gameTime + Tolerance >= resumeTime;
        case Wait::RealSeconds: return loop.realTime + Tolerance >= resumeTime;
        case Wait::Condition: return wait.condition();
        case Wait::PhysicsStep:
        case Wait::LateFrame:
        case Wait::OtherRoutine: return false;
    }
    return false;
}

Routine::Routine(std::shared_ptr<State> state) : state_(std::move(state)) {}
bool Routine::IsRunning() const {
    return state_ && !state_->done && !state_->stopRequested;
}

void Routine::Stop() {
    if (const auto state = state_) state->Stop();
}

Routine::Join Routine::operator co_await() const& {
    return {state_, false};
}
Routine::Join Routine::operator co_await() && {
    return {std::move(state_), true};
}

bool Routine::Join::await_suspend(std::coroutine_handle<promise_type> waiter) {
    State& state = *waiter.promise().state;
    if (!state.stopRequested && (!joined || joined->done)) return false;
    constexpr int minOwners = 3;  // The loop, the joined coroutine and this wait own the joined State.
    state.ownsJoined = ownsJoined && joined && joined->host == state.host && joined.use_count() == minOwners;
    state.joined = joined;
    state.Suspend({Wait::OtherRoutine, 0, 0, {}});
    return true;
}

void WaitFor::await_suspend(std::coroutine_handle<Routine::promise_type> waiter) {
    Routine::State& state = *waiter.promise().state;
    state.Suspend(std::move(wait));
}

Routine::promise_type::promise_type(RoutineHost* host)
    : state(std::allocate_shared<State>(std::pmr::polymorphic_allocator<State>(Memory()))) {
    state->handle = std::coroutine_handle<promise_type>::from_promise(*this);
    state->host = host;
    host->GetOrCreateTasks().routines.push_back(state.get());
    TheLoop().routines.push_back(state);
}

Routine::promise_type::~promise_type() {
    state->done = true;
    if (state->host) std::erase(state->host->tasks_->routines, state.get());
    TheLoop().hasEndedRoutines = true;
}

void Routine::promise_type::unhandled_exception() {
    try {
        std::rethrow_exception(std::current_exception());
    } catch (const std::exception& error) {
        Log::Error("a routine ended early: {}", error.what());
    } catch (...) {
        Log::Error("a routine ended early: unknown exception");
    }
}

void* Routine::promise_type::operator new(size_t size) {
    return Memory()->allocate(size);
}
void Routine::promise_type::operator delete(void* memory, size_t size) {
    Memory()->deallocate(memory, size);
}

RoutineHost::RoutineHost() = default;

RoutineHost::~RoutineHost() {
    if (!tasks_) return;
    StopAllRoutines();
    CancelAllDelays();
    for (Routine::State* routine : tasks_->routines) routine->host = nullptr;
}

RoutineHost::Tasks& RoutineHost::GetOrCreateTasks() {
    if (!tasks_) tasks_ = std::make_unique<Tasks>();
    return *tasks_;
}

void RoutineHost::StopAllRoutines() {
    if (!tasks_) return;
    auto& routines = tasks_->routines;
    for (size_t i = 0; i < routines.size();) {
        Routine::State* const routine = routines[i];
        routine->Stop();
        // A routine that is executing stays in the list until its next wait.
        if (i < routines.size() && routines[i] == routine) i++;
    }
}

void RoutineHost::StopRoutinesOnHide() {
    if (!tasks_) return;
    auto& routines = tasks_->routines;
    for (size_t i = 0; i < routines.size();) {
        Routine::State* const routine = routines[i];
        routine->hostIsHidden = true;
        if (!routine->executing && !routine->ContinuesWhileHidden()) routine->Stop();
        if (i < routines.size() && routines[i] == routine) i++;
    }
}

void RoutineHost::KeepRoutinesOnShow() {
    if (!tasks_) return;
    for (Routine::State* routine : tasks_->routines) routine->hostIsHidden = false;
}

int RoutineHost::Delay(double seconds, std::function<void()> call) {
    return Repeat(seconds, -1, std::move(call));
}

int RoutineHost::Repeat(double delay, double interval, std::function<void()> call) {
    Loop& loop = TheLoop();
    const DelayKey key{loop.gameTime + delay, ++loop.lastDelayId};
    loop.delayedCalls.emplace(key, DelayedCall{this, interval, std::move(call)});
    GetOrCreateTasks().delayKeys.push_back(key);
    return key.id;
}

void RoutineHost::CancelDelay(int& id) {
    const int canceled = std::exchange(id, 0);
    if (!tasks_ || canceled == 0) return;
    auto& delays = tasks_->delayKeys;
    const auto key = std::ranges::find(delays, canceled, &DelayKey::id);
    if (key == delays.end()) return;
    // The call is destroyed last, since its destructor may call this host.
    const auto call = TheLoop().delayedCalls.extract(*key);
    delays.erase(key);
}

void RoutineHost::CancelAllDelays() {
    if (!tasks_) return;
    for (const auto keys = std::exchange(tasks_->delayKeys, {}); const auto& key : keys)
        TheLoop().delayedCalls.erase(key);
}

void Routines::BeginFrame(double gameSeconds, double realSeconds) {
    Loop& loop = TheLoop();
    loop.frame++;
    loop.gameTime += gameSeconds;
    loop.realTime += realSeconds;
}

void Routines::Step() {
    Loop& loop = TheLoop();
    if (std::exchange(loop.stepping, true)) return Log::Error("a frame was started inside another");
    ResumeRoutines([](const Routine::State& routine) { return routine.IsDue(); });
    RunDelayedCalls();
    loop.stepping = false;
}

void Routines::ResumeWaiting(Wait::Kind kind) {
    Loop& loop = TheLoop();
    if (std::exchange(loop.stepping, true)) return Log::Error("a frame was started inside another");
    ResumeRoutines([kind](const Routine::State& routine) { return routine.wait.kind == kind; });
    loop.stepping = false;
}

void Routines::PhysicsStep() {
    ResumeWaiting(Wait::PhysicsStep);
}
void Routines::LateStep() {
    ResumeWaiting(Wait::LateFrame);
}

void Routines::RunDelayedCalls() {
    Loop& loop = TheLoop();
    const int last = loop.lastDelayId;  // Delays that are started below wait for the next frame.
    for (;;) {
        auto next = loop.delayedCalls.begin();
        while (next != loop.delayedCalls.end() && next->first.id > last) ++next;
        if (next == loop.delayedCalls.end() || next->first.dueTime > loop.gameTime + Tolerance) return;

        auto delay = loop.delayedCalls.extract(next);
        auto& keys = delay.mapped().host->tasks_->delayKeys;
        const auto key = std::ranges::find(keys, delay.key().id, &DelayKey::id);
        auto call = std::move(delay.mapped().call);
        const double interval = delay.mapped().interval;
        if (interval < 0) {
            keys.erase(key);
            call();
            continue;
        }
        // Schedules the next call before making this one, which may cancel it or destroy its host. With an
        // interval of 0 the next call is due in the next frame.
        key->dueTime = interval > 0 ? key->dueTime + interval : loop.gameTime + 2 * Tolerance;
        const DelayKey nextKey = delay.key() = *key;
        loop.delayedCalls.insert(std::move(delay));
        call();
        if (const auto repeated = loop.delayedCalls.find(nextKey); repeated != loop.delayedCalls.end())
            repeated->second.call = std::move(call);
    }
}
