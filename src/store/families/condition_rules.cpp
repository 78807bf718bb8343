/*
 * Works out the number that a goal's condition is compared with, straight from the player's
 * current state, so that nothing has to be kept up to date between calls. Each row of the table
 * pairs a kind of condition with a small function that reads the state and with the way its value
 * is counted. The two public functions search this table first and turn to the rules in Goals only
 * for a kind that has no row here. Both use the same order, so a value and its counting rule come
 * from the same table. For the Goals rules, the player's records are first gathered into one
 * object.
 */
#include "store/families/condition_rules.h"

#include <algorithm>

#include "core/time_utils.h"
#include "data/rules/robot_rules.h"
#include "store/families/arcade.h"
#include "store/families/arena.h"
#include "store/families/books.h"
#include "store/families/boosts.h"
#include "store/families/char_stats.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/events.h"
#include "store/families/goods.h"
#include "store/families/guild.h"
#include "store/families/masks.h"
#include "store/families/night.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/profile.h"
#include "store/families/robots.h"
#include "store/families/skills.h"
#include "store/families/supply.h"
#include "store/families/tower.h"
#include "store/families/treasures.h"
#include "store/families/wardrobe.h"
#include "store/families/weapons.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

using Player = cPlayData;

// The -1 has the same meaning as in GetAchievementValue: the game doesn't count this.
int UnknownValue(const nAchievement&) {
    return -1;
}
// Unlike UnknownValue, this shows a goal with no progress. The kinds that use it have the counting
// rule Never.
int Zero(const nAchievement&) {
    return 0;
}

// Returns a field of a record.
template <auto& record, auto field>
int FieldOf(const nAchievement&) {
    // The record and the field are template arguments, so one function serves many rows of the
    // table. The field is read at each call, not when the table is built.
    return (*record).*field;
}
template <auto& record, auto field>
int EqualsField(const nAchievement& goal) {
    // Ids have no order, so they are tested for equality. If the goal asks for icon 7, the value
    // is 1 while icon 7 is in use, and 0 for icon 8.
    return (*record).*field == goal.condValue;
}
// Returns a counter of the current mission.
template <auto count>
int MissionCount(const nAchievement&) {
    return PlayerTotalRecord->missionRecord.*count;
}

// Returns the levels that were gained, without the first one, which every item has from the start.
template <auto& levels, auto& items>
int LevelsGained(const nAchievement&) {
    // Both totals have to cover the same items. Three weapons at levels 1, 4 and 2 have 7 levels,
    // and 7 - 3 gives 4 gained levels.
    return levels - items;
}
template <auto& table>
int LevelsGainedIn(const nAchievement&) {
    // The sum has 64 bits, so that many high levels can't overflow it before it is clamped.
    int64_t sum = 0;
    for (auto& [id, row] : table) {
        // Decided at compile time: tables whose rows have no `have` field compile without this
        // test, and all of their rows count.
        if constexpr (requires { row.have; })
            if (!row.have) continue;
        // A level of 0 is raised to 1 first, or the row would take 1 away from the sum. Levels 0,
        // 1 and 5 add 0, 0 and 4.
        sum += std::max(row.level, 1) - 1;
    }
    return ClampToInt(sum);
}
template <ePointEnhanceType stat>
int PointStatLevel(const nAchievement&) {
    // This is the level itself, with the first one included. A stat at level 1 gives 1 here, but
    // adds 0 to EnhancePointAll. A stat that isn't in the table gives 0.
    return GetPointStatLevel(int(stat));
}

int AwakeningsWon(const nAchievement&) {
    // The trial's level is one ahead of this value: level 3 gives 2.
    return dungeons.awakeningTrial.state->lv - 1;
}

