#pragma once

#include <vector>

#include "data/records/effects.h"
#include "engine/base/fields.h"
#include "engine/base/geometry.h"

// Outfits or weapon skins that give a bonus when all are owned.
struct dCostumeSet {
    int id = 0;
    eEffectType abilityType = eEffectType::None;
    int abilityValue = 0;
    std::vector<int> set;  // a negative entry is an empty place
    FIELDS(id, abilityType, abilityValue, set)

    static std::vector<dCostumeSet> BuiltInClothes();
    static std::vector<dCostumeSet> BuiltInWeapons();
};

// An outfit or a weapon skin, with whether the player owns it.
struct dCostume {
    int id = 0;
    std::string path;
    eEffectType abilityType1 = eEffectType::None;
    int abilityValue1 = 0;
    eEffectType abilityType2 = eEffectType::None;
    int abilityValue2 = 0;
    bool have = false;
    FIELDS(id, path, abilityType1, abilityValue1, abilityType2, abilityValue2, have)

    static std::vector<dCostume> BuiltInClothes();
    static std::vector<dCostume> BuiltInWeapons();
};

// The shapes below belong to colors, which nothing in the game uses yet.

struct dColor {
    int id = 0;
    std::vector<int> color;  // red, green, blue from 0 to 255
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
