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

// What a tween can change: how it is read from an object, or from one of its components, and written there.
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

// A course of random points around zero. It depends on its seed alone, so that a shaken camera takes nothing
// from the dice that the game rolls.
struct Shaking {
    float strength = 0;
    int points = 0;
    bool fadeOut = true;
    uint32_t seed = 0;

    Vec2 Point(int n) const {
        if (n <= 0 || n >= points) return {};
        uint32_t mixed = (seed * 2654435761u + uint32_t(n)) * 2246822519u;
        mixed = (mixed ^ mixed >> 15) * 3266489917u;
        float turn = float((mixed ^ mixed >> 16) & 0xffff) / 0xffff - 0.5f;  // half a circle in all
        float angle = std::numbers::pi_v<float> * (float(seed % 7) + float(n) + turn);
        float reach = strength * (fadeOut ? 1 - float(n) / float(points) : 1);
        return {std::cos(angle) * reach, std::sin(angle) * reach};
    }
    Vec2 At(float progress) const {
        float place = progress * float(points);
        int n = int(place);
        return Lerp(Point(n), Point(n + 1), place - float(n));
    }
};

}  // namespace

// One tween in the pool. Its time line begins with the delay and goes on with its rounds.
struct Tween::Running {
    struct Part {  // of a sequence: another tween, or a call
        double at = 0;
        Tween tween{};
        std::function<void()> call{};
        bool over = false;
    };

    uint32_t stamp = 1;
    uint32_t turn = 0;  // counts what interrupts a step that is under way: pause, restart, end
    int busy = 0;       // steps that are under way
    bool dead = true, listed = false;
    bool playing = false, ended = false, fresh = false, begun = false, owned = false;
    bool bound = false, partBound = false, fromGiven = false, sequence = false;
    bool keep = false, realTime = false, toAndFro = false;
    Ease ease = Ease::OutQuad;
    double delay = 0, seconds = 0, time = 0;
    int loops = 1, round = 0;  // the round of a sequence
    double inner = 0;          // and how far it is in it

    Ref<Object> target;
    Ref<Component> component;
    const Property* property = nullptr;
    Values from{}, to{};
    Shaking shaking;
    Vec2 shaken;  // how far it stands from its place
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
    void ShowBackward(double at);
    void Carry(double passed);
    void Play();
    void Stop();
    void End();
    void Kill();
    void Reuse();
    void Add(double at, Part part);

    static Running& Make(Object* target, float seconds);
    static Tween Change(const Property& property, Object* target, const Values& to, float seconds,
                        Component* component = nullptr);
};

struct Tween::Pool {
    std::deque<Running> all;  // never moves what it holds
    std::vector<Running*> free;
    std::vector<Running*> playing;  // in the order in which they began

    static Pool& Get() {
        static Pool& pool = *new Pool;
        return pool;
    }
    Running& Take() {
        if (free.empty())
            for (Running& running : all)
                if (!running.dead && running.Orphan() && !running.owned) running.Kill();
        if (free.empty()) return all.emplace_back();
        Running* running = free.back();
        free.pop_back();
        return *running;
    }
};

namespace {

// Keeps a tween's functions alive while one of them runs.
template <class T>
class BusyGuard {
public:
    explicit BusyGuard(T& running) : running_(running) { ++running_.busy; }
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
    bool back = toAndFro && std::fmod(whole, 2) == 1;
    return float(back ? 1 - progress : progress);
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
        Values now;
        for (size_t i = 0; i < now.size(); ++i) now[i] = Lerp(from[i], to[i], eased);
        property->write(*object, component.Get(), now);
    }
}

// Shows the values of the start in the frame in which it was started. Its time begins after that.
void Tween::Running::ShowStart() {
    for (Part& part : parts) {
        if (part.at > 0 || part.call) break;
        if (Running* running = part.tween.Get()) running->ShowStart();
    }
    if (delay <= 0) Begin();
    if (begun || fromGiven) Show(0);
}

void Tween::Running::Rewind() {
    for (size_t i = parts.size(); i-- > 0;) {
        parts[i].over = false;
        if (Running* running = parts[i].tween.Get()) running->Rewind();
    }
    if (begun) Show(0);
    time = inner = 0;
    round = 0;
}

// Returns false if its own calls have stopped or restarted it on the way.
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

// Goes from one moment at which something begins or ends to the next, so that however late a frame is, its
// calls come in their order and each tween finds what those before it have left.
bool Tween::Running::AdvanceParts(double until) {
    uint32_t before = turn;
    while (true) {
        double next = until;
        for (Part& part : parts) {
            Running* running = part.tween.Get();
            for (double edge : {part.at, part.at + (running ? running->Length() : 0)})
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
            } else if (Running* running = part.tween.Get()) {
                const BusyGuard busy(*running);
                double length = running->Length();
                part.over = part.at + length <= next;
                running->Advance(part.over ? length : next - part.at);
                if (part.over && running->done && turn == before) running->done();
            }
            if (turn != before) return false;
        }
        if (next >= until) return true;
    }
}

// The way back shows values only: its calls are made on the way there.
void Tween::Running::ShowBackward(double at) {
    for (size_t i = parts.size(); i-- > 0;) {
        Running* running = parts[i].tween.Get();
        if (!running || at - parts[i].at > running->Length()) continue;
        running->time = std::max(at - parts[i].at, 0.0);
        if (running->sequence)
            running->ShowBackward(running->time - running->delay);
        else
            running->Show(running->time < running->delay ? 0 : running->Progress());
    }
}

