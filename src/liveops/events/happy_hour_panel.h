#pragma once

#include <array>

#include "liveops/events/event_panel.h"

class Label;

// Shows the bonuses and the times of Happy Hour.
class HappyHourPanel : public EventPanel {
public:
    using EventPanel::EventPanel;

    void Bind(Binder& bind) override;
    void Draw() override;

private:
    std::array<Label*, 3> factors_{};  // Such as "×2", for gold, experience and boxes.
    Label* hours_ = nullptr;
};
