#pragma once

#include <algorithm>
#include <vector>

#include "engine/base/big_int.h"

// The damage of one skill since the last Reset.
struct SkillRecord {
    BigInt PerSecond() const { return seconds > 0 ? total / seconds : BigInt(); }
    BigInt PerUse() const { return uses > 0 ? total / uses : BigInt(); }
    BigInt Best() const { return std::max(best, thisUse); }  // Includes the current use.

    int skill = 0;
    int row = 0;  // The slot that it had at its first use.
    int uses = 0;
    int hits = 0;
    int seconds = 0;  // The meter's seconds at the last hit.
    BigInt total;
    BigInt thisUse;
    BigInt best;  // The best of all earlier uses.
};

// Counts for developers how much damage each skill deals. Damage only counts while the meter is enabled.
class DamageMeter {
public:
    DamageMeter();

    void Open(int skill, int row);  // Does nothing if the skill is there already.
    void CountUse(int skill);       // Ignores skills that weren't added.
    void CountHit(int skill, const BigInt& damage);
    // `attack` is the damage of one hit before defense.
    void CountBlows(const BigInt& attack, int count);
    void SecondPassed() { ++seconds_; }
    void Reset();

    const std::vector<SkillRecord>& Records() const { return records_; }
    const SkillRecord* Find(int skill) const;
    BigInt BlowsPerSecond() const { return seconds_ > 0 ? blows_ / seconds_ : BigInt(); }
    int Seconds() const { return seconds_; }

    bool on = false;

private:
    SkillRecord* Own(int skill) { return const_cast<SkillRecord*>(Find(skill)); }

    std::vector<SkillRecord> records_;
    BigInt blows_;
    int seconds_ = 0;
};
