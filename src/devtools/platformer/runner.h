#pragma once

#include <string_view>

#include "engine/scene/object.h"

class Particles;
class PlatformWorld;
class SkeletonView;
class b2Body;

// The character of the developers' scene "platformer". A and D run. W jumps, higher if it is held longer. On
// a wall the character slides down, and W jumps off. A click slashes towards the mouse and moves the
// character along.
class Runner : public Component {
public:
    void Bind(Binder& bind) override;
    void Created() override;
    void Frame() override;
    void PhysicsStep() override;

    Vec2 Velocity() const;
    bool FacesRight() const { return facesRight_; }
    bool IsOnWall() const { return isOnWall_; }
    bool IsAirborne() const { return isAirborne_; }

private:
    void HandleKeys();
    void Jump();
    void ApplyLift(float seconds);
    void SlideOnWall();
    void Slash();
    void PlayClip();
    Object& SpawnEffect(const Particles& effect, Vec2 offset) const;  // Shows a copy of the effect.
    void SetVelocity(Vec2 velocity);
    void Face(bool right);

    // Lengths are in units of the world, times in seconds.
    float runSpeed_ = 6;
    float dashPower_ = 8;        // The impulse of a slash.
    bool staysInPlace_ = false;  // The running keys turn the character but don't move him.
    float jumpSpeed_ = 7;
    float fallMultiplier_ = 1.5f;    // The multiple of gravity that is added while he falls.
    float jumpTime_ = 0.35f;         // Holding the key lifts him for at most this time.
    float jumpMultiplier_ = 0.6f;    // The multiple of gravity that then lifts him.
    float wallReach_ = 0.4f;         // He is on a wall if his center is at most this far from it.
    float wallSpeedFactor_ = 0.85f;  // His vertical speed is multiplied by it in each frame on a wall.
    float wallJumpSpeed_ = 7;

    PlatformWorld* world_ = nullptr;
    b2Body* body_ = nullptr;
    SkeletonView* figure_ = nullptr;
    Particles *jumpDust_ = nullptr, *wallDust_ = nullptr, *landingDust_ = nullptr, *slash_ = nullptr;

    int direction_ = 0;       // -1 left, 1 right, 0 none.
    Vec2 aim_;                // The offset from the character to the mouse.
    bool facesRight_ = true;  // The side on which he looks for walls.
    bool mirrored_ = false;   // The figure is drawn facing left.
    bool isLifted_ = false;   // Holding the jump key still lifts him.
    float liftedSeconds_ = 0;
    bool isWallJumping_ = false;  // He has just jumped off a wall: the running keys and clicks are ignored.
    // The state that selects the clip.
    bool isRunning_ = false, isAirborne_ = false, isOnWall_ = false, isAttacking_ = false;
    std::string_view clip_;
};
