#pragma once

#include "platform/identity.h"

// The account that players have with the maker of their platform, beside the guest's that the game plays
// with. Answers may come on any thread. The local one makes up a player and keeps him in the save files.
class PlatformAccount {
public:
    enum class Way {
        Asked,    // the player chooses an account
        Silent,   // nothing is shown; fails unless he is signed in
        ForGames  // for achievements and the like: the answer has no token
    };

    virtual ~PlatformAccount() = default;
    virtual bool KeepsGames() const = 0;  // a player who signs in elsewhere finds his game there
    virtual void SignIn(Way way, Identity::Answer answer) = 0;
    virtual void SignOut() = 0;     // the account is known when he comes back
    virtual void Disconnect() = 0;  // the game may know nothing of it any more

    static std::unique_ptr<PlatformAccount> MakeLocal();
};
