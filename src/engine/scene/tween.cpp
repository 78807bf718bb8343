#include "engine/scene/tween.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <deque>
#include <numbers>
#include <vector>

#include "engine/draw/drawable.h"
#include "engine/scene/ease.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"

namespace {

using Values = std::array<float, 4>;

// A value of an object or a component that a tween can change.
struct Property {
    Values (*read)(const Object&, Component*);
    void (*write)(Object&, Component*, const Values&);
};

const Property PositionProperty{
    [](const Object& o, Component*) { return Values{o.Position().x, o.Position().y, o.Position().z}; },
    [](Object& o, Component*, const Values& v) { o.SetPosition(Vec3(v[0], v[1], v[2])); }};
const Property PositionXProperty{
    [](const Object& o, Component*) { return Values{o.Position().x}; },
    [](Object& o, Component*, const Values& v) { o.SetPosition(Vec2{v[0], o.Position().y}); }};
const Property PositionYProperty{
    [](const Object& o, Component*) { return Values{o.Position().y}; },
    [](Object& o, Component*, const Values& v) { o.SetPosition(Vec2{o.Position().x, v[0]}); }};
const Property AnchoredPositionProperty{
    [](const Object& o, Component*) { return Values{o.AnchoredPosition().x, o.AnchoredPosition().y}; },
    [](Object& o, Component*, const Values& v) { o.SetAnchoredPosition({v[0], v[1]}); }};
const Property ScaleProperty{[](const Object& o, Component*) { return Values{o.Scale().x, o.Scale().y}; },
                             [](Object& o, Component*, const Values& v) { o.SetScale({v[0], v[1]}); }};
const Property RotationProperty{[](const Object& o, Component*) { return Values{o.Rotation()}; },
                                [](Object& o, Component*, const Values& v) { o.SetRotation(v[0]); }};
const Property ColorProperty{[](const Object&, Component* c) {
                                 const Color& color = static_cast<Drawable*>(c)->color;
                                 return Values{color.r, color.g, color.b, color.a};
                             },
                             [](Object&, Component* c, const Values& v) {
                                 static_cast<Drawable*>(c)->color = {v[0], v[1], v[2], v[3]};
                             }};
const Property AlphaProperty{
    [](const Object&, Component* c) { return Values{static_cast<Drawable*>(c)->color.a}; },
    [](Object&, Component* c, const Values& v) { static_cast<Drawable*>(c)->color.a = v[0]; }};
const Property GroupAlphaProperty{
    [](const Object&, Component* c) { return Values{static_cast<Group*>(c)->alpha}; },
    [](Object&, Component* c, const Values& v) { static_cast<Group*>(c)->alpha = v[0]; }};

// Random offsets for a shaken object, by turns to its right and to its left. They depend only on the seed and
// not on GameRandom, so that a shaken camera doesn't change the results of a battle.
struct ShakePath {
    float strength = 0;
    int points = 0;
    bool fadeOut = true;
    uint32_t seed = 0;

    Vec2 Point(int index) const {
        if (index <= 0 || index >= points) return {};
        uint32_t mixed = (seed * 2654435761u + uint32_t(index)) * 2246822519u;
        mixed = (mixed ^ mixed >> 15) * 3266489917u;
        float halfTurns = float((mixed ^ mixed >> 16) & 0xffff) / 0xffff - 0.5f;  // -0.5 to 0.5.
        float angle = std::numbers::pi_v<float> * (float(seed % 7) + float(index) + halfTurns);
        float distance = strength * (fadeOut ? 1 - float(index) / float(points) : 1);
        return {std::cos(angle) * distance, std::sin(angle) * distance};
    }
    Vec2 OffsetAt(float progress) const {
        float position = progress * float(points);
        int index = int(position);
        return Lerp(Point(index), Point(index + 1), position - float(index));
    }
};

}  // namespace

// A tween in the pool. Its time begins with the delay, followed by the rounds of its loop.
struct Tween::State {
    // An entry of a sequence: another tween, or a function to call.
    struct Part {
        double startTime = 0;
        Tween tween{};
        std::function<void()> call{};
        bool done = false;
    };