// Returns whether the player has at least `min` weapons of a rarity.
template <size_t rarityIndex, int min>
int HasWeapons(const nAchievement&) {
    // The size is tested first, so a rarity without a count gives 0 instead of a read past the
    // end.
    return rarityIndex < weapons.ownedByRarity.size() && weapons.ownedByRarity[rarityIndex] >= min;
}
int HasAllWeapons(const nAchievement&) {
    // Equals four weapons in each of the seven rarities that the rules below check. If weapons are
    // added to the game, this has to grow, or the goal is met too early.
    constexpr int all = 28;
    int sum = 0;
    for (int count : weapons.ownedByRarity) sum += count;
    return sum >= all;
}
int HasEquippedWeapon(const nAchievement&) {
    // -1 stands for no weapon, so 0 counts as an equipped one.
    return PlayData->weapon != -1;
}
template <auto presets, auto use>
int HasFilledSlot(const nAchievement&) {  // Returns whether a slot of the set in use is filled.
    // Only the set in use matters. Filling a slot of another set leaves the value at 0 until the
    // player switches to that set.
    const auto ids = PresetOf((*PlayData).*presets, (*PlayData).*use);
    return CountIf(ids, [](int id) { return id >= 0; }) > 0;
}
int HasEquippedPotion(const nAchievement&) {
    // An entry can be an empty list, so that is tested before its first element is read. A
    // negative first element counts as no potion.
    return CountIf(night.equippedPotions.potion,
                   [](auto& path) { return !path.empty() && path.front() >= 0; }) > 0;
}

int OwnsOutfit(const nAchievement& goal) {
    // For goals about owning one thing, `condValue` is the id of that thing and not an amount. The
    // value is therefore only 0 or 1, and the table counts it as YesOrNo.
    return wardrobe.outfits.Has(goal.condValue);
}
int CountOutfits(const nAchievement&) {
    return CountIf(wardrobe.outfits.rows, [](auto& row) { return row.second.have; });
}
int OwnsOutfitSet(const nAchievement& goal) {
    return wardrobe.outfits.HasSet(goal.condValue);
}
int CountOutfitSets(const nAchievement&) {
    return CountIf(wardrobe.outfits.sets, [](auto& row) { return wardrobe.outfits.HasSet(row.first); });
}
// The hero wears outfit 1 and weapon skin 1 from the start.
template <int cPlayCostume::* look>
int WearsSkin(const nAchievement&) {
    // Only the present look is read, so the value drops back to 0 when the hero changes back to
    // skin 1.
    return (*PlayCostume).*look > 1;
}

int OwnsPet(const nAchievement& goal) {
    const dPet* pet = GetPet(goal.condValue);
    // An id that isn't in the table gives 0, like a pet that the player doesn't have.
    return pet && pet->have;
}
int IsOnExpedition(const nAchievement&) {
    return CountIf(pets.expeditions, [](auto& team) { return team.isSearching; }) > 0;
}
int HasBook(const nAchievement& goal) {
    const dBook* book = GetBook(goal.condValue);
    // Rows exist for books that the player doesn't have yet, at level 0. CountBooks uses the same
    // test, so both kinds of goals agree.
    return book && book->lv > 0;
}
int CountBooks(const nAchievement&) {
    return CountIf(books.rows, [](auto& row) { return row.second.lv > 0; });
}
int BookLevels(const nAchievement&) {
    return books.levels;
}
int HasBookSet(const nAchievement& goal) {
    const dBookSet* set = GetBookSet(goal.condValue);
    return set && set->lv > 0;
}

// Returns a copy, because without a robot the result is a temporary default record, to which a
// reference would dangle.
cPlayRobot FirstRobot() {
    const cPlayRobot* robot = GetRobotState(1);
    return robot ? *robot : cPlayRobot();
}
int OwnsRobot(const nAchievement&) {
    return FirstRobot().have;
}
int RobotEnhancements(const nAchievement&) {
    constexpr int enhancementsPerLevel = 5;
    // Full levels count as five enhancements each, and the experience adds those of the current
    // level. Level 3 with experience for two enhancements gives 5 x 2 + 2 = 12. The division drops
    // an unfinished enhancement.
    return enhancementsPerLevel * (FirstRobot().lv - 1) + FirstRobot().exp / RobotRules::ExpPerEnhancement;
}
const cPlayMine& FirstMine() {
    // Goals about mines look at mine 1 only, whatever other rows the table has.
    return RowOf(dungeons.mines, 1, "mine");
}
int MineLevelUps(const nAchievement&) {
    return FirstMine().lv - 1;
}
int HasMinedToday(const nAchievement&) {
    // A time from an earlier day gives 0, so the goal has to be met anew each day.
    return FirstMine().getAt > TimeUtils::Today();
}

