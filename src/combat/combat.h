#pragma once

#include "combat/battlefield.h"
#include "combat/damage_meter.h"
#include "combat/fight_sounds.h"
#include "combat/floating_numbers.h"
#include "combat/skills/skill_shade.h"
#include "combat/skills/skills.h"
#include "combat/strikes/strikes.h"
#include "combat/target_selector.h"
#include "combat/targeting.h"

class BattleHost;
class Hero;

// The objects of the scene that a fight needs.
struct CombatScene {
    Hero &hero, &opponent;
    Object& strikes;    // Contains one of each strike, to be copied.
    SpriteView& shade;  // Darkens the ground.
};

// All that the fighters of a fight share. The battle around it spawns monsters, sets the rules and calls
// Step.
struct Combat {
    Combat(BattleHost& host, const CombatScene& scene);

    // Sets the rules of the next battle. Ends the effects that cards and potions had in a Horde Night.
    void SetRules(const BattleRules& rules);
    void Step(float dt);  // Called every frame.
    // Advances cooldowns and passive skills. Not called while the battle's clocks stand still.
    void AdvanceClocks(float dt);
    Hero& HeroOf(Side side) const { return side == Side::Friendly ? hero : opponent; }

    BattleHost& host;
    Hero &hero, &opponent;
    Battlefield field;
    Targeting targeting{field};
    TargetSelector targets{*this};
    FloatingNumbers numbers;
    FightSounds sounds;
    DamageMeter meter;
    SkillShade shade;
    Strikes strikes;
    Skills skills;
    bool showsSkillEffects = true;  // If false, skills hit without being seen.

private:
    // Seconds since the last tick of cooldowns, and since the last full second.
    float tickElapsed_ = 0, secondElapsed_ = 0;
};
