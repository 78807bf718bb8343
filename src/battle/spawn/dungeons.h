#pragma once

#include <array>
#include <optional>
#include <vector>

#include "battle/battle_kinds.h"

class Random;

// The roles in a dungeon's wave. Giant and Robot mean the dungeon's first common monster in the size of a
// boss. Robot also has the strength of a boss.
enum class Role { Common1, Common2, Common3, Common4, Common5, Elite, Boss, Giant, Robot };
using Troop = std::vector<Role>;

struct DungeonWave {
    int number;
    bool isLast;
    int level;  // The dungeon's level.
};

// Where a wave appears. Each monster gets a spot of its own and one of the two centers, both at random. The
// spot is relative to the center.
struct Formation {
    std::array<Vec2, 2> centers;
    std::vector<Vec2> spots;
};

// What makes one dungeon differ from the others, besides its row of content/tables/dungeons.xml.
struct DungeonKind {
    BattleKind battle;
    const char* titleKey;  // The text contains the level's number.
    Troop (*troop)(const DungeonWave& wave);
    Formation (*formation)(int wave, Vec2 hero, Random& random);
    bool wavesGetHarder = false;       // Each wave has more health than the previous one.
    std::optional<Vec2> bossPosition;  // If empty, the boss appears with the others.
    bool bossSleeps = false;           // The boss sleeps until all others are dead.
};

const DungeonKind& DungeonKindOf(eBattleType type);
