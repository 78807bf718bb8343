/*
 * Checks the server's tables, moves them into the families of the store, and then loads the
 * player's records on top of them. ArePlayable has to see the tables before SystemDataSteps,
 * because the steps move lists out of the answer. PlayDataSteps comes after SystemDataSteps: its
 * first step merges the save files, which needs the loaded passes, and its last step writes the
 * merged result back. Fields that the answer lacks are either skipped, loaded as empty lists or
 * cleared, depending on the family. The functions at the end delete save files.
 */
#include "store/upkeep/loading.h"

#include <algorithm>
#include <set>

#include "core/global.h"
#include "data/records/play_data.h"
#include "data/records/save_files.h"
#include "data/records/system_data.h"
#include "data/rules/gold_stat_levels.h"
#include "engine/base/log.h"
#include "store/changes.h"
#include "store/families/arcade.h"
#include "store/families/arena.h"
#include "store/families/armor.h"
#include "store/families/awakening.h"
#include "store/families/books.h"
#include "store/families/boosts.h"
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
#include "store/families/supply.h"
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
    // A missing field leaves the store as it was, while a list that is present but empty still
    // reaches the loader. Afterwards the field is still set, but its content has been moved out,
    // so a step can't be repeated with the same answer.
    if (field) load(std::move(*field));
}
// Returns a list, or an empty one if it is missing.
template <class T>
std::vector<T> RowsOrEmpty(Rows<T>& rows) {
    // The caller can't tell a missing list from an empty one. Where that matters, the steps test
    // the field themselves first.
    return rows ? std::move(*rows) : std::vector<T>();
}

// Passes a table whose ids count from 1 to its loader, without rows that have no id, such as empty ones.
template <class T, class Load>
void LoadNumbered(Rows<T>& rows, Load load) {
    // For example, rows with the ids 0, 1 and 2 become those with 1 and 2. If no row is left, the
    // loader still gets the empty list. Gaps between ids aren't noticed here, but in AreNumbered.
    if (rows) std::erase_if(*rows, [](const T& row) { return row.id <= 0; });
    LoadIfPresent(rows, load);
}

// Returns whether the ids are those from 1 on, in any order. An id may come twice, and a row may have none.
template <class T>
bool AreNumbered(const Rows<T>& rows) {
    // The set drops repeated ids, so that its size is the number of different ones.
    std::set<int> ids;
    if (rows)
        for (const T& row : *rows)
            if (row.id > 0) ids.insert(row.id);
    // Different positive ids are exactly 1 to n if the largest equals their number. The ids 2, 1,
    // 2 and 0 give the set 1, 2, and 2 equals 2, so they pass. The ids 1 and 3 fail, because the
    // largest is 3 but there are two. A table that is missing or has no ids passes.
    return ids.empty() || *ids.rbegin() == int(ids.size());
}

}  // namespace

