/*
 * Combines a fighter's base stats with its passive skills and buffs into the stats it fights with.
 * Build computes everything anew from its arguments, so repeated calls don't pile up bonuses.
 * Health, attack and range are multiplied by one passive slot after the other, while the remaining
 * bonuses are summed over slots and buffs.
 */
#include "combat/fighters/fighter_stats.h"

#include <algorithm>

#include "combat/hit.h"
#include "combat/passives/passive_slots.h"

namespace {

using enum eEffectType;

constexpr int BasicAttackTargets = 3;

BigInt Scale(const BigInt& value, int64_t rate) {
    return rate == FullRate ? value : Damage::Scaled(value, rate);
}

// The bonuses of a fighter's passive skills and buffs.
struct Bonuses {
    int64_t InSlot(size_t slot, eEffectType type) const {
        // Fighters without passive skills pass null and get their bonuses from buffs alone.
        return passives ? passives->SlotBonus(slot, type) : 0;
    }
    int operator()(eEffectType type) const {
        return int(passives ? passives->TotalBonus(type) : 0) + buffs[type];
    }

    // Applies one passive skill after the other, each to the result of the one before.
    BigInt WithPassives(BigInt value, eEffectType type) const {
        // Two slots with 100'000 each turn 1'000 into 1'100 and then 1'210, not 1'200. Buffs of
        // this type don't count here.
        for (size_t slot = 0; slot < PassiveSlots::Count; ++slot)
            value = Scale(value, FullRate + InSlot(slot, type));
        return value;
    }

    const Buffs& buffs;
    const PassiveSlots* passives;
};

SummonBonus SummonBonusOf(const BaseStats& baseStats, const Bonuses& bonuses) {
    // Damage starts from a base rate, whereas the others are bare bonuses. The last one becomes
    // whole percent: 250'000 gives 25, and fractions are dropped.
    return {.attack = bonuses(SummonAtk),
            .damage = int(baseStats.summonDamage) + bonuses(SummonDmg),
            .criticalRate = bonuses(SummonCrtRate),
            .criticalDamage = bonuses(SummonCrtDam),
            .pierce = bonuses(SummonPierce),
            .haste = bonuses(SummonCoolDec),
            .moveSpeed = bonuses(SummonMov),
            .range = bonuses(summonRange),
            .durationRate = bonuses(SummonTime),
            .extraFighters = bonuses(summonAdd),
            .extraHits = bonuses(SummonAddSkill),
            .extraHitPercent = bonuses(summonAddSkillRate) / 10'000};
}

}  // namespace

FighterStats FighterStats::Build(const BaseStats& baseStats, const Buffs& buffs, AttackBonus attackBonus,
                                 const PassiveSlots* passives) {
    const Bonuses bonuses{buffs, passives};
    FighterStats stats;
    // Strongly negative bonuses still leave one point of health.
    stats.health = std::max(bonuses.WithPassives(baseStats.health, HpBase), BigInt(1));
    stats.defense = baseStats.defense + bonuses(DefBase);
    // The buff multiplies what the passives have made of the attack. At -1'200'000 the rate stops
    // at 0 instead of turning the attack negative.
    const BigInt attack =
        Scale(bonuses.WithPassives(baseStats.attack, AtkBase), std::max(FullRate + buffs[AtkBuff], 0));
    // The three kinds share one attack and differ in their bonus: 1'000 with a bonus of 200'000
    // and a finalDamage of 1'500'000 becomes 1'200, then 1'800.
    stats.basicAttack = Scale(Scale(attack, FullRate + attackBonus.basicAttack), baseStats.finalDamage);
    stats.skillAttack = Scale(Scale(attack, FullRate + attackBonus.skill), baseStats.finalDamage);
    stats.summonAttack = Scale(Scale(attack, FullRate + attackBonus.summon), baseStats.finalDamage);

    // With a negative rate, a hit would heal.
    stats.damageTakenRate = std::max(FullRate - baseStats.damageReduction - bonuses(DmgDec), 0);
    stats.pierce = baseStats.pierce + bonuses(Pierce);
    stats.criticalRate = baseStats.criticalRate + bonuses(CrtRate);
    stats.criticalDamage = baseStats.criticalDamage + float(bonuses(CrtDam));
    stats.moveSpeed = std::max(baseStats.moveSpeed + float(bonuses(Mov)), 0.f);
    stats.attackSpeed = baseStats.attackSpeed + float(bonuses(Spd));
    stats.range = baseStats.range * (1 + float(buffs[AtkRange]) / FullRate);
    // Goes slot by slot, because the summed bonus would add the passives up: 5 units with a buff
    // of 200'000 are 6, and a passive of 100'000 makes them 6.6.
    for (size_t slot = 0; slot < PassiveSlots::Count; ++slot)
        stats.range *= 1 + float(bonuses.InSlot(slot, AtkRange)) / FullRate;
    // The base is in millionths of a unit, so 8'000'000 is 8 units, and a sightRate of 500'000
    // makes it 12.
    stats.sight = baseStats.sight / FullRate * (1 + float(buffs.sightRate) / FullRate);

    stats.basicAttackDamageRate = FullRate + baseStats.basicAttackBonus + bonuses(NormalAtk);
    stats.basicAttackCriticalDamage = float(bonuses(NormalCrtDmg));
    stats.basicAttackTargets = BasicAttackTargets + bonuses(NormalAtkTarget);
    stats.extraAttacks = bonuses(NormalAtkAdd);
    stats.extraAttackDamage = bonuses(NormalAtkAddDmg);
    stats.skillDamage = bonuses(SkillDamage);
    stats.skillsAlwaysCritical = bonuses(SkillCrt) > 0;
    // Works the other way round from its neighbours: a positive bonus lifts the limit.
    stats.attackSpeedLimited = bonuses(AtkLimit) <= 0;
    stats.immortal = bonuses(Immortal) > 0;
    stats.summonBonus = SummonBonusOf(baseStats, bonuses);
    return stats;
}