void Tween::Running::Carry(double passed) {
    const BusyGuard busy(*this);
    if (Orphan()) return Kill();
    if (Advance(time + passed) && loops > 0 && time >= Length()) End();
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

// Gives its place back once nothing uses it any more.
void Tween::Running::Reuse() {
    if (!dead || busy > 0 || listed) return;
    std::vector<Part> emptied = std::move(parts);
    for (Part& part : emptied)
        if (part.tween.running_ && part.tween.running_->stamp == part.tween.stamp_)
            part.tween.running_->Kill();
    emptied.clear();
    uint32_t nextStamp = stamp, nextTurn = turn;
    *this = {};
    stamp = nextStamp;
    turn = nextTurn;
    parts = std::move(emptied);
    Pool::Get().free.push_back(this);
}

void Tween::Running::Add(double at, Part part) {
    part.at = at;
    double length = 0;
    if (Running* running = part.tween.Get()) {
        running->Stop();
        running->owned = true;
        if (running->loops < 0) running->loops = 1;
        length = running->Length();
        if (!bound && running->bound) {
            bound = true;
            target = running->target;
        }
    }
    seconds = std::max(seconds, at + length);
    auto place = std::ranges::upper_bound(parts, at, {}, &Part::at);
    parts.insert(place, std::move(part));
}

Tween::Tween(Running& running) : running_(&running), stamp_(running.stamp) {}

Tween::Running* Tween::Get() const {
    return running_ && running_->stamp == stamp_ && !running_->Orphan() ? running_ : nullptr;
}

Tween::Running& Tween::Running::Make(Object* target, float seconds) {
    Running& running = Pool::Get().Take();
    running.dead = false;
    running.seconds = std::max(seconds, 0.f);
    running.bound = target != nullptr;
    running.target = target;
    return running;
}

Tween Tween::Running::Change(const Property& property, Object* target, const Values& to, float seconds,
                             Component* component) {
    Running& running = Make(target, seconds);
    running.property = &property;
    running.component = component;
    running.partBound = component != nullptr;
    running.to = to;
    running.Play();
    return Tween(running);
}

Tween Tween::Run(Object* target, float seconds, std::function<void(float)> set) {
    Running& running = Running::Make(target, seconds);
    running.set = std::move(set);
    running.Play();
    return Tween(running);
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
    Running& running = Running::Make(target, 0);
    running.sequence = true;
    return Tween(running);
}

Tween& Tween::Append(Tween part) {
    if (Running* running = Get()) running->Add(running->seconds, {.tween = part});
    return *this;
}
Tween& Tween::Insert(float at, Tween part) {
    if (Running* running = Get()) running->Add(at, {.tween = part});
    return *this;
}
Tween& Tween::Wait(float seconds) {
    if (Running* running = Get()) running->seconds += seconds;
    return *this;
}
Tween& Tween::Call(std::function<void()> call) {
    if (Running* running = Get(); running && call) running->Add(running->seconds, {.call = std::move(call)});
    return *this;
}

Tween& Tween::From(float value) {
    if (Running* running = Get()) {
        running->from.fill(value);
        running->fromGiven = true;
    }
    return *this;
}
Tween& Tween::With(Ease ease) {
    if (Running* running = Get()) running->ease = ease;
    return *this;
}
Tween& Tween::After(float seconds) {
    if (Running* running = Get()) running->delay = seconds;
    return *this;
}
Tween& Tween::Loop(int times, bool toAndFro) {
    if (Running* running = Get()) {
        running->loops = times == 0 ? 1 : times;
        running->toAndFro = toAndFro;
    }
    return *this;
}
Tween& Tween::OnRealTime() {
    if (Running* running = Get()) running->realTime = true;
    return *this;
}
Tween& Tween::Keep() {
    if (Running* running = Get()) running->keep = true;
    return *this;
}
Tween& Tween::OnDone(std::function<void()> call) {
    if (Running* running = Get()) running->done = std::move(call);
    return *this;
}

void Tween::Play() {
    if (Running* running = Get()) running->Play();
}
void Tween::Pause() {
    if (Running* running = Get()) running->Stop();
}

void Tween::Restart() {
    Running* running = Get();
    if (!running || running->owned) return;
    running->Stop();
    running->Rewind();
    running->ended = false;
    running->Play();
}

void Tween::Finish() {
    Running* running = Get();
    if (!running || running->ended || running->owned) return;
    const BusyGuard busy(*running);
    running->Stop();
    int loops = running->loops;
    if (loops < 0) {  // an endless one ends with the round that it is in
        double passed = running->seconds > 0 ? (running->time - running->delay) / running->seconds : 0;
        running->loops = int(std::max(passed, 0.0)) + 1;
    }
    bool arrived = running->Advance(running->Length());
    running->loops = loops;
    if (arrived) running->End();
}

void Tween::Kill() {
    if (Running* running = Get()) running->Kill();
}
bool Tween::Playing() const {
    Running* running = Get();
    return running && running->playing;
}
bool Tween::Alive() const {
    return Get() != nullptr;
}

void Tween::Step(float gameSeconds, float realSeconds) {
    std::vector<Running*>& playing = Pool::Get().playing;
    size_t count = playing.size();
    for (size_t i = 0; i < playing.size(); ++i) {
        Running* running = playing[i];
        if (!running->playing) continue;
        if (running->fresh || i >= count) {
            running->fresh = false;
            running->ShowStart();
        } else {
            running->Carry(running->realTime ? realSeconds : gameSeconds);
        }
    }
    std::erase_if(playing, [](Running* running) {
        if (running->playing) return false;
        running->listed = false;
        running->Reuse();
        return true;
    });
}

void Tween::KillAll(Object* target) {
    for (Running& running : Pool::Get().all)
        if (!running.dead && (!target || running.target == target)) running.Kill();
}
