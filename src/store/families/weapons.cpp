/*
 * Keeps the weapons, their awakening steps and the extra abilities, and applies changes to them. A
 * change that can affect the number of owned weapons or their levels ends in OnWeaponsChanged,
 * which rebuilds the totals and then refreshes the strength. Equipping, awakening and new extras
 * leave those totals alone, so they call RefreshStrength directly. Extra abilities are found in
 * two steps: rarity and effect type give an id, and the id gives the row.
 */
#include "store/families/weapons.h"

#include <algorithm>

#include "data/records/goods.h"
#include "data/rules/bag_rules.h"
#include "store/changes.h"
#include "store/families/player.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

// Returns a step of the table, or the nearest one if the index is outside.
const dAwaken& GetAwakenStep(int index) {
    return RowOf(weapons.awakenSteps, std::min(std::max(index, 0), int(weapons.awakenSteps.size()) - 1),
                 "weapon awakening");
}

void OnWeaponsChanged() {
    weapons.weaponsOwned = weapons.weaponLevels = 0;
    // Also sets the size, so that index rarity - 1 exists for rarities from 1 to the highest.
    weapons.ownedByRarity.assign(Rarities::Highest, 0);
    for (auto& [id, weapon] : weapons.rows) {
        if (!weapon.have) continue;
        weapons.weaponsOwned++;
        weapons.weaponLevels += weapon.level;
        // RowAt serves as the bounds check here. A weapon whose rarity is out of range still
        // counts in the two totals.
        if (RowAt(weapons.ownedByRarity, weapon.rarity - 1)) weapons.ownedByRarity[weapon.rarity - 1]++;
    }
    RefreshStrength();
}

}  // namespace

void LoadExtraAbilityTable(const std::vector<dExtraRarity>& rates,
                           const std::vector<dExtraAbility>& abilities) {
    weapons.extraRarityRates.clear();
    for (auto& rate : rates) weapons.extraRarityRates.push_back(rate.prop);
    weapons.extraAbilities.Clear();
    auto& ids = weapons.extraAbilityIds;
    // The number of rates decides how many rarities have a map. Old maps are dropped, so a second
    // load starts afresh.
    ids.assign(rates.size(), {});
    // The order of the rows matters. If the first row of a type has rarity 2, its id goes into the
    // maps of all rarities. A later row of that type for rarity 3 then replaces the id in the
    // third map only. As the first row fills ids[0] too, a look there tells whether the type has
    // been seen.
    for (auto& ability : abilities) {
        if (!weapons.extraAbilities.Contains(ability.id)) weapons.extraAbilities.Set(ability.id, ability);
        // The first ability of a type is used for every rarity that has none of its own.
        if (!ids.empty() && !ids[0].Contains(ability.abilityType))
            for (auto& rarity : ids) rarity.Set(ability.abilityType, ability.id);
        else if (ability.rarity >= 1 && ability.rarity <= int(ids.size()))
            ids[ability.rarity - 1].Set(ability.abilityType, ability.id);
    }
}

void LoadWeaponAwakeningTable(std::vector<dAwaken> awakens, std::vector<dTotalLvValue> tiers) {
    weapons.awakenSteps = std::move(awakens);
    weapons.tiers = std::move(tiers);
}

void LoadWeaponTable(std::vector<dGear> rows) {
    AddNewRows(weapons.rows, rows);
}

void SetWeaponStates(const std::vector<nIdLvInfo>& states) {
    for (auto& state : states) {
        dGear* weapon = weapons.rows.Find(state.sid);
        if (!weapon) continue;
        weapon->have = state.have;
        weapon->count = state.cnt;
        weapon->awaken = state.awaken;
        weapon->level = state.lv;
        // Weapons that can't go beyond the first awakening keep the extras they have. AddWeapon
        // uses the same condition to fill the slots.
        if (weapon->maxAwaken > 1) weapon->extraEffects = state.extras;
    }
    OnWeaponsChanged();
}

int GetEquippedWeapon() {
    return PlayData->weapon;
}

bool EquipWeapon(int id) {
    const dGear* weapon = GetWeapon(id);
    if (!weapon || !weapon->have) return false;
    PlayData->weapon = id;
    RefreshStrength();
    return true;
}

int GetWeaponMaxLevel(int id) {
    const dGear* weapon = GetWeapon(id);
    // Awakenings count from 1 but steps from 0, so a weapon at awakening 1 reads step 0. An
    // unknown weapon reads step 0, too.
    return GetAwakenStep(weapon ? weapon->awaken - 1 : 0).maxLv;
}

