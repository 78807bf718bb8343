#include "store/families/arcade.h"

#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

void LoadArcadeStep(std::vector<BigInt> healths) {
    KeepFilled(arcade.bossHealths, healths);
}

void LoadArcadePlay(std::optional<cArcadePlay> play) {
    if (play) arcade.play = std::move(play);
}

void LoadArcade(std::optional<dArcadeSys> sys) {
    if (sys) arcade.rules = std::move(sys);
}

void LoadArcadeRank(std::optional<dRankB> myRank, int total, Rows<dRankB> ranks) {
    if (myRank) {
        if (myRank->playPoint == 0) myRank->playPoint = arcade.play->seasonPoint;
        arcade.ownRank = std::move(myRank);
    }
    if (ranks) {
        arcade.rankedCount = total;
        arcade.ranks = std::move(*ranks);
    }
}

}  // namespace DataHandler
