#pragma once

#include <vector>

#include "data/records/common_records.h"

// A weapon, and the player's state of it.
struct dGear {
    int id = 0;
    int rarity = 0;
    int grade = 0;
    int maxAwaken = 0;
    int buyingCount = 0;  // These three give the price of a level-up (BagRules::EnhancePrice).
    int buyingCoef1 = 0;
    int buyingCoef2 = 0;
    int atkValue = 0;     // The bonus to all damage while it is equipped, in millionths.
    int atkValueInc = 0;  // What each level after the first adds to it.
    eEffectType setAbilityType = eEffectType::None;  // Shown with the weapon, but without effect.
    int setAbilityValue = 0;
    int setAbilityValueInc = 0;
    eEffectType abilityType1 = eEffectType::None;  // The bonuses for owning it.
    int64_t abilityValue1 = 0;
    int64_t abilityValueInc1 = 0;
    eEffectType abilityType2 = eEffectType::None;
    int64_t abilityValue2 = 0;
    int64_t abilityValueInc2 = 0;
    bool have = false;
    int count = 0;
    int awaken = 0;  // 1 before the first awakening.
    int level = 0;
    std::vector<int> extraEffects;  // Ids of extra abilities. An empty slot is -1.
    FIELDS(id, rarity, grade, maxAwaken, buyingCount, buyingCoef1, buyingCoef2, atkValue, atkValueInc,
           setAbilityType, setAbilityValue, setAbilityValueInc, abilityType1, abilityValue1, abilityValueInc1,
           abilityType2, abilityValue2, abilityValueInc2, have, count, awaken, level, extraEffects)

    static std::vector<dGear> BuiltIn();
};

// A step of the awakening of weapons.
struct dAwaken {
    int maxLv = 0;
    int buyingCnt1 = 0;  // The copies of the weapon that the step costs.
    int buyingCnt2 = 0;  // Not used, and neither are the fields below.
    int buyingCnt3 = 0;
    int AwakenStoneCnt = 0;
    int coolTimeDec = 0;
    FIELDS(maxLv, buyingCnt1, buyingCnt2, buyingCnt3, AwakenStoneCnt, coolTimeDec)

    static std::vector<dAwaken> BuiltIn();
};

// The chance that a roll brings an extra ability of a rarity.
struct dExtraRarity {
    int id = 0;
    int rarity = 0;
    int prop = 0;  // Millionths.
    FIELDS(id, rarity, prop)

    static std::vector<dExtraRarity> BuiltIn();
};

// An extra ability. It can be in the slots of weapons, armor and the awakening.
struct dExtraAbility {
    int id = 0;
    int rarity = 0;
    eEffectType abilityType = eEffectType::None;
    int abilityValue = 0;
    int abilityInc = 0;  // Not used.
    FIELDS(id, rarity, abilityType, abilityValue, abilityInc)

    static std::vector<dExtraAbility> BuiltIn();
};
