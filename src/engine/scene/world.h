#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/hold.h"
#include "engine/scene/object.h"

// The game's two clocks: game time can stop or run faster, real time always goes on.
namespace Time {

constexpr float PhysicsStep = 0.02f;  // game seconds

float Delta();     // game seconds of this frame
float Unscaled();  // real seconds of this frame
double Game();     // game seconds since the start
double Real();     // real seconds since the start
float Scale();     // 0 while game time is stopped
void SetScale(float scale);

// Stops game time until the last hold is released.
[[nodiscard]] Hold Freeze();

}  // namespace Time

// Holds all objects and carries out a frame, in this order: input; due physics steps; frame steps; routines
// and delayed calls; tweens; skeleton clocks and their events; late steps. Drawing follows, if there is a
// window.
class World {
public:
    static void Step(double realSeconds);  // one frame
    static void Pause(bool paused);        // tells every component
    static void Reset();                   // destroys everything; tests start from here

    static bool Stepping();  // whether Step is running

    // Scenes are files in content/scenes. A scene loads over some frames; it takes over when `allowed` is set
    // and everything is there, and then the old scene's objects go. After a failure the old scene stays.
    struct Loading {
        float progress = 0;  // 0.9 when it only waits for `allowed`
        bool allowed = true;
        bool done = false;
        std::string error;
    };
    static std::shared_ptr<Loading> LoadScene(std::string name);
    static Object* Root();        // of the current scene
    static Object* Persistent();  // the parent of what survives a change of scene
    static void Keep(Object* object);
    // Searches below both roots. The path may leave out its beginning. If several objects match, it logs that
    // and returns null.
    static Object* Find(std::string_view path);
    static std::vector<Object*> FindAll(std::string_view path);  // in hierarchy order

    template <class T>
    static T* First() {  // hidden ones too; null where there is none
        for (Object* root : {Persistent(), Root()})
            if (auto found = root->All<T>(); !found.empty()) return found.front();
        return nullptr;
    }

    // Runs on the main thread in the next frame; safe from every thread.
    static void Post(std::function<void()> call);
    static void Quit();
    static bool Quitting();

private:
    friend class Object;
    friend class Component;
    struct State;
    static State& Get();
    static void Enlist(Component* component);
    static void Dismiss(Component* component);
    static void Bury(std::unique_ptr<Object> object);  // freed at the end of the frame
    static void Bury(std::unique_ptr<Component> component);
};
