#include "liveops/guide/guide_targets.h"

#include <algorithm>
#include <array>
#include <iterator>

#include "data/records/quests.h"
#include "data/rules/boost_rules.h"
#include "data/rules/summon_rules.h"
#include "liveops/guide/guide_views.h"
#include "liveops/guide/team_advice.h"
#include "store/families/boosts.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/summons.h"
#include "store/families/weapons.h"

namespace {

using enum eCondition;
using namespace GuideView;

constexpr int LargestAdvisedButton = 2;  // The third summon button. The guide never suggests the fourth.

// The button for each kind of mission, where it is always the same.
struct FixedTarget {
    std::array<eCondition, 4> conditions;
    int view;
    const char* path;
    const char* buttonInRow = "";
    int rowIndex = GuideTarget::AnyRow;
};
constexpr FixedTarget FixedTargets[] = {
    {{EnhanceGoldAll, EnhanceGoldAtk, EnhanceGoldAllCount, EnhanceGoldAtkCount},
     GoldTraining,
     "sheet/gold",
     "buyButton",
     0},
    {{EnhanceGoldHp, EnhanceGoldHpCount}, GoldTraining, "sheet/gold", "buyButton", 1},
    {{EnhancePointAll, EnhancePointAtk, EnhancePointAllCount, EnhancePointAtkCount},
     PointTraining,
     "sheet/points/lines",
     "buyButton",
     0},
    {{EnhancePointHp, EnhancePointHpCount}, PointTraining, "sheet/points/lines", "buyButton", 1},
    {{PlayerAwaken}, Awakening, "sheet/awakening/trials", "enter"},
    {{PlayerAwaken}, BattlePresets, "sheet/buttons/confirmButton"},
    {{ChangeAbility}, Awakening, "sheet/awakening/reroll/pane/buttons/rerollButton"},
    {{EnhanceTreasure, EquipLvTreasure}, Treasures, "sheet/treasures", "buyButton"},
    {{GetRobot}, Robots, "sheet/robots/lab", "enter"},
    {{GetRobot}, BattlePresets, "sheet/buttons/confirmButton"},
    {{EquipArmorAny}, Armor, "sheet/armor/piece/buttons/wear"},
    {{EquipArmorAny}, Armor, "sheet/armor/shelf", GuideTarget::WholeRow, 0},
    {{DecompArmorCount}, Armor, "stage/wardrobe/foot/dismantleAll"},
    {{PetEnhance}, Pets, "sheet/collection/detail/buttons/enhance"},
    {{SkillLvAll, SkillLvActive}, ActiveSkills, "sheet/collection/detail/buttons/enhance"},
    {{SkillLvPassive}, PassiveSkills, "sheet/collection/detail/buttons/enhance"},
    {{PetSearch}, Expeditions, "sheet/expeditions/detail/buttons/setOff"},
    {{PetSearch}, Expeditions, "sheet/expeditions/detail/pets", GuideTarget::WholeRow},
    {{SignBook, SignBookCount}, Book, "sheet/monsters/detail/buttons/raise"},
    {{SupplyUse, SupplyUseNew}, MainLayer, "hudLeft/B/openSupplyOffer"},
    {{SupplyUse, SupplyUseNew}, Supply, "stage/foot/open"},
    {{SupplyUse, SupplyUseNew}, SupplyOffer, "sheet/take"},
    {{DgTryGold, DgClearGold, DgStageGold}, GoldVault, "sheet/dungeon/detail/buttons/enter"},
    {{DgTryEnhance, DgClearEnhance, DgStageEnhance}, StoneQuarry, "sheet/dungeon/detail/buttons/enter"},
    {{DgTryAwaken, DgClearAwaken, DgStageAwaken}, BoltFactory, "sheet/dungeon/detail/buttons/enter"},
    {{DgTryPet, DgClearPet, DgStagePet}, PetMeadow, "sheet/dungeon/detail/buttons/enter"},
    {{DgTryRelic, DgClearRelic, DgStageRelic}, MaskTemple, "sheet/dungeon/detail/buttons/enter"},
    {{DgTryGold, DgTryEnhance, DgTryAwaken, DgTryPet}, BattlePresets, "sheet/buttons/confirmButton"},
    {{DgClearGold, DgClearEnhance, DgClearAwaken, DgClearPet}, BattlePresets, "sheet/buttons/confirmButton"},
    {{DgStageGold, DgStageEnhance, DgStageAwaken, DgStagePet}, BattlePresets, "sheet/buttons/confirmButton"},
    {{DgTryRelic, DgClearRelic, DgStageRelic}, BattlePresets, "sheet/buttons/confirmButton"},
    {{TryTower}, Tower, "sheet/detail/enter"},
    {{TryArcade}, Arcade, "sheet/season/detail/enter"},
    {{PvpTry, PvpClear}, Arena, "sheet/lobby/detail/enter"},
    {{TryHordeNight}, Night, "sheet/operation/overview/detail/enter"},
    {{TryTower, TryArcade, PvpTry, PvpClear}, BattlePresets, "sheet/buttons/confirmButton"},
    {{TryHordeNight}, BattlePresets, "sheet/buttons/confirmButton"},
    {{GachaWeaponAd}, SummonWeapons, "sheet/draws/ad"},
    {{GachaSkillAd}, SummonSkills, "sheet/draws/ad"},
    {{GachaPetAd}, SummonPets, "sheet/draws/ad"},
    {{UseDia}, ShopPacks, "sheet/offers", "buy"},
    {{AutoBattle}, MainLayer, "hudRight/skillBar/automatic"},
};

GuideTarget TileOf(int skillOrPet) {
    return {"sheet/collection/shelf", GuideTarget::WholeRow, skillOrPet - 1};
}

// Points at the tile of a better skill or pet. A tap on it fills a free slot. If there is none, the player
// must then tap the slot of a weaker one.
std::vector<GuideTarget> EquipTargets(int type) {
    const TeamAdvice::Replacement replacement = TeamAdvice::FindBestReplacement(type);
    if (replacement.id == 0) return {};
    return {TileOf(replacement.id), {"stage/team/slots/slot" + std::to_string(replacement.slot)}};
}

// Targets that depend on what the player owns.
struct DynamicTarget {
    std::array<eCondition, 2> conditions;
    int view;
    std::vector<GuideTarget> (*targets)();
};
constexpr DynamicTarget DynamicTargets[] = {
    {{EnhanceWeapon, EquipLvWeapon}, Weapons, WeaponTargets},
    {{SkillEquip}, ActiveSkills, [] { return EquipTargets(GoodsType::ActiveSkill); }},
    {{EquipPet}, Pets, [] { return EquipTargets(GoodsType::Pet); }},
    {{ActivateADbuff}, Boosts, BoostTargets},
};

struct SummonMission {
    eCondition condition;
    eCondition conditionSinceStart;  // The same, but it counts only summons since the mission has started.
    int view;
    eGachaType type;
};
constexpr SummonMission SummonMissions[] = {
    {GachaWeapon, GachaWeaponNew, SummonWeapons, eGachaType::Weapon},
    {GachaSkill, GachaSkillNew, SummonSkills, eGachaType::Skill},
    {GachaPet, GachaPetNew, SummonPets, eGachaType::Pet},
    {GachaTreasure, GachaTreasureNew, SummonTreasures, eGachaType::Treasure},
};

// Adds the smallest button that completes the mission, or LargestAdvisedButton if no smaller one does. If the
// player has too few tickets for it, adds the largest one that his tickets pay for. If they pay for none,
// adds the advertisement, unless the mission is to spend gems, and then `wantedButton` and all smaller ones.
// The guide points at the first of them that can be pressed.
void AddSummonTargets(std::vector<GuideTarget>& targets, const dMission& mission, eGachaType type) {
    const SummonRules::Kind& kind = SummonRules::KindOf(type);
    const bool spendsGems = mission.condType == UseDia;
    // How much each draw adds to the mission's count.
    const int countPerDraw = spendsGems ? (*DataHandler::Const).*kind.price : 1;
    const int missingCount = mission.condValue - DataHandler::GetAchievementValue(nAchievement(mission));
    const BigInt tickets = DataHandler::GetGoodsCount(GoodsType::Currency, kind.ticket);
    const auto drawsOf = [](int button) { return SummonRules::DrawsOfButton(*DataHandler::Const, button); };
    int wantedButton = 0;
    while (wantedButton < LargestAdvisedButton && drawsOf(wantedButton) * countPerDraw < missingCount)
        wantedButton++;
    const auto add = [&](int button) {
        targets.push_back({"sheet/draws/paid/draw" + std::to_string(button)});
    };
    for (int button = wantedButton; button >= 0; button--)
        if (tickets >= drawsOf(button)) return add(button);
    if (!spendsGems) targets.push_back({"sheet/draws/ad"});
    for (int button = wantedButton; button >= 0; button--) add(button);
}

}  // namespace

