/*
 * Signs in through the Identity service in two steps: SignIn asks for the user, OnSignedIn then
 * requests a token, and OnToken passes the outcome to FinishSignIn. At the start, RestoreSignIn
 * skips the first step if a sign-in is saved and the service still knows the user. Answers may
 * come on any thread, so they are posted to the main thread, where they change the session only if
 * it still exists. The state, the user's id and the token change together in StoreAccount and
 * SignOut.
 */
#include "session/session.h"

#include <algorithm>

#include "core/global.h"
#include "core/localization_text.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/save_store.h"
#include "engine/base/text.h"
#include "engine/scene/world.h"
#include "platform/platform_account.h"
#include "platform/push_messages.h"
#include "session/quit.h"
#include "session/services/reminders.h"
#include "session/services/usage.h"
#include "ui/popups/message_popup.h"

namespace {

constexpr int SavedSignIn = 1;  // The value of LoginKey while a sign-in is saved; otherwise it is 0.

// The message for a failed sign-in. If the text has a placeholder, it shows the service's error there.
struct ResultText {
    Session::Result result;
    const char* textKey;  // Null if no message is shown.
};
// Needs an entry for each result except Success, because FinishSignIn uses what it finds here
// without checking that there is one.
constexpr ResultText ResultTexts[] = {
    {Session::Result::PlatformCanceled, nullptr},
    {Session::Result::PlatformFailed, "error_login_fail_pre"},
    {Session::Result::NoPlatform, "error_login_signin_null"},
    {Session::Result::EmptyPlatform, "error_login_signin_error"},
    {Session::Result::SignInCanceled, "error_login_cancel_a"},
    {Session::Result::TokenCanceled, "error_login_cancel"},
    {Session::Result::NoToken, "error_login_token_null"},
    {Session::Result::NoSignIn, "error_login_task_null"},
    {Session::Result::SignInFailed, "error_login_fail_a"},
    {Session::Result::TokenFailed, "error_login_fail"},
    {Session::Result::EmptyToken, "error_login_token_error"},
    {Session::Result::EmptySignIn, "error_login_task_error"},
};

// A step of the sign-in: its results for each failure, and the field that a successful answer fills.
struct SignInStep {
    Session::Result canceled, failed, missing, empty;
    std::string SignInResult::* requiredField;

    // An answer that is Done still counts as a failure if the required field is empty. With
    // TokenStep, an empty token gives EmptyToken.
    Session::Result ResultOf(const SignInResult& answer) const {
        switch (answer.state) {
            case SignInResult::Canceled: return canceled;
            case SignInResult::Failed: return failed;
            case SignInResult::NoAnswer: return missing;
            case SignInResult::Done: break;
        }
        return (answer.*requiredField).empty() ? empty : Session::Result::Success;
    }
};
using enum Session::Result;
// The results are given in the order of the fields: canceled, failed, missing, empty.
constexpr SignInStep IdentityStep{SignInCanceled, SignInFailed, NoSignIn, EmptySignIn, &SignInResult::userId};
constexpr SignInStep TokenStep{TokenCanceled, TokenFailed, NoToken, EmptyToken, &SignInResult::token};

void HandlePush(const PushMessage& message) {
    for (const auto& [name, value] : message.data) Log::Info("Pushed data: {} {}", name, value);
    // A message with neither a title nor a text carries only data, so it is logged but not shown.
    if (!message.title.empty() || !message.text.empty()) Reminders::ShowNow(message.title, message.text);
}

// Returns a callback for the service, which answers on any thread. It calls the handler on the main thread if
// the session still exists.
Identity::Callback OnMainThread(Session* session, void (Session::*handler)(const SignInResult&)) {
    return [ref = Ref<Session>(session), handler](const SignInResult& answer) {
        // The job copies the answer, because the reference may end with the callback. The session
        // is checked inside the job, since it may disappear before the job runs.
        World::Post([ref, handler, answer] {
            if (ref) (ref.Get()->*handler)(answer);
        });
    };
}

}  // namespace

Session::Session() : startId(MakeUniqueId()) {}

void Session::Start(std::function<void()> onReady) {
    // Stored before the service starts, because the answer leads to its call.
    onReady_ = std::move(onReady);
    Service<Identity>::Get().Start([ref = Ref<Session>(this)](const std::string& problem) {
        World::Post([ref, problem] {
            if (ref) ref->OnServiceStarted(problem);
        });
    });
}

