#pragma once

#include <algorithm>
#include <vector>

#include "engine/base/big_int.h"

// What one skill has done since the meter began.
struct SkillRecord {
    BigInt PerSecond() const { return seconds > 0 ? total / seconds : BigInt(); }
    BigInt PerUse() const { return uses > 0 ? total / uses : BigInt(); }
    BigInt Best() const { return std::max(best, thisUse); }  // of one use, also the running one

    int skill = 0;
    int row = 0;  // its slot at its first use
    int uses = 0;
    int hits = 0;
    int seconds = 0;  // of the meter, at the last hit
    BigInt total;
    BigInt thisUse;
    BigInt best;  // of the uses before this one
};

// Counts for developers what skills deal, one by one, to whomever they hit. Damage counts only while it is
// on.
class DamageMeter {
public:
    DamageMeter();

    void Open(int skill, int row);  // a record for it, unless it has one
    void CountUse(int skill);       // skills without a record are passed over
    void CountHit(int skill, const BigInt& damage);
    void CountBlows(const BigInt& attack, int count);  // before defense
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
