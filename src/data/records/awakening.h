#pragma once

#include <array>
#include <vector>

#include "engine/base/fields.h"

// The slots for awakening abilities: how many are unlocked, and what three sets have in them.
struct cAwakenData {
    cAwakenData() {
        for (auto& preset : extras) preset.fill(-1);
        for (auto& preset : awakenUnlock) preset.fill(true);
    }

    int awaken = 6;                                   // The number of unlocked slots.
    int usePreset = 0;                                // The index of the set in use.
    std::array<std::array<int, 6>, 3> extras;         // Ids of the abilities. An empty slot is -1.
    std::array<std::array<bool, 6>, 3> awakenUnlock;  // False if rolls don't replace the slot's ability.
    FIELDS(awaken, usePreset, (extras, "extras#"), (awakenUnlock, SaveOnly))

    static constexpr const char* PrefsKey = "PlayAwaken";
    static cAwakenData BuiltIn() { return {}; }
};

// Asks for a roll, which gives some slots of a set new random abilities.
struct nAwakenPresetSlot {
    int preset = 0;  // The set's number, from 1.
    int slot = 0;    // A bit for each slot to roll.
    int cnt = 0;     // The number of slots that the roll doesn't change.
    FIELDS(preset, slot, cnt)
};

// The bonus of an awakening level, which is the number of levels won in the Trial of Awakening.
struct dAwakenReward {
    int awakenInc = 0;   // The bonus to attack, in millionths.
    BigInt rewardCount;  // Not used. The trial's own table has the rewards.
    FIELDS(awakenInc, (rewardCount, "rewardCnt"))

    static std::vector<dAwakenReward> BuiltIn();  // Not used.
};
