#include "platform/platform_account.h"

#include <fmt/format.h>

#include <random>

#include "engine/base/save_store.h"

namespace {

constexpr const char* file = "account";
constexpr const char* userKey = "user";
constexpr const char* signedInKey = "signedIn";

class LocalAccount : public PlatformAccount {
public:
    void SignIn(Way way, Identity::Answer answer) override {
        if (way == Way::Silent && !Saves().Load(signedInKey, false, file))
            return answer({.state = SignInResult::Failed, .error = "nobody is signed in"});
        std::string user = Saves().Load(userKey, "", file);
        if (user.empty()) user = fmt::format("player{:08x}", std::random_device()());
        Saves().Save(userKey, user, file);
        Saves().Save(signedInKey, true, file);
        answer({.userId = user, .token = way == Way::ForGames ? "" : user + ".token"});
    }
    void SignOut() override { Saves().Save(signedInKey, false, file); }
    void Disconnect() override { Saves().DeleteFile(file); }
};

}  // namespace

std::unique_ptr<PlatformAccount> PlatformAccount::MakeLocal() {
    return std::make_unique<LocalAccount>();
}
