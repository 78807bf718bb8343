#include "store/families/pets.h"

#include <algorithm>

#include "data/rules/pet_rules.h"
#include "store/changes.h"
#include "store/families/player.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

void WornPetsChanged() {
    RefreshStrength();
    NoteChange();
    Changes::Report(Change::WornPets);
}

}  // namespace

void LoadPets(std::vector<dPet> rows) {
    std::vector<int> ids;
    for (auto& row : rows) ids.push_back(row.id);
    AddNewRows(pets.rows, rows);
    for (int id : ids) pets.rows[id].awaken = 1;
}

void LoadPetSearch(std::vector<dPetSearch> rows) {
    ReplaceRowsByPlace(pets.searchAreas, rows);
}

void LoadPetAwaken(std::vector<dPetAwaken> rows) {
    pets.awakenSteps = std::move(rows);
}

void LoadPetGrades(std::vector<dPetGrade> rows) {
    pets.grades = std::move(rows);
}

void LoadPetsPlay(const std::vector<nIdLvInfo>& infos) {
    for (auto& info : infos) SetPet(info.sid, info);
}

void LoadPetSearchPlay(const std::vector<cPetSearch>& slots) {
    for (size_t i = 0; i < pets.searches.size(); i++) {
        pets.searches[i] = i < slots.size() ? slots[i] : cPetSearch::LoadNewData();
        if (i >= slots.size()) pets.searches[i].searchIndex = int(i) + 1;
    }
}

const OrderedMap<int, dPet>& GetPets() {
    return pets.rows;
}

const dPet* GetPet(int id) {
    return pets.rows.Find(id);
}

void SetPet(int id, const nIdLvInfo& info) {
    dPet* pet = pets.rows.Find(id);
    if (!pet) return;
    pet->have = info.have;
    pet->level = info.lv;
    pet->awaken = info.awaken;
    pet->count = info.cnt;
    RefreshStrength();
}

int GetPetRarity(int id) {
    const dPet* pet = GetPet(id);
    return pet ? pet->rarity : 0;
}

bool AddPet(int key, int count) {
    dPet* pet = pets.rows.Find(key);
    if (!pet) return false;
    if (pet->have) {
        AddCount(pet->count, count);
        return false;
    }
    pet->have = true;
    pet->level = 1;
    pet->awaken = 1;
    AddCount(pet->count, int64_t(count) - 1);  // spirits may have come before the pet
    RefreshStrength();
    pets.marks.Add(key);
    return true;
}

bool AddPetSpirit(int key, int count) {
    dPet* pet = pets.rows.Find(key);
    if (pet) AddCount(pet->count, count);
    return pet != nullptr;
}

int GetPetSpiritCount(int id) {
    const dPet* pet = GetPet(id);
    return pet ? pet->count : 0;
}

bool SubPetSpirit(int id, int count) {
    dPet* pet = pets.rows.Find(id);
    if (!pet || pet->count < count) return false;
    pet->count -= count;
    return true;
}

bool IsPetSpiritComposable(int rarities) {
    for (const auto& [id, pet] : pets.rows)
        if ((rarities >> (pet.rarity - 1) & 1) != 0 && pet.count >= Const->petSpiritComposePrice) return true;
    return false;
}

void LevelUpPet(int id, int level) {
    dPet* pet = pets.rows.Find(id);
    if (!pet) return;
    pet->level = level;
    RefreshStrength();
}

void ChangePetPreset(int preset) {
    PlayData->usePetPreset = preset;
    WornPetsChanged();
}

void EditPetPreset(int preset, int slot, int id) {
    SetPresetSlot(PlayData->petPresets, preset, slot, id);
    WornPetsChanged();
}

Mastery GetPetMastery(int id) {
    const dPet& pet = RowOf(pets.rows, id, "pet");
    nIdLvInfo held(id);
    held.have = pet.have;
    held.cnt = pet.count;
    held.lv = pet.level;
    held.awaken = pet.awaken;
    return Mastery::Of(held, pet.rarity, pets.awakenSteps);
}

const dPetGrade& GetPetGrade(int rarity) {
    return RowOf(pets.grades, rarity - 1, "pet rarity");
}

int GetPetPower(int id, int addedLevels) {
    const dPet* pet = GetPet(id);
    if (!pet || !pet->have) return 0;
    return PetRules::Power(GetPetGrade(pet->rarity), pet->level + addedLevels, pet->awaken);
}

const std::array<cPetSearch, 3>& GetPlayPetSearches() {
    return pets.searches;
}

void SetPetSearch(const cPetSearch& slot) {
    const auto place = size_t(slot.searchIndex - 1);
    if (place < pets.searches.size()) pets.searches[place] = slot;
}

const OrderedMap<int, dPetSearch>& GetPetSearches() {
    return pets.searchAreas;
}

const dPetSearch& GetPetSearch(int area) {
    return RowOr(pets.searchAreas, area, 1, "pet expedition");
}

}  // namespace DataHandler
