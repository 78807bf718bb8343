#pragma once

#include "battle/spawn/dungeons.h"
#include "battle/spawn/spawn_order.h"

struct dDungeonInfo;

// The waves of one level of a dungeon.
class DungeonWaves {
public:
    DungeonWaves(const DungeonKind& kind, const dDungeonInfo& info, int level);

    // Returns an order for each kind of monster in this level, without a position.
    SpawnOrders MonsterKinds() const;
    SpawnOrders Orders(int wave, Vec2 hero, Random& random) const;
    BigInt RequiredPower() const;  // Assumes a hero with few skills and bonuses. Players see SuggestedPower.

private:
    Troop TroopOf(int wave) const;
    SpawnOrder MakeOrder(Role role, int wave) const;

    const DungeonKind& kind_;
    const dDungeonInfo& info_;
    int level_;
};

BigInt SuggestedPower(eBattleType dungeon, int level);  // Returns 0 if the level doesn't exist.
