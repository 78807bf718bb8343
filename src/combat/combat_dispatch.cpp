/*
 * Applies damage, healing, pushes and other effects to the fighters that a Reach covers. Methods
 * for the friendly side mostly go through ForHero, and those for the enemy side through
 * ForEnemies, which turns to ForHero in a duel. Both filter by reach and by mark, then call the
 * given action on each fighter that is left and return how many there were. The marks keep a
 * strike with the same `idamcnt` from hitting a monster again. Methods that act on a hero
 * directly, through HeroOf or At, skip these filters.
 */
#include "combat/combat_dispatch.h"

#include "combat/battle_host.h"
#include "combat/combat.h"
#include "combat/hero.h"
#include "combat/monster.h"

namespace {

constexpr float BoxShake = 0.2f, SingleShake = 0.1f;  // seconds

}  // namespace

// Only a box is tested here; ForEnemies handles a single slot itself. A positive `free_` cuts a
// hole around the center: with 2, a fighter 1.5 away is spared, and one exactly 2 away is reached.
bool Reach::Contains(Vec3 position) const {
    if (kind_ != Box) return true;
    return bounds_.Contains(position) &&
           (free_ <= 0 || BattleTargets::CalcDistance(position, bounds_.center) >= free_);
}

Fighter& CombatDispatch::At(int place) const {
    return *combat_.field.fighters[size_t(place)];
}

// The cast relies on these two places holding heroes, and both must be filled.
Hero& CombatDispatch::HeroOf(bool bfriendly) const {
    return static_cast<Hero&>(At(bfriendly ? Battlefield::Hero : Battlefield::EnemyHero));
}

template <class Act>
int CombatDispatch::ForHero(int place, const Reach& reach, Condition condition, int idamcnt, const Act& act) {
    // The place may be empty here, so it is checked before At dereferences it. With Anyhow, a hero
    // who can't fight is affected too. The index of a Slot reach plays no part.
    const Battlefield& field = combat_.field;
    if (!field.fighters[size_t(place)] || (condition == MustFight && !field.CanFight(place)) ||
        !reach.Contains(field.positions[size_t(place)]) || field.marks[size_t(place)] == idamcnt)
        return 0;
    act(At(place));
    return 1;
}

template <class Act>
int CombatDispatch::ForEnemies(const Reach& reach, Condition condition, int idamcnt, const Act& act,
                               int most) {
    const Battlefield& field = combat_.field;
    // `most` isn't passed on, as there is only one opponent.
    if (field.Duel()) return ForHero(Battlefield::EnemyHero, reach, condition, idamcnt, act);
    int first = 0, end = Battlefield::Monsters;
    if (reach.kind_ == Reach::Slot) {
        // An index of -1, which stands for no target, ends here without affecting anybody.
        if (!Battlefield::IsMonster(reach.index_)) return 0;
        first = reach.index_;
        end = first + 1;
    }
    int count = 0;
    // The next slot is looked up only after `act` has run, so a monster that dies from it doesn't
    // disturb the loop. `condition` isn't used for monsters: even with Anyhow they must be in
    // `able`.
    for (int i = field.able.Next(first, end); i >= 0 && count < most; i = field.able.Next(i + 1, end)) {
        if (!reach.Contains(field.positions[size_t(i)]) || field.marks[size_t(i)] == idamcnt) continue;
        act(At(i));
        ++count;
    }
    return count;
}

bool CombatDispatch::DamageToFriendly(const Reach& reach, Hit hit, int idamcnt) {
    hit.id = -1;
    return ForHero(Battlefield::Hero, reach, MustFight, idamcnt, [&](Fighter& hero) { hero.GetDamage(hit); });
}

bool CombatDispatch::DamageToFreiendlyOnce(const Reach& reach, Hit hit, int idamcnt) {
    if (!DamageToFriendly(reach, std::move(hit), idamcnt)) return false;
    // In a duel the attacker is the other hero, whose rush ends with the hit. A miss lets it go
    // on.
    if (combat_.field.Duel()) At(Battlefield::EnemyHero).ForceStopRush();
    return true;
}

void CombatDispatch::DamagePerToFriendly(int iper) {
    // Applies in any case, without asking whether the hero can fight.
    At(Battlefield::Hero).GetDamagePure(iper);
}

