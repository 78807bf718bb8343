/*
 * Rolls weighted random abilities and charges dice for them. RerollAbilities checks the slots,
 * then pays, then calls RollAbility for each chosen slot, so a refusal leaves the abilities
 * unchanged.
 */
#include "server/abilities.h"

#include <bit>

#include "data/records/currency.h"
#include "server/call.h"
#include "server/goods.h"
#include "server/odds.h"
#include "server/tables/master_tables.h"

const dExtraAbility& RollAbility(Call& call) {
    const nSystemData& tables = call.tables.Data();
    std::vector<int> odds;
    for (const dExtraRarity& row : *tables.sysExtraRarity) odds.push_back(row.prop);
    const int rarity = RollNumber(odds, call.random);
    std::vector<const dExtraAbility*> candidates;
    for (const dExtraAbility& ability : *tables.sysExtra)
        if (ability.rarity == rarity) candidates.push_back(&ability);
    // A rarity without abilities falls back to the table's first row, which must therefore exist.
    return candidates.empty() ? tables.sysExtra->front() : *call.random.Pick(candidates);
}

eErrorCode RerollAbilities(Call& call, std::span<int> abilities, int unlockedSlots, int slots,
                           int pricePerSlot) {
    // With 3 unlocked slots, `slots` may be 1 to 7. The value 5 rolls slots 0 and 2 and keeps slot
    // 1, so the price is twice pricePerSlot.
    if (slots <= 0 || slots >= 1 << unlockedSlots) return eErrorCode::NOT_MATCHED_COND;
    const int keptSlots = unlockedSlots - std::popcount(unsigned(slots));
    if (!Pay(call.player(), GoodsType::Currency, Currency::Dice, (1 + keptSlots) * pricePerSlot))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    for (size_t slot = 0; slot < abilities.size(); slot++)
        if (slots >> slot & 1) abilities[slot] = RollAbility(call).id;
    return eErrorCode::NONE;
}
