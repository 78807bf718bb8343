#include "store/families/condition_rules.h"

#include <algorithm>

#include "core/time_utils.h"
#include "store/families/arcade.h"
#include "store/families/books.h"
#include "store/families/char_stats.h"
#include "store/families/conditions.h"
#include "store/families/costumes.h"
#include "store/families/dungeons.h"
#include "store/families/events.h"
#include "store/families/goods.h"
#include "store/families/guild.h"
#include "store/families/makeup.h"
#include "store/families/night.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/profile.h"
#include "store/families/pvp.h"
#include "store/families/robots.h"
#include "store/families/skills.h"
#include "store/families/tower.h"
#include "store/families/treasures.h"
#include "store/families/weapons.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

using Player = cPlayData;

int Unknown(const nAchievement&) {
    return -1;
}
int Zero(const nAchievement&) {
    return 0;
}

// Returns a field of a record.
template <auto& record, auto field>
int In(const nAchievement&) {
    return (*record).*field;
}
template <auto& record, auto field>
int Wears(const nAchievement& goal) {
    return (*record).*field == goal.condValue;
}
// Returns a counter of the current mission.
template <auto count>
int OnDevice(const nAchievement&) {
    return PlayerTotalRecord->missionRecord.*count;
}

// Returns the levels that were gained, without the first one, which every item has from the start.
template <auto& levels, auto& items>
int Gained(const nAchievement&) {
    return levels - items;
}
template <auto& table>
int GainedIn(const nAchievement&) {
    int64_t sum = 0;
    for (auto& [id, row] : table) {
        if constexpr (requires { row.have; })
            if (!row.have) continue;
        sum += std::max(row.level, 1) - 1;
    }
    return ToCount(sum);
}
template <ePointEnhanceType line>
int Point(const nAchievement&) {
    return GetPointLineLevel(int(line));
}

int Awakened(const nAchievement&) {
    return dungeons.awaken.play->lv - 1;
}

// Returns whether the player has at least `min` weapons of a rarity.
template <size_t rarity, int min>
int Weapons(const nAchievement&) {
    return rarity < weapons.ownedWeapons.size() && weapons.ownedWeapons[rarity] >= min;
}
int AllWeapons(const nAchievement&) {
    constexpr int all = 28;
    int sum = 0;
    for (int count : weapons.ownedWeapons) sum += count;
    return sum >= all;
}
int Weapon(const nAchievement&) {
    return PlayData->weapon != -1;
}
template <auto presets, auto use>
int Any(const nAchievement&) {  // Returns whether a slot of the set in use is filled.
    const auto ids = PresetOf((*PlayData).*presets, (*PlayData).*use);
    return CountIf(ids, [](int id) { return id >= 0; }) > 0;
}
int Potion(const nAchievement&) {
    return CountIf(night.equippedPotions.potion,
                   [](auto& path) { return !path.empty() && path.front() >= 0; }) > 0;
}

int Outfit(const nAchievement& goal) {
    return costumes.cloth.Has(goal.condValue);
}
int Outfits(const nAchievement&) {
    return CountIf(costumes.cloth.rows, [](auto& row) { return row.second.have; });
}
int OutfitSet(const nAchievement& goal) {
    return costumes.cloth.HasSet(goal.condValue);
}
int OutfitSets(const nAchievement&) {
    return CountIf(costumes.cloth.sets, [](auto& row) { return costumes.cloth.HasSet(row.first); });
}
template <int cPlayCostume::* look>
int Dressed(const nAchievement&) {
    return (*PlayCostume).*look > 1;
}

int Pet(const nAchievement& goal) {
    const dPet* pet = GetPet(goal.condValue);
    return pet && pet->have;
}
int Searching(const nAchievement&) {
    return CountIf(pets.searches, [](auto& slot) { return slot.isSearching; }) > 0;
}
int Book(const nAchievement& goal) {
    const dBook* book = GetBook(goal.condValue);
    return book && book->lv > 0;
}
int Books(const nAchievement&) {
    return CountIf(books.rows, [](auto& row) { return row.second.lv > 0; });
}
int BookLevels(const nAchievement&) {
    return books.levels;
}
int BookSet(const nAchievement& goal) {
    const dBookSet* set = GetBookSet(goal.condValue);
    return set && set->lv > 0;
}

