#include "platform/identity.h"

#include <fmt/format.h>

#include <random>

#include "engine/base/save_store.h"

namespace {

// Both files hold a guest's only key to the account. Neither is written again once it holds the key.
constexpr const char* KeyFiles[] = {"identity", "identity_copy"};
constexpr const char* TokenFile = "token";
constexpr const char* UserKey = "user";
constexpr const char* SerialKey = "serial";

std::string NewUser() {
    // Real randomness instead of the game's dice: with a seed all players would be the same one.
    std::random_device device;
    return fmt::format("{:08x}{:08x}{:08x}", device(), device(), device());
}

class LocalIdentity : public Identity {
public:
    void Start(std::function<void(std::string problem)> ready) override { ready({}); }

    std::string CurrentUser() override {
        for (const char* file : KeyFiles)
            if (std::string user = Saves().Load(UserKey, "", file); !user.empty()) {
                KeepLocal(user);
                return user;
            }
        return {};
    }

    void SignIn(Answer answer) override {
        if (CurrentUser().empty()) {
            KeepLocal(NewUser());
            Saves().Flush();
            // An account whose key isn't kept would be lost with the next start.
            if (!Saves().CanWrite()) {
                SignOut();
                return answer({.state = SignInResult::Failed, .error = "the key can't be saved"});
            }
        }
        RenewToken(std::move(answer));
    }

    void RenewToken(Answer answer) override {
        SignInResult result;
        result.userId = CurrentUser();
        if (result.userId.empty()) {
            result.state = SignInResult::Failed;
            result.error = "nobody is signed in";
        } else {
            const int serial = Saves().Load(SerialKey, 0, TokenFile) + 1;
            Saves().Save(SerialKey, serial, TokenFile);
            result.token = fmt::format("{}.{}", result.userId, serial);
        }
        answer(result);
    }

    void SignOut() override {
        for (const char* file : KeyFiles) Saves().DeleteFile(file);
        Saves().DeleteFile(TokenFile);
    }
};

}  // namespace

std::unique_ptr<Identity> Identity::MakeLocal() {
    return std::make_unique<LocalIdentity>();
}

void Identity::KeepLocal(const std::string& user) {
    for (const char* file : KeyFiles) Saves().Save(UserKey, user, file);
}