    uint32_t generation = 1;     // Changes when the tween is destroyed, which makes old handles empty.
    uint32_t interruptions = 0;  // Counts pauses, restarts and ends, so that a running step notices them.
    int activeSteps = 0;         // Steps that haven't returned. The tween keeps its functions until they do.
    bool dead = true;            // True from the tween's destruction until its memory is used again.
    bool isInPlayingList = false;
    bool playing = false, ended = false, inSequence = false;
    bool startsNow = false;  // Set if the tween is started during a frame. Its first step is then ApplyStart.
    bool begun = false;      // True once the delay has passed for the first time.
    bool hasTarget = false, hasComponent = false, hasStartValue = false, isSequence = false;
    bool keepAtEnd = false, realTime = false, pingPong = false;
    Ease ease = Ease::OutQuad;
    double delay = 0, roundSeconds = 0, time = 0;
    int loops = 1, round = 0;  // `round` stays 0 for a tween that isn't a sequence.
    double roundTime = 0;      // Seconds since the start of a sequence's round.

    Ref<Object> target;
    Ref<Component> component;
    const Property* property = nullptr;
    Values from{}, to{};
    ShakePath shake;
    Vec2 shakeOffset;
    std::function<void(float)> setValue;
    std::function<void()> onDone;
    std::vector<Part> parts;

    bool HasLostTarget() const { return (hasTarget && !target) || (hasComponent && !component); }
    double Duration() const { return delay + roundSeconds * std::max(loops, 1); }
    float Progress() const;
    void Begin();
    void Apply(float progress);
    void ApplyStart();
    void Rewind();
    bool AdvanceTo(double until);
    bool AdvancePartsTo(double until);
    void ApplyBackward(double timeInRound);
    void Step(double elapsed);
    void Play();
    void Stop();
    void End();
    void Kill();
    void ReturnToPool();
    void Add(double startTime, Part part);

    static State& Create(Object* target, float seconds);
    static Tween Animate(const Property& property, Object* target, const Values& to, float seconds,
                         Component* component = nullptr);
};

struct Tween::Pool {
    std::deque<State> tweens;  // A deque never moves its elements.
    std::vector<State*> free;
    std::vector<State*> playing;  // Sorted by the time of starting.

    static Pool& Get() {
        static Pool& pool = *new Pool;
        return pool;
    }
    State& Acquire() {
        if (free.empty())
            for (State& state : tweens)
                if (!state.dead && state.HasLostTarget() && !state.inSequence) state.Kill();
        if (free.empty()) return tweens.emplace_back();
        State* state = free.back();
        free.pop_back();
        return *state;
    }
};

namespace {

// Keeps a tween's functions alive while one of them runs.
template <class T>
class BusyGuard {
public:
    explicit BusyGuard(T& state) : state_(state) { ++state_.activeSteps; }
    ~BusyGuard() {
        --state_.activeSteps;
        state_.ReturnToPool();
    }

private:
    T& state_;
};

}  // namespace

float Tween::State::Progress() const {
    if (roundSeconds <= 0) return pingPong && loops % 2 == 0 ? 0 : 1;
    double rounds = (time - delay) / roundSeconds;
    double whole = std::floor(rounds);
    if (loops > 0) whole = std::min(whole, loops - 1.0);
    double progress = std::min(rounds - whole, 1.0);
    bool backward = pingPong && std::fmod(whole, 2) == 1;
    return float(backward ? 1 - progress : progress);
}

void Tween::State::Begin() {
    if (begun) return;
    begun = true;
    Object* object = target.Get();
    if (property && object && !hasStartValue) from = property->read(*object, component.Get());
}

void Tween::State::Apply(float progress) {
    Object* object = target.Get();
    if (HasLostTarget()) return;
    float eased = ApplyEase(ease, progress);
    if (setValue) {
        setValue(eased);
    } else if (shake.points > 0) {
        Vec2 offset = shake.OffsetAt(progress);
        object->SetPosition(object->Position().XY() + offset - shakeOffset);
        shakeOffset = offset;
    } else if (property) {
        Values values;
        for (size_t i = 0; i < values.size(); ++i) values[i] = Lerp(from[i], to[i], eased);
        property->write(*object, component.Get(), values);
    }
}

