/*
 * Simulates a platform account with one save file that holds a made-up user and a flag for being
 * signed in. SignOut clears only the flag, so the next SignIn finds the same user. Disconnect
 * deletes the file, so the next SignIn draws a new one.
 */
#include "platform/platform_account.h"

#include <fmt/format.h>

#include <random>

#include "engine/base/save_store.h"

namespace {

constexpr const char* File = "account";
constexpr const char* UserKey = "user";
constexpr const char* SignedInKey = "signedIn";

class LocalAccount : public PlatformAccount {
public:
    void SignIn(SignInMode mode, Identity::Callback onResult) override {
        if (mode == SignInMode::Silent && !IsSignedIn())
            return onResult({.state = SignInResult::Failed, .error = "nobody is signed in"});
        std::string user = Saves().Load(UserKey, "", File);
        // The random number becomes eight hexadecimal digits: 255 gives "player000000ff".
        if (user.empty()) user = fmt::format("player{:08x}", std::random_device()());
        Saves().Save(UserKey, user, File);
        Saves().Save(SignedInKey, true, File);
        onResult({.userId = user, .token = mode == SignInMode::GameServices ? "" : user + ".token"});
    }
    bool IsSignedIn() override { return Saves().Load(SignedInKey, false, File); }
    void SignOut() override { Saves().Save(SignedInKey, false, File); }
    void Disconnect() override { Saves().DeleteFile(File); }
};

}  // namespace

std::unique_ptr<PlatformAccount> PlatformAccount::MakeLocal() {
    return std::make_unique<LocalAccount>();
}
