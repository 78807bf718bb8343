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

// Real seconds while the game is in front.
constexpr double LongestOpening = 10, LongestFilm = 120;
constexpr double LateReward = 0.3;  // some advertisers close first

constexpr const char* PlaceNames[] = {"Shop", "Buff", "Supply", "Gacha"};

}  // namespace

// One film, and what the advertisers have said about it.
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
    const auto over = [showing = showing_] { return showing->result.has_value(); };
    Until(over).await_suspend(waiter);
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

RewardedAd::Outcome RewardedAd::Watch(AdPlace place) {
    Outcome outcome;
    outcome.showing_ = std::make_shared<Showing>(Showing{.place = PlaceNames[size_t(place)]});
    if (Instance().running_)
        outcome.showing_->result = AdResult::Skipped;  // one film, one reward
    else
        Instance().Run(outcome.showing_);
    return outcome;
}

Routine RewardedAd::Run(std::shared_ptr<Showing> showing) {
    running_ = true;
    const Hold cover = InputCover::Take();
    AdResult result = AdResult::Failed;
    if (!ServerClient::Online()) {
        MessagePopup::Say(Global::CheckNetworkKey);
    } else if (DataHandler::PlayData->adRemove) {
        result = AdResult::Watched;
    } else if (Service<Advertisements>::Get().Available()) {
        co_await Show(showing);
        result = showing->Judge();
    }
    co_await NextFrame();

    if (ServerClient::Stopped()) result = AdResult::Skipped;
    if (result == AdResult::Failed) Toast::Say("error_adsfail");
    if (result == AdResult::Watched) {
        Usage::WatchedAd();
        if (showing->heard.Has(AdEvent::Clicked)) Usage::ClickedAd(showing->network, showing->place);
    }
    Service<Advertisements>::Get().Load();
    showing->result = result;
    running_ = false;
}

Routine RewardedAd::Show(std::shared_ptr<Showing> showing) {
    const Hold mute = Mixer::SilenceAll();
    Advertisements& advertisers = Service<Advertisements>::Get();
    advertisers.Show([weak = std::weak_ptr(showing)](const AdEvent& event) {
        if (const auto alive = weak.lock()) alive->Hear(event);
    });
    const double began = Time::Real();
    const auto patience = [&showing] {
        return showing->heard.Has(AdEvent::Opened) ? LongestFilm : LongestOpening;
    };
    while (!showing->Ended() && !ServerClient::Stopped() && Time::Real() < began + patience())
        co_await NextFrame();
    if (!showing->Ended())
        advertisers.Dismiss();
    else if (!showing->heard.Has(AdEvent::Rewarded))
        co_await RealSeconds(LateReward);
}