// Applies the start values, without any time passing. Replaces the first step of a tween that is started
// during a frame.
void Tween::State::ApplyStart() {
    for (Part& part : parts) {
        if (part.startTime > 0 || part.call) break;
        if (State* state = part.tween.Get()) state->ApplyStart();
    }
    if (delay <= 0) Begin();
    if (begun || hasStartValue) Apply(0);
}

void Tween::State::Rewind() {
    for (size_t i = parts.size(); i-- > 0;) {
        parts[i].done = false;
        if (State* state = parts[i].tween.Get()) state->Rewind();
    }
    if (begun) Apply(0);
    time = roundTime = 0;
    round = 0;
}

// Returns false if a function that the tween called has stopped or restarted it.
bool Tween::State::AdvanceTo(double until) {
    const BusyGuard busy(*this);
    uint32_t interruptionsBefore = interruptions;
    if (until < delay) {
        if (time == 0 && hasStartValue) Apply(0);
        time = until;
        return true;
    }
    Begin();
    if (!isSequence) {
        time = loops > 0 ? std::min(until, Duration()) : until;
        Apply(Progress());
        return interruptions == interruptionsBefore;
    }
    while (true) {
        double end = delay + roundSeconds * (round + 1);
        double next = until >= end ? roundSeconds : until - delay - roundSeconds * round;
        if (pingPong && round % 2 == 1)
            ApplyBackward(roundSeconds - next);
        else if (!AdvancePartsTo(next))
            return false;
        time = std::min(until, end);
        if (until < end || round + 1 == loops) return true;
        int rounds = round + 1;
        if (!pingPong || rounds % 2 == 0) Rewind();
        round = rounds;
        time = end;
        roundTime = 0;
        if (roundSeconds <= 0) return true;
    }
}

// Advances in steps from one start or end of a part to the next. So the calls are made in the right order
// even in a long frame, and each tween starts from the values that the tweens before it have reached.
bool Tween::State::AdvancePartsTo(double until) {
    uint32_t interruptionsBefore = interruptions;
    while (true) {
        double next = until;
        for (Part& part : parts) {
            State* state = part.tween.Get();
            for (double moment : {part.startTime, part.startTime + (state ? state->Duration() : 0)})
                if (moment > roundTime && moment < next) next = moment;
        }
        roundTime = next;
        time = delay + roundSeconds * round + roundTime;
        for (size_t i = 0; i < parts.size() && parts[i].startTime <= next; ++i) {
            Part& part = parts[i];
            if (part.done) continue;
            if (part.call) {
                part.done = true;
                part.call();
            } else if (State* state = part.tween.Get()) {
                const BusyGuard busy(*state);
                double duration = state->Duration();
                part.done = part.startTime + duration <= next;
                state->AdvanceTo(part.done ? duration : next - part.startTime);
                if (part.done && state->onDone && interruptions == interruptionsBefore) state->onDone();
            }
            if (interruptions != interruptionsBefore) return false;
        }
        if (next >= until) return true;
    }
}

// Applies the values for a time in a backward round. Only forward rounds make calls.
void Tween::State::ApplyBackward(double timeInRound) {
    for (size_t i = parts.size(); i-- > 0;) {
        State* state = parts[i].tween.Get();
        if (!state || timeInRound - parts[i].startTime > state->Duration()) continue;
        state->time = std::max(timeInRound - parts[i].startTime, 0.0);
        if (state->isSequence)
            state->ApplyBackward(state->time - state->delay);
        else
            state->Apply(state->time < state->delay ? 0 : state->Progress());
    }
}

void Tween::State::Step(double elapsed) {
    const BusyGuard busy(*this);
    if (HasLostTarget()) return Kill();
    const bool uninterrupted = AdvanceTo(time + elapsed);
    if (uninterrupted && loops > 0 && time >= Duration()) End();
}

void Tween::State::Play() {
    if (playing || ended || inSequence) return;
    playing = true;
    startsNow = World::IsStepping();
    if (isInPlayingList) return;
    isInPlayingList = true;
    Pool::Get().playing.push_back(this);
}

void Tween::State::Stop() {
    playing = false;
    ++interruptions;
}

