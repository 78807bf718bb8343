#pragma once

#include <span>
#include <vector>

#include "data/records/effects.h"
#include "data/records/skills.h"

// What the conditions of passive skills look at.
struct PassiveFacts {
    bool playersHero = true;
    float healthLeft = 1;
    int skillsCast = 0;  // in this battle
    int shields = 0;
    int summons = 0;
    int seconds = 0;  // of this battle
};

// How the rows of the passive skills' table are to be read.
namespace PassiveRules {

enum class Form {
    Idle,         // a trigger or an effect that heroes don't know
    Permanent,    // from the start of the battle on
    Counted,      // each time its trigger has come often enough
    Conditional,  // as long as its condition held when it was last looked at
    Timed,        // for its duration; once a battle, or again and again for a minute
    Strike        // thunder or a laser, counted
};
Form FormOf(const PassiveEffect& row);
bool Counts(ePassiveType trigger);
bool Holds(const PassiveEffect& row, const PassiveFacts& facts);  // the condition of a row that doesn't count

// Those of the awakenings reached, without the ones that a later row replaces.
std::vector<PassiveEffect> RowsInForce(const dSkillPassive& passive, int awakening);
std::span<const eEffectType> StatsOf(ePassiveEffect effect);
bool Multipliable(const PassiveEffect& row);

struct StrikeKind {
    enum Aim { Ahead, Around, Target };
    ePassiveEffect effect;
    bool laser;
    Aim aim;
    bool bySkill;  // its damage is a share of the last skill's, else of the attack
};
const StrikeKind* StrikeOf(ePassiveEffect effect);  // null for any other effect

}  // namespace PassiveRules
