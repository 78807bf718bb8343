#include "engine/base/routine.h"

#include <algorithm>
#include <array>
#include <exception>
#include <map>
#include <new>
#include <vector>

#include "engine/base/log.h"

struct Routine::State {
    std::coroutine_handle<promise_type> handle;
    RoutineHost* host = nullptr;
    Wait wait;
    int64_t frame = 0;             // The earliest frame in which it resumes.
    double until = 0;              // Game time, or real time for RealSeconds.
    std::shared_ptr<State> other;  // The routine that this one waits for.
    bool ownsOther = false;
    bool running = true;   // True while its code runs, from one wait to the next.
    bool stopped = false;  // It is destroyed as soon as it isn't running.
    bool done = false;
    bool left = false;

    bool Lasts() const { return wait.lasting || (wait.kind == Wait::Other && other && other->Lasts()); }
    void Stop();
    bool Suspend(Wait next);
    void Resume();
    bool Due() const;
};

namespace {

constexpr double Tolerance = 1e-6;  // Seconds. Rounding errors must not delay a wait by a frame.

// Allocates memory in multiples of 64 bytes. Freed blocks are kept for the next allocation of the same size.
class Pool {
public:
    static void* Take(size_t size) {
        if (Plain(size)) return ::operator new(size);
        Block*& free = free_[(size - 1) / Unit];
        if (!free) return ::operator new((size + Unit - 1) / Unit * Unit);
        return std::exchange(free, free->next);
    }
    static void Give(void* memory, size_t size) {
        if (Plain(size)) return ::operator delete(memory);
        Block*& free = free_[(size - 1) / Unit];
        free = new (memory) Block{free};
    }

private:
    struct Block {
        Block* next;
    };
    static constexpr size_t Unit = 64, Sizes = 32;
    static bool Plain([[maybe_unused]] size_t size) {
#ifdef __SANITIZE_ADDRESS__
        return true;  // Reused memory would hide errors from the sanitizer.
#else
        return size > Unit * Sizes;
#endif
    }
    static inline std::array<Block*, Sizes> free_{};
};

template <class T>
struct Pooled {
    using value_type = T;
    Pooled() = default;
    template <class Other>
    Pooled(const Pooled<Other>&) {}
    T* allocate(size_t count) { return static_cast<T*>(Pool::Take(count * sizeof(T))); }
    void deallocate(T* memory, size_t count) { Pool::Give(memory, count * sizeof(T)); }
    bool operator==(const Pooled&) const = default;
};

struct DelayKey {
    double due;
    int number;
    auto operator<=>(const DelayKey&) const = default;
};

struct DelayedCall {
    RoutineHost* host;
    double every;  // Game seconds; negative: the call isn't repeated.
    std::function<void()> call;
};

struct Loop {
    std::vector<std::shared_ptr<Routine::State>> routines;  // Sorted by the time of starting.
    std::map<DelayKey, DelayedCall, std::less<>, Pooled<std::pair<const DelayKey, DelayedCall>>> delays;
    double gameTime = 0, realTime = 0;
    int64_t frame = 0;
    int lastNumber = 0;
    bool ended = false;  // Other routines may have waited for one that ended.
    bool stepping = false;
};

Loop& TheLoop() {
    static auto& loop = *new Loop;  // Never destroyed, since hosts may exist until the program ends.
    return loop;
}

// Resumes the routines for which `isDue` returns true, then those that waited for a routine that has ended.
template <class IsDue>
void CarryOn(IsDue isDue) {
    Loop& loop = TheLoop();
    // Routines that are started meanwhile have already run to their first wait.
    const size_t count = loop.routines.size();
    const auto resumeIf = [&](size_t i, auto& condition) {
        Routine::State& routine = *loop.routines[i];
        // Checking the condition may stop the routine.
        if (!routine.done && !routine.running && condition(routine) && !routine.done) routine.Resume();
    };
    for (size_t i = 0; i < count; i++) resumeIf(i, isDue);
    const auto joinedHasEnded = [](const Routine::State& routine) {
        return routine.wait.kind == Wait::Other && routine.other->done;
    };
    while (loop.ended) {
        loop.ended = false;
        for (size_t i = 0; i < loop.routines.size(); i++) resumeIf(i, joinedHasEnded);
    }
    std::erase_if(loop.routines, [](auto& routine) { return routine->done; });
}

}  // namespace

