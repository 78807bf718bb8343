#pragma once

#include "engine/base/geometry.h"
#include "engine/scene/component.h"
#include "engine/scene/tween.h"
#include "ui/kit/scene_singleton.h"

// The sheet over everything but the input cover. Fades run on real time, and a new one ends the one before.
class Fade : public Component, public SceneSingleton<Fade> {
public:
    static void SetColor(Color color);           // what the next fade begins with
    static void To(Color color, float seconds);  // and stays so
    static void Out(float seconds);              // covers the view, and stays
    static void In(float seconds);               // uncovers it
    static void OutIn(float out, float in);      // covers it and uncovers it again
    static bool IsOn();                          // it covers something, or is changing

    void Bind(Binder& bind) override;

private:
    void Begin(Tween tween);
    void Switch(bool on);

    Object* sheet_ = nullptr;
    Tween running_;
    bool uncovering_ = false;
};
