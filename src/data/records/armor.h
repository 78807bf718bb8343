#pragma once

#include <vector>

#include "data/records/effects.h"
#include "data/records/player.h"
#include "engine/base/fields.h"

// One ability of an armor piece.
struct dAbility {
    eEffectType abilityType = eEffectType::None;
    int abilityValue = 0;
    FIELDS(abilityType, abilityValue)
};

// An owned piece of armor.
struct cArmor {
    int id = 0;
    int type = 0;  // the part: GoodsType::ArmorCap to ArmorGlove
    int rarity = 0;
    int grade = 0;
    int lv = 0;
    std::vector<dAbility> extras;
    bool isLock = false;
    FIELDS(id, type, rarity, grade, lv, extras, isLock)

    // Pieces drawn by chance.
    static cArmor BuiltIn();
    static cArmor BuiltIn(int rarity);
    static std::vector<cArmor> BuiltIn(int count, int type);
};

struct nSupplyDissolveRequest {
    int rarity = 0;  // fRangeRarity
    Presets<6> armorPreset = EmptyPresets<6>();
    FIELDS(rarity, (armorPreset, "armorPreset#"))
};
