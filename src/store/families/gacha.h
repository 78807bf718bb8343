#pragma once

#include <array>
#include <vector>

#include "data/records/gacha.h"

struct cPlayData;

// The levels of the weapon, skill and pet summons. Treasures have none.
namespace DataHandler {

struct GachaState {
    struct Kind {
        std::vector<dGachaLevel> levels;
        std::vector<int> grades;
    };
    std::array<Kind, 3> kinds;
};
extern GachaState gacha;

void LoadGacha(std::vector<dGachaLevel> weaponLevels, std::vector<int> weaponGrades,
               std::vector<dGachaLevel> skillLevels, std::vector<int> skillGrades,
               std::vector<dGachaLevel> petLevels, std::vector<int> petGrades);

int GetGachaMaxLevel(eGachaType type);
const dGachaLevel* GetGachaLevel(eGachaType type, int level);  // the nearest row; null for treasures
const std::vector<int>* GetGachaGrades(eGachaType type);       // only weapons have them
bool GachaRewardWaits(eGachaType type);
void TakeGachaProgress(eGachaType type, const cPlayData& answer);  // level, draws and claimed rewards

}  // namespace DataHandler
