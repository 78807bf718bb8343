#pragma once

#include <cstdint>

#include "data/records/effects.h"

// What a hero tells its passive skills.
enum class PassiveTrigger {
    Start,    // once a battle, when they may act
    Blow,     // a normal attack is about to land
    Skill,    // an active skill was cast
    Struck,   // it has been hit
    Health,   // its health has changed
    Shields,  // … its shields may have
    Summons,  // … its summoned fighters may have
    Second    // of the battle has passed
};

// A passive skill in one of a hero's slots.
class Passive {
public:
    virtual ~Passive() = default;
    virtual int64_t Stat(eEffectType type) const = 0;  // what it adds now, in the type's own unit
    virtual void Hear(PassiveTrigger trigger) = 0;
    virtual void End() = 0;  // it takes back all that it gave, and counts from the beginning
};
