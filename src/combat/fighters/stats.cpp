#include "combat/fighters/stats.h"

#include <algorithm>

#include "combat/hit.h"
#include "combat/passives/passive_slots.h"

namespace {

using enum eEffectType;
using Damage::Rate;

constexpr int BlowTargets = 3;

BigInt Times(const BigInt& value, int64_t rate) {
    return rate == Rate ? value : Damage::Part(value, rate);
}

// What a fighter's passive skills and buffs add.
struct Bonuses {
    int64_t InSlot(size_t slot, eEffectType type) const { return passives ? passives->Stat(slot, type) : 0; }
    int operator()(eEffectType type) const { return int(passives ? passives->Sum(type) : 0) + buffs[type]; }

    // One passive after the other, each on what the one before has left.
    BigInt Raised(BigInt value, eEffectType type) const {
        for (size_t slot = 0; slot < PassiveSlots::Count; ++slot)
            value = Times(value, Rate + InSlot(slot, type));
        return value;
    }

    const Buffs& buffs;
    const PassiveSlots* passives;
};

SummonBonus ForSummons(const FighterStatus& status, const Bonuses& plus) {
    return {.attack = plus(SummonAtk),
            .damage = int(status.summonDamage) + plus(SummonDmg),
            .criticalRate = plus(SummonCrtRate),
            .criticalDamage = plus(SummonCrtDam),
            .pierce = plus(SummonPierce),
            .haste = plus(SummonCoolDec),
            .moveSpeed = plus(SummonMov),
            .range = plus(summonRange),
            .time = plus(SummonTime),
            .more = plus(summonAdd),
            .extraHits = plus(SummonAddSkill),
            .extraHitPercent = plus(summonAddSkillRate) / 10'000};
}

}  // namespace

FighterStats FighterStats::Build(const FighterStatus& status, const Buffs& buffs, AttackBonus bonus,
                                 const PassiveSlots* passives) {
    const Bonuses plus{buffs, passives};
    FighterStats stats;
    stats.health = std::max(plus.Raised(status.health, HpBase), BigInt(1));
    stats.defense = status.defense + plus(DefBase);
    const BigInt attack = Times(plus.Raised(status.attack, AtkBase), std::max(Rate + buffs[AtkBuff], 0));
    stats.blowAttack = Times(Times(attack, Rate + bonus.blow), status.finalDamage);
    stats.skillAttack = Times(Times(attack, Rate + bonus.skill), status.finalDamage);
    stats.summonAttack = Times(Times(attack, Rate + bonus.summon), status.finalDamage);

    stats.damageTaken = std::max(Rate - status.damageCut - plus(DmgDec), 0);  // a hit never heals
    stats.pierce = status.pierce + plus(Pierce);
    stats.criticalRate = status.criticalRate + plus(CrtRate);
    stats.criticalDamage = status.criticalDamage + float(plus(CrtDam));
    stats.moveSpeed = std::max(status.moveSpeed + float(plus(Mov)), 0.f);
    stats.attackSpeed = status.attackSpeed + float(plus(Spd));
    stats.range = status.range * (1 + float(buffs[AtkRange]) / Rate);
    for (size_t slot = 0; slot < PassiveSlots::Count; ++slot)
        stats.range *= 1 + float(plus.InSlot(slot, AtkRange)) / Rate;
    stats.sight = status.sight / Rate * (1 + float(buffs.sight) / Rate);

    stats.blowDamage = Rate + status.blowBonus + plus(NormalAtk);
    stats.blowCriticalDamage = float(plus(NormalCrtDmg));
    stats.blowTargets = BlowTargets + plus(NormalAtkTarget);
    stats.extraBlows = plus(NormalAtkAdd);
    stats.extraBlowDamage = plus(NormalAtkAddDmg);
    stats.skillDamage = plus(SkillDamage);
    stats.skillsCritical = plus(SkillCrt) > 0;
    stats.speedLimited = plus(AtkLimit) <= 0;
    stats.immortal = plus(Immortal) > 0;
    stats.summons = ForSummons(status, plus);
    return stats;
}
