#pragma once

#include "data/rules/night_rules.h"
#include "store/families/night.h"

// The potions of the night survival. They grow on a board of linked cells, and the equipped ones make the
// hero stronger everywhere.
namespace DataHandler {

using NightRules::PotionPath;

void LoadHordeNightPotion(std::vector<dHordeNightEnhance> rows);
void LoadPlayHordeNightPotion(const std::vector<cHordeNightEnhance>& sets);

void SetPlayPotion(cHordeNightEnhance set);
const PotionPath* GetHordeNightPotion(int setType, int slot);

PotionStat CalcPotionLevel(const PotionPath& path);
int GetPotionTotalLevel();
int64_t GetPotionEffect(int slot, eEffectType effect, int level);
bool IsBestPotion(int slot, eEffectType effect, int level);
bool CanPotionGrow(const PotionPath& path);
int GetPotionStepsLeft(const PotionPath& path);
int FindNearCell(int setType, int slot, int position);

}  // namespace DataHandler
