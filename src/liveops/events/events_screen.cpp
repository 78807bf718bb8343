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
#include "store/families/passes.h"
#include "ui/kit/widgets/shelf.h"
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

// Coins can still be spent when no more are won.
std::string TimeOf(const dEvent& event) {
    const DateTime end = GetEventEnd(event);
    if (!HasBegun(event))
        return Text::Format(GetText("event_begins"), FormatString::TextTimeLeftExact(event.startAt));
    if (!GetCoinEvent(event.moveType)) return FormatString::TextTimeLeft(end);
    const std::string spend = TimeUntil("event_spend", end);
    return event.endAt > TimeUtils::Now() ? TimeUntil("event_drops", event.endAt) + "\n" + spend : spend;
}

// Tells whether the event's row shows a dot for its pass. The screen's own button shows none for it, as the
// main layer has one for passes.
bool PassWaits(eMoveType kind) {
    return kind == eMoveType::Pass && HasPassReward(PassType::Event, eCondition::None);
}

}  // namespace

void EventsScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    for (EventPanel* panel : panels_) panel->Bind(bind);
    bind.Part("stage/events", shelf_);
    shelf_->onSelect = [this](int n) { Tapped(n); };
    newEvents_ = Changes::Listen(Change::Events, [this](int) {
        if (!IsOpen()) return;
        const std::vector<eMoveType> kinds = Kinds();  // what is shown may be last month's
        const auto chosen = std::ranges::find(kinds, chosen_);
        Choose(chosen == kinds.end() ? 0 : int(chosen - kinds.begin()));
    });
}

EventPanel* EventsScreen::PanelOf(eMoveType kind) const {
    const auto panel = std::ranges::find(panels_, kind, &EventPanel::kind);
    return panel == panels_.end() ? nullptr : *panel;
}

bool EventsScreen::IsShown(const dEvent& event) const {
    if (const EventPanel* panel = PanelOf(event.moveType))
        return !panel->Over() && (!panel->Progress().empty() || TimeUtils::Now() < GetEventEnd(event));
    return Router::Leads(event.moveType) && TimeUtils::Now() < event.endAt;
}

std::vector<eMoveType> EventsScreen::Kinds() const {
    std::vector<eMoveType> kinds;
    for (const auto& [id, event] : GetEvents())
        if (IsShown(event)) kinds.push_back(event.moveType);
    return kinds;
}

bool EventsScreen::Opens(eMoveType kind) const {
    const dEvent* event = GetEventByKind(kind);
    return PanelOf(kind) && event && HasBegun(*event);
}

bool EventsScreen::Waits(eMoveType kind) const {
    return Opens(kind) && PanelOf(kind)->Badge();
}

bool EventsScreen::TabBadge(int) const {
    return std::ranges::any_of(Kinds(), [this](eMoveType kind) { return Waits(kind); });
}

void EventsScreen::Opened(const Opening& opening) {
    jump_ = opening.jump;
    PlanScreen::Opened(opening);
}

// The sheet keeps what it shows until it has slid away.
void EventsScreen::Closed() {
    constexpr double going = 0.2;
    Delay(going, [this] {
        if (IsOpen()) return;
        EventPanel* panel = std::exchange(shown_, nullptr);
        if (panel) panel->Leave();
    });
}

// It opens on the event that was asked for, else on the first where something can be done.
void EventsScreen::TabEntered() {
    rows_ = Kinds();
    shelf_->Show<EventRow>(int(rows_.size()), [this](EventRow& row, int n) { ShowRow(row, n); });
    auto first = std::ranges::find(rows_, std::exchange(jump_, eMoveType::None));
    if (first == rows_.end())
        first = std::ranges::find_if(rows_, [this](eMoveType kind) { return Waits(kind); });
    Choose(first == rows_.end() ? 0 : int(first - rows_.begin()));
    chosen_ = shown_ ? shown_->kind : eMoveType::None;
}

void EventsScreen::ShowRow(EventRow& row, int n) {
    const dEvent* event = GetEventByKind(rows_[n]);
    if (!event) return;
    const EventPanel* panel = PanelOf(event->moveType);
    const std::string progress = panel ? panel->Progress() : std::string();
    const bool begun = HasBegun(*event);
    row.Show({.banner = event->path,
              .name = GetText(event->title),
              .note = progress.empty() || !begun ? TimeOf(*event) : progress,
              .locked = !begun,
              .badge = Waits(event->moveType) || PassWaits(event->moveType)});
}

void EventsScreen::Tapped(int n) {
    const eMoveType kind = rows_[n];
    const dEvent* event = GetEventByKind(kind);
    const bool begun = event && HasBegun(*event);
    if (Opens(kind) && !Busy()) {
        chosen_ = kind;
        return Choose(n);
    }
    const auto shown = std::ranges::find(rows_, shown_ ? shown_->kind : eMoveType::None);
    shelf_->Select(int(shown - rows_.begin()));
    shelf_->Reveal(n);  // the finger is there
    if (event && !begun) Toast::Open(TimeOf(*event));
    if (begun && !Busy()) Router::JumpOrExplain(kind);
}

// Chooses an event, or the next one with something to show if it leads elsewhere or hasn't begun.
void EventsScreen::Choose(int n) {
    rows_ = Kinds();
    const auto from = rows_.begin() + std::min<std::ptrdiff_t>(n, std::ssize(rows_));
    const auto opens = [this](eMoveType kind) { return Opens(kind); };
    auto row = std::find_if(from, rows_.end(), opens);
    if (row == rows_.end()) row = std::ranges::find_if(rows_, opens);
    EventPanel* panel = row == rows_.end() ? nullptr : PanelOf(*row);
    if (shown_) shown_->Leave();
    shown_ = panel;
    shelf_->SetCount(int(rows_.size()));
    shelf_->Select(int(row - rows_.begin()));
    if (!panel) return;
    amounts->Show(panel->Amounts());
    panel->Enter(panel->kind);
    panel->Draw();
}

// Removes an event when its last reward was claimed.
void EventsScreen::Draw() {
    if (const std::vector<eMoveType> kinds = Kinds(); kinds != rows_) {
        const auto shown = std::ranges::find(kinds, shown_ ? shown_->kind : eMoveType::None);
        if (shown == kinds.end()) return Choose(shelf_->Selected());
        rows_ = kinds;
        shelf_->SetCount(int(rows_.size()));
        shelf_->Select(int(shown - kinds.begin()));
    }
    shelf_->Redraw();
    if (shown_) shown_->Draw();
}
