/*
 * Turns a skill's row and a grade into the numbers that a cast works with. The constructor sets
 * the base values for the level and then applies up to two awakenings, which change the rates,
 * debuffs and bonuses that start out neutral. MakeHit combines the result with the caster's stats,
 * and Interval applies the haste, both without changing the power.
 */
#include "combat/skills/skill_power.h"

#include <algorithm>

#include "data/records/goods.h"
#include "store/derived/stat_totals.h"
#include "store/families/player.h"
#include "store/families/skills.h"

using Damage::Scaled;

SkillGrade SkillGrade::OfPlayer(int id) {
    const StatTotals& totals = StatTotals::Instance;
    return {
        DataHandler::GetSkillLevel(GoodsType::ActiveSkill, id) + totals.TotalInt(eEffectType::ActiveLvInc),
        DataHandler::GetSkillAwakenLevel(GoodsType::ActiveSkill, id), totals.Total(eEffectType::SkillDamage)};
}

// Damage grows from the second level on: with a value of 1000 and an increase of 100, level 3
// gives 1000 + 100 * 2 = 1200.
SkillPower::SkillPower(const dSkillActive& row, const SkillGrade& grade)
    : skillId(row.id),
      rarity(row.rarity),
      cooldown(float(row.coolTime)),
      value(row.atkValue + row.atkValueInc * (grade.level - 1)),
      ownerSkillDamage(grade.skillDamage),
      // Unlike the damage, a debuff already includes one increase at level 1.
      debuff{row.debuffType, row.debuffValue + row.debuffValueInc * grade.level},
      debuffSeconds(row.debuffTime) {
    // The two checks are independent, so a grade that reaches both levels gets both effects, the
    // first one first.
    if (grade.awakening >= DataHandler::Const->FirstAwaken) ApplyAwakening(row.awakenType1, row.awakenValue1);
    if (grade.awakening >= DataHandler::Const->SecondAwaken)
        ApplyAwakening(row.awakenType2, row.awakenValue2);
}

void SkillPower::ApplyAwakening(eActiveType type, int amount) {
    using enum eActiveType;
    // The index is the number of awakenings applied before this one, 0 or 1, which fits the two
    // elements of buffs. For a lower type the element keeps its kind None.
    if (type >= incAtk) buffs[awakenings] = {type, amount};  // CastBuffs ignores types that aren't buffs.
    ++awakenings;
    const auto setCooldownCut = [&](float fraction) {
        // The division is between integers: 255'000 gives 25 percent, and the rest is dropped.
        cooldownCutChance = amount / 10'000;  // Converts millionths to percent.
        cooldownCutFraction = fraction;
    };
    // Amounts that are added up let two awakenings of the same type stack, for example a haste of
    // 100'000 and 200'000 to 300'000. Where a case assigns instead, as for awakenedDebuff, the
    // second awakening replaces the first.
    switch (type) {
        case MultiValue: damageRate += amount; break;
        case AddUseCount: extraRepetitions += amount; break;
        case AddRange: sizeRate += amount; break;
        case DecAtkInterval: haste += amount; break;
        case AddTarget: extraHops += amount; break;
        // This amount is in ten-thousandths of a unit.
        case AddUseRange: extraRange += float(amount) / 10'000; break;
        case DecMove: awakenedDebuff = {eSkillDebuff::DecMove, amount}; break;
        case DamageSec: awakenedDebuff = {eSkillDebuff::DamageSec, amount}; break;
        case Stun: awakenedDebuff = {eSkillDebuff::Stun, amount}; break;
        case Push: awakenedDebuff = {eSkillDebuff::Push, amount}; break;
        case Pull: awakenedDebuff = {eSkillDebuff::Pull, amount}; break;
        case IncHitDmg: awakenedDebuff = {eSkillDebuff::incHitDmg, amount}; break;
        case addDebuffValue: areaDebuffBonus = amount; break;
        case decDebuffInterval: burnHaste += amount; break;
        case AllCrt: alwaysCritical = true; break;
        case ThunderB: thunder = true; break;
        case ThunderP: greatThunder = true; break;
        case StunRock: rockStunSeconds = float(amount) / FullRate; break;
        case decCooltimePer20: setCooldownCut(0.2f); break;
        case decCooltimePer30: setCooldownCut(0.3f); break;
        case decCooltimePer50: setCooldownCut(0.5f); break;
        case attackDecCooltime: cooldownCutPerHit += float(amount) / FullRate; break;
        // Buff types also get here, and ApplySummonAwakening leaves everything alone for a type it
        // doesn't know.
        default: ApplySummonAwakening(type, amount);
    }
}

void SkillPower::ApplySummonAwakening(eActiveType type, int amount) {
    using enum eActiveType;
    // Pairs each type with the field that it raises, so another additive bonus needs only another
    // line here.
    constexpr std::pair<eActiveType, int SummonBonus::*> bonuses[] = {
        {SummonAtk, &SummonBonus::attack},
        {SummonCrtRate, &SummonBonus::criticalRate},
        {SummonCrtDam, &SummonBonus::criticalDamage},
        {SummonCrtDamMulti, &SummonBonus::criticalDamageFactor},
        {SummonPierce, &SummonBonus::pierce},
        {SummonMov, &SummonBonus::moveSpeed},
        {SummonCooltime, &SummonBonus::haste},
        {SummonRange, &SummonBonus::range},
        {SummonDmg, &SummonBonus::damage},
        {SummonTime, &SummonBonus::durationRate},
        {SummonAtkAdd, &SummonBonus::extraHits},
        {MoreSummon, &SummonBonus::extraFighters}};
    for (const auto& [kind, bonus] : bonuses)
        if (kind == type) summonBonus.*bonus += amount;
    // These two are switches rather than sums: an amount above 0 turns them on.
    if (type == SummonCure) summonBonus.cures = amount > 0;
    if (type == SummonHeal) summonBonus.heals = amount > 0;
}

Hit SkillPower::MakeHit(const FighterStats& caster, int damageBonusRate) const {
    // With a value of 2'000'000, a damage rate of 1'500'000 and skill damage of 1'200'000 in
    // total, the rate is 3'600'000, or 3.6 times the attack. The first product is computed in 64
    // bits, since it would overflow an int.
    const float rate =
        float(value * damageRate) / FullRate * float(ownerSkillDamage + caster.skillDamage) / FullRate;
    // A negative rate counts as 0. The slot's bonus is scaled in a second step, so it multiplies
    // the damage instead of being added to the skill damage: a bonus of 100'000 makes it 1.1 times
    // as high.
    return {.attack = Scaled(Scaled(caster.skillAttack, BigInt(double(std::max(rate, 0.f)))),
                             FullRate + damageBonusRate),
            .criticalDamage = caster.criticalDamage,
            .criticalRate = alwaysCritical || caster.skillsAlwaysCritical ? FullRate : caster.criticalRate,
            .pierce = caster.pierce,
            .skillId = skillId};
}

float SkillPower::Interval(float baseInterval) const {
    // A haste of 300'000 turns 0.5 seconds into 0.35. From 1'000'000 on the result is 0, so a
    // caller that divides by it needs its own lower limit. A negative haste doesn't lengthen the
    // interval.
    return baseInterval * std::clamp(1 - float(haste) / FullRate, 0.f, 1.f);
}
