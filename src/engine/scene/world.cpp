#include "engine/scene/world.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <mutex>
#include <utility>

#include "engine/background.h"
#include "engine/base/clock.h"
#include "engine/base/http.h"
#include "engine/base/log.h"
#include "engine/draw/screen.h"
#include "engine/draw/sprite.h"
#include "engine/input/input.h"
#include "engine/scene/tween.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"

namespace {

struct Times {
    float delta = 0, unscaled = 0, scale = 1;
    double game = 0, real = 0;
    double physicsOwed = 0;
};
Times times;
Holds freezes;

// After a long pause a frame skips all further physics steps, and the battle continues from where it was.
constexpr int MaxPhysicsSteps = 50;

}  // namespace

namespace Time {

float Delta() {
    return times.delta;
}
float Unscaled() {
    return times.unscaled;
}
double Game() {
    return times.game;
}
double Real() {
    return times.real;
}
float Scale() {
    return freezes.Any() ? 0 : times.scale;
}
void SetScale(float scale) {
    times.scale = std::max(scale, 0.f);
}

Hold Freeze() {
    return freezes.Take();
}

}  // namespace Time

struct World::State {
    // The components that override a kind of step, in the order in which they became active. A removed
    // component leaves a null, so that the indices don't change during a step.
    struct StepList {
        void (Component::*step)();
        bool Component::* has;
        int Component::* slot;
        std::vector<Component*> items;
        bool gaps = false;

        void Add(Component* component) {
            if (!(component->*has)) return;
            component->*slot = int(items.size());
            items.push_back(component);
        }
        void Remove(Component* component) {
            int& index = component->*slot;
            if (index < 0) return;
            items[index] = nullptr;
            index = -1;
            gaps = true;
        }
        void Close() {
            if (!gaps) return;
            gaps = false;
            std::erase(items, nullptr);
            for (size_t i = 0; i < items.size(); ++i) items[i]->*slot = int(i);
        }
        void Step() {
            Close();
            size_t count = items.size();  // Components that are added meanwhile wait for the next step.
            for (size_t i = 0; i < count; ++i)
                if (Component* component = items[i]) (component->*step)();
        }
    };

    State() : top(new Object("")) {
        top->active_ = true;
        persistent = top->AddChild("persistent");
        scene = top->AddChild("scene");
    }

    void Start();
    void Sweep();
    bool RunPosts();  // Returns false if there were none.
    void Load();

    std::unique_ptr<Object> top;
    Object* persistent;
    Object* scene;

    StepList frames{&Component::Frame, &Component::hasFrame_, &Component::frameSlot_, {}};
    StepList physics{&Component::PhysicsStep, &Component::hasPhysics_, &Component::physicsSlot_, {}};
    StepList lates{&Component::LateFrame, &Component::hasLate_, &Component::lateSlot_, {}};
    std::vector<Component*> awaitingStart;
    std::vector<std::unique_ptr<Object>> buriedObjects;
    std::vector<std::unique_ptr<Component>> buriedComponents;

    std::mutex postMutex;
    std::vector<std::function<void()>> posts;

    std::shared_ptr<Loading> loading;
    std::string loadingName;
    Object* loadingRoot = nullptr;

    Vec2 screen;
    bool stepping = false;
    std::atomic<bool> quitting = false;
};

World::State& World::Get() {
    // Never freed, because static objects may still use it in their destructors.
    static State& state = *new State;
    return state;
}

void World::State::Start() {
    for (size_t i = 0; i < awaitingStart.size(); ++i) {
        Component* component = awaitingStart[i];
        component->awaitsStart_ = false;
        if (!component->running_ || component->started_) continue;
        component->started_ = true;
        component->Started();
    }
    awaitingStart.clear();
}

void World::State::Sweep() {
    if (buriedObjects.empty() && buriedComponents.empty()) return;
    std::erase_if(awaitingStart, [](Component* component) { return component->ended_; });
    // Destructors may add further objects, which are freed the next time.
    auto objects = std::exchange(buriedObjects, {});
    auto components = std::exchange(buriedComponents, {});
}

bool World::State::RunPosts() {
    std::vector<std::function<void()>> calls;
    {
        std::lock_guard lock(postMutex);
        calls.swap(posts);
    }
    for (auto& call : calls) call();
    return !calls.empty();
}

void World::State::Load() {
    if (!loading) return;
    auto current = loading;
    auto finish = [&](std::string error) {
        current->error = std::move(error);
        current->done = true;
        loading = nullptr;
        loadingRoot = nullptr;
    };
    if (!loadingRoot) {
        if (Pictures::Loading() > 0) return;  // The new scene may need pictures that are still being drawn.
        Object* root = top->AddChild("scene");
        root->SetActive(false);
        loadingRoot = root;
        if (!ScreenFile::Load(loadingName, root)) {
            root->Destroy();
            finish("The scene \"" + loadingName + "\" can't be loaded");
            Log::Error("{}", current->error);
            return;
        }
        current->progress = 0.5f;
    } else if (Pictures::Loading() == 0) {
        current->progress = 0.9f;
        if (!current->allowed) return;
        Object* oldScene = std::exchange(scene, loadingRoot);
        oldScene->Destroy();
        scene->SetActive(true);
        current->progress = 1;
        finish({});
    }
}

