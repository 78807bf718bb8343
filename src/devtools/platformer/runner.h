#pragma once

#include <string_view>

#include "engine/scene/object.h"

class Particles;
class PlatformWorld;
class SkeletonView;
class b2Body;

// The character of the platformer. A and D run, W jumps, as long as it is held the higher; on a wall it
// slides, and W jumps off it. A click slashes towards the mouse, and carries the character along.
class Runner : public Component {
public:
    void Bind(Binder& bind) override;
    void Created() override;
    void Frame() override;
    void PhysicsStep() override;

    Vec2 Speed() const;
    bool FacesRight() const { return right_; }
    bool OnWall() const { return wall_; }
    bool Airborne() const { return jump_; }

private:
    void Steer();
    void Jump();
    void Fly(float dt);
    void Cling();
    void Slash();
    void Show();
    Object& Leave(const Particles& pattern, Vec2 offset) const;  // a copy of the effect, beside it
    void SetSpeed(Vec2 speed);
    void Face(bool right);

    // How it moves: units and seconds.
    float speed_ = 6;              // running
    float power_ = 8;              // of a slash's dash
    bool stands_ = false;          // it faces and plays what it is told, but doesn't run
    float jumpSpeed_ = 7;          // upward
    float fallMultiplier_ = 1.5f;  // of gravity, on top of it while it falls
    float jumpTime_ = 0.35f;       // during which a held key lifts
    float jumpMultiplier_ = 0.6f;  // of gravity, upward meanwhile
    float wallReach_ = 0.4f;       // from its middle
    float slidingSpeed_ = 0.85f;   // what is left of its speed after each frame on a wall
    float wallJumpSpeed_ = 7;

    PlatformWorld* world_ = nullptr;
    b2Body* body_ = nullptr;
    SkeletonView* figure_ = nullptr;
    Particles *jumpDust_ = nullptr, *wallDust_ = nullptr, *landingDust_ = nullptr, *slash_ = nullptr;

    int heading_ = 0;        // -1, 0 or 1, by the keys
    Vec2 aim_;               // from it to the mouse
    bool right_ = true;      // where it looks for walls …
    bool mirrored_ = false;  // … and how it is drawn
    bool lifting_ = false;
    float lifted_ = 0;       // seconds since the jump
    bool wallJump_ = false;  // it hears no keys
    // What the clips go by.
    bool run_ = false, jump_ = false, wall_ = false, attacks_ = false;
    std::string_view clip_;
};
