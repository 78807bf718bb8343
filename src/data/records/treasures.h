#pragma once

#include <vector>

#include "data/records/common_records.h"

// A treasure, and the player's state of it.
struct dTreasure {
    int id = 0;
    int rarity = 0;
    int maxLv = 0;
    eEffectType abilityType = eEffectType::None;
    int64_t abilityValue = 0;  // Not used, and neither is the next one: nLvAbilityInc has the values.
    int64_t abilityValueInc = 0;
    bool have = false;
    int count = 0;
    int level = 0;
    FIELDS(id, rarity, maxLv, abilityType, abilityValue, abilityValueInc, have, count, level)

    static std::vector<dTreasure> BuiltIn();
};

// The chance that leveling up a treasure succeeds. From level lv[i] on, it is props[i] millionths.
struct nProps {
    std::vector<int> lv;
    std::vector<int> props;
    FIELDS(lv, props)

    static nProps BuiltIn() { return {{1, 10, 20, 30, 40}, {900000, 700000, 500000, 300000, 100000}}; }
};

// The bonus of a treasure from level `lv` on, and its growth with each further level. Treasures that raise
// the attack speed give a fifth of this bonus, those that raise the movement speed a twentieth.
struct nLvAbilityInc {
    int lv = 0;
    int abilityValue = 0;
    int abilityValueInc = 0;
    FIELDS(lv, abilityValue, abilityValueInc)
};
