/*
 * Builds six treasures that differ only in their id and the kind of their bonus.
 */
#include "data/records/treasures.h"

std::vector<dTreasure> dTreasure::BuiltIn() {
    using enum eEffectType;
    // Each id is the size before the row is added, plus one, so ids run from 1 to 6.
    std::vector<dTreasure> rows;
    // Two of the six raise health.
    for (auto type : {AtkBuff, HpBuff, HpBuff, GoldDropRate, ExpDropRate, ChestDropRate})
        rows.push_back({.id = int(rows.size()) + 1,
                        .maxLv = 50,
                        .abilityType = type,
                        .abilityValue = 10000,
                        .abilityValueInc = 10000});
    return rows;
}
