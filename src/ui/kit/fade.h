#pragma once

#include "engine/base/geometry.h"
#include "engine/scene/component.h"
#include "engine/scene/tween.h"

// The sheet over everything but the input cover. It is on while it covers something or changes.
class Fade : public Component {
public:
    void Bind(Binder& bind) override;

    void SetColor(Color color, float alpha);
    void FadeColor(float seconds, Color color);
    void FadeOut(float seconds);  // covers the view, and stays
    void FadeIn(float seconds);   // uncovers it
    void FadeOutIn(float out, float in);
    bool IsOn() const;

private:
    void Begin(Tween tween, std::function<void()> done = {});
    Object* sheet_ = nullptr;
    Tween running_;
};
