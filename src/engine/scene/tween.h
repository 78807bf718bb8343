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

// Changes a value over time, or several in a row. A Tween is a light handle; what runs lives in a pool and
// ends when its target is gone. A tween starts when it is made, from the value that it finds then, follows
// game time, and goes away at its end, unless told otherwise. The default ease is OutQuad. Restart and Loop
// go back to the value found at the first start.
class Tween {
public:
    Tween() = default;

    // `set` gets the eased progress from 0 to 1. `target` may be null; when it is destroyed the tween ends.
    static Tween Run(Object* target, float seconds, std::function<void(float)> set);
    static Tween Move(Object* target, Vec3 to, float seconds);  // local
    static Tween MoveX(Object* target, float to, float seconds);
    static Tween MoveY(Object* target, float to, float seconds);
    static Tween Anchored(Object* target, Vec2 to, float seconds);
    static Tween Scale(Object* target, Vec2 to, float seconds);
    static Tween Rotate(Object* target, float toDegrees, float seconds);  // travels all turns
    static Tween Tint(Object* target, Color to, float seconds);           // of its first drawable component
    static Tween Fade(Object* target, float toAlpha, float seconds);      // of its group, else its drawable
    static Tween Shake(Object* target, float seconds, float strength, int vibrato = 10, bool fadeOut = true);

    // A sequence is filled part by part and waits for Play. Without a target it takes that of its first part.
    static Tween Sequence(Object* target = nullptr);
    Tween& Append(Tween part);
    Tween& Insert(float at, Tween part);  // beside the others
    Tween& Wait(float seconds);
    Tween& Call(std::function<void()> call);  // a late frame still makes every due call, in order

    Tween& From(float value);  // an explicit start of a single-valued tween (scale, fade, x, y)
    Tween& With(Ease ease);
    Tween& After(float seconds);  // start delay; Restart waits for it again
    Tween& Loop(int times = -1, bool toAndFro = false);
    Tween& OnRealTime();
    Tween& Keep();  // stays after its end, to be restarted
    Tween& OnDone(std::function<void()> call);

    void Play();
    void Pause();
    void Restart();  // from the beginning, in any state
    void Finish();   // jumps to its end, with its calls
    void Kill();     // where it stands, without further calls; only a shaken object goes back to its place
    bool Playing() const;
    bool Alive() const;

    static void Step(float gameSeconds, float realSeconds);
    static void KillAll(Object* target);  // null: all there are

private:
    struct Running;
    struct Pool;
    explicit Tween(Running& running);
    Running* Get() const;  // null when it is gone

    Running* running_ = nullptr;
    uint32_t stamp_ = 0;  // tells it from a later one in the same place
};
