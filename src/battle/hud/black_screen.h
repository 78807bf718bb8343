#pragma once

#include <string>

#include "engine/scene/tween.h"

class HudParts;
class Label;

// Covers the field in black between two battles, with the title of the next one.
class BlackScreen {
public:
    explicit BlackScreen(const HudParts& parts);

    void Show(float seconds, const std::string& title = {});
    void Hide(float seconds);

private:
    void Fade(float alpha, float seconds);

    Object *blackScreen_, *underline_;
    Label* title_;
    Tween fade_;
};
