#pragma once

#include <functional>

#include "engine/base/geometry.h"

class Object;

enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InQuart,
    OutQuart,
    InQuint,
    OutQuint,
    InExpo,
    OutExpo,
    InCirc,
    OutCirc,
    OutBack,
    OutBounce
};

// Changes a value over time, such as an object's position. A tween starts when it is created, and follows
// game time. Its start value is read after its delay. It is destroyed when it ends or when its target is
// destroyed. Restart and Loop begin again with the value of the first start. The default ease is OutQuad.
//
// This class is only a handle, which can be copied and may outlive the tween.
class Tween {
public:
    Tween() = default;

    // Calls `set` in each frame with the progress from 0 to 1, as changed by the ease. The target may be
    // null.
    static Tween Run(Object* target, float seconds, std::function<void(float)> set);
    static Tween Move(Object* target, Vec3 to, float seconds);  // Uses local coordinates.
    static Tween MoveX(Object* target, float to, float seconds);
    static Tween MoveY(Object* target, float to, float seconds);
    static Tween MoveAnchored(Object* target, Vec2 to, float seconds);
    static Tween Scale(Object* target, Vec2 to, float seconds);
    static Tween Rotate(Object* target, float toDegrees, float seconds);  // 0 to 720 makes two full turns.
    static Tween Tint(Object* target, Color to, float seconds);  // Changes the first drawable component.
    // Changes the alpha of the object's component Group, or else of its drawable one.
    static Tween Fade(Object* target, float toAlpha, float seconds);
    // Moves the object about, `vibrato` times a second and at most `strength` away from its place.
    static Tween Shake(Object* target, float seconds, float strength, int vibrato = 10, bool fadeOut = true);

    // Creates an empty sequence, to which parts are added. It doesn't start until Play is called. If it has
    // no target, it gets that of the first part that has one.
    static Tween Sequence(Object* target = nullptr);
    Tween& Append(Tween part);
    Tween& Insert(float startTime, Tween part);  // Runs at the same time as other parts.
    Tween& Wait(float seconds);
    // Calls a function after the parts added so far. Backward rounds skip it, long frames don't.
    Tween& Call(std::function<void()> call);

    Tween& StartFrom(float value);  // Sets the start value of Scale, Fade, MoveX or MoveY.
    Tween& SetEase(Ease ease);
    Tween& SetDelay(float seconds);  // Restart waits for the delay again.
    // Runs the tween `times` times. With -1 it runs without end, or once if it is a part of a sequence. With
    // `pingPong`, every second round runs backward.
    Tween& Loop(int times = -1, bool pingPong = false);
    Tween& UseRealTime();
    Tween& KeepAtEnd();  // Keeps the tween after its end, so that it can be restarted.
    Tween& OnDone(std::function<void()> call);

    void Play();
    void Pause();
    void Restart();  // Starts from the beginning, even if the tween is running or has ended.
    void Finish();   // Jumps to the end and makes all remaining calls.
    void Kill();     // Stops at the current value, without further calls. Only a shaken object moves back.
    bool IsPlaying() const;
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
