#pragma once

#include "engine/base/fields.h"

// Constants that the server sends. Rates are in millionths. Stages are ids: area x 100 + number.
struct dConst {
    inline static const BigInt RateMaxBi = 1000000;
    static constexpr int RateMax = 1000000;
    static constexpr float RateMaxFloat = 1000000;
    static constexpr int RateDivideInt = 10000;     // Converts a rate to percent.
    static constexpr int PresetSkillActiveLen = 4;  // The number of active skills in a set.

    int stageMax = 50;                    // The number of stages in an area.
    int stageTimeout = 50;                // The seconds to win a stage.
    int waveMonsterCount = 10;            // Monsters in a wave.
    int gradeMax = 4;                     // The highest grade of an item. Not used.
    int rarityMax = 7;                    // The highest rarity. Not used.
    int offlineTimeMax = 86400;           // The most seconds of an absence that are rewarded.
    int offlineTimeStage = 30;            // The seconds of absence for one reward.
    int offlineReward = 500000;           // The size of one such reward, as a rate of the stage's.
    int FirstAwaken = 4;                  // The awakening level that unlocks a skill's first awakened effect.
    int SecondAwaken = 9;                 // The awakening level that unlocks its second one.
    int DefaultCrtDam = 1000000;          // The critical damage without bonuses.
    int playerMaxLv = 500;                // The highest level of the player.
    int playerLvExp = 25;                 // Without effect: GetExpForNextLevel calculates the experience.
    int playerLvExpInc = 1005000;         // Without effect.
    int bookOpenStage = 105;              // Unlocks the Monster Book.
    int bookMaxLv = 5;                    // The highest level of a book.
    int bookInfoCnt = 4;                  // The number of notes about a monster in its book.
    int bookSaveTime = 5;                 // Minutes between saves of the kills that the Monster Book counts.
    int monEliteAtk = 1200000;            // The attack of elite monsters, as a rate of the stage's.
    int monEliteHp = 1200000;             // The health of elite monsters.
    int monBossAtk = 1400000;             // The attack of bosses.
    int monBossHp = 1400000;              // The health of bosses.
    int normalBoxRate = 10000;            // The chance that a stage drops a normal box.
    int gearBoxRate = 50000;              // The chance of a gear box.
    int petBoxRate = 50000;               // The chance of a pet box.
    int irisRate = 50000;                 // The chance of an iris box. Not used.
    int eventItemRate = 50000;            // The chance of an event's coins. Not used.
    int awakenChangeStonePrice = 10;      // Dice to reroll awakening abilities, and again per kept slot.
    int lvPointResetPrice = 1000;         // The price to reset the level points, in gems.
    int gearTreasureOpenStage = 1025;     // Unlocks treasures.
    int SkillOpenStage = 1025;            // The game introduces skills here, but never locks them.
    int makeupOpenStage = 1025;           // Unlocks masks.
    int gearConsumeOpenStage = 0;         // Without effect: consumables are never locked.
    int petOpenStage = 9950;              // The game introduces pets here, but never locks them.
    int gearComposePrice = 5;             // The copies that combining weapons takes.
    int gearComposeRandPrice = 3;         // The copies that combining them to a random weapon takes.
    int gearExtraChangeStonePrice = 500;  // Dice to reroll a weapon's abilities, and again per kept slot.
    int gearTreasureSellPrice = 1;        // The gems for selling a copy of a treasure.
    int armorMaxCnt = 30;                 // The number of pieces of armor that the player can own.
    int supplyChargeTime = 9;             // Minutes until the next supply crate.
    int supplyMaxCharge = 5;              // The number of crates that can wait.
    int supplyUpgradeAdsCnt = 5;          // Advertisements that can shorten an upgrade of the supply.
    int supplyUpgradeAdsTime = 15;        // The minutes by which each of them shortens it.
    int supplyUpgradeDia = 100;           // The gems for each remaining minute to finish an upgrade at once.
    int petSpiritComposePrice = 5;        // Without effect: pets can't be combined.
    int petExtraChangeStonePrice = 2;     // Dice to reroll a pet's abilities. Not used.
    int petSearchReward = 3;      // The gold and experience of an expedition, as a number of stage wins.
    int firstButtonGacha = 1;     // Draws of the first button on the summon screen.
    int secondButtonGacha = 10;   // Draws of the second button.
    int thirdButtonGacha = 30;    // Draws of the third button.
    int fourthButtonGacha = 300;  // Draws of the fourth button.
    int gachaWeaponPrice = 10;    // The price of a weapon, in gems.
    int gachaSkillPrice = 500;    // The price of a skill.
    int gachaPetPrice = 300;      // The price of a pet.
    int gachaTreasurePrice = 30;  // The price of a treasure.
    int gachaAdCnt = 1;           // Summons a day that advertisements give, for each kind of summon.
    int gachaAdMinCnt = 3;        // The items of the first such summon ever. Each later one brings one more.
    int gachaAdMaxCnt = 10;       // The maximum of items.
    int dungeonPetStageMax = 10;  // The highest level of the Pet Meadow. Not used.
    int colorComposeCount = 10;   // The colors that combining colors takes. Not used.
    int colorSlotMax = 6;         // Slots for colors. Not used.
    int colorSlotPrice = 100;     // The price of a slot for colors. Not used.
    int pvpOpenStage = 2050;      // Unlocks the arena.
    int guildOpenStage = 1050;    // Unlocks guilds.
    int guildMarkBg = 15;         // Backgrounds of guild marks.
    int guildMarkIcon = 15;       // Icons of guild marks.
    int arcadeOpenStage = 1050;   // Unlocks the arcade.
    int hordeNightOpenStage = 1050;     // Unlocks Horde Night.
    int chatOpenStage = 110;            // Unlocks the chat.
    int nameChangePrice = 5000;         // The price to change the name, in gems.
    int nameChangeFree = 1;             // The number of free changes.
    int nameMin = 2;                    // The minimum length of a name.
    int nameMax = 10;                   // The maximum length of a name.
    int playerRange = 7;                // The range of the hero's attacks, in units.
    int playerRecogRange = 1000;        // Without effect: the hero notices enemies at any distance.
    int HordeNightEnterCount = 2;       // Entries to Horde Night per day.
    int HordeNightDmgInc = 50000;       // The bonus to damage in Horde Night for each potion level.
    int HordeNightTime = 150;           // The duration of a run, in seconds.
    int hordeNightSelectCount = 1;      // How often cards can be redrawn in a run, without bonuses.
    int hordeNightEnhanceChance = 7;    // Steps to brew a potion.
    int HordeNightPotionEnhance = 300;  // The price of a step, in the coins of Horde Night.
    int HordeNightPotionReset = 300;    // The price to empty a potion.
    int HordeNightRewardPrice1 = 300;   // The gems for getting half of a night's coins once more.
    int HordeNightRewardPrice2 = 600;   // The gems for getting all of them once more.
    int hordeNightEndCell = 37;         // The first cell of the potion board that ends a potion's path.
    int EquipType = 1;                  // The potionType of the equipped potions.
    int SaveType = 0;                   // The potionType of the potions that are being brewed.
    int towerOpenStage = 340;           // Unlocks the tower.
    int towerTimeOut = 20;              // The seconds to win a floor of the tower.
    int guildSosMon = 30;               // The id of the monster that is the guild raid's boss.
    int iosPayloadReplace = 0;          // Not used.
    FIELDS(stageMax, stageTimeout, waveMonsterCount, gradeMax, rarityMax, offlineTimeMax, offlineTimeStage,
           offlineReward, FirstAwaken, SecondAwaken, DefaultCrtDam, playerMaxLv, playerLvExp, playerLvExpInc,
           bookOpenStage, bookMaxLv, bookInfoCnt, bookSaveTime, monEliteAtk, monEliteHp, monBossAtk,
           monBossHp, normalBoxRate, gearBoxRate, petBoxRate, (irisRate, "irisRte"), eventItemRate,
           awakenChangeStonePrice, lvPointResetPrice, gearTreasureOpenStage, SkillOpenStage, makeupOpenStage,
           gearConsumeOpenStage, petOpenStage, gearComposePrice, gearComposeRandPrice,
           gearExtraChangeStonePrice, gearTreasureSellPrice, armorMaxCnt, supplyChargeTime, supplyMaxCharge,
           supplyUpgradeAdsCnt, supplyUpgradeAdsTime, supplyUpgradeDia, petSpiritComposePrice,
           petExtraChangeStonePrice, petSearchReward, firstButtonGacha, secondButtonGacha, thirdButtonGacha,
           fourthButtonGacha, gachaWeaponPrice, gachaSkillPrice, gachaPetPrice, gachaTreasurePrice,
           gachaAdCnt, gachaAdMinCnt, gachaAdMaxCnt, dungeonPetStageMax, colorComposeCount, colorSlotMax,
           colorSlotPrice, pvpOpenStage, guildOpenStage, guildMarkBg, guildMarkIcon, arcadeOpenStage,
           hordeNightOpenStage, chatOpenStage, nameChangePrice, nameChangeFree, nameMin, nameMax, playerRange,
           playerRecogRange, HordeNightEnterCount, (HordeNightDmgInc, "HordeNightlDmgInc"), HordeNightTime,
           hordeNightSelectCount, hordeNightEnhanceChance, HordeNightPotionEnhance, HordeNightPotionReset,
           HordeNightRewardPrice1, HordeNightRewardPrice2, hordeNightEndCell, EquipType, SaveType,
           towerOpenStage, towerTimeOut, guildSosMon, iosPayloadReplace)

    static dConst BuiltIn() { return {}; }
};

// The versions of the client, and the maintenance of the server. This client reads the fields that begin with
// `aos`; those with `ios` and `one` are for other platforms.
struct dGame {
    int aosMin = 0;  // The lowest version that is accepted.
    int aosMax = 0;  // The latest released version. Later ones use the development server.
    int iosMin = 0;
    int iosMax = 0;
    int oneMin = 0;
    int oneMax = 0;
    bool iosCouponEnable = false;
    int aosCouponMax = 0;  // Not used.
    int iosCouponMax = 0;
    int oneCouponMax = 0;
    bool isUpdate = false;  // The server is in maintenance.
    DateTime updateStartAt;
    DateTime updateEndAt;
    std::string updateMsg;  // The text key of the announcement.
    int logLevel = 0;       // Not used.
    DateTime serverTime;
    bool isNotice = false;  // Announces the coming maintenance.
    FIELDS(aosMin, aosMax, iosMin, iosMax, oneMin, oneMax, iosCouponEnable, aosCouponMax, iosCouponMax,
           oneCouponMax, isUpdate, updateStartAt, updateEndAt, updateMsg, logLevel, serverTime, isNotice)
};
