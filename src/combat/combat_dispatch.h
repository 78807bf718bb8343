#pragma once

#include <array>
#include <functional>

#include "combat/battlefield.h"
#include "combat/hit.h"
#include "data/records/combat_data.h"
#include "data/records/effects.h"

struct Combat;
class CreatureBase;
class QZCharacter;

// Whom an operation reaches on its side: everybody, one monster's slot, or who stands in a box; there the
// middle may stay free.
class Reach {
public:
    static Reach All() { return {}; }
    Reach(int index) : kind_(Slot), index_(index) {}
    Reach(const Bounds& bounds, float fdistance = 0) : kind_(Box), bounds_(bounds), free_(fdistance) {}
    bool Contains(Vec3 position) const;

private:
    friend class CombatDispatch;
    Reach() = default;
    enum { Everybody, Slot, Box } kind_ = Everybody;
    int index_ = -1;
    Bounds bounds_;
    float free_ = 0;
};

// How a hit on monsters shakes the camera.
struct HitShake {
    float strength = 0;
    int vibrato = 0;
};

// Takes hits, heals, buffs and crowd control from one fighter to others. The friendly side is the hero alone;
// the enemy side is the enemy hero in a duel, else the monsters. What names a count (`idamcnt`) passes over
// monsters that were struck with it last; -1 is none.
class CombatDispatch {
public:
    explicit CombatDispatch(Combat& combat) : combat_(combat) {}

    // True when somebody was struck.
    bool DamageToFriendly(const Reach& reach, Hit hit, int idamcnt = -1);
    bool DamageToFreiendlyOnce(const Reach& reach, Hit hit, int idamcnt = -1);  // ends the enemy hero's rush
    bool DamageToEnemy(const Reach& reach, const Hit& hit, HitShake shake = {}, int idamcnt = -1,
                       const std::function<void()>& hitEffect = {});
    bool DamageToEnemyOnce(const Reach& reach, const Hit& hit, HitShake shake = {}, int idamcnt = -1,
                           const std::function<void()>& hitEffect = {});  // ends the hero's rush
    // A normal attack: up to `icount` monsters in the box, else the one that was aimed at.
    void DamageToEnemyTargets(const Bounds& bounds, int baseTarget, int icount, Hit hit, HitShake shake);
    void DamagePerToFriendly(int iper);

    void IncHitDmgToFriendly(const Reach& reach, float ftime, float fvalue, int idamcnt = -1);
    void IncHitDmgToEnemy(const Reach& reach, float ftime, float fvalue, int idamcnt = -1);
    void DecMovToFriendly(const Reach& reach, float ftime, float fvalue, int idamcnt = -1);
    void DecMovToEnemy(const Reach& reach, float ftime, float fvalue, int idamcnt = -1);
    void DamageSecToFriendly(const Reach& reach, float ftime, Hit hit, float foffset, int idamcnt = -1);
    void DamageSecToEnemy(const Reach& reach, float ftime, const Hit& hit, float foffset, int idamcnt = -1);
    void StunToFriendly(const Reach& reach, float ftime);
    void StunToEnemy(const Reach& reach, float ftime);
    void PushToFriendly(const Reach& reach, float fvalue, int idamcnt = -1);
    void PushToEnemy(const Reach& reach, float fvalue, int idamcnt = -1);
    void PullToFriendly(const Bounds& bounds, const BigInt& bivalue, Vec3 to);
    void PullToEnemy(const Bounds& bounds, const BigInt& bivalue, Vec3 to);

    void HealToFriendlyPer(int irate, bool bsystem = false);
    void HealToFriendlyPer(const Bounds& bounds, int irate);
    void HealToFriendly(const BigInt& binum);
    void HealToEnemyPer(const Reach& reach, int irate);
    void HealToEnemy(int index, const BigInt& binum);
    void ShieldToFriendly(float ftime, int ivalue);
    void CureToChar(bool bfriendly);

    // For monsters on the field; the next one in the slot comes without.
    void BuffToEnemy(const Reach& reach, eEffectType efc, int ivalue);
    void SetBuff(bool bfriendly, eBuff type, int ivalue, float ftime, bool bison);  // of a skill

    void RushToEnemy(float fdt, bool bfriendly);
    void DelayChar(bool bdelay, bool bfriendly);

private:
    enum Condition { MustFight, Anyhow };  // of heroes; monsters must always be able to fight

    // Does something to each that is reached and answers how many they were.
    template <class Act>
    int ForHero(int place, const Reach& reach, Condition condition, int idamcnt, const Act& act);
    template <class Act>
    int ForEnemies(const Reach& reach, Condition condition, int idamcnt, const Act& act);
    CreatureBase& At(int place) const;
    QZCharacter& Hero(bool bfriendly) const;

    Combat& combat_;
};
