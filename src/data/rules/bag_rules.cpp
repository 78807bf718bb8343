/*
 * Calculates prices, limits and yields for weapons, armor and boxes from the records passed in,
 * and keeps no state. Armor rarities count from 1, so lists and bit masks use rarity - 1.
 */
#include "data/rules/bag_rules.h"

#include <algorithm>

#include "data/records/constants.h"
#include "data/records/currency.h"

int BagRules::EnhancePrice(const dGear& weapon, int level) {
    // With the coefficients 2 and 3 and a buyingCount of 10, level 4 makes `next` 5 and the price
    // 5 * (5 * 2 + 3) + 10 = 75. BigInt keeps the steps in between from overflowing an int.
    const BigInt next = BigInt(level) + 1;
    return (next * (next * weapon.buyingCoef2 + weapon.buyingCoef1) + weapon.buyingCount).ToInt();
}

bool BagRules::CanAwaken(const dGear& weapon) {
    return weapon.rarity >= Rarities::Highest;
}

bool BagRules::IsCombinedAtRandom(const dGear& weapon) {
    return weapon.rarity == Rarities::Highest - 1 && weapon.grade == Rarities::HighestGrade;
}

int BagRules::CopiesToCombine(const dGear& weapon, const dConst& rules) {
    if (CanAwaken(weapon)) return 0;
    return std::max(IsCombinedAtRandom(weapon) ? rules.gearComposeRandPrice : rules.gearComposePrice, 0);
}

int BagRules::UnlockedAbilitySlots(const dGear& weapon, int awakenLevel) {
    // An awakenLevel of 6 with a maxAwaken of 3 opens two slots.
    return std::clamp(std::min(awakenLevel, weapon.maxAwaken) - 1, 0, AbilitySlots);
}

int BagRules::BlueprintsFor(const cArmor& piece, const std::vector<int>& byRarity) {
    const bool listed = piece.rarity >= 1 && piece.rarity <= std::ssize(byRarity);
    return listed ? byRarity[piece.rarity - 1] : 0;
}

bool BagRules::IsDismantled(const cArmor& piece, const nSupplyDissolveRequest& request) {
    // Bit rarity - 1 selects a rarity: 5, binary 101, selects rarities 1 and 3. The range check
    // must come first, because a shift by a negative count is undefined.
    const bool selected =
        piece.rarity >= 1 && piece.rarity <= Rarities::Highest && (request.rarity >> (piece.rarity - 1) & 1);
    const auto contains = [&piece](const auto& set) { return std::ranges::count(set, piece.id) > 0; };
    return selected && !piece.isLock && std::ranges::none_of(request.armorPreset, contains);
}

bool BagRules::HasChoice(const dBox& box) {
    return box.boxType == 1;
}

std::vector<nGoods> BagRules::Contents(const dBox& box, int count, const BigInt& stageGold) {
    std::vector<nGoods> goods = nGoods::ParseReward(box.rewards);
    // The gold joins the list before the loop, so `count` multiplies it too: 3 clears in each of 2
    // boxes give 6 times stageGold.
    if (box.goldClears > 0)
        goods.emplace(goods.begin(), GoodsType::Currency, Currency::Gold, stageGold * box.goldClears);
    for (nGoods& item : goods) item.propertyCount = item.propertyCount * count;
    return goods;
}
