#pragma once

#include "data/records/attendance.h"
#include "liveops/events/event_panel.h"

class GiftBoard;

// A board of daily gifts: ten that start over each month, or those of a player's first week.
class GiftsPanel : public EventPanel {
public:
    GiftsPanel(PlanScreen& screen, eMoveType kind, std::string page, int boardType)
        : EventPanel(screen, kind, std::move(page)), boardType_(boardType) {}

    void Bind(Binder& bind) override;
    void Draw() override;
    bool HasBadge() const override;
    bool IsOver() const override;
    std::string ProgressText() const override;

private:
    bool IsOncePerPlayer() const;

    const int boardType_;  // One of GiftBoards.
    GiftBoard* giftBoard_ = nullptr;
};