void World::Enlist(Component* component) {
    State& state = Get();
    state.frames.Add(component);
    state.physics.Add(component);
    state.lates.Add(component);
    if (component->started_ || component->awaitsStart_) return;
    component->awaitsStart_ = true;
    state.awaitingStart.push_back(component);
}

void World::Dismiss(Component* component) {
    State& state = Get();
    state.frames.Remove(component);
    state.physics.Remove(component);
    state.lates.Remove(component);
}

void World::Bury(std::unique_ptr<Object> object) {
    Get().buriedObjects.push_back(std::move(object));
}

void World::Bury(std::unique_ptr<Component> component) {
    Get().buriedComponents.push_back(std::move(component));
}

void World::Step(double realSeconds) {
    State& state = Get();
    state.stepping = true;

    // Handles responses before the clock advances, so that a local server gets the same times in every run.
    Http().Poll(Clock::IsVirtual());
    if (Clock::IsVirtual()) Clock::Advance(realSeconds);

    times.unscaled = float(realSeconds);
    times.delta = times.unscaled * Time::Scale();
    times.real += realSeconds;
    times.game += times.delta;
    Routines::BeginFrame(times.delta, realSeconds);

    state.RunPosts();
    state.Load();
    if (Vec2 size = Screen::Size(); size != state.screen) {
        state.screen = size;
        state.top->Moved();
    }

    Input::BeginFrame();
    Touches::Step();

    times.physicsOwed += times.delta;
    for (int steps = 0; times.physicsOwed >= Time::PhysicsStep - 1e-6;
         times.physicsOwed -= Time::PhysicsStep, ++steps) {
        if (steps == MaxPhysicsSteps) {
            times.physicsOwed = 0;
            break;
        }
        state.Start();
        state.physics.Step();
        Routines::PhysicsStep();
    }
    state.Start();
    state.frames.Step();
    Routines::Step();
    Tween::Step(times.delta, times.unscaled);
    SkeletonView::StepAll(times.delta, times.unscaled);
    state.Start();
    state.lates.Step();
    Routines::LateStep();

    state.Sweep();
    state.stepping = false;
}

bool World::Stepping() {
    return Get().stepping;
}

void World::Pause(bool paused) {
    for (Component* component : Get().top->All<Component>(false))
        if (component->created_ && !component->ended_) component->Paused(paused);
}

void World::Reset() {
    State& state = Get();
    Http().CancelAll();
    // Background tasks call their handlers before the objects that started them are destroyed.
    int rounds = 0;
    do {
        Background::Close();
        ++rounds;
    } while (state.RunPosts() && rounds < 100);
    if (state.loading) {
        state.loading->error = "The world was reset";
        state.loading->done = true;
        state.loading = nullptr;
        state.loadingRoot = nullptr;
    }
    while (Object* child = state.top->Child(0)) child->Destroy();
    Tween::KillAll(nullptr);
    while (!state.buriedObjects.empty() || !state.buriedComponents.empty()) state.Sweep();
    state.persistent = state.top->AddChild("persistent");
    state.scene = state.top->AddChild("scene");
    {
        std::lock_guard lock(state.postMutex);
        state.posts.clear();
    }
    Input::Clear();
    state.quitting = false;
    times = {};
}

std::shared_ptr<World::Loading> World::LoadScene(std::string name) {
    State& state = Get();
    if (state.loading) {
        state.loading->error = "Another scene was asked for";
        state.loading->done = true;
        if (state.loadingRoot) state.loadingRoot->Destroy();
        state.loadingRoot = nullptr;
    }
    state.loadingName = std::move(name);
    state.loading = std::make_shared<Loading>();
    return state.loading;
}

Object* World::Root() {
    return Get().scene;
}

Object* World::Persistent() {
    return Get().persistent;
}

void World::Keep(Object* object) {
    object->SetParent(Persistent());
}

std::vector<Object*> World::FindAll(std::string_view path) {
    std::vector<Object*> found;
    size_t slash = path.rfind('/');
    std::string_view name = slash == path.npos ? path : path.substr(slash + 1);
    auto parentsMatch = [&](Object* object) {
        std::string_view remaining = path.substr(0, slash == path.npos ? 0 : slash);
        while (!remaining.empty()) {
            object = object->Parent();
            size_t lastSlash = remaining.rfind('/');
            if (!object ||
                object->Name() != (lastSlash == remaining.npos ? remaining : remaining.substr(lastSlash + 1)))
                return false;
            remaining = remaining.substr(0, lastSlash == remaining.npos ? 0 : lastSlash);
        }
        return true;
    };
    auto searchBelow = [&](auto& self, Object* parent) -> void {
        for (auto& child : parent->children_) {
            if (child->name_ == name && parentsMatch(child.get())) found.push_back(child.get());
            self(self, child.get());
        }
    };
    searchBelow(searchBelow, Persistent());
    searchBelow(searchBelow, Root());
    return found;
}

Object* World::Find(std::string_view path) {
    for (Object* root : {Root(), Persistent()})
        if (Object* found = root->Find(path)) return found;
    std::vector<Object*> found = FindAll(path);
    if (found.size() > 1) Log::Error("\"{}\" could mean {} or {}", path, found[0]->Path(), found[1]->Path());
    return found.size() == 1 ? found[0] : nullptr;
}

void World::Post(std::function<void()> call) {
    State& state = Get();
    std::lock_guard lock(state.postMutex);
    state.posts.push_back(std::move(call));
}

void World::Quit() {
    Get().quitting = true;
}

bool World::Quitting() {
    return Get().quitting;
}