// Returns whether the game can run with these tables, and logs the first one that fails. It only
// reads them, and must be called before SystemDataSteps empties them.
bool ArePlayable(const nSystemData& tables) {
    // A missing table fails here just like an empty one.
    const auto hasRows = [](const auto& rows) { return rows && !rows->empty(); };
    // The weapon counts stand for all summons. Without them the loading step skips the summons
    // altogether, so the other two tables don't matter. With them, all three need rows, and an
    // empty weapon table fails.
    const bool hasSummons = tables.sysGachaWeaponCount.has_value();
    // The game goes through all waves of a dungeon, or all monsters of a group, in one frame.
    constexpr int maxInFrame = 1000;
    // A missing dungeon passes. 1000 waves are still accepted, 1001 aren't.
    const auto isShort = [](const auto& dungeon) { return !dungeon || dungeon->wave <= maxInFrame; };
    // `length` is a pointer to the member that holds the count, so the same check serves waves and
    // monsters. Tables that are missing or empty pass.
    const auto areShort = [](const auto& rows, auto length) {
        return !rows || std::ranges::all_of(*rows, [](int count) { return count <= maxInFrame; }, length);
    };
    // All checks are evaluated while the array is built, before the first result is looked at. So
    // each of them must cope with missing tables by itself.
    const std::pair<const char*, bool> checks[] = {
        {"constData", tables.constData.has_value()},
        // Without rows for what the hero has trained, his levels would be lost.
        {"sysCharEnhanceGold", hasRows(tables.sysCharEnhanceGold)},
        {"sysCharEnhancePoint", hasRows(tables.sysCharEnhancePoint)},
        {"sysGearWeapon", AreNumbered(tables.sysGearWeapon)},
        {"sysPet", AreNumbered(tables.sysPet)},
        {"sysQuestDaily", AreNumbered(tables.sysQuestDaily)},
        {"sysQuestRepeat", AreNumbered(tables.sysQuestRepeat)},
        {"sysQuestEvent", AreNumbered(tables.sysQuestEvent)},
        {"sysGachaWeaponCount", !hasSummons || hasRows(tables.sysGachaWeaponCount)},
        {"sysGachaSkillCount", !hasSummons || hasRows(tables.sysGachaSkillCount)},
        {"sysGachaPetCount", !hasSummons || hasRows(tables.sysGachaPetCount)},
        {"sysDgGold", isShort(tables.sysDgGold)},
        {"sysDgReinStone", isShort(tables.sysDgReinStone)},
        {"sysDgPet", isShort(tables.sysDgPet)},
        {"sysDgAwakenStone", isShort(tables.sysDgAwakenStone)},
        {"sysDgAwaken", isShort(tables.sysDgAwaken)},
        {"sysDgRelic", isShort(tables.sysDgRelic)},
        {"sysDgRobot", areShort(tables.sysDgRobot, &dDungeonInfo::wave)},
        {"sysHordeNightArea", areShort(tables.sysHordeNightArea, &dHordeNightArea::monsterCount)},
    };
    // Stops at the first failure in the order of the list, so other unplayable tables may remain
    // unmentioned.
    for (const auto& [table, isPlayable] : checks)
        if (!isPlayable) {
            Log::Error("The game can't be played with the server's table {}", table);
            return false;
        }
    return true;
}

