#pragma once

#include <string>

class HudParts;
class Image;
class Label;
class Slider;

// The health bar of an endless boss, whose health consists of steps. Each step has a color, and the next
// step's color is behind it.
class StepBar {
public:
    StepBar(const HudParts& parts, const char* stepKey);  // The key of the text "Round {0}".

    void ShowStep(int brokenSteps);
    void ShowRemainingHealth(float fraction);
    void ShowNumbers(const std::string& text);  // For example the damage so far.
    void ShowTime(int seconds);

private:
    const char* stepKey_;
    Slider* bar_;
    Image *back_, *front_;
    Label *time_, *step_, *numbers_;
};
