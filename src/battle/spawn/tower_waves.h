#pragma once

#include "battle/spawn/spawn_order.h"
#include "data/records/answers/tower.h"
#include "data/records/tower.h"

class Random;

// The waves of a tower's floor, as the server tells them: groups of its monsters on a grid of spots.
namespace TowerWaves {

// An order for each kind of monster on the floor, still without its place. Its effects stay the floor's.
SpawnOrders Kinds(const nTowerJoinReturn& floor);

SpawnOrders Orders(const nTowerJoinReturn& floor, int wave, Random& dice);

bool EndsWithBoss(const nTowerJoinReturn& floor);  // the last wave is the floor's master alone

}  // namespace TowerWaves
