#pragma once

#include "combat/skills/skill_power.h"

class Hero;

// What one cast has given to its caster, until it takes it back.
class CastBuffs {
public:
    explicit CastBuffs(Hero& caster) : caster_(caster) {}

    // Gives a buff with the skill's value. The first call also gives those of its awakenings. A shield ends
    // after `seconds`, all others at TakeBack.
    void Grant(eActiveType kind, float seconds, const SkillPower& power);
    void TakeBack();

private:
    void Give(eActiveType kind, int value, float seconds);

    Hero& caster_;
    Buffs given_;
    bool any_ = false;
};