// The steps are meant to run in order, each once. The number in the type must grow with the list:
// too many steps don't compile, but too few leave null pointers at the end.
const std::array<void (*)(nSystemData&), 17> SystemDataSteps = {
    [](nSystemData& data) {
        // Called even if the answer has no constants, unlike the loaders behind LoadIfPresent.
        LoadConstants(data.constData);
        LoadIfPresent(data.sysBox, LoadBoxTable);
    },
    [](nSystemData& data) {
        // Runs with empty lists if the answer has no costumes. If the outfits are empty
        // afterwards, FillMissingFromBuiltIn adds the built-in ones.
        LoadCostumeTable(RowsOrEmpty(data.sysCostumeOutfit), RowsOrEmpty(data.sysCostumeWeapon));
        LoadCostumeSetTable(RowsOrEmpty(data.sysCostumeOutfitSet), RowsOrEmpty(data.sysCostumeWeaponSet));
    },
    [](nSystemData& data) {
        LoadIfPresent(data.sysArea, LoadAreaTable);
        LoadIfPresent(data.sysMonster, LoadMonsterTable);
    },
    [](nSystemData& data) {
        // A plain assignment also clears the row if the answer lacks the dungeon.
        // FillMissingFromBuiltIn then finds it missing and fills it.
        dungeons.goldVault.row = std::move(data.sysDgGold);
        dungeons.stoneQuarry.row = std::move(data.sysDgReinStone);
        dungeons.petMeadow.row = std::move(data.sysDgPet);
        dungeons.boltFactory.row = std::move(data.sysDgAwakenStone);
        dungeons.awakeningTrial.row = std::move(data.sysDgAwaken);
        // In contrast to the single dungeons, the robot dungeons keep their rows if the answer has
        // none.
        LoadIfPresent(data.sysDgRobot, LoadRobotDungeonTable);
        // This dungeon has no built-in row, so it stays missing if the server doesn't send it.
        dungeons.maskTemple.row = std::move(data.sysDgRelic);
        LoadIfPresent(data.sysRobot, LoadRobotTable);
        LoadIfPresent(data.sysMine, LoadMineTable);
        LoadIfPresent(data.sysBackground, LoadBackgroundTable);
        LoadTrackTable(dBgm::BuiltInBgm());  // The answer has no music table.
        LoadIfPresent(data.sysAwaken, LoadAwakenRewardTable);
    },
    [](nSystemData& data) {
        // The rarities decide for both tables. Abilities that come without them are ignored.
        if (data.sysExtraRarity) LoadExtraAbilityTable(*data.sysExtraRarity, RowsOrEmpty(data.sysExtra));
    },
    [](nSystemData& data) { LoadIfPresent(data.sysCharSkillPassiveEffect, LoadPassiveEffectTable); },
    [](nSystemData& data) {
        // Takes out rows without an id first, because AreNumbered lets them pass.
        LoadNumbered(data.sysCharEnhanceGold, LoadGoldStatTable);
        LoadNumbered(data.sysCharEnhancePoint, LoadPointStatTable);
        // Enhancements are loaded only together with the awakening table, and may be missing
        // themselves.
        if (data.sysCharSkillAwaken)
            LoadSkillTables(*data.sysCharSkillAwaken, RowsOrEmpty(data.sysCharSkillEnhance));
        LoadIfPresent(data.sysCharSkillActive, LoadActiveSkillTable);
        LoadIfPresent(data.sysCharSkillPassive, LoadPassiveSkillTable);
    },
    [](nSystemData& data) {
        // The awakening table comes before the weapons, as in the built-in rows.
        if (data.sysGearAwaken)
            LoadWeaponAwakeningTable(RowsOrEmpty(data.sysGearAwaken), RowsOrEmpty(data.sysGearEnhance));
        LoadNumbered(data.sysGearWeapon, LoadWeaponTable);
        LoadIfPresent(data.sysGearTreasureEnhance, LoadTreasureChanceTable);
        LoadIfPresent(data.sysGearTreasureAbilityInc, LoadTreasureBandTable);
        LoadIfPresent(data.sysGearTreasure, LoadTreasureTable);
    },
    [](nSystemData& data) {
        // The blueprints decide for the five lists. If another one is missing, it is loaded as
        // empty.
        if (data.sysArmorBluePrint)
            LoadArmorTable(RowsOrEmpty(data.sysArmorBluePrint), RowsOrEmpty(data.sysArmorBaseValue),
                           RowsOrEmpty(data.sysArmorCoefficientAtk), RowsOrEmpty(data.sysArmorCoefficientDef),
                           RowsOrEmpty(data.sysArmorCoefficientHp));
        // Rates without supply rows are ignored.
        if (data.sysSupply)
            LoadSupplyTable(RowsOrEmpty(data.sysSupplyRateGrade), RowsOrEmpty(data.sysSupply));
    },
    [](nSystemData& data) {
        LoadNumbered(data.sysPet, LoadPetTable);
        LoadIfPresent(data.sysPetAwakens, LoadPetAwakenTable);
        LoadIfPresent(data.sysPetGrade, LoadPetGradeTable);
        LoadIfPresent(data.sysPetSearch, LoadPetSearchTable);
        // Called in any case. If both lists are missing, the loader gets empty ones.
        LoadMakeupTable(RowsOrEmpty(data.sysMakeup), RowsOrEmpty(data.sysMakeupEnhance));
        LoadIfPresent(data.sysProfileIcon, LoadPlayerIconTable);
        LoadIfPresent(data.sysProfileTitle, LoadPlayerTitleTable);
    },
    [](nSystemData& data) {
        // Each kind of summon has a list of counts and one of grades. ArePlayable requires rows in
        // the counts but doesn't look at the grades, so these may be empty here.
        if (data.sysGachaWeaponCount)
            LoadGachaTable(RowsOrEmpty(data.sysGachaWeaponCount), RowsOrEmpty(data.sysGachaWeaponGrade),
                           RowsOrEmpty(data.sysGachaSkillCount), RowsOrEmpty(data.sysGachaSkillGrade),
                           RowsOrEmpty(data.sysGachaPetCount), RowsOrEmpty(data.sysGachaPetGrade));
        LoadNumbered(data.sysQuestDaily, LoadDailyQuestTable);
        LoadNumbered(data.sysQuestRepeat, LoadRepeatQuestTable);
        LoadIfPresent(data.sysQuestMission, LoadQuestMissionTable);
    },
    [](nSystemData& data) {
        // Has to be done before the player's records are loaded, because the merge with the save
        // files asks for the progress of the passes in this table.
        LoadIfPresent(data.sysPass, LoadPassTable);
        LoadIfPresent(data.sysShop, LoadShopTable);
        LoadIfPresent(data.sysBuff, LoadBoostTable);
    },
    [](nSystemData& data) {
        LoadIfPresent(data.sysPvp, LoadPvpTable);
        if (data.sysGuild)
            LoadGuildTables(*data.sysGuild, RowsOrEmpty(data.sysGuildLv), RowsOrEmpty(data.sysGuildMission));
        // The levels of the gun decide whether the four facilities are loaded.
        if (data.sysGuildFacilityGunLv)
            LoadGuildFacilityTables(
                RowsOrEmpty(data.sysGuildFacilityGunLv), RowsOrEmpty(data.sysGuildFacilityAidLv),
                RowsOrEmpty(data.sysGuildFacilityFoodLv), RowsOrEmpty(data.sysGuildFacilityCashLv));
        LoadIfPresent(data.sysGuildSosDiff, LoadGuildSosTable);
    },
    [](nSystemData& data) {
        LoadIfPresent(data.sysArcadeHp, LoadArcadeStepTable);
        LoadIfPresent(data.sysAttend, LoadGiftBoardTable);
        LoadIfPresent(data.sysNotice, LoadNoticeTable);
        LoadIfPresent(data.sysNoticeChat, LoadChatNoticeTable);
    },
    [](nSystemData& data) {
        LoadIfPresent(data.sysBanner, LoadBannerTable);
        LoadIfPresent(data.sysEvent, LoadEventTable);
        LoadNumbered(data.sysQuestEvent, LoadEventQuestTable);
        // The three events are assigned directly, so one that the answer lacks is cleared. There
        // are no built-in rows for them. The rewards of the trade and the roulette go through
        // NumberRewards first.
        events.trade.row = NumberRewards(std::move(data.sysEventTrade));
        events.raise.row = std::move(data.sysEventRaise);
        events.roulette.row = NumberRewards(std::move(data.sysEventRoulette));
        events.openingGift = std::move(data.sysEventReward);
    },
    [](nSystemData& data) {
        LoadIfPresent(data.sysBookEnhance, LoadBookTierTable);
        LoadIfPresent(data.sysBookCount, LoadBookCountTable);
        LoadIfPresent(data.sysBook, LoadBookTable);
        LoadIfPresent(data.sysBookSet, LoadBookSetTable);
    },
    [](nSystemData& data) {
        // The tables of the night and the tower have no built-in rows either, so whatever the
        // server leaves out isn't added later.
        LoadIfPresent(data.sysHordeNightLevels, LoadHordeNightTable);
        LoadIfPresent(data.sysHordeNightArea, LoadHordeNightAreaTable);
        LoadIfPresent(data.sysHordeNightSelection, LoadHordeNightSelectionTable);
        LoadIfPresent(data.sysHordeNightPotion, LoadHordeNightPotionTable);
        LoadIfPresent(data.sysHordeNightReward, LoadHordeNightRewardTable);
        LoadIfPresent(data.sysTower, LoadTowerTable);
    },
};