cPlayRobot FirstRobot() {
    const cPlayRobot* robot = GetPlayRobot(1);
    return robot ? *robot : cPlayRobot();
}
int Robot(const nAchievement&) {
    return FirstRobot().have;
}
int RobotSteps(const nAchievement&) {
    return 5 * FirstRobot().lv + FirstRobot().exp / 20 - 5;
}
const cPlayMine& FirstMine() {
    return RowOf(dungeons.mines, 1, "mine");
}
int MineSteps(const nAchievement&) {
    return FirstMine().lv - 1;
}
int MinedToday(const nAchievement&) {
    return FirstMine().getAt > TimeUtils::Today();
}

int Nights(const nAchievement&) {
    return std::max(Const->HordeNightEnterCount - night.play.joinCnt, 0);
}
int NightRank(const nAchievement& goal) {
    return night.play.bestRank >= goal.condValue;
}
int InGuild(const nAchievement&) {
    return guild.membership->guildId > 0;
}
int GuildAttended(const nAchievement&) {
    return guild.membership->guildId > 0 && guild.membership->reattendAt > TimeUtils::Now();
}

int GemsUsed(const nAchievement&) {
    return ToCount(int64_t(UsedGoods->diaPaid) + UsedGoods->diaFree);
}
int AutoSkills(const nAchievement&) {
    return conditions.autoSkills;
}
template <size_t... boost>  // Indexes in BoostRules::All.
int Buff(const nAchievement&) {
    return ((events.adBuffs->adTimer[boost] > 0) || ...);
}
int Owned(const nAchievement& goal) {
    const dIcon* icon = goal.contentType == eContentType::Icon ? GetPlayerIcon(goal.id) : nullptr;
    const dTitle* title = goal.contentType == eContentType::Title ? GetPlayerTitle(goal.id) : nullptr;
    return icon ? icon->have : title && title->have;
}

struct Rule {
    eCondition kind;
    int (*value)(const nAchievement& goal);
    Goals::Form form{};
};

using enum eCondition;
using Goals::Meets, Goals::Repeats;
using PointLine = ePointEnhanceType;
constexpr Goals::Form Never{Meets::Never}, Reach{Meets::Reach}, YesOrNo{Meets::YesOrNo},
    Repeatable{Meets::Count, Repeats::Quests}, AlwaysRepeats{Meets::Count, Repeats::Always};

