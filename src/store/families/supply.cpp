#include "store/families/supply.h"

#include "core/time_utils.h"
#include "data/rules/supply_rules.h"
#include "store/families/player.h"
#include "store/families/stages.h"

namespace DataHandler {

int GetWaitingCrates() {
    return SupplyRules::WaitingCrates(*PlaySupply, *Const, TimeUtils::Now());
}

int GetSecondsToNextCrate() {
    return SupplyRules::SecondsToNextCrate(*PlaySupply, *Const, TimeUtils::Now());
}

const dSupply* GetNextSupplyLevel() {
    return SupplyRules::NextLevel(*PlaySupply, player.supplyLevels);
}

bool CanUpgradeSupply() {
    const dSupply* next = GetNextSupplyLevel();
    return next && !SupplyRules::IsUpgrading(*PlaySupply) && PlaySupply->blueprint >= next->buyingCnt &&
           IsStageCleared(next->openStage);
}

void FinishSupplyUpgradeIfDue() {
    cSupplyData supply = *PlaySupply;
    if (SupplyRules::FinishIfDue(supply, TimeUtils::Now())) SetSupplyState(supply);
}

}  // namespace DataHandler
