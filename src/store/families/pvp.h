#pragma once

#include <vector>

#include "data/records/pvp.h"
#include "data/records/ranking.h"
#include "store/loaded.h"

// The arena against other players.
namespace DataHandler {

struct PvpState {
    Loaded<dPvp> rules;  // without its two lists
    std::vector<dPvpRew> rewards;
    std::vector<dPvpTier> tiers;  // tier n is entry n - 1
    Loaded<cPvpPlay> play;
    Loaded<dRank> ownRank;
    std::vector<dRank> ranks;
    DateTime ranksStaleAt;  // from then on the ranking is fetched again
};
extern PvpState pvp;

void LoadPvp(dPvp data);
void LoadPvpPlay(cPvpPlay play, dRank rank);

const dPvpTier& GetPvpTier(int index);
void UpdatePvpPlay(cPvpPlay play);
void UpdatePvpPreset(int totalPreset);
void UpdatePvpMyRank(dRank rank);
void UpdatePvpRank(std::vector<dRank> ranks);
const std::vector<dPvpTier>& GetPvpTiers();
const dPvpRew& GetPvpReward(int index);

// The player's fighter with a total preset. The live stat totals stay as they are.
dPvpSpec GetArenaFighter(int totalPreset);
void FillSkillCooldowns(dPvpSpec& spec);

}  // namespace DataHandler
