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

// This month's events at the left, the chosen one on the sheet. Passes and offers have screens of their own:
// their rows lead there.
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
    bool Opens(eMoveType kind) const;      // on the sheet: it has begun and doesn't lead elsewhere
    bool Waits(eMoveType kind) const;      // something can be done there
    std::vector<eMoveType> Kinds() const;  // of the events that are shown
    void ShowRow(EventRow& row, int n);
    void Tapped(int n);
    void Choose(int n);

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
    EventPanel* shown_ = nullptr;         // while it can be seen
    eMoveType jump_ = eMoveType::None;    // while it opens
    eMoveType chosen_ = eMoveType::None;  // comes back with the new month, when last month's has gone
    ListenerGuard newEvents_;
};
