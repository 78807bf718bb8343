#pragma once

#include <array>
#include <vector>

#include "engine/base/fields.h"

// A level of the buffs that advertisements give.
struct dAdBuff {
    int lv = 0;
    int exp = 0;  // at which it starts
    int atkValue = 0;
    int goldValue = 0;
    int expValue = 0;
    FIELDS(lv, exp, atkValue, goldValue, expValue)

    static std::vector<dAdBuff> BuiltIn();
};

// The player's three advertisement buffs.
struct cAdBuffLevel {
    int atkLv = 0;
    int atkExp = 0;
    int goldLv = 0;
    int goldExp = 0;
    int expLv = 0;
    int expExp = 0;
    std::array<int, 3> adTimer{};  // running time of each
    FIELDS(atkLv, atkExp, goldLv, goldExp, expLv, expExp, adTimer)

    static constexpr const char* PrefsKey = "cAdBuffLevel";
    static cAdBuffLevel BuiltIn();
};

struct nAdBuffReturn {
    std::optional<cAdBuffLevel> playBuff;
    FIELDS(playBuff)
};
