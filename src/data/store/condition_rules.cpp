/*
 * Ties each kind of condition to a function that reads the progress from the store, and to the way
 * that number is held against the goal. The functions are small templates, given a record and a
 * field as template arguments, so the whole table is a constant. RuleOf finds a row by binary
 * search and hands it out; the number is worked out afresh at each call, with nothing kept here.
 * The records are read without a null check, so the store must be filled before a rule's function
 * is called.
 */
#include "data/store/condition_rules.h"

#include <algorithm>

#include "core/time_utils.h"
#include "data/store/arcade.h"
#include "data/store/books.h"
#include "data/store/char_stats.h"
#include "data/store/conditions.h"
#include "data/store/costumes.h"
#include "data/store/dungeons.h"
#include "data/store/events.h"
#include "data/store/goods.h"
#include "data/store/guild.h"
#include "data/store/makeup.h"
#include "data/store/night.h"
#include "data/store/pets.h"
#include "data/store/player.h"
#include "data/store/profile.h"
#include "data/store/pvp.h"
#include "data/store/robots.h"
#include "data/store/rows.h"
#include "data/store/skills.h"
#include "data/store/stages.h"
#include "data/store/tower.h"
#include "data/store/treasures.h"
#include "data/store/weapons.h"

namespace DataHandler {

namespace {

using Goal = const nAchievement&;
using Total = cTotalRecord;
using Daily = cDailyRecord;
using Local = MissionRecord;
using Player = cPlayData;
using Dungeon = cPlayerDungeonInfo;

// Daily quests count from the daily record, where other goals count from the total one.
bool Today(Goal goal) {
    return goal.contentType == eContentType::DailyQuest;
}

// Stands in rows marked Never, where no number can be given.
int Unknown(Goal) {
    return -1;
}
int Zero(Goal) {
    return 0;
}

// A field of a record that the store holds.
template <auto& record, auto field>
int In(Goal) {
    // The template argument is the store's own variable, not what it points to, so a record that
    // was replaced by a later load is found as well.
    return (*record).*field;
}
template <auto& record, auto field>
int Wears(Goal goal) {
    // Gives 1 or 0, as do the other functions whose rows are marked YesOrNo.
    return (*record).*field == goal.condValue;
}
template <auto total>
int InAll(Goal) {
    return (*PlayerTotalRecord).*total;
}
template <auto total, auto daily>
int InAllOrToday(Goal goal) {
    return Today(goal) ? (*PlayerDailyRecord).*daily : (*PlayerTotalRecord).*total;
}
template <auto count>
int OnDevice(Goal) {
    // These counters live in missionRecord, apart from the totals around it.
    return PlayerTotalRecord->missionRecord.*count;
}
int Hours(Goal) {
    // The record is in minutes, and a started hour does not count: 150 gives 2.
    return PlayerTotalRecord->playTime / 60;
}
int Attended(Goal goal) {
    // A mission counts today's attendance like a daily quest, which is why Today alone is not
    // enough here.
    const bool today = Today(goal) || goal.contentType == eContentType::QuestMission;
    return today ? PlayerDailyRecord->attendCnt : PlayerTotalRecord->attendCnt;
}
int Summons(Goal goal) {
    const Daily& today = *PlayerDailyRecord;
    const Total& all = *PlayerTotalRecord;
    // Widening the first number makes the whole sum 64 bits wide, so it cannot overflow before
    // ToCount turns it into a count.
    return ToCount(Today(goal) ? int64_t(today.gachaWeaponCnt) + today.gachaTreasureCnt + today.gachaSkillCnt
                               : int64_t(all.gachaWeaponCnt) + all.gachaSkillCnt);
}

// Levels that were gained: the first one comes with the item.
template <auto& levels, auto& items>
int Gained(Goal) {
    // Three items at levels 1, 4 and 2 give 7 - 3 = 4. It works from sums the store already keeps,
    // so no table is walked.
    return levels - items;
}
template <auto& table>
int GainedIn(Goal) {
    int64_t sum = 0;
    for (auto& [id, row] : table) {
        // Rows with a `have` flag count only when owned; for a row type without one the test is
        // left out and each row counts.
        if constexpr (requires { row.have; })
            if (!row.have) continue;
        // A level of 0 counts like 1, so that it adds nothing instead of taking one away: levels
        // 0, 1 and 5 give 4.
        sum += std::max(row.level, 1) - 1;
    }
    return ToCount(sum);
}
template <eGoldEnhanceType line>
int Gold(Goal) {
    return GetGoldLineLevel(static_cast<int>(line));
}
template <eGoldEnhanceType line, auto today>
int Trained(Goal goal) {
    // A daily quest asks for today's training, any other goal for the level the line has reached.
    return Today(goal) ? (*PlayerDailyRecord).*today : Gold<line>(goal);
}
template <ePointEnhanceType line>
int Point(Goal) {
    return GetPointLineLevel(static_cast<int>(line));
}

template <auto count, auto&... dungeon>
int Runs(Goal) {
    // Adds the same counter over the dungeons listed. At least one must be given, since a sum over
    // an empty pack does not compile.
    return ToCount((int64_t((*dungeon).*count) + ...));
}
template <auto&... dungeon>
int Wins(Goal goal) {
    // Picks the counter first and leaves the adding to Runs, so both cases cover the same
    // dungeons.
    return Today(goal) ? Runs<&Dungeon::dailyClear, dungeon...>(goal)
                       : Runs<&Dungeon::totalClear, dungeon...>(goal);
}
template <auto& dungeon>
int Cleared(Goal goal) {
    // The level must be past the goal: at level 5, stage 4 is cleared and stage 5 is not.
    return dungeon->lv > goal.condValue;
}
int Awakened(Goal) {
    // The level starts at 1, which stands for no awakening yet.
    return dungeons.awaken.play->lv - 1;
}

// Owned weapons of a rarity, at least so many.
template <size_t rarity, int least>
int Weapons(Goal) {
    // The size is checked first, as ownedWeapons may have no entry for that rarity; then the
    // answer is 0.
    return rarity < weapons.ownedWeapons.size() && weapons.ownedWeapons[rarity] >= least;
}
int AllWeapons(Goal) {
    // Seven rarities of four weapons each, matching the rows below that ask for four of rarities 0
    // to 6. A new rarity or a fifth weapon changes this number too.
    constexpr int all = 28;
    int sum = 0;
    for (int count : weapons.ownedWeapons) sum += count;
    return sum >= all;
}
int Weapon(Goal) {
    // -1 marks an empty hand; 0 is a valid id.
    return PlayData->weapon != -1;
}
template <auto presets, auto use>
int Any(Goal) {  // of a preset's slots is filled
    // Only the preset in use is looked at: one member holds the presets, the other says which of
    // them is on.
    const auto ids = PresetOf((*PlayData).*presets, (*PlayData).*use);
    // Negative ids are empty slots, and one filled slot is enough.
    return CountIf(ids, [](int id) { return id >= 0; }) > 0;
}
int Potion(Goal) {
    // An empty path has no first element to read, so that is tested before front(). A slot counts
    // when its first id is not negative.
    return CountIf(night.equippedPotions.potion,
                   [](auto& path) { return !path.empty() && path.front() >= 0; }) > 0;
}

int Outfit(Goal goal) {
    return costumes.cloth.Has(goal.condValue);
}
int Outfits(Goal) {
    return CountIf(costumes.cloth.rows, [](auto& row) { return row.second.have; });
}
int OutfitSet(Goal goal) {
    return costumes.cloth.HasSet(goal.condValue);
}
int OutfitSets(Goal) {
    // HasSet is asked set by set, so this count and OutfitSet cannot disagree about when a set is
    // complete.
    return CountIf(costumes.cloth.sets, [](auto& row) { return costumes.cloth.HasSet(row.first); });
}
template <int cPlayCostume::*look>
int Dressed(Goal) {
    // Id 1 does not count as dressed up, only higher ones do.
    return (*PlayCostume).*look > 1;
}

int Pet(Goal goal) {
    const dPet* pet = GetPet(goal.condValue);
    // An unknown pet gives 0, the same as one that is not owned.
    return pet && pet->have;
}
int Searching(Goal) {
    return CountIf(pets.searches, [](auto& slot) { return slot.isSearching; }) > 0;
}
int Book(Goal goal) {
    // The goal's value is a monster, not a book's id, because GetBook looks up by monster.
    const dBook* book = GetBook(goal.condValue);
    return book && book->lv > 0;
}
int Books(Goal) {
    // Books are listed from the start, so the level tells which ones are signed: 0 means not yet.
    return CountIf(books.rows, [](auto& row) { return row.second.lv > 0; });
}
int BookLevels(Goal) {
    return books.levels;
}
int BookSet(Goal goal) {
    const dBookSet* set = GetBookSet(goal.condValue);
    return set && set->lv > 0;
}

cPlayRobot FirstRobot() {
    const cPlayRobot* robot = GetPlayRobot(1);
    return robot ? *robot : cPlayRobot();
}
int Robot(Goal) {
    return FirstRobot().have;
}
int RobotSteps(Goal) {
    // A level is worth five steps and every full 20 exp one more; taking off 5 makes level 1 start
    // at 0. Level 3 with 40 exp gives 15 + 2 - 5 = 12.
    return 5 * FirstRobot().lv + FirstRobot().exp / 20 - 5;
}
const cPlayMine& FirstMine() {
    // The goals on the mine look at mine 1 only.
    return RowOf(dungeons.mines, 1, "mine");
}
int MineSteps(Goal) {
    // Level 1 is where a mine starts, so it counts as no step.
    return FirstMine().lv - 1;
}
int MinedToday(Goal) {
    return FirstMine().getAt > TimeUtils::Today();
}

int MostStage(Goal) {
    return GetMaxStage();
}
int Nights(Goal) {  // entries used today
    // joinCnt holds the entries still left: with 3 a day and 1 left, 2 were used. Entries beyond
    // the daily number would make this negative, so it stops at 0.
    return std::max(Const->HordeNightEnterCount - night.play.joinCnt, 0);
}
int NightRank(Goal goal) {
    return night.play.bestRank >= goal.condValue;
}
int ArcadeBest(Goal) {
    // The best score is a BigInt, while rules work in int.
    return arcade.play->bestPoint.ToInt();
}
int ArcadeTried(Goal) {
    // There is no counter of tries here, so any score above 0 serves as the sign of one.
    return arcade.play->bestPoint > 0;
}
int InGuild(Goal) {
    return guild.membership->guildId > 0;
}
int GuildAttended(Goal) {
    // reattendAt is when the next attendance opens; while that lies ahead, the current one has
    // been made. The guild is tested first, so a time left over without a guild does not count.
    return guild.membership->guildId > 0 && guild.membership->reattendAt > TimeUtils::Now();
}

int GemsUsed(Goal) {
    // Reads what was spent, not what is held, and adds paid and free gems in 64 bits.
    return ToCount(int64_t(UsedGoods->diaPaid) + UsedGoods->diaFree);
}
int AutoSkills(Goal) {
    return conditions.autoSkills;
}
template <size_t... buff>
int Buff(Goal) {
    // True as soon as one of the listed timers is still running, so the same function serves a
    // single buff and all three.
    return ((events.adBuffs->adTimer[buff] > 0) || ...);
}
int Owned(Goal goal) {
    // Looked up by the goal's own id, not by condValue, and only in the table its content type
    // names. The other pointer stays null.
    const dIcon* icon = goal.contentType == eContentType::Icon ? GetPlayerIcon(goal.id) : nullptr;
    const dTitle* title = goal.contentType == eContentType::Title ? GetPlayerTitle(goal.id) : nullptr;
    // With neither found the result is 0, since title is tested before it is read.
    return icon ? icon->have : title && title->have;
}

using enum eCondition;
using enum Meets;
using GoldLine = eGoldEnhanceType;
using PointLine = ePointEnhanceType;
// Short names for the two counters that the dungeon rows below hand to Runs.
constexpr auto Tries = &Dungeon::totalTry;
constexpr auto Clears = &Dungeon::totalClear;

// Every kind but the openings below, by its number.
constexpr ConditionRule rules[] = {
    {StageClear, MostStage, Beyond},
    {PlayerLv, In<PlayData, &Player::playerLv>},
    {PlayerAwaken, Awakened},
    {PlayTimeM, InAllOrToday<&Total::playTime, &Daily::playTime>},
    {PlayTimeH, Hours},
    {PlayAttend, Attended},
    {StageClearCnt, InAll<&Total::stageClearCnt>, Count, Repeats::Quests},
    {MonsterCnt, InAllOrToday<&Total::monsterKill, &Daily::monsterKill>, Count, Repeats::Quests},
    {EliteCnt, Zero, Never},
    {BossCnt, Zero, Never},
    {MonsterCntNew, OnDevice<&Local::MonsterKillCnt>},
    {EquipLvAll, Gained<weapons.weaponLevels, weapons.weaponsOwned>, Count, Repeats::Quests},
    {EquipLvWeapon, Gained<weapons.weaponLevels, weapons.weaponsOwned>, Count, Repeats::Quests},
    {EquipLvTreasure, Gained<treasures.treasureLevels, treasures.treasuresOwned>, Count, Repeats::Quests},
    {SkillEquip, Any<&Player::skillPresets, &Player::usePreset>, YesOrNo},
    {SkillLvAll, Gained<skills.skillLevels, skills.skillsOwned>, Count, Repeats::Quests},
    {SkillLvActive, Gained<skills.activeLevels, skills.activesOwned>, Count, Repeats::Quests},
    {SkillLvPassive, Gained<skills.passiveLevels, skills.passivesOwned>, Count, Repeats::Quests},
    {CosHave, Outfit, YesOrNo},
    {CosCnt, Outfits},
    {CosSetHave, OutfitSet, YesOrNo},
    {CosSetCnt, OutfitSets},
    {EquipCosOutfit, Dressed<&cPlayCostume::outfitId>, YesOrNo},
    {EquipCosWeapon, Dressed<&cPlayCostume::weaponId>, YesOrNo},
    {EnhanceGoldAll, GainedIn<charStats.goldLines>},
    {EnhanceGoldAtk, Trained<GoldLine::Atk, &Daily::enhanceGoldAtk>, Count, Repeats::Quests},
    {EnhanceGoldHp, Trained<GoldLine::Hp, &Daily::enhanceGoldHp>, Count, Repeats::Quests},
    {EnhanceGoldDef, Gold<GoldLine::Def>, Count, Repeats::Quests},
    {EnhanceGoldCrtRate, Gold<GoldLine::CrtRate>, Count, Repeats::Quests},
    {EnhanceGoldCrtDam, Gold<GoldLine::CrtDam>, Count, Repeats::Quests},
    {EnhanceGoldPierce, Gold<GoldLine::Pierce>, Count, Repeats::Quests},
    {EnhancePointAll, GainedIn<charStats.pointLines>},
    {EnhancePointAtk, Point<PointLine::Atk>},
    {EnhancePointHp, Point<PointLine::Hp>},
    {EnhancePointMov, Point<PointLine::Mov>},
    {EnhancePointSpd, Point<PointLine::Spd>},
    {EnhancePointGoldDropRate, Point<PointLine::GoldRate>},
    {EnhancePointExpDropRate, Point<PointLine::ExpRate>},
    {EnhancePointChestDropRate, Point<PointLine::ChestRate>},
    {EnhanceGoldAllCount, Unknown, Never},
    {EnhanceGoldAtkCount, Gold<GoldLine::Atk>, Count, Repeats::Always},
    {EnhanceGoldHpCount, Gold<GoldLine::Hp>, Count, Repeats::Always},
    {EnhanceGoldDefCount, Gold<GoldLine::Def>, Count, Repeats::Always},
    {EnhanceGoldCrtRateCount, Gold<GoldLine::CrtRate>, Count, Repeats::Always},
    {EnhanceGoldCrtDamCount, Gold<GoldLine::CrtDam>, Count, Repeats::Always},
    {EnhanceGoldPierceCount, Gold<GoldLine::Pierce>, Count, Repeats::Always},
    {EnhancePointAllCount, Unknown, Never},
    {EnhancePointAtkCount, Point<PointLine::Atk>, Count, Repeats::Always},
    {EnhancePointHpCount, Point<PointLine::Hp>, Count, Repeats::Always},
    {EnhancePointMovCount, Point<PointLine::Mov>, Count, Repeats::Always},
    {EnhancePointSpdCount, Point<PointLine::Spd>, Count, Repeats::Always},
    {EnhancePointGoldDropRateCount, Point<PointLine::GoldRate>, Count, Repeats::Always},
    {EnhancePointExpDropRateCount, Point<PointLine::ExpRate>, Count, Repeats::Always},
    {EnhancePointChestDropRateCount, Point<PointLine::ChestRate>, Count, Repeats::Always},
    {ChangeAbility, InAll<&Total::changeAbility>, Count, Repeats::Quests},
    {EquipHaveWeaponAll, AllWeapons, YesOrNo},
    {EquipHaveWeaponD, Weapons<0, 4>, YesOrNo},
    {EquipHaveWeaponC, Weapons<1, 4>, YesOrNo},
    {EquipHaveWeaponB, Weapons<2, 4>, YesOrNo},
    {EquipHaveWeaponA, Weapons<3, 4>, YesOrNo},
    {EquipHaveWeaponS, Weapons<4, 4>, YesOrNo},
    {EquipHaveWeaponSS, Weapons<5, 4>, YesOrNo},
    {EquipHaveWeaponSR, Weapons<6, 4>, YesOrNo},
    {EquipHaveWeaponNOne, Weapons<0, 1>, YesOrNo},
    {EquipHaveWeaponROne, Weapons<1, 1>, YesOrNo},
    {EquipHaveWeaponEOne, Weapons<2, 1>, YesOrNo},
    {EquipHaveWeaponUOne, Weapons<3, 1>, YesOrNo},
    {EquipHaveWeaponHOne, Weapons<5, 1>, YesOrNo},
    {EquipHaveWeaponLOne, Weapons<4, 1>, YesOrNo},
    {EquipHaveWeaponMOne, Weapons<6, 1>, YesOrNo},
    {SupplyUse, In<PlaySupply, &cSupplyData::supplyUsed>, Count, Repeats::Quests},
    {SupplyLv, In<PlaySupply, &cSupplyData::supplyLv>},
    {DecompArmorCount, InAllOrToday<&Total::armorDecompCnt, &Daily::armorDecompCnt>, Count, Repeats::Quests},
    {SupplyUseNew, OnDevice<&Local::SupplyUseCntNew>},
    {EquipArmorAny, Any<&Player::armorPresets, &Player::useArmorPreset>, YesOrNo},
    {DgTryAll,
     Runs<Tries, dungeons.gold.play, dungeons.reinStone.play, dungeons.awakenStone.play, dungeons.pet.play>},
    {DgTryGold, Runs<Tries, dungeons.gold.play>},
    {DgTryEnhance, Runs<Tries, dungeons.reinStone.play>},
    {DgTryAwaken, Runs<Tries, dungeons.awakenStone.play>},
    {DgTryPet, Runs<Tries, dungeons.pet.play>},
    {DgTryRelic, Runs<Tries, dungeons.relic.play>},
    {DgClearAll, Wins<dungeons.gold.play, dungeons.reinStone.play, dungeons.awakenStone.play,
                      dungeons.pet.play, dungeons.relic.play>},
    {DgClearGold, Runs<Clears, dungeons.gold.play>},
    {DgClearEnhance, Runs<Clears, dungeons.reinStone.play>},
    {DgClearAwaken, Runs<Clears, dungeons.awakenStone.play>},
    {DgClearPet, Runs<Clears, dungeons.pet.play>},
    {DgClearRelic, Runs<Clears, dungeons.relic.play>},
    {DgStageGold, Cleared<dungeons.gold.play>, YesOrNo},
    {DgStageEnhance, Cleared<dungeons.reinStone.play>, YesOrNo},
    {DgStageAwaken, Cleared<dungeons.awakenStone.play>, YesOrNo},
    {DgStagePet, Cleared<dungeons.pet.play>, YesOrNo},
    {DgStageRelic, Cleared<dungeons.relic.play>, YesOrNo},
    {EquipComposeAll, InAllOrToday<&Total::composeWeaponCnt, &Daily::composeWeaponCnt>},
    {EquipComposeWeapon, InAll<&Total::composeWeaponCnt>, Count, Repeats::Quests},
    {EquipWeapon, Weapon, YesOrNo},
    {EnhanceGear, Zero, Never},
    {EnhanceWeapon, GainedIn<weapons.rows>},
    {EnhanceTreasure, GainedIn<treasures.rows>},
    {PetHave, Pet, YesOrNo},
    {EquipPet, Any<&Player::petPresets, &Player::usePetPreset>, YesOrNo},
    {PetEnhance, GainedIn<pets.rows>},
    {PetSearch, Searching, YesOrNo},
    {DailyQuestClear, In<PlayerDailyRecord, &Daily::clearDailyQuest>},
    {EquipIcon, Wears<PlayData, &Player::playerIcon>, YesOrNo},
    {EquipTitle, Wears<PlayData, &Player::playerTitle>, YesOrNo},
    {GetRobot, Robot, YesOrNo},
    {EnhanceRobot, RobotSteps},
    {EnhanceMine, MineSteps},
    {GetMineBolt, MinedToday, YesOrNo},
    {GachaAll, Summons, Count, Repeats::Quests},
    {GachaWeapon, InAll<&Total::gachaWeaponCnt>, Count, Repeats::Quests},
    {GachaSkill, InAll<&Total::gachaSkillCnt>, Count, Repeats::Quests},
    {GachaPet, InAll<&Total::gachaPetCnt>, Count, Repeats::Quests},
    {GachaTreasure, InAll<&Total::gachaTreasureCnt>, Count, Repeats::Quests},
    {GachaWeaponNew, OnDevice<&Local::GachaWeaponCnt>},
    {GachaSkillNew, OnDevice<&Local::GachaSKillCnt>},
    {GachaPetNew, OnDevice<&Local::GachaPetCnt>},
    {GachaTreasureNew, OnDevice<&Local::GachaTreasureCnt>},
    {GachaWeaponLv, In<PlayData, &Player::gachaWeaponLv>},
    {GachaSkillLv, In<PlayData, &Player::gachaSkillLv>},
    {GachaPetLv, In<PlayData, &Player::gachaPetLv>},
    {MakeupTotalLevel, In<makeup.play, &cMakeup::lv>},
    {MakeupEnhanceCount, Zero, Never},
    {MakeupRateCount, Zero, Never},
    {SignBook, Book, YesOrNo},
    {BookTotalLevel, BookLevels},
    {SignBookCount, Books},
    {SignBookSet, BookSet, YesOrNo},
    {TryTower, In<tower.play, &cTowerPlay::joinCnt>},
    {TowerStage, In<tower.play, &cTowerPlay::clearFloor>, Reach},
    {TryHordeNight, Nights},
    {HordeNightRank, NightRank, YesOrNo},
    {EquipPotion, Potion, YesOrNo},
    {ArcadePoint, ArcadeBest},
    {TryArcade, ArcadeTried, YesOrNo},
    {GuildJoin, InGuild, YesOrNo},
    {GuildAttend, GuildAttended, YesOrNo},
    {PvpTry, In<pvp.play, &cPvpPlay::totalTry>},
    {PvpClear, In<pvp.play, &cPvpPlay::totalClear>},
    {UseDia, GemsUsed},
    {AutoBattle, AutoSkills, YesOrNo},
    {RenameCnt, InAll<&Total::renameCnt>, Reach},
    {ActivateADbuff, Buff<0, 1, 2>, YesOrNo},
    {ActivateADbuffAtk, Buff<0>, YesOrNo},
    {ActivateADbuffExp, Buff<1>, YesOrNo},
    {ActivateADbuffGold, Buff<2>, YesOrNo},
    {ADbuffAtkLv, In<events.adBuffs, &cAdBuffLevel::atkLv>},
    {ADbuffExpLv, In<events.adBuffs, &cAdBuffLevel::expLv>},
    {ADbuffGoldLv, In<events.adBuffs, &cAdBuffLevel::goldLv>},
    {Etc, Owned, Never},
};
// RuleOf searches by halves and would miss rows in a table out of order, so a misplaced row stops
// the build. Two rows of one kind would still pass, and then only the first would be found.
static_assert(std::ranges::is_sorted(rules, {}, &ConditionRule::kind));

}  // namespace

const ConditionRule* RuleOf(eCondition kind) {
    // This finds the first row whose kind is not smaller, which may be the end or a row of another
    // kind; both are ruled out below.
    const auto* rule = std::ranges::lower_bound(rules, kind, {}, &ConditionRule::kind);
    // Callers must expect null for a kind without a row. Other pointers lead into the constant
    // table and stay valid throughout.
    return rule != std::end(rules) && rule->kind == kind ? rule : nullptr;
}

}  // namespace DataHandler
