#pragma once

struct dPvpSpec;

// Estimates the damage between fighters. Fights calculate each hit (combat/hit.h); these are averages.
namespace DamageRules {

inline constexpr int HalvingDefense = 15198;  // The defense that halves the damage.

// Returns the average damage of a fighter's hits before the target's defense, including critical hits and
// skills.
double AverageHit(const dPvpSpec& fighter);

// Returns how many hits of the attacker defeat the target.
double HitsToDefeat(const dPvpSpec& target, const dPvpSpec& attacker);

}  // namespace DamageRules
