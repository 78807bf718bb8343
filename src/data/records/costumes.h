#pragma once

#include <vector>

#include "data/records/effects.h"
#include "engine/base/fields.h"
#include "engine/base/geometry.h"

// A set of outfits or weapon skins, with a bonus if the player owns all of them.
struct dCostumeSet {
    int id = 0;
    eEffectType abilityType = eEffectType::None;
    int abilityValue = 0;
    std::vector<int> set;  // Ids. Negative ones are ignored.
    FIELDS(id, abilityType, abilityValue, set)

    static std::vector<dCostumeSet> BuiltInClothes();
    static std::vector<dCostumeSet> BuiltInWeapons();
};

// An outfit or a weapon skin.
struct dCostume {
    int id = 0;
    std::string path;  // Not used.
    eEffectType abilityType1 = eEffectType::None;
    int abilityValue1 = 0;
    eEffectType abilityType2 = eEffectType::None;
    int abilityValue2 = 0;
    bool have = false;
    FIELDS(id, path, abilityType1, abilityValue1, abilityType2, abilityValue2, have)

    static std::vector<dCostume> BuiltInClothes();
    static std::vector<dCostume> BuiltInWeapons();
};

// The records below are for colors, which the game doesn't use yet.

struct dColor {
    int id = 0;
    std::vector<int> color;  // Red, green and blue from 0 to 255.
    FIELDS(id, color)

    Color RealColor() const;
    static std::vector<dColor> BuiltIn();
};

struct nColorSet {
    int hairColor = 0;
    int topColor = 0;
    int eyeColor = 0;
    FIELDS(hairColor, topColor, eyeColor)
};
