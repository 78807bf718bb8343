#pragma once

#include <array>
#include <vector>

#include "data/records/night_survival.h"
#include "store/loaded.h"

// The night survival: its maps, levels, cards and rewards. Its potions have rules of their own: potions.h.
namespace DataHandler {

struct NightState {
    cHordeNight play;
    cHordeNightEnhance equippedPotions;                 // the equipped set
    cHordeNightEnhance brewingPotions;                  // the one that is being made
    std::array<std::vector<dHordeNightArea>, 3> areas;  // by map
    std::vector<HordeNightSelection> cards;             // card n is entry n - 1
    std::vector<int> mapCards;
    std::vector<int> activeCards;
    std::vector<int> passiveCards;
    std::vector<int> specialCards;
    std::vector<int> debuffCards;
    std::vector<dHordeNightLevels> levels;  // level n is entry n - 1
    std::vector<dHordeNightEnhance> potionLevels;
    std::vector<HordeNightRew> rewards;
};
extern NightState night;

void LoadHordeNight(std::vector<dHordeNightLevels> rows);
void LoadHordeNightArea(const std::vector<dHordeNightArea>& rows);
void LoadHordeNightSelection(std::vector<HordeNightSelection> rows);
void LoadHordeNightReward(std::vector<HordeNightRew> rows);
void LoadPlayHordeNight(std::optional<cHordeNight> data);

void SetPlayHordeNight(cHordeNight data);
const dHordeNightLevels& GetHordeNight(int level);
int GetHordeNightExp(int level);
std::vector<dHordeNightArea> GetHordeNightAreas(int map);
const HordeNightSelection& GetHordeNightSelection(int key);
int GetHordeNightSelectionWeight(int key);
const std::vector<int>* GetSortedSelectionKinds(eSelectionKinds kind);
int GetEffectValue(eSelection selection, int value);  // as it is shown
const HordeNightRew& GetHordeNightReward(int index);  // the last one beyond the table
int GetHordeNightRewardGrade(int killCount);
void RefreshHordeNightEnterCount();
std::vector<HordeNightWaveInfo> SortWaveInfo(int map);

}  // namespace DataHandler
