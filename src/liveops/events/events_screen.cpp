/*
 * Lists the current events and shows the page of one of them. ShownEvents computes the ids from
 * the store, and `listedEvents_` keeps the ids that the rows refer to by index. SelectEvent brings
 * the list, `shownEvent_` and the panel into line, and Draw calls it when the shown event has
 * gone. `selectedEvent_` remembers the choice and `shownEvent_` the page on view, which can
 * differ; a `shownEvent_` of 0 means no page.
 */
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
    return GetText(key) + " : " + FormatString::TextTimeLeft(time);
}

// Returns the time until the event begins or, after that, the remaining time. Events with coins have two
// remaining times: to win coins, and to spend them.
std::string TimeTextOf(const dEvent& event) {
    const DateTime end = GetEventEnd(event);
    if (!HasEventBegun(event))
        return Text::Format(GetText("event_begins"), FormatString::TextTimeLeftExact(event.startAt));
    if (!GetCoinEvent(event.moveType)) return FormatString::TextTimeLeft(end);
    const std::string spend = TimeUntil("event_shop_time", end);
    // While coins can still be won, both times show on two lines. After that, the time to spend
    // them stays alone.
    return event.endAt > TimeUtils::Now() ? TimeUntil("event_drop_time", event.endAt) + "\n" + spend : spend;
}

}  // namespace

void EventsScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    for (EventPanel* panel : panels_) panel->Bind(bind);
    bind.Part("stage/events", eventList_);
    eventList_->onSelect = [this](int n) { OnTap(n); };
    eventsListener_ = Changes::Listen(Change::Events, [this](int) {
        if (!IsOpen()) return;
        const std::vector<int> shown = ShownEvents();  // `listedEvents_` may still be last month's.
        // Looks for the remembered choice and not for the shown event, so the choice comes back
        // even if another page had to stand in for it. If it has gone, the search starts at the
        // first row.
        const auto selected = std::ranges::find(shown, selectedEvent_);
        SelectEvent(selected == shown.end() ? 0 : int(selected - shown.begin()));
    });
}

EventPanel* EventsScreen::PanelOf(eMoveType kind) const {
    const auto panel = std::ranges::find(panels_, kind, &EventPanel::kind);
    return panel == panels_.end() ? nullptr : *panel;
}

// An event whose panel has a progress text has no end date.
bool EventsScreen::IsShown(const dEvent& event) const {
    // A panel that is over hides its event, even if it has a progress text or time left.
    if (const EventPanel* panel = PanelOf(event.moveType))
        return !panel->IsOver() && (!panel->ProgressText().empty() || TimeUtils::Now() < GetEventEnd(event));
    // Without a panel the row serves just as a way to another screen, so the jump must be valid.
    return Router::IsValidJump(event.moveType) && TimeUtils::Now() < event.endAt;
}

std::vector<int> EventsScreen::ShownEvents() const {
    std::vector<int> ids;
    for (const auto& [id, event] : GetEvents())
        if (IsShown(event)) ids.push_back(id);
    return ids;
}

bool EventsScreen::HasPage(const dEvent& event) const {
    // If this is true, PanelOf isn't null for the event. EventHasBadge and SelectEvent rely on
    // that.
    return PanelOf(event.moveType) && HasEventBegun(event);
}

bool EventsScreen::EventHasBadge(const dEvent& event) const {
    return HasPage(event) && PanelOf(event.moveType)->HasBadge();
}

bool EventsScreen::TabHasBadge(int) const {
    return std::ranges::any_of(ShownEvents(), [this](int id) { return EventHasBadge(*GetEvent(id)); });
}

void EventsScreen::Opened(const ScreenArguments& arguments) {
    // Stored first, so that TabEntered finds the request if the base method enters a tab.
    requestedKind_ = arguments.jump;
    PlanScreen::Opened(arguments);
}

// Keeps the page until the sheet has left the screen.
void EventsScreen::Closed() {
    constexpr double slideSeconds = 0.2;
    Delay(slideSeconds, [this] {
        // The player may have opened the screen again during the delay, and then the page is in
        // use.
        if (IsOpen()) return;
        // Clears the pointer, so the next SelectEvent doesn't leave this page a second time.
        EventPanel* panel = std::exchange(shownPanel_, nullptr);
        if (panel) panel->Leave();
    });
}

