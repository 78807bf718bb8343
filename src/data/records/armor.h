#pragma once

#include <vector>

#include "data/records/effects.h"
#include "data/records/player.h"
#include "engine/base/fields.h"

// An extra ability of a piece of armor, or an ability of a robot.
struct dAbility {
    eEffectType abilityType = eEffectType::None;
    int abilityValue = 0;
    FIELDS(abilityType, abilityValue)
};

// A piece of armor that the player owns.
struct cArmor {
    int id = 0;
    int type = 0;  // The part of the body: GoodsType::ArmorCap to ArmorGlove.
    int rarity = 0;
    int grade = 0;
    int lv = 0;
    std::vector<dAbility> extras;
    bool isLock = false;
    FIELDS(id, type, rarity, grade, lv, extras, isLock)

    // These return made-up, random pieces. Not used by the game today.
    static cArmor BuiltIn();
    static cArmor BuiltIn(int rarity);
    static std::vector<cArmor> BuiltIn(int count, int type);
};

// The request to dismantle armor of some rarities.
struct nSupplyDissolveRequest {
    int rarity = 0;                              // A bit for each rarity to dismantle (fRangeRarity).
    Presets<6> armorPreset = EmptyPresets<6>();  // The pieces in these sets are kept.
    FIELDS(rarity, (armorPreset, "armorPreset#"))
};
