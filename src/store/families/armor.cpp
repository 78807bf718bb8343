#include "store/families/armor.h"

#include <algorithm>

#include "data/records/goods.h"
#include "data/rules/bag_rules.h"
#include "store/changes.h"
#include "store/families/player.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

constexpr size_t Parts = 6;

// The part's list; null for a type that is no part of the armor.
std::vector<int>* ListOf(int type) {
    const auto slot = size_t(GetArmorSlotIndex(type));
    return slot < Parts ? &armors.orderByPart[slot] : nullptr;
}

// Returns the worth by which pieces are sorted: their level, then their number of extra abilities. Equal ones
// are sorted by id, the order in which they came.
int Worth(const cArmor& piece) {
    return piece.lv * 10 + int(piece.extras.size());
}

void Insert(std::vector<int>& list, const cArmor& piece) {
    const auto order = [](const cArmor& one) { return std::pair(-Worth(one), one.id); };
    const auto place = std::ranges::upper_bound(
        list, order(piece), {}, [&order](int other) { return order(*armors.pieces.Find(other)); });
    list.insert(place, piece.id);
}

bool Own(const cArmor& piece, std::vector<int>* part) {
    if (armors.pieces.Contains(piece.id)) return false;
    const cArmor& own = armors.pieces.Set(piece.id, piece);
    Insert(armors.order, own);
    if (part) Insert(*part, own);
    return true;
}

// Removes pieces that are gone from every preset.
bool Unequip(auto gone) {
    bool changed = false;
    for (auto& preset : PlayData->armorPresets)
        for (int& id : preset)
            if (id >= 0 && gone(id)) {
                id = -1;
                changed = true;
            }
    return changed;
}

int64_t Share(const std::vector<int>& shares, int type, int level) {
    const int* base = RowAt(armors.baseValues, level - 1);
    const int* share = RowAt(shares, GetArmorSlotIndex(type));
    return base && share ? int64_t(*base) * *share / dConst::RateMax : 0;
}

}  // namespace

void LoadArmor(std::vector<int> blueprints, std::vector<int> baseValues, std::vector<int> attacks,
               std::vector<int> defenses, std::vector<int> healths) {
    armors.blueprints = std::move(blueprints);
    armors.baseValues = std::move(baseValues);
    armors.attackShares = std::move(attacks);
    armors.defenseShares = std::move(defenses);
    armors.healthShares = std::move(healths);
}

void LoadPlayArmors(const std::vector<cArmor>& caps, const std::vector<cArmor>& uniforms,
                    const std::vector<cArmor>& boots, const std::vector<cArmor>& helmets,
                    const std::vector<cArmor>& vests, const std::vector<cArmor>& gloves) {
    armors.pieces.Clear();
    armors.order.clear();
    armors.orderByPart = {};
    std::vector<std::pair<const cArmor*, std::vector<int>*>> owned;
    size_t part = 0;
    for (auto* pieces : {&caps, &uniforms, &boots, &helmets, &vests, &gloves}) {
        for (auto& piece : *pieces) owned.emplace_back(&piece, &armors.orderByPart[part]);
        part++;
    }
    std::ranges::sort(owned, {}, [](const auto& one) { return one.first->id; });  // as they came
    for (const auto& [piece, others] : owned) Own(*piece, others);
    if (Unequip([](int id) { return !armors.pieces.Contains(id); })) NoteChange();
    RefreshStrength();
    armors.marks.RemoveIf([](int id) { return !armors.pieces.Contains(id); });
}

void ChangeArmorPreset(int preset) {
    PlayData->useArmorPreset = preset;
    RefreshStrength();
    NoteChange();
}

void EditArmorPreset(int preset, int slot, int id) {
    SetPresetSlot(PlayData->armorPresets, preset, slot, id);
    RefreshStrength();
    NoteChange();
}

int GetArmorSlotIndex(int type) {
    return type - GoodsType::ArmorCap;
}

const cArmor* GetArmorById(int id) {
    return armors.pieces.Find(id);
}

int64_t GetArmorAtk(int type, int level) {
    return Share(armors.attackShares, type, level);
}

int64_t GetArmorDef(int type, int level) {
    return Share(armors.defenseShares, type, level);
}

int64_t GetArmorHp(int type, int level) {
    return Share(armors.healthShares, type, level);
}

const std::vector<int>& GetArmorIndexes(int type) {
    const auto* part = ListOf(type);
    return part ? *part : armors.order;
}

const cArmor* GetArmorByIndex(int type, int index) {
    const int* id = RowAt(GetArmorIndexes(type), index);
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

const cArmor* GetWornArmor(int type) {
    return GetArmorOfSet(PlayData->useArmorPreset, type);
}

const cArmor* GetArmorOfSet(int set, int type) {
    const auto slot = size_t(GetArmorSlotIndex(type));
    if (size_t(set) >= PlayData->armorPresets.size() || slot >= Parts) return nullptr;
    return armors.pieces.Find(PlayData->armorPresets[size_t(set)][slot]);
}

bool ComesBeforeWorn(const cArmor& piece) {
    const cArmor* worn = GetWornArmor(piece.type);
    return !worn || Worth(piece) > Worth(*worn);
}

int GetArmorBlueprints(const cArmor& piece) {
    return BagRules::BlueprintsFor(piece, armors.blueprints);
}

nSupplyDissolveRequest GetArmorSweep(int rarities) {
    return {rarities, PlayData->armorPresets};
}

std::vector<const cArmor*> GetSweptArmor(int rarities) {
    const nSupplyDissolveRequest sweep = GetArmorSweep(rarities);
    std::vector<const cArmor*> swept;
    for (auto& [id, piece] : armors.pieces)
        if (BagRules::IsSwept(piece, sweep)) swept.push_back(&piece);
    return swept;
}

void UpdateArmorLock(int id, bool lock) {
    if (cArmor* piece = armors.pieces.Find(id)) piece->isLock = lock;
}

void AddArmor(const cArmor& armor) {
    if (Own(armor, ListOf(armor.type))) armors.marks.Add(armor.id);
}

void RemoveArmor(int type, int id) {
    armors.marks.Remove(id);
    armors.pieces.Erase(id);
    std::erase(armors.order, id);
    if (auto* part = ListOf(type)) std::erase(*part, id);
    if (Unequip([&](int worn) { return worn == id; })) {
        RefreshStrength();
        NoteChange();
    }
}

}  // namespace DataHandler
