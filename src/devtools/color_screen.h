#pragma once

#include <array>

#include "ui/plan/plan_screen.h"

class Label;
class Slider;

// Colors the hero's plume, scarf and eyes by sliders, to find some that suit him. It keeps them in memory
// alone.
class ColorScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;

private:
    struct Part {
        std::array<Slider*, 3> sliders{};  // red, green and blue
        std::array<Label*, 3> values{};
        Color applied;  // to which the sliders return
    };

    void TabEntered() override;
    void Follow(int part);  // a slider of that HeroPart was moved
    void Apply();
    void Reset();
    Color Chosen(const Part& part) const;

    std::array<Part, 3> parts_;  // by HeroPart
};
