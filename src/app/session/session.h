#pragma once

#include <string>

#include "engine/scene/component.h"
#include "platform/identity.h"

enum class eUserState { Logout = 0, Login = 1, Refreshing = 8, Loading = 9 };

// Who plays: signs the player in with the hosted service and keeps the token that the game server asks for.
class Session : public Component {
public:
    // How a sign-in ended.
    enum class Result {
        Success = 1,
        SignInCancelled = 2,
        TokenCancelled = 3,
        SignInFailed = -2,
        TokenFailed = -3,
        NoToken = -4,
        EmptyToken = -5,
        NoSignIn = -6,
        EmptySignIn = -7
    };

    eUserState state = eUserState::Logout;
    std::string userId;
    std::string token;

    void Start();          // the service, and a sign-in of an earlier start
    void AuthAnonymous();  // the player taps on "start"
    void LoginRefresh();   // the token has run out: asks for a new one
    void Forget();

private:
    void ServiceStarted(const std::string& problem);
    void CheckLoginUser();
    void Restored(const SignInResult& answer);
    void SignedIn(const SignInResult& answer);
    void GotToken(const SignInResult& answer);
    void AuthResult(Result result, const SignInResult& answer);
    void Keep(const SignInResult& answer);
    void Refreshed(const SignInResult& answer);
};
