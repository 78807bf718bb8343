#include "session/net/server_client.h"

#include <fmt/format.h>

#include <algorithm>
#include <random>

#include "core/global.h"
#include "core/localization_text.h"
#include "engine/base/log.h"
#include "platform/device.h"
#include "session/heartbeat.h"
#include "session/net/addresses.h"
#include "session/net/exchange.h"
#include "session/net/server_errors.h"
#include "session/net/transfer.h"
#include "session/quit.h"
#include "session/session.h"
#include "ui/kit/input_cover.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/popup_layer.h"

namespace {

// Seconds of real time, because game time may be stopped while an answer is awaited.
constexpr double NetworkPoll = 0.2, PlacePoll = 0.5;
constexpr double Rest = 5;
constexpr double FirstDoubt = 0.5, LongestDoubt = 10;  // The delays before a lost answer is requested again.
constexpr int QuietQuestions = 2;                      // After these repeats a popup tells the player.
constexpr int UnreadableAnswers = 3;                   // After so many in a row the client stops.
constexpr int DoubtGroup = 900;                        // The group of popups about lost answers.

// Uses real randomness instead of the game's dice. With a seed, every start would use the same ids.
std::string NewId() {
    std::random_device device;
    return fmt::format("{:08x}{:08x}{:08x}", device(), device(), device());
}

// Returns the seconds until the next retry, after a number of earlier ones. Returns nothing if a retry makes
// no sense.
std::optional<double> PauseAfter(const Setback& failure, int retries) {
    switch (failure.kind) {
        case Setback::SignedOut: return 2 * Rest;
        case Setback::Unreached:
        case Setback::Lost: return failure.httpStatus == 0 ? 2 * Rest : Rest * (1 << retries);
        case Setback::Empty:
        case Setback::Unreadable: return Rest;
        default: return {};
    }
}

// Returns whether a failure is the server's final result. Its error codes are, unless the server itself has
// failed.
bool Decides(const Setback& failure) {
    const eErrorCode code = failure.error.code;
    return failure.kind == Setback::Refused && code != eErrorCode::DB_ROLLBACK &&
           code != eErrorCode::DEFAULT_INTERNAL_ERROR && code != eErrorCode::EXPIRED_ACCESS_TOKEN;
}

}  // namespace

bool ServerClient::Stopped() {
    return Instance().stopped_;
}

bool ServerClient::Saving() {
    return Instance().saving_.Any();
}

void ServerClient::Send(std::shared_ptr<Exchange> request) {
    if (stopped_) return;
    Log::Debug("{} {}", IsPosted(request->method) ? "POST" : "GET", request->url);
    if (IsDoneOnce(request->method)) request->id = NewId();
    Run(std::move(request));
}

Routine ServerClient::Run(std::shared_ptr<Exchange> request) {
    const RequestOptions& options = request->options;
    const std::optional<Setback>& failure = request->setback;
    co_await NextFrame();
    Hold saving;
    if (request->turn == Turn::OneAtATime) {
        while (saving_.Any()) co_await RealSeconds(PlacePoll);
        saving = saving_.Take();
    }
    if (!options.quiet) {
        CheckNetwork();
        while (!unattended_ && (frozen_ || !Online())) co_await RealSeconds(NetworkPoll);
    }

    for (int retries = 0;; ++retries) {
        co_await Attempt(request);
        if (!failure) break;
        if (IsDoneOnce(request->method) && failure->MayHaveBeenDone()) {
            co_await Settle(request);
            break;
        }
        const std::optional<double> pause = PauseAfter(*failure, retries);
        if (!pause || retries == options.retries) break;
        if (failure->kind == Setback::SignedOut) Session::Instance().RenewToken();
        co_await RealSeconds(*pause);
    }
    if (failure) {
        Log::Warning("{} failed with {}", request->url, int(failure->error.code));
        // While the player is away, hides network errors of requests in the background.
        const bool networkFailed = failure->kind == Setback::Unreached || failure->kind == Setback::Lost;
        if (!unattended_ || options.cover || !networkFailed) ServerErrors::Tell(*request);
    }
    request->done = !stopped_;
}

