/*
 * Runs a second game server beside the player's own and switches the client between them through
 * options.server. A hero, his gold, the account key, the installation id and the save folder must
 * differ from address to address, while the language, the volume and the shaking belong to the
 * device and hold everywhere. The address is read when the game is entered or started, so it has
 * to be set before that call.
 */
#include <set>

#include "assets/mixer.h"
#include "core/localization_text.h"
#include "engine/base/files.h"
#include "engine/base/save_store.h"
#include "platform/device.h"
#include "session/language.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "tests/app/game_fixture.h"

using namespace DataHandler;
namespace fs = std::filesystem;

namespace {

// A player who has a hero in his own game and another one on a friend's server.
class TwoServersTest : public GameFixture {
protected:
    // The fixture is set up first because StartFriendsServer reads its options and its folder.
    void SetUp() override {
        GameFixture::SetUp();
        StartFriendsServer();
    }
    void StartFriendsServer() {
        std::string error;
        // On Linux this link leads to the running test program. Two steps up from
        // build/tests/program give build, so the downloads are looked for in build/content.
        const fs::path buildFolder = fs::read_symlink("/proc/self/exe").parent_path().parent_path();
        port = friendsServer.Start({.port = port,
                                    .contentFolder = options.game.contentFolder,
                                    .downloadsFolder = buildFolder / "content",
                                    .dataFolder = folder / friendsFolder},
                                   error);
        // Zero counts as a failed start. The assertion leaves only this function, and address then
        // keeps its former value.
        ASSERT_NE(port, 0) << error;
        address = "http://127.0.0.1:" + std::to_string(port);
    }
    // Enters the game on the server with this address, or on the player's own if it is empty. Returns the
    // hero's code. Fails if a popup holds up the start.
    std::string EnterOn(const std::string& server) {
        options.server = server;
        EnterAgain();
        return PlayData->userCode;
    }
    // For the first visit to a server, where the player has no hero yet. EnterOn is for coming
    // back.
    std::string EnterNewOnFriendsServer() {
        options.server = address;
        EnterNew();
        return PlayData->userCode;
    }

