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

const Property Place{
    [](const Object& o, Component*) { return Values{o.Position().x, o.Position().y, o.Position().z}; },
    [](Object& o, Component*, const Values& v) { o.SetPosition(Vec3(v[0], v[1], v[2])); }};
const Property PlaceX{
    [](const Object& o, Component*) { return Values{o.Position().x}; },
    [](Object& o, Component*, const Values& v) { o.SetPosition(Vec2{v[0], o.Position().y}); }};
const Property PlaceY{
    [](const Object& o, Component*) { return Values{o.Position().y}; },
    [](Object& o, Component*, const Values& v) { o.SetPosition(Vec2{o.Position().x, v[0]}); }};
const Property AnchoredPlace{
    [](const Object& o, Component*) { return Values{o.Anchored().x, o.Anchored().y}; },
    [](Object& o, Component*, const Values& v) { o.SetAnchored({v[0], v[1]}); }};
const Property Size{[](const Object& o, Component*) { return Values{o.Scale().x, o.Scale().y}; },
                    [](Object& o, Component*, const Values& v) { o.SetScale({v[0], v[1]}); }};
const Property Angle{[](const Object& o, Component*) { return Values{o.Rotation()}; },
                     [](Object& o, Component*, const Values& v) { o.SetRotation(v[0]); }};
const Property DrawnColor{[](const Object&, Component* c) {
                              const Color& color = static_cast<Drawable*>(c)->color;
                              return Values{color.r, color.g, color.b, color.a};
                          },
                          [](Object&, Component* c, const Values& v) {
                              static_cast<Drawable*>(c)->color = {v[0], v[1], v[2], v[3]};
                          }};
const Property DrawnAlpha{
    [](const Object&, Component* c) { return Values{static_cast<Drawable*>(c)->color.a}; },
    [](Object&, Component* c, const Values& v) { static_cast<Drawable*>(c)->color.a = v[0]; }};
const Property GroupAlpha{
    [](const Object&, Component* c) { return Values{static_cast<Group*>(c)->alpha}; },
    [](Object&, Component* c, const Values& v) { static_cast<Group*>(c)->alpha = v[0]; }};

// Random offsets for a shaken object. They depend only on the seed and not on Dice(), so that a shaken camera
// doesn't change the results of a battle.
struct Shaking {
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
    Vec2 At(float progress) const {
        float position = progress * float(points);
        int index = int(position);
        return Lerp(Point(index), Point(index + 1), position - float(index));
    }
};

}  // namespace

// A tween in the pool. Its time begins with the delay, followed by the rounds of its loop.
struct Tween::Running {
    // An entry of a sequence: another tween, or a function to call.
    struct Part {
        double at = 0;
        Tween tween{};
        std::function<void()> call{};
        bool over = false;
    };

    uint32_t stamp = 1;  // Changes when the tween ends, so that old handles no longer refer to it.
    uint32_t turn = 0;   // Counts pauses, restarts and ends, so that a running step notices them.
    int busy = 0;        // Calls of its functions that haven't returned.
    bool dead = true, listed = false;
    bool playing = false, ended = false, fresh = false, begun = false, owned = false;
    bool bound = false, partBound = false, fromGiven = false, sequence = false;
    bool keep = false, realTime = false, toAndFro = false;
    Ease ease = Ease::OutQuad;
    double delay = 0, seconds = 0, time = 0;
    int loops = 1, round = 0;  // Only sequences count their rounds.
    double inner = 0;          // Seconds since the start of a sequence's round.

    Ref<Object> target;
    Ref<Component> component;
    const Property* property = nullptr;
    Values from{}, to{};
    Shaking shaking;
    Vec2 shaken;
    std::function<void(float)> set;
    std::function<void()> done;
    std::vector<Part> parts;

    bool Orphan() const { return (bound && !target) || (partBound && !component); }
    double Length() const { return delay + seconds * std::max(loops, 1); }
    float Progress() const;
    void Begin();
    void Show(float progress);
    void ShowStart();
    void Rewind();
    bool Advance(double until);
    bool AdvanceParts(double until);
    void ShowBackward(double timeInRound);
    void Carry(double elapsed);
    void Play();
    void Stop();
    void End();
    void Kill();
    void Reuse();
    void Add(double startTime, Part part);

    static Running& Make(Object* target, float seconds);
    static Tween Change(const Property& property, Object* target, const Values& to, float seconds,
                        Component* component = nullptr);
};

struct Tween::Pool {
    std::deque<Running> all;  // A deque never moves its elements.
    std::vector<Running*> free;
    std::vector<Running*> playing;  // Sorted by the time of starting.

