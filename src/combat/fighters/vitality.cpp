/*
 * Works out what a hit does to a fighter's health. Take lowers the attack by the defense, derives
 * the extra part and passes each part to Bear, which scales the damage and then lets protection or
 * shields decide how much of it the health loses.
 */
#include "combat/fighters/vitality.h"

#include <algorithm>

#include "combat/fighters/stats.h"

using Damage::Part;
using Damage::Rate;

Taken Vitality::Take(const Hit& hit, const FighterStats& stats) {
    Taken taken;
    taken.main.damage = Damage::AfterDefense(hit.attack, stats.defense, hit.pierce);
    taken.hasExtra = hit.extraRate > 0;
    // The extra part is taken before Bear changes the main damage, so exposure and critical hits
    // don't count twice in it.
    if (taken.hasExtra) taken.extra.damage = Part(taken.main.damage, hit.extraRate);
    Bear(taken.main, hit, stats);
    if (taken.hasExtra) Bear(taken.extra, hit, stats);
    ++hits_;
    return taken;
}

void Vitality::Bear(Taken::Part& part, const Hit& hit, const FighterStats& stats) {
    part.critical = Damage::RollCritical(hit.criticalRate);
    if (protection == Protection::OnePoint || stats.immortal) {
        part.damage = 1;
    } else {
        if (stats.damageTaken != Rate) part.damage = Part(part.damage, stats.damageTaken);
        if (crowd.Exposed() != 0) part.damage = Part(part.damage, Rate + crowd.Exposed());
        if (part.critical) part.damage = Damage::Critical(part.damage, hit.criticalDamage);
    }

    if (protection == Protection::Untouchable) {
        part.absorbed = true;
    } else if (protection == Protection::Undying) {
        // Neither health nor shields change here, though the full damage is reported as passed.
        part.passed = part.damage;
    } else {
        part.passed = shields.Absorb(part.damage);
        part.absorbed = part.passed != part.damage;
        health_ -= part.passed;
    }
}

void Vitality::Change(const BigInt& points) {
    health_ = std::min(health_ + points, whole_);
}

void Vitality::SetWhole(const BigInt& maxPoints) {
    whole_ = maxPoints;
    if (health_ > whole_) health_ = whole_;
}

void Vitality::StepHitCount(float realDt) {
    second_ += realDt;
    if (second_ < 1) return;
    second_ = 0;
    hits_ = 0;
}

float Vitality::Left() const {
    // Multiplying comes first because a whole-number division of 1 by 3 would give 0.
    return Gone() ? 0 : (health_ * Rate / whole_).ToFloat() / Rate;
}
