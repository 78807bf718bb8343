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

void Send(Analytics::Sink sink, std::string_view event, const Analytics::Details& details = {}) {
    Service<Analytics>::Get().Send(sink, event, details);
}

// Sends an event with details of the device.
void SendFromDevice(std::string_view event) {
    Device& device = Service<Device>::Get();
    Send(Engine, event,
         {{"platform", "Android"},
          {"game_ver", Global::AppVersion()},
          {"os_ver", device.System()},
          {"device_type", device.Model()}});
}

void Opened(const char* engineEvent, const char* event) {
    SendFromDevice(engineEvent);
    Send(Hosted, event);
    Send(Attribution, event);
}

void Cleared(const std::string& event) {
    Send(Engine, event);
    Send(Hosted, event, {{"level", std::to_string(DataHandler::PlayData->playerLv)}});
}

void AdAction(const char* action, std::string_view network, std::string_view placement) {
    Send(Revenue, action,
         {{"type", "rewarded_video"},
          {"network", std::string(network)},
          {"placement", std::string(placement)}});
}

}  // namespace

void Usage::OpenedGame() {
    if (!Saves().Load(OpenedBeforeKey, false)) Opened("EventOpenAppFirst", "open_game_first");
    Saves().Save(OpenedBeforeKey, true);
    Opened("EventOpenApp", "open_game");
}

void Usage::SignedIn(std::string_view userId) {
    Send(Hosted, "login_game");
    for (const auto sink : {Revenue, Attribution}) Service<Analytics>::Get().SetUser(sink, userId);
}

void Usage::Attended(int day) {
    Send(Engine, fmt::format("attend_d{}", day));
    for (const auto sink : {Hosted, Attribution}) Send(sink, "attend_game", {{"value", std::to_string(day)}});
}

void Usage::Reached(Milestone milestone) {
    constexpr const char* events[] = {
        "EventCheckGameVer",     "EventTryLoginGuest",  "EventFinishLoginGuest", "EventTryLoginApple",
        "EventFinishLoginApple", "EventTryLoginGoogle", "EventFinishLoginGoogle"};
    SendFromDevice(events[size_t(milestone)]);
}

void Usage::ClearedArea(int area) {
    Cleared(fmt::format("ClearArea{}", area));
}

void Usage::ClearedStage(int area, int stageNumber) {
    if (stageNumber == 10 || stageNumber == 20) Cleared(fmt::format("ClearStage{}-{}", area, stageNumber));
}

void Usage::WatchedAds(int count) {
    constexpr int reported[] = {5, 10, 15, 20, 30, 50};
    if (std::ranges::count(reported, count) > 0) Send(Hosted, fmt::format("ad_reward{:02}", count));
}

void Usage::Bought(int offerId) {
    for (const auto sink : {Engine, Hosted}) Send(sink, "BuyShop", {{"use_name", std::to_string(offerId)}});
}

void Usage::Heard(const AdEvent& event, std::string_view placement) {
    if (event.kind == AdEvent::Opened) AdAction("show", event.network, placement);
    if (event.kind == AdEvent::Failed) AdAction("failed_show", event.network, placement);
    if (event.kind == AdEvent::Impression)
        Send(Hosted, "ad_impression",
             {{"ad_platform", event.mediator},
              {"ad_source", event.network},
              {"ad_unit_name", event.unit},
              {"ad_format", event.format},
              {"currency", "USD"},
              {"value", fmt::format("{}", event.dollars)}});
}

void Usage::WatchedAd() {
    Send(Hosted, "ad_view");
}

void Usage::ClickedAd(std::string_view network, std::string_view placement) {
    Send(Hosted, "ad_click");
    AdAction("clicked", network, placement);
}
