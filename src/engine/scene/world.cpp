/*
 * Keeps the object tree, the clock and the lists of components to be stepped, and runs them all in
 * a fixed order once a frame. Active components enter the step lists and, if new, the queue for
 * Started, which is emptied before each group of steps. Destroyed objects are handed over to a
 * queue that is freed when the frame ends. Scene loading and posted calls advance near the start
 * of a frame. Only the posted calls have a lock; the tree and the lists belong to the main thread.
 */
#include "engine/scene/world.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <mutex>
#include <utility>

#include "engine/background_tasks.h"
#include "engine/base/clock.h"
#include "engine/base/http.h"
#include "engine/base/log.h"
#include "engine/draw/screen.h"
#include "engine/draw/sprite.h"
#include "engine/input/input.h"
#include "engine/scene/tween.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/touches.h"

namespace {

struct Times {
    float delta = 0, realDelta = 0, scale = 1;
    double gameSeconds = 0, realSeconds = 0;
    double physicsBacklog = 0;  // Game seconds for which physics steps are still due.
};
Times times;
Holds freezes;

// The limit for one frame. After a long pause the other steps are skipped, and the battle continues from
// where it was.
constexpr int MaxPhysicsSteps = 50;

}  // namespace

namespace Time {

// Fixed for the whole frame, also inside physics steps, which don't replace it with
// Time::PhysicsStep.
float Delta() {
    return times.delta;
}
float RealDelta() {
    return times.realDelta;
}
double GameSeconds() {
    return times.gameSeconds;
}
double RealSeconds() {
    return times.realSeconds;
}
// A hold hides the chosen scale without changing it, so the game continues at that speed
// afterwards.
float Scale() {
    return freezes.IsHeld() ? 0 : times.scale;
}
void SetScale(float scale) {
    times.scale = std::max(scale, 0.f);
}

Hold Freeze() {
    return freezes.Acquire();
}

}  // namespace Time

struct World::State {
    // The active components that override one of the steps, such as Component::Frame, in the order in which
    // they became active. A removed component leaves a null, so that the indices don't change during a step.
    struct StepList {
        void (Component::*step)();
        bool Component::* hasStep;
        int Component::* indexField;
        std::vector<Component*> items;
        bool hasGaps = false;

        void Add(Component* component) {
            if (!(component->*hasStep)) return;
            component->*indexField = int(items.size());
            items.push_back(component);
        }
        void Remove(Component* component) {
            int& index = component->*indexField;
            if (index < 0) return;
            items[index] = nullptr;
            index = -1;
            hasGaps = true;
        }
        // Closes the gaps in order and renumbers the rest: with A, null, C the index of C goes
        // from 2 to 1. Runs only at the beginning of Step, before the loop relies on the indices.
        void RemoveGaps() {
            if (!hasGaps) return;
            hasGaps = false;
            std::erase(items, nullptr);
            for (size_t i = 0; i < items.size(); ++i) items[i]->*indexField = int(i);
        }
        void Step() {
            RemoveGaps();
            size_t count = items.size();  // Components that are added meanwhile wait for the next step.
            for (size_t i = 0; i < count; ++i)
                if (Component* component = items[i]) (component->*step)();
        }
    };

    State() : worldRoot(new Object("")) {
        worldRoot->active_ = true;
        persistent = worldRoot->AddChild("persistent");
        scene = worldRoot->AddChild("scene");
    }

    void StartComponents();
    void DeleteQueued();
    bool RunPostedCalls();  // Returns false if there were none.
    void AdvanceLoading();

    std::unique_ptr<Object> worldRoot;
    Object* persistent;
    Object* scene;

    StepList frameSteps{&Component::Frame, &Component::hasFrame_, &Component::frameIndex_, {}};
    StepList physicsSteps{&Component::PhysicsStep, &Component::hasPhysics_, &Component::physicsIndex_, {}};
    StepList lateSteps{&Component::LateFrame, &Component::hasLate_, &Component::lateIndex_, {}};
    std::vector<Component*> awaitingStart;
    std::vector<std::unique_ptr<Object>> deletedObjects;

    std::mutex postMutex;
    std::vector<std::function<void()>> postedCalls;

    std::shared_ptr<Loading> loading;
    std::string loadingName;
    // Null until the scene's file is being loaded, which tells AdvanceLoading which of its two
    // stages is due.
    Object* loadingRoot = nullptr;

    Vec2 screenSize;
    bool stepping = false;
    std::atomic<bool> quitting = false;
};