struct RoutineHost::Work {
    std::vector<Routine::State*> routines;
    std::vector<DelayKey> delays;
};

void Routine::State::Stop() {
    stopped = true;
    if (done || running) return;
    running = true;  // Destructors inside the coroutine may call Stop again.
    const auto joinedRoutine = ownsOther ? std::move(other) : nullptr;
    handle.destroy();
    if (joinedRoutine) joinedRoutine->Stop();
}

// Starts a wait. It may destroy the coroutine, and nothing of it may be used after that.
bool Routine::State::Suspend(Wait next) {
    const Loop& loop = TheLoop();
    frame = loop.frame + std::max(next.frames, 0);
    until = (next.kind == Wait::RealSeconds ? loop.realTime : loop.gameTime) + next.seconds;
    wait = std::move(next);
    running = false;
    if (stopped || (left && !Lasts())) Stop();
    return true;
}

void Routine::State::Resume() {
    running = true;
    other.reset();
    handle.resume();
}

bool Routine::State::Due() const {
    const Loop& loop = TheLoop();
    if (loop.frame < frame) return false;
    switch (wait.kind) {
        case Wait::Frames: return true;
        case Wait::Seconds: return loop.gameTime + Tolerance >= until;
        case Wait::RealSeconds: return loop.realTime + Tolerance >= until;
        case Wait::Condition: return wait.condition();
        case Wait::PhysicsStep:
        case Wait::LateFrame:
        case Wait::Other: return false;
    }
    return false;
}

Routine::Routine(std::shared_ptr<State> state) : state_(std::move(state)) {}
bool Routine::Running() const {
    return state_ && !state_->done && !state_->stopped;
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
    if (!state.stopped && (!other || other->done)) return false;
    constexpr int minOwners = 3;  // The loop, its own coroutine and this wait.
    state.ownsOther = own && other && other->host == state.host && other.use_count() == minOwners;
    state.other = other;
    return state.Suspend({Wait::Other, 0, 0, {}});
}

void WaitFor::await_suspend(std::coroutine_handle<Routine::promise_type> waiter) {
    Routine::State& state = *waiter.promise().state;
    state.Suspend(std::move(wait));
}

Routine::promise_type::promise_type(RoutineHost* host) : state(std::allocate_shared<State>(Pooled<State>())) {
    state->handle = std::coroutine_handle<promise_type>::from_promise(*this);
    state->host = host;
    host->Needed().routines.push_back(state.get());
    TheLoop().routines.push_back(state);
}

Routine::promise_type::~promise_type() {
    state->done = true;
    if (state->host) std::erase(state->host->work_->routines, state.get());
    TheLoop().ended = true;
}

void Routine::promise_type::unhandled_exception() {
    try {
        std::rethrow_exception(std::current_exception());
    } catch (const std::exception& error) {
        Log::Error("a routine ended early: {}", error.what());
    } catch (...) {
        Log::Error("a routine ended early");
    }
}

void* Routine::promise_type::operator new(size_t size) {
    return Pool::Take(size);
}
void Routine::promise_type::operator delete(void* memory, size_t size) {
    Pool::Give(memory, size);
}

RoutineHost::RoutineHost() = default;

RoutineHost::~RoutineHost() {
    if (!work_) return;
    StopAllRoutines();
    CancelAllDelays();
    for (Routine::State* routine : work_->routines) routine->host = nullptr;
}

RoutineHost::Work& RoutineHost::Needed() {
    if (!work_) work_ = std::make_unique<Work>();
    return *work_;
}

void RoutineHost::StopAllRoutines() {
    if (!work_) return;
    auto& routines = work_->routines;
    for (size_t i = 0; i < routines.size();) {
        Routine::State* const routine = routines[i];
        routine->Stop();
        if (i < routines.size() && routines[i] == routine) i++;  // A running routine ends at its next wait.
    }
}

