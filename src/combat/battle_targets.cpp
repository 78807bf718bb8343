/*
 * Chooses whom a fighter attacks, and turns that choice into a fighter, an object or a position.
 * Single first tells whether the opponents are one hero or the monsters, and only monsters are
 * searched slot by slot. An index has a meaning only together with the side that asked: 0 is
 * either the hero on the other side or the monster in slot 0. Nothing is remembered between calls,
 * so an index can be out of date once the field changes. Distances are measured on the ground,
 * without z.
 */
#include "combat/battle_targets.h"

#include <numbers>

#include "combat/fighter.h"

int BattleTargets::Single(bool bfriendly) const {
    if (!bfriendly) return Battlefield::Hero;
    return field_.Duel() ? Battlefield::EnemyHero : -1;
}

// Of monsters at the same distance the one in the lower slot.
template <class Wanted>
int BattleTargets::Nearest(Vec3 from, const Wanted& wanted) const {
    int nearest = -1;
    // The limit is squared because squared distances are compared, which spares a root for each
    // monster.
    float best = Beyond * Beyond;
    for (int i = field_.able.Next(0, Battlefield::Monsters); i >= 0;
         i = field_.able.Next(i + 1, Battlefield::Monsters)) {
        if (!wanted(i)) continue;
        const float distance = (field_.positions[size_t(i)] - from).XY().Squared();
        if (distance >= best) continue;
        best = distance;
        nearest = i;
    }
    return nearest;
}

int BattleTargets::GetTargetIndex(bool bfriendly, const Vec3* from) const {
    if (const int single = Single(bfriendly); single >= 0) return field_.CanFight(single) ? 0 : -1;
    // Monsters that are asleep are passed over.
    return Nearest(from ? *from : GetPlayerPos(), [&](int i) { return field_.awake.Has(i); });
}

int BattleTargets::GetTargetIndexFar(bool bfriendly, const Vec3* from) const {
    if (const int single = Single(bfriendly); single >= 0) return field_.CanFight(single) ? 0 : -1;
    const Vec3 origin = from ? *from : GetPlayerPos();
    int farthest = -1;
    float best = 0;
    for (int i = field_.able.Next(0, Battlefield::Monsters); i >= 0;
         i = field_.able.Next(i + 1, Battlefield::Monsters)) {
        const float distance = (field_.positions[size_t(i)] - origin).XY().Squared();
        // `best` starts at 0, so a monster exactly at the origin is never chosen. Of equally far
        // ones the lower slot wins.
        if (!field_.awake.Has(i) || distance <= best) continue;
        best = distance;
        farthest = i;
    }
    return farthest;
}

int BattleTargets::GetTargetIndexExceptObj(Vec3 objPos, bool bfriendly, int icurtarget) const {
    // The only opponent has index 0, so excluding 0 leaves nobody.
    if (const int single = Single(bfriendly); single >= 0)
        return icurtarget != 0 && field_.CanFight(single) ? 0 : -1;
    // Unlike in GetTargetIndex, sleeping monsters count here.
    return Nearest(objPos, [&](int i) { return i != icurtarget; });
}

int BattleTargets::GetTargetPosInBounds(bool bfriendly, const Bounds& bounds) const {
    const auto inside = [&](int i) { return bounds.Contains(field_.positions[size_t(i)]); };
    if (field_.Duel()) {
        const int single = Single(bfriendly);
        return field_.CanFight(single) && inside(single) ? 0 : -1;
    }
    return Nearest(GetPlayerPos(), inside);
}

std::vector<int> BattleTargets::GetEnemyIndexes(int icount, int ibasetarget) const {
    // `icount` must be at least 1, since the first place is always written.
    std::vector<int> indexes(size_t(icount), -1);
    indexes[0] = ibasetarget;
    if (field_.Duel()) {
        if (field_.CanFight(Battlefield::EnemyHero)) indexes[0] = 0;
        return indexes;
    }
    const Vec3 hero = GetPlayerPos();
    std::vector<float> distances(indexes.size(), Beyond);
    distances[0] = CalcDistance(hero, GetTargetPos(true, ibasetarget));
    for (int i = field_.able.Next(0, Battlefield::Monsters); i >= 0;
         i = field_.able.Next(i + 1, Battlefield::Monsters)) {
        const float distance = CalcDistance(hero, field_.positions[size_t(i)]);
        // A nearer monster replaces the one in its place, which isn't moved on. With the first
        // target at distance 2 and monsters at 5 and then 3, the 3 replaces the 5, and the next
        // place stays -1. The first target isn't found again, because its distance equals
        // distances[0].
        for (size_t k = 1; k < indexes.size(); ++k) {
            if (distance <= distances[k - 1] || distance >= distances[k]) continue;
            indexes[k] = i;
            distances[k] = distance;
        }
    }
    return indexes;
}

std::vector<int> BattleTargets::GetFriendlyIndexes(int icount, int ibasetarget) const {
    std::vector<int> indexes(size_t(icount), -1);
    indexes[0] = field_.CanFight(Battlefield::Hero) ? 0 : ibasetarget;
    return indexes;
}

std::vector<Vec3> BattleTargets::GetEnemyPoses(const std::vector<int>& indexes) const {
    std::vector<Vec3> poses(indexes.size());
    // In a duel GetTargetPos ignores the index, so without this limit the empty places would get
    // the opponent's position too.
    for (size_t i = 0; i < (field_.Duel() ? 1 : poses.size()); ++i) poses[i] = GetTargetPos(true, indexes[i]);
    return poses;
}

Fighter* BattleTargets::GetTarget(bool bfriend, int index) const {
    if (const int single = Single(bfriend); single >= 0)
        index = single;
    else if (!Battlefield::IsMonster(index))
        return nullptr;
    return field_.fighters[size_t(index)];
}

Object* BattleTargets::GetTrfTarget(bool bfriend, int index) const {
    const Fighter* target = GetTarget(bfriend, index);
    return (target ? target : field_.fighters[Battlefield::Hero])->object;
}

Vec3 BattleTargets::GetTargetPos(bool bfriend, int index) const {
    if (const int single = Single(bfriend); single >= 0)
        index = single;
    else if (!Battlefield::IsMonster(index))
        return {};
    return field_.positions[size_t(index)];
}

float BattleTargets::GetEulerZ(Vec3 v3basepos, Vec3 v3targetpos) {
    const Vec2 way = (v3targetpos - v3basepos).XY();
    const float left = std::atan2(-way.x, way.y) * 180 / std::numbers::pi_v<float>;
    // A target to the left gives 90. One to the right gives -90, which becomes 270, and one
    // straight above gives 0, which becomes 360.
    return left > 0 ? left : left + 360;
}
