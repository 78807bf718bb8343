#pragma once

#include <optional>
#include <span>
#include <vector>

#include "combat/battlefield.h"
#include "combat/fighters/status.h"
#include "data/records/stages.h"
#include "engine/base/geometry.h"

struct dTowerEfc;

// What a stage, a level or a floor gives its monsters, whichever they are.
struct MonsterStrength {
    BigInt attack, health, defense;
    int pierce = 0;

    // Multiply the strength by the factors of the constants.
    MonsterStrength OfElite() const;
    MonsterStrength OfBoss() const;
};

// One monster that is to come.
struct SpawnOrder {
    dMonster row;
    SlotRange slots;  // it takes the first free one
    FighterStatus status;
    Vec2 position;
    std::optional<bool> facesRight;  // else it faces the hero
    float waits = 0;                 // seconds in which it can neither act nor be hurt
    bool asleep = false;             // the same until it is woken
    bool undying = false;
    bool showsHealth = true;
    std::span<const dTowerEfc> effects;  // that come and go with its health and its time
};
using SpawnOrders = std::vector<SpawnOrder>;

// Every kind of battle makes its orders here, so what a monster's row says holds in all of them.
SpawnOrder OrderFor(const dMonster& row, const MonsterStrength& strength, SlotRange slots);

// The row of the monster that stands at that place of a list; an empty one where the list is too short.
const dMonster& MonsterIn(const std::vector<int>& ids, size_t place);
