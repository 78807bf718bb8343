#pragma once

#include "combat/battlefield.h"
#include "combat/damage_meter.h"
#include "combat/dispatch.h"
#include "combat/fight_sounds.h"
#include "combat/floating_numbers.h"
#include "combat/skills/skill_shade.h"
#include "combat/skills/skills.h"
#include "combat/strikes/strikes.h"
#include "combat/targeting.h"

class BattleHost;
class Hero;

// The objects of the scene that a fight needs.
struct CombatScene {
    Hero &hero, &opponent;
    Object& strikes;    // holds a pattern of each strike from the sky
    SpriteView& shade;  // darkens the ground
};

// Holds all that the fighters of a fight share. The battle around it sends monsters, sets the rules and calls
// Step.
struct Combat {
    Combat(BattleHost& host, const CombatScene& scene);

    void SetRules(const BattleRules& rules);  // another kind of battle: nothing of the last one stays
    void Step(float dt);                      // every frame
    void PassTime(float dt);                  // while the battle's clocks run: cooldowns and passive skills
    Hero& HeroOf(Side side) const { return side == Side::Friendly ? hero : opponent; }

    BattleHost& host;
    Hero &hero, &opponent;
    Battlefield field;
    Targeting targets{field};
    Dispatch dispatch{*this};
    FloatingNumbers numbers;
    FightSounds sounds;
    DamageMeter meter;
    SkillShade shade;
    Strikes strikes;
    Skills skills;
    bool showsSkillEffects = true;  // their pictures; they hit all the same

private:
    float tenth_ = 0, second_ = 0;  // how much of each has passed
};
