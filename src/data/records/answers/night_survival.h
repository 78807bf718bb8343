/*
 * Holds the answers about the potions of the night survival mode.
 */
#pragma once

#include <vector>

#include "data/records/currencies.h"
#include "data/records/night_survival.h"

struct HordeNightPotionReturn {
    std::optional<cHordeNight> playHordeNight;
    /* A single potion's record. HordeNightEquipReturn has a list under the same name, so the two
       answers can't be read as one type. */
    std::optional<cHordeNightEnhance> playHordeNightPotion;
    std::optional<cGoodsData> playCurrency;
    std::optional<cGoodsData> playCurrencyUsed;
    FIELDS(playHordeNight, playHordeNightPotion, playCurrency, playCurrencyUsed)
};

struct HordeNightEquipReturn {
    std::vector<cHordeNightEnhance> playHordeNightPotion;
    FIELDS(playHordeNightPotion)
};
