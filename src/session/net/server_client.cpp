#include "session/net/server_client.h"

#include <algorithm>

#include "core/global.h"
#include "core/localization_text.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "platform/device.h"
#include "session/heartbeat.h"
#include "session/net/addresses.h"
#include "session/net/request_state.h"
#include "session/net/server_errors.h"
#include "session/net/transfer.h"
#include "session/quit.h"
#include "session/save_service.h"
#include "session/session.h"
#include "store/families/goods.h"
#include "ui/kit/input_cover.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/popup_layer.h"

namespace {

// Seconds of real time, because game time may be stopped while an answer is awaited.
constexpr double NetworkPollSeconds = 0.2, TurnPollSeconds = 0.5;
constexpr double RetrySeconds = 5;
// The first and the longest delay, in seconds, before a lost answer is requested again.
constexpr double MinRepeatDelay = 0.5, MaxRepeatDelay = 10, MaxRepeatDelayUnattended = 60;
constexpr int SilentRepeats = 2;  // A popup appears after this many repeats.
// Invalid answers to repeats, in a row, that stop the client. A proxy may send pages for more than a minute,
// or all night, so they don't count while the player is away.
constexpr int MaxInvalidAnswers = 12;
// A request is given up when the server has reported nothing but its own failure for this many seconds,
// because that won't pass by itself. Time while the player is away doesn't count.
constexpr double MaxRefusedSeconds = 300;
constexpr int LostAnswerGroup = 900;  // The group of popups about lost answers.

// Returns the seconds until the next retry, after a number of earlier ones. Returns nothing if a retry makes
// no sense.
std::optional<double> RetryDelay(const RequestFailure& failure, int retries) {
    switch (failure.kind) {
        case RequestFailure::SignedOut: return 2 * RetrySeconds;
        case RequestFailure::Unreachable:
        case RequestFailure::ConnectionLost:
            // Without an HTTP status, no answer has arrived. With one, the delay doubles with each retry.
            return failure.httpStatus == 0 ? 2 * RetrySeconds : RetrySeconds * (1 << retries);
        case RequestFailure::EmptyAnswer:
        case RequestFailure::InvalidAnswer: return RetrySeconds;
        default: return {};
    }
}

// A server without a ledger doesn't recognize a repeated request either.
bool CanRepeat(const RequestFailure& failure) {
    return !failure.MayHaveBeenHandled() || DataHandler::inventory.ledger;
}

// Returns whether a failure is the server's final result. Error codes are final, except those that say that
// the server itself has failed or that the token has expired.
bool IsConclusive(const RequestFailure& failure) {
    const eErrorCode code = failure.error.code;
    return failure.kind == RequestFailure::Refused && code != eErrorCode::DB_ROLLBACK &&
           code != eErrorCode::DEFAULT_INTERNAL_ERROR && code != eErrorCode::EXPIRED_ACCESS_TOKEN;
}

// Returns whether to repeat a failed request until the server answers.
bool MustRepeat(const RequestState& request) {
    const RequestFailure& failure = *request.failure;
    const bool mustArrive = request.options.mustArrive && !IsConclusive(failure);
    return IsDoneOnce(request.method) && CanRepeat(failure) && (failure.MayHaveBeenHandled() || mustArrive);
}

}  // namespace

bool ServerClient::IsStopped() {
    return Instance().stopped_;
}

bool ServerClient::IsTurnTaken() {
    return Instance().turn_.IsHeld();
}

void ServerClient::Send(std::shared_ptr<RequestState> request) {
    if (stopped_) return;
    Log::Debug("{} {}", IsPosted(request->method) ? "POST" : "GET", request->url);
    if (IsDoneOnce(request->method)) request->id = MakeUniqueId();
    Run(std::move(request));
}

Routine ServerClient::Run(std::shared_ptr<RequestState> request) {
    const std::optional<RequestFailure>& failure = request->failure;
    co_await NextFrame();
    co_await SendInTurn(request);
    // If an earlier save got lost, the server doesn't know yet what the player has unlocked.
    if (failure && failure->error.code == eErrorCode::NOT_MATCHED_STAGE && IsDoneOnce(request->method)) {
        const bool saved = co_await SaveService::SaveNow(AfterSave::Claim);
        if (saved) co_await SendInTurn(request);
    }
    if (failure) {
        Log::Warning("{} failed with {}", request->url, int(failure->error.code));
        // When the player comes back, a message would tell him of a trouble that is long over.
        if (!unattended_ || failure->kind == RequestFailure::Refused) ServerErrors::ShowError(*request);
    }
    request->done = !stopped_;
}

Routine ServerClient::SendInTurn(std::shared_ptr<RequestState> request) {
    const RequestOptions& options = request->options;
    const std::optional<RequestFailure>& failure = request->failure;
    Hold ownTurn;
    if (request->turn == Turn::OneAtATime) {
        while (turn_.IsHeld()) co_await RealSeconds(TurnPollSeconds);
        ownTurn = turn_.Acquire();
    }
    if (!options.quiet) {
        CheckNetwork();
        while (!unattended_ && (timeFreeze_ || !IsOnline())) co_await RealSeconds(NetworkPollSeconds);
    }

    for (int retries = 0;; ++retries) {
        co_await SendOnce(request);
        if (!failure) break;
        if (MustRepeat(*request)) {
            co_await RepeatUntilAnswered(request);
            break;
        }
        const std::optional<double> delay = RetryDelay(*failure, retries);
        if (!delay || retries == options.retries) break;
        if (failure->kind == RequestFailure::SignedOut) Session::Instance().RenewToken();
        co_await RealSeconds(*delay);
    }
}

