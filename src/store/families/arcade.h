#pragma once

#include <vector>

#include "data/records/arcade.h"
#include "data/records/ranking.h"
#include "data/records/shapes.h"
#include "store/loaded.h"

// The weekly arcade.
namespace DataHandler {

struct ArcadeState {
    std::vector<BigInt> bossHealths;  // the boss's health by step
    Loaded<dArcadeSys> rules;
    Loaded<cArcadePlay> play;
    Loaded<dRankB> ownRank;  // the player's own row
    int rankedCount = 1;
    std::vector<dRankB> ranks;
};
extern ArcadeState arcade;

void LoadArcadeStep(std::vector<BigInt> healths);
void LoadArcadePlay(std::optional<cArcadePlay> play);
void LoadArcade(std::optional<dArcadeSys> sys);
void LoadArcadeRank(std::optional<dRankB> myRank, int total, Rows<dRankB> ranks);

}  // namespace DataHandler
