#pragma once

#include "engine/base/geometry.h"
#include "engine/scene/component.h"
#include "engine/scene/tween.h"
#include "ui/kit/scene_singleton.h"

// Fades the view by a colored sheet over all screens and popups. Fades run on real time, and a new one ends
// the one that is running.
class Fade : public Component, public SceneSingleton<Fade> {
public:
    static void SetColor(Color color);  // Ends a running fade. The next one begins with this color.
    static void ToColor(Color color, float seconds);  // The sheet keeps this color.
    static void Out(float seconds);                   // Covers the view until the next fade.
    static void In(float seconds);                    // Uncovers the view.
    // Covers the view and uncovers it again. Not used by the game today.
    static void OutIn(float outSeconds, float inSeconds);
    static bool IsOn();  // Returns true from the start of a fade until In or OutIn has ended.

    void Bind(Binder& bind) override;

private:
    void Begin(Tween tween);
    void SetCanvasEnabled(bool on);

    Object* sheet_ = nullptr;
    Tween tween_;
    bool uncovering_ = false;
};
