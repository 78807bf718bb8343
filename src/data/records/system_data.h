/*
 * Gathers the record types of the master tables into one aggregate, nSystemData. A member is
 * either a table of rows or, where there is just one record, a std::optional. The FIELDS list
 * names the members for the field table, which is declared extern at the end, so that including
 * this header doesn't instantiate it. Changes to a record type here reach several tables at once
 * where they share it.
 */
#pragma once

#include "data/records/ad_buffs.h"
#include "data/records/attendance.h"
#include "data/records/awakening.h"
#include "data/records/books.h"
#include "data/records/boxes.h"
#include "data/records/char_stats.h"
#include "data/records/common_records.h"
#include "data/records/constants.h"
#include "data/records/costumes.h"
#include "data/records/dungeons.h"
#include "data/records/events.h"
#include "data/records/gacha.h"
#include "data/records/guild.h"
#include "data/records/makeup.h"
#include "data/records/night_survival.h"
#include "data/records/notices.h"
#include "data/records/passes.h"
#include "data/records/pets.h"
#include "data/records/profile.h"
#include "data/records/pvp.h"
#include "data/records/quests.h"
#include "data/records/robots.h"
#include "data/records/shop.h"
#include "data/records/skills.h"
#include "data/records/stages.h"
#include "data/records/supply.h"
#include "data/records/tower.h"
#include "data/records/treasures.h"
#include "data/records/weapons.h"

