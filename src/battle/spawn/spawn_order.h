#pragma once

#include <optional>
#include <span>
#include <vector>

#include "combat/battlefield.h"
#include "combat/fighters/base_stats.h"
#include "data/records/stages.h"
#include "engine/base/geometry.h"

struct dTowerEfc;

// The strength that a stage, a dungeon's level or a tower's floor gives its monsters.
struct MonsterStrength {
    BigInt attack, health, defense;
    int pierce = 0;

    // These return this strength with attack and health multiplied by factors in the constants.
    MonsterStrength AsElite() const;
    MonsterStrength AsBoss() const;
};

// A monster that is to appear.
struct SpawnOrder {
    dMonster row;
    SlotRange slots;  // The monster takes the first free one.
    BaseStats baseStats;
    Vec2 position;
    std::optional<bool> facesRight;  // If empty, the monster faces the hero.
    float wakeDelay = 0;             // Seconds during which it can neither act nor be hurt.
    bool asleep = false;             // The monster can neither act nor be hurt until it is woken.
    bool undying = false;            // Hits are shown and counted, but cost it no health.
    bool showsHealth = true;
    // Effects on a monster of the tower, which depend on its health or its time on the field.
    std::span<const dTowerEfc> effects;
};
using SpawnOrders = std::vector<SpawnOrder>;

// Creates the order for a monster. All kinds of battle use it, so that a monster has the speeds, range and
// sight of its row in all of them.
SpawnOrder MakeSpawnOrder(const dMonster& row, const MonsterStrength& strength, SlotRange slots);

// Returns the monster at an index of a list, or an empty row if the list is too short.
const dMonster& MonsterAt(const std::vector<int>& ids, size_t index);