std::vector<GuideTarget> GuideTargetsFor(const dMission& mission, int view) {
    std::vector<GuideTarget> targets;
    for (const FixedTarget& target : FixedTargets)
        if (target.view == view && std::ranges::count(target.conditions, mission.condType) > 0)
            targets.push_back({target.path, target.buttonInRow, target.rowIndex});
    for (const SummonMission& summon : SummonMissions) {
        // For a mission to spend gems, the guide suggests all kinds of summons but treasures.
        const bool spendsGems = mission.condType == UseDia && summon.type != eGachaType::Treasure;
        if (summon.view == view && (spendsGems || summon.condition == mission.condType ||
                                    summon.conditionSinceStart == mission.condType))
            AddSummonTargets(targets, mission, summon.type);
    }
    for (const DynamicTarget& target : DynamicTargets)
        if (target.view == view && std::ranges::count(target.conditions, mission.condType) > 0)
            std::ranges::copy(target.targets(), std::back_inserter(targets));
    return targets;
}

std::vector<GuideTarget> SummonTargets(eGachaType type) {
    if (DataHandler::CanClaimSummonReward(type)) return {{"stage/foot/claim"}};
    const BigInt tickets = DataHandler::GetGoodsCount(GoodsType::Currency, SummonRules::KindOf(type).ticket);
    std::vector<GuideTarget> targets;
    for (int button = LargestAdvisedButton; button >= 0; button--) {
        targets.push_back({"sheet/draws/paid/draw" + std::to_string(button)});
        if (tickets >= SummonRules::DrawsOfButton(*DataHandler::Const, button)) return {targets.back()};
    }
    return targets;
}