void Session::OnServiceStarted(const std::string& problem) {
    if (!problem.empty()) {
        Log::Warning("The sign-in service can't be used: {}", problem);
        // This path doesn't call onReady_: the message's button quits the game instead.
        MessagePopup::Open({.message = Text::Format(LocalizationText::GetText("exc_vergoogleplay"), problem),
                            .yes = Quit::Now});
        return;
    }
    // Push messages are set up only once the sign-in service works. Only the token needs the
    // session, so onMessage holds no reference to it.
    Service<PushMessages>::Get().Listen({.onToken =
                                             [ref = Ref<Session>(this)](std::string token) {
                                                 World::Post([ref, token = std::move(token)] {
                                                     if (ref) ref->pushToken = token;
                                                 });
                                             },
                                         .onMessage =
                                             [](PushMessage message) {
                                                 World::Post(
                                                     [message = std::move(message)] { HandlePush(message); });
                                             }});
    RestoreSignIn();
}

void Session::RestoreSignIn() {
    const bool signedInBefore = Saves().Load(Global::LoginKey, 0) > 0;
    // Both are needed: the saved flag says that the player signed in on an earlier start, and the
    // service must still have a user whose token it can renew. In that case OnRestored calls
    // onReady_ later.
    if (signedInBefore && !Service<Identity>::Get().CurrentUser().empty()) {
        Service<Identity>::Get().RenewToken(OnMainThread(this, &Session::OnRestored));
        return;
    }
    // Shown only if a sign-in was saved but the service no longer has its user. A player who never
    // signed in gets no message.
    if (signedInBefore) MessagePopup::OpenByKey("msg_accountlost");
    Saves().Save(Global::LoginKey, 0);
    onReady_();
}

void Session::OnRestored(const SignInResult& answer) {
    if (answer.state == SignInResult::Done && !answer.userId.empty()) {
        StoreAccount(answer);
    } else {
        Log::Warning("The saved sign-in can't be restored: {}", answer.error);
        // A canceled or missing answer is only logged; a message appears just for Failed.
        if (answer.state == SignInResult::Failed) MessagePopup::Open({.message = answer.error});
        // Without this, the next start would try to restore the same sign-in again.
        Saves().Save(Global::LoginKey, 0);
    }
    onReady_();
}

void Session::SignIn(std::function<void(bool signedIn)> onEnd) {
    // There is room for one callback, so a new sign-in must wait until the last one has ended.
    onSignInEnd_ = std::move(onEnd);
    Service<Identity>::Get().SignIn(OnMainThread(this, &Session::OnSignedIn));
}

void Session::OnSignedIn(const SignInResult& answer) {
    const Result result = IdentityStep.ResultOf(answer);
    if (result != Result::Success) return FinishSignIn(result, answer);
    // The first answer is used only to check that there is a user. What gets stored comes from the
    // answer to this second request.
    Service<Identity>::Get().RenewToken(OnMainThread(this, &Session::OnToken));
}

void Session::OnToken(const SignInResult& answer) {
    FinishSignIn(TokenStep.ResultOf(answer), answer);
}

void Session::FinishSignIn(Result result, const SignInResult& answer) {
    if (result == Result::Success) {
        StoreAccount(answer);
        // Saved only after both steps have succeeded, so a sign-in that breaks off halfway isn't
        // restored at the next start.
        Saves().Save(Global::LoginKey, SavedSignIn);
        onSignInEnd_(true);
        return;
    }
    const auto* resultText = std::ranges::find(ResultTexts, result, &ResultText::result);
    Log::Warning("The sign-in failed with {}: {} {}", int(result), answer.error, answer.details);
    // If the store can't write, that message replaces the one for the result, even for a result
    // that would show none.
    const char* key = Saves().CanWrite() ? resultText->textKey : "msg_diskfull";
    // Results without a placeholder in their text simply don't show the error. A null key leaves
    // the player without a message, but the callback below still runs.
    if (key) MessagePopup::Open({.message = Text::Format(LocalizationText::GetText(key), answer.error)});
    onSignInEnd_(false);
}

void Session::StoreAccount(const SignInResult& answer) {
    userId = answer.userId;
    token = answer.token;
    state = State::SignedIn;
    Usage::ReportSignIn(userId);
}

void Session::RenewToken() {
    // Allows one renewal at a time, and none without a user. Callers can therefore ask again
    // whenever a token is refused.
    if (state == State::Renewing || userId.empty()) return;
    state = State::Renewing;
    Service<Identity>::Get().RenewToken(OnMainThread(this, &Session::OnTokenRenewed));
}

// If the service can't be reached, the old token stays and the next request tries again.
void Session::OnTokenRenewed(const SignInResult& answer) {
    // SignOut may have run while the answer was on its way. The state is then SignedOut, and a
    // late token must not bring the session back.
    if (state != State::Renewing) return;
    state = State::SignedIn;
    if (answer.state == SignInResult::Done && !answer.token.empty()) token = answer.token;
}

void Session::SignOut() {
    Service<Identity>::Get().SignOut();
    Service<PlatformAccount>::Get().Disconnect();
    // Clears the saved flag as well, so that RestoreSignIn doesn't sign the player in again at the
    // next start.
    Saves().Save(Global::LoginKey, 0);
    userId.clear();
    token.clear();
    state = State::SignedOut;
}
