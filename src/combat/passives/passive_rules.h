#pragma once

#include <span>
#include <vector>

#include "data/records/effects.h"
#include "data/records/skills.h"

// The values that the conditions of passive skills compare.
struct PassiveFacts {
    bool isPlayersHero = true;
    float healthFraction = 1;
    int skillsCast = 0;  // Casts in this battle.
    int shields = 0;     // The number of shields that protect the hero.
    int summons = 0;     // The number of the hero's summoned fighters.
    int seconds = 0;     // Seconds since the start of this battle.
};

// The rules for reading the table of passive skills. Each row is one effect of a skill, with its trigger.
namespace PassiveRules {

enum class Form {
    Unsupported,  // Has a trigger or an effect that battles ignore.
    Permanent,    // Applies from the start of the battle on.
    Counted,      // Applies each time its trigger has occurred often enough.
    Conditional,  // Applies while the condition that its trigger names is met.
    // Applies for its duration, once in a battle. If it loops, it applies again after each cooldown until a
    // minute has passed.
    Timed,
    Strike  // Creates thunder or a laser after enough triggers.
};
Form FormOf(const PassiveEffect& row);
bool IsCounted(ePassiveType trigger);
// Checks the condition of a row that doesn't count triggers.
bool IsConditionMet(const PassiveEffect& row, const PassiveFacts& facts);

// Returns the rows that apply from the start and those of all reached awakenings, except rows that a later
// one replaces.
std::vector<PassiveEffect> ActiveRows(const dSkillPassive& passive, int awakening);
std::span<const eEffectType> StatsOf(ePassiveEffect effect);
// Returns whether the multiplier of the same skill (ePassiveEffect::EffectMulti) applies to the row.
bool IsMultipliable(const PassiveEffect& row);

struct StrikeKind {
    enum Aim { Ahead, Around, Target };
    ePassiveEffect effect;
    bool isLaser;
    Aim aim;
    bool usesSkillDamage;  // Its damage depends on the last skill instead of the basic attack.
};
const StrikeKind* FindStrike(ePassiveEffect effect);  // Null if the effect isn't a strike.

}  // namespace PassiveRules
