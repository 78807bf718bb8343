#pragma once

#include "combat/rank.h"
#include "engine/base/big_int.h"
#include "engine/base/geometry.h"

struct BattleParts;

// What one kind of battle does in its own way. BattleManager runs the battle that all have in common and asks
// its mode; the numbers of each kind are a row of Battle::Kinds.
class BattleMode {
public:
    explicit BattleMode(BattleParts& battle) : battle_(battle) {}
    virtual ~BattleMode() = default;

    virtual bool Holds(float /*dt*/) { return false; }  // true: all clocks wait in this frame
    virtual void OneSecond(int left) = 0;               // shows it
    virtual bool TimeIsUp(int left) { return left <= 0; }
    virtual void TimeOut();  // the hero falls
    virtual void AddDamageRecord(bool /*bfriendly*/, const BigInt& /*bidmg*/, float /*left*/) {}

    virtual void Prepare() {}  // the field, while it is covered
    virtual void SummonWave() = 0;
    virtual void ShowWave() = 0;
    virtual void EnemyDied(Rank cls, int monsterId, Vec3 position) = 0;
    virtual void Won() = 0;   // the last wave is gone
    virtual void Lost() = 0;  // the hero is

protected:
    BattleParts& battle_;
};
