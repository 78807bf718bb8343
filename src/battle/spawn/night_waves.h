#pragma once

#include <vector>

#include "battle/spawn/spawn_order.h"
#include "data/records/night_survival.h"

class Random;

// The monsters of a Horde Night. They appear row by row of its table. The rows are grouped into sections.
// Each section has a quarter of the slots for common monsters; the fifth uses those of the first again, and
// so on.
namespace NightWaves {

constexpr int SectionsAtOnce = 4;

// Returns the slots of one kind of monster in a section, or none if the section doesn't have it.
SlotRange SlotsOf(const std::vector<HordeNightWaveInfo>& sections, int sectionIndex, int monsterId);

SpawnOrders Orders(const dHordeNightArea& row, SlotRange slots, Random& random);

}  // namespace NightWaves
