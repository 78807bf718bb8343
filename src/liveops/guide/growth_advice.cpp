#include "liveops/guide/growth_advice.h"

#include <algorithm>
#include <array>
#include <string>
#include <utility>

#include "battle/spawn/dungeon_waves.h"
#include "data/records/currency.h"
#include "data/rules/bag_rules.h"
#include "data/rules/summon_rules.h"
#include "liveops/guide/guide_views.h"
#include "liveops/guide/team_advice.h"
#include "store/derived/ability_slots.h"
#include "store/families/char_stats.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "store/families/summons.h"
#include "store/families/treasures.h"
#include "store/families/weapons.h"
#include "store/rows.h"

using namespace DataHandler;

namespace {

// Views that open over a tab have the codes between this tab's and the next one's. All tabs of a screen are
// in one range of ten thousand codes. Other screens may be in it, too, but they lack the buttons that are
// named here.
constexpr int CodesPerRange = 10'000, CodesPerTab = 100;

// The ids of the first two stats. They are the same for gold and for level points.
constexpr int AttackId = 1, HealthId = 2;

bool CanPay(int currency, const BigInt& price) {
    return GetGoodsCount(GoodsType::Currency, currency) >= price;
}

// Keeps the levels of attack and health close to each other. Attack comes first, because it helps more and
// a purchase of "Max" levels leaves nothing for the other.
std::vector<GuideTarget> TrainingTargets(const char* list, int attackLevel, int healthLevel) {
    std::vector<GuideTarget> targets{{list, "buyButton", 0}, {list, "buyButton", 1}, {list, "buyButton"}};
    if (5 * healthLevel < 4 * attackLevel) std::swap(targets[0], targets[1]);
    return targets;
}

// After many gold levels, attack and health from points hardly help any more. Then bonuses to gold,
// experience and boxes come first.
std::vector<GuideTarget> PointTargets() {
    constexpr int manyGoldLevels = 10'000, firstBonusRow = 2;
    const char* list = "sheet/points/lines";
    std::vector<GuideTarget> targets =
        TrainingTargets(list, GetPointStatLevel(AttackId), GetPointStatLevel(HealthId));
    if (GetGoldStatLevel(AttackId) >= manyGoldLevels)
        targets.insert(targets.begin(), {{list, "buyButton", firstBonusRow},
                                         {list, "buyButton", firstBonusRow + 1},
                                         {list, "buyButton", firstBonusRow + 2}});
    return targets;
}

template <PaidWith paid>
bool CanTrain() {
    const bool gold = paid == PaidWith::Gold;
    for (const auto& [id, stat] : gold ? charStats.goldStats : charStats.pointStats)
        if ((gold ? IsGoldStatUnlocked(stat) : IsPointStatUnlocked(stat)) &&
            GetAffordableLevels(paid, stat) > 0)
            return true;
    return false;
}

bool CanImproveWeapon() {
    if (GetBestWeapon() != GetEquippedWeapon()) return true;
    const dGear* weapon = GetWeapon(GetEquippedWeapon());
    return weapon && weapon->level < GetWeaponMaxLevel(weapon->id) &&
           CanPay(Currency::GearStone, BagRules::EnhancePrice(*weapon, weapon->level));
}

constexpr int MinGemsToSummon = 1200;  // The price of 30 skills or 30 pets.

bool IsSummonIntroduced(eGachaType type) {
    const int stage = type == eGachaType::Weapon  ? 0
                      : type == eGachaType::Skill ? Const->SkillOpenStage
                      : type == eGachaType::Pet   ? Const->petOpenStage
                                                  : Const->gearTreasureOpenStage;
    return stage == 0 || IsStageCleared(stage);
}

bool HasFreeSummons(eGachaType type) {
    return IsSummonIntroduced(type) &&
           (CanClaimSummonReward(type) || CanPay(SummonRules::KindOf(type).ticket, 1));
}

// Returns true if the player has free summons of this kind. For weapons, skills and pets, also returns true
// if he has many gems and this is the one of the three that he has used least. Kinds that the game hasn't
// introduced yet don't count.
template <eGachaType type>
bool CanSummon() {
    constexpr eGachaType advisedForGems[] = {eGachaType::Weapon, eGachaType::Skill, eGachaType::Pet};
    if (HasFreeSummons(type)) return true;
    if (type == eGachaType::Treasure || !IsSummonIntroduced(type) || GetGems() < MinGemsToSummon)
        return false;
    const auto draws = [](eGachaType kind) {
        return (*PlayerTotalRecord).*SummonRules::KindOf(kind).drawsEver;
    };
    return std::ranges::none_of(advisedForGems, [&](eGachaType other) {
        return IsSummonIntroduced(other) && draws(other) < draws(type);
    });
}

template <eGachaType type>
std::vector<GuideTarget> SummonTargetsOf() {
    return SummonTargets(type);
}

bool CanLevelUpTreasure() {
    return CountIf(GetTreasures(), [](const auto& row) {
               return row.second.have && row.second.count > 0 && row.second.level < row.second.maxLv;
           }) > 0;
}

bool IsBoostMissing() {
    return !BoostTargets().empty();
}

// Points first at abilities that are rare or raise the hero's power, so that the player keeps them before he
// rerolls the others. So a reroll never lowers that power.
std::vector<GuideTarget> RerollTargets() {
    const std::string pane = "sheet/awakening/reroll/pane/";
    const int slotToKeep = GetSlotToKeep(GetAwakenSlots());
    if (slotToKeep >= 0) return {{pane + "abilities", GuideTarget::WholeRow, slotToKeep}};
    return {{pane + "buttons/rerollButton"}};
}

template <int type>
bool CanImproveTeam() {
    return TeamAdvice::FindBestReplacement(type).id > 0 || TeamAdvice::FindPayableLevelUp(type) > 0;
}

// Something that makes the hero stronger: the tab for it, the buttons that open that tab, and what to press
// there.
struct Improvement {
    int view;
    const char *mainLayerButton, *defeatButton, *railTab;
    bool (*isPossible)();
    std::vector<GuideTarget> (*targets)();
};
constexpr const char *TrainingButton = "hudLeft/leftBottom/openEnhance",
                     *BagButton = "hudLeft/leftBottom/openBag",
                     *SkillsButton = "hudLeft/leftBottom/openSkills",
                     *PetsButton = "hudLeft/leftBottom/openPets",
                     *SummonButton = "hudRight/rightTop/entries/openSummon",
                     *GrowthButton = "hudLeft/leftBottom/openGrowth",
                     *BoostsButton = "hudLeft/leftTop/boosts/boost0";
// clang-format off
constexpr Improvement Improvements[] = {
    {GuideView::GoldTraining, TrainingButton, "growth", "tabGold", CanTrain<PaidWith::Gold>,
     [] { return TrainingTargets("sheet/gold", GetGoldStatLevel(AttackId), GetGoldStatLevel(HealthId)); }},
    {GuideView::PointTraining, TrainingButton, "growth", "tabPoints", CanTrain<PaidWith::Points>,
     PointTargets},
    {GuideView::Treasures, TrainingButton, nullptr, "tabTreasures", CanLevelUpTreasure,
     [] { return std::vector<GuideTarget>{{"sheet/treasures", "buyButton"}}; }},
    {GuideView::SummonWeapons, SummonButton, nullptr, "tabWeapons", CanSummon<eGachaType::Weapon>,
     SummonTargetsOf<eGachaType::Weapon>},
    {GuideView::SummonSkills, SummonButton, nullptr, "tabSkills", CanSummon<eGachaType::Skill>,
     SummonTargetsOf<eGachaType::Skill>},
    {GuideView::SummonPets, SummonButton, nullptr, "tabPets", CanSummon<eGachaType::Pet>,
     SummonTargetsOf<eGachaType::Pet>},
    {GuideView::SummonTreasures, SummonButton, nullptr, "tabTreasures", CanSummon<eGachaType::Treasure>,
     SummonTargetsOf<eGachaType::Treasure>},
    {GuideView::Weapons, BagButton, "weapons", "tabWeapons", CanImproveWeapon, WeaponTargets},
    {GuideView::ActiveSkills, SkillsButton, "skills", "tabActive", CanImproveTeam<GoodsType::ActiveSkill>,
     [] { return TeamTargets(GoodsType::ActiveSkill); }},
    {GuideView::Pets, PetsButton, "pets", "tabPets", CanImproveTeam<GoodsType::Pet>,
     [] { return TeamTargets(GoodsType::Pet); }},
    {GuideView::Awakening, GrowthButton, nullptr, "tabAwakening", CanFillAwakenSlot, RerollTargets},
    {GuideView::Boosts, BoostsButton, nullptr, nullptr, IsBoostMissing, BoostTargets},
};
// clang-format on

// The battle that missions with one of these conditions ask for.
struct MissionFight {
    eBattleType type;
    std::array<eCondition, 3> conditions;
};
using enum eCondition;
constexpr MissionFight MissionFights[] = {
    {eBattleType::GoldDungeon, {DgTryGold, DgClearGold, DgStageGold}},
    {eBattleType::EnhanceStoneDungeon, {DgTryEnhance, DgClearEnhance, DgStageEnhance}},
    {eBattleType::AwakenStoneDungeon, {DgTryAwaken, DgClearAwaken, DgStageAwaken}},
    {eBattleType::PetDungeon, {DgTryPet, DgClearPet, DgStagePet}},
    {eBattleType::RelicDungeon, {DgTryRelic, DgClearRelic, DgStageRelic}},
    {eBattleType::AwakenDungeon, {PlayerAwaken}},
    {eBattleType::RobotDungeon, {GetRobot}},
};

// Returns true if the view is a tab of the summon screen and the player has no free summons there.
bool CostsGems(int view) {
    const int tab = (view - GuideView::SummonWeapons) / CodesPerTab;
    return view >= GuideView::SummonWeapons && tab < SummonRules::KindCount &&
           !HasFreeSummons(eGachaType(tab));
}

const MissionFight* FightFor(const dMission& mission) {
    const auto* fight = std::ranges::find_if(MissionFights, [&](const MissionFight& row) {
        return std::ranges::count(row.conditions, mission.condType) > 0;
    });
    return fight == std::end(MissionFights) ? nullptr : fight;
}

int NextLevel(eBattleType type) {
    if (type == eBattleType::RobotDungeon) return GetNextRobotDungeonLevel().level;
    const cPlayerDungeonInfo* state = GetDungeonState(int(type));
    return state ? state->lv : 1;
}

bool HasGoldFor(const dMission& mission) {
    const bool attack = mission.condType == EnhanceGoldAtk || mission.condType == EnhanceGoldAtkCount;
    const bool health = mission.condType == EnhanceGoldHp || mission.condType == EnhanceGoldHpCount;
    const dCharStat* stat = attack ? GetGoldStat(AttackId) : health ? GetGoldStat(HealthId) : nullptr;
    return !stat || GetAffordableLevels(PaidWith::Gold, *stat) > 0;
}

}  // namespace

