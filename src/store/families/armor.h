#pragma once

#include <array>
#include <vector>

#include "data/records/armor.h"
#include "store/new_marks.h"

// Armor: single pieces in six parts. Lists run from the strongest piece down.
namespace DataHandler {

struct ArmorState {
    std::vector<int> blueprints;
    std::vector<int> baseValues;    // by level
    std::vector<int> attackShares;  // by part
    std::vector<int> defenseShares;
    std::vector<int> healthShares;
    OrderedMap<int, cArmor> pieces;
    std::vector<int> order;
    std::array<std::vector<int>, 6> orderByPart;  // by part
    NewMarks marks;
};
extern ArmorState armors;

void LoadArmor(std::vector<int> blueprints, std::vector<int> baseValues, std::vector<int> attacks,
               std::vector<int> defenses, std::vector<int> healths);
void LoadPlayArmors(const std::vector<cArmor>& caps, const std::vector<cArmor>& uniforms,
                    const std::vector<cArmor>& boots, const std::vector<cArmor>& helmets,
                    const std::vector<cArmor>& vests, const std::vector<cArmor>& gloves);

void ChangeArmorPreset(int preset);
void EditArmorPreset(int preset, int slot, int id);
int GetArmorSlotIndex(int type);
const cArmor* GetArmorById(int id);
int64_t GetArmorAtk(int type, int level);
int64_t GetArmorDef(int type, int level);
int64_t GetArmorHp(int type, int level);
const std::vector<int>& GetArmorIndexes(int type);
const cArmor* GetArmorByIndex(int type, int index);
int GetArmorRarityById(int id);
int GetArmorGradeById(int id);
int GetArmorLevelById(int id);
const cArmor* GetWornArmor(int type);  // in the set in use; null where that place is empty
const cArmor* GetArmorOfSet(int set, int type);
bool ComesBeforeWorn(const cArmor& piece);    // in the list; so does all where that place is empty
int GetArmorBlueprints(const cArmor& piece);  // that dismantling it gives
// Dismantling all of some rarities: the request, and the pieces that it takes.
nSupplyDissolveRequest GetArmorSweep(int rarities);
std::vector<const cArmor*> GetSweptArmor(int rarities);
void UpdateArmorLock(int id, bool lock);
void AddArmor(const cArmor& armor);
void RemoveArmor(int type, int id);

}  // namespace DataHandler
