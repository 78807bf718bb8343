/*
 * Keeps the player's armor in one map by id, with sorted id lists over it: one for all pieces and
 * one for each part. AddPiece and RemoveArmor change the map and the lists together, because
 * lookups by index go from a list to the map. The sets in PlayData hold ids too, so a removed
 * piece is also taken out of them. Changes to sets refresh the strength and mark the holdings as
 * changed.
 */
#include "store/families/armor.h"

#include <algorithm>

#include "data/records/goods.h"
#include "data/rules/bag_rules.h"
#include "store/changes.h"
#include "store/families/player.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

constexpr size_t PartCount = 6;

// Returns the sorted ids of a part, or null if the type is no part.
std::vector<int>* SortedIdsOf(int type) {
    // A type below ArmorCap gives a negative index, which the cast turns into a huge number, so
    // one comparison rejects both ends.
    const auto slot = size_t(GetArmorSlotIndex(type));
    return slot < PartCount ? &armors.sortedIdsByPart[slot] : nullptr;
}

// Sorts pieces of the same rank by id, which is the order in which the player got them.
void Insert(std::vector<int>& list, const cArmor& piece) {
    // The negative rank puts high ranks first: ranks 32, 30 and 30 with ids 7, 2 and 5 are listed
    // as 7, 2, 5. Each listed id must be in armors.pieces, as its key is read from there.
    const auto sortKey = [](const cArmor& listed) { return std::pair(-GetArmorRank(listed), listed.id); };
    const auto next = std::ranges::upper_bound(
        list, sortKey(piece), {}, [&sortKey](int id) { return sortKey(*armors.pieces.Find(id)); });
    list.insert(next, piece.id);
}

// Returns false and changes nothing if the id is already there.
bool AddPiece(const cArmor& piece, std::vector<int>* idsOfPart) {
    if (armors.pieces.Contains(piece.id)) return false;
    const cArmor& added = armors.pieces.Set(piece.id, piece);
    Insert(armors.sortedIds, added);
    if (idsOfPart) Insert(*idsOfPart, added);
    return true;
}

// Takes pieces out of all sets. Returns true if a set has changed.
bool Unequip(auto isRemoved) {
    bool changed = false;
    for (auto& preset : PlayData->armorPresets)
        for (int& id : preset)
            if (id >= 0 && isRemoved(id)) {
                id = -1;
                changed = true;
            }
    return changed;
}

// Levels count from 1, and a level or type outside the tables gives 0. A base of 500 and a rate of
// 250000 millionths give 125. The product is made in 64 bits, as it can exceed an int before the
// division.
int64_t GetStat(const std::vector<int>& rates, int type, int level) {
    const int* base = RowAt(armors.baseValues, level - 1);
    const int* rate = RowAt(rates, GetArmorSlotIndex(type));
    return base && rate ? int64_t(*base) * *rate / dConst::RateMax : 0;
}

}  // namespace

void LoadArmorTable(std::vector<int> blueprints, std::vector<int> baseValues, std::vector<int> attackRates,
                    std::vector<int> defenseRates, std::vector<int> healthRates) {
    armors.blueprints = std::move(blueprints);
    armors.baseValues = std::move(baseValues);
    armors.attackRates = std::move(attackRates);
    armors.defenseRates = std::move(defenseRates);
    armors.healthRates = std::move(healthRates);
}

void SetArmorStates(const std::vector<cArmor>& caps, const std::vector<cArmor>& uniforms,
                    const std::vector<cArmor>& boots, const std::vector<cArmor>& helmets,
                    const std::vector<cArmor>& vests, const std::vector<cArmor>& gloves) {
    armors.pieces.Clear();
    armors.sortedIds.clear();
    armors.sortedIdsByPart = {};
    std::vector<std::pair<const cArmor*, std::vector<int>*>> owned;
    size_t part = 0;
    // The order of these lists has to match GetArmorSlotIndex, because `part` picks the id list.
    for (auto* pieces : {&caps, &uniforms, &boots, &helmets, &vests, &gloves}) {
        for (auto& piece : *pieces) owned.emplace_back(&piece, &armors.sortedIdsByPart[part]);
        part++;
    }
    // Sorted by id, the order in which the player got them.
    std::ranges::sort(owned, {}, [](const auto& entry) { return entry.first->id; });
    for (const auto& [piece, idsOfPart] : owned) AddPiece(*piece, idsOfPart);
    // Runs after all pieces are added, or it would empty slots whose pieces the player still has.
    if (Unequip([](int id) { return !armors.pieces.Contains(id); })) MarkHoldingsChanged();
    RefreshStrength();
    armors.marks.RemoveIf([](int id) { return !armors.pieces.Contains(id); });
}