GrowthAdvice::GrowthAdvice() {
    stageListener_ = Changes::Listen(Change::CurrentStage, [this](int) { OnStageChanged(); });
}

// After a defeat, the hero repeats an earlier stage.
void GrowthAdvice::OnStageChanged() {
    if (PlayData->stageRepeat && PlayData->curStage < currentStage_) visitedViews_.clear();
    currentStage_ = PlayData->curStage;
}

bool GrowthAdvice::IsWithinReach(const dMission& mission) const {
    if (mission.condType == StageClear || mission.condType == PlayerLv) return !PlayData->stageRepeat;
    const MissionFight* fight = FightFor(mission);
    return fight ? !IsFarTooHard(fight->type, NextLevel(fight->type)) : HasGoldFor(mission);
}

std::vector<GuideTarget> GrowthAdvice::TargetsFor(int view) {
    if (currentView_ != view) visitedViews_.insert(currentView_);
    currentView_ = view;
    std::vector<GuideTarget> targets;
    for (const Improvement& improvement : Improvements)
        if (improvement.view == view && improvement.isPossible()) targets = improvement.targets();
    const auto countInView = std::ssize(targets);
    for (const Improvement& improvement : Improvements) {
        if (improvement.view == view || visitedViews_.contains(improvement.view) || !improvement.isPossible())
            continue;
        if (view == GuideView::MainLayer)
            targets.push_back({improvement.mainLayerButton});
        else if (view == GuideView::Defeat && improvement.defeatButton)
            targets.push_back({std::string("window/bg/defeatShortcuts/") + improvement.defeatButton});
        else if (improvement.railTab && view % CodesPerTab == 0 &&
                 view / CodesPerRange == improvement.view / CodesPerRange)
            targets.push_back({std::string("rail/") + improvement.railTab});
    }
    // Where a summon costs gems, the player is led to other improvements first.
    if (CostsGems(view)) std::rotate(targets.begin(), targets.begin() + countInView, targets.end());
    if (view == GuideView::MainLayer && PlayData->stageRepeat)
        targets.push_back({"hudRight/rightTop/battleProgress/repeatStage"});
    return targets;
}
