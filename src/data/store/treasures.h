#pragma once

#include <vector>

#include "data/records/treasures.h"

// Treasures. All of them grow along one curve, in bands of levels.
namespace DataHandler {

struct TreasureState {
    std::vector<int> gearTreasurePropLvs;  // from this level on …
    std::vector<int> gearTreasureProps;    // … this is the chance of a level-up
    std::vector<nLvAbilityInc> gearTreasureAbilityInc;
    OrderedMap<int, dTreasure> treasureRows;  // from 1 without gaps
    int treasuresOwned = 0;
    int treasureLevels = 0;  // sum of the levels
};
extern TreasureState treasures;

void LoadGearTreasureProps(nProps props);
void LoadGearTreasureAbilityInc(std::vector<nLvAbilityInc> rows);
void LoadGearTreasures(std::vector<dTreasure> rows);
void LoadGearTreasuresPlay(const std::vector<nIdLvInfo>& holdings);

const nLvAbilityInc& GetTreasureAbilityInc(int level);
int64_t GetGearTreasureEffect(int64_t base, int64_t increase, int level);
inline int64_t TreasureEffect(int level) {  // all treasures have the values of the level's band
    const nLvAbilityInc& band = GetTreasureAbilityInc(level);
    return GetGearTreasureEffect(band.abilityValue, band.abilityValueInc, level);
}
// Gives the totals what all owned treasures of that effect are worth together.
void CalcTreasureEffect(eEffectType type, bool recalc);
void UpdateGearTreasurePlay(const nIdLvInfo& info);
void UpdateGearTreasure(int id, int level, int copies);
const OrderedMap<int, dTreasure>& GetGearTreasures();
const dTreasure* GetGearTreasure(int id);
bool AddGearTreasure(int key, int icount);  // true when it is new to the player
bool AllTreasuresAtMax();
bool LevelUpGearTreasure(int id);  // tries with one copy; true when it worked
int GetGearTreasureProp(int level);

}  // namespace DataHandler
