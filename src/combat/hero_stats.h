#pragma once

#include <array>

#include "combat/passive.h"
#include "data/records/combat_data.h"
#include "data/records/fighters.h"

constexpr int PassiveSlotCount = 3;
using PassiveSlots = std::array<Passive*, PassiveSlotCount>;  // null: empty

// A hero's numbers: the status that it came with, and on top of it its passive skills, the buffs of its
// active ones and what was picked in a night's run. Rates are millionths.
struct HeroStats {
    // Everything as it stands now. Health and attack multipliers are the fighter's own.
    ReCalcStats Rebuild(const PassiveSlots& passives, const AddBuffStat& field) const;
    AddSummonStat Summons(const PassiveSlots& passives) const;

    void SetBuffStat(eBuff type, int value);  // a skill's buff begins; with a negative value it ends
    void SetHordeNightStat(eEffectType type, int ivalue);  // in place of the last one

    static int64_t Sum(const PassiveSlots& passives, eEffectType type);

    CreatureStatus base;
    AddBuffStat buffStat, HordeNightStats;
};
