#pragma once

#include <vector>

#include "data/records/pvp.h"
#include "data/records/ranking.h"
#include "store/loaded.h"

// The arena, in which players fight against each other.
namespace DataHandler {

struct ArenaState {
    Loaded<dPvp> rules;            // Its lists are moved to `rewards` and `tiers`.
    std::vector<dPvpRew> rewards;  // The weekly missions.
    std::vector<dPvpTier> tiers;   // The index is tier - 1.
    Loaded<cPvpPlay> state;
    Loaded<dRank> playerRank;
    std::vector<dRank> ranks;
    DateTime ranksStaleAt;  // From then on, opening the arena loads the ranking again.
};
extern ArenaState arena;

void LoadPvpTable(dPvp rules);
void SetPvpState(cPvpPlay state, dRank playerRank);

// Return the first row for an index outside the table.
const dPvpTier& GetPvpTier(int index);
const dPvpRew& GetPvpReward(int index);

void SetPvpState(cPvpPlay state);
void SetPvpPreset(int loadout);
void SetPvpMyRank(dRank playerRank);
void SetPvpRanks(std::vector<dRank> ranks);
const std::vector<dPvpTier>& GetPvpTiers();  // Not used by the game today.

// Returns the player's fighter with the sets of a loadout. This function and the next one are defined in
// store/derived/arena_fighter.cpp.
dPvpSpec GetArenaFighter(int loadout);
// Sets the cooldowns of a fighter's active skills. Even an opponent's depend on how far the player has
// awakened the same skills.
void FillSkillCooldowns(dPvpSpec& spec);

}  // namespace DataHandler
