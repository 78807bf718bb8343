#include "session/session.h"

#include <fmt/format.h>

#include <algorithm>
#include <random>

#include "core/global.h"
#include "core/localization_text.h"
#include "engine/base/log.h"
#include "engine/base/save_store.h"
#include "engine/base/text.h"
#include "engine/scene/world.h"
#include "platform/platform_account.h"
#include "platform/push.h"
#include "session/quit.h"
#include "session/services/reminders.h"
#include "session/services/usage.h"
#include "ui/popups/message_popup.h"

namespace {

constexpr int Guest = 1;  // The value of LoginKey in the save files.

// The message for a failed sign-in. If the text has a placeholder, it shows the service's error there.
struct Outcome {
    Session::Result result;
    const char* key;  // Null if the player has canceled: no message.
};
constexpr Outcome Outcomes[] = {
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
struct Step {
    Session::Result canceled, failed, missing, empty;
    std::string SignInResult::* brings;

    Session::Result ResultOf(const SignInResult& answer) const {
        switch (answer.state) {
            case SignInResult::Canceled: return canceled;
            case SignInResult::Failed: return failed;
            case SignInResult::Missing: return missing;
            case SignInResult::Done: break;
        }
        return (answer.*brings).empty() ? empty : Session::Result::Success;
    }
};
using enum Session::Result;
constexpr Step ByPlatform{PlatformCanceled, PlatformFailed, NoPlatform, EmptyPlatform, &SignInResult::userId};
constexpr Step AsGuest{SignInCanceled, SignInFailed, NoSignIn, EmptySignIn, &SignInResult::userId};
constexpr Step ItsToken{TokenCanceled, TokenFailed, NoToken, EmptyToken, &SignInResult::token};

// Uses real randomness instead of the game's dice. With a seed, every start would have the same id.
std::string NewName() {
    std::random_device device;
    return fmt::format("{:08x}{:08x}", device(), device());
}

void TakePush(const PushMessage& message) {
    for (const auto& [name, value] : message.data) Log::Info("Pushed data: {} {}", name, value);
    if (!message.title.empty() || !message.text.empty()) Reminders::ShowNow(message.title, message.text);
}

// Returns a callback for the service, which answers on any thread. It calls the handler on the main thread if
// the session still exists.
Identity::Answer OnMain(Session* session, void (Session::*handler)(const SignInResult&)) {
    return [ref = Ref<Session>(session), handler](const SignInResult& answer) {
        World::Post([ref, handler, answer] {
            if (ref) (ref.Get()->*handler)(answer);
        });
    };
}

}  // namespace

Session::Session() : start(NewName()) {}

void Session::Start(std::function<void()> onReady) {
    ready_ = std::move(onReady);
    Service<Identity>::Get().Start([ref = Ref<Session>(this)](const std::string& problem) {
        World::Post([ref, problem] {
            if (ref) ref->ServiceStarted(problem);
        });
    });
}

void Session::ServiceStarted(const std::string& problem) {
    if (!problem.empty()) {
        Log::Warning("The sign-in service can't be used: {}", problem);
        MessagePopup::Open({.message = Text::Format(LocalizationText::GetText("exc_vergoogleplay"), problem),
                            .yes = Quit::Now});
        return;
    }
    Service<Push>::Get().Listen({.registered =
                                     [ref = Ref<Session>(this)](std::string token) {
                                         World::Post([ref, token = std::move(token)] {
                                             if (ref) ref->pushToken = token;
                                         });
                                     },
                                 .message =
                                     [](PushMessage message) {
                                         World::Post([message = std::move(message)] { TakePush(message); });
                                     }});
    Restore();
}

void Session::Restore() {
    const bool signedInBefore = Saves().Load(Global::LoginKey, 0) > 0;
    if (signedInBefore && !Service<Identity>::Get().CurrentUser().empty()) {
        Service<Identity>::Get().RenewToken(OnMain(this, &Session::Restored));
        return;
    }
    if (signedInBefore) MessagePopup::Say("msg_accountlost");
    Saves().Save(Global::LoginKey, 0);
    ready_();
}

void Session::Restored(const SignInResult& answer) {
    if (answer.state == SignInResult::Done && !answer.userId.empty()) {
        Keep(answer);
    } else {
        Log::Warning("The last sign-in isn't good any more: {}", answer.error);
        if (answer.state == SignInResult::Failed) MessagePopup::Open({.message = answer.error});
        Saves().Save(Global::LoginKey, 0);
    }
    ready_();
}

void Session::SignIn(std::function<void(bool signedIn)> onEnd) {
    done_ = std::move(onEnd);
    Service<Identity>::Get().SignIn(OnMain(this, &Session::SignedIn));
}

void Session::SignInByPlatform(std::function<void(bool signedIn)> onEnd) {
    done_ = std::move(onEnd);
    Service<PlatformAccount>::Get().SignIn(PlatformAccount::Way::Asked,
                                           OnMain(this, &Session::PlatformAnswered));
}

void Session::PlatformAnswered(const SignInResult& answer) {
    const Result result = ByPlatform.ResultOf(answer);
    if (result != Result::Success) return End(result, answer);
    SignIn(std::exchange(done_, {}));
}

void Session::SignedIn(const SignInResult& answer) {
    const Result result = AsGuest.ResultOf(answer);
    if (result != Result::Success) return End(result, answer);
    Service<Identity>::Get().RenewToken(OnMain(this, &Session::GotToken));
}

void Session::GotToken(const SignInResult& answer) {
    End(ItsToken.ResultOf(answer), answer);
}

void Session::End(Result result, const SignInResult& answer) {
    if (result == Result::Success) {
        Keep(answer);
        Saves().Save(Global::LoginKey, Guest);
        done_(true);
        return;
    }
    const auto* outcome = std::ranges::find(Outcomes, result, &Outcome::result);
    Log::Warning("The sign-in failed with {}: {} {}", int(result), answer.error, answer.details);
    const char* key = Saves().CanWrite() ? outcome->key : "msg_diskfull";
    if (key) MessagePopup::Open({.message = Text::Format(LocalizationText::GetText(key), answer.error)});
    done_(false);
}

void Session::Keep(const SignInResult& answer) {
    userId = answer.userId;
    token = answer.token;
    state = State::SignedIn;
    Usage::SignedIn(userId);
}

void Session::RenewToken() {
    if (state == State::Renewing || userId.empty()) return;
    state = State::Renewing;
    Service<Identity>::Get().RenewToken(OnMain(this, &Session::Renewed));
}

// If the service can't be reached, the old token stays and the next request tries again.
void Session::Renewed(const SignInResult& answer) {
    if (state != State::Renewing) return;
    state = State::SignedIn;
    if (answer.state == SignInResult::Done && !answer.token.empty()) token = answer.token;
}

void Session::SignOut() {
    Service<Identity>::Get().SignOut();
    Service<PlatformAccount>::Get().Disconnect();
    Saves().Save(Global::LoginKey, 0);
    userId.clear();
    token.clear();
    state = State::SignedOut;
}
