/*
 * Turns events of the game into calls of the analytics service, choosing for each event the sinks
 * that receive it and the name it has there. Small helpers add shared details, such as the device,
 * the player's level or the advertisement's network. Apart from a saved flag that marks the first
 * start, nothing is remembered between calls, so callers decide how often an event is reported.
 */
#include "session/services/usage.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/global.h"
#include "engine/base/save_store.h"
#include "platform/advertisements.h"
#include "platform/analytics.h"
#include "platform/device.h"
#include "store/families/player.h"

namespace {

using enum Analytics::Sink;

constexpr const char* OpenedBeforeKey = "openapp";

void Send(Analytics::Sink sink, std::string_view event, const Analytics::Parameters& details = {}) {
    Service<Analytics>::Get().Send(sink, event, details);
}

// Sends an event with details of the device.
void SendFromDevice(std::string_view event) {
    Device& device = Service<Device>::Get();
    Send(DeviceEvents, event,
         {{"platform", "Android"},
          {"game_ver", Global::AppVersion()},
          {"os_ver", device.OperatingSystem()},
          {"device_type", device.Model()}});
}

// The first name goes to DeviceEvents with the device's details, the second to the two other sinks
// without them.
void SendStart(const char* deviceEvent, const char* event) {
    SendFromDevice(deviceEvent);
    Send(SignInService, event);
    Send(Attribution, event);
}

// Reads the player's level, so the player's data must be loaded before this is called.
void SendCleared(const std::string& event) {
    Send(DeviceEvents, event);
    Send(SignInService, event, {{"level", std::to_string(DataHandler::PlayData->playerLv)}});
}

void SendAdAction(const char* action, std::string_view network, std::string_view placement) {
    Send(Advertising, action,
         {{"type", "rewarded_video"},
          {"network", std::string(network)},
          {"placement", std::string(placement)}});
}

}  // namespace

void Usage::ReportStart() {
    // The flag defaults to false when nothing is saved. The first start therefore reports both the
    // first-time events and the ordinary ones below, later starts only the latter.
    if (!Saves().Load(OpenedBeforeKey, false)) SendStart("EventOpenAppFirst", "open_game_first");
    Saves().Save(OpenedBeforeKey, true);
    SendStart("EventOpenApp", "open_game");
}

void Usage::ReportSignIn(std::string_view userId) {
    Send(SignInService, "login_game");
    for (const auto sink : {Advertising, Attribution}) Service<Analytics>::Get().SetUser(sink, userId);
}

void Usage::ReportAttendance(int day) {
    // DeviceEvents gets the day within the name, such as attend_d3, while the other sinks get one
    // name with the day as its value.
    Send(DeviceEvents, fmt::format("attend_d{}", day));
    for (const auto sink : {SignInService, Attribution})
        Send(sink, "attend_game", {{"value", std::to_string(day)}});
}

void Usage::ReportMilestone(Milestone milestone) {
    // Indexed by Milestone: the order must match the enum, and a new milestone needs an entry
    // here.
    constexpr const char* events[] = {
        "EventCheckGameVer",     "EventTryLoginGuest",  "EventFinishLoginGuest", "EventTryLoginApple",
        "EventFinishLoginApple", "EventTryLoginGoogle", "EventFinishLoginGoogle"};
    SendFromDevice(events[size_t(milestone)]);
}

void Usage::ReportClearedArea(int area) {
    SendCleared(fmt::format("ClearArea{}", area));
}

void Usage::ReportClearedStage(int area, int stageNumber) {
    // For area 3, stage 10 is sent as ClearStage3-10, and stage 11 sends nothing.
    if (stageNumber == 10 || stageNumber == 20)
        SendCleared(fmt::format("ClearStage{}-{}", area, stageNumber));
}

void Usage::ReportAdCount(int watchedAds) {
    constexpr int reportedCounts[] = {5, 10, 15, 20, 30, 50};
    // Only an exact match is reported: a count that jumps from 4 to 6 skips the event for 5. The
    // number has at least two digits, so 5 becomes ad_reward05.
    if (std::ranges::count(reportedCounts, watchedAds) > 0)
        Send(SignInService, fmt::format("ad_reward{:02}", watchedAds));
}

void Usage::ReportPurchase(int offerId) {
    for (const auto sink : {DeviceEvents, SignInService})
        Send(sink, "BuyShop", {{"use_name", std::to_string(offerId)}});
}

// Handles three kinds of events and ignores the others. A click is reported through ReportAdClick
// instead, because RewardedAd sends it only for a watched advertisement.
void Usage::ReportAdEvent(const AdEvent& event, std::string_view placement) {
    if (event.kind == AdEvent::Opened) SendAdAction("show", event.network, placement);
    if (event.kind == AdEvent::Failed) SendAdAction("failed_show", event.network, placement);
    if (event.kind == AdEvent::Impression)
        Send(SignInService, "ad_impression",
             {{"ad_platform", event.mediator},
              {"ad_source", event.network},
              {"ad_unit_name", event.unit},
              {"ad_format", event.format},
              {"currency", "USD"},
              {"value", fmt::format("{}", event.revenueDollars)}});
}

void Usage::ReportWatchedAd() {
    Send(SignInService, "ad_view");
}

void Usage::ReportAdClick(std::string_view network, std::string_view placement) {
    Send(SignInService, "ad_click");
    SendAdAction("clicked", network, placement);
}