std::vector<GuideTarget> WeaponTargets() {
    const char* shelf = "sheet/weapons/shelf";
    const int bestRow = DataHandler::GetBestWeapon() - 1;
    if (bestRow != DataHandler::GetEquippedWeapon() - 1)
        return {{"sheet/weapons/detail/buttons/equip"}, {shelf, GuideTarget::WholeRow, bestRow}};
    return {
        {.path = "sheet/weapons/detail/buttons/enhance", .selectionList = shelf, .selectedRows = {bestRow}},
        {shelf, GuideTarget::WholeRow, bestRow}};
}

std::vector<GuideTarget> TeamTargets(int type) {
    std::vector<GuideTarget> targets = EquipTargets(type);
    GuideTarget enhance{.path = "sheet/collection/detail/buttons/enhance",
                        .selectionList = "sheet/collection/shelf"};
    for (const int id : TeamAdvice::EquippedIds(type)) enhance.selectedRows.push_back(id - 1);
    targets.push_back(std::move(enhance));
    if (const int next = TeamAdvice::FindPayableLevelUp(type)) targets.push_back(TileOf(next));
    return targets;
}

std::vector<GuideTarget> BoostTargets() {
    std::vector<GuideTarget> targets;
    for (int boost = 0; boost < int(BoostRules::Boosts.size()); boost++)
        if (!DataHandler::IsBoostRunning(boost))
            targets.push_back({"window/cards/boost" + std::to_string(boost) + "/foot/watch"});
    return targets;
}