void RoutineHost::LeaveRoutines() {
    if (!work_) return;
    auto& routines = work_->routines;
    for (size_t i = 0; i < routines.size();) {
        Routine::State* const routine = routines[i];
        routine->left = true;
        if (!routine->running && !routine->Lasts()) routine->Stop();
        if (i < routines.size() && routines[i] == routine) i++;
    }
}

void RoutineHost::ReturnToRoutines() {
    if (!work_) return;
    for (Routine::State* routine : work_->routines) routine->left = false;
}

int RoutineHost::Delay(double seconds, std::function<void()> call) {
    return Repeat(seconds, -1, std::move(call));
}

int RoutineHost::Repeat(double delay, double interval, std::function<void()> call) {
    Loop& loop = TheLoop();
    const DelayKey key{loop.gameTime + delay, ++loop.lastNumber};
    loop.delays.emplace(key, DelayedCall{this, interval, std::move(call)});
    Needed().delays.push_back(key);
    return key.number;
}

void RoutineHost::CancelDelay(int& id) {
    const int canceled = std::exchange(id, 0);
    if (!work_ || canceled == 0) return;
    auto& delays = work_->delays;
    const auto key = std::ranges::find(delays, canceled, &DelayKey::number);
    if (key == delays.end()) return;
    const auto call =
        TheLoop().delays.extract(*key);  // Destroyed last, since its destructor may call this host.
    delays.erase(key);
}

void RoutineHost::CancelAllDelays() {
    if (!work_) return;
    for (const auto keys = std::exchange(work_->delays, {}); const auto& key : keys)
        TheLoop().delays.erase(key);
}

bool RoutineHost::HasRoutines() const {
    return work_ && std::ranges::any_of(work_->routines, [](auto* routine) { return !routine->stopped; });
}

void Routines::BeginFrame(double gameSeconds, double realSeconds) {
    Loop& loop = TheLoop();
    loop.frame++;
    loop.gameTime += gameSeconds;
    loop.realTime += realSeconds;
}

void Routines::Step() {
    Loop& loop = TheLoop();
    if (std::exchange(loop.stepping, true)) return Log::Error("a routine tried to run a frame");
    CarryOn([](const Routine::State& routine) { return routine.Due(); });
    RunDelays();
    loop.stepping = false;
}

void Routines::StepWaiting(Wait::Kind kind) {
    Loop& loop = TheLoop();
    if (std::exchange(loop.stepping, true)) return Log::Error("a routine tried to run a frame");
    CarryOn([kind](const Routine::State& routine) { return routine.wait.kind == kind; });
    loop.stepping = false;
}

void Routines::PhysicsStep() {
    StepWaiting(Wait::PhysicsStep);
}
void Routines::LateStep() {
    StepWaiting(Wait::LateFrame);
}

void Routines::RunDelays() {
    Loop& loop = TheLoop();
    const int last = loop.lastNumber;  // Delays that are started below wait for the next frame.
    for (;;) {
        auto next = loop.delays.begin();
        while (next != loop.delays.end() && next->first.number > last) ++next;
        if (next == loop.delays.end() || next->first.due > loop.gameTime + Tolerance) return;

        auto delay = loop.delays.extract(next);
        auto& keys = delay.mapped().host->work_->delays;
        const auto key = std::ranges::find(keys, delay.key().number, &DelayKey::number);
        auto call = std::move(delay.mapped().call);
        const double interval = delay.mapped().every;
        if (interval < 0) {
            keys.erase(key);
            call();
            continue;
        }
        // Schedules the next call before this one, which may cancel it or destroy its host.
        key->due = interval > 0 ? key->due + interval : loop.gameTime + 2 * Tolerance;
        const DelayKey nextKey = delay.key() = *key;
        loop.delays.insert(std::move(delay));
        call();
        if (const auto repeated = loop.delays.find(nextKey); repeated != loop.delays.end())
            repeated->second.call = std::move(call);
    }
}
