/*
 * Keeps the pet table, the expedition areas and the expedition slots in the shared `pets` state.
 * LoadPetTable brings in the rows, and SetPetStates then writes the player's own values over them,
 * so the table has to come first. Changes to a pet's ownership, level or awakening are followed by
 * RefreshStrength, while adding or spending spirits alone is not. The preset in use and the
 * contents of the presets are in PlayData, not in `pets`.
 */
#include "store/families/pets.h"

#include <algorithm>

#include "data/rules/pet_rules.h"
#include "store/changes.h"
#include "store/families/player.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

// Both a switch to another preset and a change inside a preset end here, after PlayData has its
// new value, so that the refresh works with the new pets.
void OnEquippedPetsChanged() {
    RefreshStrength();
    MarkHoldingsChanged();
    Changes::Report(Change::EquippedPets);
}

}  // namespace

void LoadPetTable(std::vector<dPet> rows) {
    // The ids are copied before AddNewRows gets the rows, so the last loop doesn't depend on what
    // that call leaves in them.
    std::vector<int> ids;
    for (auto& row : rows) ids.push_back(row.id);
    AddNewRows(pets.rows, rows);
    for (int id : ids) pets.rows[id].awaken = 1;  // The player's own values are loaded later.
}

void LoadPetSearchTable(std::vector<dPetSearch> rows) {
    ReplaceRowsByNumber(pets.expeditionAreas, rows);
}

void LoadPetAwakenTable(std::vector<dPetAwaken> rows) {
    pets.awakenSteps = std::move(rows);
}

void LoadPetGradeTable(std::vector<dPetGrade> rows) {
    pets.grades = std::move(rows);
}

void SetPetStates(const std::vector<nIdLvInfo>& states) {
    // SetPetState asks for a refresh after each pet. The hold lives until the function returns, so
    // it covers the whole loop.
    const Hold delay = DelayStrength();
    for (auto& state : states) SetPetState(state);
}

void SetExpeditionStates(const std::vector<cPetSearch>& states) {
    // Each slot is reset first, so a slot that `states` doesn't mention can't keep an earlier
    // expedition. Slots are numbered from 1, as SetExpeditionState expects.
    for (size_t i = 0; i < pets.expeditions.size(); i++) {
        pets.expeditions[i] = cPetSearch::LoadNewData();
        pets.expeditions[i].searchIndex = int(i) + 1;
    }
    for (const cPetSearch& state : states) SetExpeditionState(state);
}

const OrderedMap<int, dPet>& GetPets() {
    return pets.rows;
}

const dPet* GetPet(int id) {
    return pets.rows.Find(id);
}

void SetPetState(const nIdLvInfo& state) {
    dPet* pet = pets.rows.Find(state.sid);
    if (!pet) return;
    pet->have = state.have;
    pet->level = state.lv;
    pet->awaken = state.awaken;
    pet->count = state.cnt;
    RefreshStrength();
}

int GetPetRarity(int id) {
    const dPet* pet = GetPet(id);
    return pet ? pet->rarity : 0;
}

bool AddPet(int id, int count) {
    dPet* pet = pets.rows.Find(id);
    if (!pet) return false;
    // A pet that is owned already turns all copies into spirits. With a count of 3, an owned pet
    // gets 3 spirits, and a new one gets 2.
    if (pet->have) {
        AddClamped(pet->count, count);
        return false;
    }
    pet->have = true;
    pet->level = 1;
    pet->awaken = 1;
    // One copy is the pet itself. The others are added to its spirits, which the player may have had before.
    AddClamped(pet->count, int64_t(count) - 1);
    RefreshStrength();
    pets.marks.Add(id);
    return true;
}

bool AddPetSpirit(int id, int count) {
    dPet* pet = pets.rows.Find(id);
    if (pet) AddClamped(pet->count, count);
    return pet != nullptr;
}

int GetPetSpiritCount(int id) {
    const dPet* pet = GetPet(id);
    return pet ? pet->count : 0;
}

bool SubPetSpirit(int id, int count) {
    dPet* pet = pets.rows.Find(id);
    // Comparing before subtracting keeps the count from falling below zero.
    if (!pet || pet->count < count) return false;
    pet->count -= count;
    return true;
}

bool IsPetSpiritComposable(int rarities) {
    // `rarities` is a bit mask in which bit rarity - 1 stands for a rarity. A pet of rarity 3 is
    // tested with bit 2, so a mask of 4 selects it and a mask of 3 doesn't. Whether the player
    // owns the pet plays no part.
    for (const auto& [id, pet] : pets.rows)
        if ((rarities >> (pet.rarity - 1) & 1) != 0 && pet.count >= Const->petSpiritComposePrice) return true;
    return false;
}

void SetPetLevel(int id, int level) {
    dPet* pet = pets.rows.Find(id);
    if (!pet) return;
    pet->level = level;
    RefreshStrength();
}

void EquipPetPreset(int preset) {
    PlayData->usePetPreset = preset;
    OnEquippedPetsChanged();
}

void FillPetSlot(int preset, int slot, int id) {
    SetPresetSlot(PlayData->petPresets, preset, slot, id);
    OnEquippedPetsChanged();
}

Mastery GetPetMastery(int id) {
    const dPet& pet = RowOf(pets.rows, id, "pet");
    // Mastery::Of takes the player's values as an nIdLvInfo, so they are copied from the row. The
    // rarity is passed separately, because awakenSteps has the steps of all rarities.
    nIdLvInfo state(id);
    state.have = pet.have;
    state.cnt = pet.count;
    state.lv = pet.level;
    state.awaken = pet.awaken;
    return Mastery::Of(state, pet.rarity, pets.awakenSteps);
}

const dPetGrade& GetPetGrade(int rarity) {
    return RowOf(pets.grades, rarity - 1, "pet rarity");
}

int GetPetPower(int id, int addedLevels) {
    const dPet* pet = GetPet(id);
    // A pet that isn't owned has no power, even with added levels. For an owned one, addedLevels
    // gives the power at a higher level without changing the row.
    if (!pet || !pet->have) return 0;
    return PetRules::Power(GetPetGrade(pet->rarity), pet->level + addedLevels, pet->awaken);
}

const std::array<cPetSearch, 3>& GetExpeditionStates() {
    return pets.expeditions;
}

void SetExpeditionState(const cPetSearch& state) {
    // An index of 0 or less wraps to a huge unsigned number, so the single comparison below
    // rejects it as well as one that is too high.
    const auto index = size_t(state.searchIndex - 1);
    if (index < pets.expeditions.size()) pets.expeditions[index] = state;
}

const OrderedMap<int, dPetSearch>& GetExpeditionAreas() {
    return pets.expeditionAreas;
}

const dPetSearch& GetPetSearch(int area) {
    return RowOrFirst(pets.expeditionAreas, area, "expedition area");
}

}  // namespace DataHandler
