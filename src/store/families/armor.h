#pragma once

#include <array>
#include <vector>

#include "data/records/armor.h"
#include "store/new_marks.h"

// Armor: pieces for six parts of the body. A part is named by its GoodsType, ArmorCap to ArmorGlove.
namespace DataHandler {

struct ArmorState {
    std::vector<int> blueprints;  // How many a dismantled piece gives. The index is rarity - 1.
    std::vector<int> baseValues;  // The base value of each level.
    // Millionths of the base value, one for each part.
    std::vector<int> attackRates;
    std::vector<int> defenseRates;
    std::vector<int> healthRates;
    OrderedMap<int, cArmor> pieces;
    // The ids of the pieces. Those with the highest rank come first.
    std::vector<int> sortedIds;
    std::array<std::vector<int>, 6> sortedIdsByPart;
    NewMarks marks;
};
extern ArmorState armors;

void LoadArmorTable(std::vector<int> blueprints, std::vector<int> baseValues, std::vector<int> attackRates,
                    std::vector<int> defenseRates, std::vector<int> healthRates);
void SetArmorStates(const std::vector<cArmor>& caps, const std::vector<cArmor>& uniforms,
                    const std::vector<cArmor>& boots, const std::vector<cArmor>& helmets,
                    const std::vector<cArmor>& vests, const std::vector<cArmor>& gloves);

void EquipArmorPreset(int preset);
void FillArmorSlot(int preset, int slot, int id);
int GetArmorSlotIndex(int type);  // The part's slot in a set. On the screen, slots have another order.
const cArmor* GetArmorById(int id);
int64_t GetArmorAtk(int type, int level);
int64_t GetArmorDef(int type, int level);
int64_t GetArmorHp(int type, int level);
const std::vector<int>& GetArmorIds(int type);  // The sorted ids of a part; all for GoodsType::Armor.
const cArmor* GetArmorByIndex(int type, int index);
int GetArmorRarityById(int id);
int GetArmorGradeById(int id);
int GetArmorLevelById(int id);
// Return null if the slot is empty.
const cArmor* GetEquippedArmor(int type);
const cArmor* GetArmorOfSet(int set, int type);
// Returns a number to compare pieces by their level, and then by their number of extra abilities.
int GetArmorRank(const cArmor& piece);
// Returns the number of blueprints that the player gets for dismantling a piece.
int GetArmorBlueprints(const cArmor& piece);
// The request to dismantle armor of some rarities (bits of fRangeRarity), and the pieces that it dismantles:
// those that are neither locked nor in a set.
nSupplyDissolveRequest GetDismantleRequest(int rarities);
std::vector<const cArmor*> GetArmorToDismantle(int rarities);
void UpdateArmorLock(int id, bool isLocked);
void AddArmor(const cArmor& armor);
void RemoveArmor(int type, int id);

}  // namespace DataHandler