// All master tables, as the server sends them at the start of the game. The store usually keeps its rows for
// tables that are missing.
struct nSystemData {
    // An empty optional differs from a record whose fields are all zero, so check that it has a
    // value before reading it.
    std::optional<dConst> constData;
    Rows<dBox> sysBox;
    // The order of the rows matters more than their ids, because a stage is found by its index.
    // Inserting or dropping a row in the middle shifts all stages after it.
    Rows<dArea> sysArea;
    Rows<dMonster> sysMonster;
    Rows<dBg> sysBackground;
    // The row type is shared with sysGearEnhance and sysCharSkillEnhance, so a change to
    // dTotalLvValue affects all three.
    Rows<dTotalLvValue> sysBookEnhance;
    Rows<dBookCount> sysBookCount;
    Rows<dBook> sysBook;
    Rows<dBookSet> sysBookSet;
    Rows<dExtraRarity> sysExtraRarity;
    // The slots in dGear::extraEffects refer to these rows by id, so renumbering them changes what
    // a filled slot means.
    Rows<dExtraAbility> sysExtra;
    Rows<dCharStat> sysCharEnhanceGold;
    Rows<dCharStat> sysCharEnhancePoint;
    // dGear mixes the data of a weapon with the player's state of it, such as have, count and
    // level. dTreasure below does the same.
    Rows<dGear> sysGearWeapon;
    // These are the steps for weapons. The similarly named sysAwaken below has another row type,
    // dAwakenReward.
    Rows<dAwaken> sysGearAwaken;
    Rows<dTotalLvValue> sysGearEnhance;
    // This table and the next five hold bare integers without an id, so only the position of a
    // number tells what it belongs to.
    Rows<int> sysArmorBluePrint;
    Rows<int> sysArmorBaseValue;
    Rows<int> sysArmorCoefficientAtk;
    Rows<int> sysArmorCoefficientDef;
    Rows<int> sysArmorCoefficientHp;
    Rows<int> sysSupplyRateGrade;
    // dSupply has no field for its level, so the order of the rows has to give it.
    Rows<dSupply> sysSupply;
    Rows<dTreasure> sysGearTreasure;
    // One record is enough, as nProps keeps all steps in two parallel lists. With the built-in
    // lists, level 25 lies between lv[2] = 20 and lv[3] = 30, so the chance is props[2], 500000
    // millionths or 50%.
    std::optional<nProps> sysGearTreasureEnhance;
    // A row applies until the lv of the next one. If a row had lv 10, abilityValue 500 and
    // abilityValueInc 20, level 13 would give 500 + 3 x 20 = 560.
    Rows<nLvAbilityInc> sysGearTreasureAbilityInc;
    Rows<PassiveEffect> sysCharSkillPassiveEffect;
    Rows<dSkillPassive> sysCharSkillPassive;
    Rows<dSkillActive> sysCharSkillActive;
    Rows<dSkillAwaken> sysCharSkillAwaken;
    Rows<dTotalLvValue> sysCharSkillEnhance;
    std::optional<dDungeonInfo> sysDgGold;
    std::optional<dDungeonInfo> sysDgReinStone;
    std::optional<dDungeonInfo> sysDgPet;
    std::optional<dDungeonInfo> sysDgAwakenStone;
    std::optional<dDungeonInfo> sysDgAwaken;
    std::optional<dDungeonInfo> sysDgRelic;
    Rows<dHordeNightArea> sysHordeNightArea;
    Rows<dHordeNightLevels> sysHordeNightLevels;
    Rows<HordeNightRew> sysHordeNightReward;
    Rows<HordeNightSelection> sysHordeNightSelection;
    Rows<dHordeNightEnhance> sysHordeNightPotion;
    Rows<dAwakenReward> sysAwaken;
    // Unlike the six dungeons above, which have one dDungeonInfo each, this one has a table of
    // them.
    Rows<dDungeonInfo> sysDgRobot;
    Rows<dSysRobot> sysRobot;
    Rows<dSysMine> sysMine;
    Rows<dPet> sysPet;
    Rows<dPetAwaken> sysPetAwakens;
    Rows<dPetGrade> sysPetGrade;
    Rows<dPetSearch> sysPetSearch;
    Rows<dMakeup> sysMakeup;
    Rows<dMakeupEnhance> sysMakeupEnhance;
    Rows<dCostume> sysCostumeOutfit;
    Rows<dCostume> sysCostumeWeapon;
    Rows<dCostumeSet> sysCostumeOutfitSet;
    Rows<dCostumeSet> sysCostumeWeaponSet;
    Rows<dGachaLevel> sysGachaWeaponCount;
    Rows<int> sysGachaWeaponGrade;
    Rows<dGachaLevel> sysGachaArmorCount;  // Not used, and neither are the next three.
    Rows<int> sysGachaArmorGrade;
    Rows<dGachaLevel> sysGachaAccCount;
    Rows<int> sysGachaAccGrade;
    Rows<dGachaLevel> sysGachaSkillCount;
    Rows<int> sysGachaSkillGrade;
    Rows<dGachaLevel> sysGachaPetCount;
    Rows<int> sysGachaPetGrade;
    Rows<dShop> sysShop;
    Rows<dPass> sysPass;
    Rows<dAdBuff> sysBuff;
    Rows<dAttend> sysAttend;
    std::optional<dPvp> sysPvp;
    std::optional<dGuildSys> sysGuild;
    Rows<dGuildLv> sysGuildLv;
    Rows<dGuildFacilityLv> sysGuildFacilityGunLv;
    Rows<dGuildFacilityLv> sysGuildFacilityAidLv;
    Rows<dGuildFacilityLv> sysGuildFacilityFoodLv;
    Rows<dGuildFacilityLv> sysGuildFacilityCashLv;
    Rows<dGuildQuest> sysGuildMission;
    Rows<dGuildSosStep> sysGuildSosDiff;
    Rows<BigInt> sysArcadeHp;
    Rows<dTowerSys> sysTower;
    Rows<dTitle> sysProfileTitle;
    Rows<dIcon> sysProfileIcon;
    // The daily, repeat and event quests share dQuest, while the missions below have their own
    // type.
    Rows<dQuest> sysQuestDaily;
    Rows<dQuest> sysQuestRepeat;
    Rows<dQuest> sysQuestEvent;
    Rows<dMission> sysQuestMission;
    Rows<dNotice> sysNotice;
    Rows<dChatNotice> sysNoticeChat;
    Rows<dBanner> sysBanner;
    Rows<dEvent> sysEvent;
    std::optional<dEventInfo> sysEventTrade;
    std::optional<dEventInfo> sysEventRaise;
    std::optional<dEventInfo> sysEventRoulette;
    std::optional<dRewardEvent> sysEventReward;
    // The field table is built from this list, so a new table needs its name here as well as its
    // declaration above.
    FIELDS(constData, sysBox, sysArea, sysMonster, sysBackground, sysBookEnhance, sysBookCount, sysBook,
           sysBookSet, sysExtraRarity, sysExtra, sysCharEnhanceGold, sysCharEnhancePoint, sysGearWeapon,
           sysGearAwaken, sysGearEnhance, sysArmorBluePrint, sysArmorBaseValue, sysArmorCoefficientAtk,
           sysArmorCoefficientDef, sysArmorCoefficientHp, sysSupplyRateGrade, sysSupply, sysGearTreasure,
           sysGearTreasureEnhance, sysGearTreasureAbilityInc, sysCharSkillPassiveEffect, sysCharSkillPassive,
           sysCharSkillActive, sysCharSkillAwaken, sysCharSkillEnhance, sysDgGold, sysDgReinStone, sysDgPet,
           sysDgAwakenStone, sysDgAwaken, sysDgRelic, sysHordeNightArea, sysHordeNightLevels,
           sysHordeNightReward, sysHordeNightSelection, sysHordeNightPotion, sysAwaken, sysDgRobot, sysRobot,
           sysMine, sysPet, sysPetAwakens, sysPetGrade, sysPetSearch, sysMakeup, sysMakeupEnhance,
           sysCostumeOutfit, sysCostumeWeapon, sysCostumeOutfitSet, sysCostumeWeaponSet, sysGachaWeaponCount,
           sysGachaWeaponGrade, sysGachaArmorCount, sysGachaArmorGrade, sysGachaAccCount, sysGachaAccGrade,
           sysGachaSkillCount, sysGachaSkillGrade, sysGachaPetCount, sysGachaPetGrade, sysShop, sysPass,
           sysBuff, sysAttend, sysPvp, sysGuild, sysGuildLv, sysGuildFacilityGunLv, sysGuildFacilityAidLv,
           sysGuildFacilityFoodLv, sysGuildFacilityCashLv, sysGuildMission, sysGuildSosDiff, sysArcadeHp,
           sysTower, sysProfileTitle, sysProfileIcon, sysQuestDaily, sysQuestRepeat, sysQuestEvent,
           sysQuestMission, sysNotice, sysNoticeChat, sysBanner, sysEvent, sysEventTrade, sysEventRaise,
           sysEventRoulette, sysEventReward)
};

// The field table of nSystemData takes seconds to compile, so only system_data.cpp compiles it.
extern template const FieldTable& FieldsOf<nSystemData>();
