/*
 * Hands notifications to the platform's service, with the first entry of the channel table.
 * Schedule sends one with a time, after checking the settings, while ShowNow sends one without a
 * time and without those checks.
 */
#include "session/services/reminders.h"

#include "core/localization_text.h"
#include "core/preferences.h"
#include "core/time_utils.h"
#include "engine/base/clock.h"
#include "platform/notifications.h"

namespace {

// The second one is for developers.
constexpr NotificationChannel Channels[] = {{"bw_google", "brindlewick", "Brindlewick News"},
                                            {"myChannel", "test", "for test", true}};
constexpr const NotificationChannel& NewsChannel = Channels[0];
constexpr int NightBegins = 21, NightEnds = 8;  // Hours of the player's local time.

// The night spans midnight, so either condition is enough: 21 and 7 are night, 8 and 20 are not.
// The offset is added first, so 20:00 UTC at +2 hours counts as 22.
bool IsNight(DateTime utc) {
    const int hour = (utc + Clock::LocalOffset(utc)).Hour();
    return hour >= NightBegins || hour < NightEnds;
}

}  // namespace

void Reminders::Start() {
    Service<Notifications>::Get().Start(Channels);
}

void Reminders::Schedule() {
    // Comes before the checks, so that a call after switching notifications off still removes the
    // earlier one.
    Cancel();
    const DateTime time = TimeUtils::NextDay();
    if (!Preferences::IsOn(Switch::Notifications)) return;
    if (IsNight(time) && !Preferences::IsOn(Switch::NightNotifications)) return;
    Service<Notifications>::Get().Send({NewsChannel.id, LocalizationText::GetText("msg_localpushtitle001"),
                                        LocalizationText::GetText("msg_localpushbody001"), "icon_0", "icon_1",
                                        time});
}

void Reminders::Cancel() {
    Service<Notifications>::Get().CancelAll();
}

void Reminders::ShowNow(std::string title, std::string text) {
    Service<Notifications>::Get().Send({NewsChannel.id, std::move(title), std::move(text), "icon_0"});
}
