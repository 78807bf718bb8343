/*
 * Declares the single pets state and the functions around it. The tables and the player's progress
 * share that state, and callers mostly get references or pointers into it instead of copies. A
 * pointer from GetPet is null for an unknown id, so it has to be tested.
 */
#pragma once

#include <array>
#include <vector>

#include "data/records/pets.h"
#include "data/store/new_marks.h"

// Pets and their expeditions.
namespace DataHandler {

struct PetState {
    std::vector<dPetAwaken> petAwakens;       // seven groups of the same size, one a rarity
    std::vector<dPetGrade> petGrades;         // by rarity
    // Holds table values and the player's progress together, so an entry here doesn't mean that
    // the pet is owned; have tells that.
    OrderedMap<int, dPet> petRows;            // from 1 without gaps
    OrderedMap<int, dPetSearch> searchAreas;  // by area
    // The place counts from 0, while searchIndex in a new slot counts from 1.
    std::array<cPetSearch, 3> playPetSearchs;
    // AddPet marks a pet here when the player first gets it, and RemovePetNew takes the mark away.
    NewMarks petNew;
};
extern PetState pets;

// These are other names for the members of pets, not copies, so a change through either shows in
// both.
inline auto& petAwakens = pets.petAwakens;
inline auto& petGrades = pets.petGrades;

void LoadPetAwaken(std::vector<dPetAwaken> rows);
void LoadPetGrades(std::vector<dPetGrade> rows);
void LoadPets(std::vector<dPet> rows);
void LoadPetSearch(std::vector<dPetSearch> rows);
void LoadPetsPlay(const std::vector<nIdLvInfo>& infos);
void LoadPetSearchPlay(const std::vector<cPetSearch>& slots);

void SetPetEquipEffect(int preset);
void CalcPetEquipEffect(int preset, bool recalc);
void CalcPetPosEffect();
// Takes the levels before and after, and adds only the difference to the totals.
void SetPetPosEffect(int id, int before, int after);
const OrderedMap<int, dPet>& GetPets();
const dPet* GetPet(int id);
void SetPet(int id, const nIdLvInfo& info);
int GetPetSpiritCount(int id);
int GetPetRarity(int id);
bool AddPet(int key, int icount);        // true when it is new to the player
bool AddPetSpirit(int key, int icount);  // true when there is such a pet
bool SubPetSpirit(int id, int count);
bool IsPetSpiritComposable(int rarityMask);
int GetPetSlot(int id);
inline int GetEquippedPetIndex(int id) {
    return GetPetSlot(id);
}
void LevelUpPet(int id, int level, bool recalc);
void AwakenPet(int id, int awaken, int spirits);
void ChangePetPreset(int preset);
void EditPetPreset(int preset, int slot, int id);
const std::vector<dPetAwaken>& GetPetAwakens();
const dPetAwaken& GetPetAwaken(int id);
int GetPetMaxLevel(int id);
int GetPetPower(int id, int addedLevels);
BigInt GetPetEnhancePrice(int level, int rarity);
inline bool IsPetNewHave() {
    return pets.petNew.Any();
}
inline bool IsPetNew(int id) {
    return pets.petNew.Has(id);
}
inline bool RemovePetNew(int id) {
    return pets.petNew.Remove(id);
}

const std::array<cPetSearch, 3>& GetPlayPetSearches();
cPetSearch& GetPlayPetSearch(int index);
DateTime GetSearchTime(int index);
const OrderedMap<int, dPetSearch>& GetPetSearches();
const dPetSearch& GetPetSearch(int area);

}  // namespace DataHandler
