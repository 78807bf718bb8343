#pragma once

struct dSupply;

// The supply as it stands at this moment. Its record and levels are the player's: store/families/player.h.
namespace DataHandler {

int GetWaitingCrates();
int GetSecondsToNextCrate();          // 0 while no more can wait
const dSupply* GetNextSupplyLevel();  // null at the best
bool CanUpgradeSupply();
void FinishSupplyUpgradeIfDue();  // as the server does, without asking it

}  // namespace DataHandler
