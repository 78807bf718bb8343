#pragma once

#include <array>

#include "liveops/events/event_draw_buttons.h"
#include "liveops/events/event_panel.h"

class Image;
class Label;
class RecyclingView;

// A seedling that grows when it is watered with event coins. Each watering draws one of its remaining gifts.
class SeedlingPanel : public EventPanel {
public:
    using EventPanel::EventPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    bool HasBadge() const override;
    std::vector<std::string> HeadAmounts() const override { return {"raiseCoin", "gems"}; }

private:
    Routine Water(int times);
    void PlayWatering();
    void ShowFigure();
    void ShowGift(Object& cell, int index) const;

    Image *garden_ = nullptr, *figure_ = nullptr;
    Object* wateringCan_ = nullptr;
    std::array<Object*, 3> drops_{};
    Label* remainingGifts_ = nullptr;
    RecyclingView* list_ = nullptr;
    EventDrawButtons buttons_;
};
