/*
 * Keeps the player's supply record and the table of levels, and hands them to SupplyRules together
 * with the current time. The getters dereference PlaySupply, so SetSupplyState must have stored a
 * record before they are called.
 */
#include "store/families/supply.h"

#include "core/time_utils.h"
#include "data/rules/supply_rules.h"
#include "store/families/player.h"
#include "store/families/stages.h"

namespace DataHandler {

void LoadSupplyTable(std::vector<int> gradeRates, std::vector<dSupply> levels) {
    supply.gradeRates = std::move(gradeRates);
    supply.levels = std::move(levels);
}

void SetSupplyState(std::optional<cSupplyData> record) {
    if (!record || record->supplyLv == 0) return;  // Levels begin at 1, so 0 means an empty record.
    PlaySupply = std::move(record);
}

int GetWaitingCrates() {
    return SupplyRules::WaitingCrates(*PlaySupply, *Const, TimeUtils::Now());
}

int GetSecondsToNextCrate() {
    return SupplyRules::SecondsToNextCrate(*PlaySupply, *Const, TimeUtils::Now());
}

const dSupply* GetNextSupplyLevel() {
    return SupplyRules::NextLevel(*PlaySupply, supply.levels);
}

bool CanUpgradeSupply() {
    const dSupply* next = GetNextSupplyLevel();
    // The check for null must stay first, as the later conditions read the next level's price and
    // stage.
    return next && !SupplyRules::IsUpgrading(*PlaySupply) && PlaySupply->blueprint >= next->buyingCnt &&
           IsStageCleared(next->openStage);
}

void FinishSupplyUpgradeIfDue() {
    // Works on a copy, so the stored record is replaced, through SetSupplyState, only if an
    // upgrade was really due.
    cSupplyData finished = *PlaySupply;
    if (SupplyRules::FinishIfDue(finished, TimeUtils::Now())) SetSupplyState(finished);
}

}  // namespace DataHandler
