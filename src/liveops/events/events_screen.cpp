#include "liveops/events/events_screen.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "liveops/events/event_row.h"
#include "store/families/events.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/plan/amounts.h"
#include "ui/popups/toast.h"
#include "ui/screens/router.h"

REGISTER_COMPONENT(EventsScreen)

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

std::string TimeUntil(const char* key, DateTime time) {
    return Text::Format(GetText(key), FormatString::TextTimeLeft(time));
}

// Returns the time until the event begins or, after that, the remaining time. Events with coins have two
// remaining times: to win coins, and to spend them.
std::string TimeTextOf(const dEvent& event) {
    const DateTime end = GetEventEnd(event);
    if (!HasEventBegun(event))
        return Text::Format(GetText("event_begins"), FormatString::TextTimeLeftExact(event.startAt));
    if (!GetCoinEvent(event.moveType)) return FormatString::TextTimeLeft(end);
    const std::string spend = TimeUntil("event_spend", end);
    return event.endAt > TimeUtils::Now() ? TimeUntil("event_drops", event.endAt) + "\n" + spend : spend;
}

}  // namespace

void EventsScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    for (EventPanel* panel : panels_) panel->Bind(bind);
    bind.Part("stage/events", eventList_);
    eventList_->onSelect = [this](int n) { OnTap(n); };
    eventsListener_ = Changes::Listen(Change::Events, [this](int) {
        if (!IsOpen()) return;
        const std::vector<eMoveType> kinds = ShownKinds();  // `listedKinds_` may still be last month's.
        const auto selected = std::ranges::find(kinds, selectedKind_);
        SelectEvent(selected == kinds.end() ? 0 : int(selected - kinds.begin()));
    });
}

EventPanel* EventsScreen::PanelOf(eMoveType kind) const {
    const auto panel = std::ranges::find(panels_, kind, &EventPanel::kind);
    return panel == panels_.end() ? nullptr : *panel;
}

// An event whose panel has a progress text has no end date.
bool EventsScreen::IsShown(const dEvent& event) const {
    if (const EventPanel* panel = PanelOf(event.moveType))
        return !panel->IsOver() && (!panel->ProgressText().empty() || TimeUtils::Now() < GetEventEnd(event));
    return Router::IsValidJump(event.moveType) && TimeUtils::Now() < event.endAt;
}

std::vector<eMoveType> EventsScreen::ShownKinds() const {
    std::vector<eMoveType> kinds;
    for (const auto& [id, event] : GetEvents())
        if (IsShown(event)) kinds.push_back(event.moveType);
    return kinds;
}

bool EventsScreen::HasPage(eMoveType kind) const {
    const dEvent* event = GetEventByKind(kind);
    return PanelOf(kind) && event && HasEventBegun(*event);
}

bool EventsScreen::EventHasBadge(eMoveType kind) const {
    return HasPage(kind) && PanelOf(kind)->HasBadge();
}

bool EventsScreen::TabHasBadge(int) const {
    return std::ranges::any_of(ShownKinds(), [this](eMoveType kind) { return EventHasBadge(kind); });
}

void EventsScreen::Opened(const ScreenArguments& arguments) {
    requestedKind_ = arguments.jump;
    PlanScreen::Opened(arguments);
}

// Keeps the page until the sheet has left the screen.
void EventsScreen::Closed() {
    constexpr double slideSeconds = 0.2;
    Delay(slideSeconds, [this] {
        if (IsOpen()) return;
        EventPanel* panel = std::exchange(shownPanel_, nullptr);
        if (panel) panel->Leave();
    });
}

// Selects the requested event, or the first one.
void EventsScreen::TabEntered() {
    listedKinds_ = ShownKinds();
    eventList_->Show<EventRow>(int(listedKinds_.size()), [this](EventRow& row, int n) { ShowRow(row, n); });
    const auto requested = std::ranges::find(listedKinds_, std::exchange(requestedKind_, eMoveType::None));
    SelectEvent(requested == listedKinds_.end() ? 0 : int(requested - listedKinds_.begin()));
    selectedKind_ = shownPanel_ ? shownPanel_->kind : eMoveType::None;
}

void EventsScreen::ShowRow(EventRow& row, int index) {
    const dEvent* event = GetEventByKind(listedKinds_[index]);
    if (!event) return;
    const EventPanel* panel = PanelOf(event->moveType);
    const std::string progress = panel ? panel->ProgressText() : std::string();
    const bool hasBegun = HasEventBegun(*event);
    row.Show({.banner = event->path,
              .name = GetText(event->title),
              .note = progress.empty() || !hasBegun ? TimeTextOf(*event) : progress,
              .locked = !hasBegun,
              .badge = EventHasBadge(event->moveType)});
}

void EventsScreen::OnTap(int index) {
    const eMoveType kind = listedKinds_[index];
    const dEvent* event = GetEventByKind(kind);
    const bool hasBegun = event && HasEventBegun(*event);
    if (HasPage(kind) && !IsBusy()) {
        selectedKind_ = kind;
        return SelectEvent(index);
    }
    const auto shown = std::ranges::find(listedKinds_, shownPanel_ ? shownPanel_->kind : eMoveType::None);
    eventList_->Select(int(shown - listedKinds_.begin()));
    eventList_->Reveal(index);  // Keeps the tapped row visible.
    if (event && !hasBegun) Toast::Open(TimeTextOf(*event));
    if (hasBegun && !IsBusy()) Router::JumpOrExplain(kind);
}

// Selects an event, or the next one that has a page. The index may be -1 or past the end, when none is
// selected.
void EventsScreen::SelectEvent(int index) {
    listedKinds_ = ShownKinds();
    const auto first = listedKinds_.begin() + std::clamp<std::ptrdiff_t>(index, 0, std::ssize(listedKinds_));
    const auto hasPage = [this](eMoveType kind) { return HasPage(kind); };
    auto row = std::find_if(first, listedKinds_.end(), hasPage);
    if (row == listedKinds_.end()) row = std::ranges::find_if(listedKinds_, hasPage);
    EventPanel* panel = row == listedKinds_.end() ? nullptr : PanelOf(*row);
    if (shownPanel_) shownPanel_->Leave();
    shownPanel_ = panel;
    eventList_->SetCount(int(listedKinds_.size()));
    eventList_->Select(int(row - listedKinds_.begin()));
    if (!panel) return;
    amounts->Show(panel->HeadAmounts());
    panel->Enter(panel->kind);
    panel->Draw();
}

// Also removes an event whose last reward was claimed.
void EventsScreen::Draw() {
    if (const std::vector<eMoveType> kinds = ShownKinds(); kinds != listedKinds_) {
        const auto shown = std::ranges::find(kinds, shownPanel_ ? shownPanel_->kind : eMoveType::None);
        if (shown == kinds.end()) return SelectEvent(eventList_->Selected());
        listedKinds_ = kinds;
        eventList_->SetCount(int(listedKinds_.size()));
        eventList_->Select(int(shown - kinds.begin()));
    }
    eventList_->Redraw();
    if (shownPanel_) shownPanel_->Draw();
}
