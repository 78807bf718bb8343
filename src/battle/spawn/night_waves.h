#pragma once

#include <vector>

#include "battle/spawn/spawn_order.h"
#include "data/records/night_survival.h"

class Random;

// The monsters of a night's run: one row of its table after the other, in sections that take turns with the
// field's slots.
namespace NightWaves {

constexpr int SectionsAtOnce = 4;

// The slots of one kind of monster in its section; none when the section doesn't have it.
SlotRange SlotsOf(const std::vector<HordeNightWaveInfo>& sections, int section, int monster);

SpawnOrders Orders(const dHordeNightArea& row, SlotRange slots, Random& dice);

}  // namespace NightWaves
