#pragma once

#include <string>

class Lines;

// The hero's totals as lists of stats name and write them.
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
    Cooldowns,
    Healing,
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

// One line of such a list.
struct StatLine {
    std::string key, value;

    enum Digits { Letters, All };  // of attack, health and defence: 48.2A or 48,210
    static StatLine Of(Stat stat, Digits digits = Letters);

    void AddTo(Lines& lines, const char* lineTemplate = "StatLine") const;
};
