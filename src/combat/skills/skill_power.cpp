#include "combat/skills/skill_power.h"

#include <algorithm>

#include "data/records/goods.h"
#include "store/derived/stat_totals.h"
#include "store/families/player.h"
#include "store/families/skills.h"

using Damage::Part;
using Damage::Rate;

SkillGrade SkillGrade::OfPlayer(int id) {
    const StatTotals& totals = StatTotals::Instance;
    return {DataHandler::GetSkillLevel(GoodsType::ActiveSkill, id) + totals.Rate(eEffectType::ActiveLvInc),
            DataHandler::GetSkillAwakenLevel(GoodsType::ActiveSkill, id),
            totals.Total(eEffectType::SkillDamage)};
}

SkillPower::SkillPower(const dSkillActive& row, const SkillGrade& grade)
    : skill(row.id),
      rarity(row.rarity),
      cooldown(float(row.coolTime)),
      value(row.atkValue + row.atkValueInc * (grade.level - 1)),
      ownerDamage(grade.skillDamage),
      debuff{row.debuffType, row.debuffValue + row.debuffValueInc * grade.level},
      debuffSeconds(row.debuffTime) {
    if (grade.awakening >= DataHandler::Const->FirstAwaken) Awaken(row.awakenType1, row.awakenValue1);
    if (grade.awakening >= DataHandler::Const->SecondAwaken) Awaken(row.awakenType2, row.awakenValue2);
}

void SkillPower::Awaken(eActiveType type, int amount) {
    using enum eActiveType;
    if (type >= incAtk) buffs[stage] = {type, amount};
    ++stage;
    const auto setCooldownCut = [&](float fraction) {
        cutPercent = amount / 10'000;
        cutPart = fraction;
    };
    switch (type) {
        case MultiValue: damage += amount; break;
        case AddUseCount: moreBeats += amount; break;
        case AddRange: size += amount; break;
        case DecAtkInterval: haste += amount; break;
        case AddTarget: moreHops += amount; break;
        case AddUseRange: moreRange += float(amount) / 10'000; break;
        case DecMove: secondDebuff = {eSkillDebuff::DecMove, amount}; break;
        case DamageSec: secondDebuff = {eSkillDebuff::DamageSec, amount}; break;
        case Stun: secondDebuff = {eSkillDebuff::Stun, amount}; break;
        case Push: secondDebuff = {eSkillDebuff::Push, amount}; break;
        case Pull: secondDebuff = {eSkillDebuff::Pull, amount}; break;
        case IncHitDmg: secondDebuff = {eSkillDebuff::incHitDmg, amount}; break;
        case addDebuffValue: areaDebuff = amount; break;
        case decDebuffInterval: burnHaste += amount; break;
        case AllCrt: allCritical = true; break;
        case ThunderB: thunder = true; break;
        case ThunderP: greatThunder = true; break;
        case StunRock: rockStun = float(amount) / Rate; break;
        case decCooltimePer20: setCooldownCut(0.2f); break;
        case decCooltimePer30: setCooldownCut(0.3f); break;
        case decCooltimePer50: setCooldownCut(0.5f); break;
        case attackDecCooltime: cutByHit += float(amount) / Rate; break;
        default: AwakenSummons(type, amount);
    }
}

void SkillPower::AwakenSummons(eActiveType type, int amount) {
    using enum eActiveType;
    constexpr std::pair<eActiveType, int SummonBonus::*> bonuses[] = {
        {SummonAtk, &SummonBonus::attack},
        {SummonCrtRate, &SummonBonus::criticalRate},
        {SummonCrtDam, &SummonBonus::criticalDamage},
        {SummonCrtDamMulti, &SummonBonus::criticalShare},
        {SummonPierce, &SummonBonus::pierce},
        {SummonMov, &SummonBonus::moveSpeed},
        {SummonCooltime, &SummonBonus::haste},
        {SummonRange, &SummonBonus::range},
        {SummonDmg, &SummonBonus::damage},
        {SummonTime, &SummonBonus::time},
        {SummonAtkAdd, &SummonBonus::extraHits},
        {MoreSummon, &SummonBonus::more}};
    for (const auto& [kind, bonus] : bonuses)
        if (kind == type) summons.*bonus += amount;
    if (type == SummonCure) summons.cures = amount > 0;
    if (type == SummonHeal) summons.heals = amount > 0;
}

Hit SkillPower::HitOf(const FighterStats& caster, int damageBonusRate) const {
    const float rate = float(value * damage) / Rate * float(ownerDamage + caster.skillDamage) / Rate;
    return {
        .attack = Part(Part(caster.skillAttack, BigInt(double(std::max(rate, 0.f)))), Rate + damageBonusRate),
        .criticalDamage = caster.criticalDamage,
        .criticalRate = allCritical || caster.skillsCritical ? Rate : caster.criticalRate,
        .pierce = caster.pierce,
        .skill = skill};
}

float SkillPower::Interval(float baseInterval) const {
    return baseInterval * std::clamp(1 - float(haste) / Rate, 0.f, 1.f);
}
