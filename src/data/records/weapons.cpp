/*
 * Builds the tables for weapons, the steps of their awakening and the extra abilities. Most values
 * are computed from the position of the row, and rarities run from 1 to 7 in the weapons and both
 * tables of extra abilities.
 */
#include "data/records/weapons.h"

#include "engine/base/random.h"

// The bonus for owning a weapon is drawn at random, so two calls can return different tables.
std::vector<dGear> dGear::BuiltIn() {
    using enum eEffectType;
    static const std::vector<eEffectType> bonuses = {AtkBase, DefBase, HpBase};
    std::vector<dGear> rows;
    for (int i = 0; i < 28; i++) {
        // Each rarity has four grades. For i = 9, the rarity is 9 / 4 + 1 = 3 and the grade 9 % 4
        // + 1 = 2, so atkValue is 32000, or 3.2%.
        int rarity = i / 4 + 1, grade = i % 4 + 1;
        rows.push_back({.id = i + 1,
                        .rarity = rarity,
                        .grade = grade,
                        .maxAwaken = rarity == 7 ? 4 : 1,
                        .buyingCount = 20 * rarity,
                        .buyingCoef1 = 20,
                        .buyingCoef2 = 3,
                        .atkValue = 10000 * rarity + 1000 * grade,
                        .atkValueInc = 10000,
                        .abilityType1 = GameRandom().Pick(bonuses),
                        .abilityValue1 = rarity,
                        .abilityValueInc1 = rarity,
                        .extraEffects = {-1, -1, -1}});
    }
    return rows;
}

std::vector<dAwaken> dAwaken::BuiltIn() {
    std::vector<dAwaken> rows;
    // Row 0 costs nothing, and maxLv climbs from 150 to 300.
    for (int i = 0; i < 4; i++)
        rows.push_back({.maxLv = 150 + 50 * i,
                        .buyingCnt1 = i,
                        .buyingCnt2 = 2 * i,
                        .buyingCnt3 = i,
                        .AwakenStoneCnt = 1000 * i,
                        .coolTimeDec = 100000 * i});
    return rows;
}

std::vector<dExtraRarity> dExtraRarity::BuiltIn() {
    return {{1, 1, 600000}, {2, 2, 300000}, {3, 3, 72000}, {4, 4, 20000},
            {5, 5, 5000},   {6, 6, 3000},   {7, 7, 1000}};
}

std::vector<dExtraAbility> dExtraAbility::BuiltIn() {
    using enum eEffectType;
    std::vector<dExtraAbility> rows;
    // Five abilities for each rarity make 35 rows. SkillDamage of rarity 3 gets id 2 x 5 + 4 = 14
    // and the value 30000.
    for (int rarity = 1; rarity <= 7; rarity++)
        for (auto type : {GoldDropRate, ExpDropRate, ChestDropRate, SkillDamage, SkillCoolDec})
            rows.push_back({int(rows.size()) + 1, rarity, type, 10000 * rarity, 0});
    return rows;
}
