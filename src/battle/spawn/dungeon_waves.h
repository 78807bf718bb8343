#pragma once

#include "battle/spawn/dungeons.h"
#include "battle/spawn/spawn_order.h"

struct dDungeonInfo;

// The waves of one level of a dungeon.
class DungeonWaves {
public:
    DungeonWaves(const DungeonKind& kind, const dDungeonInfo& info, int level);

    SpawnOrders Kinds() const;  // an order for each figure that comes in this level, without its place
    SpawnOrders Orders(int wave, Vec2 hero, Random& dice) const;
    bool EndsWithBoss() const;
    BigInt PowerNeeded() const;  // by a hero with few skills and bonuses

private:
    Troop TroopOf(int wave) const;
    SpawnOrder Order(Role role, int wave) const;

    const DungeonKind& kind_;
    const dDungeonInfo& info_;
    int level_;
};

BigInt SuggestedPower(eBattleType dungeon, int level);  // 0 where there is no such level
// For the hero as he is now: he is much too weak, or has just lost this level and hasn't grown since.
bool IsFarTooHard(eBattleType dungeon, int level);
