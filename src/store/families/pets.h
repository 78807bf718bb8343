#pragma once

#include <array>
#include <vector>

#include "data/records/pets.h"
#include "data/rules/mastery.h"
#include "store/new_marks.h"

// Pets and their expeditions.
namespace DataHandler {

struct PetState {
    std::vector<dPetAwaken> awakenSteps;      // seven groups of the same size, one a rarity
    std::vector<dPetGrade> grades;            // by rarity
    OrderedMap<int, dPet> rows;               // from 1 without gaps
    OrderedMap<int, dPetSearch> searchAreas;  // by area
    std::array<cPetSearch, 3> searches;
    NewMarks marks;
};
extern PetState pets;

void LoadPetAwaken(std::vector<dPetAwaken> rows);
void LoadPetGrades(std::vector<dPetGrade> rows);
void LoadPets(std::vector<dPet> rows);
void LoadPetSearch(std::vector<dPetSearch> rows);
void LoadPetsPlay(const std::vector<nIdLvInfo>& infos);
void LoadPetSearchPlay(const std::vector<cPetSearch>& slots);

const OrderedMap<int, dPet>& GetPets();
const dPet* GetPet(int id);
void SetPet(int id, const nIdLvInfo& info);
int GetPetRarity(int id);
bool AddPet(int key, int count);        // true when it is new to the player
bool AddPetSpirit(int key, int count);  // true when there is such a pet
int GetPetSpiritCount(int id);
bool SubPetSpirit(int id, int count);      // false, and nothing happens, where there are fewer
bool IsPetSpiritComposable(int rarities);  // some pet of these (fRangeRarity) has enough spirits for it
void LevelUpPet(int id, int level);
void ChangePetPreset(int preset);
void EditPetPreset(int preset, int slot, int id);
Mastery GetPetMastery(int id);
const dPetGrade& GetPetGrade(int rarity);
int GetPetPower(int id, int addedLevels);

const std::array<cPetSearch, 3>& GetPlayPetSearches();
void SetPetSearch(const cPetSearch& slot);  // in the place that it names
const OrderedMap<int, dPetSearch>& GetPetSearches();
const dPetSearch& GetPetSearch(int area);

}  // namespace DataHandler
