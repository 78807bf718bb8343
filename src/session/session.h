#pragma once

#include <functional>
#include <string>

#include "platform/identity.h"
#include "ui/kit/singleton.h"

// Signs the player in with the sign-in service and keeps the token that the game server requires.
class Session : public Singleton<Session> {
public:
    enum class State { SignedOut, SignedIn, Renewing };
    // How a sign-in ended. It has up to three steps: the platform's account, which the game doesn't use
    // today, the sign-in itself and the token. "No" means that the service gave no answer, "Empty" that its
    // answer lacks the user's id or the token.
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

    // Identifies this start of the game. The server lets only the latest one play.
    const std::string startId;
    State state = State::SignedOut;
    std::string userId;
    std::string token;
    std::string pushToken;  // The device's address for push messages; empty until the service has sent it.

    // Starts the service and restores the sign-in of an earlier start. Then it calls `onReady`, even if the
    // player isn't signed in.
    void Start(std::function<void()> onReady);
    // Signs in to the guest account that every player has. If that fails, a message tells him why.
    void SignIn(std::function<void(bool signedIn)> onEnd);
    void RenewToken();
    void SignOut();  // Also removes the saved sign-in from the device.

private:
    void OnServiceStarted(const std::string& problem);
    void RestoreSignIn();
    void OnRestored(const SignInResult& answer);
    void OnSignedIn(const SignInResult& answer);
    void OnToken(const SignInResult& answer);
    void FinishSignIn(Result result, const SignInResult& answer);
    void StoreAccount(const SignInResult& answer);
    void OnTokenRenewed(const SignInResult& answer);

    std::function<void()> onReady_;
    std::function<void(bool)> onSignInEnd_;
};