    GameServer friendsServer;
    // A new name here gives the next server a data folder of its own, without the accounts of the
    // one before.
    std::string friendsFolder = "friends";
    int port = 0;
    std::string address;
};

TEST_F(TwoServersTest, EachServerKeepsItsOwnHeroWithoutAPopup) {
    EnterNew(2);
    const std::string ownHero = PlayData->userCode;
    AddGold(1'000'000);
    const std::string friendsHero = EnterNewOnFriendsServer();
    EXPECT_EQ(PlayData->server, 1) << "the choice of \"Server 2\" belongs to his own game";
    EXPECT_NE(friendsHero, ownHero);
    EXPECT_LT(Goods->gold, 1'000'000);
    AddGold(2'000'000);
    EXPECT_EQ(EnterOn(""), ownHero);
    // Ranges leave room for gold besides the gift. If the two heroes were mixed up, his own would
    // have two million or more, or the friend's less than two.
    EXPECT_GE(Goods->gold, 1'000'000);
    EXPECT_LT(Goods->gold, 2'000'000);
    EXPECT_EQ(EnterOn(address), friendsHero);
    EXPECT_GE(Goods->gold, 2'000'000);
}

TEST_F(TwoServersTest, TheDevicesSettingsHoldOnEveryServer) {
    const auto expect = [](const char* language, float music, bool shakes) {
        EXPECT_EQ(LocalizationText::GetLanguage(), language);
        EXPECT_FLOAT_EQ(Mixer::Level(Volume::Music), music);
        EXPECT_EQ(Preferences::IsOn(Switch::Shake), shakes);
    };
    EnterNew();
    Language::ApplyAndSave(eLanguage::Korean);
    Mixer::SetLevel(Volume::Music, 0.25f);
    Preferences::Set(Switch::Shake, false);
    EnterNewOnFriendsServer();
    expect("KO", 0.25f, false);
    // Only two of the three settings change here. The checks that follow show that changes made on
    // the friend's server travel back, and that the untouched volume isn't reset.
    Language::ApplyAndSave(eLanguage::Japanese);
    Preferences::Set(Switch::Shake, true);
    EnterOn("");
    expect("JA", 0.25f, true);
    EnterOn(address);
    expect("JA", 0.25f, true);
}

TEST_F(TwoServersTest, TheSettingsOfOlderGamesStay) {
    EnterNew();
    // The client is closed before its files are replaced, so that it can't write over them.
    client.Close();
    const fs::path device = folder / "device";
    fs::remove(device / "settings.save");
    SaveStore older(device / "saves");  // Older games kept them there.
    older.Save("language", int(eLanguage::Korean));
    older.Save("bgmvol", 0.25f);
    older.Save("shake", false);
    older.Flush();
    Files::Write(device / "saves-backup.tar.gz", "");
    // The second pass opens another address, which has a save folder of its own, so the settings
    // must still hold there after the first start has read them.
    for (const std::string& server : {std::string(), address}) {
        options.server = server;
        Open();
        EXPECT_EQ(LocalizationText::GetLanguage(), "KO");
        EXPECT_FLOAT_EQ(Mixer::Level(Volume::Music), 0.25f);
        EXPECT_FALSE(Preferences::IsOn(Switch::Shake));
    }
}

// With the same key the host of one server could play his guests' heroes on another.
TEST_F(TwoServersTest, NoServerLearnsTheKeyOrTheDeviceIdForAnother) {
    EnterNew();
    std::set<std::string> keys{client.Server().FindOnlyAccount()},
        devices{Service<Device>::Get().InstallationId()};
    for (const char* players : {"friends", "strangers"}) {
        friendsFolder = players;
        // Without this, Start would be asked for the port of the previous server again, and the
        // address would stay the same.
        port = 0;
        StartFriendsServer();
        EnterNewOnFriendsServer();
        keys.insert(friendsServer.FindOnlyAccount());
        devices.insert(Service<Device>::Get().InstallationId());
    }
    // A set drops duplicates, so one value from his own game and one from each of the two other
    // servers make three only if all differ.
    EXPECT_EQ(keys.size(), 3u);
    EXPECT_FALSE(keys.contains(""));
    EXPECT_EQ(devices.size(), 3u);
}

TEST_F(TwoServersTest, RefusesAddressesThatCouldGiveTheKeyToOthers) {
    for (const char* unsafe :
         {"http://play.example.com", "http://localhost.example.com", "http://localhost:1@play.example.com",
          "http://127.0.0.1@play.example.com", "https://play@example.com"}) {
        options.server = unsafe;
        std::string error;
        EXPECT_FALSE(client.Start(options, error)) << unsafe;
        EXPECT_TRUE(error.ends_with("and has no @")) << error;
    }
}

TEST_F(TwoServersTest, EveryAddressHasSaveFilesOfItsOwn) {
    // These pairs would meet in one folder if signs were simply replaced, such as ":8443" and
    // "-8443", or if case were ignored, such as "/bob" and "/Bob".
    const char* addresses[] = {
        "https://play.example.com",     "https://play.example.com:8443", "https://play.example.com-8443",
        "https://play-example.com",     "https://play_example.com",      "https://play.example.com/bob",
        "https://play.example.com/Bob", "https://play.example.com-bob",  "http://127.0.0.1:8123"};
    const auto start = [this](const char* server) {
        client.Close();
        options.server = server;
        std::string error;
        ASSERT_TRUE(client.Start(options, error)) << error;
    };
    // Everything is written before anything is read. If two addresses shared a folder, the later
    // one would have overwritten the earlier one's value.
    for (const char* server : addresses) {
        start(server);
        Saves().Save("written by", server);
    }
    for (const char* server : addresses) {
        start(server);
        EXPECT_EQ(Saves().Load("written by", ""), server);
    }
    // Players would lose their heroes if these names changed.
    for (const char* name : {"saves-play.example.com", "saves-play.example.com-8443", "saves-127.0.0.1-8123"})
        EXPECT_TRUE(fs::exists(folder / "device" / name)) << name;
}

}  // namespace
