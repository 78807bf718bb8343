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
#include "liveops/guide/team.h"
#include "store/derived/ability_slots.h"
#include "store/families/char_stats.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/gacha.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "store/families/treasures.h"
#include "store/families/weapons.h"
#include "store/rows.h"

using namespace DataHandler;

namespace {

constexpr int CodesAScreen = 10'000, CodesATab = 100;  // Views over a tab use the codes after it.

bool Holds(int currency, const BigInt& price) {
    return GetGoodsCount(GoodsType::Currency, currency) >= price;
}

// Keeps the levels of attack and health close to each other. Attack comes first, because it helps more and
// "Max" spends all gold on one of them.
std::vector<GuideSign> TrainingSigns(const char* list, int attack, int health) {
    std::vector<GuideSign> targets{{list, "buyButton", 0}, {list, "buyButton", 1}, {list, "buyButton"}};
    if (5 * health < 4 * attack) std::swap(targets[0], targets[1]);
    return targets;
}

// After many gold levels, attack and health from points hardly help any more. Then bonuses to gold,
// experience and boxes come first.
std::vector<GuideSign> PointSigns() {
    constexpr int manyGoldLevels = 10'000, firstOther = 2;
    const char* list = "sheet/points/lines";
    std::vector<GuideSign> targets = TrainingSigns(list, GetPointLineLevel(1), GetPointLineLevel(2));
    if (GetGoldLineLevel(1) >= manyGoldLevels)
        targets.insert(targets.begin(), {{list, "buyButton", firstOther},
                                         {list, "buyButton", firstOther + 1},
                                         {list, "buyButton", firstOther + 2}});
    return targets;
}

template <PaidWith paid>
bool CanTrain() {
    const bool gold = paid == PaidWith::Gold;
    for (const auto& [id, line] : gold ? charStats.goldLines : charStats.pointLines)
        if ((gold ? IsGoldLineOpen(line) : IsPointLineOpen(line)) && GetAffordableLevels(paid, line) > 0)
            return true;
    return false;
}

bool CanArm() {
    if (GetStrongestWeapon() != GetEquippedWeapon()) return true;
    const dGear* weapon = GetWeapon(GetEquippedWeapon());
    return weapon && weapon->level < GetWeaponMaxLevel(weapon->id) &&
           Holds(Currency::GearStone, BagRules::EnhancePrice(*weapon, weapon->level));
}

constexpr int ManyGems = 1200;

bool CanSummonWith(eGachaType type) {
    const int stage = type == eGachaType::Weapon  ? 0
                      : type == eGachaType::Skill ? Const->SkillOpenStage
                      : type == eGachaType::Pet   ? Const->petOpenStage
                                                  : Const->gearTreasureOpenStage;
    return stage == 0 || IsStageCleared(stage);
}

bool HasFreeSummons(eGachaType type) {
    return CanSummonWith(type) && (GachaRewardWaits(type) || Holds(SummonRules::Of(type).ticket, 1));
}

// Returns true if the player has free summons of this kind. Also returns true if he has many gems and no
// other kind was used less.
template <eGachaType type>
bool CanSummon() {
    constexpr eGachaType forGems[] = {eGachaType::Weapon, eGachaType::Skill, eGachaType::Pet};
    if (HasFreeSummons(type)) return true;
    if (type == eGachaType::Treasure || !CanSummonWith(type) || GetGems() < ManyGems) return false;
    const auto draws = [](eGachaType kind) { return (*PlayerTotalRecord).*SummonRules::Of(kind).drawsEver; };
    return std::ranges::none_of(
        forGems, [&](eGachaType other) { return CanSummonWith(other) && draws(other) < draws(type); });
}

template <eGachaType type>
std::vector<GuideSign> SignsOf() {
    return SummonSigns(type);
}

bool CanRaiseTreasures() {
    return CountIf(GetTreasures(), [](const auto& row) {
               return row.second.have && row.second.count > 0 && row.second.level < row.second.maxLv;
           }) > 0;
}

bool IsBoostMissing() {
    return !BoostSigns().empty();
}

// Points at rare or useful abilities first, so that the player keeps them before he rerolls the others. So a
// reroll never makes the hero weaker.
std::vector<GuideSign> RollSigns() {
    const std::string pane = "sheet/awakening/reroll/pane/";
    const int kept = GetSlotToKeep(GetAwakenSlots());
    if (kept >= 0) return {{pane + "abilities", GuideSign::WholeRow, kept}};
    return {{pane + "buttons/rerollButton"}};
}

template <int type>
bool CanRaiseTeam() {
    return Team::BestMove(type).id > 0 || Team::PayableLevel(type) > 0;
}

// Something that makes the hero stronger: the tab for it, the buttons that open that tab, and what to press
// there.
struct Way {
    int view;
    const char *entry, *shortcut, *tab;
    bool (*canPay)();
    std::vector<GuideSign> (*signs)();
};
constexpr const char *Enhance = "hudLeft/leftBottom/openEnhance", *Bag = "hudLeft/leftBottom/openBag",
                     *Skills = "hudLeft/leftBottom/openSkills", *Pets = "hudLeft/leftBottom/openPets",
                     *Summon = "hudRight/rightTop/entries/openSummon",
                     *Growth = "hudLeft/leftBottom/openGrowth", *Boosts = "hudLeft/leftTop/boosts/boost0";
// clang-format off
constexpr Way Ways[] = {
    {GuideView::GoldTraining, Enhance, "growth", "tabGold", CanTrain<PaidWith::Gold>,
     [] { return TrainingSigns("sheet/gold", GetGoldLineLevel(1), GetGoldLineLevel(2)); }},
    {GuideView::PointTraining, Enhance, "growth", "tabPoints", CanTrain<PaidWith::Points>, PointSigns},
    {GuideView::Treasures, Enhance, nullptr, "tabTreasures", CanRaiseTreasures,
     [] { return std::vector<GuideSign>{{"sheet/treasures", "buyButton"}}; }},
    {GuideView::SummonWeapons, Summon, nullptr, "tabWeapons", CanSummon<eGachaType::Weapon>,
     SignsOf<eGachaType::Weapon>},
    {GuideView::SummonSkills, Summon, nullptr, "tabSkills", CanSummon<eGachaType::Skill>,
     SignsOf<eGachaType::Skill>},
    {GuideView::SummonPets, Summon, nullptr, "tabPets", CanSummon<eGachaType::Pet>,
     SignsOf<eGachaType::Pet>},
    {GuideView::SummonTreasures, Summon, nullptr, "tabTreasures", CanSummon<eGachaType::Treasure>,
     SignsOf<eGachaType::Treasure>},
    {GuideView::Weapons, Bag, "weapons", "tabWeapons", CanArm, WeaponSigns},
    {GuideView::ActiveSkills, Skills, "skills", "tabActive", CanRaiseTeam<GoodsType::ActiveSkill>,
     [] { return TeamSigns(GoodsType::ActiveSkill); }},
    {GuideView::Pets, Pets, "pets", "tabPets", CanRaiseTeam<GoodsType::Pet>,
     [] { return TeamSigns(GoodsType::Pet); }},
    {GuideView::Awakening, Growth, nullptr, "tabAwakening", CanFillAwakenSlot, RollSigns},
    {GuideView::Boosts, Boosts, nullptr, nullptr, IsBoostMissing, BoostSigns},
};
// clang-format on

struct Fight {
    eBattleType type;
    std::array<eCondition, 3> steps;
};
using enum eCondition;
constexpr Fight Fights[] = {
    {eBattleType::GoldDungeon, {DgTryGold, DgClearGold, DgStageGold}},
    {eBattleType::EnhanceStoneDungeon, {DgTryEnhance, DgClearEnhance, DgStageEnhance}},
    {eBattleType::AwakenStoneDungeon, {DgTryAwaken, DgClearAwaken, DgStageAwaken}},
    {eBattleType::PetDungeon, {DgTryPet, DgClearPet, DgStagePet}},
    {eBattleType::RelicDungeon, {DgTryRelic, DgClearRelic, DgStageRelic}},
    {eBattleType::AwakenDungeon, {PlayerAwaken}},
    {eBattleType::RobotDungeon, {GetRobot}},
};

// Returns true if the view is a tab of the summons without free ones.
bool CostsGems(int view) {
    const int tab = (view - GuideView::SummonWeapons) / CodesATab;
    return view >= GuideView::SummonWeapons && tab < SummonRules::Kinds && !HasFreeSummons(eGachaType(tab));
}

const Fight* FightFor(const dMission& mission) {
    const auto* fight = std::ranges::find_if(
        Fights, [&](const Fight& row) { return std::ranges::count(row.steps, mission.condType) > 0; });
    return fight == std::end(Fights) ? nullptr : fight;
}

int NextLevel(eBattleType type) {
    if (type == eBattleType::RobotDungeon) return GetNextRobotTrial().level;
    const cPlayerDungeonInfo* play = GetDungeonPlay(int(type));
    return play ? play->lv : 1;
}

bool GoldLasts(const dMission& mission) {
    const bool attack = mission.condType == EnhanceGoldAtk || mission.condType == EnhanceGoldAtkCount;
    const bool health = mission.condType == EnhanceGoldHp || mission.condType == EnhanceGoldHpCount;
    const dCharStat* line = attack ? GetGoldLine(1) : health ? GetGoldLine(2) : nullptr;
    return !line || GetAffordableLevels(PaidWith::Gold, *line) > 0;
}

}  // namespace