void Tween::State::End() {
    Stop();
    ended = true;
    if (onDone) onDone();
    if (!playing && !keepAtEnd) Kill();
}

void Tween::State::Kill() {
    if (dead) return;
    if (shake.points > 0) Apply(0);
    Stop();
    dead = true;
    ++generation;
    ReturnToPool();
}

// Returns the tween to the pool when nothing uses it any more.
void Tween::State::ReturnToPool() {
    if (!dead || activeSteps > 0 || isInPlayingList) return;
    std::vector<Part> oldParts = std::move(parts);
    for (Part& part : oldParts)
        if (part.tween.state_ && part.tween.state_->generation == part.tween.generation_)
            part.tween.state_->Kill();
    oldParts.clear();
    uint32_t savedGeneration = generation, savedInterruptions = interruptions;
    *this = {};
    generation = savedGeneration;
    interruptions = savedInterruptions;
    parts = std::move(oldParts);  // The list is empty but keeps its memory.
    Pool::Get().free.push_back(this);
}

void Tween::State::Add(double startTime, Part part) {
    part.startTime = startTime;
    double duration = 0;
    if (State* state = part.tween.Get()) {
        state->Stop();
        state->inSequence = true;
        if (state->loops < 0) state->loops = 1;
        duration = state->Duration();
        if (!hasTarget && state->hasTarget) {
            hasTarget = true;
            target = state->target;
        }
    }
    roundSeconds = std::max(roundSeconds, startTime + duration);
    auto position = std::ranges::upper_bound(parts, startTime, {}, &Part::startTime);
    parts.insert(position, std::move(part));
}

Tween::Tween(State& state) : state_(&state), generation_(state.generation) {}

Tween::State* Tween::Get() const {
    return state_ && state_->generation == generation_ && !state_->HasLostTarget() ? state_ : nullptr;
}

Tween::State& Tween::State::Create(Object* target, float seconds) {
    State& state = Pool::Get().Acquire();
    state.dead = false;
    state.roundSeconds = std::max(seconds, 0.f);
    state.hasTarget = target != nullptr;
    state.target = target;
    return state;
}

Tween Tween::State::Animate(const Property& property, Object* target, const Values& to, float seconds,
                            Component* component) {
    State& state = Create(target, seconds);
    state.property = &property;
    state.component = component;
    state.hasComponent = component != nullptr;
    state.to = to;
    state.Play();
    return Tween(state);
}

Tween Tween::Run(Object* target, float seconds, std::function<void(float)> set) {
    State& state = State::Create(target, seconds);
    state.setValue = std::move(set);
    state.Play();
    return Tween(state);
}

Tween Tween::Move(Object* target, Vec3 to, float seconds) {
    return State::Animate(PositionProperty, target, {to.x, to.y, to.z}, seconds);
}
Tween Tween::MoveX(Object* target, float to, float seconds) {
    return State::Animate(PositionXProperty, target, {to}, seconds);
}
Tween Tween::MoveY(Object* target, float to, float seconds) {
    return State::Animate(PositionYProperty, target, {to}, seconds);
}
Tween Tween::MoveAnchored(Object* target, Vec2 to, float seconds) {
    return State::Animate(AnchoredPositionProperty, target, {to.x, to.y}, seconds);
}
Tween Tween::Scale(Object* target, Vec2 to, float seconds) {
    return State::Animate(ScaleProperty, target, {to.x, to.y}, seconds);
}
Tween Tween::Rotate(Object* target, float toDegrees, float seconds) {
    return State::Animate(RotationProperty, target, {toDegrees}, seconds);
}

Tween Tween::Tint(Object* target, Color to, float seconds) {
    auto* drawable = target->Get<Drawable>();
    if (!drawable) return Run(target, seconds, {});
    return State::Animate(ColorProperty, target, {to.r, to.g, to.b, to.a}, seconds, drawable);
}

Tween Tween::Fade(Object* target, float toAlpha, float seconds) {
    if (auto* group = target->Get<Group>())
        return State::Animate(GroupAlphaProperty, target, {toAlpha}, seconds, group);
    if (auto* drawable = target->Get<Drawable>())
        return State::Animate(AlphaProperty, target, {toAlpha}, seconds, drawable);
    return Run(target, seconds, {});
}

