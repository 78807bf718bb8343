#pragma once

#include "combat/skills/skill_power.h"

class Hero;

// What one cast has given to its caster, until it takes it back.
class CastBuffs {
public:
    explicit CastBuffs(Hero& caster) : caster_(caster) {}

    // By the skill's value. With the first one come those of its awakenings. Only a shield ends by itself,
    // after so many seconds.
    void Grant(eActiveType kind, float seconds, const SkillPower& power);
    void TakeBack();

private:
    void Give(eActiveType kind, int value, float seconds);

    Hero& caster_;
    Buffs given_;
    bool any_ = false;
};
