#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/hold.h"
#include "engine/scene/object.h"

// The time of the current frame. Game time can stop or run faster, real time can't.
namespace Time {

constexpr float PhysicsStep = 0.02f;  // Game seconds.

float Delta();         // Game seconds since the last frame.
float RealDelta();     // Real seconds since the last frame.
double GameSeconds();  // Game seconds since the start.
double RealSeconds();  // Real seconds since the start.
float Scale();         // 0 while game time is stopped.
void SetScale(float scale);

// Stops game time until the last hold is released.
[[nodiscard]] Hold Freeze();

}  // namespace Time

// Owns all objects and runs the frames. The order in a frame is: answers to requests; input; physics steps
// that are due; frame steps; routines and delayed calls; tweens; skeletons and their events; late steps. Then
// the game is drawn.
class World {
public:
    static void Step(double realSeconds);  // Runs one frame.
    static void SetPaused(bool paused);    // Calls Paused of all active components.
    static void Reset();                   // Destroys all objects and restarts the time.

    static bool IsStepping();  // True while Step is running.

    // Loads a scene, a file in content/scenes, during the next frames. When it is loaded and `switchAllowed`
    // is true, it replaces the current scene, whose objects are destroyed. If an error occurs, the current
    // scene stays.
    struct Loading {
        float progress = 0;  // 0 to 1. Stops at 0.9 until `switchAllowed` is true.
        bool switchAllowed = true;
        bool done = false;
        std::string error;
    };
    static std::shared_ptr<Loading> LoadScene(std::string name);
    static Object* SceneRoot();       // The root of the current scene.
    static Object* PersistentRoot();  // Its children stay when the scene changes.
    static void MakePersistent(Object* object);
    // Finds an object by its whole path below one of the roots, or else by the end of its path. If several
    // paths have this end, it logs an error and returns null.
    static Object* Find(std::string_view path);
    static std::vector<Object*> FindAll(std::string_view path);  // Sorted in hierarchy order.

    // Returns the first component of a type, even if it is hidden, or null.
    template <class T>
    static T* FindFirst() {
        for (Object* root : {PersistentRoot(), SceneRoot()})
            if (auto found = root->GetAll<T>(); !found.empty()) return found.front();
        return nullptr;
    }

    // Calls a function later on the main thread, in the next frame at the latest. Can be used from every
    // thread.
    static void Post(std::function<void()> call);
    static void Quit();
    static bool IsQuitting();

private:
    friend class Object;
    friend class Component;
    struct State;
    static State& Get();
    static void AddToStepLists(Component* component);
    static void RemoveFromStepLists(Component* component);
    static void QueueDelete(std::unique_ptr<Object> object);  // Frees it at the end of the frame.
};
