#pragma once

#include <type_traits>

#include "engine/base/routine.h"
#include "engine/scene/ref.h"

class Binder;
class Object;

// The base of everything that an object does. Derived classes override what they need; a step that isn't
// overridden costs nothing. When the object is hidden, its routines end, unless they wait for the answer to a
// request; delayed calls go on until it is destroyed. When several objects become active together, Created is
// called for all of them, in hierarchy order, before Shown is called for the first.
class Component : public RoutineHost, public Referable {
public:
    // Called once after the object's scene file was loaded, also on hidden objects. It finds the parts of the
    // screen and registers handlers; see Binder.
    virtual void Bind(Binder&) {}
    virtual void Created() {}  // the object is active for the first time
    virtual void Shown() {}    // each time it becomes active and enabled
    virtual void Started() {}  // before its first step and its first drawing, after all calls of Created
    virtual void Frame() {}
    virtual void PhysicsStep() {}  // every 0.02 game seconds
    virtual void LateFrame() {}    // after all other steps: for cameras and followers
    virtual void Hidden() {}
    virtual void Paused(bool) {}  // the application went to the background or came back
    virtual void Destroyed() {}   // the object still exists; called only after Created

    // Set by the base classes Drawable and Wrapper, so that loops over all components quickly skip others.
    static constexpr uint8_t IsDrawable = 1, IsWrapper = 2;
    uint8_t traits = 0;

    Object* object = nullptr;
    bool Enabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    bool Running() const { return running_; }  // active and enabled

    // Called by Object::Add: finds out which steps the type overrides.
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
    void Refresh();  // calls Shown or Hidden if that has changed
    void End();      // calls Destroyed, and nothing after it

    bool enabled_ = true, running_ = false, created_ = false, started_ = false, ended_ = false;
    bool awaitsStart_ = false;
    bool hasFrame_ = false, hasPhysics_ = false, hasLate_ = false;
    int frameSlot_ = -1, physicsSlot_ = -1, lateSlot_ = -1;  // its places in the world's step lists
};
