#pragma once

#include <string>

#include "engine/scene/tween.h"

class HudParts;
class Label;

// Covers the field in black between two battles, with the title of the next one.
class BattleCover {
public:
    explicit BattleCover(const HudParts& parts);

    void Fall(float seconds, const std::string& title = {});
    void Lift(float seconds);

private:
    void Fade(float alpha, float seconds);

    Object *sheet_, *line_;
    Label* title_;
    Tween fade_;
};
