/*
 * Turns the floor data of a tower battle into spawn orders. MonsterKinds builds one template for
 * each kind of monster, with its own part of the common slots, and Orders copies these templates
 * for the groups of one wave and scatters the copies around their spots. Nothing is kept between
 * calls.
 */
#include "battle/spawn/tower_waves.h"

#include <algorithm>

#include "data/records/answers/tower.h"
#include "engine/base/random.h"
#include "store/families/stages.h"
#include "store/rows.h"

namespace TowerWaves {

namespace {

constexpr int MaxKinds = 8;

// Returns a position in a grid of five by five, counted row by row from the upper left corner.
Vec2 SpotPosition(int index) {
    // Index 7 is column 2 in row 1, which gives x = 0 and y = 3. An index outside the grid ends up
    // on the first or last spot.
    index = std::clamp(index, 0, 24);
    return {-15 + 7.5f * float(index % 5), 10 - 7 * float(index / 5)};
}

// Returns a monster's row with the values that the floor has for it instead of its own ones.
dMonster RowOnFloor(const dTowerMon& monster) {
    dMonster row = DataHandler::GetMonster(monster.id);
    // Orders finds a kind by this id, so it has to be the one that the floor's groups use.
    row.id = monster.id;
    row.path = monster.path;
    row.range = monster.range;
    row.atkSpeed = monster.atkSpeed;
    row.movSpeed = monster.movSpeed;
    row.detRange = monster.detRange;
    row.group = monster.group;
    return row;
}

}  // namespace

SpawnOrders MonsterKinds(const nTowerJoinReturn& floor) {
    SpawnOrders kinds;
    for (const dTowerMon& monster : floor.monsters) {
        const int kind = int(kinds.size());
        // The slots are split into MaxKinds parts, so a ninth kind would have none. Orders skips
        // the groups of kinds left out here.
        if (kind == MaxKinds) break;
        kinds.push_back(MakeSpawnOrder(RowOnFloor(monster),
                                       {monster.monAtk, monster.monHp, monster.monDef, monster.pierce},
                                       CommonSlots.Part(kind, MaxKinds)));
        kinds.back().effects = monster.efcs;
    }
    return kinds;
}

SpawnOrders Orders(const nTowerJoinReturn& floor, int waveNumber, Random& random) {
    const dTowerWave* groups = RowAt(floor.waves, waveNumber - 1);
    if (!groups) return {};
    const SpawnOrders kinds = MonsterKinds(floor);
    // The four lists are read side by side, so the shortest one sets how many groups are complete.
    const size_t count = std::min({groups->monIds.size(), groups->monCnts.size(), groups->spawnSpots.size(),
                                   groups->spawnRanges.size()});
    SpawnOrders orders;
    for (size_t i = 0; i < count; ++i) {
        const auto kind =
            std::ranges::find(kinds, groups->monIds[i], [](auto& order) { return order.row.id; });
        if (kind == kinds.end()) continue;
        for (int j = 0; j < std::min(groups->monCnts[i], kind->slots.count); ++j) {
            Vec2 offset;
            random.InUnitCircle(offset.x, offset.y);
            orders.push_back(*kind);
            orders.back().position = SpotPosition(groups->spawnSpots[i]) + offset * groups->spawnRanges[i];
        }
    }
    return orders;
}

}  // namespace TowerWaves
