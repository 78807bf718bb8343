#pragma once

#include <vector>

#include "data/records/supply.h"
#include "store/loaded.h"

// The supply, which brings a crate of armor every few minutes.
namespace DataHandler {

struct SupplyState {
    std::vector<int> gradeRates;
    std::vector<dSupply> levels;
    Loaded<cSupplyData> state;
};
extern SupplyState supply;

inline auto& PlaySupply = supply.state;

void LoadSupplyTable(std::vector<int> gradeRates, std::vector<dSupply> levels);
void SetSupplyState(std::optional<cSupplyData> record);

int GetWaitingCrates();               // Returns how many crates the player can collect now.
int GetSecondsToNextCrate();          // Returns 0 if there is no room for more crates.
const dSupply* GetNextSupplyLevel();  // Returns null at the highest level.
bool CanUpgradeSupply();
// Finishes an upgrade whose time is over, as the server does, too. No request is needed.
void FinishSupplyUpgradeIfDue();

}  // namespace DataHandler
