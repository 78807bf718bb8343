/*
 * Stores the arcade's tables, state and ranking, and keeps the earlier value where an optional
 * argument is empty.
 */
#include "store/families/arcade.h"

#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

void LoadArcadeStepTable(std::vector<BigInt> healths) {
    ReplaceUnlessEmpty(arcade.bossHealths, healths);
}

void SetArcadeState(std::optional<cArcadePlay> state) {
    if (state) arcade.state = std::move(state);
}

void LoadArcadeTable(std::optional<dArcadeSys> rules) {
    if (rules) arcade.rules = std::move(rules);
}

// A player rank without points reads the arcade's state, so that has to be loaded before.
void SetArcadeRanks(std::optional<dRankB> playerRank, int rankedCount, Rows<dRankB> ranks) {
    if (playerRank) {
        // The ranking may not have the player's points yet.
        if (playerRank->playPoint == 0) playerRank->playPoint = arcade.state->seasonPoint;
        arcade.playerRank = std::move(playerRank);
    }
    // The count is stored only along with its list.
    if (ranks) {
        arcade.rankedCount = rankedCount;
        arcade.ranks = std::move(*ranks);
    }
}

}  // namespace DataHandler
