/*
 * Serves clothing and weapon skins through one class, built twice with different strings, so a
 * rule written there holds for both. The two objects live in one shared state; references give
 * their tables and marks short names, and a macro writes a matching set of free functions for
 * each, which pass straight to the members. Rows, sets and owned ids arrive by separate load
 * functions, each taking clothes first and weapons second.
 */
#pragma once

#include <string>
#include <vector>

#include "data/records/costumes.h"
#include "data/store/new_marks.h"

// Outfits and weapon skins. Both are looks: the same rules over two tables.
namespace DataHandler {

class Looks {
public:
    // Both pointers are kept as they are, without a copy of the text, so the strings must outlive
    // the object. The literals used in CostumeState last for the whole run.
    Looks(const char* prefix, const char* noPath) : prefix_(prefix), noPath_(noPath) {}

    void Load(std::vector<dCostume> looks);
    void LoadSets(std::vector<dCostumeSet> sets);
    void LoadPlay(const std::vector<int>& owned);

    const dCostume& Get(int key) const;  // row 1 where there is none
    const dCostumeSet& GetSet(int setkey) const;
    const dCostumeSet& GetSetByItem(int key) const;
    int IdOfSet(int setkey, int childindex) const;
    std::string Path(int key) const;  // of the skin
    bool Have(int key) const;
    bool HaveSet(int setkey) const;
    bool Add(int key);  // true when it is new to the player

    // Public, since the references below and the generated set getters reach into them directly.
    OrderedMap<int, dCostume> rows;
    OrderedMap<int, dCostumeSet> sets;
    NewMarks marks;

private:
    const char* prefix_;
    const char* noPath_;
};

struct CostumeState {
    Looks cloth{"c", "c1"};
    Looks weapon{"w", "w2"};
};
extern CostumeState costumes;

// References name the objects themselves, so a change made through clothRows is at once a change
// in costumes.cloth.
inline auto& clothRows = costumes.cloth.rows;
inline auto& clothSets = costumes.cloth.sets;
inline auto& cosClothNew = costumes.cloth.marks;
inline auto& weaponLookRows = costumes.weapon.rows;
inline auto& weaponLookSets = costumes.weapon.sets;
inline auto& cosWeaponNew = costumes.weapon.marks;

// Both parameters have the same type here and in the next two, so the compiler can't catch swapped
// arguments.
void LoadCostumes(std::vector<dCostume> clothes, std::vector<dCostume> weapons);
void LoadCostumeSets(std::vector<dCostumeSet> clothes, std::vector<dCostumeSet> weapons);
void LoadCostumePlay(const std::vector<int>& clothes, const std::vector<int>& weapons);  // owned ids
void ChangeCustomize(int icloth, int iweapon);

// Name is pasted into the function names and look picks the member of CostumeState: LOOKS(Cloth,
// cloth) makes GetCostumeClothPath(key), which returns costumes.cloth.Path(key). The functions are
// inline because several source files may include this header.
#define LOOKS(Name, look)                                                 \
    inline const OrderedMap<int, dCostumeSet>& GetCostume##Name##Sets() { \
        return costumes.look.sets;                                        \
    }                                                                     \
    inline const dCostumeSet& GetCostume##Name##Set(int setkey) {         \
        return costumes.look.GetSet(setkey);                              \
    }                                                                     \
    inline const dCostumeSet& GetCostume##Name##SetByItem(int key) {      \
        return costumes.look.GetSetByItem(key);                           \
    }                                                                     \
    inline int GetCostume##Name##Id(int isetid, int ichildindex) {        \
        return costumes.look.IdOfSet(isetid, ichildindex);                \
    }                                                                     \
    inline const dCostume& GetCostume##Name(int key) {                    \
        return costumes.look.Get(key);                                    \
    }                                                                     \
    inline std::string GetCostume##Name##Path(int key) {                  \
        return costumes.look.Path(key);                                   \
    }                                                                     \
    inline bool IsCostume##Name##Have(int key) {                          \
        return costumes.look.Have(key);                                   \
    }                                                                     \
    inline bool IsHave##Name##Set(int setkey) {                           \
        return costumes.look.HaveSet(setkey);                             \
    }                                                                     \
    inline bool AddCostume##Name(int key) {                               \
        return costumes.look.Add(key);                                    \
    }
LOOKS(Cloth, cloth)
LOOKS(Weapon, weapon)
#undef LOOKS

}  // namespace DataHandler
