#pragma once

#include <string>

class HudParts;
class Image;
class Label;
class Slider;

// Stepped health on the screen, in a color for each step with the next one behind it.
class StepBar {
public:
    StepBar(const HudParts& parts, const char* stepKey);  // of the text "Round {0}"

    void ShowStep(int broken);
    void ShowLeft(float part);
    void ShowFigures(const std::string& text);
    void ShowTime(int seconds);

private:
    const char* stepKey_;
    Slider* bar_;
    Image *back_, *front_;
    Label *time_, *step_, *figures_;
};
