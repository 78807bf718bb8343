#pragma once

#include <string>
#include <vector>

#include "data/records/costumes.h"
#include "store/new_marks.h"

// Outfits and weapon skins. Both are looks: the same rules over two tables.
namespace DataHandler {

class Looks {
public:
    Looks(const char* prefix, const char* noPath) : prefix_(prefix), noPath_(noPath) {}

    void Load(std::vector<dCostume> looks);
    void LoadSets(std::vector<dCostumeSet> sets);
    void LoadPlay(const std::vector<int>& owned);

    const dCostume& Get(int key) const;  // row 1 where there is none
    const dCostumeSet& GetSet(int setId) const;
    const dCostumeSet& GetSetByItem(int key) const;
    std::string Path(int key) const;  // of the skin
    bool Has(int key) const;
    bool HasSet(int setId) const;
    bool Add(int key);  // true when it is new to the player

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

void LoadCostumes(std::vector<dCostume> clothes, std::vector<dCostume> weapons);
void LoadCostumeSets(std::vector<dCostumeSet> clothes, std::vector<dCostumeSet> weapons);
void LoadCostumePlay(const std::vector<int>& clothes, const std::vector<int>& weapons);  // owned ids
void WearCostume(int cloth, int weapon);

}  // namespace DataHandler
