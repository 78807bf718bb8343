#pragma once

#include "combat/skills/skill_power.h"

class Hero;

// The buffs that a cast of a skill gives to its caster. All except shields end with the cast.
class CastBuffs {
public:
    explicit CastBuffs(Hero& caster) : caster_(caster) {}

    // Gives a buff with the skill's value. The first call in a cast or after RemoveAll also gives the buffs
    // of the skill's awakenings. `seconds` is only used for shields.
    void Grant(eActiveType kind, float seconds, const SkillPower& power);
    void RemoveAll();

private:
    void AddBuff(eActiveType kind, int value, float seconds);

    Hero& caster_;
    Buffs buffs_;
    bool active_ = false;
};
