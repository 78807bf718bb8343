#pragma once

#include "combat/battlefield.h"

class CreatureBase;

// Answers the fighters' questions about the field. `bfriendly` is the side of who asks: its targets are on
// the other one. An index is a monster's slot, or 0 for a hero; -1 is none.
class BattleTargets {
public:
    explicit BattleTargets(const Battlefield& field) : field_(field) {}

    int GetTargetIndex(bool bfriendly, const Vec3* from = nullptr) const;  // the nearest, seen from the hero
    int GetTargetIndexFar(bool bfriendly, const Vec3* from = nullptr) const;  // the farthest
    int GetTargetIndexExceptObj(Vec3 objPos, bool bfriendly, int icurtarget) const;
    int GetTargetPosInBounds(bool bfriendly, const Bounds& bounds) const;  // the nearest to the hero inside

    CreatureBase* GetTarget(bool bfriend, int index) const;  // null where there is none
    Vec3 GetTargetPos(bool bfriend, int index) const;        // else the world's origin
    Vec3 GetPlayerPos() const { return field_.positions[Battlefield::Hero]; }
    Vec3 GetEnemyPlayerPos() const { return field_.positions[Battlefield::EnemyHero]; }

    static float SCalcDistance(Vec3 a, Vec3 b) { return (a - b).XY().Length(); }

private:
    static constexpr float Beyond = 99999;  // nobody so far away is the nearest

    // The place of the one opponent, or -1 where the opponents are the monsters.
    int Single(bool bfriendly) const;
    template <class Wanted>
    int Nearest(Vec3 from, const Wanted& wanted) const;

    const Battlefield& field_;
};
