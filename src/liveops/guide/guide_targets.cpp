/*
 * Finds the actual button for a mission by following widget paths from a table. A row has to match
 * both the view and the mission's kind; then FindButton settles which widget its path means: the
 * one at its end, one of several draw buttons, or the button shown in a list. A path that leads
 * nowhere, or to an inactive button, lets the search go on to later rows. Null is an ordinary
 * result and means that this view has nothing to press.
 */
#include "liveops/guide/guide_targets.h"

#include <algorithm>
#include <array>
#include <string_view>

#include "data/records/quests.h"
#include "engine/scene/object.h"
#include "liveops/guide/guide_views.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/families/weapons.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/plan/cost_button.h"

namespace {

using enum eCondition;
using namespace GuideView;

// Stands for the smallest of the first three buttons that makes as many draws as the mission's goal names.
constexpr std::string_view DrawButton = "sheet/draws/paid";

struct Target {
    std::array<eCondition, 4> conditions;
    int view;
    std::string_view path;  // Leads from the view's screen to the button, or to a list of trials.
};
// If a mission has several rows for a view, the first whose button is shown counts.
constexpr Target Targets[] = {
    {{EnhanceGoldAll, EnhanceGoldAtk, EnhanceGoldAllCount, EnhanceGoldAtkCount},
     GoldTraining,
     "sheet/gold/content/cell0/buyButton"},
    {{EnhanceGoldHp, EnhanceGoldHpCount}, GoldTraining, "sheet/gold/content/cell1/buyButton"},
    {{EnhancePointAll, EnhancePointAtk, EnhancePointAllCount, EnhancePointAtkCount},
     PointTraining,
     "sheet/points/lines/content/cell0/buyButton"},
    {{EnhancePointHp, EnhancePointHpCount}, PointTraining, "sheet/points/lines/content/cell1/buyButton"},
    {{PlayerAwaken}, Awakening, "sheet/awakening/trials"},
    {{ChangeAbility}, Awakening, "sheet/awakening/reroll/pane/buttons/rerollButton"},
    {{GetRobot}, Robots, "sheet/robots/lab"},
    {{EnhanceWeapon, EquipLvWeapon}, Weapons, "sheet/weapons/detail/buttons/enhance"},
    {{EquipArmorAny}, Armor, "sheet/armor/piece/buttons/wear"},
    {{EquipArmorAny}, Armor, "sheet/armor/shelf/content/cell0"},
    {{DecompArmorCount}, Armor, "stage/wardrobe/foot/dismantleAll"},
    {{SkillLvAll, SkillLvActive}, ActiveSkills, "sheet/collection/detail/buttons/enhance"},
    {{SkillLvPassive}, PassiveSkills, "sheet/collection/detail/buttons/enhance"},
    {{ActivateADbuff}, Boosts, "window/cards/boost0/foot/watch"},
    {{DgTryGold, DgClearGold, DgStageGold}, GoldVault, "sheet/dungeon/detail/buttons/enter"},
    {{DgTryEnhance, DgClearEnhance, DgStageEnhance}, StoneQuarry, "sheet/dungeon/detail/buttons/enter"},
    {{DgTryAwaken, DgClearAwaken, DgStageAwaken}, BoltFactory, "sheet/dungeon/detail/buttons/enter"},
    {{DgTryPet, DgClearPet, DgStagePet}, PetMeadow, "sheet/dungeon/detail/buttons/enter"},
    {{DgTryRelic, DgClearRelic, DgStageRelic}, MaskTemple, "sheet/dungeon/detail/buttons/enter"},
    {{TryTower}, Tower, "sheet/detail/enter"},
    {{PvpTry, PvpClear}, Arena, "sheet/lobby/detail/enter"},
    {{TryHordeNight}, Night, "sheet/operation/overview/detail/enter"},
    {{GachaWeapon, GachaWeaponNew}, SummonWeapons, DrawButton},
    {{GachaSkill, GachaSkillNew}, SummonSkills, DrawButton},
    {{GachaPet, GachaPetNew}, SummonPets, DrawButton},
    {{GachaTreasure, GachaTreasureNew}, SummonTreasures, DrawButton},
    {{GachaWeaponAd}, SummonWeapons, "sheet/draws/ad"},
    {{GachaSkillAd}, SummonSkills, "sheet/draws/ad"},
    {{GachaPetAd}, SummonPets, "sheet/draws/ad"},
    {{SupplyUse, SupplyUseNew}, MainLayer, "hudLeft/B/openSupplyOffer"},
    {{AutoBattle}, MainLayer, "hudRight/skillBar/automatic"},
};

// Goes by the whole goal, not by what is still missing. If the first two buttons made 10 and 30
// draws, a goal of 10 would give 0, a goal of 11 would give 1, and 31 or more would give 2, even
// where one press doesn't reach the goal.
int DrawButtonFor(const dMission& mission) {
    return mission.condValue <= DataHandler::Const->firstButtonGacha    ? 0
           : mission.condValue <= DataHandler::Const->secondButtonGacha ? 1
                                                                        : 2;
}

// The weapon's level counts only while the hero holds it.
bool IsEquippedWeaponSelected(const Object& bag) {
    // Expects a screen that has this list. The caller compares the view first, and the kind of
    // mission that leads here has a row only for Weapons.
    const auto* shelf = bag.Find("sheet/weapons/shelf")->Get<SelectableList>();
    // Rows count from 0 and weapons from 1, so selected row 4 means weapon 5.
    return shelf->Selected() + 1 == DataHandler::GetEquippedWeapon();
}

Object* FindButton(const Target& target, const dMission& mission, const Object& screen) {
    Object* found = screen.Find(target.path);
    if (!found) return nullptr;
    // This path ends at the parent of the draw buttons, so one child still has to be picked by its
    // index.
    if (target.path == DrawButton) return found->Child(DrawButtonFor(mission));
    if (!found->Get<SelectableList>()) return found;
    // In a list of trials, only the next one shows a button.
    const auto shown = found->GetAll<CostButton>(false);
    // With no button shown in the list, null sends the caller on to the next row.
    return shown.empty() ? nullptr : shown.front()->object;
}

}  // namespace

Object* FindGuideTarget(const dMission& mission, int view, const Object& screen) {
    for (const Target& target : Targets) {
        if (target.view != view || std::ranges::count(target.conditions, mission.condType) == 0) continue;
        // While another weapon is selected this kind gets no target, because it has no second row.
        // EnhanceWeapon shares the row but accepts whichever weapon is selected.
        if (mission.condType == EquipLvWeapon && !IsEquippedWeaponSelected(screen)) continue;
        // For EquipArmorAny, for example, the wear button is tried first; while it is inactive,
        // the first cell of the armor shelf is tried.
        if (Object* button = FindButton(target, mission, screen); button && button->IsActive()) return button;
    }
    return nullptr;
}
