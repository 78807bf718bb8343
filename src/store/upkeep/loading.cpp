#include "store/upkeep/loading.h"

#include "core/global.h"
#include "data/records/play_data.h"
#include "data/records/save_files.h"
#include "data/records/system_data.h"
#include "store/changes.h"
#include "store/families/arcade.h"
#include "store/families/arena.h"
#include "store/families/armor.h"
#include "store/families/awakening.h"
#include "store/families/books.h"
#include "store/families/char_stats.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/events.h"
#include "store/families/goods.h"
#include "store/families/guild.h"
#include "store/families/mail.h"
#include "store/families/masks.h"
#include "store/families/night.h"
#include "store/families/notices.h"
#include "store/families/passes.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/potions.h"
#include "store/families/presets.h"
#include "store/families/profile.h"
#include "store/families/quests.h"
#include "store/families/robots.h"
#include "store/families/shop.h"
#include "store/families/skills.h"
#include "store/families/stages.h"
#include "store/families/summons.h"
#include "store/families/tower.h"
#include "store/families/treasures.h"
#include "store/families/wardrobe.h"
#include "store/families/weapons.h"
#include "store/upkeep/device_copy.h"

namespace DataHandler {

namespace {

// Passes a field of an answer to its loader, if the answer has the field.
template <class Field, class Load>
void LoadIfPresent(std::optional<Field>& field, Load load) {
    if (field) load(std::move(*field));
}
// Returns a list, or an empty one if it is missing.
template <class T>
std::vector<T> RowsOrEmpty(Rows<T>& rows) {
    return rows ? std::move(*rows) : std::vector<T>();
}

}  // namespace

const std::array<void (*)(nSystemData&), 17> SystemDataSteps = {
    [](nSystemData& data) {
        LoadConst(data.constData);
        LoadIfPresent(data.sysBox, LoadBox);
    },
    [](nSystemData& data) {
        LoadCostumes(RowsOrEmpty(data.sysCostumeOutfit), RowsOrEmpty(data.sysCostumeWeapon));
        LoadCostumeSets(RowsOrEmpty(data.sysCostumeOutfitSet), RowsOrEmpty(data.sysCostumeWeaponSet));
    },
    [](nSystemData& data) {
        LoadIfPresent(data.sysArea, LoadAreas);
        LoadIfPresent(data.sysMonster, LoadMonsters);
    },
    [](nSystemData& data) {
        dungeons.goldVault.row = std::move(data.sysDgGold);
        dungeons.stoneQuarry.row = std::move(data.sysDgReinStone);
        dungeons.petMeadow.row = std::move(data.sysDgPet);
        dungeons.boltFactory.row = std::move(data.sysDgAwakenStone);
        dungeons.awakeningTrial.row = std::move(data.sysDgAwaken);
        LoadIfPresent(data.sysDgRobot, LoadRobotDungeonTable);
        dungeons.maskTemple.row = std::move(data.sysDgRelic);
        LoadIfPresent(data.sysRobot, LoadRobotTable);
        LoadIfPresent(data.sysMine, LoadMineTable);
        LoadIfPresent(data.sysBackground, LoadBackgroundTable);
        LoadTrackTable(dBgm::BuiltInBgm());  // The answer has no music table.
        LoadIfPresent(data.sysAwaken, LoadAwakenReward);
    },
    [](nSystemData& data) {
        if (data.sysExtraRarity) LoadExtraAbility(*data.sysExtraRarity, RowsOrEmpty(data.sysExtra));
    },
    [](nSystemData& data) { LoadIfPresent(data.sysCharSkillPassiveEffect, LoadPassiveEffectTable); },
    [](nSystemData& data) {
        LoadIfPresent(data.sysCharEnhanceGold, LoadGoldStatTable);
        LoadIfPresent(data.sysCharEnhancePoint, LoadPointStatTable);
        if (data.sysCharSkillAwaken)
            LoadSkillGeneral(*data.sysCharSkillAwaken, RowsOrEmpty(data.sysCharSkillEnhance));
        LoadIfPresent(data.sysCharSkillActive, LoadSkills);
        LoadIfPresent(data.sysCharSkillPassive, LoadPassiveSkillTable);
    },
    [](nSystemData& data) {
        if (data.sysGearAwaken)
            LoadWeaponAwakeningTable(RowsOrEmpty(data.sysGearAwaken), RowsOrEmpty(data.sysGearEnhance));
        LoadIfPresent(data.sysGearWeapon, LoadWeapons);
        LoadIfPresent(data.sysGearTreasureEnhance, LoadTreasureChanceTable);
        LoadIfPresent(data.sysGearTreasureAbilityInc, LoadTreasureBandTable);
        LoadIfPresent(data.sysGearTreasure, LoadTreasureTable);
    },
    [](nSystemData& data) {
        if (data.sysArmorBluePrint)
            LoadArmor(RowsOrEmpty(data.sysArmorBluePrint), RowsOrEmpty(data.sysArmorBaseValue),
                      RowsOrEmpty(data.sysArmorCoefficientAtk), RowsOrEmpty(data.sysArmorCoefficientDef),
                      RowsOrEmpty(data.sysArmorCoefficientHp));
        if (data.sysSupply) LoadSupply(RowsOrEmpty(data.sysSupplyRateGrade), RowsOrEmpty(data.sysSupply));
    },
    [](nSystemData& data) {
        LoadIfPresent(data.sysPet, LoadPets);
        LoadIfPresent(data.sysPetAwakens, LoadPetAwaken);
        LoadIfPresent(data.sysPetGrade, LoadPetGrades);
        LoadIfPresent(data.sysPetSearch, LoadPetSearch);
        LoadMakeup(RowsOrEmpty(data.sysMakeup), RowsOrEmpty(data.sysMakeupEnhance));
        LoadIfPresent(data.sysProfileIcon, LoadPlayerIcon);
        LoadIfPresent(data.sysProfileTitle, LoadPlayerTitle);
    },
    [](nSystemData& data) {
        if (data.sysGachaWeaponCount)
            LoadGacha(RowsOrEmpty(data.sysGachaWeaponCount), RowsOrEmpty(data.sysGachaWeaponGrade),
                      RowsOrEmpty(data.sysGachaSkillCount), RowsOrEmpty(data.sysGachaSkillGrade),
                      RowsOrEmpty(data.sysGachaPetCount), RowsOrEmpty(data.sysGachaPetGrade));
        LoadIfPresent(data.sysQuestDaily, LoadDailyQuest);
        LoadIfPresent(data.sysQuestRepeat, LoadRepeatQuest);
        LoadIfPresent(data.sysQuestMission, LoadQuestMission);
    },
    [](nSystemData& data) {
        LoadIfPresent(data.sysPass, LoadPass);
        LoadIfPresent(data.sysShop, LoadShop);
        LoadIfPresent(data.sysBuff, LoadBoostTable);
    },
    [](nSystemData& data) {
        LoadIfPresent(data.sysPvp, LoadPvp);
        if (data.sysGuild)
            LoadGuildTables(*data.sysGuild, RowsOrEmpty(data.sysGuildLv), RowsOrEmpty(data.sysGuildMission));
        if (data.sysGuildFacilityGunLv)
            LoadGuildFacilityTables(
                RowsOrEmpty(data.sysGuildFacilityGunLv), RowsOrEmpty(data.sysGuildFacilityAidLv),
                RowsOrEmpty(data.sysGuildFacilityFoodLv), RowsOrEmpty(data.sysGuildFacilityCashLv));
        LoadIfPresent(data.sysGuildSosDiff, LoadGuildSos);
    },
    [](nSystemData& data) {
        LoadIfPresent(data.sysArcadeHp, LoadArcadeStep);
        LoadIfPresent(data.sysAttend, LoadGiftBoardTable);
        LoadIfPresent(data.sysNotice, LoadNotice);
        LoadIfPresent(data.sysNoticeChat, LoadChatNotice);
    },
    [](nSystemData& data) {
        LoadIfPresent(data.sysBanner, LoadBannerTable);
        LoadIfPresent(data.sysEvent, LoadEventTable);
        LoadIfPresent(data.sysQuestEvent, LoadEventQuestTable);
        events.trade.row = std::move(data.sysEventTrade);
        events.raise.row = std::move(data.sysEventRaise);
        events.roulette.row = std::move(data.sysEventRoulette);
        events.openingGift = std::move(data.sysEventReward);
    },
    [](nSystemData& data) {
        LoadIfPresent(data.sysBookEnhance, LoadBookGeneral);
        LoadIfPresent(data.sysBookCount, LoadBookCount);
        LoadIfPresent(data.sysBook, LoadBook);
        LoadIfPresent(data.sysBookSet, LoadBookSet);
    },
    [](nSystemData& data) {
        LoadIfPresent(data.sysHordeNightLevels, LoadHordeNight);
        LoadIfPresent(data.sysHordeNightArea, LoadHordeNightArea);
        LoadIfPresent(data.sysHordeNightSelection, LoadHordeNightSelection);
        LoadIfPresent(data.sysHordeNightPotion, LoadHordeNightPotion);
        LoadIfPresent(data.sysHordeNightReward, LoadHordeNightReward);
        LoadIfPresent(data.sysTower, LoadTower);
    },
};

const std::array<void (*)(nPlayData&), 12> PlayDataSteps = {
    [](nPlayData& data) {
        MergeDeviceCopy(data);
        LoadIfPresent(data.playUser, LoadPlayData);
        LoadIfPresent(data.playPreset, LoadPlayPreset);
        LoadPlayCostume(data.playCostumeInfo);
        Goods = data.playCurrency.value_or(cGoodsData());
        UsedGoods = data.playCurrencyUsed.value_or(cGoodsData());
        LoadPlaySupply(data.playSupply);
        LoadArcadePlay(std::move(data.playArcade));
        LoadPlayBox(RowsOrEmpty(data.playBox));
        inventory.ledger = data.playLedger.value_or(cLedger());
        SetMailCount(data.mailCount);
    },
    [](nPlayData& data) {
        LoadIfPresent(data.playProfileIcon, LoadPlayerIconPlay);
        LoadIfPresent(data.playProfileTitle, LoadPlayerTitlesPlay);
    },
    [](nPlayData& data) {
        LoadCostumePlay(RowsOrEmpty(data.playCostumeOutfit), RowsOrEmpty(data.playCostumeWeapon));
    },
    [](nPlayData& data) {
        LoadIfPresent(data.playCharEnhanceGold, SetGoldStatLevels);
        LoadIfPresent(data.playCharEnhancePoint, SetPointStatLevels);
        awakening.state = std::move(data.playAwaken);
    },
    [](nPlayData& data) {
        dungeons.goldVault.state = std::move(data.playDgGold);
        dungeons.stoneQuarry.state = std::move(data.playDgReinStone);
        dungeons.petMeadow.state = std::move(data.playDgPet);
        dungeons.boltFactory.state = std::move(data.playDgAwakenStone);
        dungeons.awakeningTrial.state = std::move(data.playDgAwaken);
        LoadIfPresent(data.playDgRobot, SetRobotDungeonStates);
        dungeons.maskTemple.state = std::move(data.playDgRelic);
        LoadPlayRobot(RowsOrEmpty(data.playRobot));
    },
    [](nPlayData& data) {
        LoadPlayMine(RowsOrEmpty(data.playMine));
        LoadIfPresent(data.playGearWeapon, LoadWeaponsPlay);
        LoadPlayArmors(RowsOrEmpty(data.playArmorCap), RowsOrEmpty(data.playArmorUniform),
                       RowsOrEmpty(data.playArmorBoot), RowsOrEmpty(data.playArmorHelmet),
                       RowsOrEmpty(data.playArmorVest), RowsOrEmpty(data.playArmorGlove));
        LoadIfPresent(data.playGearTreasure, SetTreasureStates);
    },
    [](nPlayData& data) {
        LoadIfPresent(data.playPet, LoadPetsPlay);
        LoadPetSearchPlay(RowsOrEmpty(data.playPetSearch));
        LoadMakeupPlay(std::move(data.playMakeup));
        PlayerTotalRecord = std::move(data.playRecordTotal);
        PlayerDailyRecord = std::move(data.playRecordDaily);
    },
    [](nPlayData& data) {
        LoadSkillsPlay(RowsOrEmpty(data.playCharSkillActive));
        SetPassiveSkillStates(RowsOrEmpty(data.playCharSkillPassive));
        LoadPassPlay(RowsOrEmpty(data.playPass));
        LoadIfPresent(data.playShop, LoadShopPlay);
        events.boosts = std::move(data.playBuff);
        if (data.playPvp) LoadPvpPlay(std::move(*data.playPvp), data.rankPvp.value_or(dRank()));
        LoadGuildMyPlay(std::move(data.playGuild));
        LoadIfPresent(data.playGuildMission, UpdateGuildMyQuest);
        LoadGuildPlay(std::move(data.guild));
        LoadGuildPlayFacility(RowsOrEmpty(data.guildFacility));
        LoadIfPresent(data.playGuildFacility, LoadGuildMyPlayFacility);
    },
    [](nPlayData& data) {
        LoadIfPresent(data.playAttend, LoadPlayAttend);
        events.trade.state = std::move(data.playEventTrade);
        events.raise.state = std::move(data.playEventRaise);
        events.roulette.state = std::move(data.playEventRoulette);
        LoadIfPresent(data.playQuestEvent, SetEventQuestStates);
        LoadIfPresent(data.playQuestEventAttend, SetEventQuestAttendance);
        events.openingGiftState = data.playEventReward;
        LoadIfPresent(data.playQuestDaily, LoadDailyQuestPlay);
        LoadIfPresent(data.playQuestRepeat, LoadRepeatQuestPlay);
    },
    [](nPlayData& data) {
        LoadIfPresent(data.playBook, LoadBookPlay);
        LoadIfPresent(data.playBookSet, LoadBookSetPlay);
    },
    [](nPlayData& data) {
        LoadPlayHordeNight(std::move(data.playHordeNight));
        LoadPlayHordeNightPotion(RowsOrEmpty(data.playHordeNightPotion));
        LoadTowerPlay(data.playTower);
    },
    [](nPlayData&) {
        // The server may have granted enough experience for the next level. This call then raises the level.
        if (PlayData->playerExp >= GetExpForNextLevel(PlayData->playerLv)) AddPlayerExp(0);
        RefreshStrength();
        // Overwrites the files, so that values older than the server's can't come back. Keeps their time,
        // because the rewards for the player's absence are calculated from it.
        WriteCounters(PlayData->lastTime);
        WriteHoldings(PlayData->lastTime);
        player.holdingsChanged = player.countersChanged = false;
    },
};

void DeletePlayerFiles(int server) {
    SaveFiles::Close();
    SaveFiles::Delete(server);
    Saves().Flush();
}

void DeleteAll() {
    constexpr int maxServers = 99;
    SaveFiles::Close();
    for (int server = 1; server <= maxServers; server++) SaveFiles::Delete(server);
    Saves().DeleteFile(Global::StartFile);
    Saves().Flush();
}

}  // namespace DataHandler
