#pragma once

#include <array>

#include "ui/plan/plan_screen.h"

class Label;
class Slider;

// Sliders for the colors of the hero's plume, scarf and eyes, to find some that suit him. The colors aren't
// saved.
class ColorScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;

private:
    struct Part {
        std::array<Slider*, 3> sliders{};  // Red, green and blue.
        std::array<Label*, 3> values{};
        Color applied;  // Reset returns to this color.
    };

    void TabEntered() override;
    void Follow(int part);  // Applies the sliders of a HeroPart.
    void Apply();
    void Reset();
    Color Chosen(const Part& part) const;

    std::array<Part, 3> parts_;  // By HeroPart.
};