// `joinCnt` counts the remaining nights of today. A night that ends after midnight doesn't lower it, so the
// guide also counts the best grade, which every night leaves behind.
int CountNights(const nAchievement& goal) {
    // With 3 nights a day and 1 remaining, this is 2. More remaining nights than the daily number
    // would make it negative, which the lower limit of 0 prevents.
    const int today = std::max(Const->HordeNightEnterCount - night.state.joinCnt, 0);
    // A best grade counts as one night at most: 0 nights today become 1, but 2 stay 2. Daily
    // quests leave it out, because the grade may come from an earlier day.
    return goal.contentType == eContentType::DailyQuest ? today
                                                        : std::max(today, int(night.state.bestRank > 0));
}
int HasNightRank(const nAchievement& goal) {
    return night.state.bestRank >= goal.condValue;  // It is a grade, so a higher one is better.
}
int IsInGuild(const nAchievement&) {
    return guild.membership->guildId > 0;
}
int HasAttendedGuild(const nAchievement&) {
    // `reattendAt` lies in the future after the player has attended. The guild is tested too, so
    // that the time left over from a former guild doesn't count.
    return guild.membership->guildId > 0 && guild.membership->reattendAt > TimeUtils::Now();
}

int CountGemsUsed(const nAchievement&) {
    // One number is widened before the addition. Two counts of 1.5 billion would overflow an int,
    // while the 64-bit sum is 3 billion and is then clamped.
    return ClampToInt(int64_t(UsedGoods->diaPaid) + UsedGoods->diaFree);
}
int UsesAutoSkills(const nAchievement&) {
    return conditions.autoSkills;
}
template <size_t... boost>  // Indexes in BoostRules::Boosts.
int HasBoost(const nAchievement&) {
    // One running boost of the listed ones is enough. In the table below, index 0 is attack, 1 is
    // gold and 2 is experience, which isn't the order of its rows.
    return ((boosts.state->adTimer[boost] > 0) || ...);
}
// Checks icons and titles that no goal earns, such as those sold in the shop.
int OwnsIconOrTitle(const nAchievement& goal) {
    // The content type chooses the table and `goal.id` the row; `condValue` plays no part. If
    // neither an icon nor a title is found, the result is 0.
    const dIcon* icon = goal.contentType == eContentType::Icon ? GetPlayerIcon(goal.id) : nullptr;
    const dTitle* title = goal.contentType == eContentType::Title ? GetPlayerTitle(goal.id) : nullptr;
    return icon ? icon->have : title && title->have;
}

struct Rule {
    eCondition kind;
    // A plain function pointer, so a row can't carry data for its function. That is why fields,
    // rarities and boosts are template arguments.
    int (*value)(const nAchievement& goal);
    // Rows with only two entries get the default rule.
    Goals::CountingRule counting{};
};

using enum eCondition;
using Goals::Meets, Goals::Repeats;
using PointStat = ePointEnhanceType;
// IsYesNo returns true for Reach and YesOrNo, so a kind that is given one of these is shown in
// texts without its number.
constexpr Goals::CountingRule Never{Meets::Never}, Reach{Meets::Reach}, YesOrNo{Meets::YesOrNo},
    Repeatable{Meets::Count, Repeats::Quests}, AlwaysRepeats{Meets::Count, Repeats::Always};

