/*
 * Estimates the length of a fight from averages. HitsToDefeat takes the attacker's AverageHit,
 * reduces it by the target's defense and divides the target's health by the result.
 */
#include "data/rules/damage_rules.h"

#include <algorithm>

#include "data/records/constants.h"
#include "data/records/pvp.h"
#include "data/rules/rates.h"

namespace {

constexpr double Fraction(double rate) {
    return rate / FullRate;
}

}  // namespace

double DamageRules::AverageHit(const dPvpSpec& fighter) {
    constexpr double bonusPerSkillLevel = 0.05;
    constexpr int skillSlots = dConst::PresetSkillActiveLen;
    double averageSkillLevel = fighter.activeLvInc;
    for (int slot = 0; slot < skillSlots; slot++)
        averageSkillLevel += double(fighter.skillLv[size_t(slot)]) / skillSlots;
    const double chance = std::min(Fraction(fighter.criticalRate), 1.);
    // Only the part above a normal hit counts. A chance of 0.5 and triple power give a bonus of 2,
    // and so a factor of 1 + 0.5 * 2 = 2.
    const double criticalBonus = std::max(Fraction(fighter.criticalPower) - 1, 0.);
    return fighter.charAtk.ToDouble() * Fraction(fighter.damageFinal.ToDouble()) *
           (1 + chance * criticalBonus) * std::max(Fraction(fighter.skillDamage), 1.) *
           (1 + bonusPerSkillLevel * averageSkillLevel);
}

double DamageRules::HitsToDefeat(const dPvpSpec& target, const dPvpSpec& attacker) {
    const double defense = target.charDef.ToDouble() * std::max(1 - Fraction(attacker.pierce), 0.);
    // A defense of 3 * HalvingDefense leaves a quarter of the hit.
    const double hit = AverageHit(attacker) * HalvingDefense / (HalvingDefense + defense);
    // The minimum of 1 avoids a division by zero. The result keeps its fraction.
    return target.charHp.ToDouble() / std::max(hit, 1.);
}
