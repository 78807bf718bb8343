#pragma once

#include "battle/spawn/spawn_order.h"
#include "data/records/answers/tower.h"
#include "data/records/tower.h"

class Random;

// The waves of a tower's floor, as the server sends them: groups of monsters on a grid of spots. The spawn
// orders point to effects in `floor`, which must outlive them.
namespace TowerWaves {

// Returns an order for each kind of monster on the floor, without a position.
SpawnOrders MonsterKinds(const nTowerJoinReturn& floor);

SpawnOrders Orders(const nTowerJoinReturn& floor, int waveNumber, Random& random);

}  // namespace TowerWaves
