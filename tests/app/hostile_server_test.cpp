// What the host of a server could do to a player's computer, and what others on that computer could do to his
// game.

#include <limits>

#include "core/global.h"
#include "core/localization_text.h"
#include "data/records/api.h"
#include "engine/base/files.h"
#include "engine/base/http.h"
#include "server/player.h"
#include "session/net/addresses.h"
#include "store/families/awakening.h"
#include "tests/app/test_device.h"
#include "ui/screens/screens.h"

namespace {

using LocalizationText::GetText;

// Runs the game against a test server, mostly with replaced answers or player values, and checks
// that it ignores them, refuses them with a message or stays usable. OpenWith starts the game and
// sets the answers, and AcceptTermsAndStart then leads through the first screens. Whatever a test
// replaces must be in place before the game asks for it, so the order of these calls matters. This
// helper builds the oversized bodies.
std::string Repeated(const char* text, int times) {
    std::string repeated;
    for (int i = 0; i < times; ++i) repeated += text;
    return repeated;
}

class HostileServerTest : public DeviceFixture {
protected:
    // Opens the game with a server that sends these answers.
    void OpenWith(std::vector<PathFault> answers, int versionMin = ProtocolVersion) {
        std::string error;
        // A failed assertion leaves only this method. The calling test goes on.
        ASSERT_TRUE(client.Start(options, error)) << error;
        // Set before the game runs on, so that its first downloads already get these answers.
        client.Server().SetFaults({.versionMin = versionMin, .paths = std::move(answers)});
    }
    void AcceptTermsAndStart() {
        Tap("acceptAll");
        Tap("terms/confirm");
        Tap("firstStart");
        Tap("serverChoice/confirm");
    }
};

TEST_F(HostileServerTest, OnlyTheGameItselfFindsThePathsOfItsOwnServer) {
    EnterNew();
    const std::string& api = Addresses::current.api;
    // sizeof counts the closing zero too, so the search starts at index 8. That is past both
    // slashes of the scheme, at 5 and 6, and the next slash found is the one after the port.
    const std::string port = api.substr(0, api.find('/', sizeof "http://"));
    // The address of a page that the browser shows doesn't lead to the game's requests either.
    const std::string pages =
        Addresses::current.bucket.substr(0, Addresses::current.bucket.find("/marmot-live/"));
    for (const std::string& guessed : {port + "/api/game/info", port + "/marmot-live/Localization.xml",
                                       port + "//game/info", pages + "/api/game/info"}) {
        // Starts at 0, so that a missing answer fails the check as well.
        int status = 0;
        const auto http = MakeHttpClient();
        http->Send({.url = guessed}, [&status](const HttpAnswer& answer) { status = answer.status; });
        http->Poll(true);
        EXPECT_EQ(status, 404) << guessed;
    }
}

TEST_F(HostileServerTest, AbsurdlyLongTextsAndTablesDoNoHarm) {
    // Texts within 100,000 others, 200,000 words, and rows that would need gigabytes.
    OpenWith(
        {{.path = Addresses::TextsFile,
          .body = "<?xml version='1.0'?><R><T><TextKey name='deep'><EN>" + Repeated("<b>", 100'000) + "!" +
                  Repeated("</b>", 100'000) + "</EN></TextKey></T></R>"},
         {.path = Addresses::BannedWordsFile,
          .body =
              [] {
                  std::string words = "<Words>";
                  // Numbers from 0 to 199,999, so that no two words are alike.
                  for (int i = 0; i < 200'000; ++i) words += "<W>" + std::to_string(i) + "</W>";
                  return words + "</Words>";
              }()},
         {.path = Api::SystemData.Path(), .body = "{\"sysArea\":[{}" + Repeated(",{}", 5'000'000) + "]}"}});
    ReachTerms();
    // The 100,000 nested tags are dropped, and only the text inside them is left.
    EXPECT_EQ(GetText("deep"), "!");
    AcceptTermsAndStart();
    // The table has 5,000,001 rows but takes only about 15 MB to send, three characters for each
    // row. The game must give up with this message.
    EXPECT_TRUE(Until([] { return Says("messagePopup (1)/message") == GetText("msg_loaddatarestart"); }, 3));
}

TEST_F(HostileServerTest, AbsurdValuesOfThePlayerDoNoHarm) {
    EnterNew();
    // Closed first, so that the running game can't write its files again after they are removed.
    client.Close();
    std::filesystem::remove_all(folder / "device");  // A new device gets the server's values.
    OpenWith({});
    // Changed before the player starts, because his values are loaded then.
    client.Server().EditPlayers([](Player& player) {
        player.play.playUser->gachaWeaponReward = std::numeric_limits<int>::max();
        player.play.playAwaken->usePreset = 3;
        player.play.playUser->usePreset = player.play.playUser->usePetPreset = 6;
    });
    AcceptTermsAndStart();
    ASSERT_TRUE(Until(InGame));
    // Shows that the server's values reached the device. Otherwise the screens below would be
    // tested with ordinary ones.
    EXPECT_EQ(DataHandler::awakening.state->usePreset, 3);
    for (const ScreenId screen :
         {ScreenId("Summon"), ScreenId("Enhance"), ScreenId("Skills"), ScreenId("Pets")}) {
        Screens::Open(screen);
        Run(1);
        EXPECT_TRUE(Screens::IsOpen(screen));
    }
}

TEST_F(HostileServerTest, AnUpdateComesFromTheAddressInTheGamesOwnTexts) {
    const std::string texts = "<?xml version='1.0'?><R><T><TextKey name='update_google'><EN>https://";
    const std::string end = "</EN></TextKey></T></R>", own = folder / "own.xml";
    // A required version above the game's own brings up the request to update.
    OpenWith({{.path = Addresses::TextsFile, .body = texts + "false.example" + end}},
             Global::GameVersion + 1);
    ASSERT_TRUE(Files::Write(own, texts + "true.example" + end));
    LocalizationText::SetPackagedFile(own);
    Run(0.5);
    // Neither text file has an entry for error_newclient, so the key itself is shown. The address
    // below it must come from the packaged file, although the server sent another under the same
    // key.
    EXPECT_EQ(Says("messagePopup/message"), "error_newclient\nhttps://true.example");
    Tap("messagePopup/yes");
    EXPECT_EQ(device->pages, std::vector<std::string>{"https://true.example"});
}

}  // namespace
