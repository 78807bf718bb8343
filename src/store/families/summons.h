#pragma once

#include <array>
#include <vector>

#include "data/records/gacha.h"

struct cPlayData;

// The levels of the summons of weapons, skills and pets. The summon of treasures has no levels.
namespace DataHandler {

struct SummonState {
    struct Kind {
        std::vector<dGachaLevel> levels;
        // The chance of each grade within a rarity, in millionths. Only weapons have grades; the other lists
        // have no effect.
        std::vector<int> grades;
    };
    std::array<Kind, 3> kinds;
};
extern SummonState summons;

void LoadGachaTable(std::vector<dGachaLevel> weaponLevels, std::vector<int> weaponGrades,
                    std::vector<dGachaLevel> skillLevels, std::vector<int> skillGrades,
                    std::vector<dGachaLevel> petLevels, std::vector<int> petGrades);

int GetMaxSummonLevel(eGachaType type);
// Returns the row of the level, or the nearest one if there is no such level. Returns null for treasures.
const dGachaLevel* GetSummonLevel(eGachaType type, int level);
const std::vector<int>* GetGachaGrades(eGachaType type);  // Returns null for all but weapons.
bool CanClaimSummonReward(eGachaType type);
// Copies the level, the number of draws and the claimed rewards from an answer.
void SetSummonState(eGachaType type, const cPlayData& answer);

}  // namespace DataHandler
