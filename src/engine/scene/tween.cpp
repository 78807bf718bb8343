/*
 * Runs timed changes of object values, with states from a pool and handles that refer to them. The
 * static functions take a state, fill it in and return a handle for further settings. Tween::Step
 * then advances the living tweens once a frame: each waits for its delay, reads its start value,
 * applies eased values and ends. Ending only marks the state as dead and raises its generation,
 * and the sweep in Tween::Step returns it to the pool. Nothing takes a lock, so all calls belong
 * on one thread.
 */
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
    // The component is null for properties of the object itself. Properties with fewer than four
    // values leave the others at 0 when read and ignore them when written.
    Values (*read)(const Object&, Component*);
    void (*write)(Object&, Component*, const Values&);
};

const Property PositionProperty{
    [](const Object& o, Component*) { return Values{o.Position().x, o.Position().y, o.Position().z}; },
    [](Object& o, Component*, const Values& v) { o.SetPosition(Vec3(v[0], v[1], v[2])); }};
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
    uint32_t seed = 0;

    // Gives the offset at one corner of the path. The first and the last corner are zero, so a
    // shake begins and ends at the object's own place.
    Vec2 Point(int index) const {
        if (index <= 0 || index >= points) return {};
        uint32_t mixed = (seed * 2654435761u + uint32_t(index)) * 2246822519u;
        mixed = (mixed ^ mixed >> 15) * 3266489917u;
        float halfTurns = float((mixed ^ mixed >> 16) & 0xffff) / 0xffff - 0.5f;  // -0.5 to 0.5.
        // Each index adds a half turn, which switches the side, and the random part tilts the
        // direction by up to 90 degrees. The seed adds whole half turns, so it decides which side
        // comes first.
        float angle = std::numbers::pi_v<float> * (float(seed % 7) + float(index) + halfTurns);
        float distance = strength * (1 - float(index) / float(points));
        return {std::cos(angle) * distance, std::sin(angle) * distance};
    }
    // Blends the two corners around the progress. With 5 points, progress 0.5 is position 2.5,
    // halfway between corners 2 and 3. At progress 1 both corners are zero.
    Vec2 OffsetAt(float progress) const {
        float position = progress * float(points);
        int index = int(position);
        return Lerp(Point(index), Point(index + 1), position - float(index));
    }
};

}  // namespace

// A tween in the pool. Its time begins with the delay.
struct Tween::State {
    uint32_t generation = 1;  // Changes when the tween ends, which makes old handles empty.
    bool alive = false;
    bool startsNow = false;  // Set if the tween is created during a frame. Its first step is then ApplyStart.
    bool begun = false;      // True once the delay has passed.
    // These flags are needed because an empty Ref alone can't tell a destroyed target from one
    // that was never given.
    bool hasTarget = false, hasComponent = false, hasStartValue = false;
    bool realTime = false, endless = false;
    Ease ease = Ease::OutQuad;
    double delay = 0, duration = 0, time = 0;  // The duration doesn't include the delay.

    Ref<Object> target;
    Ref<Component> component;
    const Property* property = nullptr;
    Values from{}, to{};
    ShakePath shake;
    Vec2 shakeOffset;
    std::function<void(float)> setValue;
    std::function<void()> onDone;

    bool HasLostTarget() const { return (hasTarget && !target) || (hasComponent && !component); }
    float Progress() const;
    void Begin();
    void Apply(float progress);
    void ApplyStart();
    void Step(double elapsed);
    void End();
    void Kill();

    static State& Create(Object* target, float seconds);
    static Tween Animate(const Property& property, Object* target, const Values& to, float seconds,
                         Component* component = nullptr);
};

struct Tween::Pool {
    std::deque<State> tweens;  // A deque never moves its elements.
    std::vector<State*> free;
    // Sorted by the time of starting. A tween that has ended stays until the end of the next step, so that
    // its functions aren't destroyed while they run.
    std::vector<State*> playing;

    static Pool& Get() {
        static Pool& pool = *new Pool;
        return pool;
    }
    State& Acquire() {
        if (free.empty()) return tweens.emplace_back();
        State* state = free.back();
        free.pop_back();
        return *state;
    }
};

// Counts the time after the delay in rounds of the duration. With delay 0.5, duration 1 and time
// 2.75 that is 2.25 rounds, so an endless tween is at 0.25. A duration of 0 counts as complete,
// which also avoids a division by zero.
float Tween::State::Progress() const {
    if (duration <= 0) return 1;
    const double rounds = (time - delay) / duration;
    return float(endless ? rounds - std::floor(rounds) : std::min(rounds, 1.0));
}

// Takes effect once per tween, after the delay or from Finish. Reading the start value this late
// lets a delayed tween continue from wherever the object is by then.
void Tween::State::Begin() {
    if (std::exchange(begun, true)) return;
    if (property && target && !hasStartValue) from = property->read(*target, component.Get());
}

// A tween uses one of three ways: a function, a shake or a property. If it has none, it only
// measures time.
void Tween::State::Apply(float progress) {
    if (HasLostTarget()) return;
    const float eased = ApplyEase(ease, progress);
    if (setValue) {
        setValue(eased);
    } else if (shake.points > 0) {
        const Vec2 offset = shake.OffsetAt(progress);
        // Moves by the difference between the new and the previous offset, so other movements of
        // the object during the shake are kept. From offset 2 to offset -1, the object moves by
        // -3.
        target->SetPosition(target->Position().XY() + offset - shakeOffset);
        shakeOffset = offset;
    } else if (property) {
        Values values;
        for (size_t i = 0; i < values.size(); ++i) values[i] = Lerp(from[i], to[i], eased);
        property->write(*target, component.Get(), values);
    }
}

