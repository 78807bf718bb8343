#pragma once

#include <vector>

struct cArmor;
struct dSupply;

// The supply as it stands at this moment. Its record and levels are the player's: store/player.h.
namespace DataHandler {

int GetWaitingCrates();
int GetSecondsToNextCrate();          // 0 while no more can wait
const dSupply* GetNextSupplyLevel();  // null at the best
bool CanUpgradeSupply();
void FinishSupplyUpgradeIfDue();  // as the server does, without asking it

// Of each piece of an offer whether none suits the worn set better: an improvement comes before what is none,
// one for an empty place before one that takes another's, and else the strongest is best.
std::vector<bool> GetRecommended(const std::vector<cArmor>& offer);

}  // namespace DataHandler
