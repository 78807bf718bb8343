#pragma once

#include "data/records/answers/night_survival.h"
#include "data/records/night_survival.h"
#include "server/call.h"

// Nights against hordes: what a survived night pays, and the potions that are brewed from its coins.
namespace Night {

// Spends one of the day's entries. The grade comes from the kills, whatever the report names.
Reply<HordeNightPotionReturn> Judge(Call& call, const RequestHNResult& report);
Reply<HordeNightPotionReturn> SellBonus(Call& call, const RequestHNBonus& wanted);  // each once a night

Reply<HordeNightPotionReturn> Brew(Call& call, const nPotionRequest& step);
Reply<HordeNightPotionReturn> Empty(Call& call, const nPotionRequest& potion);
// The finished potion takes the place of the one in use, and the next one begins.
Reply<HordeNightEquipReturn> Use(Call& call, const nPotionRequest& potion);

}  // namespace Night