bool CombatDispatch::DamageToEnemy(const Reach& reach, const Hit& hit, HitShake shake, int idamcnt,
                                   const std::function<void()>& hitEffect) {
    Battlefield& field = combat_.field;
    Hit plain = hit;
    // The id is kept only for monsters hit through a box or a slot.
    if (field.Duel() || reach.kind_ == Reach::Everybody) plain.id = -1;
    // A monster remembers only the last number. After strikes 7 and 8 have both hit it, another
    // hit with 7 counts again. A negative `idamcnt` leaves no mark.
    const int struck = ForEnemies(reach, MustFight, idamcnt, [&](Fighter& enemy) {
        // Marked first: one that dies begins its next life without.
        if (idamcnt >= 0 && !field.Duel()) field.marks[size_t(enemy.Place())] = idamcnt;
        enemy.GetDamage(plain);
        if (hitEffect && !field.Duel()) hitEffect();
    });
    // The camera shakes once a call, however many monsters were struck.
    if (struck > 0 && !field.Duel() && reach.kind_ != Reach::Everybody)
        combat_.host.Shake(reach.kind_ == Reach::Box ? BoxShake : SingleShake, shake.strength, shake.vibrato);
    return struck > 0;
}

bool CombatDispatch::DamageToEnemyOnce(const Reach& reach, const Hit& hit, HitShake shake, int idamcnt,
                                       const std::function<void()>& hitEffect) {
    if (!DamageToEnemy(reach, hit, shake, idamcnt, hitEffect)) return false;
    // The rush of the player's hero ends only if something was struck.
    At(Battlefield::Hero).ForceStopRush();
    return true;
}

bool CombatDispatch::DamageToEnemyTarget(const Bounds& bounds, Hit hit, HitShake shake) {
    hit.id = -1;
    // With a limit of 1, the monster in the lowest slot inside the box is hit, which needn't be
    // the nearest.
    if (!ForEnemies(
            bounds, MustFight, -1, [&](Fighter& enemy) { enemy.GetDamage(hit); }, 1))
        return false;
    if (!combat_.field.Duel()) combat_.host.Shake(BoxShake, shake.strength, shake.vibrato);
    return true;
}

void CombatDispatch::DamageToEnemyTargets(const Bounds& bounds, int baseTarget, int icount, Hit hit,
                                          HitShake shake) {
    hit.id = -1;
    const bool duel = combat_.field.Duel();
    // Shakes before anything is struck, so the camera moves even if the box is empty.
    if (!duel) combat_.host.Shake(BoxShake, shake.strength, shake.vibrato);
    const auto strike = [&](Fighter& enemy) {
        enemy.GetDamage(hit);
        if (!duel) combat_.host.SetNormalDamage(hit.atk);
    };
    // If the box contains no monster, the base target is hit wherever it stands, but its damage
    // isn't passed to SetNormalDamage.
    if (!ForEnemies(bounds, MustFight, -1, strike, icount) && !duel)
        ForEnemies(baseTarget, MustFight, -1, [&](Fighter& enemy) { enemy.GetDamage(hit); });
}

void CombatDispatch::IncHitDmgToFriendly(const Reach& reach, float ftime, float fvalue, int idamcnt) {
    ForHero(Battlefield::Hero, reach, Anyhow, idamcnt,
            [&](Fighter& hero) { hero.SetIncHitDmg(ftime, fvalue); });
}

void CombatDispatch::IncHitDmgToEnemy(const Reach& reach, float ftime, float fvalue, int idamcnt) {
    // Effects that last some time, like this one, leave the marks as they are; only DamageToEnemy
    // sets them here.
    ForEnemies(reach, Anyhow, idamcnt, [&](Fighter& enemy) { enemy.SetIncHitDmg(ftime, fvalue); });
}

void CombatDispatch::DecMovToFriendly(const Reach& reach, float ftime, float fvalue, int idamcnt) {
    ForHero(Battlefield::Hero, reach, Anyhow, idamcnt,
            [&](Fighter& hero) { hero.SetDecMove(ftime, fvalue); });
}

void CombatDispatch::DecMovToEnemy(const Reach& reach, float ftime, float fvalue, int idamcnt) {
    ForEnemies(reach, Anyhow, idamcnt, [&](Fighter& enemy) { enemy.SetDecMove(ftime, fvalue); });
}

void CombatDispatch::DamageSecToFriendly(const Reach& reach, float ftime, Hit hit, float foffset,
                                         int idamcnt) {
    // The hero gets the hit without its id, while DamageSecToEnemy passes the id on.
    hit.id = -1;
    ForHero(Battlefield::Hero, reach, Anyhow, idamcnt,
            [&](Fighter& hero) { hero.SetDamageSec(hit, ftime, foffset); });
}

void CombatDispatch::DamageSecToEnemy(const Reach& reach, float ftime, const Hit& hit, float foffset,
                                      int idamcnt) {
    ForEnemies(reach, Anyhow, idamcnt, [&](Fighter& enemy) { enemy.SetDamageSec(hit, ftime, foffset); });
}

void CombatDispatch::StunToFriendly(const Reach& reach, float ftime) {
    ForHero(Battlefield::Hero, reach, Anyhow, -1, [&](Fighter& hero) { hero.SetStun(ftime); });
}

