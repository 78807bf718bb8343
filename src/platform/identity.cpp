/*
 * Keeps a guest signed in through an id in two save files and a counter in a third. SignIn makes
 * an id only if CurrentUser finds none, then leaves the answer to RenewToken, which builds the
 * token. Callbacks run before the call returns.
 */
#include "platform/identity.h"

#include <fmt/format.h>

#include "engine/base/random.h"
#include "engine/base/save_store.h"

namespace {

// Both files contain the user's id, which is the only key to a guest's account. Storing the same id again
// doesn't write the files.
constexpr const char* KeyFiles[] = {"identity", "identity_copy"};
constexpr const char* TokenFile = "token";
constexpr const char* UserKey = "user";
constexpr const char* SerialKey = "serial";

class LocalIdentity : public Identity {
public:
    void Start(std::function<void(std::string problem)> onReady) override { onReady({}); }

    std::string CurrentUser() override {
        // The first file with an id wins, and StoreLocalUser copies that id to both, so a lost or
        // differing copy is restored by the next read.
        for (const char* file : KeyFiles)
            if (std::string user = Saves().Load(UserKey, "", file); !user.empty()) {
                StoreLocalUser(user);
                return user;
            }
        return {};
    }

    void SignIn(Callback onResult) override {
        if (CurrentUser().empty()) {
            StoreLocalUser(MakeUniqueId());
            Saves().Flush();
            // Without a saved key the account would be lost at the next start.
            if (!Saves().CanWrite()) {
                // Removes the unsaved id again, so that CurrentUser doesn't report a user after
                // the failure.
                SignOut();
                return onResult({.state = SignInResult::Failed, .error = "the key can't be saved"});
            }
        }
        RenewToken(std::move(onResult));
    }

    void RenewToken(Callback onResult) override {
        SignInResult result;
        result.userId = CurrentUser();
        if (result.userId.empty()) {
            result.state = SignInResult::Failed;
            result.error = "nobody is signed in";
        } else {
            // The count starts at 0, so user "a" gets the token "a.1", then "a.2". SignOut deletes
            // the count, and the next token ends in 1 again.
            const int serial = Saves().Load(SerialKey, 0, TokenFile) + 1;
            Saves().Save(SerialKey, serial, TokenFile);
            result.token = fmt::format("{}.{}", result.userId, serial);
        }
        onResult(result);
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

void Identity::StoreLocalUser(const std::string& user) {
    for (const char* file : KeyFiles) Saves().Save(UserKey, user, file);
}
