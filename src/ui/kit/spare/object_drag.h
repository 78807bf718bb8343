#pragma once

#include "engine/scene/object.h"

// Lets a finger carry something about in the world, inside a box. What lies lower stands further in front.
// Not used by the game today.
class ObjectDrag : public Component {
public:
    bool carried = false;  // carried long enough not to be a tap

    void Take();
    void Move();
    void Drop();
    void PutBack();  // back to where it was taken up

    static Vec3 PlaceNear(Vec3 point);  // the nearest place of rest
    static Vec3 AnyPlace();

    void Bind(Binder& bind) override;
    void Frame() override;

private:
    void Carry();

    Object* body_ = nullptr;
    Vec2 reach_{1, 1};  // how far from its middle it can be taken
    float longestTap_ = 0.3f;
    Vec3 from_;
    Vec2 grip_;  // from the finger to it
    float heldFor_ = 0;
    bool held_ = false;
};
