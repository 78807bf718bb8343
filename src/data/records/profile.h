#pragma once

#include <vector>

#include "data/records/conditions.h"
#include "data/records/effects.h"
#include "engine/base/fields.h"

// How hard a title is to get.
enum class eDifficulty { Easy = 1, Normal = 2, Hard = 3, VeryHard = 4, Special = 5 };

// A title that players show, with whether the player owns it.
struct dTitle {
    int id = 0;
    bool have = false;
    eContent category = eContent::Battle;
    eDifficulty grade = eDifficulty::Easy;
    eCondition condType = eCondition::None;
    int condValue = 0;
    eEffectType abilityType = eEffectType::None;  // for owning it
    int abilityValue = 0;
    FIELDS(id, have, category, grade, condType, condValue, abilityType, abilityValue)

    static std::vector<dTitle> BuiltIn();
};

// A profile icon, with whether the player owns it.
struct dIcon {
    int id = 0;
    bool have = false;
    eCondition condType = eCondition::None;
    int condValue = 0;
    FIELDS(id, have, condType, condValue)

    static std::vector<dIcon> BuiltIn();
};
