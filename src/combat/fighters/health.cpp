/*
 * Works out what a hit costs a fighter. ApplyHit lowers the attack by the defense, then sends the
 * main and the extra part through ApplyPart in turn, so the extra part meets shields that the main
 * part may have drained. The points may fall below zero, which counts as empty, and acting on that
 * is left to the caller.
 */
#include "combat/fighters/health.h"

#include <algorithm>

#include "combat/fighters/fighter_stats.h"

using Damage::Scaled;

HitOutcome Health::ApplyHit(const Hit& hit, const FighterStats& stats) {
    HitOutcome outcome;
    outcome.main.damage = Damage::ApplyDefense(hit.attack, stats.defense, hit.pierce);
    outcome.hasExtra = hit.extraRate > 0;
    // The extra part is taken before rates and criticals, since ApplyPart applies those to each
    // part: 1000 at a rate of 500'000 gives 500, which then rolls its own critical.
    if (outcome.hasExtra) outcome.extra.damage = Scaled(outcome.main.damage, hit.extraRate);
    ApplyPart(outcome.main, hit, stats);
    if (outcome.hasExtra) ApplyPart(outcome.extra, hit, stats);
    ++recentHits_;
    return outcome;
}

void Health::ApplyPart(HitOutcome::Part& part, const Hit& hit, const FighterStats& stats) {
    part.critical = Damage::RollCritical(hit.criticalRate);
    if (protection == Protection::OnePoint || stats.immortal) {
        part.damage = 1;
    } else {
        if (stats.damageTakenRate != FullRate) part.damage = Scaled(part.damage, stats.damageTakenRate);
        if (crowdControl.VulnerabilityRate() != 0)
            part.damage = Scaled(part.damage, FullRate + crowdControl.VulnerabilityRate());
        if (part.critical) part.damage = Damage::ApplyCritical(part.damage, hit.criticalDamage);
    }

    if (protection == Protection::Untouchable) {
        part.absorbed = true;
    } else if (protection == Protection::Undying) {
        // The outcome reports the full damage, but neither shields nor points pay for it.
        part.unabsorbed = part.damage;
    } else {
        part.unabsorbed = shields.Absorb(part.damage);
        part.absorbed = part.unabsorbed != part.damage;
        points_ -= part.unabsorbed;
    }
}

void Health::AddPoints(const BigInt& points) {
    points_ = std::min(points_ + points, maxPoints_);
}

void Health::SetMax(const BigInt& maxPoints) {
    maxPoints_ = maxPoints;
    if (points_ > maxPoints_) points_ = maxPoints_;
}

void Health::StepHitCount(float realDt) {
    hitCountElapsed_ += realDt;
    if (hitCountElapsed_ < 1) return;
    hitCountElapsed_ = 0;
    recentHits_ = 0;
}

float Health::Fraction() const {
    // Multiplying first keeps the integer division from giving 0: 1 of 3 points becomes 333'333,
    // then about 0.333.
    return IsEmpty() ? 0 : (points_ * FullRate / maxPoints_).ToFloat() / FullRate;
}
