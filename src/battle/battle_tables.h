#pragma once

#include <array>

#include "data/records/battle_type.h"
#include "engine/geometry.h"

// Fixed places and rules of the battles.
namespace Battle {

constexpr Vec2 V3_CharOrigin{0, -2};  // the hero's home

// Whoever stands lower stands in front.
constexpr Vec3 Standing(Vec2 at) {
    return {at, at.y * 0.1f};
}

// The pictures and the areas where fighters may walk are given at the scale of the drawings.
constexpr float FieldScale = 2.5f;

// One kind of battle, as far as numbers tell it; the rest is its BattleMode.
struct Kind {
    eBattleType type;
    Vec2 size{19, 13}, centre{0, -1};  // of that area
    bool pushes = true, stuns = true;  // whether they reach the enemy side
};
using enum eBattleType;
constexpr Kind Kinds[] = {
    {Stage},
    {EnhanceStoneDungeon, {122.88f, 6.6f}, {40, -0.5f}},
    {RobotDungeon, {19, 13}, {0, -1}, false, true},
    {Pvp, {10, 5}, {0, -1}},
    {Sos, {8.5f, 4.5f}, {-2, -2.5f}, false, false},
    {Arcade, {10, 1.05f}, {0, 0.25f}, false, true},
    {Tower, {19, 13.5f}, {0, -2}},
};
constexpr const Kind& KindOf(eBattleType type) {
    for (const Kind& kind : Kinds)
        if (kind.type == type) return kind;
    return Kinds[0];
}

}  // namespace Battle
