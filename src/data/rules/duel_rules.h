#pragma once

struct dPvpSpec;

// How fighters of the arena are held against each other.
namespace DuelRules {

// What a fighter does with each hit on average, before the other's defence: with critical ones, and with
// skills as strong as their levels make them.
double AverageHit(const dPvpSpec& fighter);

}  // namespace DuelRules
