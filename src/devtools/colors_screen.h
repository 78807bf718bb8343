#pragma once

#include <array>

#include "ui/plan/plan_screen.h"

class Label;
class Slider;

// Sliders for the colors of the hero's plume, scarf and eyes, to find some that suit him. The colors aren't
// saved.
class ColorsScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;

private:
    struct ColoredPart {
        std::array<Slider*, 3> sliders{};  // Red, green and blue.
        std::array<Label*, 3> values{};
        Color appliedColor;  // Reset returns to this color.
    };

    void TabEntered() override;
    void ShowSliderColor(int part);  // Colors a HeroPart as its sliders say.
    void Apply();                    // From now on Reset returns to the selected colors.
    void Reset();
    Color SelectedColor(const ColoredPart& part) const;

    std::array<ColoredPart, 3> parts_;  // Indexed by HeroPart.
};