Tween Tween::Shake(Object* target, float seconds, float strength, int vibrato, bool fadeOut) {
    static uint32_t lastSeed = 0;
    Tween shake = Run(target, seconds, {}).SetEase(Ease::Linear);
    int points = std::max(2, int(seconds * float(vibrato)));
    shake.state_->shake = {strength, points, fadeOut, ++lastSeed};
    return shake;
}

Tween Tween::Sequence(Object* target) {
    State& state = State::Create(target, 0);
    state.isSequence = true;
    return Tween(state);
}

Tween& Tween::Append(Tween part) {
    if (State* state = Get()) state->Add(state->roundSeconds, {.tween = part});
    return *this;
}
Tween& Tween::Insert(float startTime, Tween part) {
    if (State* state = Get()) state->Add(startTime, {.tween = part});
    return *this;
}
Tween& Tween::Wait(float seconds) {
    if (State* state = Get()) state->roundSeconds += seconds;
    return *this;
}
Tween& Tween::Call(std::function<void()> call) {
    if (State* state = Get(); state && call) state->Add(state->roundSeconds, {.call = std::move(call)});
    return *this;
}

Tween& Tween::StartFrom(float value) {
    if (State* state = Get()) {
        state->from.fill(value);
        state->hasStartValue = true;
    }
    return *this;
}
Tween& Tween::SetEase(Ease ease) {
    if (State* state = Get()) state->ease = ease;
    return *this;
}
Tween& Tween::SetDelay(float seconds) {
    if (State* state = Get()) state->delay = seconds;
    return *this;
}
Tween& Tween::Loop(int times, bool pingPong) {
    if (State* state = Get()) {
        state->loops = times == 0 ? 1 : times;
        state->pingPong = pingPong;
    }
    return *this;
}
Tween& Tween::UseRealTime() {
    if (State* state = Get()) state->realTime = true;
    return *this;
}
Tween& Tween::KeepAtEnd() {
    if (State* state = Get()) state->keepAtEnd = true;
    return *this;
}
Tween& Tween::OnDone(std::function<void()> call) {
    if (State* state = Get()) state->onDone = std::move(call);
    return *this;
}

void Tween::Play() {
    if (State* state = Get()) state->Play();
}
void Tween::Pause() {
    if (State* state = Get()) state->Stop();
}

void Tween::Restart() {
    State* state = Get();
    if (!state || state->inSequence) return;
    state->Stop();
    state->Rewind();
    state->ended = false;
    state->Play();
}

void Tween::Finish() {
    State* state = Get();
    if (!state || state->ended || state->inSequence) return;
    const BusyGuard busy(*state);
    state->Stop();
    int loops = state->loops;
    if (loops < 0) {  // An endless tween ends with its current round.
        double completed = state->roundSeconds > 0 ? (state->time - state->delay) / state->roundSeconds : 0;
        state->loops = int(std::max(completed, 0.0)) + 1;
    }
    bool reachedEnd = state->AdvanceTo(state->Duration());
    state->loops = loops;
    if (reachedEnd) state->End();
}

void Tween::Kill() {
    if (State* state = Get()) state->Kill();
}
bool Tween::IsPlaying() const {
    State* state = Get();
    return state && state->playing;
}
bool Tween::IsAlive() const {
    return Get() != nullptr;
}

void Tween::Step(float gameSeconds, float realSeconds) {
    std::vector<State*>& playing = Pool::Get().playing;
    size_t countBefore = playing.size();
    for (size_t i = 0; i < playing.size(); ++i) {
        State* state = playing[i];
        if (!state->playing) continue;
        if (state->startsNow || i >= countBefore) {
            state->startsNow = false;
            state->ApplyStart();
        } else {
            state->Step(state->realTime ? realSeconds : gameSeconds);
        }
    }
    std::erase_if(playing, [](State* state) {
        if (state->playing) return false;
        state->isInPlayingList = false;
        state->ReturnToPool();
        return true;
    });
}

void Tween::KillAll(Object* target) {
    for (State& state : Pool::Get().tweens)
        if (!state.dead && (!target || state.target == target)) state.Kill();
}
