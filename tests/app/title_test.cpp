/*
 * Plays the way from the splash screen through language, terms, server choice and sign-in into the
 * game, and checks what the player sees. A test opens the game with Open or OpenWith, taps objects
 * by their paths and lets time pass with Run or Until. What the player chose is kept in the
 * folder, so Reopen continues as the same player, while closing the client and deleting the folder
 * makes the next start a first one. Server faults, the device's fields and a substitute sign-in
 * service bring about the failures.
 */
#include <thread>

#include "app/startup/splash_screen.h"
#include "app/startup/title_screen.h"
#include "core/format_string.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "data/records/api.h"
#include "data/records/language.h"
#include "engine/base/save_store.h"
#include "engine/base/text.h"
#include "engine/draw/font_book.h"
#include "engine/game_loop.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/graphics.h"
#include "platform/identity.h"
#include "session/language.h"
#include "session/net/addresses.h"
#include "store/families/player.h"
#include "tests/app/test_device.h"

namespace {

// A sign-in service whose results a test sets. They come from a thread of their own.
class TestIdentity : public Identity {
public:
    std::string problem;
    // The renewal is a copy made at construction. A test that changes signIn later has to set
    // renewal as well.
    SignInResult signIn{.userId = "me", .token = "me.1"}, renewal = signIn;

