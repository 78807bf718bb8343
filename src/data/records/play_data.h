/*
 * Gathers the records of the other headers into the messages that carry the player's state between
 * server and client. nPlayData brings the state at the start of the game, nSaveData takes a
 * smaller part of it back, and nSaveReturn holds just the mail count. Single records are
 * std::optional, so a part that is absent can be told from one with default values. Parts refer to
 * each other by id or index, so they belong together. Each struct names its members again in
 * FIELDS, and the table of nPlayData has one explicit instantiation, to which the including files
 * link.
 */
#pragma once

#include "data/records/ad_buffs.h"
#include "data/records/arcade.h"
#include "data/records/armor.h"
#include "data/records/attendance.h"
#include "data/records/awakening.h"
#include "data/records/common_records.h"
#include "data/records/currencies.h"
#include "data/records/dungeons.h"
#include "data/records/events.h"
#include "data/records/guild.h"
#include "data/records/ledger.h"
#include "data/records/makeup.h"
#include "data/records/night_survival.h"
#include "data/records/origin.h"
#include "data/records/passes.h"
#include "data/records/pets.h"
#include "data/records/play_records.h"
#include "data/records/player.h"
#include "data/records/pvp.h"
#include "data/records/quests.h"
#include "data/records/ranking.h"
#include "data/records/robots.h"
#include "data/records/shop.h"
#include "data/records/skills.h"
#include "data/records/supply.h"
#include "data/records/tower.h"

// The player's whole state, as the server sends it at the start of the game. (cPlayData is one part of it:
// the player's name, level, stage and sets.)
struct nPlayData {
    std::optional<cPlayData> playUser;
    // Loadouts hold only indexes: those of skills, armor and pets point into the sets in
    // `playUser`, those of awakening abilities into `playAwaken`. Changing a set therefore changes
    // each loadout that names it.
    Rows<cPlayPreset> playPreset;
    std::optional<cGoodsData> playCurrency;
    std::optional<cGoodsData> playCurrencyUsed;
    std::optional<cPlayCostume> playCostumeInfo;
    std::optional<cAwakenData> playAwaken;
    std::optional<cSupplyData> playSupply;
    std::optional<cArcadePlay> playArcade;
    Rows<nIdCnt> playBox;
    int mailCount = 0;
    Rows<int> playProfileIcon;
    Rows<int> playProfileTitle;
    Rows<nIdLvInfo> playGearWeapon;
    // This list and the next five share one record type, so the compiler can't catch a mix-up
    // between them.
    Rows<cArmor> playArmorCap;
    Rows<cArmor> playArmorUniform;
    Rows<cArmor> playArmorBoot;
    Rows<cArmor> playArmorHelmet;
    Rows<cArmor> playArmorVest;
    Rows<cArmor> playArmorGlove;
    Rows<nIdLvInfo> playGearTreasure;
    Rows<cSkill> playCharSkillActive;
    Rows<cSkill> playCharSkillPassive;
    Rows<nIdLvInfo> playPet;
    // Expeditions name their pets by id, with -1 for an empty slot, so a slot must be tested
    // before its id is looked up among the pets.
    Rows<cPetSearch> playPetSearch;
    std::optional<cMakeup> playMakeup;
    Rows<int> playCostumeOutfit;
    Rows<int> playCostumeWeapon;
    Rows<nIdLv> playCharEnhanceGold;
    Rows<nIdLv> playCharEnhancePoint;
    std::optional<cPlayerDungeonInfo> playDgGold;
    std::optional<cPlayerDungeonInfo> playDgReinStone;
    std::optional<cPlayerDungeonInfo> playDgPet;
    std::optional<cPlayerDungeonInfo> playDgAwakenStone;
    std::optional<cPlayerDungeonInfo> playDgAwaken;
    // Unlike the other dungeons here, this one has a list of states rather than a single record.
    Rows<cPlayerDungeonInfo> playDgRobot;
    std::optional<cPlayerDungeonInfo> playDgRelic;
    std::optional<cPlayerDungeonInfo> playDgBoss;
    Rows<cPlayRobot> playRobot;
    Rows<cPlayMine> playMine;  // A single row: each player has one mine.
    Rows<sShopPlay> playShop;
    // Belongs to the dPass whose `id` equals `sid`. `refreshAt` keeps the pass's end as it was at
    // the save, so an earlier saved end wins over a later `endAt`.
    Rows<sPassPlay> playPass;
    std::optional<cAdBuffLevel> playBuff;
    Rows<cAttend> playAttend;
    std::optional<cPvpPlay> playPvp;
    std::optional<dRank> rankPvp;
    std::optional<cGuildPlay> playGuild;
    std::optional<cGuild> guild;
    Rows<cGuildFacility> guildFacility;
    std::optional<cGuildFacilityPlay> playGuildFacility;
    Rows<cGuildQuestPlay> playGuildMission;
    std::optional<cHordeNight> playHordeNight;
    Rows<cHordeNightEnhance> playHordeNightPotion;
    std::optional<cTowerPlay> playTower;
    Rows<nIdLvInfo> playBook;
    Rows<nIdLv> playBookSet;
    // The `missionRecord` inside is marked SaveOnly and kept on the device, so don't expect the
    // guide's counters from the server.
    std::optional<cTotalRecord> playRecordTotal;
    std::optional<cDailyRecord> playRecordDaily;
    Rows<cQuestDaily> playQuestDaily;
    Rows<cQuestRepeat> playQuestRepeat;
    Rows<cQuestEvent> playQuestEvent;
    std::optional<cQuestAttend> playQuestEventAttend;
    std::optional<cEventItem> playEventTrade;
    std::optional<cEventItem> playEventRaise;
    std::optional<cEventItem> playEventRoulette;
    std::optional<cRewardEvent> playEventReward;
    std::optional<cLedger> playLedger;  // The ledger whose changes the goods already include.
    std::optional<cOrigin> origin;      // The current start of the game, and the one that saved last.
    FIELDS(playUser, playPreset, playCurrency, playCurrencyUsed, playCostumeInfo, playAwaken, playSupply,
           playArcade, playBox, mailCount, playProfileIcon, playProfileTitle, playGearWeapon, playArmorCap,
           playArmorUniform, playArmorBoot, playArmorHelmet, playArmorVest, playArmorGlove, playGearTreasure,
           playCharSkillActive, playCharSkillPassive, playPet, playPetSearch, playMakeup, playCostumeOutfit,
           playCostumeWeapon, playCharEnhanceGold, playCharEnhancePoint, playDgGold, playDgReinStone,
           playDgPet, playDgAwakenStone, playDgAwaken, playDgRobot, playDgRelic, playDgBoss, playRobot,
           playMine, playShop, playPass, playBuff, playAttend, playPvp, rankPvp, playGuild, guild,
           guildFacility, playGuildFacility, playGuildMission, playHordeNight, playHordeNightPotion,
           playTower, playBook, playBookSet, playRecordTotal, playRecordDaily, playQuestDaily,
           playQuestRepeat, playQuestEvent, playQuestEventAttend, playEventTrade, playEventRaise,
           playEventRoulette, playEventReward, playLedger, origin)
};

