#pragma once

#include <vector>

#include "data/records/treasures.h"

// Treasures. All of them grow along one curve, in bands of levels.
namespace DataHandler {

struct TreasureState {
    std::vector<int> chanceLevels;  // from this level on …
    std::vector<int> chances;       // … this is the chance of a level-up
    std::vector<nLvAbilityInc> bands;
    OrderedMap<int, dTreasure> rows;  // from 1 without gaps
    int treasuresOwned = 0;
    int treasureLevels = 0;  // sum of the levels
};
extern TreasureState treasures;

void LoadTreasureChances(nProps props);
void LoadTreasureBands(std::vector<nLvAbilityInc> rows);
void LoadTreasures(std::vector<dTreasure> rows);
void LoadTreasuresPlay(const std::vector<nIdLvInfo>& holdings);

const nLvAbilityInc& GetTreasureBand(int level);
int64_t GetTreasureValue(eEffectType type, int level);  // what a treasure adds to the totals
void UpdateTreasurePlay(const nIdLvInfo& info);
void UpdateTreasure(int id, int level, int copies);
const OrderedMap<int, dTreasure>& GetTreasures();
const dTreasure* GetTreasure(int id);
bool AddTreasure(int key, int count);  // true when it is new to the player
bool AllTreasuresAtMax();
bool TryLevelUpTreasure(int id);  // tries with one copy; true when it worked
int GetTreasureChance(int level);

}  // namespace DataHandler
