#pragma once

#include "engine/scene/object.h"

// Lets the player drag an object through the world, within a fixed area. Lower objects are drawn in front of
// higher ones. Not used by the game today.
class ObjectDrag : public Component {
public:
    bool isCarried = false;  // True once the drag is too long for a tap.

    void Grab();
    void Move();
    void Drop();
    void PutBack();  // Moves it back to where the drag began.

    static Vec3 NearestRestingPosition(Vec3 point);  // Returns the nearest position inside the area.
    static Vec3 RandomRestingPosition();

    void Bind(Binder& bind) override;
    void Frame() override;

private:
    void FollowFinger();

    Object* body_ = nullptr;
    Vec2 reach_{1, 1};  // How far from the object's middle a finger can grab it.
    float maxTapSeconds_ = 0.3f;
    Vec3 startPosition_;
    Vec2 gripOffset_;        // The vector from the finger to the object.
    float heldSeconds_ = 0;  // Doesn't count while the finger rests.
    bool held_ = false;
};
