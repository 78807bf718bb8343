#pragma once

#include <functional>
#include <utility>

#include "combat/battlefield.h"
#include "combat/hit.h"
#include "data/records/combat_data.h"
#include "data/records/effects.h"

struct Combat;
class Fighter;
class Hero;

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
// monsters that were struck with it last; -1 is none. What ends in All is the same for a whole side.
class CombatDispatch {
public:
    explicit CombatDispatch(Combat& combat) : combat_(combat) {}

    // True when somebody was struck.
    bool DamageToFriendly(const Reach& reach, Hit hit, int idamcnt = -1);
    bool DamageToFreiendlyDt(const Reach& reach, Hit hit, int idamcnt = -1) {
        return DamageToFriendly(reach, std::move(hit), idamcnt);
    }
    bool DamageToFreiendlyOnce(const Reach& reach, Hit hit, int idamcnt = -1);  // ends the enemy hero's rush
    bool DamageToEnemy(const Reach& reach, const Hit& hit, HitShake shake = {}, int idamcnt = -1,
                       const std::function<void()>& hitEffect = {});
    bool DamageToEnemyDt(const Reach& reach, const Hit& hit, HitShake shake = {}, int idamcnt = -1,
                         const std::function<void()>& hitEffect = {}) {
        return DamageToEnemy(reach, hit, shake, idamcnt, hitEffect);
    }
    bool DamageToEnemyOnce(const Reach& reach, const Hit& hit, HitShake shake = {}, int idamcnt = -1,
                           const std::function<void()>& hitEffect = {});           // ends the hero's rush
    bool DamageToEnemyTarget(const Bounds& bounds, Hit hit, HitShake shake = {});  // the first one inside
    void DamageToEnemyAll(const Hit& hit) { DamageToEnemy(Reach::All(), hit); }
    // A normal attack: up to `icount` monsters in the box, else the one that was aimed at.
    void DamageToEnemyTargets(const Bounds& bounds, int baseTarget, int icount, Hit hit, HitShake shake);
    void DamagePerToFriendly(int iper);

    void IncHitDmgToFriendly(const Reach& reach, float ftime, float fvalue, int idamcnt = -1);
    void IncHitDmgToEnemy(const Reach& reach, float ftime, float fvalue, int idamcnt = -1);
    void IncHitDmgToEnemyAll(float ftime, float fvalue) { IncHitDmgToEnemy(Reach::All(), ftime, fvalue); }
    void DecMovToFriendly(const Reach& reach, float ftime, float fvalue, int idamcnt = -1);
    void DecMovToFriendlyAll(float ftime, float fvalue) { DecMovToFriendly(Reach::All(), ftime, fvalue); }
    void DecMovToEnemy(const Reach& reach, float ftime, float fvalue, int idamcnt = -1);
    void DecMovToEnemyAll(float ftime, float fvalue) { DecMovToEnemy(Reach::All(), ftime, fvalue); }
    void DamageSecToFriendly(const Reach& reach, float ftime, Hit hit, float foffset, int idamcnt = -1);
    void DamageSecToFriendlyAll(float ftime, const Hit& hit, float foffset) {
        DamageSecToFriendly(Reach::All(), ftime, hit, foffset);
    }
    void DamageSecToEnemy(const Reach& reach, float ftime, const Hit& hit, float foffset, int idamcnt = -1);
    void DamageSecToEnemyAll(float ftime, const Hit& hit, float foffset) {
        DamageSecToEnemy(Reach::All(), ftime, hit, foffset);
    }
    void StunToFriendly(const Reach& reach, float ftime);
    void StunToFriendlyAll(float ftime) { StunToFriendly(Reach::All(), ftime); }
    void StunToEnemy(const Reach& reach, float ftime);
    void StunToEnemyAll(float ftime) { StunToEnemy(Reach::All(), ftime); }
    void PushToFriendly(const Reach& reach, float fvalue, int idamcnt = -1);
    void PushToFriendlyAll(float fvalue) { PushToFriendly(Reach::All(), fvalue); }
    void PushToEnemy(const Reach& reach, float fvalue, int idamcnt = -1);
    void PushToEnemyAll(float fvalue) { PushToEnemy(Reach::All(), fvalue); }
    void PullToFriendly(const Bounds& bounds, const BigInt& bivalue, Vec3 to);
    void PullToEnemy(const Bounds& bounds, const BigInt& bivalue, Vec3 to);

    void HealToFriendlyPer(int irate, bool bsystem = false);
    void HealToFriendlyPer(const Bounds& bounds, int irate);
    void HealToFriendly(const BigInt& binum);
    void HealToEnemyPer(const Reach& reach, int irate);
    void HealToEnemyAllPer(int irate) { HealToEnemyPer(Reach::All(), irate); }
    void HealToEnemy(int index, const BigInt& binum);
    void ShieldToFriendly(float ftime, int ivalue);
    void CureToChar(bool bfriendly);

    // For monsters on the field; the next one in the slot comes without.
    void BuffToEnemy(const Reach& reach, eEffectType efc, int ivalue);
    void BuffToEnemyAll(eEffectType efc, int ivalue) { BuffToEnemy(Reach::All(), efc, ivalue); }
    void ResetBuffToEnemyAll();
    void SetBuff(bool bfriendly, eBuff type, int ivalue, float ftime, bool bison);  // of a skill

    Hero& HeroOf(bool bfriendly) const;  // or the opponent in a duel
    void RushToEnemy(float fdt, bool bfriendly);
    void DelayChar(bool bdelay, bool bfriendly);

private:
    enum Condition { MustFight, Anyhow };  // of heroes; monsters must always be able to fight

    // Does something to each that is reached, `most` at most, and answers how many they were.
    template <class Act>
    int ForHero(int place, const Reach& reach, Condition condition, int idamcnt, const Act& act);
    template <class Act>
    int ForEnemies(const Reach& reach, Condition condition, int idamcnt, const Act& act,
                   int most = Battlefield::Monsters);
    Fighter& At(int place) const;

    Combat& combat_;
};