void EquipArmorPreset(int preset) {
    PlayData->useArmorPreset = preset;
    RefreshStrength();
    MarkHoldingsChanged();
}

void FillArmorSlot(int preset, int slot, int id) {
    SetPresetSlot(PlayData->armorPresets, preset, slot, id);
    RefreshStrength();
    MarkHoldingsChanged();
}

int GetArmorSlotIndex(int type) {
    return type - GoodsType::ArmorCap;
}

const cArmor* GetArmorById(int id) {
    return armors.pieces.Find(id);
}

int64_t GetArmorAtk(int type, int level) {
    return GetStat(armors.attackRates, type, level);
}

int64_t GetArmorDef(int type, int level) {
    return GetStat(armors.defenseRates, type, level);
}

int64_t GetArmorHp(int type, int level) {
    return GetStat(armors.healthRates, type, level);
}

const std::vector<int>& GetArmorIds(int type) {
    const auto* ids = SortedIdsOf(type);
    return ids ? *ids : armors.sortedIds;
}

const cArmor* GetArmorByIndex(int type, int index) {
    const int* id = RowAt(GetArmorIds(type), index);
    return id ? armors.pieces.Find(*id) : nullptr;
}

int GetArmorRarityById(int id) {
    const cArmor* piece = GetArmorById(id);
    return piece ? piece->rarity : 0;
}

int GetArmorGradeById(int id) {
    const cArmor* piece = GetArmorById(id);
    return piece ? piece->grade : 0;
}

int GetArmorLevelById(int id) {
    const cArmor* piece = GetArmorById(id);
    return piece ? piece->lv : 0;
}

const cArmor* GetEquippedArmor(int type) {
    return GetArmorOfSet(PlayData->useArmorPreset, type);
}

const cArmor* GetArmorOfSet(int set, int type) {
    const auto slot = size_t(GetArmorSlotIndex(type));
    if (size_t(set) >= PlayData->armorPresets.size() || slot >= PartCount) return nullptr;
    // An empty slot holds -1, which Find doesn't match to a piece.
    return armors.pieces.Find(PlayData->armorPresets[size_t(set)][slot]);
}

int GetArmorRank(const cArmor& piece) {
    // Level 3 with 2 extras gives 32. The level comes first only while pieces have fewer than 10
    // extras.
    return piece.lv * 10 + int(piece.extras.size());
}

int GetArmorBlueprints(const cArmor& piece) {
    return BagRules::BlueprintsFor(piece, armors.blueprints);
}

nSupplyDissolveRequest GetDismantleRequest(int rarities) {
    return {rarities, PlayData->armorPresets};
}

std::vector<const cArmor*> GetArmorToDismantle(int rarities) {
    const nSupplyDissolveRequest request = GetDismantleRequest(rarities);
    // The pointers lead to the store's own pieces and must not be used after those are removed.
    std::vector<const cArmor*> pieces;
    for (auto& [id, piece] : armors.pieces)
        if (BagRules::IsDismantled(piece, request)) pieces.push_back(&piece);
    return pieces;
}

void UpdateArmorLock(int id, bool isLocked) {
    // The lock isn't part of the rank, so the sorted lists keep their order.
    if (cArmor* piece = armors.pieces.Find(id)) piece->isLock = isLocked;
}

void AddArmor(const cArmor& armor) {
    // Only a piece that wasn't there yet gets a mark.
    if (AddPiece(armor, SortedIdsOf(armor.type))) armors.marks.Add(armor.id);
}

void RemoveArmor(int type, int id) {
    armors.marks.Remove(id);
    armors.pieces.Erase(id);
    std::erase(armors.sortedIds, id);
    if (auto* ids = SortedIdsOf(type)) std::erase(*ids, id);
    // Removing a piece that no set holds leaves the strength and the sets as they were.
    if (Unequip([&](int equipped) { return equipped == id; })) {
        RefreshStrength();
        MarkHoldingsChanged();
    }
}

}  // namespace DataHandler
