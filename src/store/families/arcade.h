#pragma once

#include <vector>

#include "data/records/arcade.h"
#include "data/records/common_records.h"
#include "data/records/ranking.h"
#include "store/loaded.h"

// The arcade, with a new season every week.
namespace DataHandler {

struct ArcadeState {
    // The boss's health consists of steps, which the hero breaks one after the other. This is the health of
    // each step.
    std::vector<BigInt> bossHealths;
    Loaded<dArcadeSys> rules;
    Loaded<cArcadePlay> state;
    Loaded<dRankB> playerRank;
    int rankedCount = 1;  // The number of players in the ranking.
    std::vector<dRankB> ranks;
};
extern ArcadeState arcade;

void LoadArcadeStepTable(std::vector<BigInt> healths);
void SetArcadeState(std::optional<cArcadePlay> state);
void LoadArcadeTable(std::optional<dArcadeSys> rules);
void SetArcadeRanks(std::optional<dRankB> playerRank, int rankedCount, Rows<dRankB> ranks);

}  // namespace DataHandler