const dAwaken& GetWeaponAwakenNext(int id) {
    const dGear* weapon = GetWeapon(id);
    // The current awakening is already the index of the next step: awakening 2 stands at index 1,
    // and index 2 follows. At the highest awakening, GetAwakenStep limits the index and returns
    // the last step again.
    return GetAwakenStep(weapon ? std::max(weapon->awaken, 1) : 1);
}

const OrderedMap<int, dGear>& GetWeapons() {
    return weapons.rows;
}

const dGear* GetWeapon(int id) {
    return weapons.rows.Find(id);
}

int GetWeaponRarity(int id) {
    const dGear* weapon = GetWeapon(id);
    return weapon ? weapon->rarity : 0;
}

bool AddWeapon(int id, int count) {
    dGear* weapon = weapons.rows.Find(id);
    if (!weapon) return false;
    if (weapon->have) {
        // More copies of an owned weapon don't change the totals, so nothing is recalculated.
        AddClamped(weapon->count, count);
        return false;
    }
    weapon->have = true;
    weapon->awaken = 1;
    weapon->level = 1;
    weapon->count = count - 1;  // The first copy is the weapon itself.
    if (weapon->maxAwaken >= 2) weapon->extraEffects = {-1, -1, -1};
    weapons.marks.Add(id);
    OnWeaponsChanged();
    return true;
}

bool SpendWeaponCopies(int id, int count) {
    dGear* weapon = weapons.rows.Find(id);
    // Takes either the full count or nothing.
    if (!weapon || weapon->count < count) return false;
    weapon->count -= count;
    return true;
}

int CountCombinations(const dGear& weapon) {
    const int price = BagRules::CopiesToCombine(weapon, *Const);
    // A price of 0 means no combination and must not reach the division. With 14 copies and a
    // price of 5, the result is 2.
    return weapon.have && price > 0 ? weapon.count / price : 0;
}

bool IsWeaponComposable() {
    return CountIf(weapons.rows, [](auto& row) { return CountCombinations(row.second) > 0; }) > 0;
}

int GetBestWeapon() {
    int best = -1;
    // Starts as (0, 0), and pairs compare the rarity first, so (4, 1) beats (3, 5). Because the
    // comparison is strict, the first of several equal weapons is kept.
    std::pair<int, int> bestRank;
    for (auto& [id, weapon] : weapons.rows)
        if (const std::pair rank(weapon.rarity, weapon.grade); weapon.have && rank > bestRank) {
            best = id;
            bestRank = rank;
        }
    return best;
}

void SetWeaponLevel(int id, int level) {
    if (dGear* weapon = weapons.rows.Find(id)) weapon->level = level;
    OnWeaponsChanged();
}

void AwakenWeapon(int id, int awaken, int copies) {
    dGear* weapon = weapons.rows.Find(id);
    if (!weapon) return;
    // Both values are final amounts and not differences, so the caller has already subtracted the
    // copies spent.
    weapon->awaken = awaken;
    weapon->count = copies;
    RefreshStrength();
}

void ChangeWeaponExtras(int id, std::vector<int> extras) {
    if (dGear* weapon = weapons.rows.Find(id)) weapon->extraEffects = std::move(extras);
    RefreshStrength();
}

int GetExtraRarityRate(int rarity) {
    const int* rate = RowAt(weapons.extraRarityRates, rarity - 1);
    return rate ? *rate : 0;
}

const std::vector<OrderedMap<eEffectType, int>>& GetExtraAbilityIds() {
    return weapons.extraAbilityIds;
}

const dExtraAbility* GetExtraAbility(int id) {
    return weapons.extraAbilities.Find(id);
}

const dExtraAbility* GetExtraAbilityByType(int rarity, eEffectType type) {
    // A rarity outside the table and a type without an id both end in null, which
    // GetExtraAbilityValueByType turns into 0.
    const auto* ids = RowAt(weapons.extraAbilityIds, rarity - 1);
    const int* id = ids ? ids->Find(type) : nullptr;
    return id ? GetExtraAbility(*id) : nullptr;
}

int GetExtraAbilityValueByType(int rarity, eEffectType type) {
    const dExtraAbility* ability = GetExtraAbilityByType(rarity, type);
    return ability ? ability->abilityValue : 0;
}

}  // namespace DataHandler
