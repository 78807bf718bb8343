#pragma once

#include "platform/identity.h"

// The player's account with the maker of his platform, in addition to the guest account of the game.
// Callbacks may come on any thread. The local implementation makes up a player and stores him in the save
// files.
class PlatformAccount {
public:
    enum class SignInMode {
        Interactive,  // The player chooses an account.
        Silent,       // Shows nothing. Fails if he has never signed in, or has signed out since.
        GameServices  // Signs in for achievements and similar services. The result has no token.
    };

    virtual ~PlatformAccount() = default;
    // Not used by the game today, so nobody is signed in.
    virtual void SignIn(SignInMode mode, Identity::Callback onResult) = 0;
    virtual bool IsSignedIn() = 0;
    virtual void SignOut() = 0;     // The account is remembered for the next sign-in.
    virtual void Disconnect() = 0;  // Signs out, and deletes what the game has stored about the account.

    static std::unique_ptr<PlatformAccount> MakeLocal();
};
