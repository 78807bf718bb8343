#pragma once

#include "engine/base/fields.h"

// The server's constants. Rates are millionths, stages are ids (area x 100 + number).
struct dConst {
    inline static const BigInt RateMaxBi = 1000000;
    static constexpr int RateMax = 1000000;
    static constexpr float RateMaxFloat = 1000000;
    static constexpr int RateDivideInt = 10000;
    static constexpr int PresetSkillActiveLen = 4;

    int stageMax = 50;                    // stages per area
    int stageTimeout = 50;                // time limit of a stage battle
    int waveMonsterCount = 10;            // monsters per wave
    int gradeMax = 4;                     // highest item grade
    int rarityMax = 7;                    // highest rarity
    int offlineTimeMax = 86400;           // longest rewarded absence, seconds
    int offlineTimeStage = 30;            // seconds per offline reward step
    int offlineReward = 500000;           // share of a stage's reward per offline step
    int FirstAwaken = 4;                  // skill awakening level of the first awakened effect
    int SecondAwaken = 9;                 // skill awakening level of the second awakened effect
    int DefaultCrtDam = 1000000;          // base critical damage
    int playerMaxLv = 500;                // highest player level
    int playerLvExp = 25;                 // experience needed at the first level
    int playerLvExpInc = 1005000;         // growth of the needed experience per level
    int bookOpenStage = 105;              // opens the monster book
    int bookMaxLv = 5;                    // highest book level
    int bookInfoCnt = 4;                  // book entries shown per monster
    int bookSaveTime = 5;                 // minutes between book uploads
    int monEliteAtk = 1200000;            // elite monster attack factor
    int monEliteHp = 1200000;             // elite monster health factor
    int monBossAtk = 1400000;             // boss attack factor
    int monBossHp = 1400000;              // boss health factor
    int normalBoxRate = 10000;            // stage drop chance of a normal box
    int gearBoxRate = 50000;              // stage drop chance of a gear box
    int petBoxRate = 50000;               // stage drop chance of a pet box
    int irisRate = 50000;                 // drop chance of the iris box
    int eventItemRate = 50000;            // drop chance of an event item
    int awakenChangeStonePrice = 10;      // change-stone price base of an awakening reroll
    int lvPointResetPrice = 1000;         // price of a level-point reset
    int gearTreasureOpenStage = 1025;     // opens treasures
    int SkillOpenStage = 1025;            // opens skills
    int makeupOpenStage = 1025;           // opens makeup
    int gearConsumeOpenStage = 0;         // opens consumables
    int petOpenStage = 9950;              // opens pets
    int gearComposePrice = 5;             // weapons used per composition
    int gearComposeRandPrice = 3;         // weapons used per random composition
    int gearExtraChangeStonePrice = 500;  // change stones per weapon extra-effect change
    int gearTreasureSellPrice = 1;        // treasure sell price
    int armorMaxCnt = 30;                 // armor holding limit
    int supplyChargeTime = 9;             // minutes per supply charge
    int supplyMaxCharge = 5;              // most stored supply charges
    int supplyUpgradeAdsCnt = 5;          // advertisement uses offered for a supply upgrade
    int supplyUpgradeAdsTime = 15;        // supply upgrade time cut by one advertisement
    int supplyUpgradeDia = 100;           // gems to finish a supply upgrade now
    int petSpiritComposePrice = 5;        // pet spirits per composition
    int petExtraChangeStonePrice = 2;     // change stones per pet extra change
    int petSearchReward = 3;              // pet search reward setting
    int firstButtonGacha = 1;             // summon count of the first summon button
    int secondButtonGacha = 10;           // summon count of the second button
    int thirdButtonGacha = 30;            // summon count of the third button
    int fourthButtonGacha = 300;          // summon count of the fourth button
    int gachaWeaponPrice = 10;            // weapon summon price per summon
    int gachaSkillPrice = 500;            // skill summon price per summon
    int gachaPetPrice = 300;              // pet summon price per summon
    int gachaTreasurePrice = 30;          // treasure summon price per summon
    int gachaAdCnt = 1;                   // advertisement summon setting (count)
    int gachaAdMinCnt = 3;                // advertisement summon setting (least)
    int gachaAdMaxCnt = 10;               // advertisement summon setting (most)
    int dungeonPetStageMax = 10;          // pet dungeon stage limit
    int colorComposeCount = 10;           // colors per color composition
    int colorSlotMax = 6;                 // color slots
    int colorSlotPrice = 100;             // color slot price
    int pvpOpenStage = 2050;              // opens player-versus-player
    int guildOpenStage = 1050;            // opens guilds
    int guildMarkBg = 15;                 // guild mark backgrounds
    int guildMarkIcon = 15;               // guild mark icons
    int arcadeOpenStage = 1050;           // opens the arcade
    int hordeNightOpenStage = 1050;       // opens night survival
    int chatOpenStage = 110;              // opens chat
    int nameChangePrice = 5000;           // price of a name change
    int nameChangeFree = 1;               // free name changes
    int nameMin = 2;                      // shortest name
    int nameMax = 10;                     // longest name
    int playerRange = 7;                  // player attack range in player-versus-player
    int playerRecogRange = 1000;          // player recognition range
    int HordeNightEnterCount = 2;         // night-survival entries per day
    int HordeNightDmgInc = 50000;         // night-survival damage increase per step
    int HordeNightTime = 150;             // night-survival battle time
    int hordeNightSelectCount = 1;        // night-survival selections per level
    int hordeNightEnhanceChance = 7;      // night-survival potion enhance chances
    int HordeNightPotionEnhance = 300;    // potion enhance price
    int HordeNightPotionReset = 300;      // potion reset price
    int HordeNightRewardPrice1 = 300;     // price of the first report reward
    int HordeNightRewardPrice2 = 600;     // price of the second report reward
    int hordeNightEndCell = 37;           // last cell of the potion board
    int EquipType = 1;                    // potion equip kind
    int SaveType = 0;                     // potion save kind
    int towerOpenStage = 340;             // opens the tower
    int towerTimeOut = 20;                // tower battle time limit
    int guildSosMon = 30;                 // monster id of a guild raid
    int iosPayloadReplace = 0;            // for another platform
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

// Which client versions the server accepts, and whether it rests or will rest soon.
struct dGame {
    int aosMin = 0;  // lowest accepted build
    int aosMax = 0;  // highest live build
    int iosMin = 0;
    int iosMax = 0;
    int oneMin = 0;
    int oneMax = 0;
    bool iosCouponEnable = false;
    int aosCouponMax = 0;  // 0 or more opens the coupon entry
    int iosCouponMax = 0;
    int oneCouponMax = 0;
    bool isUpdate = false;  // maintenance is on
    DateTime updateStartAt;
    DateTime updateEndAt;
    std::string updateMsg;  // localization key of the announcement
    int logLevel = 0;
    DateTime serverTime;
    bool isNotice = false;  // announce the coming maintenance
    FIELDS(aosMin, aosMax, iosMin, iosMax, oneMin, oneMax, iosCouponEnable, aosCouponMax, iosCouponMax,
           oneCouponMax, isUpdate, updateStartAt, updateEndAt, updateMsg, logLevel, serverTime, isNotice)
};