void CombatDispatch::StunToEnemy(const Reach& reach, float ftime) {
    // The rule protects only the enemy side, including the opponent in a duel. StunToFriendly
    // doesn't ask it.
    if (!combat_.field.letsStun) return;
    ForEnemies(reach, Anyhow, -1, [&](Fighter& enemy) { enemy.SetStun(ftime); });
}

void CombatDispatch::PushToFriendly(const Reach& reach, float fvalue, int idamcnt) {
    ForHero(Battlefield::Hero, reach, Anyhow, idamcnt, [&](Fighter& hero) { hero.PushFrame(fvalue); });
}

void CombatDispatch::PushToEnemy(const Reach& reach, float fvalue, int idamcnt) {
    if (!combat_.field.letsPush) return;
    ForEnemies(reach, Anyhow, idamcnt, [&](Fighter& enemy) { enemy.PushFrame(fvalue); });
}

void CombatDispatch::PullToFriendly(const Bounds& bounds, const BigInt& bivalue, Vec3 to) {
    ForHero(Battlefield::Hero, bounds, Anyhow, -1, [&](Fighter& hero) { hero.SetPull(bivalue, to); });
}

void CombatDispatch::PullToEnemy(const Bounds& bounds, const BigInt& bivalue, Vec3 to) {
    // Pulls obey the same switch as pushes.
    if (!combat_.field.letsPush) return;
    ForEnemies(bounds, Anyhow, -1, [&](Fighter& enemy) { enemy.SetPull(bivalue, to); });
}

void CombatDispatch::HealToFriendlyPer(int irate, bool bsystem) {
    // A hero who can't fight isn't healed. The passive skills that depend on health are told only
    // after a heal took place, so that they see the new health.
    if (ForHero(Battlefield::Hero, Reach::All(), MustFight, -1,
                [&](Fighter& hero) { hero.GetHealPer(irate, bsystem); }))
        HeroOf(true).HpMoreLessPassive();
}

void CombatDispatch::HealToFriendlyPer(const Bounds& bounds, int irate) {
    ForHero(Battlefield::Hero, bounds, MustFight, -1, [&](Fighter& hero) { hero.GetHealPer(irate, false); });
}

void CombatDispatch::HealToFriendly(const BigInt& binum) {
    if (ForHero(Battlefield::Hero, Reach::All(), MustFight, -1, [&](Fighter& hero) { hero.GetHeal(binum); }))
        HeroOf(true).HpMoreLessPassive();
}

void CombatDispatch::HealToEnemyPer(const Reach& reach, int irate) {
    ForEnemies(reach, Anyhow, -1, [&](Fighter& enemy) { enemy.GetHealPer(irate, false); });
}

void CombatDispatch::HealToEnemy(int index, const BigInt& binum) {
    // In a duel the opponent is healed whatever the index is.
    ForEnemies(index, Anyhow, -1, [&](Fighter& enemy) { enemy.GetHeal(binum); });
}

void CombatDispatch::ShieldToFriendly(float ftime, int ivalue) {
    HeroOf(true).setShield(ftime, ivalue);
}

void CombatDispatch::CureToChar(bool bfriendly) {
    HeroOf(bfriendly).ResetDebuff();
}

void CombatDispatch::BuffToEnemy(const Reach& reach, eEffectType efc, int ivalue) {
    Battlefield& field = combat_.field;
    // Goes through `shown` instead of `able`, so monsters that can't fight at the moment get the
    // buff too. Only a Slot reach narrows the choice.
    for (int i = field.shown.Next(0, Battlefield::Monsters); i >= 0;
         i = field.shown.Next(i + 1, Battlefield::Monsters)) {
        if (reach.kind_ == Reach::Slot && reach.index_ != i) continue;
        auto& monster = static_cast<Monster&>(At(i));
        monster.SetBuffStat(efc, ivalue);
        // Must follow SetBuffStat, so that the stat is worked out with the new value.
        monster.RecalcStat(efc);
    }
}

void CombatDispatch::ResetBuffToEnemyAll() {
    // Includes monsters that aren't on the field, so every monster slot must hold a fighter.
    for (int i = 0; i < Battlefield::Monsters; ++i) static_cast<Monster&>(At(i)).ResetBuff();
}

void CombatDispatch::SetBuff(bool bfriendly, eBuff type, int ivalue, float ftime, bool bison) {
    HeroOf(bfriendly).SetBuffStat(type, ivalue, ftime, bison);
}

void CombatDispatch::RushToEnemy(float fdt, bool bfriendly) {
    // Here `bfriendly` names the hero who rushes, not the side that is hit.
    HeroOf(bfriendly).FrontToTarget(fdt);
}

void CombatDispatch::DelayChar(bool bdelay, bool bfriendly) {
    HeroOf(bfriendly).bDelay = bdelay;
}
