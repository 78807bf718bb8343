#pragma once

#include <array>
#include <vector>

#include "data/records/pets.h"
#include "data/rules/mastery.h"
#include "store/new_marks.h"

// Pets and their expeditions.
namespace DataHandler {

struct PetState {
    std::vector<dPetAwaken> awakenSteps;          // The steps of all rarities.
    std::vector<dPetGrade> grades;                // The index is rarity - 1.
    OrderedMap<int, dPet> rows;                   // Keys are ids, from 1 without gaps.
    OrderedMap<int, dPetSearch> expeditionAreas;  // Keys are numbers of areas.
    std::array<cPetSearch, 3> expeditions;
    NewMarks marks;
};
extern PetState pets;

void LoadPetAwakenTable(std::vector<dPetAwaken> rows);
void LoadPetGradeTable(std::vector<dPetGrade> rows);
void LoadPetTable(std::vector<dPet> rows);
void LoadPetSearchTable(std::vector<dPetSearch> rows);
void SetPetStates(const std::vector<nIdLvInfo>& states);
void SetExpeditionStates(const std::vector<cPetSearch>& states);

const OrderedMap<int, dPet>& GetPets();
const dPet* GetPet(int id);
void SetPetState(const nIdLvInfo& state);
int GetPetRarity(int id);
bool AddPet(int id, int count);        // Returns true if the player didn't own it yet.
bool AddPetSpirit(int id, int count);  // Returns false if there is no such pet.
// The next three aren't used by the game today, because pets can't be combined.
int GetPetSpiritCount(int id);
bool SubPetSpirit(int id, int count);  // Returns false, and spends nothing, if the player has fewer.
// Returns whether a pet of these rarities (fRangeRarity) has enough spirits to combine them.
bool IsPetSpiritComposable(int rarities);
void SetPetLevel(int id, int level);
void EquipPetPreset(int preset);
void FillPetSlot(int preset, int slot, int id);
Mastery GetPetMastery(int id);
const dPetGrade& GetPetGrade(int rarity);
int GetPetPower(int id, int addedLevels = 0);  // Returns the power that counts for expeditions.

const std::array<cPetSearch, 3>& GetExpeditionStates();
void SetExpeditionState(const cPetSearch& state);
const OrderedMap<int, dPetSearch>& GetExpeditionAreas();
const dPetSearch& GetPetSearch(int area);

}  // namespace DataHandler
