#pragma once

#include <array>
#include <vector>

#include "engine/base/fields.h"

// The awakening abilities: three presets of six slots.
struct cAwakenData {
    cAwakenData() {
        for (auto& preset : extras) preset.fill(-1);
        for (auto& preset : awakenUnlock) preset.fill(true);
    }

    int awaken = 6;  // level reached
    int usePreset = 0;
    std::array<std::array<int, 6>, 3> extras;         // extra-ability ids, -1 is an empty slot
    std::array<std::array<bool, 6>, 3> awakenUnlock;  // false: the player keeps the slot from being rerolled
    FIELDS(awaken, usePreset, (extras, "extras#"), (awakenUnlock, SaveOnly))

    static constexpr const char* PrefsKey = "PlayAwaken";
    static cAwakenData BuiltIn() { return {}; }
};

struct nAwakenPresetSlot {
    int preset = 0;
    int slot = 0;
    int cnt = 0;  // locked slots
    FIELDS(preset, slot, cnt)
};

// What one awaken level brings.
struct dAwakenReward {
    int awakenInc = 0;  // attack bonus
    BigInt rewardCount;
    FIELDS(awakenInc, (rewardCount, "rewardCnt"))

    static std::vector<dAwakenReward> BuiltIn();
};
