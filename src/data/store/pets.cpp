/*
 * Keeps one row for each pet, holding both its table values and the player's own state: owned,
 * level, awakening and spirits. The tables come first, then LoadPetsPlay puts the player's state
 * on rows that exist. Pets feed StatTotals in two ways: up to three worn ones through the preset,
 * and each owned one through its position effects. The loaders and SetPet don't touch those
 * totals, so CalcPetPosEffect and SetPetEquipEffect have to follow them.
 */
#include "data/store/pets.h"

#include <algorithm>

#include "data/store/changes.h"
#include "data/store/load_rows.h"
#include "data/store/player.h"
#include "data/store/rows.h"
#include "data/store/stat_totals.h"

namespace DataHandler {

namespace {

// Level 1 gives the plain equipValue. With 100 and an increase of 10, level 5 gives 100 + 10 * 4 =
// 140. The increase is widened first so that the product can't overflow an int.
int64_t EquipValue(const dPet& pet) {
    return pet.equipValue + int64_t(pet.equipValueInc) * (pet.level - 1);
}

const dPetGrade& GradeOf(int rarity) {
    return RowOf(petGrades, rarity - 1, "pet rarity");
}

}  // namespace

void LoadPets(std::vector<dPet> rows) {
    // The ids are taken before AddNewRows gets the rows, so the loop after it doesn't depend on
    // what is left in them.
    std::vector<int> ids;
    for (auto& row : rows) ids.push_back(row.id);
    AddNewRows(pets.petRows, rows);
    // Awakening counts from 1, and GetPetAwaken relies on that. This resets each id in the rows,
    // so the player's own values must be loaded afterwards.
    for (int id : ids) pets.petRows[id].awaken = 1;
}

void LoadPetSearch(std::vector<dPetSearch> rows) {
    ReplaceRowsByPlace(pets.searchAreas, rows);
}

void LoadPetAwaken(std::vector<dPetAwaken> rows) {
    petAwakens = std::move(rows);
}

void LoadPetGrades(std::vector<dPetGrade> rows) {
    petGrades = std::move(rows);
}

void LoadPetsPlay(const std::vector<nIdLvInfo>& infos) {
    for (auto& info : infos) SetPet(info.sid, info);
}

void LoadPetSearchPlay(const std::vector<cPetSearch>& slots) {
    // There are always three slots: surplus input is ignored, and missing ones become new data
    // numbered from 1. With one slot given, the other two get searchIndex 2 and 3.
    for (size_t i = 0; i < pets.playPetSearchs.size(); i++) {
        pets.playPetSearchs[i] = i < slots.size() ? slots[i] : cPetSearch::LoadNewData();
        if (i >= slots.size()) pets.playPetSearchs[i].searchIndex = static_cast<int>(i) + 1;
    }
}

void SetPetEquipEffect(int preset) {
    CalcPetEquipEffect(preset, true);
}

void CalcPetEquipEffect(int preset, bool recalc) {
    const auto ids = PresetOf(PlayData->petPresets, preset);
    std::array<dPet, dConst::PresetPetLen> worn;
    for (size_t slot = 0; slot < worn.size(); slot++)
        if (const dPet* pet = GetPet(ids[slot])) worn[slot] = *pet;
    StatTotals::Instance.SetPetEquipEffect(worn[0].equipEffect, EquipValue(worn[0]), worn[1].equipEffect,
                                           EquipValue(worn[1]), worn[2].equipEffect, EquipValue(worn[2]),
                                           recalc);
}

// Rebuilds the position effects from nothing. The clearing comes first because each call adds to
// the total, which is also why SetPetPosEffect can pass only a difference.
void CalcPetPosEffect() {
    StatTotals& totals = StatTotals::Instance;
    totals.Clear(BuffSource::PetPos);
    for (auto& [id, pet] : pets.petRows) {
        if (!pet.have) continue;
        const int64_t steps = pet.level - 1;
        totals.SetPetPosEffect(pet.posEffect1, pet.posEffectValue1 + pet.posEffectValueInc1 * steps, true);
        totals.SetPetPosEffect(pet.posEffect2, pet.posEffectValue2 + pet.posEffectValueInc2 * steps, true);
    }
}

// Adds just the growth between two levels: from 3 to 5 with an increase of 10, that is 20.
// LevelUpPet doesn't do this, so the caller needs the level from before the change.
void SetPetPosEffect(int id, int before, int after) {
    const dPet* pet = GetPet(id);
    if (!pet) return;
    const int64_t steps = after - before;
    StatTotals::Instance.SetPetPosEffect(pet->posEffect1, pet->posEffectValueInc1 * steps, true);
    StatTotals::Instance.SetPetPosEffect(pet->posEffect2, pet->posEffectValueInc2 * steps, true);
}

const OrderedMap<int, dPet>& GetPets() {
    return pets.petRows;
}

const dPet* GetPet(int id) {
    return pets.petRows.Find(id);
}

void SetPet(int id, const nIdLvInfo& info) {
    dPet* pet = pets.petRows.Find(id);
    if (!pet) return;
    pet->have = info.have;
    pet->level = info.lv;
    pet->awaken = info.awaken;
    pet->count = info.cnt;
}

int GetPetSpiritCount(int id) {
    const dPet* pet = GetPet(id);
    return pet ? pet->count : 0;
}

int GetPetRarity(int id) {
    const dPet* pet = GetPet(id);
    return pet ? pet->rarity : 0;
}

bool AddPet(int key, int icount) {
    dPet* pet = pets.petRows.Find(key);
    if (!pet) return false;
    if (pet->have) {
        // A pet already owned turns the whole count into spirits.
        AddCount(pet->count, icount);
        return false;
    }
    pet->have = true;
    pet->level = 1;
    pet->awaken = 1;
    // One of the count becomes the pet itself, so 3 give the pet and 2 spirits.
    AddCount(pet->count, int64_t(icount) - 1);  // spirits may have come before the pet
    // A new pet is at level 1, so the base values without growth match what CalcPetPosEffect would
    // add for it.
    StatTotals::Instance.SetPetPosEffect(pet->posEffect1, pet->posEffectValue1, true);
    StatTotals::Instance.SetPetPosEffect(pet->posEffect2, pet->posEffectValue2, true);
    pets.petNew.Add(key);
    Changes::Report(Change::PetBadge);
    return true;
}

bool AddPetSpirit(int key, int icount) {
    dPet* pet = pets.petRows.Find(key);
    if (pet) AddCount(pet->count, icount);
    return pet != nullptr;
}

bool SubPetSpirit(int id, int count) {
    dPet* pet = pets.petRows.Find(id);
    if (!pet || pet->count < count) return false;
    pet->count -= count;
    return true;
}

bool IsPetSpiritComposable(int rarityMask) {
    // Bit rarity - 1 of the mask selects a rarity, so mask 5 asks for 1 and 3. The range test
    // precedes the shift, as a negative shift is undefined. Spirits of pets not owned count as
    // well.
    for (auto& [id, pet] : pets.petRows) {
        const bool selected =
            pet.rarity >= cGoods::RD && pet.rarity <= cGoods::RMax && (rarityMask >> (pet.rarity - 1) & 1);
        if (selected && pet.count >= Const->petSpiritComposePrice) return true;
    }
    return false;
}

int GetPetSlot(int id) {
    const auto ids = PresetOf(PlayData->petPresets, PlayData->usePetPreset);
    const auto found = std::find(ids.begin(), ids.end(), id);
    return found == ids.end() ? -1 : static_cast<int>(found - ids.begin());
}

void LevelUpPet(int id, int level, bool recalc) {
    dPet* pet = pets.petRows.Find(id);
    if (!pet) return;
    pet->level = level;
    // Only a pet worn in the preset in use changes the equip effect.
    if (recalc && GetPetSlot(id) >= 0) SetPetEquipEffect(PlayData->usePetPreset);
}

// The spirits are the new total, not the amount spent.
void AwakenPet(int id, int awaken, int spirits) {
    dPet* pet = pets.petRows.Find(id);
    if (!pet) return;
    pet->awaken = awaken;
    pet->count = spirits;
}

void ChangePetPreset(int preset) {
    PlayData->usePetPreset = preset;
}

void EditPetPreset(int preset, int slot, int id) {
    SetPresetSlot(PlayData->petPresets, preset, slot, id);
}

const std::vector<dPetAwaken>& GetPetAwakens() {
    return petAwakens;
}

const dPetAwaken& GetPetAwaken(int id) {
    // The rows must be sorted by rarity, then awakening, with equally many for each rarity. With 5
    // a rarity, a pet of rarity 3 at awakening 2 reads row 2 * 5 + 2 - 1 = 11.
    const int steps = static_cast<int>(petAwakens.size()) / cGoods::RMax;
    const dPet& pet = RowOf(pets.petRows, id, "pet");
    return RowOf(petAwakens, (pet.rarity - 1) * steps + pet.awaken - 1, "pet awakening");
}

int GetPetMaxLevel(int id) {
    const dPet* pet = GetPet(id);
    return pet && pet->have ? GetPetAwaken(id).maxLv : 1;
}

int GetPetPower(int id, int addedLevels) {
    const dPet* pet = GetPet(id);
    if (!pet || !pet->have) return 0;
    const dPetGrade& grade = GradeOf(pet->rarity);
    // The level counts in full but awakening only from its second step. With 100, 10 and 50, level
    // 4 plus 1 added at awakening 3 gives 100 + 50 + 100 = 250.
    return grade.startPp + grade.enhancePp * (pet->level + addedLevels) + grade.awakenPp * (pet->awaken - 1);
}

BigInt GetPetEnhancePrice(int level, int rarity) {
    const dPetGrade& grade = GradeOf(rarity);
    // As a BigInt the square can't overflow an int. With factors 2 and 3 and a base of 10, level 4
    // costs 32 + 12 + 10 = 54.
    const BigInt lv = level;
    return lv * lv * grade.buyingCntVariable2 + lv * grade.buyingCntVariable1 + grade.buyingCnt;
}

const std::array<cPetSearch, 3>& GetPlayPetSearches() {
    return pets.playPetSearchs;
}

cPetSearch& GetPlayPetSearch(int index) {
    // An index out of range gives the nearest slot, so -1 reads the first and 5 the last. The
    // reference is to the stored slot, so writing to it changes the state.
    return pets.playPetSearchs[static_cast<size_t>(
        std::clamp(index, 0, static_cast<int>(pets.playPetSearchs.size()) - 1))];
}

DateTime GetSearchTime(int index) {
    return GetPlayPetSearch(index).endAt;
}

const OrderedMap<int, dPetSearch>& GetPetSearches() {
    return pets.searchAreas;
}

const dPetSearch& GetPetSearch(int area) {
    return RowOr(pets.searchAreas, area, 1, "pet expedition");
}

}  // namespace DataHandler
