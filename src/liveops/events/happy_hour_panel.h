#pragma once

#include <array>

#include "liveops/events/event_panel.h"

class Label;

// What Happy Hour brings more of, and when.
class HappyHourPanel : public EventPanel {
public:
    using EventPanel::EventPanel;

    void Bind(Binder& bind) override;
    void Draw() override;
    bool Badge() const override { return false; }

private:
    std::array<Label*, 3> factors_{};
    Label* hours_ = nullptr;
};
