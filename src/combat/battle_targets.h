#pragma once

#include <vector>

#include "combat/battlefield.h"

class Fighter;
class Object;

// Answers the fighters' questions about the field. `bfriendly` is the side of who asks: its targets are on
// the other one. An index is a monster's slot, or 0 for a hero; -1 is none.
class BattleTargets {
public:
    explicit BattleTargets(const Battlefield& field) : field_(field) {}

    int GetTargetIndex(bool bfriendly, const Vec3* from = nullptr) const;  // the nearest, seen from the hero
    int GetTargetIndexFar(bool bfriendly, const Vec3* from = nullptr) const;  // the farthest
    int GetTargetIndexExcept(bool bfriendly, int icurtarget) const {
        return GetTargetIndexExceptObj(GetPlayerPos(), bfriendly, icurtarget);
    }
    int GetTargetIndexExceptObj(Vec3 objPos, bool bfriendly, int icurtarget) const;
    int GetTargetPosInBounds(bool bfriendly, const Bounds& bounds) const;  // the nearest to the hero inside

    // So many targets, the first one given; places that stay empty hold -1. Those of monsters lie farther
    // from the hero one by one, as found in a single pass.
    std::vector<int> GetEnemyIndexes(int icount, int ibasetarget) const;
    std::vector<int> GetFriendlyIndexes(int icount, int ibasetarget) const;
    std::vector<Vec3> GetEnemyPoses(const std::vector<int>& indexes) const;

    Fighter* GetTarget(bool bfriend, int index) const;    // null where there is none
    Object* GetTrfTarget(bool bfriend, int index) const;  // else the hero's
    Vec3 GetTargetPos(bool bfriend, int index) const;     // else the world's origin
    Vec3 GetPlayerPos() const { return field_.positions[Battlefield::Hero]; }
    Vec3 GetEnemyPlayerPos() const { return field_.positions[Battlefield::EnemyHero]; }

    static float CalcDistance(Vec3 a, Vec3 b) { return (a - b).XY().Length(); }
    // How far a picture that points upward turns to point at the target: above 0, up to 360 degrees.
    static float GetEulerZ(Vec3 v3basepos, Vec3 v3targetpos);

private:
    static constexpr float Beyond = 99999;  // nobody so far away is the nearest

    // The place of the one opponent, or -1 where the opponents are the monsters.
    int Single(bool bfriendly) const;
    template <class Wanted>
    int Nearest(Vec3 from, const Wanted& wanted) const;

    const Battlefield& field_;
};
