#pragma once

#include <array>
#include <vector>

#include "data/records/weapons.h"
#include "store/new_marks.h"

// Weapons, and the extra abilities in the slots of weapons and of the awakening.
namespace DataHandler {

struct WeaponState {
    std::vector<dAwaken> awakenSteps;
    std::vector<dTotalLvValue> tiers;  // Not used.
    OrderedMap<int, dGear> rows;       // Keys are ids, from 1 without gaps.
    int weaponsOwned = 0;
    int weaponLevels = 0;  // The sum of the owned weapons' levels.
    NewMarks marks;
    std::vector<int> ownedByRarity;  // The number of owned weapons of each rarity. The index is rarity - 1.

    std::vector<int> extraRarityRates;
    OrderedMap<int, dExtraAbility> extraAbilities;
    std::vector<OrderedMap<eEffectType, int>> extraAbilityIds;  // Effect -> id. Each rarity has its own map.
};
extern WeaponState weapons;

void LoadWeaponAwakeningTable(std::vector<dAwaken> awakens, std::vector<dTotalLvValue> tiers);
void LoadWeaponTable(std::vector<dGear> rows);
void SetWeaponStates(const std::vector<nIdLvInfo>& states);  // Weapons without a state stay as they are.
void LoadExtraAbilityTable(const std::vector<dExtraRarity>& rates,
                           const std::vector<dExtraAbility>& abilities);

int GetEquippedWeapon();
bool EquipWeapon(int id);
int GetWeaponMaxLevel(int id);  // Returns the highest level that its current awakening allows.
const dAwaken& GetWeaponAwakenNext(int id);
const OrderedMap<int, dGear>& GetWeapons();
const dGear* GetWeapon(int id);
int GetWeaponRarity(int id);
bool AddWeapon(int id, int count);           // Returns true if the player didn't own it yet.
bool SpendWeaponCopies(int id, int count);   // Not used by the game today.
int CountCombinations(const dGear& weapon);  // Returns how many times the weapon's copies can be combined.
bool IsWeaponComposable();                   // Returns whether any weapon's copies can be combined.
// Returns the owned weapon of the highest rarity and, among these, the highest grade; -1 without any weapon.
int GetBestWeapon();
void SetWeaponLevel(int id, int level);
void AwakenWeapon(int id, int awaken, int copies);  // Sets the new awakening and the copies that are left.
void ChangeWeaponExtras(int id, std::vector<int> extras);

int GetExtraRarityRate(int rarity);
const std::vector<OrderedMap<eEffectType, int>>& GetExtraAbilityIds();
const dExtraAbility* GetExtraAbility(int id);
const dExtraAbility* GetExtraAbilityByType(int rarity, eEffectType type);
int GetExtraAbilityValueByType(int rarity, eEffectType type);

}  // namespace DataHandler
