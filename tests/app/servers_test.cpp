#include "store/families/goods.h"
#include "store/families/player.h"
#include "tests/app/game_fixture.h"

using namespace DataHandler;
namespace fs = std::filesystem;

namespace {

// A player who has a hero in his own game and another one on a friend's server.
class TwoServersTest : public GameFixture {
protected:
    void SetUp() override {
        GameFixture::SetUp();
        StartFriendsServer();
    }
    void StartFriendsServer() {
        std::string error;
        const fs::path buildFolder = fs::read_symlink("/proc/self/exe").parent_path().parent_path();
        port = friendsServer.Start({.port = port,
                                    .contentFolder = options.game.contentFolder,
                                    .downloadsFolder = buildFolder / "content",
                                    .dataFolder = folder / "friends"},
                                   error);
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
    std::string EnterNewOnFriendsServer() {
        options.server = address;
        EnterNew();
        return PlayData->userCode;
    }

    GameServer friendsServer;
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
    EXPECT_GE(Goods->gold, 1'000'000);
    EXPECT_LT(Goods->gold, 2'000'000);
    EXPECT_EQ(EnterOn(address), friendsHero);
    EXPECT_GE(Goods->gold, 2'000'000);
}

// Earlier versions of the game kept the files of all servers in one folder.
TEST_F(TwoServersTest, AHeroContinuesFromTheFolderThatAllServersShared) {
    EnterNew();
    const std::string friendsHero = EnterNewOnFriendsServer();
    Run(1);
    friendsServer.Stop();
    AddGold(2'000'000);  // Only the device has this gold.
    client.Close();
    fs::remove_all(folder / "device/saves");
    for (const auto& entry : fs::directory_iterator(folder / "device"))
        if (entry.path().filename().string().starts_with("saves-")) {
            fs::rename(entry.path(), folder / "device/saves");
            break;
        }
    StartFriendsServer();
    // The title shows the terms again, as it does to a new player.
    EXPECT_EQ(EnterNewOnFriendsServer(), friendsHero);
    EXPECT_GE(Goods->gold, 2'000'000);
}

}  // namespace
