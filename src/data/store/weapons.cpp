/*
 * Keeps the player's weapons and feeds the live totals in three ways: the equipped weapon's
 * damage, the equipped weapon's extra slots, and the effects that each owned weapon gives whether
 * equipped or not. Tables are loaded first, then holdings are written onto the rows by id. Counts
 * of weapons, levels and rarities and the best owned weapon are stored beside the rows, so a
 * change of ownership or level has to update them as well. Which weapon is equipped is kept in
 * PlayData, not here.
 */
#include "data/store/weapons.h"

#include <algorithm>

#include "data/records/goods.h"
#include "data/store/load_rows.h"
#include "data/store/player.h"
#include "data/store/rows.h"
#include "data/store/stat_totals.h"

namespace DataHandler {

namespace {

// Beyond the table the nearest step counts.
const dAwaken& AwakenStep(int index) {
    return RowOf(gearAwakens, std::min(std::max(index, 0), static_cast<int>(gearAwakens.size()) - 1),
                 "weapon awakening");
}

// Rarity decides and grade only breaks ties. An equal weapon isn't better, so the earlier one
// keeps its place; any weapon beats none.
bool Better(const dGear& weapon, const dGear* than) {
    return !than || std::pair(weapon.rarity, weapon.grade) > std::pair(than->rarity, than->grade);
}

}  // namespace

void LoadExtraAbility(const std::vector<dExtraRarity>& rates, const std::vector<dExtraAbility>& abilities) {
    weapons.extraRarityRates.clear();
    for (auto& rate : rates) weapons.extraRarityRates.push_back(rate.prop);
    weapons.extraAbilities.Clear();
    auto& ids = weapons.extraAbilityIds;
    // One map for each rarity, with rarity 1 at index 0.
    ids.assign(rates.size(), {});
    for (auto& ability : abilities) {
        if (!weapons.extraAbilities.Contains(ability.id)) weapons.extraAbilities.Set(ability.id, ability);
        // The first ability of a type stands for every rarity that has none of its own.
        if (!ids.empty() && !ids[0].Contains(ability.abilityType))
            for (auto& rarity : ids) rarity.Set(ability.abilityType, ability.id);
        else if (ability.rarity >= 1 && ability.rarity <= static_cast<int>(ids.size()))
            ids[static_cast<size_t>(ability.rarity - 1)].Set(ability.abilityType, ability.id);
    }
}

void LoadGearGeneral(std::vector<dAwaken> awakens, std::vector<dTotalLvValue> lvEffects) {
    gearAwakens = std::move(awakens);
    gearLvEffects = std::move(lvEffects);
}

void LoadWeapons(std::vector<dGear> rows) {
    // Starting at the highest rarity with grade 0 rules out the lower rarities, so this finds the
    // best grade of the top one. If no row passes, the id stays 1.
    std::pair best{cGoods::RMax, 0};
    weapons.lastWeapon = 1;
    for (auto& row : rows)
        if (std::pair worth{row.rarity, row.grade}; worth > best) {
            best = worth;
            weapons.lastWeapon = row.id;
        }
    AddNewRows(weapons.weaponRows, rows);
}

void LoadWeaponsPlay(const std::vector<nIdLvInfo>& holdings) {
    weapons.weaponsOwned = weapons.weaponLevels = 0;
    weapons.lastOwnedWeapon = -1;
    std::pair best{0, 0};
    for (auto& entry : holdings) {
        dGear* weapon = weapons.weaponRows.Find(entry.sid);
        if (!weapon) continue;
        weapon->have = entry.have;
        weapon->count = entry.cnt;
        weapon->awaken = entry.awaken;
        weapon->level = entry.lv;
        if (weapon->maxAwaken > 1) weapon->extraEffects = entry.extras;
        // Level and awakening are stored even for a weapon not owned, but only owned ones enter
        // the counters and the search for the best.
        if (!weapon->have) continue;
        weapons.weaponsOwned++;
        weapons.weaponLevels += weapon->level;
        if (std::pair worth{weapon->rarity, weapon->grade}; worth > best) {
            best = worth;
            weapons.lastOwnedWeapon = entry.sid;
        }
    }
    LoadCurrentWeaponHave();
}

void LoadCurrentWeaponHave() {
    // Counted anew from zero, so calling this after each load or update can't count a weapon
    // twice.
    weapons.ownedWeapons.assign(cGoods::RMax, 0);
    for (auto& [id, weapon] : weapons.weaponRows)
        if (weapon.have) AddHaveWeapon(weapon.rarity);
}

int GetEquippedWeapon() {
    return PlayData->weapon;
}

bool EquipGear(int id) {
    const dGear* weapon = GetWeapon(id);
    if (!weapon || !weapon->have) return false;
    PlayData->weapon = id;
    PlayData->Save();
    // Damage and extra slots both belong to the equipped weapon and change with it. The effects of
    // owned weapons don't depend on what is equipped and stay as they are.
    CalcWeaponEffect(true);
    CalcWeaponExtraEffect();
    return true;
}

void CalcWeaponEffect(bool recalc) {
    if (const dGear* weapon = GetWeapon(GetEquippedWeapon()))
        StatTotals::Instance.SetWeaponDmgFinal(
            weapon->atkValue + int64_t(weapon->atkValueInc) * (weapon->level - 1), recalc);
}

void CalcWeaponExtraEffect() {
    const dGear* weapon = GetWeapon(GetEquippedWeapon());
    if (!weapon) return;
    // Counts down so that slot 0 comes last and alone asks for the recalculation, when all three
    // slots are in place.
    for (int slot = 2; slot >= 0; slot--) {
        // Slots count only from awakening 2 on. Below that, or when the list is too short, the
        // slot is sent as empty.
        const int* id = weapon->awaken >= 2 ? RowAt(weapon->extraEffects, slot) : nullptr;
        const dExtraAbility* ability = id ? GetExtraAbility(*id) : nullptr;
        StatTotals::Instance.SetWeaponExtra(slot, ability ? ability->abilityType : eEffectType::None,
                                            ability ? ability->abilityValue : 0, slot == 0);
    }
}

void CalcWeaponHaveEffect(const dGear& weapon, int previousLevel, bool recalc) {
    auto send = [&](eEffectType type, int64_t base, int64_t increase) {
        if (type == eEffectType::None) return;
        // Level 0 stands for not owned and is worth nothing. With base 30 and increase 5, a step
        // from level 1 to 3 sends 40 as the new worth and 30 as the previous one.
        auto value = [&](int level) { return level < 1 ? 0 : base + increase * (level - 1); };
        StatTotals::Instance.SetWeaponHaveEffect(type, value(weapon.level), value(previousLevel), recalc);
    };
    send(weapon.abilityType2, weapon.abilityValue2, weapon.abilityValueInc2);
    send(weapon.abilityType1, weapon.abilityValue1, weapon.abilityValueInc1);
}

void UpdateWeaponsPlay(const std::vector<nIdLvInfo>& infos) {
    for (auto& info : infos) {
        dGear* weapon = weapons.weaponRows.Find(info.sid);
        // An entry marked as not owned is passed over, so an update can add or change weapons but
        // never take one away.
        if (!weapon || !info.have) continue;
        // Read before the row is overwritten. A weapon new to the player counts from 0 whatever
        // level its row holds, so its full worth is added.
        const int previous = weapon->have ? weapon->level : 0;
        if (!weapon->have) {
            weapon->have = true;
            weapons.weaponsOwned++;
            if (Better(*weapon, GetWeapon(weapons.lastOwnedWeapon))) weapons.lastOwnedWeapon = info.sid;
        }
        weapon->count = info.cnt;
        weapon->awaken = info.awaken;
        weapon->level = info.lv;
        if (weapon->maxAwaken > 1) weapon->extraEffects = info.extras;
        weapons.weaponLevels += weapon->level - previous;
        CalcWeaponHaveEffect(*weapon, previous, true);
    }
    LoadCurrentWeaponHave();
}

int GetWeaponMaxLevel(int id) {
    const dGear* weapon = GetWeapon(id);
    // Awakening counts from 1 and the steps from 0, so a weapon at awakening 2 uses step 1.
    return AwakenStep(weapon ? weapon->awaken - 1 : 0).maxLv;
}

const dAwaken& GetWeaponAwakenNext(int id) {
    const dGear* weapon = GetWeapon(id);
    // The next step's index equals the present awakening: 2 leads to step 2. At the last step the
    // same one is given again.
    return AwakenStep(weapon ? std::max(weapon->awaken, 1) : 1);
}

const OrderedMap<int, dGear>& GetWeapons() {
    return weapons.weaponRows;
}

const dGear* GetWeapon(int id) {
    return weapons.weaponRows.Find(id);
}

int GetWeaponRarity(int id) {
    const dGear* weapon = GetWeapon(id);
    return weapon ? weapon->rarity : 0;
}

int GetWeaponLast() {
    return weapons.lastWeapon;
}

int GetWeaponLastHaveId() {
    return weapons.lastOwnedWeapon;
}

void AddHaveWeapon(int rarity) {
    // Makes sure there is a place for each rarity even before the first load; counts already there
    // are kept.
    weapons.ownedWeapons.resize(cGoods::RMax);
    if (rarity >= 1 && rarity <= cGoods::RMax) weapons.ownedWeapons[static_cast<size_t>(rarity - 1)]++;
}

bool AddWeapon(int key, int icount) {
    dGear* weapon = weapons.weaponRows.Find(key);
    if (!weapon) return false;
    if (weapon->have) {
        AddCount(weapon->count, icount);
        return false;
    }
    weapon->have = true;
    weapon->awaken = 1;
    weapon->level = 1;
    weapon->count = icount - 1;  // the first copy is the weapon itself
    if (weapon->maxAwaken >= 2) weapon->extraEffects = {-1, -1, -1};
    AddHaveWeapon(weapon->rarity);
    weapons.newWeapons.Add(key);
    if (Better(*weapon, GetWeapon(weapons.lastOwnedWeapon))) weapons.lastOwnedWeapon = key;
    weapons.weaponsOwned++;
    weapons.weaponLevels++;
    // The previous level 0 makes the whole worth of level 1 count as gain.
    CalcWeaponHaveEffect(*weapon, 0, true);
    return true;
}

bool SubWeapon(int id, int count) {
    dGear* weapon = weapons.weaponRows.Find(id);
    // Fails without taking anything when there are too few copies. The weapon itself isn't part of
    // the count, so spending every copy doesn't lose it.
    if (!weapon || weapon->count < count) return false;
    weapon->count -= count;
    return true;
}

bool IsWeaponComposable() {
    return CountIf(weapons.weaponRows,
                   [](auto& row) { return row.second.count >= Const->gearComposePrice; }) > 0;
}

int GetWeaponPrice(const dGear& weapon, int level) {
    // The price grows with the square of the level being bought. With 100, 10 and 2 as count and
    // coefficients, going from level 4 to 5 costs 100 + 5 * (10 + 2 * 5) = 200. It is worked out
    // in 64 bits.
    const int64_t next = int64_t(level) + 1;
    return ToCount(weapon.buyingCount + next * (weapon.buyingCoef1 + weapon.buyingCoef2 * next));
}

void LevelUpWeapon(int id, int level, int previousLevel, bool recalc) {
    dGear* weapon = weapons.weaponRows.Find(id);
    if (!weapon) return;
    weapon->level = level;
    // Without `recalc` only the level is stored. The call that closes such a run must give the
    // level from before it, so that the sum of levels and the effects move by the full difference.
    if (!recalc) return;
    weapons.weaponLevels += level - previousLevel;
    CalcWeaponHaveEffect(*weapon, previousLevel, true);
    // The effect of owning it changes for any weapon, the damage only for the equipped one.
    if (id == GetEquippedWeapon()) CalcWeaponEffect(true);
}

// Writes the row only. The extra slots open at awakening 2, and for the equipped weapon the totals
// learn of it through CalcWeaponExtraEffect.
void AwakenWeapon(int id, int awaken, int copies) {
    dGear* weapon = weapons.weaponRows.Find(id);
    if (!weapon) return;
    weapon->awaken = awaken;
    weapon->count = copies;
}

void ChangeWeaponExtras(int id, std::vector<int> extras) {
    if (dGear* weapon = weapons.weaponRows.Find(id)) weapon->extraEffects = std::move(extras);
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
    // Null for a rarity outside the table or an unknown type. A known type is found under each
    // rarity, since LoadExtraAbility fills the gaps.
    const auto* ids = RowAt(weapons.extraAbilityIds, rarity - 1);
    const int* id = ids ? ids->Find(type) : nullptr;
    return id ? GetExtraAbility(*id) : nullptr;
}

int GetExtraAbilityValue(int id) {
    const dExtraAbility* ability = GetExtraAbility(id);
    return ability ? ability->abilityValue : 0;
}

// A missing ability gives 0, the same as one whose value is 0; use GetExtraAbilityByType to tell
// them apart.
int GetExtraAbilityValueByType(int rarity, eEffectType type) {
    const dExtraAbility* ability = GetExtraAbilityByType(rarity, type);
    return ability ? ability->abilityValue : 0;
}

}  // namespace DataHandler
