// The loaders of the master tables.
#include <algorithm>

#include "core/time_utils.h"
#include "data/store/arcade.h"
#include "data/store/armor.h"
#include "data/store/awakening.h"
#include "data/store/books.h"
#include "data/store/char_stats.h"
#include "data/store/gacha.h"
#include "data/store/goods.h"
#include "data/store/guild.h"
#include "data/store/makeup.h"
#include "data/store/notices.h"
#include "data/store/passes.h"
#include "data/store/pets.h"
#include "data/store/player.h"
#include "data/store/profile.h"
#include "data/store/pvp.h"
#include "data/store/quests.h"
#include "data/store/robots.h"
#include "data/store/shop.h"
#include "data/store/skills.h"
#include "data/store/stages.h"
#include "data/store/treasures.h"
#include "data/store/weapons.h"

namespace DataHandler {

namespace {

// Rows of the same id are overwritten, so the last of two duplicates wins. Rows that the new list
// doesn't name stay.
template <class Row>
void Replace(OrderedMap<int, Row>& table, std::vector<Row>& rows) {
    for (auto& row : rows) {
        // Read before the call, since the order in which a call's arguments are evaluated isn't
        // fixed and the row is moved in the same one.
        const int id = row.id;
        table.Set(id, std::move(row));
    }
}

// Rows that are there stay: they carry what the player holds.
template <class Row>
void AddNew(OrderedMap<int, Row>& table, std::vector<Row>& rows) {
    // Of two new rows with one id the first is kept, the reverse of Replace.
    for (auto& row : rows)
        if (!table.Contains(row.id)) {
            const int id = row.id;
            table.Set(id, std::move(row));
        }
}

// For rows looked up by position: the first gets key 1, the third key 3, whatever ids they carry.
template <class Row>
void ReplaceByPlace(OrderedMap<int, Row>& table, std::vector<Row>& rows) {
    int place = 0;
    for (auto& row : rows) table.Set(++place, std::move(row));
}

// An empty list means nothing new was sent, so the table in use is kept instead of being wiped.
template <class T>
void KeepFilled(std::vector<T>& table, std::vector<T>& rows) {
    if (!rows.empty()) table = std::move(rows);
}

}  // namespace

void LoadConst(std::optional<dConst> data) {
    if (data) Const = *data;
}

// LoadPlayBox gives each box in this table a count, so this has to run before it.
void LoadBox(std::vector<dBox> rows) {
    AddNew(goods.dicBox, rows);
}

void LoadAwakenReward(std::vector<dAwakenReward> rows) {
    ReplaceByPlace(AwakenReward, rows);
}

// Built anew and keyed by type, not id. Types of 0 or less are left out, and of two rows with one
// type the last stays.
void LoadSysRobot(const std::vector<dSysRobot>& rows) {
    robots.sysRobot.Clear();
    for (auto& row : rows)
        if (row.type > 0) robots.sysRobot.Set(row.type, row);
}

void LoadAreas(std::vector<dArea> datas) {
    Areas = std::move(datas);
}

void LoadMonsters(std::vector<dMonster> rows) {
    Replace(stages.dicMonster, rows);
}

void LoadBgs(std::vector<dBg> rows) {
    Replace(stages.dicBg, rows);
}

void LoadBgms(std::vector<dBgm> rows) {
    Replace(stages.dicBgm, rows);
}

void LoadBookCount(std::vector<dBookCount> rows) {
    books.bookCounts = std::move(rows);
}

// Keyed by monster. A monster that is already there is skipped whole, so its level and count
// survive a second load of the table.
void LoadBook(std::vector<dBook> rows) {
    for (auto& row : rows) {
        const int monster = row.monId;
        if (books.dicBook.Contains(monster)) continue;
        // The way from a book's id to its monster, which LoadBookPlay needs for the player's rows.
        // It reads the id before the row is moved away below.
        books.dicBookIdMon.Set(row.id, monster);
        books.dicBookCount.Set(monster, 0);
        books.dicBook.Set(monster, std::move(row));
    }
}

// A known set is skipped before the index lists are touched, so loading the table again lists no
// id twice.
void LoadBookSet(std::vector<dBookSet> rows) {
    for (auto& row : rows) {
        const int id = row.id;
        if (books.dicBookSet.Contains(id)) continue;
        // List 0 holds every set; a set whose sub tab isn't 0 also goes into that tab's list. With
        // tab 2 the id stands in lists 0 and 2.
        books.bookSetTypeIndexList[0].push_back(id);
        if (const int tab = GetSubTab(row.abilityType))
            books.bookSetTypeIndexList[static_cast<size_t>(tab)].push_back(id);
        books.dicBookSet.Set(id, std::move(row));
    }
}

// The number of rates sets the number of rarities. Both tables and the lookup are emptied first,
// so nothing of an earlier load stays.
void LoadExtraAbility(const std::vector<dExtraRarity>& rates, const std::vector<dExtraAbility>& abilities) {
    weapons.extraRarityRates.clear();
    for (auto& rate : rates) weapons.extraRarityRates.push_back(rate.prop);
    weapons.extraAbilities.Clear();
    // One map for each rarity, from ability type to ability id; rarity n is entry n - 1.
    auto& ids = weapons.extraAbilityIds;
    ids.assign(rates.size(), {});
    // The order of the abilities matters. With three rarities, the first ability of a type is
    // entered in all three maps, whatever its own rarity. A later one of that type with rarity 2
    // then replaces the entry in the second map alone. A rarity outside 1 to 3 changes no map.
    for (auto& ability : abilities) {
        if (!weapons.extraAbilities.Contains(ability.id)) weapons.extraAbilities.Set(ability.id, ability);
        // The first ability of a type stands for every rarity that has none of its own.
        if (!ids.empty() && !ids[0].Contains(ability.abilityType))
            for (auto& rarity : ids) rarity.Set(ability.abilityType, ability.id);
        else if (ability.rarity >= 1 && ability.rarity <= static_cast<int>(ids.size()))
            ids[static_cast<size_t>(ability.rarity - 1)].Set(ability.abilityType, ability.id);
    }
}

void LoadCharStats(std::vector<dCharStat> datas) {
    Replace(charStats.dicCharStat, datas);
}

void LoadCharLvPoints(std::vector<dCharStat> datas) {
    Replace(charStats.dicCharLvPoint, datas);
}

void LoadGearGeneral(std::vector<dAwaken> awakens, std::vector<dTotalLvValue> lvEffects) {
    gearAwakens = std::move(awakens);
    gearLvEffects = std::move(lvEffects);
}

// Besides adding the new rows, finds the id of the best weapon, by rarity first and by grade
// within one rarity.
void LoadWeapons(std::vector<dGear> rows) {
    // The mark to beat: a row counts with a rarity above RMax, or with RMax itself and a grade
    // above 0. If none does, iWeaponLast stays 1; of equal rows the first is taken.
    std::pair best{cGoods::RMax, 0};
    weapons.iWeaponLast = 1;
    for (auto& row : rows)
        if (std::pair worth{row.rarity, row.grade}; worth > best) {
            best = worth;
            weapons.iWeaponLast = row.id;
        }
    // After the search, because this moves the rows away.
    AddNew(weapons.dicWeapon, rows);
}

void LoadGearTreasureProps(nProps props) {
    treasures.gearTreasurePropLvs = std::move(props.lv);
    treasures.gearTreasureProps = std::move(props.props);
}

void LoadGearTreasures(std::vector<dTreasure> rows) {
    AddNew(treasures.dicGearTreasure, rows);
}

void LoadArmor(std::vector<int> blueprints, std::vector<int> baseValues, std::vector<int> atks,
               std::vector<int> defs, std::vector<int> hps) {
    armorBlueprints = std::move(blueprints);
    armorBaseValues = std::move(baseValues);
    armorCoefficientAtks = std::move(atks);
    armorCoefficientDefs = std::move(defs);
    armorCoefficientHps = std::move(hps);
}

void LoadSupply(std::vector<int> rateGrades, std::vector<dSupply> levels) {
    supplyRateGrades = std::move(rateGrades);
    supplyLvs = std::move(levels);
}

void LoadSkills(std::vector<dSkillActive> rows) {
    Replace(skills.dicSkillActive, rows);
}

void LoadPets(std::vector<dPet> rows) {
    // The ids are noted first, since AddNew moves out the rows it takes.
    std::vector<int> ids;
    for (auto& row : rows) ids.push_back(row.id);
    AddNew(pets.dicPet, rows);
    for (int id : ids) pets.dicPet[id].awaken = 1;
}

void LoadPetSearch(std::vector<dPetSearch> rows) {
    ReplaceByPlace(pets.dicPetSearch, rows);
}

// Each list is judged alone: an empty one keeps its old table while the other is replaced.
void LoadMakeup(std::vector<dMakeup> efcs, std::vector<dMakeupEnhance> enhances) {
    KeepFilled(makeup.makeupEfcs, efcs);
    KeepFilled(makeup.makeupEnhances, enhances);
}

void LoadGacha(std::vector<dGachaLevel> weaponLvs, std::vector<int> weaponGrades,
               std::vector<dGachaLevel> skillLvs, std::vector<int> skillGrades,
               std::vector<dGachaLevel> petLvs, std::vector<int> petGrades) {
    // The order is fixed by position: weapons are entry 0, skills 1 and pets 2.
    gacha.kinds = {{{std::move(weaponLvs), std::move(weaponGrades)},
                    {std::move(skillLvs), std::move(skillGrades)},
                    {std::move(petLvs), std::move(petGrades)}}};
}

void LoadPlayerTitle(std::vector<dTitle> rows) {
    Replace(profile.sysProfileTitle, rows);
}

void LoadPlayerIcon(std::vector<dIcon> rows) {
    Replace(profile.sysProfileIcon, rows);
}

void LoadDailyQuest(std::vector<dQuest> rows) {
    Replace(quests.sysQuestDaily, rows);
}

void LoadRepeatQuest(std::vector<dQuest> rows) {
    Replace(quests.sysQuestRepeat, rows);
}

void LoadQuestMission(std::vector<dMission> rows) {
    ReplaceByPlace(quests.sysQuestMission, rows);
}

void LoadPass(std::vector<dPass> rows) {
    const DateTime now = TimeUtils::Now();
    for (auto& pass : rows) {
        // The number of pages, rounded up: 10 levels in units of 4 give 9 / 4 + 1 = 3. A unit of 0
        // is taken as 1, which avoids a division by zero.
        const int pages = (static_cast<int>(pass.levels.size()) - 1) / std::max(pass.passUnit, 1) + 1;
        pass.haveLvFrees.assign(static_cast<size_t>(pages), 0);
        pass.haveLvPaids.assign(static_cast<size_t>(pages), 0);
        // The pass's own end stands here until the player's record brings an earlier time.
        pass.refreshAt = pass.endAt;
        // An event that has begun becomes the current one, a later one waits as the next. Other
        // passes are keyed by condition, so each condition has one; passes of further types are
        // dropped.
        if (pass.passType == cGoods::PassTypeEvent)
            (pass.startAt <= now ? passes.passEvent : passes.passEventNext) = std::move(pass);
        else if (pass.passType == cGoods::PassTypeOne)
            passes.dicPass.Set(pass.condType, std::move(pass));
    }
}

void LoadShop(std::vector<dShop> rows) {
    for (auto& row : rows) {
        // An offer without rewards never gets into the shop.
        if (row.rewards.empty()) continue;
        row.refreshAt = DateTime::Max();
        const int id = row.id;
        auto* list = shop.shopIdList.Find(row.shopType);
        // Checked before the row is set below: afterwards the id would always be found and never
        // listed. A second load thus replaces the row without listing it twice. A type without a
        // list keeps its row unlisted.
        if (list && !shop.dicShop.Contains(id)) list->push_back(id);
        shop.dicShop.Set(id, std::move(row));
    }
}

void LoadPvp(dPvp data) {
    pvp.pvpRewards = std::move(data.missions);
    pvp.pvpTiers = std::move(data.tier);
    // A vector that was moved from may hold anything, so both are emptied before the rest of the
    // record is kept.
    data.missions.clear();
    data.tier.clear();
    pvpSys = std::move(data);
}

void LoadGuildSys(dGuildSys sys, std::vector<dGuildLv> levels, const std::vector<dGuildQuest>& missions) {
    guildSys = sys;
    guildLvs = std::move(levels);
    for (auto& mission : missions) {
        // A quest that is there stays with its totals; only new ones are added.
        if (guildQuests.Contains(mission.id)) continue;
        guildQuests.Set(mission.id, cGuildQuestTotal(mission));
        // The first quest with a condition answers for it: if quests 3 and 5 share one, it leads
        // to 3.
        if (!guildQuestConds.Contains(mission.condType)) guildQuestConds.Set(mission.condType, mission.id);
    }
}

void LoadGuildSysFacility(std::vector<dGuildFacilityLv> gun, std::vector<dGuildFacilityLv> aid,
                          std::vector<dGuildFacilityLv> food, std::vector<dGuildFacilityLv> cash) {
    // Callers find a facility by its place: gun, aid, food, cash.
    guildFacilityLvs = {std::move(gun), std::move(aid), std::move(food), std::move(cash)};
}

void LoadGuildSos(std::vector<dGuildSosStep> steps) {
    KeepFilled(guildSosSteps, steps);
}

void LoadArcadeStep(std::vector<BigInt> hps) {
    KeepFilled(arcadeHps, hps);
}

void LoadNotice(std::vector<dNotice> rows) {
    notices.noticeDatas = std::move(rows);
}

void LoadChatNotice(std::vector<dChatNotice> rows) {
    notices.chatNoticeDatas = std::move(rows);
}

}  // namespace DataHandler