    static Pool& Get() {
        static Pool& pool = *new Pool;
        return pool;
    }
    Running& Take() {
        if (free.empty())
            for (Running& state : all)
                if (!state.dead && state.Orphan() && !state.owned) state.Kill();
        if (free.empty()) return all.emplace_back();
        Running* state = free.back();
        free.pop_back();
        return *state;
    }
};

namespace {

// Keeps a tween's functions alive while one of them runs.
template <class T>
class BusyGuard {
public:
    explicit BusyGuard(T& state) : running_(state) { ++running_.busy; }
    ~BusyGuard() {
        --running_.busy;
        running_.Reuse();
    }

private:
    T& running_;
};

}  // namespace

float Tween::Running::Progress() const {
    if (seconds <= 0) return toAndFro && loops % 2 == 0 ? 0 : 1;
    double rounds = (time - delay) / seconds;
    double whole = std::floor(rounds);
    if (loops > 0) whole = std::min(whole, loops - 1.0);
    double progress = std::min(rounds - whole, 1.0);
    bool backward = toAndFro && std::fmod(whole, 2) == 1;
    return float(backward ? 1 - progress : progress);
}

void Tween::Running::Begin() {
    if (begun) return;
    begun = true;
    Object* object = target.Get();
    if (property && object && !fromGiven) from = property->read(*object, component.Get());
}

void Tween::Running::Show(float progress) {
    Object* object = target.Get();
    if (Orphan()) return;
    float eased = Eased(ease, progress);
    if (set) {
        set(eased);
    } else if (shaking.points > 0) {
        Vec2 offset = shaking.At(progress);
        object->SetPosition(object->Position().XY() + offset - shaken);
        shaken = offset;
    } else if (property) {
        Values values;
        for (size_t i = 0; i < values.size(); ++i) values[i] = Lerp(from[i], to[i], eased);
        property->write(*object, component.Get(), values);
    }
}

// Applies the start values in the frame in which the tween is started. Its time begins with the next frame.
void Tween::Running::ShowStart() {
    for (Part& part : parts) {
        if (part.at > 0 || part.call) break;
        if (Running* state = part.tween.Get()) state->ShowStart();
    }
    if (delay <= 0) Begin();
    if (begun || fromGiven) Show(0);
}

void Tween::Running::Rewind() {
    for (size_t i = parts.size(); i-- > 0;) {
        parts[i].over = false;
        if (Running* state = parts[i].tween.Get()) state->Rewind();
    }
    if (begun) Show(0);
    time = inner = 0;
    round = 0;
}

// Returns false if one of its own calls has stopped or restarted it.
bool Tween::Running::Advance(double until) {
    const BusyGuard busy(*this);
    uint32_t before = turn;
    if (until < delay) {
        if (time == 0 && fromGiven) Show(0);
        time = until;
        return true;
    }
    Begin();
    if (!sequence) {
        time = loops > 0 ? std::min(until, Length()) : until;
        Show(Progress());
        return turn == before;
    }
    while (true) {
        double end = delay + seconds * (round + 1);
        double next = until >= end ? seconds : until - delay - seconds * round;
        if (toAndFro && round % 2 == 1)
            ShowBackward(seconds - next);
        else if (!AdvanceParts(next))
            return false;
        time = std::min(until, end);
        if (until < end || round + 1 == loops) return true;
        int rounds = round + 1;
        if (!toAndFro || rounds % 2 == 0) Rewind();
        round = rounds;
        time = end;
        inner = 0;
        if (seconds <= 0) return true;
    }
}

// Advances in steps from one start or end of a part to the next. So the calls are made in the right order
// even in a long frame, and each tween starts from the values that the tweens before it have reached.
bool Tween::Running::AdvanceParts(double until) {
    uint32_t before = turn;
    while (true) {
        double next = until;
        for (Part& part : parts) {
            Running* state = part.tween.Get();
            for (double edge : {part.at, part.at + (state ? state->Length() : 0)})
                if (edge > inner && edge < next) next = edge;
        }
        inner = next;
        time = delay + seconds * round + inner;
        for (size_t i = 0; i < parts.size() && parts[i].at <= next; ++i) {
            Part& part = parts[i];
            if (part.over) continue;
            if (part.call) {
                part.over = true;
                part.call();
            } else if (Running* state = part.tween.Get()) {
                const BusyGuard busy(*state);
                double length = state->Length();
                part.over = part.at + length <= next;
                state->Advance(part.over ? length : next - part.at);
                if (part.over && state->done && turn == before) state->done();
            }
            if (turn != before) return false;
        }
        if (next >= until) return true;
    }
}

