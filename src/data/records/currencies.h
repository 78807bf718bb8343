#pragma once

#include "engine/base/fields.h"

// The player's currencies. There are two such records: what the player has, and what the player has ever
// spent.
struct cGoodsData {
    int diaPaid = 0;  // Bought gems.
    int diaFree = 0;  // Free gems.
    BigInt gold;
    BigInt goldUsed;          // The gold that was ever spent. Only the first of the two records has it.
    int point = 0;            // Level points.
    int gearReinStone = 0;    // Pays for the levels of weapons.
    int skillReinStone = 0;   // Pays for the levels of skills.
    int gearAwakenStone = 0;  // Not used, and neither is `skillAwakenStone`.
    int skillAwakenStone = 0;
    int changeStone = 0;  // Dice.
    int pudding = 0;      // Pays for the levels of pets.
    int condMight = 0;    // Might, which pays for masks.
    int bolt = 0;         // Pays for the experience of robots.
    int aWrench = 0;      // Wrenches, which raise the chance to get the next mask level.
    int gachaWeapon = 0;  // Tickets for summons.
    int gachaPet = 0;
    int gachaTreasure = 0;
    int gachaSkill = 0;
    int guildCoin = 0;
    int arcadeCoin = 0;
    int mileage = 0;    // Loyalty points. Purchases in the shop earn them, and some offers there cost them.
    DateTime lastTime;  // The time of the last local save.
    FIELDS(diaPaid, diaFree, gold, goldUsed, point, gearReinStone, skillReinStone, gearAwakenStone,
           skillAwakenStone, changeStone, pudding, condMight, bolt, aWrench, gachaWeapon, gachaPet,
           gachaTreasure, gachaSkill, guildCoin, arcadeCoin, mileage, lastTime)

    // Returns the count of a currency. Returns null for gold and Currency::Gems, which aren't a single int.
    int* Count(int currency);

    static constexpr const char* PrefsKey = "PlayGoods";
};
