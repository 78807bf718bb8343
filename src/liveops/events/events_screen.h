#pragma once

#include <vector>

#include "liveops/events/exchange_panel.h"
#include "liveops/events/gifts_panel.h"
#include "liveops/events/growth_event_panel.h"
#include "liveops/events/happy_hour_panel.h"
#include "liveops/events/roulette_panel.h"
#include "liveops/events/seedling_panel.h"
#include "store/changes.h"
#include "ui/plan/plan_screen.h"

class EventRow;
class SelectableList;

// Lists this month's events at the left and shows the selected one on the sheet. Passes and offers have their
// own screens, which their rows open.
class EventsScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    void NewDay() override { Refresh(); }

private:
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    void TabEntered() override;
    void Draw() override;
    bool TabHasBadge(int tab) const override;

    EventPanel* PanelOf(eMoveType kind) const;
    bool IsShown(const dEvent& event) const;
    // Returns false before the event begins, or if it has its own screen.
    bool HasPage(const dEvent& event) const;
    bool EventHasBadge(const dEvent& event) const;  // Returns true if the player can do something there.
    std::vector<int> ShownEvents() const;           // Returns their ids.
    void ShowRow(EventRow& row, int index);
    void OnTap(int index);
    void SelectEvent(int index);

    GiftsPanel tenDays_{*this, eMoveType::Attend10, "tenDays", GiftBoards::TenDays};
    GiftsPanel firstWeek_{*this, eMoveType::Attend7, "firstWeek", GiftBoards::FirstWeek};
    GrowthEventPanel growthChallenge_{*this, eMoveType::Mission, "growth"};
    ExchangePanel exchange_{*this, eMoveType::Exchange, "exchange"};
    HappyHourPanel happyHour_{*this, eMoveType::Hottime, "happyHour"};
    RoulettePanel roulette_{*this, eMoveType::Roulette, "roulette"};
    SeedlingPanel seedling_{*this, eMoveType::Raise, "raise"};
    const std::vector<EventPanel*> panels_{&tenDays_,   &firstWeek_, &growthChallenge_, &exchange_,
                                           &happyHour_, &roulette_,  &seedling_};

    SelectableList* eventList_ = nullptr;
    std::vector<int> listedEvents_;
    EventPanel* shownPanel_ = nullptr;
    int shownEvent_ = 0;                         // The id of the event on the sheet.
    eMoveType requestedKind_ = eMoveType::None;  // The event that the screen shall open with.
    int selectedEvent_ = 0;                      // Stays selected when a new month's events arrive.
    ListenerGuard eventsListener_;
};
