#pragma once

#include "ui/kit/shown_briefly.h"

class Slider;

// The health of a fighter, for a moment after each change. A TraceTarget beside it keeps it in its place.
class HpBar : public ShownBriefly {
public:
    void ShowHpBar(float fraction);
    void HideHpBar() { HideObject(); }
    void Bind(Binder& bind) override;

private:
    Slider* sldHp = nullptr;
};
