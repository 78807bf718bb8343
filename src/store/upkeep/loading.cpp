#include "store/upkeep/loading.h"

#include "core/global.h"
#include "data/records/play_data.h"
#include "data/records/save_files.h"
#include "data/records/system_data.h"
#include "store/changes.h"
#include "store/families/arcade.h"
#include "store/families/armor.h"
#include "store/families/awakening.h"
#include "store/families/books.h"
#include "store/families/char_stats.h"
#include "store/families/conditions.h"
#include "store/families/costumes.h"
#include "store/families/dungeons.h"
#include "store/families/events.h"
#include "store/families/gacha.h"
#include "store/families/goods.h"
#include "store/families/guild.h"
#include "store/families/mail.h"
#include "store/families/makeup.h"
#include "store/families/night.h"
#include "store/families/notices.h"
#include "store/families/passes.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/potions.h"
#include "store/families/presets.h"
#include "store/families/profile.h"
#include "store/families/pvp.h"
#include "store/families/quests.h"
#include "store/families/robots.h"
#include "store/families/shop.h"
#include "store/families/skills.h"
#include "store/families/stages.h"
#include "store/families/tower.h"
#include "store/families/treasures.h"
#include "store/families/weapons.h"
#include "store/upkeep/device_copy.h"

namespace DataHandler {

namespace {

// Passes a field of an answer to its loader, if the answer has the field.
template <class Field, class Load>
void Give(std::optional<Field>& field, Load load) {
    if (field) load(std::move(*field));
}
// Returns a list, or an empty one if it is missing.
template <class T>
std::vector<T> Take(Rows<T>& rows) {
    return rows ? std::move(*rows) : std::vector<T>();
}

}  // namespace

const std::array<void (*)(nSystemData&), 17> SystemSteps = {
    [](nSystemData& data) {
        LoadConst(data.constData);
        Give(data.sysBox, LoadBox);
    },
    [](nSystemData& data) {
        LoadCostumes(Take(data.sysCostumeOutfit), Take(data.sysCostumeWeapon));
        LoadCostumeSets(Take(data.sysCostumeOutfitSet), Take(data.sysCostumeWeaponSet));
    },
    [](nSystemData& data) {
        Give(data.sysArea, LoadAreas);
        Give(data.sysMonster, LoadMonsters);
    },
    [](nSystemData& data) {
        dungeons.gold.row = std::move(data.sysDgGold);
        dungeons.reinStone.row = std::move(data.sysDgReinStone);
        dungeons.pet.row = std::move(data.sysDgPet);
        dungeons.awakenStone.row = std::move(data.sysDgAwakenStone);
        dungeons.awaken.row = std::move(data.sysDgAwaken);
        Give(data.sysDgRobot, LoadRobotDungeons);
        dungeons.relic.row = std::move(data.sysDgRelic);
        Give(data.sysRobot, LoadRobots);
        Give(data.sysMine, LoadMineLevels);
        Give(data.sysBackground, LoadBackgrounds);
        LoadTracks(dBgm::BuiltInBgm());  // The answer has no music table.
        Give(data.sysAwaken, LoadAwakenReward);
    },
    [](nSystemData& data) {
        if (data.sysExtraRarity) LoadExtraAbility(*data.sysExtraRarity, Take(data.sysExtra));
    },
    [](nSystemData& data) { Give(data.sysCharSkillPassiveEffect, LoadPassiveEffects); },
    [](nSystemData& data) {
        Give(data.sysCharEnhanceGold, LoadGoldLines);
        Give(data.sysCharEnhancePoint, LoadPointLines);
        if (data.sysCharSkillAwaken)
            LoadSkillGeneral(*data.sysCharSkillAwaken, Take(data.sysCharSkillEnhance));
        Give(data.sysCharSkillActive, LoadSkills);
        Give(data.sysCharSkillPassive, LoadPassiveSkills);
    },
    [](nSystemData& data) {
        if (data.sysGearAwaken) LoadWeaponSteps(Take(data.sysGearAwaken), Take(data.sysGearEnhance));
        Give(data.sysGearWeapon, LoadWeapons);
        Give(data.sysGearTreasureEnhance, LoadTreasureChances);
        Give(data.sysGearTreasureAbilityInc, LoadTreasureBands);
        Give(data.sysGearTreasure, LoadTreasures);
    },
    [](nSystemData& data) {
        if (data.sysArmorBluePrint)
            LoadArmor(Take(data.sysArmorBluePrint), Take(data.sysArmorBaseValue),
                      Take(data.sysArmorCoefficientAtk), Take(data.sysArmorCoefficientDef),
                      Take(data.sysArmorCoefficientHp));
        if (data.sysSupply) LoadSupply(Take(data.sysSupplyRateGrade), Take(data.sysSupply));
    },
    [](nSystemData& data) {
        Give(data.sysPet, LoadPets);
        Give(data.sysPetAwakens, LoadPetAwaken);
        Give(data.sysPetGrade, LoadPetGrades);
        Give(data.sysPetSearch, LoadPetSearch);
        LoadMakeup(Take(data.sysMakeup), Take(data.sysMakeupEnhance));
        Give(data.sysProfileIcon, LoadPlayerIcon);
        Give(data.sysProfileTitle, LoadPlayerTitle);
    },
    [](nSystemData& data) {
        if (data.sysGachaWeaponCount)
            LoadGacha(Take(data.sysGachaWeaponCount), Take(data.sysGachaWeaponGrade),
                      Take(data.sysGachaSkillCount), Take(data.sysGachaSkillGrade),
                      Take(data.sysGachaPetCount), Take(data.sysGachaPetGrade));
        Give(data.sysQuestDaily, LoadDailyQuest);
        Give(data.sysQuestRepeat, LoadRepeatQuest);
        Give(data.sysQuestMission, LoadQuestMission);
    },
    [](nSystemData& data) {
        Give(data.sysPass, LoadPass);
        Give(data.sysShop, LoadShop);
        Give(data.sysBuff, LoadAdBuffLevels);
    },
    [](nSystemData& data) {
        Give(data.sysPvp, LoadPvp);
        if (data.sysGuild) LoadGuildRules(*data.sysGuild, Take(data.sysGuildLv), Take(data.sysGuildMission));
        if (data.sysGuildFacilityGunLv)
            LoadGuildFacilityLevels(Take(data.sysGuildFacilityGunLv), Take(data.sysGuildFacilityAidLv),
                                    Take(data.sysGuildFacilityFoodLv), Take(data.sysGuildFacilityCashLv));
        Give(data.sysGuildSosDiff, LoadGuildSos);
    },
    [](nSystemData& data) {
        Give(data.sysArcadeHp, LoadArcadeStep);
        Give(data.sysAttend, LoadAttendBoards);
        Give(data.sysNotice, LoadNotice);
        Give(data.sysNoticeChat, LoadChatNotice);
    },
    [](nSystemData& data) {
        Give(data.sysBanner, LoadBanners);
        Give(data.sysEvent, LoadEvents);
        Give(data.sysQuestEvent, LoadEventQuests);
        events.trade.row = std::move(data.sysEventTrade);
        events.raise.row = std::move(data.sysEventRaise);
        events.roulette.row = std::move(data.sysEventRoulette);
        events.gift = std::move(data.sysEventReward);
    },
    [](nSystemData& data) {
        Give(data.sysBookEnhance, LoadBookGeneral);
        Give(data.sysBookCount, LoadBookCount);
        Give(data.sysBook, LoadBook);
        Give(data.sysBookSet, LoadBookSet);
    },
    [](nSystemData& data) {
        Give(data.sysHordeNightLevels, LoadHordeNight);
        Give(data.sysHordeNightArea, LoadHordeNightArea);
        Give(data.sysHordeNightSelection, LoadHordeNightSelection);
        Give(data.sysHordeNightPotion, LoadHordeNightPotion);
        Give(data.sysHordeNightReward, LoadHordeNightReward);
        Give(data.sysTower, LoadTower);
    },
};

const std::array<void (*)(nPlayData&), 12> PlaySteps = {
    [](nPlayData& data) {
        MergeDeviceCopy(data);
        Give(data.playUser, LoadPlayData);
        Give(data.playPreset, LoadPlayPreset);
        LoadPlayCostume(data.playCostumeInfo);
        Goods = data.playCurrency.value_or(cGoodsData());
        UsedGoods = data.playCurrencyUsed.value_or(cGoodsData());
        LoadPlaySupply(data.playSupply);
        LoadArcadePlay(std::move(data.playArcade));
        LoadPlayBox(Take(data.playBox));
        inventory.ledger = data.playLedger.value_or(cLedger());
        SetMailCount(data.mailCount);
    },
    [](nPlayData& data) {
        Give(data.playProfileIcon, LoadPlayerIconPlay);
        Give(data.playProfileTitle, LoadPlayerTitlesPlay);
    },
    [](nPlayData& data) { LoadCostumePlay(Take(data.playCostumeOutfit), Take(data.playCostumeWeapon)); },
    [](nPlayData& data) {
        Give(data.playCharEnhanceGold, LoadGoldLevels);
        Give(data.playCharEnhancePoint, LoadPointLevels);
        awakening.play = std::move(data.playAwaken);
    },
    [](nPlayData& data) {
        dungeons.gold.play = std::move(data.playDgGold);
        dungeons.reinStone.play = std::move(data.playDgReinStone);
        dungeons.pet.play = std::move(data.playDgPet);
        dungeons.awakenStone.play = std::move(data.playDgAwakenStone);
        dungeons.awaken.play = std::move(data.playDgAwaken);
        Give(data.playDgRobot, LoadPlayRobotDungeon);
        dungeons.relic.play = std::move(data.playDgRelic);
        LoadPlayRobot(Take(data.playRobot));
    },
    [](nPlayData& data) {
        LoadPlayMine(Take(data.playMine));
        Give(data.playGearWeapon, LoadWeaponsPlay);
        LoadPlayArmors(Take(data.playArmorCap), Take(data.playArmorUniform), Take(data.playArmorBoot),
                       Take(data.playArmorHelmet), Take(data.playArmorVest), Take(data.playArmorGlove));
        Give(data.playGearTreasure, LoadTreasuresPlay);
    },
    [](nPlayData& data) {
        Give(data.playPet, LoadPetsPlay);
        LoadPetSearchPlay(Take(data.playPetSearch));
        LoadMakeupPlay(std::move(data.playMakeup));
        PlayerTotalRecord = std::move(data.playRecordTotal);
        PlayerDailyRecord = std::move(data.playRecordDaily);
    },
    [](nPlayData& data) {
        LoadSkillsPlay(Take(data.playCharSkillActive));
        LoadPassiveSkillsPlay(Take(data.playCharSkillPassive));
        LoadPassPlay(Take(data.playPass));
        Give(data.playShop, LoadShopPlay);
        events.adBuffs = std::move(data.playBuff);
        if (data.playPvp) LoadPvpPlay(std::move(*data.playPvp), data.rankPvp.value_or(dRank()));
        LoadGuildMyPlay(std::move(data.playGuild));
        Give(data.playGuildMission, UpdateGuildMyQuest);
        LoadGuildPlay(std::move(data.guild));
        LoadGuildPlayFacility(Take(data.guildFacility));
        Give(data.playGuildFacility, LoadGuildMyPlayFacility);
    },
    [](nPlayData& data) {
        Give(data.playAttend, LoadPlayAttend);
        events.trade.play = std::move(data.playEventTrade);
        events.raise.play = std::move(data.playEventRaise);
        events.roulette.play = std::move(data.playEventRoulette);
        Give(data.playQuestEvent, LoadEventQuestPlay);
        Give(data.playQuestEventAttend, LoadEventQuestAttendance);
        events.giftPlay = data.playEventReward;
        Give(data.playQuestDaily, LoadDailyQuestPlay);
        Give(data.playQuestRepeat, LoadRepeatQuestPlay);
    },
    [](nPlayData& data) {
        Give(data.playBook, LoadBookPlay);
        Give(data.playBookSet, LoadBookSetPlay);
    },
    [](nPlayData& data) {
        LoadPlayHordeNight(std::move(data.playHordeNight));
        LoadPlayHordeNightPotion(Take(data.playHordeNightPotion));
        LoadTowerPlay(data.playTower);
    },
    [](nPlayData&) {
        // Experience that the server granted may fill more than the bar.
        if (PlayData->playerExp >= PlayerExpNeed(PlayData->playerLv)) AddPlayerExp(0);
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
