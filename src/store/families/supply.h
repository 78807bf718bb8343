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

// Tells for each piece of an offer whether it is one of the best for the worn set: improvements come first,
// among them those for an empty place, and then the strongest.
std::vector<bool> GetRecommended(const std::vector<cArmor>& offer);

}  // namespace DataHandler
