/*
 * Enters server 2 as a new player, adds gold, saves to the server, and enters again to check that
 * the same user code, server and gold come back.
 */
#include <chrono>

#include "data/store/goods.h"
#include "data/store/player.h"
#include "data/store/saving.h"
#include "data/store/stages.h"
#include "tests/app/game_fixture.h"

namespace {

class Road : public GameFixture {};

TEST_F(Road, LeadsANewPlayerIntoTheGameAndBackAgain) {
    EnterNew(2);
    EXPECT_EQ(DataHandler::PlayData->server, 2);
    EXPECT_FALSE(DataHandler::PlayData->playerName.empty());
    EXPECT_FALSE(DataHandler::Areas.empty());
    const std::string code = DataHandler::PlayData->userCode;

    DataHandler::AddGold(eGoodsGetUse::Stage, 12345);
    // Read after the addition, so the check below doesn't depend on what a new player starts with.
    const BigInt gold = DataHandler::Goods->gold;
    SingleMgr::SaveDataToServer();
    Run(1);

    EnterAgain();
    EXPECT_EQ(DataHandler::PlayData->userCode, code);
    EXPECT_EQ(DataHandler::PlayData->server, 2);
    EXPECT_EQ(DataHandler::Goods->gold, gold);
}

}  // namespace