// Sorted by condition.
constexpr Rule Rules[] = {
    {PlayerAwaken, AwakeningsWon},
    {EliteCnt, Zero, Never},
    {BossCnt, Zero, Never},
    {MonsterCntNew, MissionCount<&MissionRecord::MonsterKillCnt>},
    {EquipLvAll, LevelsGained<weapons.weaponLevels, weapons.weaponsOwned>, Repeatable},
    {EquipLvWeapon, LevelsGained<weapons.weaponLevels, weapons.weaponsOwned>, Repeatable},
    {EquipLvTreasure, LevelsGained<treasures.treasureLevels, treasures.treasuresOwned>, Repeatable},
    {SkillEquip, HasFilledSlot<&Player::skillPresets, &Player::usePreset>, YesOrNo},
    {SkillLvAll, LevelsGained<skills.skillLevels, skills.skillsOwned>, Repeatable},
    {SkillLvActive, LevelsGained<skills.activeLevels, skills.activesOwned>, Repeatable},
    {SkillLvPassive, LevelsGained<skills.passiveLevels, skills.passivesOwned>, Repeatable},
    {CosHave, OwnsOutfit, YesOrNo},
    {CosCnt, CountOutfits},
    {CosSetHave, OwnsOutfitSet, YesOrNo},
    {CosSetCnt, CountOutfitSets},
    {EquipCosOutfit, WearsSkin<&cPlayCostume::outfitId>, YesOrNo},
    {EquipCosWeapon, WearsSkin<&cPlayCostume::weaponId>, YesOrNo},
    {EnhanceGoldAll, LevelsGainedIn<charStats.goldStats>},
    {EnhancePointAll, LevelsGainedIn<charStats.pointStats>},
    {EnhancePointAtk, PointStatLevel<PointStat::Atk>},
    {EnhancePointHp, PointStatLevel<PointStat::Hp>},
    {EnhancePointMov, PointStatLevel<PointStat::Mov>},
    {EnhancePointSpd, PointStatLevel<PointStat::Spd>},
    {EnhancePointGoldDropRate, PointStatLevel<PointStat::GoldRate>},
    {EnhancePointExpDropRate, PointStatLevel<PointStat::ExpRate>},
    {EnhancePointChestDropRate, PointStatLevel<PointStat::ChestRate>},
    {EnhanceGoldAllCount, UnknownValue, Never},
    {EnhancePointAllCount, UnknownValue, Never},
    {EnhancePointAtkCount, PointStatLevel<PointStat::Atk>, AlwaysRepeats},
    {EnhancePointHpCount, PointStatLevel<PointStat::Hp>, AlwaysRepeats},
    {EnhancePointMovCount, PointStatLevel<PointStat::Mov>, AlwaysRepeats},
    {EnhancePointSpdCount, PointStatLevel<PointStat::Spd>, AlwaysRepeats},
    {EnhancePointGoldDropRateCount, PointStatLevel<PointStat::GoldRate>, AlwaysRepeats},
    {EnhancePointExpDropRateCount, PointStatLevel<PointStat::ExpRate>, AlwaysRepeats},
    {EnhancePointChestDropRateCount, PointStatLevel<PointStat::ChestRate>, AlwaysRepeats},
    {EquipHaveWeaponAll, HasAllWeapons, YesOrNo},
    {EquipHaveWeaponD, HasWeapons<0, 4>, YesOrNo},
    {EquipHaveWeaponC, HasWeapons<1, 4>, YesOrNo},
    {EquipHaveWeaponB, HasWeapons<2, 4>, YesOrNo},
    {EquipHaveWeaponA, HasWeapons<3, 4>, YesOrNo},
    {EquipHaveWeaponS, HasWeapons<4, 4>, YesOrNo},
    {EquipHaveWeaponSS, HasWeapons<5, 4>, YesOrNo},
    {EquipHaveWeaponSR, HasWeapons<6, 4>, YesOrNo},
    {EquipHaveWeaponNOne, HasWeapons<0, 1>, YesOrNo},
    {EquipHaveWeaponROne, HasWeapons<1, 1>, YesOrNo},
    {EquipHaveWeaponEOne, HasWeapons<2, 1>, YesOrNo},
    {EquipHaveWeaponUOne, HasWeapons<3, 1>, YesOrNo},
    {EquipHaveWeaponHOne, HasWeapons<5, 1>, YesOrNo},  // H stands for SS, and L for S.
    {EquipHaveWeaponLOne, HasWeapons<4, 1>, YesOrNo},
    {EquipHaveWeaponMOne, HasWeapons<6, 1>, YesOrNo},
    {SupplyUseNew, MissionCount<&MissionRecord::SupplyUseCntNew>},
    {EquipArmorAny, HasFilledSlot<&Player::armorPresets, &Player::useArmorPreset>, YesOrNo},
    {EquipWeapon, HasEquippedWeapon, YesOrNo},
    {EnhanceGear, Zero, Never},
    {EnhanceWeapon, LevelsGainedIn<weapons.rows>},
    {EnhanceTreasure, LevelsGainedIn<treasures.rows>},
    {PetHave, OwnsPet, YesOrNo},
    {EquipPet, HasFilledSlot<&Player::petPresets, &Player::usePetPreset>, YesOrNo},
    {PetEnhance, LevelsGainedIn<pets.rows>},
    {PetSearch, IsOnExpedition, YesOrNo},
    {EquipIcon, EqualsField<PlayData, &Player::playerIcon>, YesOrNo},
    {EquipTitle, EqualsField<PlayData, &Player::playerTitle>, YesOrNo},
    {GetRobot, OwnsRobot, YesOrNo},
    {EnhanceRobot, RobotEnhancements},
    {EnhanceMine, MineLevelUps},
    {GetMineBolt, HasMinedToday, YesOrNo},
    {GachaWeaponNew, MissionCount<&MissionRecord::GachaWeaponCnt>},
    {GachaSkillNew, MissionCount<&MissionRecord::GachaSkillCnt>},
    {GachaPetNew, MissionCount<&MissionRecord::GachaPetCnt>},
    {GachaTreasureNew, MissionCount<&MissionRecord::GachaTreasureCnt>},
    {MakeupTotalLevel, FieldOf<masks.state, &cMakeup::lv>},
    {MakeupEnhanceCount, Zero, Never},
    {MakeupRateCount, Zero, Never},
    {SignBook, HasBook, YesOrNo},
    {BookTotalLevel, BookLevels},
    {SignBookCount, CountBooks},
    {SignBookSet, HasBookSet, YesOrNo},
    {TryTower, FieldOf<tower.state, &cTowerPlay::joinCnt>},
    {TowerStage, FieldOf<tower.state, &cTowerPlay::clearFloor>, Reach},
    {TryHordeNight, CountNights},
    {HordeNightRank, HasNightRank, YesOrNo},
    {EquipPotion, HasEquippedPotion, YesOrNo},
    {GuildJoin, IsInGuild, YesOrNo},
    {GuildAttend, HasAttendedGuild, YesOrNo},
    {PvpTry, FieldOf<arena.state, &cPvpPlay::totalTry>},
    {PvpClear, FieldOf<arena.state, &cPvpPlay::totalClear>},
    {UseDia, CountGemsUsed},
    {AutoBattle, UsesAutoSkills, YesOrNo},
    {ActivateADbuff, HasBoost<0, 1, 2>, YesOrNo},
    {ActivateADbuffAtk, HasBoost<0>, YesOrNo},
    {ActivateADbuffExp, HasBoost<2>, YesOrNo},
    {ActivateADbuffGold, HasBoost<1>, YesOrNo},
    {ADbuffAtkLv, FieldOf<boosts.state, &cAdBuffLevel::atkLv>},
    {ADbuffExpLv, FieldOf<boosts.state, &cAdBuffLevel::expLv>},
    {ADbuffGoldLv, FieldOf<boosts.state, &cAdBuffLevel::goldLv>},
    {Etc, OwnsIconOrTitle, Never},
};
// RuleOf uses a binary search, which could miss a row that is out of order. This turns such a
// mistake into a build error. Two rows of the same kind pass, and the first one is then used.
static_assert(std::ranges::is_sorted(Rules, {}, &Rule::kind));

