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
    // Purchases don't use these two: DataHandler::GetGoldPrice has the prices.
    BigInt buyingCount;
    int buyingCntInc = 0;
    // A stat for gold is unlocked when the stat with the id `condType` has the level `condValue`, or
    // always if `condType` is 0. A stat for level points is unlocked when the player has the level
    // `condValue`.
    int condType = 0;
    int condValue = 0;
    int level = 0;
    FIELDS(id, sid, abilityType, maxLv, abilityValue, abilityValueInc, (buyingCount, "buyingCnt"),
           buyingCntInc, condType, condValue, level)

    static std::vector<dCharStat> BuiltInStats();
    static std::vector<dCharStat> BuiltInLvPoints();
};
