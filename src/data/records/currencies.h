#pragma once

#include "engine/base/fields.h"

// The player's currencies: one record for what is held, a second for what was spent.
struct cGoodsData {
    int diaPaid = 0;  // gems bought
    int diaFree = 0;  // gems given
    BigInt gold;
    BigInt goldUsed;
    int point = 0;  // level points
    int gearReinStone = 0;
    int skillReinStone = 0;
    int gearAwakenStone = 0;
    int skillAwakenStone = 0;
    int changeStone = 0;
    int pudding = 0;
    int condMight = 0;
    int bolt = 0;
    int aWrench = 0;
    int gachaWeapon = 0;  // summon tokens
    int gachaPet = 0;
    int gachaTreasure = 0;
    int gachaSkill = 0;
    int guildCoin = 0;
    int arcadeCoin = 0;
    int mileage = 0;
    DateTime lastTime;  // of the last local save
    FIELDS(diaPaid, diaFree, gold, goldUsed, point, gearReinStone, skillReinStone, gearAwakenStone,
           skillAwakenStone, changeStone, pudding, condMight, bolt, aWrench, gachaWeapon, gachaPet,
           gachaTreasure, gachaSkill, guildCoin, arcadeCoin, mileage, lastTime)

    // The count of a currency; null for gold and for gems as a whole, which are no single count.
    int* Count(int currency);

    static constexpr const char* PrefsKey = "PlayGoods";
};
