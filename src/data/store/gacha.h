#pragma once

#include <array>
#include <vector>

#include "data/records/gacha.h"

// The levels of the weapon, skill and pet summons. A kind is an eGachaType.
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

int GetGachaMaxLevel(int kind);
const dGachaLevel* GetGachaLevel(int kind, int level);
const std::vector<int>* GetGachaGrades(int kind);
void SetGachaLevelExp(int kind, int level, int exp);
bool AdvanceGachaReward(int kind);

}  // namespace DataHandler
