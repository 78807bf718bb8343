/*
 * Watch creates a shared ShownAd, and Run fills in its result, which ends the caller's wait. Run
 * picks the outcome without an advertisement if there is no network, the player has removed
 * advertisements or none is available. Otherwise Show collects the service's events until the
 * advertisement ends or time runs out, and ResultOfEvents turns them into a result. The flag
 * running_ keeps a second advertisement from starting meanwhile.
 */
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

// The longest times until an advertisement opens, and until it ends. They are real seconds, and time in the
// background doesn't count.
constexpr double MaxOpeningSeconds = 10, MaxAdSeconds = 120;
// Some advertisers report the reward only after the advertisement has closed.
constexpr double LateRewardSeconds = 0.3;

// Indexed by AdPlacement, so the order must match that enum.
constexpr const char* PlacementNames[] = {"Shop", "Buff", "Supply", "Gacha"};

}  // namespace

// An advertisement, and the events that its service has reported.
struct RewardedAd::ShownAd {
    const char* placement = "";
    std::string network;
    EnumSet<AdEvent::Kind> events;
    std::optional<AdResult> result;

    void HandleEvent(const AdEvent& event) {
        // Counts each kind once, so a repeated event is neither handled nor reported again.
        if (events.Has(event.kind)) return;
        events = events.With(event.kind);
        if (event.kind == AdEvent::Opened) network = event.network;
        if (event.kind == AdEvent::Failed) Log::Warning("An advertisement can't be shown: {}", event.error);
        Usage::ReportAdEvent(event, placement);
    }
    bool HasEnded() const { return events.Has(AdEvent::Closed) || events.Has(AdEvent::Failed); }
    // The order matters: a failure outweighs a reward, and a reward outweighs closing. Without any
    // of the three, as after a timeout, the result is Failed.
    AdResult ResultOfEvents() const {
        if (events.Has(AdEvent::Failed)) return AdResult::Failed;
        if (events.Has(AdEvent::Rewarded)) return AdResult::Watched;
        return events.Has(AdEvent::Closed) ? AdResult::Skipped : AdResult::Failed;
    }
};

void RewardedAd::PendingResult::await_suspend(std::coroutine_handle<Routine::promise_type> waiter) {
    const auto hasResult = [ad = ad_] { return ad->result.has_value(); };
    Until(hasResult).await_suspend(waiter);
}

AdResult RewardedAd::PendingResult::await_resume() const {
    return *ad_->result;
}

void RewardedAd::Start() {
    Instance();
    Service<Advertisements>::Get().Load();
}

void RewardedAd::Paused(bool paused) {
    // While an advertisement runs, Run loads the next one itself at its end.
    if (!paused && !running_) Service<Advertisements>::Get().Load();
}

RewardedAd::PendingResult RewardedAd::Watch(AdPlacement placement) {
    PendingResult outcome;
    outcome.ad_ = std::make_shared<ShownAd>(ShownAd{.placement = PlacementNames[size_t(placement)]});
    if (Instance().running_)
        outcome.ad_->result = AdResult::Skipped;  // Another advertisement is running.
    else
        Instance().Run(outcome.ad_);
    return outcome;
}

Routine RewardedAd::Run(std::shared_ptr<ShownAd> ad) {
    running_ = true;
    const Hold cover = InputCover::Show();
    // Stays Failed if no branch changes it, for example when no advertisement is available; the
    // toast then appears.
    AdResult result = AdResult::Failed;
    if (!ServerClient::IsOnline()) {
        MessagePopup::OpenByKey(Global::CheckNetworkKey);
    } else if (DataHandler::PlayData->adRemove) {
        result = AdResult::Watched;
    } else if (Service<Advertisements>::Get().IsAvailable()) {
        co_await Show(ad);
        result = ad->ResultOfEvents();
    }
    co_await NextFrame();

    // Overrides even a watched advertisement, and neither the toast nor the reports follow.
    if (ServerClient::IsStopped()) result = AdResult::Skipped;
    if (result == AdResult::Failed) Toast::OpenByKey("error_adsfail");
    if (result == AdResult::Watched) {
        Usage::ReportWatchedAd();
        if (ad->events.Has(AdEvent::Clicked)) Usage::ReportAdClick(ad->network, ad->placement);
    }
    Service<Advertisements>::Get().Load();
    // Set last of all the outcomes, because waiters go on as soon as it has a value.
    ad->result = result;
    running_ = false;
}

Routine RewardedAd::Show(std::shared_ptr<ShownAd> ad) {
    const Hold mute = Mixer::SilenceAll();
    Advertisements& service = Service<Advertisements>::Get();
    // The service may keep this callback for longer than the advertisement matters. The weak
    // pointer lets late events pass without effect once the ShownAd is gone.
    service.Show([weak = std::weak_ptr(ad)](const AdEvent& event) {
        if (const auto alive = weak.lock()) alive->HandleEvent(event);
    });
    const double start = Time::RealSeconds();
    // Both limits count from the same start. An advertisement that opens after 8 seconds has until
    // second 120, not 128; one that hasn't opened is given up at second 10.
    const auto maxSeconds = [&ad] {
        return ad->events.Has(AdEvent::Opened) ? MaxAdSeconds : MaxOpeningSeconds;
    };
    while (!ad->HasEnded() && !ServerClient::IsStopped() && Time::RealSeconds() < start + maxSeconds())
        co_await NextFrame();
    if (!ad->HasEnded())
        service.Dismiss();
    else if (!ad->events.Has(AdEvent::Rewarded))
        co_await RealSeconds(LateRewardSeconds);
}
