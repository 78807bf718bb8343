#pragma once

#include "combat/battle_targets.h"
#include "combat/battlefield.h"
#include "combat/combat_dispatch.h"
#include "combat/floating_numbers.h"

class BattleHost;
class BattleSkills;
class EffectPools;

// What all fighters of a battle share.
struct Combat {
    Combat(BattleHost& host, BattleSkills& skills) : host(host), skills(skills) {}

    BattleHost& host;
    BattleSkills& skills;
    Battlefield field;
    BattleTargets targets{field};
    FloatingNumbers numbers;
    CombatDispatch dispatch{*this};
    EffectPools* effects = nullptr;
    bool bOnSkillEffect = true;  // strikes of skills are seen
};
