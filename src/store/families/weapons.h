#pragma once

#include <array>
#include <vector>

#include "data/records/weapons.h"
#include "store/new_marks.h"

// Weapons, and the extra abilities that fill the slots of weapons and of the awakening.
namespace DataHandler {

struct WeaponState {
    std::vector<dAwaken> awakenSteps;
    std::vector<dTotalLvValue> levelEffects;
    OrderedMap<int, dGear> rows;  // from 1 without gaps
    int weaponsOwned = 0;
    int weaponLevels = 0;  // sum of the owned ones' levels
    NewMarks marks;
    std::vector<int> ownedWeapons;  // owned ones a rarity

    std::vector<int> extraRarityRates;
    OrderedMap<int, dExtraAbility> extraAbilities;
    std::vector<OrderedMap<eEffectType, int>> extraAbilityIds;  // a rarity: effect -> id
};
extern WeaponState weapons;

void LoadWeaponSteps(std::vector<dAwaken> awakens, std::vector<dTotalLvValue> tiers);
void LoadWeapons(std::vector<dGear> rows);
void LoadWeaponsPlay(const std::vector<nIdLvInfo>& holdings);  // all of them, or those that an answer names
void LoadExtraAbility(const std::vector<dExtraRarity>& rates, const std::vector<dExtraAbility>& abilities);

int GetEquippedWeapon();
bool EquipWeapon(int id);
int GetWeaponMaxLevel(int id);
const dAwaken& GetWeaponAwakenNext(int id);
const OrderedMap<int, dGear>& GetWeapons();
const dGear* GetWeapon(int id);
int GetWeaponRarity(int id);
bool AddWeapon(int key, int count);  // true when it is new to the player
bool SpendWeaponCopies(int id, int count);
int GetCombinations(const dGear& weapon);  // that its copies are enough for
bool IsWeaponComposable();                 // any of them
int GetStrongestWeapon();                  // of those owned, the one that hits hardest at its present level
bool HitsHarder(const dGear& weapon);      // than the one in hand
void LevelUpWeapon(int id, int level);
void AwakenWeapon(int id, int awaken, int copies);
void ChangeWeaponExtras(int id, std::vector<int> extras);

int GetExtraRarityRate(int rarity);
const std::vector<OrderedMap<eEffectType, int>>& GetExtraAbilityIds();
const dExtraAbility* GetExtraAbility(int id);
const dExtraAbility* GetExtraAbilityByType(int rarity, eEffectType type);
int GetExtraAbilityValueByType(int rarity, eEffectType type);

}  // namespace DataHandler
