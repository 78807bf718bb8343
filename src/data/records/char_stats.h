#pragma once

#include <vector>

#include "data/records/common_records.h"

// Not used.
struct dIntervals {
    dIntervals() = default;
    explicit dIntervals(bool isGold) {
        if (isGold) {
            buyingCnt = 100;
            buyingCntInc = 5;
        }
    }

    int interval = 0;
    int abilityValue = 0;
    int abilityValueInc = 1;
    int buyingCnt = 1;
    int buyingCntInc = 0;
    FIELDS(interval, abilityValue, abilityValueInc, buyingCnt, buyingCntInc)
};

enum class eGoldEnhanceType { Atk = 1, Hp = 2, Def = 3, Pierce = 4, CrtRate = 5, CrtDam = 6 };
enum class ePointEnhanceType { Atk = 1, Hp = 2, GoldRate = 3, ExpRate = 4, ChestRate = 5, Mov = 6, Spd = 7 };

// A stat of the hero that is leveled up with gold or with level points, and the player's level of it.
struct dCharStat {
    int id = 0;
    int sid = 0;  // Not used.
    eEffectType abilityType = eEffectType::None;
    int maxLv = 0;
    int abilityValue = 0;
    int abilityValueInc = 0;
    BigInt buyingCount;    // The price of the first level.
    int buyingCntInc = 0;  // The growth of the price with each level.
    int condType = 0;      // The id of the stat that unlocks this one, or 0 for none.
    int condValue = 0;     // The level that unlocks this stat.
    int level = 0;
    FIELDS(id, sid, abilityType, maxLv, abilityValue, abilityValueInc, (buyingCount, "buyingCnt"),
           buyingCntInc, condType, condValue, level)

    static std::vector<dCharStat> BuiltInStats();
    static std::vector<dCharStat> BuiltInLvPoints();
};
