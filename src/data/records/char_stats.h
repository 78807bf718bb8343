#pragma once

#include <vector>

#include "data/records/shapes.h"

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

// A stat of the hero that is raised with gold or with level points, with the player's level of it.
struct dCharStat {
    int id = 0;
    int sid = 0;
    eEffectType abilityType = eEffectType::None;
    int maxLv = 0;
    int abilityValue = 0;
    int abilityValueInc = 0;
    BigInt buyingCount;    // price of the first level
    int buyingCntInc = 0;  // price factor per level
    int condType = 0;      // the gold stat that must come first, 0 for none
    int condValue = 0;     // the level it must reach
    int level = 0;
    FIELDS(id, sid, abilityType, maxLv, abilityValue, abilityValueInc, (buyingCount, "buyingCnt"),
           buyingCntInc, condType, condValue, level)

    static std::vector<dCharStat> BuiltInStats();
    static std::vector<dCharStat> BuiltInLvPoints();
};
