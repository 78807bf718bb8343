/*
 * Derives the waiting crates and the state of an upgrade from stored times, so no timer has to
 * run. Crates follow from the time since lastSupplyTime. An upgrade runs while upgradeLv is above
 * supplyLv, until FinishIfDue raises supplyLv.
 */
#include "data/rules/supply_rules.h"

#include <algorithm>

#include "data/records/constants.h"

namespace {

int64_t SecondsPerCrate(const dConst& rules) {
    // At least a minute, because the callers divide by it.
    return int64_t{60} * std::max(rules.supplyChargeTime, 1);
}

int64_t Elapsed(const cSupplyData& supply, DateTime now) {
    // A clock that is behind the last supply counts as no time.
    return std::max<int64_t>((now - supply.lastSupplyTime).WholeSeconds(), 0);
}

}  // namespace

int SupplyRules::WaitingCrates(const cSupplyData& supply, const dConst& rules, DateTime now) {
    return int(std::min<int64_t>(Elapsed(supply, now) / SecondsPerCrate(rules), rules.supplyMaxCharge));
}

int SupplyRules::SecondsToNextCrate(const cSupplyData& supply, const dConst& rules, DateTime now) {
    if (WaitingCrates(supply, rules, now) >= rules.supplyMaxCharge) return 0;
    // With 600 seconds per crate and 1500 elapsed, two crates wait and the next is 600 - 300 = 300
    // seconds away.
    return int(SecondsPerCrate(rules) - Elapsed(supply, now) % SecondsPerCrate(rules));
}

const dSupply* SupplyRules::NextLevel(const cSupplyData& supply, const std::vector<dSupply>& levels) {
    const auto next = size_t(supply.supplyLv);  // The index of the next level, because levels count from 1.
    return next < levels.size() ? &levels[next] : nullptr;
}

bool SupplyRules::IsUpgrading(const cSupplyData& supply) {
    return supply.upgradeLv > supply.supplyLv;
}

int SupplyRules::FinishPrice(const cSupplyData& supply, const dConst& rules, DateTime now) {
    constexpr int64_t minute = TimeSpan::Minutes(1).ticks;
    // Adding a minute less one tick rounds up, so 61 seconds cost 2 minutes and an upgrade that is
    // due costs nothing.
    const int64_t minutes = (std::max<int64_t>((supply.upgradeTime - now).ticks, 0) + minute - 1) / minute;
    return (BigInt(minutes) * rules.supplyUpgradeDia).ToInt();
}

bool SupplyRules::FinishIfDue(cSupplyData& supply, DateTime now) {
    if (!IsUpgrading(supply) || now < supply.upgradeTime) return false;
    // This also ends IsUpgrading, so a second call returns false.
    supply.supplyLv = supply.upgradeLv;
    return true;
}
