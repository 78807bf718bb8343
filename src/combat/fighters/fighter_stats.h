#pragma once

#include <array>

#include "combat/fighters/base_stats.h"
#include "data/records/effects.h"

class PassiveSlots;

// What skills, cards and the battle have added to a fighter's stats.
class Buffs {
public:
    int operator[](eEffectType type) const { return IsKnown(type) ? values_[size_t(type)] : 0; }
    void Add(eEffectType type, int value) {
        if (IsKnown(type)) values_[size_t(type)] += value;
    }
    void Remove(const Buffs& added) {
        for (size_t type = 0; type < TypeCount; ++type) values_[type] -= added.values_[type];
    }

    int sightRate = 0;  // The bonus to the sight, which has no eEffectType.

private:
    static constexpr size_t TypeCount = size_t(eEffectType::SkillCrt) + 1;
    static bool IsKnown(eEffectType type) { return size_t(type) < TypeCount; }
    std::array<int, TypeCount> values_{};
};

// Bonuses of the battle to a fighter's three kinds of attack, in millionths.
struct AttackBonus {
    int skill = 0, basicAttack = 0, summon = 0;
};

// Bonuses to summoned fighters: those in their hero's stats, or those by the awakenings of the skill that
// summons them. They are in millionths, except for numbers of fighters and hits, the factor and the
// percentage.
struct SummonBonus {
    int attack = 0;
    // In a hero's stats, this is the whole rate, such as 1'200'000. A skill's bonus is added to it.
    int damage = 0;
    int criticalRate = 0;
    int criticalDamage = 0;
    int criticalDamageFactor = 0;  // Multiplies the part of the hero's critical damage above 100 %.
    int pierce = 0;
    int haste = 0;  // Shortens the delay between attacks.
    int moveSpeed = 0;
    int range = 0;
    int durationRate = 0;
    int extraFighters = 0;
    int extraHits = 0;
    int extraHitPercent = 0;  // The chance of another hit. Even at 0, one attack in 101 has it.
    bool cures = false;       // A fighter that heals its hero also ends his slows, stuns and burns.
    bool heals = false;       // Each attack also heals everyone on the fighter's own side.
};

// A fighter's stats with all bonuses. Rates, speeds, critical damage and bonuses are in millionths.
struct FighterStats {
    static FighterStats Build(const BaseStats& baseStats, const Buffs& buffs, AttackBonus attackBonus = {},
                              const PassiveSlots* passives = nullptr);

    BigInt health = 1;
    BigInt defense;
    BigInt basicAttack, skillAttack, summonAttack;
    int damageTakenRate = 1'000'000;
    int pierce = 0;
    int criticalRate = 0;
    float criticalDamage = 0;
    float moveSpeed = 0;
    float attackSpeed = 0;
    float range = 0, sight = 0;  // Units.

    int basicAttackDamageRate = 1'000'000;
    float basicAttackCriticalDamage = 0;  // Basic attacks add it to criticalDamage.
    int basicAttackTargets = 0;
    int extraAttacks = 0;       // How many more times each basic attack hits.
    int extraAttackDamage = 0;  // Bonus to the damage of extra attacks.
    int skillDamage = 0;        // It is added to SkillGrade::skillDamage.
    bool skillsAlwaysCritical = false;
    bool attackSpeedLimited = true;
    bool immortal = false;  // Each hit costs only one point of health.
    SummonBonus summonBonus;
};
