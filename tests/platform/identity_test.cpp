/*
 * Checks what the local identity, platform account and device remember. Each test first sets a
 * store of its own with UseSaves, then makes an object and asks it, or a second one, again. User
 * and installation ids must outlast the object, while a token is renewed. The callbacks have to
 * answer before the call returns, because the tests read the result on the next line.
 */
#include "platform/identity.h"

#include <gtest/gtest.h>

#include "engine/base/save_store.h"
#include "platform/device.h"
#include "platform/platform_account.h"

namespace {

TEST(LocalIdentity, KeepsThePlayerAndRenewsTheToken) {
    UseSaves(std::make_unique<SaveStore>(""));
    const auto identity = Identity::MakeLocal();
    SignInResult first, second;
    // Without a sign-in there is no token to renew, so this must fail.
    identity->RenewToken([&](const SignInResult& answer) { first = answer; });
    EXPECT_EQ(first.state, SignInResult::Failed);
    identity->SignIn([&](const SignInResult& answer) { first = answer; });
    ASSERT_EQ(first.state, SignInResult::Done);
    EXPECT_TRUE(first.token.starts_with(first.userId + "."));
    // A second object finds the same user, so the id can't live only in the first one.
    Identity::MakeLocal()->SignIn([&](const SignInResult& answer) { second = answer; });
    EXPECT_EQ(second.userId, first.userId);
    EXPECT_NE(second.token, first.token);
    identity->SignOut();
    EXPECT_EQ(identity->CurrentUser(), "");
}

TEST(LocalAccount, IsKnownAfterASignOutAndForgottenWhenDisconnected) {
    using enum PlatformAccount::SignInMode;
    UseSaves(std::make_unique<SaveStore>(""));
    const auto account = PlatformAccount::MakeLocal();
    const auto signIn = [&](PlatformAccount::SignInMode mode) {
        SignInResult result;
        account->SignIn(mode, [&](const SignInResult& answer) { result = answer; });
        return result;
    };
    // A silent sign-in works only between an interactive one and the next SignOut or Disconnect.
    EXPECT_EQ(signIn(Silent).state, SignInResult::Failed);
    const std::string user = signIn(Interactive).userId;
    EXPECT_FALSE(user.empty());
    EXPECT_EQ(signIn(Silent).userId, user);
    EXPECT_EQ(signIn(GameServices).token, "");
    account->SignOut();
    EXPECT_EQ(signIn(Silent).state, SignInResult::Failed);
    EXPECT_EQ(signIn(Interactive).userId, user);
    account->Disconnect();
    EXPECT_EQ(signIn(Silent).state, SignInResult::Failed);
    // Disconnect forgets the user for good, so the next interactive sign-in gets a new id, unlike
    // the one after SignOut.
    EXPECT_NE(signIn(Interactive).userId, user);
}

TEST(LocalDevice, HasOneIdForEver) {
    UseSaves(std::make_unique<SaveStore>(""));
    const std::string id = Device::MakeLocal()->InstallationId();
    EXPECT_GE(id.size(), 16u);
    EXPECT_EQ(Device::MakeLocal()->InstallationId(), id);
}

}  // namespace