// The values that the client saves on the server.
struct nSaveData {
    std::optional<cPlayData> playUser;
    std::optional<cGoodsData> playCurrency;
    // Unlike the optional parts, a plain vector can't tell "not set" from "empty".
    std::vector<nIdCnt> playBox;
    // The hero's calculated strength. nPlayData has no such member, so it doesn't come back with
    // the state at the start.
    std::optional<nUserInfo> playUserInfo;
    std::optional<cTotalRecord> playRecordTotal;
    std::optional<cDailyRecord> playRecordDaily;
    std::optional<cEventItem> playEventRoulette;
    std::optional<cEventItem> playEventRaise;
    std::optional<cEventItem> playEventTrade;
    // Goes together with `playCurrency`: nPlayData returns the ledger as the one whose changes the
    // goods already include, so the two must describe the same moment.
    std::optional<cLedger> playLedger;
    Rows<sPassPlay> playPass;
    Rows<nIdLv> playCharEnhanceGold;
    Rows<nIdLv> playCharEnhancePoint;
    FIELDS(playUser, playCurrency, playBox, playUserInfo, playRecordTotal, playRecordDaily, playEventRoulette,
           playEventRaise, playEventTrade, playLedger, playPass, playCharEnhanceGold, playCharEnhancePoint)
};

struct nSaveReturn {
    int mailCount = 0;
    FIELDS(mailCount)
};

// The field table of nPlayData takes seconds to compile, so only play_data.cpp compiles it.
extern template const FieldTable& FieldsOf<nPlayData>();