// Applies the values for a time in a backward round. Only forward rounds make calls.
void Tween::Running::ShowBackward(double timeInRound) {
    for (size_t i = parts.size(); i-- > 0;) {
        Running* state = parts[i].tween.Get();
        if (!state || timeInRound - parts[i].at > state->Length()) continue;
        state->time = std::max(timeInRound - parts[i].at, 0.0);
        if (state->sequence)
            state->ShowBackward(state->time - state->delay);
        else
            state->Show(state->time < state->delay ? 0 : state->Progress());
    }
}

void Tween::Running::Carry(double elapsed) {
    const BusyGuard busy(*this);
    if (Orphan()) return Kill();
    if (Advance(time + elapsed) && loops > 0 && time >= Length()) End();
}

void Tween::Running::Play() {
    if (playing || ended || owned) return;
    playing = true;
    fresh = World::Stepping();
    if (listed) return;
    listed = true;
    Pool::Get().playing.push_back(this);
}

void Tween::Running::Stop() {
    playing = false;
    ++turn;
}

void Tween::Running::End() {
    Stop();
    ended = true;
    if (done) done();
    if (!playing && !keep) Kill();
}

void Tween::Running::Kill() {
    if (dead) return;
    if (shaking.points > 0) Show(0);
    Stop();
    dead = true;
    ++stamp;
    Reuse();
}

// Returns the tween to the pool when nothing uses it any more.
void Tween::Running::Reuse() {
    if (!dead || busy > 0 || listed) return;
    std::vector<Part> oldParts = std::move(parts);
    for (Part& part : oldParts)
        if (part.tween.running_ && part.tween.running_->stamp == part.tween.stamp_)
            part.tween.running_->Kill();
    oldParts.clear();
    uint32_t nextStamp = stamp, nextTurn = turn;
    *this = {};
    stamp = nextStamp;
    turn = nextTurn;
    parts = std::move(oldParts);
    Pool::Get().free.push_back(this);
}

void Tween::Running::Add(double startTime, Part part) {
    part.at = startTime;
    double length = 0;
    if (Running* state = part.tween.Get()) {
        state->Stop();
        state->owned = true;
        if (state->loops < 0) state->loops = 1;
        length = state->Length();
        if (!bound && state->bound) {
            bound = true;
            target = state->target;
        }
    }
    seconds = std::max(seconds, startTime + length);
    auto position = std::ranges::upper_bound(parts, startTime, {}, &Part::at);
    parts.insert(position, std::move(part));
}

Tween::Tween(Running& state) : running_(&state), stamp_(state.stamp) {}

Tween::Running* Tween::Get() const {
    return running_ && running_->stamp == stamp_ && !running_->Orphan() ? running_ : nullptr;
}

Tween::Running& Tween::Running::Make(Object* target, float seconds) {
    Running& state = Pool::Get().Take();
    state.dead = false;
    state.seconds = std::max(seconds, 0.f);
    state.bound = target != nullptr;
    state.target = target;
    return state;
}

Tween Tween::Running::Change(const Property& property, Object* target, const Values& to, float seconds,
                             Component* component) {
    Running& state = Make(target, seconds);
    state.property = &property;
    state.component = component;
    state.partBound = component != nullptr;
    state.to = to;
    state.Play();
    return Tween(state);
}

Tween Tween::Run(Object* target, float seconds, std::function<void(float)> set) {
    Running& state = Running::Make(target, seconds);
    state.set = std::move(set);
    state.Play();
    return Tween(state);
}

Tween Tween::Move(Object* target, Vec3 to, float seconds) {
    return Running::Change(Place, target, {to.x, to.y, to.z}, seconds);
}
Tween Tween::MoveX(Object* target, float to, float seconds) {
    return Running::Change(PlaceX, target, {to}, seconds);
}
Tween Tween::MoveY(Object* target, float to, float seconds) {
    return Running::Change(PlaceY, target, {to}, seconds);
}
Tween Tween::Anchored(Object* target, Vec2 to, float seconds) {
    return Running::Change(AnchoredPlace, target, {to.x, to.y}, seconds);
}
Tween Tween::Scale(Object* target, Vec2 to, float seconds) {
    return Running::Change(Size, target, {to.x, to.y}, seconds);
}
Tween Tween::Rotate(Object* target, float toDegrees, float seconds) {
    return Running::Change(Angle, target, {toDegrees}, seconds);
}

