#pragma once

#include <functional>
#include <string>

#include "platform/identity.h"
#include "ui/kit/singleton.h"

// Signs the player in with the hosted service and keeps the token that the game server asks for.
class Session : public Singleton<Session> {
public:
    enum class State { SignedOut, SignedIn, Renewing };
    // How a sign-in ended.
    enum class Result {
        Success = 1,
        PlatformCanceled = 0,
        SignInCanceled = 2,
        TokenCanceled = 3,
        PlatformFailed = -1,
        SignInFailed = -2,
        TokenFailed = -3,
        NoToken = -4,
        EmptyToken = -5,
        NoSignIn = -6,
        EmptySignIn = -7,
        NoPlatform = -8,
        EmptyPlatform = -9
    };

    Session();

    const std::string start;  // a name for this start of the game: the server lets one at a time play
    State state = State::SignedOut;
    std::string userId;
    std::string token;
    std::string pushToken;  // under which messages reach this device; empty until the service has told it

    void Start(std::function<void()> ready);               // the service, and the sign-in of an earlier start
    void SignIn(std::function<void(bool signedIn)> done);  // as a guest; the player is told what went wrong
    void SignInByPlatform(std::function<void(bool signedIn)> done);  // first with his account there
    void RenewToken();  // the token has run out: asks for a new one
    void SignOut();     // the device forgets the account

private:
    void ServiceStarted(const std::string& problem);
    void Restore();
    void Restored(const SignInResult& answer);
    void PlatformAnswered(const SignInResult& answer);
    void SignedIn(const SignInResult& answer);
    void GotToken(const SignInResult& answer);
    void End(Result result, const SignInResult& answer);
    void Keep(const SignInResult& answer);
    void Renewed(const SignInResult& answer);

    std::function<void()> ready_;
    std::function<void(bool)> done_;
};