// Applies the start value, without any time passing. Replaces the first step of a tween that is created
// during a frame.
void Tween::State::ApplyStart() {
    startsNow = false;
    if (delay <= 0) Begin();
    // Without a given start value, a tween that still waits has nothing to show, because `from`
    // hasn't been read yet.
    if (begun || hasStartValue) Apply(0);
}

void Tween::State::Step(double elapsed) {
    if (HasLostTarget()) return Kill();
    if (startsNow) return ApplyStart();
    // Shows a given start value while the delay is still running, instead of leaving the old value
    // visible until then.
    if (time == 0 && hasStartValue && elapsed < delay) Apply(0);
    time += elapsed;
    if (time < delay) return;
    Begin();
    Apply(Progress());
    // The function called by Apply may have killed or finished this tween, and then End must not
    // run again.
    if (alive && !endless && time >= delay + duration) End();
}

// Kills first, so that the handle is already empty when onDone runs. The state keeps its functions
// until the sweep in Tween::Step, so onDone can still be called here.
void Tween::State::End() {
    Kill();
    if (onDone) onDone();
}

void Tween::State::Kill() {
    if (!alive) return;
    if (shake.points > 0) Apply(0);
    alive = false;
    ++generation;
}

Tween::Tween(State& state) : state_(&state), generation_(state.generation) {}

// Also null as soon as the target is destroyed, even before the next step has killed the tween.
Tween::State* Tween::Get() const {
    return state_ && state_->generation == generation_ && !state_->HasLostTarget() ? state_ : nullptr;
}

Tween::State& Tween::State::Create(Object* target, float seconds) {
    Pool& pool = Pool::Get();
    State& state = pool.Acquire();
    state.alive = true;
    state.startsNow = World::IsStepping();
    state.duration = std::max(seconds, 0.f);
    state.hasTarget = target != nullptr;
    state.target = target;
    pool.playing.push_back(&state);
    return state;
}

// The target must not be null, because the property is written to it. The state keeps the
// property's address, so it must be a lasting constant like those above.
Tween Tween::State::Animate(const Property& property, Object* target, const Values& to, float seconds,
                            Component* component) {
    State& state = Create(target, seconds);
    state.property = &property;
    state.component = component;
    state.hasComponent = component != nullptr;
    state.to = to;
    return Tween(state);
}

Tween Tween::Run(Object* target, float seconds, std::function<void(float)> set) {
    State& state = State::Create(target, seconds);
    state.setValue = std::move(set);
    return Tween(state);
}

Tween Tween::Move(Object* target, Vec3 to, float seconds) {
    return State::Animate(PositionProperty, target, {to.x, to.y, to.z}, seconds);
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
    // With nothing to tint, an empty tween still runs for the same time, so that onDone is called
    // as usual.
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

Tween Tween::Shake(Object* target, float seconds, float strength, int vibrato) {
    static uint32_t lastSeed = 0;
    Tween shake = Run(target, seconds, {}).SetEase(Ease::Linear);
    // At least 2, because only corners between the first and the last move the object. 0.5 seconds
    // with a vibrato of 10 give 5 points.
    int points = std::max(2, int(seconds * float(vibrato)));
    shake.state_->shake = {strength, points, ++lastSeed};
    return shake;
}

Tween& Tween::StartFrom(float value) {
    if (State* state = Get()) {
        // Fills all four values, so that one number serves both axes of Scale.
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
Tween& Tween::Loop() {
    if (State* state = Get()) state->endless = true;
    return *this;
}
Tween& Tween::UseRealTime() {
    if (State* state = Get()) state->realTime = true;
    return *this;
}
Tween& Tween::OnDone(std::function<void()> call) {
    if (State* state = Get()) state->onDone = std::move(call);
    return *this;
}

// Also works during the delay, since Begin reads the start value first. An endless tween ends here
// too, and onDone is called.
void Tween::Finish() {
    State* state = Get();
    if (!state) return;
    state->Begin();
    state->Apply(1);
    if (state->alive) state->End();
}

void Tween::Kill() {
    if (State* state = Get()) state->Kill();
}
bool Tween::IsAlive() const {
    return Get() != nullptr;
}

void Tween::Step(float gameSeconds, float realSeconds) {
    Pool& pool = Pool::Get();
    for (size_t i = 0; i < pool.playing.size(); ++i)  // The functions that a tween calls may create others.
        if (State& state = *pool.playing[i]; state.alive)
            state.Step(state.realTime ? realSeconds : gameSeconds);
    // Resets dead states only after the loop, when it no longer runs any of their functions.
    // Keeping the generation prevents an old handle from matching the next tween in the same
    // state.
    std::erase_if(pool.playing, [&pool](State* state) {
        if (state->alive) return false;
        *state = State{.generation = state->generation};
        pool.free.push_back(state);
        return true;
    });
}

void Tween::KillAll(Object* target) {
    for (State& state : Pool::Get().tweens)
        if (!target || state.target == target) state.Kill();
}
