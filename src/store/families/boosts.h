#pragma once

#include <vector>

#include "data/records/ad_buffs.h"
#include "store/loaded.h"

// The boosts that the player gets for watching advertisements. `boost` is an index in BoostRules::Boosts.
namespace DataHandler {

struct BoostState {
    std::vector<dAdBuff> levels;  // The index is level - 1.
    Loaded<cAdBuffLevel> state;
};
extern BoostState boosts;

void LoadBoostTable(std::vector<dAdBuff> levels);
void SetBoostState(cAdBuffLevel answer);
const dAdBuff& GetBoostLevel(int level);
int GetMaxBoostLevel();

bool IsBoostRunning(int boost);
void StartBoost(int boost);  // Sets the remaining time to the full duration.
// Takes a second from the time of each running boost, and adds it to the boost's experience. If the player
// has bought the removal of advertisements, all boosts always run.
void AdvanceBoostsOneSecond();
bool CanLevelUpBoost(int boost);

}  // namespace DataHandler
