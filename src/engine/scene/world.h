#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/object.h"

// Game time stands or runs faster by its scale; real time doesn't.
namespace Time {

float Delta();     // game seconds of this frame
float Unscaled();  // real seconds of this frame
double Game();     // game seconds since the start
double Real();     // real seconds since the start
float Scale();     // 0 while anybody holds a Freeze
void SetScale(float scale);

// Game time stands still as long as one of these lives. Each holder gives back only its own.
class Freeze {
public:
    Freeze() = default;
    static Freeze Hold();
    Freeze(Freeze&& other) noexcept;
    Freeze& operator=(Freeze&& other) noexcept;
    ~Freeze() { Release(); }
    void Release();
    explicit operator bool() const { return held_; }

private:
    bool held_ = false;
};

}  // namespace Time

// All objects that there are, and the order of a frame: input; due physics steps; frame steps; routines and
// delayed calls; tweens; skeleton clocks and their events; late steps. Drawing follows, where there is a
// window.
class World {
public:
    static void Step(double realSeconds);  // one frame
    static void Pause(bool paused);        // tells every component
    static void Reset();                   // destroys everything; tests start from here

    // Scenes are files in content/scenes. A scene loads over some frames; it takes over when `allowed` is set
    // and everything is there, and then the old scene's objects go.
    struct Loading {
        float progress = 0;
        bool allowed = true;
        bool done = false;
        std::string error;
    };
    static std::shared_ptr<Loading> LoadScene(std::string name);
    static Object* Root();        // of the current scene
    static Object* Persistent();  // the parent of what survives a change of scene
    static void Keep(Object* object);
    static Object* Find(std::string_view path);  // in both; the beginning may be left out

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
};
