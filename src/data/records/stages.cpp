#include "data/records/stages.h"

#include "engine/base/random.h"

// The store finds the row of a stage by its index, so these ids don't matter.
std::vector<dArea> dArea::BuiltIn() {
    static const std::pair<std::vector<int>, std::vector<int>> monsters[] = {
        {{1, 3}, {5, 7}}, {{2, 4}, {6, 8}}, {{2, 3}, {5, 8}}, {{1, 4}, {6, 7}}, {{1, 2}, {7, 8}}};
    std::vector<dArea> rows;
    for (int k = 0; k < 30; k++) {
        auto& [normal, elite] = monsters[k % 5];
        rows.push_back({.id = k + 1,
                        .bgId = k % 2 + 1,
                        .monsterNormal = normal,
                        .monsterEpic = elite,
                        .monsterBoss = {9},
                        .hp = k * 50,
                        .atk = k * 50,
                        .gold = (k + 1) * 5,
                        .exp = k * 10,
                        .wave = GameRandom().IntInclusive(3, 5)});
    }
    return rows;
}

// A speed of 100000 is one unit a second, so these monsters practically stand still.
std::vector<dMonster> dMonster::BuiltIn() {
    return {
        {.id = 1, .path = "starfish", .movSpeed = 2},   {.id = 2, .path = "starfish2", .movSpeed = 2},
        {.id = 3, .path = "hermitcrab", .movSpeed = 4}, {.id = 4, .path = "hermitcrab2", .movSpeed = 4},
        {.id = 5, .path = "sunfish", .movSpeed = 6},    {.id = 6, .path = "sunfish2", .movSpeed = 6},
        {.id = 7, .path = "coralking", .movSpeed = 3},  {.id = 8, .path = "coralking2", .movSpeed = 3},
        {.id = 9, .path = "shark", .movSpeed = 7},
    };
}

// The 0 is the intensity of the light, so these backgrounds are black.
std::vector<dBg> dBg::BuiltInBg() {
    return {
        {1, "bg_1area", {107, 141, 173, 255}, 0, {116, 156, 159, 255}, eBgEffect::BubbleWhite},
        {2, "bg_2area", {106, 99, 144, 255}, 0, {118, 203, 214, 255}, eBgEffect::BubbleBlue},
    };
}

std::vector<dBgm> dBgm::BuiltInBgm() {
    return {{1, "intro"},  {2, "stage"},    {3, "gold"},  {4, "reinstone"}, {5, "pet"},    {6, "awakenstone"},
            {7, "awaken"}, {8, "guardian"}, {9, "relic"}, {10, "pvp"},      {11, "arcade"}};
}
