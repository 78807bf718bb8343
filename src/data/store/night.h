#pragma once

#include <array>
#include <vector>

#include "data/records/night_survival.h"
#include "data/store/held.h"

// The night survival: its maps, levels, cards and rewards. Its potions have rules of their own: potions.h.
namespace DataHandler {

struct NightState {
    cHordeNight playHordeNight;
    cHordeNightEnhance playHordeNightPotion;                        // the equipped set
    cHordeNightEnhance saveHordeNightPotion;                        // the one that is being made
    std::array<std::vector<::dHordeNightArea>, 3> dHordeNightArea;  // by map
    std::vector<HordeNightSelection> sysHordeNightSelection;        // card n is entry n - 1
    std::vector<int> SelectionMapsList;
    std::vector<int> SelectionActivesList;
    std::vector<int> SelectionPassivesList;
    std::vector<int> SelectionSpecialsList;
    std::vector<int> SelectionDebuffList;
    std::vector<dHordeNightLevels> sysHordeNight;  // level n is entry n - 1
    std::vector<dHordeNightEnhance> sysHordeNightPotion;
    std::vector<HordeNightRew> sysHordeNightRewards;
};
extern NightState night;

inline auto& playHordeNight = night.playHordeNight;

void LoadHordeNight(std::vector<dHordeNightLevels> rows);
void LoadHordeNightArea(const std::vector<dHordeNightArea>& rows);
void LoadHordeNightSelection(std::vector<HordeNightSelection> rows);
void LoadHordeNightReward(std::vector<HordeNightRew> rows);
void LoadPlayHordeNight(std::optional<cHordeNight> data);

const cHordeNight& GetPlayHordeNight();
void SetPlayHordeNight(cHordeNight data);
const dHordeNightLevels& GetHordeNight(int level);
int GetHordeNightExp(int level);
dHordeNightArea& GetHordeNightArea(int map, int index);
std::vector<dHordeNightArea> GetHordeNightAreas(int map);
const HordeNightSelection& GetHordeNightSelection(int key);
int GetHordeNightSelectionWeight(int key);
bool GetHordeNightSelectionUnique(int key);
const std::vector<int>* GetSortedSelectionKinds(eSelectionKinds kind);
int GetEffectValue(eSelection selection, int value);  // as it is shown
const std::vector<HordeNightRew>& GetAllHordeNightReward();
const HordeNightRew& GetHordeNightReward(int index);  // the last one beyond the table
int GetHordeNightRewardGrade(int killCount);
void RefreshHordeNightEnterCount();
std::vector<HordeNightWaveInfo> SortWaveInfo(int map);

}  // namespace DataHandler