GrowthAdvice::GrowthAdvice() {
    stages_ = Changes::Listen(Change::StageMove, [this](int) { StageMoved(); });
}

void GrowthAdvice::StageMoved() {
    if (PlayData->stageRepeat && PlayData->curStage < stage_) visited_.clear();
    stage_ = PlayData->curStage;
}

bool GrowthAdvice::WithinReach(const dMission& mission) const {
    if (mission.condType == StageClear || mission.condType == PlayerLv) return !PlayData->stageRepeat;
    const Fight* fight = FightFor(mission);
    return fight ? !IsFarTooHard(fight->type, NextLevel(fight->type)) : GoldLasts(mission);
}

std::vector<GuideSign> GrowthAdvice::SignsFor(int view) {
    if (view_ != view) visited_.insert(view_);
    view_ = view;
    std::vector<GuideSign> targets;
    for (const Way& improvement : Ways)
        if (improvement.view == view && improvement.canPay()) targets = improvement.signs();
    const auto ownCount = std::ssize(targets);
    for (const Way& improvement : Ways) {
        if (improvement.view == view || visited_.contains(improvement.view) || !improvement.canPay())
            continue;
        if (view == GuideView::MainLayer)
            targets.push_back({improvement.entry});
        else if (view == GuideView::Defeat && improvement.shortcut)
            targets.push_back({std::string("window/bg/defeatShortcuts/") + improvement.shortcut});
        else if (improvement.tab && view % CodesATab == 0 &&
                 view / CodesAScreen == improvement.view / CodesAScreen)
            targets.push_back({std::string("rail/") + improvement.tab});
    }
    if (CostsGems(view)) std::rotate(targets.begin(), targets.begin() + ownCount, targets.end());
    if (view == GuideView::MainLayer && PlayData->stageRepeat)
        targets.push_back({"hudRight/rightTop/battleProgress/repeatStage"});
    return targets;
}