// Sorted by condition.
constexpr Rule Rules[] = {
    {PlayerAwaken, Awakened},
    {EliteCnt, Zero, Never},
    {BossCnt, Zero, Never},
    {MonsterCntNew, OnDevice<&MissionRecord::MonsterKillCnt>},
    {EquipLvAll, Gained<weapons.weaponLevels, weapons.weaponsOwned>, Repeatable},
    {EquipLvWeapon, Gained<weapons.weaponLevels, weapons.weaponsOwned>, Repeatable},
    {EquipLvTreasure, Gained<treasures.treasureLevels, treasures.treasuresOwned>, Repeatable},
    {SkillEquip, Any<&Player::skillPresets, &Player::usePreset>, YesOrNo},
    {SkillLvAll, Gained<skills.skillLevels, skills.skillsOwned>, Repeatable},
    {SkillLvActive, Gained<skills.activeLevels, skills.activesOwned>, Repeatable},
    {SkillLvPassive, Gained<skills.passiveLevels, skills.passivesOwned>, Repeatable},
    {CosHave, Outfit, YesOrNo},
    {CosCnt, Outfits},
    {CosSetHave, OutfitSet, YesOrNo},
    {CosSetCnt, OutfitSets},
    {EquipCosOutfit, Dressed<&cPlayCostume::outfitId>, YesOrNo},
    {EquipCosWeapon, Dressed<&cPlayCostume::weaponId>, YesOrNo},
    {EnhanceGoldAll, GainedIn<charStats.goldLines>},
    {EnhancePointAll, GainedIn<charStats.pointLines>},
    {EnhancePointAtk, Point<PointLine::Atk>},
    {EnhancePointHp, Point<PointLine::Hp>},
    {EnhancePointMov, Point<PointLine::Mov>},
    {EnhancePointSpd, Point<PointLine::Spd>},
    {EnhancePointGoldDropRate, Point<PointLine::GoldRate>},
    {EnhancePointExpDropRate, Point<PointLine::ExpRate>},
    {EnhancePointChestDropRate, Point<PointLine::ChestRate>},
    {EnhanceGoldAllCount, Unknown, Never},
    {EnhancePointAllCount, Unknown, Never},
    {EnhancePointAtkCount, Point<PointLine::Atk>, AlwaysRepeats},
    {EnhancePointHpCount, Point<PointLine::Hp>, AlwaysRepeats},
    {EnhancePointMovCount, Point<PointLine::Mov>, AlwaysRepeats},
    {EnhancePointSpdCount, Point<PointLine::Spd>, AlwaysRepeats},
    {EnhancePointGoldDropRateCount, Point<PointLine::GoldRate>, AlwaysRepeats},
    {EnhancePointExpDropRateCount, Point<PointLine::ExpRate>, AlwaysRepeats},
    {EnhancePointChestDropRateCount, Point<PointLine::ChestRate>, AlwaysRepeats},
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
    {SupplyUseNew, OnDevice<&MissionRecord::SupplyUseCntNew>},
    {EquipArmorAny, Any<&Player::armorPresets, &Player::useArmorPreset>, YesOrNo},
    {EquipWeapon, Weapon, YesOrNo},
    {EnhanceGear, Zero, Never},
    {EnhanceWeapon, GainedIn<weapons.rows>},
    {EnhanceTreasure, GainedIn<treasures.rows>},
    {PetHave, Pet, YesOrNo},
    {EquipPet, Any<&Player::petPresets, &Player::usePetPreset>, YesOrNo},
    {PetEnhance, GainedIn<pets.rows>},
    {PetSearch, Searching, YesOrNo},
    {EquipIcon, Wears<PlayData, &Player::playerIcon>, YesOrNo},
    {EquipTitle, Wears<PlayData, &Player::playerTitle>, YesOrNo},
    {GetRobot, Robot, YesOrNo},
    {EnhanceRobot, RobotSteps},
    {EnhanceMine, MineSteps},
    {GetMineBolt, MinedToday, YesOrNo},
    {GachaWeaponNew, OnDevice<&MissionRecord::GachaWeaponCnt>},
    {GachaSkillNew, OnDevice<&MissionRecord::GachaSkillCnt>},
    {GachaPetNew, OnDevice<&MissionRecord::GachaPetCnt>},
    {GachaTreasureNew, OnDevice<&MissionRecord::GachaTreasureCnt>},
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
    {GuildJoin, InGuild, YesOrNo},
    {GuildAttend, GuildAttended, YesOrNo},
    {PvpTry, In<pvp.play, &cPvpPlay::totalTry>},
    {PvpClear, In<pvp.play, &cPvpPlay::totalClear>},
    {UseDia, GemsUsed},
    {AutoBattle, AutoSkills, YesOrNo},
    {ActivateADbuff, Buff<0, 1, 2>, YesOrNo},
    {ActivateADbuffAtk, Buff<0>, YesOrNo},
    {ActivateADbuffExp, Buff<2>, YesOrNo},
    {ActivateADbuffGold, Buff<1>, YesOrNo},
    {ADbuffAtkLv, In<events.adBuffs, &cAdBuffLevel::atkLv>},
    {ADbuffExpLv, In<events.adBuffs, &cAdBuffLevel::expLv>},
    {ADbuffGoldLv, In<events.adBuffs, &cAdBuffLevel::goldLv>},
    {Etc, Owned, Never},
};
static_assert(std::ranges::is_sorted(Rules, {}, &Rule::kind));

const Rule* RuleOf(eCondition kind) {
    const auto* rule = std::ranges::lower_bound(Rules, kind, {}, &Rule::kind);
    return rule != std::end(Rules) && rule->kind == kind ? rule : nullptr;
}

Goals::Records OwnRecords() {
    Goals::Records records{
        *PlayData,          *PlayerTotalRecord,  *PlayerDailyRecord,       *PlaySupply,
        *arcade.play,       *dungeons.gold.play, *dungeons.reinStone.play, *dungeons.awakenStone.play,
        *dungeons.pet.play, *dungeons.relic.play};
    for (size_t line = 1; line < records.goldLevels.size(); line++)
        records.goldLevels[line] = GetGoldLineLevel(int(line));
    return records;
}

}  // namespace

const Goals::Form* FormOf(eCondition kind) {
    const Rule* rule = RuleOf(kind);
    return rule ? &rule->form : Goals::FormOf(kind);
}

int64_t ReachedOf(const nAchievement& goal) {
    const Rule* rule = RuleOf(goal.condition);
    return rule ? rule->value(goal) : Goals::ValueOf(goal, OwnRecords());
}

}  // namespace DataHandler
