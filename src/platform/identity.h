#pragma once

#include <functional>
#include <string>

#include "platform/service.h"

// How a call to the sign-in service ended.
struct SignInResult {
    enum State { Done, Canceled, Failed, NoAnswer } state = Done;
    std::string userId;
    std::string token;  // Proves to the game server who the player is. It must not be logged.
    std::string error, details;
};

// The sign-in service, which recognizes players without a password. Callbacks may come on any thread. The
// local implementation stores the user in the save files and answers at once.
class Identity {
public:
    using Callback = std::function<void(const SignInResult&)>;

    virtual ~Identity() = default;
    // If the problem is empty, the service is ready.
    virtual void Start(std::function<void(std::string problem)> onReady) = 0;
    virtual std::string CurrentUser() = 0;  // Empty if nobody is signed in.
    virtual void SignIn(Callback onResult) = 0;
    virtual void RenewToken(Callback onResult) = 0;  // Gets a new token for the current user.
    virtual void SignOut() = 0;

    static std::unique_ptr<Identity> MakeLocal();
    // Restores the local user after his files were lost.
    static void StoreLocalUser(const std::string& user);
};
