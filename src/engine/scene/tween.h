#pragma once

#include <functional>

#include "engine/base/geometry.h"

class Object;

enum class Ease {
    Linear,
    InOutSine,
    InQuad,
    OutQuad,
    OutCubic,
    InQuart,
    OutQuart,
    InQuint,
    OutQuint,
    OutExpo,
    OutCirc,
    OutBack,
    OutBounce
};

// Changes a value over time, such as an object's position. A tween starts when it is created, and follows
// game time. Its start value is read after its delay. It is destroyed when it ends or when its target is
// destroyed. The default ease is OutQuad.
//
// This class is only a handle, which can be copied and may outlive the tween.
class Tween {
public:
    Tween() = default;

    // Calls `set` in each frame with the progress from 0 to 1, as changed by the ease. The target may be
    // null.
    static Tween Run(Object* target, float seconds, std::function<void(float)> set);
    static Tween Move(Object* target, Vec3 to, float seconds);  // Uses local coordinates.
    static Tween MoveAnchored(Object* target, Vec2 to, float seconds);
    static Tween Scale(Object* target, Vec2 to, float seconds);
    static Tween Rotate(Object* target, float toDegrees, float seconds);  // 0 to 720 makes two full turns.
    static Tween Tint(Object* target, Color to, float seconds);  // Changes the first drawable component.
    // Changes the alpha of the object's component Group, or else of its drawable one.
    static Tween Fade(Object* target, float toAlpha, float seconds);
    // Moves the object about, `vibrato` times a second and at most `strength` away from its place.
    static Tween Shake(Object* target, float seconds, float strength, int vibrato = 10);

    Tween& StartFrom(float value);  // Sets the start value of Scale or Fade.
    Tween& SetEase(Ease ease);
    Tween& SetDelay(float seconds);
    Tween& Loop();  // Repeats the tween without end.
    Tween& UseRealTime();
    Tween& OnDone(std::function<void()> call);

    void Finish();  // Jumps to the end.
    void Kill();    // Stops at the current value, without further calls. Only a shaken object moves back.
    bool IsAlive() const;

    static void Step(float gameSeconds, float realSeconds);
    static void KillAll(Object* target);  // Null: all tweens.

private:
    struct State;
    struct Pool;
    explicit Tween(State& state);
    State* Get() const;  // Null if the tween has been destroyed.

    State* state_ = nullptr;
    uint32_t generation_ = 0;  // Tells this tween from a later one in the same memory.
};
