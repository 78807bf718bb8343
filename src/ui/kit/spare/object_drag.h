#pragma once

#include "engine/scene/object.h"

// Lets the player drag an object through the world, within a fixed area. Lower objects are drawn in front of
// higher ones. Not used by the game today.
class ObjectDrag : public Component {
public:
    bool carried = false;  // True once the press is too long for a tap.

    void Take();
    void Move();
    void Drop();
    void PutBack();  // Moves it back to where the drag began.

    static Vec3 PlaceNear(Vec3 point);  // Returns the nearest position inside the area.
    static Vec3 AnyPlace();

    void Bind(Binder& bind) override;
    void Frame() override;

private:
    void Carry();

    Object* body_ = nullptr;
    Vec2 reach_{1, 1};  // Distance from its middle at which it can be grabbed.
    float longestTap_ = 0.3f;
    Vec3 from_;
    Vec2 grip_;  // From the finger to the object.
    float heldFor_ = 0;
    bool held_ = false;
};