    void Start(std::function<void(std::string problem)> onReady) override { onReady(problem); }
    std::string CurrentUser() override { return {}; }
    void SignIn(Callback onResult) override {
        // The join makes the call return after the callback has run, so capturing by reference is
        // fine. A callback that waits for the calling thread would block forever.
        std::thread([&] { onResult(signIn); }).join();
    }
    void RenewToken(Callback onResult) override {
        std::thread([&] { onResult(renewal); }).join();
    }
    void SignOut() override {}
};

class TitleTest : public DeviceFixture {
protected:
    // Opens the game with a server that has these faults.
    void OpenWith(const ServerFaults& faults) {
        std::string error;
        ASSERT_TRUE(client.Start(options, error)) << error;
        // The faults are set before the frames below run, so that requests sent in those frames
        // meet them. A failed ASSERT above leaves just this helper, and the calling test goes on.
        client.Server().SetFaults(faults);
        Run(0.5);
    }
    static std::string Text(const char* key) { return LocalizationText::GetText(key); }
};

TEST_F(TitleTest, ThePictureIsShownFirst) {
    std::string error;
    // This opens the game loop without the client, so the test also has to close it at the end.
    ASSERT_TRUE(GameLoop::Open(options.game, error)) << error;
    SplashScreen::Show();
    const auto loading = World::LoadScene("start");
    // The Ref turns empty when its object is destroyed. That is how the test sees below that the
    // splash picture went away with the change of scene.
    const Ref<Object> picture = World::Find("picture");
    ASSERT_TRUE(picture);
    for (int frames = 0; !picture->IsActive() && frames < 5; ++frames) Run(1 / 60.f);
    EXPECT_EQ(picture->Get<Image>()->GetSprite()->name, "title");
    Run(0.2f);
    EXPECT_TRUE(loading->done && !picture);
    // The new scene has a picture of its own with the same sprite, so the player sees no change.
    EXPECT_EQ(World::Find("main/picture")->Get<Image>()->GetSprite()->name, "title");
    GameLoop::Close();
}

TEST_F(TitleTest, TheFirstLanguageIsThatOfTheDeviceOrEnglish) {
    const std::pair<const char*, const char*> languages[] = {
        {"en_GB", "EN"}, {"ko_KR", "KO"}, {"ja", "JA"}, {"zh_TW", "TW"}, {"zh_MO", "TW"}, {"fr_FR", "EN"}};
    // Each pair takes two starts. With "ko_KR" the first start picks KO, and the second must still
    // give KO although the device now says "de".
    for (const auto& [spoken, expected] : languages) {
        device->language = spoken;
        Open();
        EXPECT_EQ(LocalizationText::GetLanguage(), expected);
        device->language = "de";  // The first choice stays.
        Reopen();
        EXPECT_EQ(LocalizationText::GetLanguage(), expected);
        client.Close();
        // Without this the language saved for one pair would decide the next one too: "ko_KR"
        // would still get EN from "en_GB".
        std::filesystem::remove_all(folder);
    }
}

// Japan and Taiwan write some ideographs in different ways.
TEST_F(TitleTest, WritesIdeographsAsThePlayersLanguageDoes) {
    Open();
    Language::Apply(eLanguage::Japanese);
    // Both languages use the same code point, so the glyph index is what tells the two shapes
    // apart.
    const uint32_t japanese = FontBook::Get().FindGlyph(U'骨').index;
    Language::Apply(eLanguage::ChineseTraditional);
    EXPECT_NE(FontBook::Get().FindGlyph(U'骨').index, japanese);
}

TEST_F(TitleTest, AsksForTheTermsOnce) {
    Open();
    ReachTerms();
    // Nothing is ticked yet, so confirming must leave the terms open.
    Do("tap terms/confirm");
    EXPECT_TRUE(Seen("terms"));
    Tap("checks/check/toggle");
    // Tap needs quotes around a path with a space. Seen and Says take such a path without them.
    Tap("\"checks/check (1)/toggle\"");
    Tap("read1");
    ASSERT_EQ(device->pages.size(), 1u);
    EXPECT_EQ(device->pages[0], Addresses::FileUrl("terms.html#en"));
    Tap("terms/confirm");
    ASSERT_TRUE(Until([] { return Seen("firstStart"); }, 3));
    // The fallback is the opposite of the expected value, so the check fails if nothing was saved.
    // The same goes for the check with false at the end.
    EXPECT_FALSE(Saves().Load("notify", true)) << "the third box, for notifications, wasn't ticked";
    Reopen();
    ASSERT_TRUE(Until([] { return Seen("firstStart"); }, 3));
    // No server has been chosen yet, so the second start skips the terms but still offers
    // firstStart instead of changeServer.
    EXPECT_FALSE(Seen("changeServer"));

    client.Close();
    std::filesystem::remove_all(folder);
    Open();
    ReachTerms();
    Tap("acceptAll");
    Run(1);
    EXPECT_TRUE(Seen("terms")) << "the player confirms the terms himself";
    Tap("terms/confirm");
    ASSERT_TRUE(Until([] { return Seen("firstStart"); }, 3));
    EXPECT_TRUE(Saves().Load("notify", false));
}

TEST_F(TitleTest, TheBackKeyClosesTheServerChoiceAndThenAsksWhetherToLeave) {
    Open();
    ReachTerms();
    // The first press opens the question and the second closes it again, which counts as a no.
    Do("back");
    EXPECT_EQ(Says("questionPopup/message"), Text("msg_exit"));
    Do("back");
    EXPECT_FALSE(Seen("questionPopup"));
    Tap("acceptAll");
    Tap("terms/confirm");
    Tap("firstStart");
    ASSERT_TRUE(Until([] { return Seen("serverChoice"); }, 3));
    Tap("\"servers/server (1)\"");
    Do("back");
    // With the server choice open, the key closes just that. It takes another press to get the
    // question.
    EXPECT_FALSE(Seen("serverChoice") || World::IsQuitting());
    Do("back");
    Tap("questionPopup/yes");
    EXPECT_TRUE(World::IsQuitting());
}

TEST_F(TitleTest, EndsForOldClientsAndDuringMaintenance) {
    // The appended part is expected in the popup but not in the status line. For maintenance it is
    // the period in the zone UTC-4: 9:00 less four hours is 05:00, and an hour later it is 06:00.
    const struct {
        ServerFaults faults;
        std::string textKey, appended;
    } cases[] = {
        {{.versionMin = Global::GameVersion + 1}, "error_newclient", ""},
        // Maintenance begins at once, at 9 AM on the test's clock, and lasts an hour.
        {{.maintenance = true}, "exc_inspectmsg", "\n01-06 05:00 – 01-06 06:00 (UTC-4)"},
    };
    for (const auto& testCase : cases) {
        SCOPED_TRACE(testCase.textKey);
        OpenWith(testCase.faults);
        EXPECT_EQ(Says("messagePopup/message"), Text(testCase.textKey.c_str()) + testCase.appended);
        EXPECT_EQ(Says("status"), Text(testCase.textKey.c_str()));
        // Five more seconds show that the start doesn't go on behind the popup.
        Run(5);
        EXPECT_FALSE(Seen("terms"));
        Tap("messagePopup/yes");
        EXPECT_TRUE(World::IsQuitting());
        EXPECT_TRUE(device->pages.empty()) << "there is no app store to open";
    }
}

TEST_F(TitleTest, SendsNewerClientsToTheDevelopmentServer) {
    // The option has to be set before OpenWith, which passes the options to the client.
    options.developmentServer = "http://127.0.0.1:1";
    // The server's range of versions ends at 2, so this client counts as newer. Both the API and
    // the file addresses must then change, and the version gets the suffix "-D".
    OpenWith({.versionMin = 1, .versionMax = 2});
    EXPECT_EQ(Addresses::ApiUrl("guild"), "http://127.0.0.1:1/api/guild");
    EXPECT_EQ(Addresses::FileUrl("x"), "http://127.0.0.1:1/marmot-live/x");
    EXPECT_EQ(Says("version"), Global::AppVersion() + "-D");
}

TEST_F(TitleTest, EndsIfTheTextsOrBannedWordsAreMissing) {
    for (const char* file : {Addresses::TextsFile, Addresses::BannedWordsFile}) {
        SCOPED_TRACE(file);
        // An empty file is treated like a failed connection. Here "yes" quits, whereas after a
        // refused request for the game info it tries again.
        OpenWith({.paths = {{.path = file, .empty = true}}});
        EXPECT_TRUE(Says("messagePopup/message").starts_with("Failed to connect to http://127.0.0.1:"));
        Tap("messagePopup/yes");
        EXPECT_TRUE(World::IsQuitting());
    }
}

TEST_F(TitleTest, RetriesAFailedStartAndSignIn) {
    // With times = 1 just the first request is refused, so the retry behind "yes" gets through to
    // the terms.
    OpenWith({.paths = {{.path = Api::GameInfo.Path(), .code = RefusalCode, .times = 1}}});
    EXPECT_FALSE(Seen("terms"));
    Tap("messagePopup/yes");
    ReachTerms();

    // The refusal is prepared before the taps because the login is sent in their course. After the
    // popup the player is back at the title and starts with main/start.
    RefuseOnce(Api::Login.Path());
    Tap("acceptAll");
    Tap("terms/confirm");
    Tap("firstStart");
    Tap("serverChoice/confirm");
    Tap("messagePopup/yes");
    Tap("main/start");
    EXPECT_TRUE(Until(InGame));
}

TEST_F(TitleTest, OffersTheSignInAgainAfterAFailure) {
    auto service = std::make_unique<TestIdentity>();
    TestIdentity& identity = *service;
    // The reference taken above stays usable while the service owns the object. The service is
    // registered before Open so that this start already uses it.
    Service<Identity>::Use(std::move(service));
    Open();
    ReachTerms();
    Tap("acceptAll");
    Tap("terms/confirm");
    // The values of a result are its outcome, user id, token and error. The first four cases end
    // at the sign-in, so their renewal stays empty. The last four sign in as "me" and fail when
    // the token is renewed.
    const struct {
        SignInResult signIn, renewal;
        const char* key;
    } cases[] = {
        {{SignInResult::Canceled}, {}, "error_login_cancel_a"},
        {{SignInResult::Failed, "", "", "E7"}, {}, "error_login_fail_a"},
        {{SignInResult::NoAnswer}, {}, "error_login_task_null"},
        {{SignInResult::Done}, {}, "error_login_task_error"},  // The user's id is missing.
        {{SignInResult::Done, "me"}, {SignInResult::Canceled}, "error_login_cancel"},
        {{SignInResult::Done, "me"}, {SignInResult::Failed, "me", "", "E7"}, "error_login_fail"},
        {{SignInResult::Done, "me"}, {SignInResult::NoAnswer}, "error_login_token_null"},
        // The token is missing.
        {{SignInResult::Done, "me"}, {SignInResult::Done, "me"}, "error_login_token_error"},
    };
    for (const auto& testCase : cases) {
        SCOPED_TRACE(testCase.key);
        identity.signIn = testCase.signIn;
        identity.renewal = testCase.renewal;
        Tap("firstStart");
        // The error comes from the step that failed: "E7" from signIn in the second case and from
        // renewal in the sixth. In the others it is empty.
        const std::string& error =
            testCase.renewal.error.empty() ? testCase.signIn.error : testCase.renewal.error;
        Run(0.2);
        // Inside the fixture, plain Text is its own helper function, so the engine's Text needs
        // the leading colons.
        EXPECT_EQ(Says("messagePopup/message"), ::Text::Format(Text(testCase.key), error));
        // Closing the popup brings firstStart back within reach for the next case.
        Tap("messagePopup/yes");
    }
    client.Close();
    identity.problem = "OLD";  // Now the service can't even start.
    Open();
    Run(2);
    EXPECT_EQ(Says("messagePopup/message"), ::Text::Format(Text("exc_vergoogleplay"), "OLD"));
    Service<Identity>::Use(nullptr);
}

TEST_F(TitleTest, ShowsWhoPlaysOnWhichServer) {
    EnterNew(3);
    // The name is read while the player's data is loaded, before the game is closed.
    const std::string hero = FormatString::TextLevelName(1, DataHandler::PlayData->playerName);
    Reopen();
    Tap("changeServer");
    ASSERT_TRUE(Until([] { return Seen("serverChoice"); }, 3));
    EXPECT_EQ(Says("servers/server/hero"), Text("server_empty"));
    // Servers count from 1, but their objects are called "server", "server (1)" and "server (2)".
    // So the hero on server 3 stands in "server (2)", and tapping "server" below saves a 1.
    EXPECT_EQ(Says("servers/server (2)/hero"), hero);
    Tap("servers/server");
    Tap("serverChoice/confirm");
    Run(1);
    EXPECT_TRUE(Seen("main/start"));  // The choice alone doesn't start the game.
    EXPECT_EQ(Saves().Load("Server", 0, Global::StartFile), 1);

    Input::PressTouch({1500, 650});  // A tap anywhere starts the game.
    Run(0.1);
    Input::ReleaseTouch();
    EXPECT_TRUE(Until([] { return Says("status") == Text("checking_account"); }, 3));
    EXPECT_TRUE(Until(InGame));
}

TEST_F(TitleTest, GivesUpWithoutTheTablesOrThePlayersData) {
    for (const std::string& path : {Api::SystemData.Path(), Api::PlayData.Path()}) {
        SCOPED_TRACE(path);
        client.Close();
        std::filesystem::remove_all(folder);
        // This fault has no limit on its count, so trying again can't help. The folder was deleted
        // so that the second round meets the terms again, like the first.
        OpenWith({.paths = {{.path = path, .code = RefusalCode}}});
        Tap("acceptAll");
        Tap("terms/confirm");
        Tap("firstStart");
        Tap("serverChoice/confirm");
        // This second popup lies over the one for the failed request.
        ASSERT_TRUE(Until([] { return Seen("messagePopup (1)"); }, 3));
        EXPECT_EQ(Says("messagePopup (1)/message"), Text("msg_loaddatarestart"));
        Tap("\"messagePopup (1)/yes\"");
        EXPECT_TRUE(World::IsQuitting());
    }
}

}  // namespace
