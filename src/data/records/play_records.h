#pragma once

#include <vector>

#include "data/records/conditions.h"
#include "engine/base/fields.h"

// What the player has done since the guide's current mission has started. It is saved only on the device.
struct MissionRecord {
    int GachaWeaponCnt = 0;
    int GachaTreasureCnt = 0;
    int GachaSkillCnt = 0;
    int GachaPetCnt = 0;
    int EnhanceRobotCnt = 0;
    int MonsterKillCnt = 0;
    int SupplyUseCntNew = 0;
    bool OpenGoldEnhance = false;
    bool OpenPointEnhance = false;
    bool OpenTreasure = false;
    bool OpenTraining = false;  // Means the awakening, not training.
    bool OpenMakeup = false;
    bool OpenRobot = false;
    bool OpenMine = false;
    bool OpenSkillActive = false;
    bool OpenSkillPassive = false;
    bool OpenSupply = false;
    bool OpenWeapon = false;
    bool OpenArmor = false;
    bool OpenConsume = false;
    bool OpenGacha = false;
    bool OpenPet = false;
    bool OpenPetSearch = false;
    bool OpenBattle = false;
    bool OpenPvp = false;
    bool OpenArcade = false;
    bool OpenHordeNight = false;
    bool OpenTower = false;
    bool OpenShop = false;
    bool OpenShopGeneral = false;
    bool OpenShopArcade = false;
    bool OpenPass = false;
    bool OpenGuild = false;
    bool OpenBook = false;
    bool OpenQuestDaily = false;
    bool OpenQuestRepeat = false;
    bool OpenAttend = false;
    bool OpenInfo = false;
    bool OpenIcon = false;
    bool OpenTitle = false;
    bool OpenAdbuff = false;
    bool OpenCostume = false;
    FIELDS(GachaWeaponCnt, GachaTreasureCnt, (GachaSkillCnt, "GachaSKillCnt"), GachaPetCnt, EnhanceRobotCnt,
           MonsterKillCnt, SupplyUseCntNew, OpenGoldEnhance, OpenPointEnhance, OpenTreasure,
           (OpenTraining, "OpenTraning"), OpenMakeup, OpenRobot, OpenMine, OpenSkillActive, OpenSkillPassive,
           OpenSupply, OpenWeapon, OpenArmor, OpenConsume, OpenGacha, OpenPet, OpenPetSearch, OpenBattle,
           OpenPvp, OpenArcade, OpenHordeNight, OpenTower, OpenShop, OpenShopGeneral, OpenShopArcade,
           OpenPass, OpenGuild, OpenBook, OpenQuestDaily, OpenQuestRepeat, OpenAttend, OpenInfo, OpenIcon,
           OpenTitle, OpenAdbuff, OpenCostume)
};

// What the player has done since the first day.
struct cTotalRecord {
    int attendCnt = 0;
    int stageClearCnt = 0;
    int changeAbility = 0;  // Rolls for abilities of weapons and of the awakening.
    int monsterKill = 0;
    int gachaWeaponCnt = 0;
    int gachaWeaponAdCnt = 0;
    int gachaTreasureCnt = 0;
    int gachaSkillCnt = 0;
    int gachaSkillAdCnt = 0;
    int gachaPetCnt = 0;
    int gachaPetAdCnt = 0;
    int armorDecompCnt = 0;
    int composeWeaponCnt = 0;
    int enhanceGoldAtk = 0;
    int enhanceGoldDef = 0;
    int enhanceGoldHp = 0;
    int clearDailyQuest = 0;
    int playTime = 0;         // Minutes.
    int missionLv = 0;        // The number of the guide's current mission; 0 until the first one is claimed.
    int missionProgress = 0;  // The `step` of the current mission if its goal has been met, otherwise 0.
    int renameCnt = 0;
    bool prologueRead = false;
    std::vector<int> earnedTitles;  // Their goal was met once, so the player can collect them.
    MissionRecord missionRecord;
    FIELDS(attendCnt, stageClearCnt, changeAbility, monsterKill, gachaWeaponCnt, gachaWeaponAdCnt,
           gachaTreasureCnt, gachaSkillCnt, gachaSkillAdCnt, gachaPetCnt, gachaPetAdCnt, armorDecompCnt,
           composeWeaponCnt, enhanceGoldAtk, enhanceGoldDef, enhanceGoldHp, clearDailyQuest, playTime,
           missionLv, missionProgress, renameCnt, (prologueRead, "bReadPrologue"), earnedTitles,
           (missionRecord, "Localdatas", SaveOnly))

    static constexpr const char* PrefsKey = "cTotalRecord";
    static cTotalRecord BuiltIn() { return {}; }
    void CountForMission(eCondition cond, int count);
};

// What the player has done today.
struct cDailyRecord {
    int attendCnt = 0;
    int monsterKill = 0;
    int gachaWeaponCnt = 0;
    int gachaWeaponAdCnt = 0;
    int gachaTreasureCnt = 0;
    int gachaSkillCnt = 0;
    int gachaSkillAdCnt = 0;
    int gachaPetCnt = 0;
    int gachaPetAdCnt = 0;
    int armorDecompCnt = 0;
    int composeWeaponCnt = 0;
    int enhanceGoldAtk = 0;
    int enhanceGoldDef = 0;
    int enhanceGoldHp = 0;
    int clearDailyQuest = 0;
    int playTime = 0;           // Minutes.
    int guildFacilityRein = 0;  // Donations to the guild's facilities.
    int guildSosJoin = 0;
    int guildShopUse = 0;
    int guildChatUse = 0;
    FIELDS(attendCnt, monsterKill, gachaWeaponCnt, gachaWeaponAdCnt, gachaTreasureCnt, gachaSkillCnt,
           gachaSkillAdCnt, gachaPetCnt, gachaPetAdCnt, armorDecompCnt, composeWeaponCnt, enhanceGoldAtk,
           enhanceGoldDef, enhanceGoldHp, clearDailyQuest, playTime, guildFacilityRein, guildSosJoin,
           guildShopUse, guildChatUse)

    static constexpr const char* PrefsKey = "cDailyRecord";
    static cDailyRecord BuiltIn() { return {}; }
    void ResetRecord() { *this = {}; }
};

// No request uses this record. It has no fields that are sent.
struct nRecordRequest {
    int monsterKill = 0;
    int playTime = 0;
    FIELDS()
};
