#pragma once

#include <functional>
#include <string>

#include "platform/service.h"

// How a call to the sign-in service ended.
struct SignInResult {
    enum State { Done, Canceled, Failed, Missing } state = Done;  // Missing: the service gave no answer
    std::string userId;
    std::string token;  // names the player to the game server; never logged
    std::string error, details;
};

// The hosted service that knows players without a password. Answers may come on any thread. The local one
// keeps its user in the save files and answers at once.
class Identity {
public:
    using Answer = std::function<void(const SignInResult&)>;

    virtual ~Identity() = default;
    // An empty problem means that the service can be used.
    virtual void Start(std::function<void(std::string problem)> ready) = 0;
    virtual std::string CurrentUser() = 0;  // of an earlier sign-in; empty: none
    virtual void SignIn(Answer answer) = 0;
    virtual void RenewToken(Answer answer) = 0;  // of the signed-in user
    virtual void SignOut() = 0;

    static std::unique_ptr<Identity> MakeLocal();
    static void KeepLocal(const std::string& user);  // for the local one, whose files were lost
};
