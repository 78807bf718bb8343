/*
 * Stores which outfits and weapon skins exist, which sets they form and which ones the player
 * owns. Each SkinCollection works alone on its own rows, and the free functions pass the two
 * halves of a table or answer to the right one. Skins have to be loaded before sets, and before
 * the list of owned ids, because both are checked against the rows.
 */
#include "store/families/wardrobe.h"

#include <algorithm>

#include "store/changes.h"
#include "store/families/player.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

void SkinCollection::Load(std::vector<dCostume> skins) {
    ReplaceRows(rows, skins);
}

void SkinCollection::LoadSets(std::vector<dCostumeSet> setRows) {
    // If this ran before Load, each id would become -1 and HasSet would take every set for
    // complete.
    for (auto& set : setRows)
        for (int& id : set.set)
            if (!rows.Contains(id)) id = -1;  // HasSet ignores it.
    ReplaceRows(sets, setRows);
}

void SkinCollection::SetOwned(const std::vector<int>& ownedIds) {
    // Only sets the flag: a skin missing from the list keeps the state it had. Unknown ids are
    // skipped.
    for (int id : ownedIds)
        if (dCostume* skin = rows.Find(id)) skin->have = true;
}

const dCostume& SkinCollection::Get(int id) const {
    return RowOrFirst(rows, id, "costume");
}

const dCostumeSet& SkinCollection::GetSet(int setId) const {
    return RowOrFirst(sets, setId, "costume set");
}

const dCostumeSet& SkinCollection::GetSetOfSkin(int id) const {
    // If a skin is in several sets, the first one found counts.
    for (auto& [setId, set] : sets)
        if (std::find(set.set.begin(), set.set.end(), id) != set.set.end()) return set;
    return GetSet(1);
}

std::string SkinCollection::Path(int id) const {
    return rows.Contains(id) ? prefix_ + std::to_string(id) : fallbackPath_;
}

bool SkinCollection::Has(int id) const {
    const dCostume* skin = rows.Find(id);
    return skin && skin->have;
}

bool SkinCollection::HasSet(int setId) const {
    const dCostumeSet* set = sets.Find(setId);
    // A set of 3, -1 and 5 is complete once 3 and 5 are owned. An unknown set never is.
    return set && std::all_of(set->set.begin(), set->set.end(), [&](int id) { return id < 0 || Has(id); });
}

bool SkinCollection::Add(int id) {
    dCostume* skin = rows.Find(id);
    // Leaves before the mark is added, so a skin that is already owned isn't marked as new again.
    if (!skin || skin->have) return false;
    skin->have = true;
    marks.Add(id);
    RefreshStrength();
    return true;
}

void LoadCostumeTable(std::vector<dCostume> outfits, std::vector<dCostume> weaponSkins) {
    wardrobe.outfits.Load(std::move(outfits));
    wardrobe.weaponSkins.Load(std::move(weaponSkins));
}

void LoadCostumeSetTable(std::vector<dCostumeSet> outfitSets, std::vector<dCostumeSet> weaponSkinSets) {
    wardrobe.outfits.LoadSets(std::move(outfitSets));
    wardrobe.weaponSkins.LoadSets(std::move(weaponSkinSets));
}

void SetOwnedCostumes(const std::vector<int>& outfitIds, const std::vector<int>& weaponSkinIds) {
    wardrobe.outfits.SetOwned(outfitIds);
    wardrobe.weaponSkins.SetOwned(weaponSkinIds);
}

void WearSkins(int outfitId, int weaponSkinId) {
    // Replaces both ids together, so a caller that changes one skin must pass the current id of
    // the other.
    PlayCostume = cPlayCostume{outfitId, weaponSkinId};
    Changes::Report(Change::Looks);
}

}  // namespace DataHandler
