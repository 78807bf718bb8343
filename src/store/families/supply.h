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

// Tells of each piece of an offer whether it is marked: one for an empty place comes first, then the highest
// level, then most abilities. Equal ones are marked together. What makes the hero strongest may be another.
std::vector<bool> GetRecommended(const std::vector<cArmor>& offer);

}  // namespace DataHandler
