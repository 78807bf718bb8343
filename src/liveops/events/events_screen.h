#pragma once

#include <vector>

#include "liveops/events/exchange_panel.h"
#include "liveops/events/gifts_panel.h"
#include "liveops/events/growth_panel.h"
#include "liveops/events/happy_hour_panel.h"
#include "liveops/events/raise_panel.h"
#include "liveops/events/roulette_panel.h"
#include "store/changes.h"
#include "ui/plan/plan_screen.h"

class EventRow;
class Shelf;

// Lists this month's events at the left and shows the selected one on the sheet. Passes and offers have their
// own screens, which their rows open.
class EventsScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    void NewDay() override { Refresh(); }

private:
    void Opened(const Opening& opening) override;
    void Closed() override;
    void TabEntered() override;
    void Draw() override;
    bool TabBadge(int tab) const override;

    EventPanel* PanelOf(eMoveType kind) const;
    bool IsShown(const dEvent& event) const;
    bool Opens(eMoveType kind) const;  // Returns false before it begins and if it has its own screen.
    bool Waits(eMoveType kind) const;  // Returns true if the player can do something there.
    std::vector<eMoveType> Kinds() const;
    void ShowRow(EventRow& row, int index);
    void Tapped(int index);
    void Choose(int index);

    GiftsPanel tenDays_{*this, eMoveType::Attend10, "tenDays", GiftBoards::TenDays};
    GiftsPanel firstWeek_{*this, eMoveType::Attend7, "firstWeek", GiftBoards::FirstWeek};
    GrowthPanel growth_{*this, eMoveType::Mission, "growth"};
    ExchangePanel exchange_{*this, eMoveType::Exchange, "exchange"};
    HappyHourPanel happyHour_{*this, eMoveType::Hottime, "happyHour"};
    RoulettePanel roulette_{*this, eMoveType::Roulette, "roulette"};
    RaisePanel raise_{*this, eMoveType::Raise, "raise"};
    const std::vector<EventPanel*> panels_{&tenDays_,   &firstWeek_, &growth_, &exchange_,
                                           &happyHour_, &roulette_,  &raise_};

    Shelf* shelf_ = nullptr;
    std::vector<eMoveType> rows_;
    EventPanel* shown_ = nullptr;
    eMoveType jump_ = eMoveType::None;    // The event that the screen shall open with.
    eMoveType chosen_ = eMoveType::None;  // Stays selected when a new month's events arrive.
    ListenerGuard newEvents_;
};
