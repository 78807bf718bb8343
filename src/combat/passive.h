#pragma once

#include <cstdint>

#include "data/records/effects.h"

// What makes a passive skill act.
enum class PassiveTrigger {
    None,  // always on
    NormalAtk,
    UseSkill,
    SkillMoreLess,
    Hit,
    Time,
    HpMoreLess,
    EnableShield,
    EnableSummon
};

// A passive skill in one of a hero's slots.
class Passive {
public:
    virtual ~Passive() = default;
    virtual int64_t GetStat(eEffectType type) const = 0;  // what it adds, in the type's own unit
    virtual void Start(PassiveTrigger trigger) = 0;
    virtual void EndPassive() = 0;
    virtual void RecalcAwaken() {}

    int slotNum = -1;
};
