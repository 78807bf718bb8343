#pragma once

#include <array>

#include "data/records/battle_type.h"
#include "data/records/stages.h"
#include "engine/base/geometry.h"

// Fixed places and rules of the battles.
namespace Battle {

// Whoever stands lower stands in front.
constexpr Vec3 Standing(Vec2 at) {
    return {at, at.y * 0.1f};
}

// Where the heroes and single opponents stand.
constexpr Vec2 V3_CharOrigin{0, -2};  // the hero's home
constexpr Vec2 V3_CharPvp{-10, 0}, V3_CharEnemyPvp{10, 0};
constexpr int F_CharRangePvp =
    3'600'000;  // how far they see each other, in place of dConst::playerRecogRange
constexpr Vec2 V3_CharSos{-12, -6}, V3_EnemySos{7, -6};
constexpr Vec2 V3_CharArcade{-10, -0.5f}, V3_EnemyArcade{0, 2.1f};
constexpr Vec2 V3_CharHordeNight{0, 0};

// Where monsters come in: across the field, around a place, around the hero, and on a floor of the tower.
constexpr Vec2 V3_SummonMin{-20, 6}, V3_SummonMax{20, 8};
constexpr Vec2 V3_DgSummonMin{-20, 5}, V3_DgSummonMax{20, 13};
constexpr std::array<Vec2, 10> V3_AddSummons{
    {{-4.5f, 0}, {-1.5f, 0}, {1.5f, 0}, {4.5f, 0}, {-3, 3}, {0, 3}, {3, 3}, {-3, -3}, {0, -3}, {3, -3}}};
constexpr std::array<Vec2, 9> V3_HordNightMap1{
    {{0, 12}, {8, 8}, {12, 2}, {8, -4}, {2, -12}, {-2, -12}, {-8, -8}, {-12, 2}, {-8, 8}}};
constexpr std::array<Vec2, 10> V3_HordNightMap2{
    {{22, 4}, {21, 2}, {22, 0}, {21, -2}, {22, -4}, {-22, 4}, {-21, 2}, {-22, 0}, {-21, -2}, {-22, -4}}};
constexpr std::array<Vec2, 2> V3_HordNightMap3{{{-2, 16}, {-2, -16}}};
constexpr std::array<Vec2, 25> V3Spot25 = [] {  // row by row from the upper left corner
    std::array<Vec2, 25> spots;
    for (size_t i = 0; i < spots.size(); ++i) spots[i] = {-15 + 7.5f * float(i % 5), 10 - 7 * float(i / 5)};
    return spots;
}();

// The pictures and the areas where fighters may walk are given at the scale of the drawings.
constexpr float FieldScale = 2.5f;

// One kind of battle, as far as numbers tell it; the rest is its BattleMode.
struct Kind {
    eBattleType type;
    Vec2 size{19, 13}, centre{0, -1};  // of that area
    bool pushes = true, stuns = true;  // whether they reach the enemy side
    int map = 0;                       // of the night survival; 0: any
    BGM music = BGM::stage;
    const char* title = nullptr;                      // of a dungeon, with its level
    Vec2 heroMin = V3_CharOrigin, heroMax = heroMin;  // the hero comes in somewhere between
    int halfWidth = 25;                               // of what the camera may see
};
using enum eBattleType;
constexpr Kind Vault(eBattleType type, BGM music, const char* title) {  // the hero drops in anywhere above
    return {
        .type = type, .music = music, .title = title, .heroMin = V3_DgSummonMin, .heroMax = V3_DgSummonMax};
}
constexpr Kind Kinds[] = {
    {Stage},
    Vault(GoldDungeon, BGM::goldDg, "gold_dungeon_leftup"),
    {.type = EnhanceStoneDungeon,
     .size = {122.88f, 6.6f},
     .centre = {40, -0.5f},
     .music = BGM::enhanceDg,
     .title = "enhance_dungeon_leftup",
     .heroMin = {-20, 2},
     .halfWidth = 1000},
    Vault(PetDungeon, BGM::petDg, "pet_dungeon_leftup"),
    Vault(AwakenStoneDungeon, BGM::awakenStoneDg, "awaken_stone_dungeon_leftup"),
    Vault(AwakenDungeon, BGM::awakenDg, "awaken_dungeon_leftup"),
    {.type = RobotDungeon,
     .pushes = false,
     .music = BGM::robot,
     .title = "guardian_dungeon_leftup",
     .heroMin = {-20, -6}},
    {.type = RelicDungeon, .music = BGM::relic, .title = "relic_dungeon_leftup", .heroMin = {20, 0}},
    {.type = Pvp, .size = {10, 5}, .music = BGM::pvp},
    {.type = Sos, .size = {8.5f, 4.5f}, .centre = {-2, -2.5f}, .pushes = false, .stuns = false},
    {.type = Arcade, .size = {10, 1.05f}, .centre = {0, 0.25f}, .pushes = false, .music = BGM::arcade},
    {.type = HordeNight, .map = 1},
    {.type = HordeNight, .size = {20.48f, 6.6f}, .centre = {0, -0.5f}, .map = 2},
    {.type = HordeNight, .size = {6, 14}},
    {.type = Tower, .size = {19, 13.5f}, .centre = {0, -2}},
};
constexpr const Kind& KindOf(eBattleType type, int map = 0) {
    for (const Kind& kind : Kinds)
        if (kind.type == type && (kind.map == 0 || kind.map == map)) return kind;
    return Kinds[0];
}

}  // namespace Battle
