/*
 * Combines a hero's base status, the stats of its passives and its buffs into the values used in
 * battle. Rebuild does this for the hero and Summons for what he summons; both are const and start
 * anew, so repeated calls don't pile up. The two setters fill the buffs that Rebuild reads:
 * buffStat holds running sums, HordeNightStats fixed totals. A setter therefore shows in the
 * results only after the next Rebuild, except where the hero reads a buff directly.
 */
#include "combat/hero_stats.h"

#include "combat/hit.h"

namespace {

using enum eEffectType;
using Damage::Rate;

// An empty slot counts as 0, so callers needn't test for it.
int64_t StatOf(const Passive* passive, eEffectType type) {
    return passive ? passive->GetStat(type) : 0;
}

// One passive after the other, each on what the one before has left.
BigInt Raised(BigInt value, const PassiveSlots& passives, eEffectType type) {
    // Two passives of a tenth of Rate each turn 100 into 110 and then 121, where adding the rates
    // would give 120.
    for (const Passive* passive : passives)
        if (const int64_t rate = StatOf(passive, type)) value = Damage::Part(value, Rate + rate);
    return value;
}

}  // namespace

// For stats whose bonuses add up, unlike attack and health, which go through Raised.
int64_t HeroStats::Sum(const PassiveSlots& passives, eEffectType type) {
    int64_t sum = 0;
    for (const Passive* passive : passives) sum += StatOf(passive, type);
    return sum;
}

// Of the field's buffs only speed and attack range are used here.
ReCalcStats HeroStats::Rebuild(const PassiveSlots& passives, const AddBuffStat& field) const {
    const AddBuffStat &b = buffStat, &h = HordeNightStats;
    const auto sum = [&](eEffectType type) { return static_cast<int>(Sum(passives, type)); };
    ReCalcStats c;
    c.biAtk = Raised(base.biAtk, passives, AtkBase);
    // This buff is a whole factor with Rate as its neutral value: at Rate plus a fifth, an attack
    // of 100 becomes 120.
    if (b.buffAtk != Rate) c.biAtk = Damage::Part(c.biAtk, b.buffAtk);
    c.biDef = base.biDef + Sum(passives, DefBase) + b.buffDef + h.buffDef;
    // Strongly negative rates could bring the maximum to 0 or below; it stays at least 1.
    c.biHp = std::max(Raised(base.biHp, passives, HpBase), BigInt(1));
    c.iPierce = base.iPierce + sum(Pierce) + b.buffPierce + h.buffPierce;
    c.iCrtRate = base.iCrtRate + sum(CrtRate) + b.buffCrtRate + h.buffCrtRate;
    c.fCrtDam = base.fCrtDam + float(sum(CrtDam)) + b.buffCrtDam + h.buffCrtDam;
    c.fMov = base.fMov + float(sum(Mov)) + b.buffMov + h.buffMov;
    c.iSkillCrt = sum(SkillCrt);
    // This is the share of damage that remains: reductions adding up to a fifth of Rate leave four
    // fifths.
    c.decDmg = Rate - base.iDecDmg - sum(DmgDec);
    c.iSkillDmg = sum(SkillDamage) + b.buffSkillDmg + h.buffSkillDmg;
    c.fSpd = base.fSpd + field.BuffSpd + float(sum(Spd)) + b.BuffSpd + h.BuffSpd;
    c.fRange = base.fRange * field.buffAtkRange / Rate;
    // Range is multiplied passive by passive: 5 units with a field buff of 1.2 times Rate are 6,
    // and a passive of a tenth makes them 6.6.
    for (const Passive* passive : passives) c.fRange *= 1 + float(StatOf(passive, AtkRange)) / Rate;
    // Starts at Rate because the hero multiplies his normal attack by it; with no bonuses the
    // attack stays as it is.
    c.iNAtkDmg = Rate + base.iNormalAtk + sum(NormalAtk) + b.buffNAtkDmg + h.buffNAtkDmg;
    c.fNCrtDmg = float(sum(NormalCrtDmg));
    c.iNAddAtk = sum(NormalAtkAdd);
    c.iNAddDmg = sum(NormalAtkAddDmg);
    c.iTargets = 3 + sum(NormalAtkTarget) + b.buffAddNAtk;
    // One passive with a positive sum is enough to lift the speed limit.
    c.bSpdLimit = sum(AtkLimit) <= 0;
    c.bImmortal = sum(Immortal) > 0;
    return c;
}

AddSummonStat HeroStats::Summons(const PassiveSlots& passives) const {
    const auto sum = [&](eEffectType type) { return static_cast<int>(Sum(passives, type)); };
    AddSummonStat stats;
    stats.summonAtk = sum(SummonAtk);
    stats.SummonCrtRate = sum(SummonCrtRate);
    stats.summonCrtDam = float(sum(SummonCrtDam));
    stats.summonCooltime = float(sum(SummonCoolDec));
    stats.summonMov = float(sum(SummonMov));
    stats.SummonRange = sum(summonRange);
    stats.summonTime = float(sum(SummonTime));
    stats.SummonAddSkill = sum(SummonAddSkill);
    // Whole-number division drops the remainder, so 25,500 gives 2.
    stats.SummonAddSkillRate = sum(summonAddSkillRate) / 10'000;
    stats.AddSummon = sum(summonAdd);
    // The one value here that also draws on the base status; the rest come from passives alone.
    stats.SummonDmg = static_cast<int>(base.iSummonDmg) + sum(SummonDmg);
    stats.SummonPierce = sum(SummonPierce);
    return stats;
}

// Values add up, so several buffs of one kind can overlap, and each is removed by adding its
// negative.
void HeroStats::SetBuffStat(eBuff type, int value) {
    AddBuffStat& b = buffStat;
    switch (type) {
        case eBuff::incAtk: b.buffAtk += value; break;
        case eBuff::incDef: b.buffDef += value; break;
        case eBuff::incCrt: b.buffCrtRate += value; break;
        case eBuff::incCrtDam: b.buffCrtDam += float(value); break;
        case eBuff::incPierce: b.buffPierce += value; break;
        case eBuff::incMove: b.buffMov += float(value); break;
        case eBuff::incSpd: b.BuffSpd += float(value); break;
        case eBuff::incSkillDmg: b.buffSkillDmg += value; break;
        case eBuff::incNAtkDmg: b.buffNAtkDmg += value; break;
        case eBuff::addNormalAttack: b.buffAddNAtk += value; break;
        case eBuff::addNormalAttackDmg: b.buffAddNAtkDmg += value; break;
        // A shield is no stat; the hero handles it before calling this.
        default: break;
    }
}

// Each value replaces the one before, so the caller passes the total and not an increase. Setting
// 0 removes the bonus.
void HeroStats::SetHordeNightStat(eEffectType type, int ivalue) {
    AddBuffStat& h = HordeNightStats;
    switch (type) {
        case SkillDamage: h.buffSkillDmg = ivalue; break;
        case DefBase: h.buffDef = ivalue; break;
        case Mov: h.buffMov = float(ivalue); break;
        case Spd: h.BuffSpd = float(ivalue); break;
        case Pierce: h.buffPierce = ivalue; break;
        case CrtDam: h.buffCrtDam = float(ivalue); break;
        case NormalAtk: h.buffNAtkDmg = ivalue; break;
        case CrtRate: h.buffCrtRate = ivalue; break;
        // Read directly by the hero's blow, so it works without a Rebuild.
        case NormalAtkTarget: h.buffNAtkTarget = ivalue; break;
        default: break;
    }
}
