/*
 * Computes a fighter's current numbers from its base stats, its buffs, the battle's bonus and its
 * passive skills. Build starts from the base stats each time and changes none of its inputs, so it
 * must be called again when one of them changes. Most stats add up the bonuses through Bonuses,
 * while health, attack and range are multiplied slot by slot.
 */
#include "combat/fighters/stats.h"

#include <algorithm>

#include "combat/hit.h"
#include "combat/passives/passive_slots.h"

namespace {

using enum eEffectType;
using Damage::Rate;

constexpr int BlowTargets = 3;

BigInt Times(const BigInt& value, int64_t rate) {
    // The full rate returns the value as it is, without a calculation.
    return rate == Rate ? value : Damage::Part(value, rate);
}

// The bonuses of a fighter's passive skills and buffs.
struct Bonuses {
    int64_t InSlot(size_t slot, eEffectType type) const { return passives ? passives->Stat(slot, type) : 0; }
    // Passives may be null, and then only the buffs count.
    int operator()(eEffectType type) const { return int(passives ? passives->Sum(type) : 0) + buffs[type]; }

    // Applies one passive skill after the other, each to the result of the one before.
    BigInt Raised(BigInt value, eEffectType type) const {
        // Two slots with 100,000 each turn 1000 into 1100 and then 1210, not 1200. Buffs don't
        // count here.
        for (size_t slot = 0; slot < PassiveSlots::Count; ++slot)
            value = Times(value, Rate + InSlot(slot, type));
        return value;
    }

    const Buffs& buffs;
    const PassiveSlots* passives;
};

SummonBonus ForSummons(const FighterStatus& baseStats, const Bonuses& bonuses) {
    // Fields not named here, such as criticalShare and cures, keep their defaults. The chance of
    // an extra hit turns from millionths into percent: 250,000 becomes 25.
    return {.attack = bonuses(SummonAtk),
            .damage = int(baseStats.summonDamage) + bonuses(SummonDmg),
            .criticalRate = bonuses(SummonCrtRate),
            .criticalDamage = bonuses(SummonCrtDam),
            .pierce = bonuses(SummonPierce),
            .haste = bonuses(SummonCoolDec),
            .moveSpeed = bonuses(SummonMov),
            .range = bonuses(summonRange),
            .time = bonuses(SummonTime),
            .more = bonuses(summonAdd),
            .extraHits = bonuses(SummonAddSkill),
            .extraHitPercent = bonuses(summonAddSkillRate) / 10'000};
}

}  // namespace

FighterStats FighterStats::Build(const FighterStatus& baseStats, const Buffs& buffs, AttackBonus bonus,
                                 const PassiveSlots* passives) {
    const Bonuses bonuses{buffs, passives};
    FighterStats stats;
    // Health is at least 1, however far the passives lower it.
    stats.health = std::max(bonuses.Raised(baseStats.health, HpBase), BigInt(1));
    stats.defense = baseStats.defense + bonuses(DefBase);
    // The buffs come as one factor on top of the passives. Its lower limit of 0 keeps strong
    // weakening from making the attack negative.
    const BigInt attack =
        Times(bonuses.Raised(baseStats.attack, AtkBase), std::max(Rate + buffs[AtkBuff], 0));
    // The three attacks share the base and differ only in the battle's bonus. A bonus of 200,000
    // and a final damage of 1,500,000 give 1.2 * 1.5 = 1.8 times the attack.
    stats.blowAttack = Times(Times(attack, Rate + bonus.blow), baseStats.finalDamage);
    stats.skillAttack = Times(Times(attack, Rate + bonus.skill), baseStats.finalDamage);
    stats.summonAttack = Times(Times(attack, Rate + bonus.summon), baseStats.finalDamage);

    // The rate isn't negative, since a hit would heal.
    stats.damageTaken = std::max(Rate - baseStats.damageCut - bonuses(DmgDec), 0);
    stats.pierce = baseStats.pierce + bonuses(Pierce);
    stats.criticalRate = baseStats.criticalRate + bonuses(CrtRate);
    stats.criticalDamage = baseStats.criticalDamage + float(bonuses(CrtDam));
    stats.moveSpeed = std::max(baseStats.moveSpeed + float(bonuses(Mov)), 0.f);
    stats.attackSpeed = baseStats.attackSpeed + float(bonuses(Spd));
    stats.range = baseStats.range * (1 + float(buffs[AtkRange]) / Rate);
    // Each slot multiplies the range that the buffs have already changed. Without passives, each
    // factor is 1.
    for (size_t slot = 0; slot < PassiveSlots::Count; ++slot)
        stats.range *= 1 + float(bonuses.InSlot(slot, AtkRange)) / Rate;
    stats.sight = baseStats.sight / Rate * (1 + float(buffs.sight) / Rate);

    stats.blowDamage = Rate + baseStats.blowBonus + bonuses(NormalAtk);
    stats.blowCriticalDamage = float(bonuses(NormalCrtDmg));
    stats.blowTargets = BlowTargets + bonuses(NormalAtkTarget);
    stats.extraBlows = bonuses(NormalAtkAdd);
    stats.extraBlowDamage = bonuses(NormalAtkAddDmg);
    stats.skillDamage = bonuses(SkillDamage);
    stats.skillsCritical = bonuses(SkillCrt) > 0;
    // A positive sum lifts the limit, so this flag is true by default, unlike the two flags beside
    // it.
    stats.speedLimited = bonuses(AtkLimit) <= 0;
    stats.immortal = bonuses(Immortal) > 0;
    stats.summons = ForSummons(baseStats, bonuses);
    return stats;
}
