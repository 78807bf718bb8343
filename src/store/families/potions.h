#pragma once

#include "data/rules/night_rules.h"
#include "store/families/night.h"

// The potions of Horde Night. Each is brewed as a path on a board of linked cells
// (data/records/potion_board.h). The equipped potions make the hero stronger in all battles.
namespace DataHandler {

using NightRules::PotionPath;

void LoadHordeNightPotionTable(std::vector<dHordeNightEnhance> rows);
void SetPotionStates(const std::vector<cHordeNightEnhance>& sets);

void SetPotionState(cHordeNightEnhance set);
// `setType` is dConst::EquipType for the equipped potions, and SaveType for those that are being brewed.
const PotionPath* GetHordeNightPotion(int setType, int slot);

PotionStat CalcPotionLevel(const PotionPath& path);
int GetPotionTotalLevel();  // The sum of the levels of all equipped potions that are complete.
// Returns the value of an effect. Each effect has a home slot, in which its potions give more.
int64_t GetPotionEffect(int slot, eEffectType effect, int level);
// Returns whether a potion has the highest level and is in its effect's home slot.
bool IsBestPotion(int slot, eEffectType effect, int level);
bool CanPotionGrow(const PotionPath& path);
int GetRemainingPotionSteps(const PotionPath& path);
// Returns a random free cell for the path's next step, or -1 if there is none. Returns 0 if the slot doesn't
// exist. `step` is the number of steps that are taken already.
int FindNearCell(int setType, int slot, int step);

}  // namespace DataHandler
