#include "store/families/supply.h"

#include <algorithm>

#include "core/time_utils.h"
#include "data/rules/supply_rules.h"
#include "store/families/armor.h"
#include "store/families/player.h"
#include "store/families/stages.h"

namespace DataHandler {

int GetWaitingCrates() {
    return SupplyRules::Waiting(*PlaySupply, *Const, TimeUtils::Now());
}

int GetSecondsToNextCrate() {
    return SupplyRules::SecondsToNext(*PlaySupply, *Const, TimeUtils::Now());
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
    if (SupplyRules::FinishIfDue(supply, TimeUtils::Now())) LoadPlaySupply(supply);
}

std::vector<bool> GetRecommended(const std::vector<cArmor>& offer) {
    const auto score = [](const cArmor& piece) {
        return std::tuple(!GetWornArmor(piece.type), piece.lv, piece.extras.size());
    };
    std::vector<bool> best;
    for (const cArmor& piece : offer)
        best.push_back(
            std::ranges::none_of(offer, [&](const cArmor& other) { return score(other) > score(piece); }));
    return best;
}

}  // namespace DataHandler
