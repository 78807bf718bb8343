#pragma once

#include "data/records/attendance.h"
#include "liveops/events/event_panel.h"

class GiftBoard;

// A board of daily gifts: for ten days of the month, or for a player's first week.
class GiftsPanel : public EventPanel {
public:
    GiftsPanel(PlanScreen& screen, eMoveType kind, std::string page, int board)
        : EventPanel(screen, kind, std::move(page)), board_(board) {}

    void Bind(Binder& bind) override;
    void Draw() override;
    bool Badge() const override;
    bool Over() const override;
    std::string Progress() const override;

private:
    bool OncePerPlayer() const;

    const int board_;  // One of GiftBoards.
    GiftBoard* gifts_ = nullptr;
};