Tween Tween::Tint(Object* target, Color to, float seconds) {
    auto* drawable = target->Get<Drawable>();
    if (!drawable) return Run(target, seconds, {});
    return Running::Change(DrawnColor, target, {to.r, to.g, to.b, to.a}, seconds, drawable);
}

Tween Tween::Fade(Object* target, float toAlpha, float seconds) {
    if (auto* group = target->Get<Group>())
        return Running::Change(GroupAlpha, target, {toAlpha}, seconds, group);
    if (auto* drawable = target->Get<Drawable>())
        return Running::Change(DrawnAlpha, target, {toAlpha}, seconds, drawable);
    return Run(target, seconds, {});
}

Tween Tween::Shake(Object* target, float seconds, float strength, int vibrato, bool fadeOut) {
    static uint32_t count = 0;
    Tween shake = Run(target, seconds, {}).With(Ease::Linear);
    int points = std::max(2, int(seconds * float(vibrato)));
    shake.running_->shaking = {strength, points, fadeOut, ++count};
    return shake;
}

Tween Tween::Sequence(Object* target) {
    Running& state = Running::Make(target, 0);
    state.sequence = true;
    return Tween(state);
}

Tween& Tween::Append(Tween part) {
    if (Running* state = Get()) state->Add(state->seconds, {.tween = part});
    return *this;
}
Tween& Tween::Insert(float startTime, Tween part) {
    if (Running* state = Get()) state->Add(startTime, {.tween = part});
    return *this;
}
Tween& Tween::Wait(float seconds) {
    if (Running* state = Get()) state->seconds += seconds;
    return *this;
}
Tween& Tween::Call(std::function<void()> call) {
    if (Running* state = Get(); state && call) state->Add(state->seconds, {.call = std::move(call)});
    return *this;
}

Tween& Tween::From(float value) {
    if (Running* state = Get()) {
        state->from.fill(value);
        state->fromGiven = true;
    }
    return *this;
}
Tween& Tween::With(Ease ease) {
    if (Running* state = Get()) state->ease = ease;
    return *this;
}
Tween& Tween::After(float seconds) {
    if (Running* state = Get()) state->delay = seconds;
    return *this;
}
Tween& Tween::Loop(int times, bool pingPong) {
    if (Running* state = Get()) {
        state->loops = times == 0 ? 1 : times;
        state->toAndFro = pingPong;
    }
    return *this;
}
Tween& Tween::OnRealTime() {
    if (Running* state = Get()) state->realTime = true;
    return *this;
}
Tween& Tween::Keep() {
    if (Running* state = Get()) state->keep = true;
    return *this;
}
Tween& Tween::OnDone(std::function<void()> call) {
    if (Running* state = Get()) state->done = std::move(call);
    return *this;
}

void Tween::Play() {
    if (Running* state = Get()) state->Play();
}
void Tween::Pause() {
    if (Running* state = Get()) state->Stop();
}

void Tween::Restart() {
    Running* state = Get();
    if (!state || state->owned) return;
    state->Stop();
    state->Rewind();
    state->ended = false;
    state->Play();
}

void Tween::Finish() {
    Running* state = Get();
    if (!state || state->ended || state->owned) return;
    const BusyGuard busy(*state);
    state->Stop();
    int loops = state->loops;
    if (loops < 0) {  // An endless tween ends with its current round.
        double completed = state->seconds > 0 ? (state->time - state->delay) / state->seconds : 0;
        state->loops = int(std::max(completed, 0.0)) + 1;
    }
    bool reachedEnd = state->Advance(state->Length());
    state->loops = loops;
    if (reachedEnd) state->End();
}

void Tween::Kill() {
    if (Running* state = Get()) state->Kill();
}
bool Tween::Playing() const {
    Running* state = Get();
    return state && state->playing;
}
bool Tween::Alive() const {
    return Get() != nullptr;
}

void Tween::Step(float gameSeconds, float realSeconds) {
    std::vector<Running*>& playing = Pool::Get().playing;
    size_t count = playing.size();
    for (size_t i = 0; i < playing.size(); ++i) {
        Running* state = playing[i];
        if (!state->playing) continue;
        if (state->fresh || i >= count) {
            state->fresh = false;
            state->ShowStart();
        } else {
            state->Carry(state->realTime ? realSeconds : gameSeconds);
        }
    }
    std::erase_if(playing, [](Running* state) {
        if (state->playing) return false;
        state->listed = false;
        state->Reuse();
        return true;
    });
}

void Tween::KillAll(Object* target) {
    for (Running& state : Pool::Get().all)
        if (!state.dead && (!target || state.target == target)) state.Kill();
}