World::State& World::Get() {
    // Never freed, because static objects may still use it in their destructors.
    static State& state = *new State;
    return state;
}

// Started may activate further components, which join the same list, so the loop goes by index and
// checks the size each time. A component that was deactivated before its turn is skipped with both
// flags false, so AddToStepLists can queue it again.
void World::State::StartComponents() {
    for (size_t i = 0; i < awaitingStart.size(); ++i) {
        Component* component = awaitingStart[i];
        component->awaitsStart_ = false;
        if (!component->running_ || component->started_) continue;
        component->started_ = true;
        component->Started();
    }
    awaitingStart.clear();
}

void World::State::DeleteQueued() {
    if (deletedObjects.empty()) return;
    // The list holds plain pointers, so components that are about to be freed must leave it first.
    std::erase_if(awaitingStart, [](Component* component) { return component->ended_; });
    // Destructors may add further objects, which are freed the next time.
    auto objects = std::exchange(deletedObjects, {});
}

bool World::State::RunPostedCalls() {
    std::vector<std::function<void()>> calls;
    {
        std::lock_guard lock(postMutex);
        // Takes the calls out under the lock but runs them without it, so that a call can use Post
        // without a deadlock. What it posts waits for the next run.
        calls.swap(postedCalls);
    }
    for (auto& call : calls) call();
    return !calls.empty();
}

// Advances by at most one stage per call. The first builds the new scene below an inactive root;
// the second waits for pictures and for `switchAllowed`, then switches. The current scene stays in
// place until then, so a failed load only removes the new root.
void World::State::AdvanceLoading() {
    if (!loading) return;
    auto current = loading;
    auto finish = [&](std::string error) {
        current->error = std::move(error);
        current->done = true;
        loading = nullptr;
        loadingRoot = nullptr;
    };
    if (!loadingRoot) {
        // The new scene may need pictures that are still being loaded.
        if (Pictures::LoadingCount() > 0) return;
        Object* root = worldRoot->AddChild("scene");
        root->SetActive(false);
        loadingRoot = root;
        if (!ScreenFile::Load(loadingName, root)) {
            root->Destroy();
            finish("The scene \"" + loadingName + "\" can't be loaded");
            Log::Error("{}", current->error);
            return;
        }
        current->progress = 0.5f;
    } else if (Pictures::LoadingCount() == 0) {
        current->progress = 0.9f;
        if (!current->switchAllowed) return;
        Object* oldScene = std::exchange(scene, loadingRoot);
        oldScene->Destroy();
        scene->SetActive(true);
        current->progress = 1;
        finish({});
    }
}

void World::AddToStepLists(Component* component) {
    State& state = Get();
    state.frameSteps.Add(component);
    state.physicsSteps.Add(component);
    state.lateSteps.Add(component);
    // A component that is turned off and on again while it waits is still in the list, so the flag
    // keeps it from being queued twice.
    if (component->started_ || component->awaitsStart_) return;
    component->awaitsStart_ = true;
    state.awaitingStart.push_back(component);
}

void World::RemoveFromStepLists(Component* component) {
    State& state = Get();
    state.frameSteps.Remove(component);
    state.physicsSteps.Remove(component);
    state.lateSteps.Remove(component);
}

void World::QueueDelete(std::unique_ptr<Object> object) {
    Get().deletedObjects.push_back(std::move(object));
}

void World::Step(double realSeconds) {
    State& state = Get();
    state.stepping = true;

    // Handles answers before the clock advances, so that a local server gets the same times in every run.
    const bool waitForAnswers = Clock::IsVirtual();
    Http().Poll(waitForAnswers);
    if (Clock::IsVirtual()) Clock::Advance(realSeconds);

    times.realDelta = float(realSeconds);
    times.delta = times.realDelta * Time::Scale();
    times.realSeconds += realSeconds;
    times.gameSeconds += times.delta;
    Routines::BeginFrame(times.delta, realSeconds);

    state.RunPostedCalls();
    state.AdvanceLoading();
    if (Vec2 size = Screen::Size(); size != state.screenSize) {
        state.screenSize = size;
        state.worldRoot->MarkStale();
    }

    Input::BeginFrame();
    Touches::Step();

    // The rest of the backlog carries over: a delta of 0.05 runs two steps and leaves 0.01 for the
    // next frame. The small tolerance lets a backlog that rounding left just below a step still
    // count.
    times.physicsBacklog += times.delta;
    for (int steps = 0; times.physicsBacklog >= Time::PhysicsStep - 1e-6;
         times.physicsBacklog -= Time::PhysicsStep, ++steps) {
        if (steps == MaxPhysicsSteps) {
            // 50 steps are one game second. With a delta of 3, the other 2 seconds get no physics,
            // though GameSeconds has counted them.
            times.physicsBacklog = 0;
            break;
        }
        // Inside the loop, so that components created by one physics step are started before the
        // next.
        state.StartComponents();
        state.physicsSteps.Step();
        Routines::PhysicsStep();
    }
    state.StartComponents();
    state.frameSteps.Step();
    Routines::Step();
    // Comes after the frame steps and routines, so that tweens created there show their start
    // value in this same frame.
    Tween::Step(times.delta, times.realDelta);
    SkeletonView::StepAll(times.delta, times.realDelta);
    state.StartComponents();
    state.lateSteps.Step();
    Routines::LateStep();

    // Comes last, because the steps above may still hold pointers to objects destroyed in this
    // frame.
    state.DeleteQueued();
    state.stepping = false;
}

