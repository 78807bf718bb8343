#include "data/rules/damage_rules.h"

#include <algorithm>

#include "data/records/constants.h"
#include "data/records/pvp.h"

double DamageRules::AverageHit(const dPvpSpec& fighter) {
    constexpr double rate = 1'000'000, perLevel = 0.05;
    constexpr int skills = dConst::PresetSkillActiveLen;
    double levels = fighter.activeLvInc;
    for (int place = 0; place < skills; place++) levels += double(fighter.skillLv[size_t(place)]) / skills;
    const double chance = std::min(fighter.criticalRate / rate, 1.);
    const double more = std::max(fighter.criticalPower / rate - 1, 0.);
    return fighter.charAtk.ToDouble() * (fighter.damageFinal.ToDouble() / rate) * (1 + chance * more) *
           std::max(fighter.skillDamage / rate, 1.) * (1 + perLevel * levels);
}

double DamageRules::HitsBorne(const dPvpSpec& fighter, const dPvpSpec& other) {
    constexpr double rate = 1'000'000;
    const double defence = fighter.charDef.ToDouble() * std::max(1 - other.pierce / rate, 0.);
    const double hit = AverageHit(other) * HalvingDefence / (HalvingDefence + defence);
    return fighter.charHp.ToDouble() / std::max(hit, 1.);
}
