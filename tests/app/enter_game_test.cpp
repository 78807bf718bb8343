/*
 * Enters the game as a new player, then checks what a restart keeps and what a head start grants.
 */
#include <chrono>

#include "session/save_service.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "tests/app/game_fixture.h"

namespace {

class EnterGameTest : public GameFixture {
protected:
    // Set when the fixture is constructed, so a test can tell its own errors from those logged
    // earlier.
    const int errorsBefore = Log::ErrorCount();
};

TEST_F(EnterGameTest, ANewPlayerEntersAndContinuesAfterARestart) {
    EnterNew(2);
    EXPECT_EQ(DataHandler::PlayData->server, 2);
    EXPECT_FALSE(DataHandler::PlayData->playerName.empty());
    EXPECT_FALSE(DataHandler::stages.areas.empty());
    const std::string code = DataHandler::PlayData->userCode;

    DataHandler::AddGold(12345);
    const BigInt gold = DataHandler::Goods->gold;
    SaveService::StartSave();
    // Gives the save time to finish before the game is entered again.
    Run(1);

    EnterAgain();
    EXPECT_EQ(DataHandler::PlayData->userCode, code);
    EXPECT_EQ(DataHandler::PlayData->server, 2);
    // Compares with the total read after AddGold, since the player may have held gold before the
    // 12345 were added.
    EXPECT_EQ(DataHandler::Goods->gold, gold);
}

TEST_F(EnterGameTest, ANewPlayerCanGetAHeadStart) {
    options.headStart = {.rich = true, .stage = 210, .goods = "Box, 1, 5"};
    EnterNew();
    EXPECT_EQ(DataHandler::PlayData->clearStage, 210);
    // `rich` grants the same number of boxes of each kind, and `goods` five more of the first kind.
    EXPECT_GT(DataHandler::GetBoxCount(1), DataHandler::GetBoxCount(2));
    EXPECT_GT(DataHandler::GetBoxCount(2), 0);
    EXPECT_EQ(Log::ErrorCount(), errorsBefore);
}

}  // namespace