// Needs the master tables, so it follows SystemDataSteps. As there, the number in the type has to
// match the list, and fields are moved out as they are loaded.
const std::array<void (*)(nPlayData&), 12> PlayDataSteps = {
    [](nPlayData& data) {
        // A server without a ledger doesn't know the stored form of these levels either.
        if (!data.playLedger && data.playCharEnhanceGold)
            data.playCharEnhanceGold = GoldStatLevels::ToStored(std::move(*data.playCharEnhanceGold));
        // Has to come before the first field is moved out, because it merges the save files into
        // the answer itself. All loaders below then get the merged values. It must also follow the
        // conversion above, so that levels from both sides are in the stored form when they are
        // merged. Without a player in the answer it does nothing.
        MergeDeviceCopy(data);
        LoadIfPresent(data.playUser, SetPlayData);
        LoadIfPresent(data.playPreset, SetLoadouts);
        SetPlayCostume(data.playCostumeInfo);
        // Missing goods become zero amounts that count as loaded, so WriteHoldings writes them.
        Goods = data.playCurrency.value_or(cGoodsData());
        UsedGoods = data.playCurrencyUsed.value_or(cGoodsData());
        SetSupplyState(data.playSupply);
        SetArcadeState(std::move(data.playArcade));
        SetBoxStates(RowsOrEmpty(data.playBox));
        // Moved out only now, because the conversion and the merge above still read it. Without a
        // ledger, the last step replaces the ones in the save files with an empty entry.
        inventory.ledger = std::move(data.playLedger);
        SetMailCount(data.mailCount);
    },
    [](nPlayData& data) {
        LoadIfPresent(data.playProfileIcon, SetOwnedIcons);
        LoadIfPresent(data.playProfileTitle, SetOwnedTitles);
    },
    [](nPlayData& data) {
        SetOwnedCostumes(RowsOrEmpty(data.playCostumeOutfit), RowsOrEmpty(data.playCostumeWeapon));
    },
    [](nPlayData& data) {
        // These levels may come from the save file of the gold, if the merge found it newer than
        // the server's copy.
        LoadIfPresent(data.playCharEnhanceGold, SetGoldStatLevels);
        LoadIfPresent(data.playCharEnhancePoint, SetPointStatLevels);
        // Cleared if neither the server nor the device has it. FillMissingFromBuiltIn then
        // provides a new one.
        awakening.state = std::move(data.playAwaken);
    },
    [](nPlayData& data) {
        // Like the rows, the states are cleared if they are missing. Five of these dungeons have a
        // built-in state, but the mask temple has none.
        dungeons.goldVault.state = std::move(data.playDgGold);
        dungeons.stoneQuarry.state = std::move(data.playDgReinStone);
        dungeons.petMeadow.state = std::move(data.playDgPet);
        dungeons.boltFactory.state = std::move(data.playDgAwakenStone);
        dungeons.awakeningTrial.state = std::move(data.playDgAwaken);
        LoadIfPresent(data.playDgRobot, SetRobotDungeonStates);
        dungeons.maskTemple.state = std::move(data.playDgRelic);
        SetRobotStates(RowsOrEmpty(data.playRobot));
    },
    [](nPlayData& data) {
        SetMineStates(RowsOrEmpty(data.playMine));
        LoadIfPresent(data.playGearWeapon, SetWeaponStates);
        // The parts are passed in the order cap, uniform, boots, helmet, vest and glove. A part
        // that is missing counts as an empty list.
        SetArmorStates(RowsOrEmpty(data.playArmorCap), RowsOrEmpty(data.playArmorUniform),
                       RowsOrEmpty(data.playArmorBoot), RowsOrEmpty(data.playArmorHelmet),
                       RowsOrEmpty(data.playArmorVest), RowsOrEmpty(data.playArmorGlove));
        LoadIfPresent(data.playGearTreasure, SetTreasureStates);
    },
    [](nPlayData& data) {
        LoadIfPresent(data.playPet, SetPetStates);
        SetExpeditionStates(RowsOrEmpty(data.playPetSearch));
        SetMakeupState(std::move(data.playMakeup));
        // Both records already include the counters of the save file. The daily ones were merged
        // only if the file was written for today's date.
        PlayerTotalRecord = std::move(data.playRecordTotal);
        PlayerDailyRecord = std::move(data.playRecordDaily);
    },
    [](nPlayData& data) {
        SetActiveSkillStates(RowsOrEmpty(data.playCharSkillActive));
        SetPassiveSkillStates(RowsOrEmpty(data.playCharSkillPassive));
        // The list holds the progress after the merge with the save file, not just the server's.
        SetPassStates(RowsOrEmpty(data.playPass));
        LoadIfPresent(data.playShop, SetShopStates);
        boosts.state = std::move(data.playBuff);
        // The rank alone isn't enough to load the arena. A missing rank is replaced by a default
        // one.
        if (data.playPvp) SetPvpState(std::move(*data.playPvp), data.rankPvp.value_or(dRank()));
        SetGuildMyState(std::move(data.playGuild));
        LoadIfPresent(data.playGuildMission, UpdateGuildMyQuest);
        SetGuildState(std::move(data.guild));
        SetGuildFacilityStates(RowsOrEmpty(data.guildFacility));
        LoadIfPresent(data.playGuildFacility, SetGuildMyFacilityState);
    },
    [](nPlayData& data) {
        LoadIfPresent(data.playAttend, SetAttendStates);
        // The states of the three events were merged together with the gold, because they are
        // saved in the same file.
        events.trade.state = std::move(data.playEventTrade);
        events.raise.state = std::move(data.playEventRaise);
        events.roulette.state = std::move(data.playEventRoulette);
        LoadIfPresent(data.playQuestEvent, SetEventQuestStates);
        LoadIfPresent(data.playQuestEventAttend, SetEventQuestAttendance);
        events.openingGiftState = data.playEventReward;
        LoadIfPresent(data.playQuestDaily, SetDailyQuestStates);
        LoadIfPresent(data.playQuestRepeat, SetRepeatQuestStates);
    },
    [](nPlayData& data) {
        // The kill counts of these books went through the merge, too. The device adds counts only
        // to books that the server has sent.
        LoadIfPresent(data.playBook, SetBookStates);
        LoadIfPresent(data.playBookSet, SetBookSetStates);
    },
    [](nPlayData& data) {
        SetHordeNightState(std::move(data.playHordeNight));
        SetPotionStates(RowsOrEmpty(data.playHordeNightPotion));
        SetTowerState(data.playTower);
    },
    [](nPlayData&) {
        // The server may have granted enough experience for the next level. This call then raises the level.
        if (PlayData->playerExp >= GetExpForNextLevel(PlayData->playerLv)) AddPlayerExp(0);
        // Follows the possible new level, so that the strength is calculated from the final one.
        RefreshStrength();
        // Overwrites the files, so that values older than the server's can't come back. Keeps their time,
        // because the rewards for the player's absence are calculated from it.
        WriteCounters(PlayData->lastTime);
        // Passes the time that the player already has, so that setting it again in WriteHoldings
        // changes nothing.
        WriteHoldings(PlayData->lastTime);
        // The files now match the store, so changes that were noted during loading need no further
        // writing. The flag needsServerSave is left alone: the merge sets it when the device had
        // newer values, and the server still has to get those.
        player.holdingsChanged = player.countersChanged = false;
    },
};

// Deletes the save files of one server. The start file stays, unlike in DeleteAll.
void DeletePlayerFiles(int server) {
    SaveFiles::Close();
    SaveFiles::Delete(server);
    Saves().Flush();
}

void DeleteAll() {
    // The loop covers the servers 1 to 99, without checking which of them have files. Files of a
    // higher number would stay.
    constexpr int maxServers = 99;
    SaveFiles::Close();
    for (int server = 1; server <= maxServers; server++) SaveFiles::Delete(server);
    // The start file belongs to no single server, so the loop doesn't cover it.
    Saves().DeleteFile(Global::StartFile);
    Saves().Flush();
}

}  // namespace DataHandler
