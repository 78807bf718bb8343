#pragma once

#include <array>
#include <vector>

#include "data/records/night_survival.h"
#include "store/loaded.h"

// Horde Night: its maps, levels, cards and rewards. The functions for potions are in potions.h.
namespace DataHandler {

struct NightState {
    cHordeNight state;
    cHordeNightEnhance equippedPotions;  // The potions that make the hero stronger.
    cHordeNightEnhance brewingPotions;   // The potions that the player is brewing.
    // The groups of monsters on each map. The index is map - 1.
    std::array<std::vector<dHordeNightArea>, 3> areas;
    std::vector<HordeNightSelection> cards;  // The index is the card's number - 1.
    // The numbers of the cards of each kind.
    std::vector<int> mapCards;
    std::vector<int> activeCards;
    std::vector<int> passiveCards;
    std::vector<int> specialCards;
    std::vector<int> debuffCards;
    std::vector<dHordeNightLevels> levels;  // The index is level - 1.
    std::vector<dHordeNightEnhance> potionLevels;
    std::vector<HordeNightRew> rewards;
};
extern NightState night;

void LoadHordeNightTable(std::vector<dHordeNightLevels> rows);
void LoadHordeNightAreaTable(const std::vector<dHordeNightArea>& rows);
void LoadHordeNightSelectionTable(std::vector<HordeNightSelection> rows);
void LoadHordeNightRewardTable(std::vector<HordeNightRew> rows);
void SetHordeNightState(std::optional<cHordeNight> state);

const dHordeNightLevels& GetHordeNight(int level);
int GetHordeNightExp(int level);  // Returns the kills that lead from the previous level to this one.
std::vector<dHordeNightArea> GetHordeNightAreas(int map);
const HordeNightSelection& GetHordeNightSelection(int number);
int GetHordeNightSelectionWeight(int number);
// Returns the numbers of the cards of a kind. The kinds buff, dmgObject and Utility share a list.
const std::vector<int>* GetSortedSelectionKinds(eSelectionKinds kind);
int GetEffectValue(eSelection effect, int value);  // Returns a card's value as it is shown.
// Returns the reward for a grade. `index` is grade - 1. If it is too high, the last row is returned.
const HordeNightRew& GetNightReward(int index);
int GetHordeNightRewardGrade(int killCount);
void RefreshHordeNightEnterCount();  // Restores how often the player can enter today.
// Joins the map's groups of monsters into waves of at most 50 monsters.
std::vector<HordeNightWaveInfo> SortWaveInfo(int map);

}  // namespace DataHandler
