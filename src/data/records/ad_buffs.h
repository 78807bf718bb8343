#pragma once

#include <array>
#include <vector>

#include "engine/base/fields.h"

// A level of the boosts that the player gets for watching advertisements.
struct dAdBuff {
    int lv = 0;
    int exp = 0;       // The total experience that the level needs.
    int atkValue = 0;  // The bonuses, in millionths.
    int goldValue = 0;
    int expValue = 0;
    FIELDS(lv, exp, atkValue, goldValue, expValue)

    static std::vector<dAdBuff> BuiltIn();
};

// The player's three boosts. BoostRules::Boosts lists them in the order of adTimer.
struct cAdBuffLevel {
    int atkLv = 0;
    int atkExp = 0;
    int goldLv = 0;
    int goldExp = 0;
    int expLv = 0;
    int expExp = 0;
    std::array<int, 3> adTimer{};  // The remaining seconds of each boost; 0 or less: it is off.
    FIELDS(atkLv, atkExp, goldLv, goldExp, expLv, expExp, adTimer)

    static constexpr const char* PrefsKey = "cAdBuffLevel";
    static cAdBuffLevel BuiltIn();
};

// The answer to the level-up of a boost, and also its request, which has the new levels.
struct nAdBuffReturn {
    std::optional<cAdBuffLevel> playBuff;
    FIELDS(playBuff)
};
