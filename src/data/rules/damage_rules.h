#pragma once

struct dPvpSpec;

// What fighters do to each other. Fights roll and count each hit (combat/hit.h); here is what to expect.
namespace DamageRules {

inline constexpr int HalvingDefense = 15198;  // which takes half of an attack

// The average of a fighter's hits before the other's defense: critical ones among them, and skills as strong
// as their levels make them.
double AverageHit(const dPvpSpec& fighter);

// How many hits of the other one a fighter bears.
double HitsBorne(const dPvpSpec& fighter, const dPvpSpec& other);

}  // namespace DamageRules
