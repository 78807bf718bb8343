#pragma once

#include <type_traits>

#include "engine/base/routine.h"
#include "engine/scene/ref.h"

class Binder;
class Object;

// What an object does. Derived classes override what they need; a step that isn't overridden costs nothing.
// Its routines end when the object is hidden, unless they wait for the answer to a request; delayed calls run
// on and die with it. When several objects
// become active together, all of them hear Created before the first hears Shown, in hierarchy order.
class Component : public RoutineHost, public Referable {
public:
    // Called once after the object's scene file was loaded, also on hidden objects: names the parts and
    // handlers.
    virtual void Bind(Binder&) {}
    virtual void Created() {}  // the object is active for the first time
    virtual void Shown() {}    // each time it becomes active and enabled
    virtual void Started() {}  // before its first step and its first drawing, after everybody's Created
    virtual void Frame() {}
    virtual void PhysicsStep() {}  // every 0.02 game seconds
    virtual void LateFrame() {}    // after steps, routines, tweens and skeletons: followers, cameras
    virtual void Hidden() {}
    virtual void Paused(bool) {}  // the application went to the background or came back
    virtual void Destroyed() {}   // while the object still stands; only after Created

    // What it is, for loops that pass every component of a frame. The base class concerned sets its bit.
    static constexpr uint8_t IsDrawable = 1, IsWrapper = 2;
    uint8_t traits = 0;

    Object* object = nullptr;
    bool Enabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    bool Running() const { return running_; }  // active and enabled

    // For Object::Add: finds out which steps the type has.
    template <class T>
    void NoteSteps() {
        hasFrame_ = !std::is_same_v<decltype(&T::Frame), decltype(&Component::Frame)>;
        hasPhysics_ = !std::is_same_v<decltype(&T::PhysicsStep), decltype(&Component::PhysicsStep)>;
        hasLate_ = !std::is_same_v<decltype(&T::LateFrame), decltype(&Component::LateFrame)>;
    }

private:
    friend class Object;
    friend class World;
    void Create();
    void Refresh();  // tells Shown or Hidden when that has changed
    void End();      // Destroyed; from here on it hears nothing more

    bool enabled_ = true, running_ = false, created_ = false, started_ = false, ended_ = false;
    bool awaitsStart_ = false;
    bool hasFrame_ = false, hasPhysics_ = false, hasLate_ = false;
    int frameSlot_ = -1, physicsSlot_ = -1, lateSlot_ = -1;  // its places in the world's step lists
};