Routine ServerClient::SendOnce(std::shared_ptr<RequestState> request) {
    Session& session = Session::Instance();
    const bool needsSignIn = request->options.needsSignIn;
    std::optional<RequestFailure>& failure = request->failure;
    for (bool renewed = false;; renewed = true) {
        while (needsSignIn && session.state == Session::State::Renewing) co_await NextFrame();
        if (needsSignIn && (session.state != Session::State::SignedIn || session.token.empty())) {
            failure = RequestFailure{RequestFailure::SignedOut, eErrorCode::INVALID_USER};
            co_return;
        }
        if (!IsOnline()) {  // INVALID_USER also stands for a missing connection.
            failure = RequestFailure{RequestFailure::Unreachable, eErrorCode::INVALID_USER};
            co_return;
        }
        const Transfer transfer(request->MakeHttpRequest());
        while (!transfer.IsDone()) co_await NextFrame();
        failure = request->HandleAnswer(transfer.Answer());
        // Renews an expired token, so that the player needn't sign in again.
        if (renewed || !failure || failure->error.code != eErrorCode::EXPIRED_ACCESS_TOKEN) co_return;
        session.RenewToken();
    }
}

// Repeats the request until the server sends its result. The server carries the request out only once.
Routine ServerClient::RepeatUntilAnswered(std::shared_ptr<RequestState> request) {
    const std::optional<RequestFailure>& failure = request->failure;
    double delay = MinRepeatDelay;
    int invalidAnswers = 0;
    double refusedSeconds = 0;
    bool mayBeDone = false;  // If so, the caller can't be told that nothing was done.
    const auto isUnreadable = [&] { return invalidAnswers >= MaxInvalidAnswers; };
    const auto isHopeless = [&] { return refusedSeconds >= MaxRefusedSeconds && !mayBeDone; };
    for (int repeats = 0;
         failure && !IsConclusive(*failure) && CanRepeat(*failure) && !isUnreadable() && !isHopeless();
         ++repeats) {
        mayBeDone = mayBeDone || failure->MayHaveBeenHandled();
        const bool showsPopup = repeats >= SilentRepeats;
        if (showsPopup && request->options.quiet) co_return;
        if (showsPopup && !showsLostAnswer_) {
            showsLostAnswer_ = true;
            const char* message = request->options.mustArrive ? "msg_fightwaits" : "msg_answerlost";
            MessagePopup::Open({.message = LocalizationText::GetText(message),
                                .yes = [] { Instance().showsLostAnswer_ = false; },
                                .yesText = LocalizationText::GetText("all_askagain")},
                               {.group = LostAnswerGroup});
        }
        const double waitsSince = Time::RealSeconds();
        while (Time::RealSeconds() < waitsSince + delay && (!showsPopup || showsLostAnswer_))
            co_await NextFrame();
        delay = std::min(2 * delay, unattended_ ? MaxRepeatDelayUnattended : MaxRepeatDelay);
        co_await SendOnce(request);
        const bool isInvalid = failure && (failure->kind == RequestFailure::EmptyAnswer ||
                                           failure->kind == RequestFailure::InvalidAnswer);
        invalidAnswers = isInvalid && !unattended_ ? invalidAnswers + 1 : 0;
        if (failure && failure->kind != RequestFailure::Refused)
            refusedSeconds = 0;
        else if (!unattended_)
            refusedSeconds += Time::RealSeconds() - waitsSince;
    }
    if (showsLostAnswer_) {
        showsLostAnswer_ = false;
        MessagePopup::ConfirmGroup(LostAnswerGroup);
    }
    if (!isUnreadable()) co_return;
    PopupLayer::CloseAll();
    MessagePopup::Open({.message = LocalizationText::GetText("msg_outofstep"), .yes = Quit::Now});
    Stop();
    co_await NextFrame();  // A stopped routine ends here.
}

// A server that is reached without https is on this machine, so it needs no network.
bool ServerClient::IsOnline() {
    return Service<Device>::Get().IsOnline(Addresses::current.api.starts_with("http:"));
}

void ServerClient::CheckNetwork() {
    if (IsOnline() || unattended_) return timeFreeze_.Release();
    Log::Warning("There is no network");
    const bool shown = NetworkPopup::Open({.message = LocalizationText::GetText(Global::CheckNetworkKey),
                                           .yes = [] { Instance().CheckNetwork(); }});
    // Freezes the fight only while the player can tap on the message.
    if (shown && !timeFreeze_) timeFreeze_ = Time::Freeze();
}

void ServerClient::SetUnattended(bool unattended) {
    unattended_ = unattended;
    if (!unattended) return;
    timeFreeze_.Release();
    if (auto* popup = PopupLayer::Find<NetworkPopup>(); popup && popup->IsOpen()) popup->Close();
}

void ServerClient::Stop() {
    stopped_ = true;
    timeFreeze_.Release();
    StopAllRoutines();
    InputCover::Reset();
}

void ServerClient::StopPlay() {
    Stop();
    Heartbeat::SetPlaying(false);
    timeFreeze_ = Time::Freeze();
}
