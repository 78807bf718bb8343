#include "session/services/usage.h"

#include <fmt/format.h>

#include "core/global.h"
#include "engine/base/save_store.h"
#include "platform/advertisements.h"
#include "platform/analytics.h"
#include "platform/device.h"

namespace {

using enum Analytics::Sink;

constexpr const char* OpenedBeforeKey = "openapp";

void Send(Analytics::Sink sink, std::string_view event, const Analytics::Details& details = {}) {
    Service<Analytics>::Get().Send(sink, event, details);
}

void Opened(const char* engineEvent, const char* event) {
    Device& device = Service<Device>::Get();
    Send(Engine, engineEvent,
         {{"platform", "Android"},
          {"game_ver", Global::AppVersion()},
          {"os_ver", device.System()},
          {"device_type", device.Model()}});
    Send(Hosted, event);
    Send(Attribution, event);
}

void AdAction(const char* action, std::string_view network, std::string_view place) {
    Send(Revenue, action,
         {{"type", "rewarded_video"}, {"network", std::string(network)}, {"placement", std::string(place)}});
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

void Usage::Heard(const AdEvent& event, std::string_view place) {
    if (event.kind == AdEvent::Opened) AdAction("show", event.network, place);
    if (event.kind == AdEvent::Failed) AdAction("failed_show", event.network, place);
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

void Usage::ClickedAd(std::string_view network, std::string_view place) {
    Send(Hosted, "ad_click");
    AdAction("clicked", network, place);
}