const Rule* RuleOf(eCondition kind) {
    const auto* rule = std::ranges::lower_bound(Rules, kind, {}, &Rule::kind);
    // The search returns the first row that isn't below `kind`. That can be the end or the row of
    // a higher kind, so both are tested, the end first.
    return rule != std::end(Rules) && rule->kind == kind ? rule : nullptr;
}

Goals::Records PlayerRecords() {
    // The values are matched to the fields of Goals::Records by position, so their order here has
    // to follow that type.
    Goals::Records records{*PlayData,
                           *PlayerTotalRecord,
                           *PlayerDailyRecord,
                           *PlaySupply,
                           *arcade.state,
                           *dungeons.goldVault.state,
                           *dungeons.stoneQuarry.state,
                           *dungeons.boltFactory.state,
                           *dungeons.petMeadow.state,
                           *dungeons.maskTemple.state};
    // The index is the stat's id. Ids start at 1, so element 0 isn't filled.
    for (size_t stat = 1; stat < records.goldLevels.size(); stat++)
        records.goldLevels[stat] = GetGoldStatLevel(int(stat));
    return records;
}

}  // namespace

const Goals::CountingRule* FindCountingRule(eCondition kind) {
    const Rule* rule = RuleOf(kind);
    // The pointer leads into a constant table, so it stays valid and the caller doesn't own it.
    return rule ? &rule->counting : Goals::FindCountingRule(kind);
}

int64_t GetTotalAchievementValue(const nAchievement& goal) {
    const Rule* rule = RuleOf(goal.condition);
    // The records are gathered only when the kind has no row in the table above.
    return rule ? rule->value(goal) : Goals::ValueOf(goal, PlayerRecords());
}

}  // namespace DataHandler