Routine ServerClient::Attempt(std::shared_ptr<Exchange> request) {
    Session& session = Session::Instance();
    const bool login = request->options.login;
    std::optional<Setback>& failure = request->setback;
    for (bool renewed = false;; renewed = true) {
        while (login && session.state == Session::State::Renewing) co_await NextFrame();
        if (login && (session.state != Session::State::SignedIn || session.token.empty())) {
            failure = Setback{Setback::SignedOut, eErrorCode::INVALID_USER};
            co_return;
        }
        if (!Online()) {
            failure = Setback{Setback::Unreached, eErrorCode::INVALID_USER};
            co_return;
        }
        const Transfer transfer(request->Written());
        while (!transfer.Arrived()) co_await NextFrame();
        failure = request->Take(transfer.Answer());
        // Renews an expired token, so that the player needn't sign in again.
        if (renewed || !failure || failure->error.code != eErrorCode::EXPIRED_ACCESS_TOKEN) co_return;
        session.RenewToken();
    }
}

// Repeats a request whose answer was lost until the server sends its result. The server carries it out only
// once.
Routine ServerClient::Settle(std::shared_ptr<Exchange> request) {
    const std::optional<Setback>& failure = request->setback;
    double pause = FirstDoubt;
    int unreadable = 0;
    for (int repeats = 0; failure && !Decides(*failure) && unreadable < UnreadableAnswers; ++repeats) {
        const bool showsPopup = repeats >= QuietQuestions;
        if (showsPopup && request->options.quiet) co_return;
        if (showsPopup && !showsDoubt_) {
            showsDoubt_ = true;
            MessagePopup::Open({.message = LocalizationText::GetText("msg_answerlost"),
                                .yes = [] { Instance().showsDoubt_ = false; },
                                .yesText = LocalizationText::GetText("all_askagain")},
                               {.group = DoubtGroup});
        }
        const double next = Time::Real() + pause;
        while (Time::Real() < next && (!showsPopup || showsDoubt_)) co_await NextFrame();
        pause = std::min(2 * pause, LongestDoubt);
        co_await Attempt(request);
        const bool isUnreadable =
            failure && (failure->kind == Setback::Empty || failure->kind == Setback::Unreadable);
        unreadable = isUnreadable ? unreadable + 1 : 0;
    }
    if (showsDoubt_) {
        showsDoubt_ = false;
        MessagePopup::Withdraw(DoubtGroup);
    }
    if (unreadable < UnreadableAnswers) co_return;
    PopupLayer::CloseAll();
    MessagePopup::Open({.message = LocalizationText::GetText("msg_outofstep"), .yes = Quit::Now});
    Stop();
    co_await NextFrame();  // A stopped routine ends here.
}

// A server that is reached without https is on this machine, so it needs no network.
bool ServerClient::Online() {
    return Service<Device>::Get().Online(Addresses::inUse.api.starts_with("http:"));
}

void ServerClient::CheckNetwork() {
    if (Online() || unattended_) return frozen_.Release();
    Log::Warning("There is no network");
    const bool shown = NetworkPopup::Open({.message = LocalizationText::GetText(Global::CheckNetworkKey),
                                           .yes = [] { Instance().CheckNetwork(); }});
    // Freezes the fight only while the player can tap on the message.
    if (shown && !frozen_) frozen_ = Time::Freeze();
}

void ServerClient::SetUnattended(bool unattended) {
    unattended_ = unattended;
    if (!unattended) return;
    frozen_.Release();
    if (auto* popup = PopupLayer::Find<NetworkPopup>(); popup && popup->IsOpen()) popup->Close();
}

void ServerClient::Stop() {
    stopped_ = true;
    frozen_.Release();
    StopAllRoutines();
    InputCover::Reset();
}

void ServerClient::StopPlay() {
    Stop();
    Heartbeat::SetPlaying(false);
    frozen_ = Time::Freeze();
}