// Selects the requested event, or the first one.
void EventsScreen::TabEntered() {
    // Must be filled before the list is shown, because ShowRow looks up its event here by index.
    listedEvents_ = ShownEvents();
    eventList_->Show<EventRow>(int(listedEvents_.size()), [this](EventRow& row, int n) { ShowRow(row, n); });
    // Takes the request and resets it, so it counts once and a later entry doesn't jump back to
    // it.
    const auto requested = std::ranges::find(listedEvents_, std::exchange(requestedKind_, eMoveType::None),
                                             [](int id) { return GetEvent(id)->moveType; });
    SelectEvent(requested == listedEvents_.end() ? 0 : int(requested - listedEvents_.begin()));
    // Takes what SelectEvent really chose, because the requested event may have no page.
    selectedEvent_ = shownEvent_;
}

void EventsScreen::ShowRow(EventRow& row, int index) {
    const dEvent* event = GetEvent(listedEvents_[index]);
    // The event may have left the store since the list was made. The row then stays as it is.
    if (!event) return;
    const EventPanel* panel = PanelOf(event->moveType);
    const std::string progress = panel ? panel->ProgressText() : std::string();
    const bool hasBegun = HasEventBegun(*event);
    // Before the event begins, the note gives the time until its start, even if the panel has a
    // progress text.
    row.Show({.banner = event->path,
              .name = GetText("event" + std::to_string(int(event->moveType))),
              .note = progress.empty() || !hasBegun ? TimeTextOf(*event) : progress,
              .locked = !hasBegun,
              .badge = EventHasBadge(*event)});
}

void EventsScreen::OnTap(int index) {
    const dEvent* event = GetEvent(listedEvents_[index]);
    if (event && HasPage(*event) && !IsBusy()) {
        selectedEvent_ = event->id;
        return SelectEvent(index);
    }
    // The tapped row can't be selected, so the mark goes back to the shown event. If there is
    // none, the index equals the number of rows.
    eventList_->Select(int(std::ranges::find(listedEvents_, shownEvent_) - listedEvents_.begin()));
    eventList_->Reveal(index);  // Keeps the tapped row visible.
    if (!event) return;
    // An event that hasn't begun explains itself with its time. One that has begun but has no page
    // leads to its own screen.
    if (!HasEventBegun(*event))
        Toast::Open(TimeTextOf(*event));
    else if (!IsBusy())
        Router::JumpOrExplain(event->moveType);
}

// Selects an event, or the next one that has a page. The index may be -1 or past the end, when none is
// selected.
void EventsScreen::SelectEvent(int index) {
    listedEvents_ = ShownEvents();
    // The upper limit is the size and not the last index, so an index past the end gives an empty
    // search here, and the next one starts from the top. An index of -1 becomes 0.
    const auto first =
        listedEvents_.begin() + std::clamp<std::ptrdiff_t>(index, 0, std::ssize(listedEvents_));
    const auto hasPage = [this](int id) { return HasPage(*GetEvent(id)); };
    auto row = std::find_if(first, listedEvents_.end(), hasPage);
    // With three rows and an index of 2, a third event without a page leads back to the first row.
    if (row == listedEvents_.end()) row = std::ranges::find_if(listedEvents_, hasPage);
    shownEvent_ = row == listedEvents_.end() ? 0 : *row;
    EventPanel* panel = shownEvent_ == 0 ? nullptr : PanelOf(GetEvent(shownEvent_)->moveType);
    // The old page must leave before the new one enters. If both are the same panel, the other
    // order would hide the page that was just shown.
    if (shownPanel_) shownPanel_->Leave();
    shownPanel_ = panel;
    // Sets the count first, so that the index below refers to the new rows.
    eventList_->SetCount(int(listedEvents_.size()));
    eventList_->Select(int(row - listedEvents_.begin()));
    if (!panel) return;
    amounts->Show(panel->HeadAmounts());
    panel->Enter(panel->kind);
    panel->Draw();
}

// Also removes an event whose last reward was claimed.
void EventsScreen::Draw() {
    if (const std::vector<int> ids = ShownEvents(); ids != listedEvents_) {
        const auto shown = std::ranges::find(ids, shownEvent_);
        // The old row's index now points to the event that followed. If 7 disappears from 5, 7, 9,
        // row 1 holds 9.
        if (shown == ids.end()) return SelectEvent(eventList_->Selected());
        // The shown event is still listed and just its row may have moved, so the page stays
        // without a Leave and Enter, and its pictures aren't loaded again.
        listedEvents_ = ids;
        eventList_->SetCount(int(listedEvents_.size()));
        eventList_->Select(int(shown - ids.begin()));
    }
    eventList_->Redraw();
    if (shownPanel_) shownPanel_->Draw();
}
