#pragma once

#include <algorithm>
#include <vector>

#include "engine/base/big_int.h"

// The damage of one skill since the last Reset.
struct SkillTotals {
    BigInt DamagePerSecond() const { return lastHitSeconds > 0 ? totalDamage / lastHitSeconds : BigInt(); }
    BigInt DamagePerUse() const { return uses > 0 ? totalDamage / uses : BigInt(); }
    // Includes the current use.
    BigInt BestUseDamage() const { return std::max(bestUseDamage, currentUseDamage); }

    int skillId = 0;
    int slot = 0;  // The slot that it had at its first use.
    int uses = 0;
    int hits = 0;
    int lastHitSeconds = 0;  // The meter's seconds at the last hit.
    BigInt totalDamage;
    BigInt currentUseDamage;
    BigInt bestUseDamage;  // The best of all earlier uses.
};

// Counts for developers how much damage each skill deals. Damage only counts while the meter is enabled.
class DamageMeter {
public:
    DamageMeter();

    void AddSkill(int skill, int slot);  // Does nothing if the skill is there already.
    void CountUse(int skill);            // Ignores skills that weren't added.
    void CountHit(int skill, const BigInt& damage);
    // Includes those of summoned fighters that strike several targets. `attack` is the damage of one hit
    // before defense.
    void CountBasicAttacks(const BigInt& attack, int hits);
    void AddSecond() { ++seconds_; }
    void Reset();

    const std::vector<SkillTotals>& Skills() const { return skills_; }
    const SkillTotals* Find(int skill) const;
    BigInt BasicAttackDamagePerSecond() const {
        return seconds_ > 0 ? basicAttackDamage_ / seconds_ : BigInt();
    }
    int Seconds() const { return seconds_; }

    bool enabled = false;

private:
    SkillTotals* FindSkill(int skill) { return const_cast<SkillTotals*>(Find(skill)); }

    std::vector<SkillTotals> skills_;
    BigInt basicAttackDamage_;
    int seconds_ = 0;
};
