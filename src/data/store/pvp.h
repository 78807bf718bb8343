#pragma once

#include <vector>

#include "data/records/pvp.h"
#include "data/store/held.h"

// The arena against other players.
namespace DataHandler {

struct PvpState {
    Held<dPvp> pvpSys;  // without its two lists
    std::vector<dPvpRew> pvpRewards;
    std::vector<dPvpTier> pvpTiers;  // tier n is entry n - 1
    Held<cPvpPlay> pvpPlay;
    Held<dRank> pvpMyRank;
    std::vector<dRank> pvpRanks;
    DateTime PvpRankRefreshTime;  // from then on the ranking is fetched again
};
extern PvpState pvp;

inline auto& pvpSys = pvp.pvpSys;
inline auto& pvpPlay = pvp.pvpPlay;
inline auto& pvpMyRank = pvp.pvpMyRank;
inline auto& PvpRankRefreshTime = pvp.PvpRankRefreshTime;

void LoadPvp(dPvp data);
void LoadPvpPlay(cPvpPlay play, dRank rank);

const dPvpTier& GetPvpTier(int index);
void UpdatePvpPlay(cPvpPlay play);
void UpdatePvpPreset(int totalPreset);
void UpdatePvpMyRank(dRank rank);
void UpdatePvpRank(std::vector<dRank> ranks);
const std::vector<dPvpRew>& GetPvpRewards();
const std::vector<dPvpTier>& GetPvpTiers();
const std::vector<dRank>& GetPvpRanks();
const dPvpRew& GetPvpReward(int index);
const dRank* GetPvpRank(int rank);

// The player's fighter with a total preset. The live stat totals stay as they are.
dPvpSpec GetMyBestSpec(int totalPreset);
void CalcSkillCool(dPvpSpec& spec);

}  // namespace DataHandler
