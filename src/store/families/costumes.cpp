/*
 * Holds the cloth and weapon looks in two tables under the same rules, with ownership kept as a
 * flag on each row. Rows have to be loaded first, because sets are checked against them and owned
 * ids are marked on them. Later gains go through Add, which also marks the look as new and
 * refreshes strength.
 */
#include "store/families/costumes.h"

#include <algorithm>

#include "store/changes.h"
#include "store/families/player.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

void Looks::Load(std::vector<dCostume> looks) {
    ReplaceRows(rows, looks);
}

void Looks::LoadSets(std::vector<dCostumeSet> list) {
    // Ids without a row become -1, which HasSet passes over. Loaded before the rows, sets would
    // lose their ids this way.
    for (auto& set : list)
        for (int& id : set.set)
            if (!rows.Contains(id)) id = -1;
    ReplaceRows(sets, list);
}

void Looks::LoadPlay(const std::vector<int>& owned) {
    for (int id : owned)
        if (dCostume* look = rows.Find(id)) look->have = true;
}

const dCostume& Looks::Get(int key) const {
    return RowOr(rows, key, 1, "costume");
}

const dCostumeSet& Looks::GetSet(int setId) const {
    return RowOr(sets, setId, 1, "costume set");
}

const dCostumeSet& Looks::GetSetByItem(int key) const {
    for (auto& [id, set] : sets)
        if (std::find(set.set.begin(), set.set.end(), key) != set.set.end()) return set;
    return GetSet(1);
}

std::string Looks::Path(int key) const {
    return rows.Contains(key) ? prefix_ + std::to_string(key) : noPath_;
}

bool Looks::Has(int key) const {
    const dCostume* look = rows.Find(key);
    return look && look->have;
}

bool Looks::HasSet(int setId) const {
    const dCostumeSet* set = sets.Find(setId);
    // A set of {3, -1, 5} counts as owned once 3 and 5 are.
    return set && std::all_of(set->set.begin(), set->set.end(), [&](int id) { return id < 0 || Has(id); });
}

bool Looks::Add(int key) {
    dCostume* look = rows.Find(key);
    // A duplicate or unknown look stops here, so it gets no new mark and starts no refresh.
    if (!look || look->have) return false;
    look->have = true;
    marks.Add(key);
    RefreshStrength();
    return true;
}

void LoadCostumes(std::vector<dCostume> clothes, std::vector<dCostume> weapons) {
    costumes.cloth.Load(std::move(clothes));
    costumes.weapon.Load(std::move(weapons));
}

void LoadCostumeSets(std::vector<dCostumeSet> clothes, std::vector<dCostumeSet> weapons) {
    costumes.cloth.LoadSets(std::move(clothes));
    costumes.weapon.LoadSets(std::move(weapons));
}

void LoadCostumePlay(const std::vector<int>& clothes, const std::vector<int>& weapons) {
    costumes.cloth.LoadPlay(clothes);
    costumes.weapon.LoadPlay(weapons);
}

void WearCostume(int cloth, int weapon) {
    PlayCostume = cPlayCostume{cloth, weapon};
    Changes::Report(Change::Looks);
}

}  // namespace DataHandler
