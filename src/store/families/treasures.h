#pragma once

#include <vector>

#include "data/records/treasures.h"

// Treasures. The values of all of them grow by the same table, in which each row is for a band of levels.
namespace DataHandler {

struct TreasureState {
    // From level chanceLevels[i] on, the chance of a level-up is chances[i] millionths.
    std::vector<int> chanceLevels;
    std::vector<int> chances;
    std::vector<nLvAbilityInc> bands;
    OrderedMap<int, dTreasure> rows;  // Keys are ids, from 1 without gaps.
    int treasuresOwned = 0;
    int treasureLevels = 0;  // The sum of the owned treasures' levels.
};
extern TreasureState treasures;

void LoadTreasureChanceTable(nProps props);
void LoadTreasureBandTable(std::vector<nLvAbilityInc> rows);
void LoadTreasureTable(std::vector<dTreasure> rows);
void SetTreasureStates(const std::vector<nIdLvInfo>& states);

const nLvAbilityInc& GetTreasureBand(int level);
int64_t GetTreasureValue(eEffectType type, int level);
void SetTreasureState(const nIdLvInfo& state);
void SetTreasureLevel(int id, int level, int copies);
const OrderedMap<int, dTreasure>& GetTreasures();
const dTreasure* GetTreasure(int id);
bool AddTreasure(int id, int count);  // Returns true if the player didn't own it yet.
bool AreTreasuresComplete();          // Returns whether all are at their highest level.
// Spends a copy of a treasure for the chance to level it up. Returns true if that succeeded.
bool TryLevelUpTreasure(int id);
int GetTreasureChance(int level);  // Returns the chance of a level-up, in millionths.

}  // namespace DataHandler
