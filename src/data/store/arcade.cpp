/*
 * Puts loaded arcade data into the shared state, where an absent value leaves the earlier one in
 * place.
 */
#include "data/store/arcade.h"

#include "data/store/load_rows.h"
#include "data/store/rows.h"

namespace DataHandler {

void LoadArcadeStep(std::vector<BigInt> hps) {
    KeepFilled(arcadeHps, hps);
}

void LoadArcadePlay(std::optional<cArcadePlay> play) {
    if (play) arcadePlay = std::move(play);
}

void LoadArcade(std::optional<dArcadeSys> sys) {
    if (sys) arcadeSys = std::move(sys);
}

void LoadArcadeRank(std::optional<dRankB> myRank, int total, Rows<dRankB> ranks) {
    if (myRank) {
        // A row without points shows the season's points from arcadePlay, so LoadArcadePlay has to
        // come first.
        if (myRank->playPoint == 0) myRank->playPoint = arcadePlay->seasonPoint;
        arcadeRank = std::move(myRank);
    }
    // The total changes only together with the list.
    if (ranks) {
        arcadeTotalRank = total;
        arcade.arcadeRanks = std::move(*ranks);
    }
}

const dRankB* GetArcadeRank(int index) {
    return RowAt(arcade.arcadeRanks, index);
}

}  // namespace DataHandler
