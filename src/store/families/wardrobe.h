#pragma once

#include <string>
#include <vector>

#include "data/records/costumes.h"
#include "store/new_marks.h"

// The wardrobe: outfits and weapon skins. Both follow the same rules, with a table each.
namespace DataHandler {

class SkinCollection {
public:
    SkinCollection(const char* prefix, const char* fallbackPath)
        : prefix_(prefix), fallbackPath_(fallbackPath) {}

    void Load(std::vector<dCostume> skins);
    void LoadSets(std::vector<dCostumeSet> setRows);
    void SetOwned(const std::vector<int>& ownedIds);

    // These three return row 1 if the id is unknown or the skin is in no set.
    const dCostume& Get(int id) const;
    const dCostumeSet& GetSet(int setId) const;
    const dCostumeSet& GetSetOfSkin(int id) const;

    std::string Path(int id) const;  // The name by which Dresser loads it, such as "c4".
    bool Has(int id) const;
    bool HasSet(int setId) const;
    bool Add(int id);  // Returns true if the player didn't own it yet.

    OrderedMap<int, dCostume> rows;
    OrderedMap<int, dCostumeSet> sets;
    NewMarks marks;

private:
    const char* prefix_;
    const char* fallbackPath_;
};

struct WardrobeState {
    SkinCollection outfits{"c", "c1"};
    SkinCollection weaponSkins{"w", "w2"};
};
extern WardrobeState wardrobe;

void LoadCostumeTable(std::vector<dCostume> outfits, std::vector<dCostume> weaponSkins);
void LoadCostumeSetTable(std::vector<dCostumeSet> outfitSets, std::vector<dCostumeSet> weaponSkinSets);
// Stores which skins the player owns. (SetPlayCostume, in player.h, stores what the hero wears.)
void SetOwnedCostumes(const std::vector<int>& outfitIds, const std::vector<int>& weaponSkinIds);
void WearSkins(int outfitId, int weaponSkinId);

}  // namespace DataHandler
