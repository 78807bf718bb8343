#include "session/services/rewarded_ad.h"

#include <optional>

#include "assets/mixer.h"
#include "core/global.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "platform/advertisements.h"
#include "session/net/server_client.h"
#include "session/services/usage.h"
#include "store/families/player.h"
#include "ui/kit/enum_set.h"
#include "ui/kit/input_cover.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/toast.h"

namespace {

// Seconds of real time while the game is in the foreground.
constexpr double LongestOpening = 10, LongestFilm = 120;
constexpr double LateReward = 0.3;  // Some advertisers report the reward after the end.

constexpr const char* PlaceNames[] = {"Shop", "Buff", "Supply", "Gacha"};

}  // namespace

// An advertisement, and the events that its service has reported.
struct RewardedAd::Showing {
    const char* place = "";
    std::string network;
    EnumSet<AdEvent::Kind> heard;
    std::optional<AdResult> result;

    void Hear(const AdEvent& event) {
        if (heard.Has(event.kind)) return;
        heard = heard.With(event.kind);
        if (event.kind == AdEvent::Opened) network = event.network;
        if (event.kind == AdEvent::Failed) Log::Warning("An advertisement can't be shown: {}", event.error);
        Usage::Heard(event, place);
    }
    bool Ended() const { return heard.Has(AdEvent::Closed) || heard.Has(AdEvent::Failed); }
    AdResult Judge() const {
        if (heard.Has(AdEvent::Failed)) return AdResult::Failed;
        if (heard.Has(AdEvent::Rewarded)) return AdResult::Watched;
        return heard.Has(AdEvent::Closed) ? AdResult::Skipped : AdResult::Failed;
    }
};

void RewardedAd::Outcome::await_suspend(std::coroutine_handle<Routine::promise_type> waiter) {
    const auto hasResult = [ad = showing_] { return ad->result.has_value(); };
    Until(hasResult).await_suspend(waiter);
}

AdResult RewardedAd::Outcome::await_resume() const {
    return *showing_->result;
}

void RewardedAd::Start() {
    Instance();
    Service<Advertisements>::Get().Load();
}

void RewardedAd::Paused(bool paused) {
    if (!paused && !running_) Service<Advertisements>::Get().Load();
}

RewardedAd::Outcome RewardedAd::Watch(AdPlace placement) {
    Outcome outcome;
    outcome.showing_ = std::make_shared<Showing>(Showing{.place = PlaceNames[size_t(placement)]});
    if (Instance().running_)
        outcome.showing_->result = AdResult::Skipped;  // Only one advertisement runs at a time.
    else
        Instance().Run(outcome.showing_);
    return outcome;
}

Routine RewardedAd::Run(std::shared_ptr<Showing> ad) {
    running_ = true;
    const Hold cover = InputCover::Take();
    AdResult result = AdResult::Failed;
    if (!ServerClient::Online()) {
        MessagePopup::Say(Global::CheckNetworkKey);
    } else if (DataHandler::PlayData->adRemove) {
        result = AdResult::Watched;
    } else if (Service<Advertisements>::Get().Available()) {
        co_await Show(ad);
        result = ad->Judge();
    }
    co_await NextFrame();

    if (ServerClient::Stopped()) result = AdResult::Skipped;
    if (result == AdResult::Failed) Toast::Say("error_adsfail");
    if (result == AdResult::Watched) {
        Usage::WatchedAd();
        if (ad->heard.Has(AdEvent::Clicked)) Usage::ClickedAd(ad->network, ad->place);
    }
    Service<Advertisements>::Get().Load();
    ad->result = result;
    running_ = false;
}

Routine RewardedAd::Show(std::shared_ptr<Showing> ad) {
    const Hold mute = Mixer::SilenceAll();
    Advertisements& service = Service<Advertisements>::Get();
    service.Show([weak = std::weak_ptr(ad)](const AdEvent& event) {
        if (const auto alive = weak.lock()) alive->Hear(event);
    });
    const double start = Time::Real();
    const auto maxSeconds = [&ad] { return ad->heard.Has(AdEvent::Opened) ? LongestFilm : LongestOpening; };
    while (!ad->Ended() && !ServerClient::Stopped() && Time::Real() < start + maxSeconds())
        co_await NextFrame();
    if (!ad->Ended())
        service.Dismiss();
    else if (!ad->heard.Has(AdEvent::Rewarded))
        co_await RealSeconds(LateReward);
}
