#pragma once

#include <array>
#include <vector>

#include "data/records/weapons.h"
#include "data/store/new_marks.h"

// Weapons, and the extra abilities that fill the slots of weapons and of the awakening.
namespace DataHandler {

struct WeaponState {
    std::vector<dAwaken> gearAwakens;
    std::vector<dTotalLvValue> gearLvEffects;
    OrderedMap<int, dGear> weaponRows;  // from 1 without gaps
    int lastWeapon = 1;                 // the best weapon there is
    int lastOwnedWeapon = -1;           // the best one owned
    int weaponsOwned = 0;
    int weaponLevels = 0;  // sum of the owned ones' levels
    NewMarks newWeapons;
    std::vector<int> ownedWeapons;  // owned ones a rarity

    std::vector<int> extraRarityRates;
    OrderedMap<int, dExtraAbility> extraAbilities;
    std::vector<OrderedMap<eEffectType, int>> extraAbilityIds;  // a rarity: effect -> id
};
extern WeaponState weapons;

inline auto& gearAwakens = weapons.gearAwakens;
inline auto& gearLvEffects = weapons.gearLvEffects;

void LoadGearGeneral(std::vector<dAwaken> awakens, std::vector<dTotalLvValue> lvEffects);
void LoadWeapons(std::vector<dGear> rows);
void LoadWeaponsPlay(const std::vector<nIdLvInfo>& holdings);
void LoadCurrentWeaponHave();
void LoadExtraAbility(const std::vector<dExtraRarity>& rates, const std::vector<dExtraAbility>& abilities);

int GetEquippedWeapon();
bool EquipGear(int id);
void CalcWeaponEffect(bool recalc);
void CalcWeaponExtraEffect();
void CalcWeaponHaveEffect(const dGear& weapon, int previousLevel, bool recalc);
void UpdateWeaponsPlay(const std::vector<nIdLvInfo>& infos);
int GetWeaponMaxLevel(int id);
const dAwaken& GetWeaponAwakenNext(int id);
const OrderedMap<int, dGear>& GetWeapons();
const dGear* GetWeapon(int id);
int GetWeaponRarity(int id);
int GetWeaponLast();
int GetWeaponLastHaveId();
void AddHaveWeapon(int rarity);
bool AddWeapon(int key, int icount);  // true when it is new to the player
bool SubWeapon(int id, int count);
bool IsWeaponComposable();
int GetWeaponPrice(const dGear& weapon, int level);
void LevelUpWeapon(int id, int level, int previousLevel, bool recalc);
void AwakenWeapon(int id, int awaken, int copies);
void ChangeWeaponExtras(int id, std::vector<int> extras);
inline bool IsWeaponNewHave() {
    return weapons.newWeapons.Any();
}
inline bool IsWeaponNew(int id) {
    return weapons.newWeapons.Has(id);
}
inline bool RemoveWeaponNew(int id) {
    return weapons.newWeapons.Remove(id);
}
inline void ClearWeaponNew() {
    weapons.newWeapons.Clear();
}

int GetExtraRarityRate(int rarity);
const std::vector<OrderedMap<eEffectType, int>>& GetExtraAbilityIds();
const dExtraAbility* GetExtraAbility(int id);
const dExtraAbility* GetExtraAbilityByType(int rarity, eEffectType type);
int GetExtraAbilityValue(int id);
int GetExtraAbilityValueByType(int rarity, eEffectType type);

}  // namespace DataHandler
