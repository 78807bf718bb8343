#pragma once

struct dSupply;

// The supply, which brings a crate of armor every few minutes. Its record and its table are in PlayerState
// (store/families/player.h).
namespace DataHandler {

int GetWaitingCrates();               // Returns how many crates the player can collect now.
int GetSecondsToNextCrate();          // Returns 0 if there is no room for more crates.
const dSupply* GetNextSupplyLevel();  // Returns null at the highest level.
bool CanUpgradeSupply();
// Finishes an upgrade whose time is over, as the server does, too. No request is needed.
void FinishSupplyUpgradeIfDue();

}  // namespace DataHandler
