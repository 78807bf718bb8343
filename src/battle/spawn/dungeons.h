#pragma once

#include <array>
#include <optional>
#include <vector>

#include "battle/battle_kinds.h"

class Random;

// The places in a dungeon's wave. The giant and the robot are its first common monster at a boss's size.
enum class Role { Common1, Common2, Common3, Common4, Common5, Elite, Boss, Giant, Robot };
using Troop = std::vector<Role>;

struct DungeonWave {
    int number;  // from 1
    bool last;
    int level;
};

// Where a wave comes in: each monster takes a spot of its own, around one of two centers.
struct Formation {
    std::array<Vec2, 2> centers;
    std::vector<Vec2> spots;
};

// What makes one dungeon differ from the others, besides its row of content/tables/dungeons.xml.
struct DungeonKind {
    BattleKind battle;
    const char* title;  // key of a text with the level
    Troop (*troop)(const DungeonWave& wave);
    Formation (*formation)(int wave, Vec2 hero, Random& dice);
    bool wavesHarden = false;       // each has more health than the last
    std::optional<Vec2> bossPlace;  // else it comes with the others
    bool bossSleeps = false;        // until it is the last one alive
};

const DungeonKind& DungeonKindOf(eBattleType type);
