/*
 * Turns a mission and a view into a list of things to press, in order of preference. GuideSignsFor
 * goes through three tables: fixed places, then summons, whose button depends on tickets and on
 * what the goal still lacks, then choices, whose functions look at the player's weapons, team or
 * boosts. Matching rows add their signs in table order, so moving a row changes what is preferred.
 * The functions at the end take no mission, and WeaponSigns and BoostSigns also serve the choices.
 * No widget is touched here: a sign holds only paths and row numbers.
 */
#include "liveops/guide/guide_signs.h"

#include <algorithm>
#include <array>
#include <iterator>

#include "data/records/quests.h"
#include "data/rules/boost_rules.h"
#include "data/rules/summon_rules.h"
#include "liveops/guide/guide_views.h"
#include "liveops/guide/team.h"
#include "store/families/boosts.h"
#include "store/families/conditions.h"
#include "store/families/gacha.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/weapons.h"

namespace {

using enum eCondition;
using namespace GuideView;

constexpr int LargestSummon = 2;  // The guide suggests no button after this one.

// The button for each kind of mission, where it is always the same.
struct Place {
    // Four at most. Where more kinds share a button, as with the confirm button of the battle
    // presets, they are spread over several rows.
    std::array<eCondition, 4> kinds;
    int view;
    const char* path;
    const char* inRow = "";
    int row = GuideSign::AnyRow;
};
// One kind can have rows in several views, which lead the player from screen to screen: GetRobot
// has the lab's button and the confirm button of the battle presets. Two rows for the same view
// are both returned, as with PetSearch, where the button to set off comes before the list of pets.
constexpr Place Places[] = {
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
    {{DecompArmorCount}, Armor, "stage/wardrobe/foot/dismantleAll"},
    {{PetEnhance}, Pets, "sheet/collection/detail/buttons/enhance"},
    {{SkillLvAll, SkillLvActive}, ActiveSkills, "sheet/collection/detail/buttons/enhance"},
    {{SkillLvPassive}, PassiveSkills, "sheet/collection/detail/buttons/enhance"},
    {{PetSearch}, Expeditions, "sheet/expeditions/detail/buttons/setOff"},
    {{PetSearch}, Expeditions, "sheet/expeditions/detail/pets", GuideSign::WholeRow},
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

// Ids count from 1 and rows from 0, so id 5 is in row 4.
GuideSign TileOf(int id) {
    return {"sheet/collection/shelf", GuideSign::WholeRow, id - 1};
}

// Points at the tile of a better skill or pet. If no slot is free, the slot of a weaker one follows.
std::vector<GuideSign> WearSigns(int type) {
    const Team::Move move = Team::BestMove(type);
    if (move.id == 0) return {};
    return {TileOf(move.id), {"stage/team/places/place" + std::to_string(move.place)}};
}

// Targets that depend on what the player owns.
struct Choice {
    std::array<eCondition, 2> kinds;
    int view;
    // Called only once kind and view match, so the team isn't compared for other missions.
    std::vector<GuideSign> (*signs)();
};
constexpr Choice Choices[] = {
    {{EnhanceWeapon, EquipLvWeapon}, Weapons, WeaponSigns},
    {{SkillEquip}, ActiveSkills, [] { return WearSigns(GoodsType::ActiveSkill); }},
    {{EquipPet}, Pets, [] { return WearSigns(GoodsType::Pet); }},
    {{ActivateADbuff}, Boosts, BoostSigns},
};

struct Summon {
    eCondition kind, sinceLast;
    int view;
    eGachaType type;
};
constexpr Summon Summons[] = {
    {GachaWeapon, GachaWeaponNew, SummonWeapons, eGachaType::Weapon},
    {GachaSkill, GachaSkillNew, SummonSkills, eGachaType::Skill},
    {GachaPet, GachaPetNew, SummonPets, eGachaType::Pet},
    {GachaTreasure, GachaTreasureNew, SummonTreasures, eGachaType::Treasure},
};

// Adds the smallest button that completes the mission. If the player has too few tickets for it, adds the
// largest one that they pay. Without tickets an advertisement comes before gems, unless the mission is to
// spend gems.
void AddSummons(std::vector<GuideSign>& targets, const dMission& mission, eGachaType type) {
    const SummonRules::Kind& kind = SummonRules::Of(type);
    const bool spendsGems = mission.condType == UseDia;
    // How much each summon adds to the mission's count.
    const int countPerSummon = spendsGems ? (*DataHandler::Const).*kind.price : 1;
    // Counted in gems for a mission to spend them, otherwise in summons. At a price of 50, a goal
    // of 500 with 200 already spent lacks 300: a single summon adds 50 and falls short, while ten
    // add 500 and are enough.
    const int missing = mission.condValue - DataHandler::GetAchievementValue(nAchievement(mission));
    const BigInt tickets = DataHandler::GetGoodsCount(GoodsType::Currency, kind.ticket);
    const auto count = [](int button) { return SummonRules::CountOfButton(*DataHandler::Const, button); };
    // Stops at the largest button even if that falls short of the goal. If nothing is missing any
    // more, it stays at button 0.
    int enough = 0;
    while (enough < LargestSummon && count(enough) * countPerSummon < missing) enough++;
    const auto add = [&](int button) {
        targets.push_back({"sheet/draws/paid/draw" + std::to_string(button)});
    };
    // Starts at the button that is enough, so a larger one is never suggested. If the buttons made
    // 1, 10 and 30 summons, 15 missing would give button 2; with 12 tickets the loop passes over
    // it and adds only button 1.
    for (int button = enough; button >= 0; button--)
        if (tickets >= count(button)) return add(button);
    if (!spendsGems) targets.push_back({"sheet/draws/ad"});
    // Reached only when the tickets pay for none of these buttons. The smaller ones follow as
    // second choices.
    for (int button = enough; button >= 0; button--) add(button);
}

}  // namespace

std::vector<GuideSign> GuideSignsFor(const dMission& mission, int view) {
    std::vector<GuideSign> targets;
    for (const Place& target : Places)
        if (target.view == view && std::ranges::count(target.kinds, mission.condType) > 0)
            targets.push_back({target.path, target.inRow, target.row});
    for (const Summon& summon : Summons) {
        // A mission to spend gems matches the weapon, skill and pet summons, although no row names
        // its kind. Treasure summons are left out.
        const bool spendsGems = mission.condType == UseDia && summon.type != eGachaType::Treasure;
        if (summon.view == view &&
            (spendsGems || summon.kind == mission.condType || summon.sinceLast == mission.condType))
            AddSummons(targets, mission, summon.type);
    }
    for (const Choice& target : Choices)
        if (target.view == view && std::ranges::count(target.kinds, mission.condType) > 0)
            std::ranges::copy(target.signs(), std::back_inserter(targets));
    return targets;
}

std::vector<GuideSign> SummonSigns(eGachaType type) {
    if (DataHandler::GachaRewardWaits(type)) return {{"stage/foot/claim"}};
    const BigInt tickets = DataHandler::GetGoodsCount(GoodsType::Currency, SummonRules::Of(type).ticket);
    std::vector<GuideSign> targets;
    // Collects the buttons that tickets can't pay, from the largest down. The first one that they
    // pay is returned alone, without those collected before it. With 12 tickets and buttons for 1,
    // 10 and 30 summons, draw2 is collected and then draw1 returned. If the tickets pay for none,
    // the whole list is returned.
    for (int button = LargestSummon; button >= 0; button--) {
        targets.push_back({"sheet/draws/paid/draw" + std::to_string(button)});
        if (tickets >= SummonRules::CountOfButton(*DataHandler::Const, button)) return {targets.back()};
    }
    return targets;
}

std::vector<GuideSign> WeaponSigns() {
    const char* shelf = "sheet/weapons/shelf";
    const int best = DataHandler::GetStrongestWeapon() - 1;  // Its row.
    if (best != DataHandler::GetEquippedWeapon() - 1)
        return {{"sheet/weapons/detail/buttons/equip"}, {shelf, GuideSign::WholeRow, best}};
    // The enhance button counts only while the best weapon's row is selected. For any other
    // selection the row itself follows, and pressing it lets the button count. Weapon 7 is in row
    // 6.
    return {{.path = "sheet/weapons/detail/buttons/enhance", .shelf = shelf, .chosen = {best}},
            {shelf, GuideSign::WholeRow, best}};
}

std::vector<GuideSign> TeamSigns(int type) {
    std::vector<GuideSign> targets = WearSigns(type);
    GuideSign enhance{.path = "sheet/collection/detail/buttons/enhance", .shelf = "sheet/collection/shelf"};
    for (const int id : Team::Worn(type)) enhance.chosen.push_back(id - 1);
    targets.push_back(std::move(enhance));
    // PayableLevel gives 0 if no level in the set can be paid, and then no tile is added.
    // Otherwise the tile stands behind the enhance button, as the way to select one that can be
    // paid.
    if (const int next = Team::PayableLevel(type)) targets.push_back(TileOf(next));
    return targets;
}

std::vector<GuideSign> BoostSigns() {
    std::vector<GuideSign> targets;
    // A boost's number is also part of its card's name. While only boost 0 runs, the list starts
    // with boost1; while all run, it is empty.
    for (int boost = 0; boost < int(BoostRules::All.size()); boost++)
        if (!DataHandler::BoostRuns(boost))
            targets.push_back({"window/cards/boost" + std::to_string(boost) + "/foot/watch"});
    return targets;
}
