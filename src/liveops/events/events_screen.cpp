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

// Returns the remaining time. Events with coins have two: to win coins, and to spend them.
std::string TimeOf(const dEvent& event) {
    const DateTime end = GetEventEnd(event);
    if (!HasBegun(event))
        return Text::Format(GetText("event_begins"), FormatString::TextTimeLeftExact(event.startAt));
    if (!GetCoinEvent(event.moveType)) return FormatString::TextTimeLeft(end);
    const std::string spend = TimeUntil("event_spend", end);
    return event.endAt > TimeUtils::Now() ? TimeUntil("event_drops", event.endAt) + "\n" + spend : spend;
}

// Returns true if the event is a pass with a reward to claim. Only its row shows a badge for it, because the
// main layer has a button for passes.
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
        const std::vector<eMoveType> kinds = Kinds();  // The list may still show last month's events.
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

// Keeps the page until the sheet has left the screen.
void EventsScreen::Closed() {
    constexpr double slideSeconds = 0.2;
    Delay(slideSeconds, [this] {
        if (IsOpen()) return;
        EventPanel* panel = std::exchange(shown_, nullptr);
        if (panel) panel->Leave();
    });
}

// Selects the requested event, or the first one where the player can do something.
void EventsScreen::TabEntered() {
    rows_ = Kinds();
    shelf_->Show<EventRow>(int(rows_.size()), [this](EventRow& row, int n) { ShowRow(row, n); });
    auto first = std::ranges::find(rows_, std::exchange(jump_, eMoveType::None));
    if (first == rows_.end())
        first = std::ranges::find_if(rows_, [this](eMoveType kind) { return Waits(kind); });
    Choose(first == rows_.end() ? 0 : int(first - rows_.begin()));
    chosen_ = shown_ ? shown_->kind : eMoveType::None;
}

void EventsScreen::ShowRow(EventRow& row, int index) {
    const dEvent* event = GetEventByKind(rows_[index]);
    if (!event) return;
    const EventPanel* panel = PanelOf(event->moveType);
    const std::string progress = panel ? panel->Progress() : std::string();
    const bool hasBegun = HasBegun(*event);
    row.Show({.banner = event->path,
              .name = GetText(event->title),
              .note = progress.empty() || !hasBegun ? TimeOf(*event) : progress,
              .locked = !hasBegun,
              .badge = Waits(event->moveType) || PassWaits(event->moveType)});
}

void EventsScreen::Tapped(int index) {
    const eMoveType kind = rows_[index];
    const dEvent* event = GetEventByKind(kind);
    const bool hasBegun = event && HasBegun(*event);
    if (Opens(kind) && !Busy()) {
        chosen_ = kind;
        return Choose(index);
    }
    const auto shown = std::ranges::find(rows_, shown_ ? shown_->kind : eMoveType::None);
    shelf_->Select(int(shown - rows_.begin()));
    shelf_->Reveal(index);  // Keeps the tapped row visible.
    if (event && !hasBegun) Toast::Open(TimeOf(*event));
    if (hasBegun && !Busy()) Router::JumpOrExplain(kind);
}

// Selects an event, or the next one that has a page.
void EventsScreen::Choose(int index) {
    rows_ = Kinds();
    const auto first = rows_.begin() + std::min<std::ptrdiff_t>(index, std::ssize(rows_));
    const auto hasPage = [this](eMoveType kind) { return Opens(kind); };
    auto row = std::find_if(first, rows_.end(), hasPage);
    if (row == rows_.end()) row = std::ranges::find_if(rows_, hasPage);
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

// Also removes an event whose last reward was claimed.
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
