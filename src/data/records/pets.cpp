/*
 * Fills the built-in tables of pets, grades, awakening steps and expedition areas by formulas over
 * a loop index, and makes an expedition whose five slots are empty.
 */
#include "data/records/pets.h"

std::vector<dPet> dPet::BuiltIn() {
    std::vector<dPet> rows;
    // Four pets in a row share a rarity: ids 1 to 4 have 1, id 5 has 2.
    for (int i = 1; i <= 28; i++)
        rows.push_back({.id = i,
                        .rarity = (i - 1) / 4 + 1,
                        .maxAwaken = 15,
                        .equipEffect = eEffectType::AtkBuff,
                        .equipValue = 100000 * i,
                        .equipValueInc = 1000 * i,
                        .posEffect1 = eEffectType::HpBuff,
                        .posEffectValue1 = 10000 * i,
                        .posEffectValueInc1 = 1000 * i,
                        .posEffect2 = eEffectType::DefBase,
                        .posEffectValue2 = 100 * i,
                        .posEffectValueInc2 = 10 * i,
                        .level = 1,
                        .awaken = 1});
    return rows;
}

std::vector<dPetGrade> dPetGrade::BuiltIn() {
    std::vector<dPetGrade> rows;
    for (int r = 1; r <= 6; r++) rows.push_back({r, 100 * r, 10 * r, 20 * r, 1000 * r, 500 * r, 0});
    return rows;
}

std::vector<dPetAwaken> dPetAwaken::BuiltIn() {
    std::vector<dPetAwaken> rows;
    // Each rarity has 30 steps. The cost uses the index in the whole table: i = 31 is step 2 of
    // rarity 2 and costs 2 * 32 = 64.
    for (int i = 0; i < 180; i++) {
        int step = i % 30 + 1;
        rows.push_back({i / 30 + 1, step, 10 * step, step * (i + 1)});
    }
    return rows;
}

cPetSearch cPetSearch::LoadNewData() {
    return {.pets = {-1, -1, -1, -1, -1}};
}

std::vector<dPetSearch> dPetSearch::BuiltIn() {
    std::vector<dPetSearch> rows;
    for (int i = 0; i < 30; i++) {
        std::vector<int> types{1, 3, 7, -1, -1};
        if (i > 10) types = {1, 2, 6, -1, -1};
        // This must follow the test above, which also holds here: areas 12 to 21 keep its types,
        // 22 to 30 get these.
        if (i > 20) types = {4, 5, 8, -1, -1};
        rows.push_back({i + 1, 100 * i + 100, types, {}});
    }
    return rows;
}
