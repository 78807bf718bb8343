#pragma once

#include <vector>

#include "battle/spawn_order.h"
#include "data/records/night_survival.h"
#include "data/records/stages.h"

class Random;

// The monsters of a night's run: one row of its table after the other, in sections that share a part of the
// field's slots.
namespace NightWaves {

constexpr int SectionSlots = 50, SectionsAtOnce = 4;

// The slots of one kind of monster in its section; none when the section doesn't have it.
SlotRange SlotsOf(const std::vector<HordeNightWaveInfo>& sections, int section, int kind);

void Spawn(const dHordeNightArea& row, SlotRange slots, const MonsterOption& option, Random& dice,
           SpawnOrders& orders);

}  // namespace NightWaves