bool World::IsStepping() {
    return Get().stepping;
}

void World::SetPaused(bool paused) {
    // The flags are read just before each call, so a component that has ended during an earlier
    // one is skipped.
    for (Component* component : Get().worldRoot->GetAll<Component>(false))
        if (component->created_ && !component->ended_) component->Paused(paused);
}

void World::Reset() {
    State& state = Get();
    Http().CancelAll();
    // Background tasks call their handlers before the objects that started them are destroyed.
    bool hadCalls = true;
    // Closing the tasks can post calls, and those can lead to more, so both are repeated until
    // nothing is left. The limit ends the loop if calls keep posting new ones.
    for (int rounds = 0; hadCalls && rounds < 100; ++rounds) {
        BackgroundTasks::Close();
        hadCalls = state.RunPostedCalls();
    }
    // Whoever still holds the Loading sees it end with an error. Its root is destroyed with the
    // other children below.
    if (state.loading) {
        state.loading->error = "The world was reset";
        state.loading->done = true;
        state.loading = nullptr;
        state.loadingRoot = nullptr;
    }
    while (Object* child = state.worldRoot->Child(0)) child->Destroy();
    Tween::KillAll(nullptr);
    while (!state.deletedObjects.empty()) state.DeleteQueued();
    state.persistent = state.worldRoot->AddChild("persistent");
    state.scene = state.worldRoot->AddChild("scene");
    {
        std::lock_guard lock(state.postMutex);
        // Calls posted while the old objects were destroyed must not run in the new world.
        state.postedCalls.clear();
    }
    Input::Clear();
    state.quitting = false;
    // Sets the scale back to 1. Holds on `freezes` aren't part of this and last until they are
    // released.
    times = {};
}

// Only stores the request, and gives up a load that is still under way. The caller can clear
// `switchAllowed` in the result before AdvanceLoading begins the work.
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

Object* World::SceneRoot() {
    return Get().scene;
}

Object* World::PersistentRoot() {
    return Get().persistent;
}

void World::MakePersistent(Object* object) {
    object->SetParent(PersistentRoot());
}

std::vector<Object*> World::FindAll(std::string_view path) {
    std::vector<Object*> found;
    size_t slash = path.rfind('/');
    std::string_view name = slash == path.npos ? path : path.substr(slash + 1);
    // Compares whole names from the end of the path upwards: for "a/b/c", an object c matches if
    // its parent is b and the parent of that is a, whatever is above.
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
    searchBelow(searchBelow, PersistentRoot());
    searchBelow(searchBelow, SceneRoot());
    return found;
}

Object* World::Find(std::string_view path) {
    // The current scene comes first, so its objects win over persistent ones with the same path.
    for (Object* root : {SceneRoot(), PersistentRoot()})
        if (Object* found = root->Find(path)) return found;
    std::vector<Object*> found = FindAll(path);
    if (found.size() > 1) Log::Error("\"{}\" could mean {} or {}", path, found[0]->Path(), found[1]->Path());
    return found.size() == 1 ? found[0] : nullptr;
}

void World::Post(std::function<void()> call) {
    State& state = Get();
    std::lock_guard lock(state.postMutex);
    state.postedCalls.push_back(std::move(call));
}

// Only sets a flag, which Reset clears again. A running frame is still completed.
void World::Quit() {
    Get().quitting = true;
}

bool World::IsQuitting() {
    return Get().quitting;
}
