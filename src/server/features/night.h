#pragma once

#include "data/records/answers/night_survival.h"
#include "data/records/night_survival.h"
#include "server/call.h"

// Horde Nights: their rewards, and the potions that are brewed from their coins.
namespace Night {

// Spends one of the day's entries and grants the rewards. Their grade comes from the kills, whatever grade
// the report names.
Reply<HordeNightPotionReturn> HandleResult(Call& call, const RequestHNResult& report);
// Grants half or all of the night's coins a second time, for gems. Each of these two bonuses can be bought
// once a night.
Reply<HordeNightPotionReturn> BuyBonus(Call& call, const RequestHNBonus& request);

Reply<HordeNightPotionReturn> BrewPotion(Call& call, const nPotionRequest& step);
Reply<HordeNightPotionReturn> EmptyPotion(Call& call, const nPotionRequest& potion);
// Replaces the potion in use by the finished one, and begins the next.
Reply<HordeNightEquipReturn> UsePotion(Call& call, const nPotionRequest& potion);

}  // namespace Night
