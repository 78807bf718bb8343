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
constexpr double FirstDoubt = 0.5, LongestDoubt = 10;  // pauses between questions about a lost answer
constexpr int QuietQuestions = 2;                      // before the player hears of it
constexpr int UnreadableAnswers = 3;                   // in a row, after which the client gives up
constexpr int DoubtGroup = 900;                        // of popups

// Real randomness instead of the game's dice: with a seed every start would repeat the ids of the last.
std::string NewId() {
    std::random_device device;
    return fmt::format("{:08x}{:08x}{:08x}", device(), device(), device());
}

// Returns the seconds until the next retry, after `before` earlier ones. Returns nothing if a retry makes no
// sense.
std::optional<double> PauseAfter(const Setback& setback, int before) {
    switch (setback.kind) {
        case Setback::SignedOut: return 2 * Rest;
        case Setback::Unreached:
        case Setback::Lost: return setback.httpStatus == 0 ? 2 * Rest : Rest * (1 << before);
        case Setback::Empty:
        case Setback::Unreadable: return Rest;
        default: return {};
    }
}

// Tells whether an answer settles what happened to a request. A refusal does, unless the server was in
// trouble itself.
bool Decides(const Setback& setback) {
    const eErrorCode code = setback.error.code;
    return setback.kind == Setback::Refused && code != eErrorCode::DB_ROLLBACK &&
           code != eErrorCode::DEFAULT_INTERNAL_ERROR && code != eErrorCode::EXPIRED_ACCESS_TOKEN;
}

}  // namespace

bool ServerClient::Stopped() {
    return Instance().stopped_;
}

bool ServerClient::Saving() {
    return Instance().saving_.Any();
}

void ServerClient::Send(std::shared_ptr<Exchange> exchange) {
    if (stopped_) return;
    Log::Debug("{} {}", IsPosted(exchange->method) ? "POST" : "GET", exchange->url);
    if (IsDoneOnce(exchange->method)) exchange->id = NewId();
    Run(std::move(exchange));
}

Routine ServerClient::Run(std::shared_ptr<Exchange> exchange) {
    const RequestOptions& options = exchange->options;
    const std::optional<Setback>& setback = exchange->setback;
    co_await NextFrame();
    Hold saving;
    if (exchange->turn == Turn::OneAtATime) {
        while (saving_.Any()) co_await RealSeconds(PlacePoll);
        saving = saving_.Take();
    }
    if (!options.quiet) {
        CheckNetwork();
        while (!unattended_ && (frozen_ || !Online())) co_await RealSeconds(NetworkPoll);
    }

    for (int before = 0;; ++before) {
        co_await Attempt(exchange);
        if (!setback) break;
        if (IsDoneOnce(exchange->method) && setback->MayHaveBeenDone()) {
            co_await Settle(exchange);
            break;
        }
        const std::optional<double> pause = PauseAfter(*setback, before);
        if (!pause || before == options.retries) break;
        if (setback->kind == Setback::SignedOut) Session::Instance().RenewToken();
        co_await RealSeconds(*pause);
    }
    if (setback) {
        Log::Warning("{} failed with {}", exchange->url, int(setback->error.code));
        // Shows no network error for a request that failed while nobody was playing and that nobody waited
        // for.
        const bool passing = setback->kind == Setback::Unreached || setback->kind == Setback::Lost;
        if (!unattended_ || options.cover || !passing) ServerErrors::Tell(*exchange);
    }
    exchange->done = !stopped_;
}

Routine ServerClient::Attempt(std::shared_ptr<Exchange> exchange) {
    Session& session = Session::Instance();
    const bool login = exchange->options.login;
    std::optional<Setback>& setback = exchange->setback;
    for (bool renewed = false;; renewed = true) {
        while (login && session.state == Session::State::Renewing) co_await NextFrame();
        if (login && (session.state != Session::State::SignedIn || session.token.empty())) {
            setback = Setback{Setback::SignedOut, eErrorCode::INVALID_USER};
            co_return;
        }
        if (!Online()) {
            setback = Setback{Setback::Unreached, eErrorCode::INVALID_USER};
            co_return;
        }
        const Transfer transfer(exchange->Written());
        while (!transfer.Arrived()) co_await NextFrame();
        setback = exchange->Take(transfer.Answer());
        // Renews an expired token, so that the player needn't sign in again.
        if (renewed || !setback || setback->error.code != eErrorCode::EXPIRED_ACCESS_TOKEN) co_return;
        session.RenewToken();
    }
}

// Repeats a request whose answer was lost, until the server tells its result. The server may have carried it
// out, and does so only once.
Routine ServerClient::Settle(std::shared_ptr<Exchange> exchange) {
    const std::optional<Setback>& setback = exchange->setback;
    double pause = FirstDoubt;
    int unreadable = 0;
    for (int asked = 0; setback && !Decides(*setback) && unreadable < UnreadableAnswers; ++asked) {
        const bool tells = asked >= QuietQuestions;
        if (tells && exchange->options.quiet) co_return;
        if (tells && !showsDoubt_) {
            showsDoubt_ = true;
            MessagePopup::Open({.message = LocalizationText::GetText("msg_answerlost"),
                                .yes = [] { Instance().showsDoubt_ = false; },
                                .yesText = LocalizationText::GetText("all_askagain")},
                               {.group = DoubtGroup});
        }
        const double next = Time::Real() + pause;
        while (Time::Real() < next && (!tells || showsDoubt_)) co_await NextFrame();
        pause = std::min(2 * pause, LongestDoubt);
        co_await Attempt(exchange);
        const bool isUnreadable =
            setback && (setback->kind == Setback::Empty || setback->kind == Setback::Unreadable);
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
    co_await NextFrame();  // where a stopped routine ends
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
