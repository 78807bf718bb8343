#pragma once

#include <type_traits>

#include "engine/base/routine.h"
#include "engine/scene/ref.h"

class Binder;
class Object;

// A part of an object's behavior, such as a button or a monster. Derived classes override the functions that
// they need; a step that isn't overridden takes no time. When the object is hidden, its routines end, unless
// they wait for the answer to a request. Delayed calls continue until the object is destroyed.
//
// When several objects become active together, Created is called for all of them, in hierarchy order, before
// Shown is called for the first.
class Component : public RoutineHost, public Referable {
public:
    // Called once when the object has been built from a scene file, even if it is hidden. It finds the
    // objects that the component needs and registers handlers; see Binder.
    virtual void Bind(Binder&) {}
    virtual void Created() {}  // Called when the object is active for the first time.
    virtual void Shown() {}    // Called each time the component becomes active and enabled.
    virtual void Started() {}  // Called once, before the first step.
    virtual void Frame() {}
    virtual void PhysicsStep() {}  // Called every 0.02 game seconds.
    virtual void LateFrame() {}    // Called after all other steps, for cameras and things that follow others.
    virtual void Hidden() {}
    virtual void Paused(bool /*paused*/) {}  // Called when the application goes to the background or returns.
    virtual void Destroyed() {}  // Called while the object still exists, but only if Created was called.

    // Drawable and Wrapper set these flags, so that loops over all components can quickly skip the others.
    static constexpr uint8_t DrawableTrait = 1, WrapperTrait = 2;
    uint8_t traits = 0;

    Object* object = nullptr;
    bool IsEnabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    bool IsRunning() const { return running_; }  // True while the component is active and enabled.

    // Finds out which steps the type overrides. Called by Object::Add.
    template <class T>
    void DetectSteps() {
        hasFrame_ = !std::is_same_v<decltype(&T::Frame), decltype(&Component::Frame)>;
        hasPhysics_ = !std::is_same_v<decltype(&T::PhysicsStep), decltype(&Component::PhysicsStep)>;
        hasLate_ = !std::is_same_v<decltype(&T::LateFrame), decltype(&Component::LateFrame)>;
    }

private:
    friend class Object;
    friend class World;
    void Create();
    void UpdateRunning();  // Calls Shown or Hidden if the component has become active or inactive.
    void End();            // Calls Destroyed. No other function is called after that.

    bool enabled_ = true, running_ = false, created_ = false, started_ = false, ended_ = false;
    bool awaitsStart_ = false;
    bool hasFrame_ = false, hasPhysics_ = false, hasLate_ = false;
    int frameIndex_ = -1, physicsIndex_ = -1, lateIndex_ = -1;  // Indices in World's step lists, or -1.
};
