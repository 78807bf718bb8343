#pragma once

#include <vector>

#include "data/records/conditions.h"
#include "data/records/effects.h"
#include "engine/base/fields.h"

// How hard it is to get a title.
enum class eDifficulty { Easy = 1, Normal = 2, Hard = 3, VeryHard = 4, Special = 5 };

// A title that players show beside their name.
struct dTitle {
    int id = 0;
    bool have = false;
    eContent category = eContent::Battle;
    eDifficulty grade = eDifficulty::Easy;
    eCondition condType = eCondition::None;
    int condValue = 0;
    eEffectType abilityType = eEffectType::None;  // The bonus for owning it.
    int abilityValue = 0;
    FIELDS(id, have, category, grade, condType, condValue, abilityType, abilityValue)

    static std::vector<dTitle> BuiltIn();
};

// An icon that players show in their profile.
struct dIcon {
    int id = 0;
    bool have = false;
    eCondition condType = eCondition::None;
    int condValue = 0;
    FIELDS(id, have, condType, condValue)

    static std::vector<dIcon> BuiltIn();
};
