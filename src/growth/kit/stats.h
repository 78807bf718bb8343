#pragma once

#include <cstdint>
#include <string>

#include "ui/kit/ink.h"

class Lines;
enum class eEffectType;

// The value of an effect. From a thousand percent on its digits stand in groups and leave no room for
// decimals.
std::string StatText(eEffectType type, int64_t value);

// The hero's totals, in the order in which lists show them.
enum class Stat {
    Power,
    Attack,
    Health,
    Defense,
    Pierce,
    CriticalChance,
    CriticalDamage,
    AttackSpeed,
    MoveSpeed,
    GoldFound,
    ExperienceGained,
    BoxesFound,
    SkillDamage,
    GoldVault,
    StoneQuarry,
    PetMeadow,
    BoltFactory,
    NormalAttack,
    NormalMonsters,
    ActiveLevels,
    PassiveLevels,
    FinalDamage,
    DamageReduction,
    NightDamage
};

// The name and the value of one of them.
struct StatLine {
    std::string key, value;

    enum Digits { Letters, All };  // how attack, health and defence are written: 48.2A or 48,210
    static StatLine Of(Stat stat, Digits digits = Letters);

    // The name takes the room that the value leaves.
    void AddTo(Lines& lines, const char* lineTemplate = "StatLine", Color ink = Ink::Value) const;
};
