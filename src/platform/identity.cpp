#include "platform/identity.h"

#include <fmt/format.h>

#include <random>

#include "engine/base/save_store.h"

namespace {

constexpr const char* file = "identity";
constexpr const char* userKey = "user";
constexpr const char* serialKey = "serial";

std::string NewUser() {
    // Not the game's dice: with a seed all players would be the same one.
    std::random_device device;
    return fmt::format("{:08x}{:08x}{:08x}", device(), device(), device());
}

class LocalIdentity : public Identity {
public:
    void Start(std::function<void(std::string problem)> ready) override { ready({}); }
    std::string CurrentUser() override { return Saves().Load(userKey, "", file); }

    void SignIn(Answer answer) override {
        if (CurrentUser().empty()) Saves().Save(userKey, NewUser(), file);
        RenewToken(std::move(answer));
    }

    void RenewToken(Answer answer) override {
        SignInResult result;
        result.userId = CurrentUser();
        if (result.userId.empty()) {
            result.state = SignInResult::Failed;
            result.error = "nobody is signed in";
        } else {
            const int serial = Saves().Load(serialKey, 0, file) + 1;
            Saves().Save(serialKey, serial, file);
            result.token = fmt::format("{}.{}", result.userId, serial);
        }
        answer(result);
    }

    void SignOut() override { Saves().DeleteFile(file); }
};

}  // namespace

std::unique_ptr<Identity> Identity::MakeLocal() {
    return std::make_unique<LocalIdentity>();
}
