#pragma once

#include <array>

#include "combat/fighters/status.h"
#include "data/records/effects.h"

class PassiveSlots;

// What skills, cards and the battle have added to a fighter, by the stat that it changes.
class Buffs {
public:
    int operator[](eEffectType type) const { return Known(type) ? values_[size_t(type)] : 0; }
    void Add(eEffectType type, int value) {
        if (Known(type)) values_[size_t(type)] += value;
    }
    void Remove(const Buffs& added) {
        for (size_t type = 0; type < Types; ++type) values_[type] -= added.values_[type];
    }

    int sight = 0;

private:
    static constexpr size_t Types = size_t(eEffectType::SkillCrt) + 1;
    static bool Known(eEffectType type) { return size_t(type) < Types; }
    std::array<int, Types> values_{};
};

// What a battle adds to each of a fighter's three attacks, in millionths.
struct AttackBonus {
    int skill = 0, blow = 0, summon = 0;
};

// What passive skills, and the awakenings of their own skill, add to summoned fighters. Rates are millionths.
struct SummonBonus {
    int attack = 0;
    int damage = 0;  // the hero's holds the whole rate, a skill's what comes on top
    int criticalRate = 0;
    int criticalDamage = 0;
    int criticalShare = 0;  // times what the hero's critical damage has above 100 %
    int pierce = 0;
    int haste = 0;  // off the wait between two blows
    int moveSpeed = 0;
    int range = 0;
    int time = 0;
    int more = 0;  // fighters
    int extraHits = 0;
    int extraHitPercent = 0;  // the chance of one more
    bool cures = false;
    bool heals = false;
};

// A fighter's numbers as they stand, with everything counted in. Rates are millionths.
struct FighterStats {
    static FighterStats Build(const FighterStatus& status, const Buffs& buffs, AttackBonus bonus = {},
                              const PassiveSlots* passives = nullptr);

    BigInt health = 1;
    BigInt defense;
    BigInt blowAttack, skillAttack, summonAttack;
    int damageTaken = 1'000'000;
    int pierce = 0;
    int criticalRate = 0;
    float criticalDamage = 0;
    float moveSpeed = 0;
    float attackSpeed = 0;
    float range = 0, sight = 0;  // units

    int blowDamage = 1'000'000;
    float blowCriticalDamage = 0;  // on top of the other
    int blowTargets = 0;
    int extraBlows = 0;
    int extraBlowDamage = 0;  // on top of the blow's
    int skillDamage = 0;      // on top of the player's own
    bool skillsCritical = false;
    bool speedLimited = true;
    bool immortal = false;  // every hit costs one point
    SummonBonus summons;
};
