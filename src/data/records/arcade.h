#pragma once

#include <vector>

#include "data/records/effects.h"
#include "engine/base/fields.h"

// The current season of the arcade.
struct dArcadeSys {
    int bgId1 = 0;
    int bgId2 = 0;    // The background that replaces the first one soon after the start of a fight.
    int monId = 0;    // The boss.
    int timeOut = 0;  // The length of a fight in seconds.
    int64_t def = 0;  // The boss's defense.
    eEffectType efcType1 = eEffectType::None;  // The bonuses of the season.
    int efcValue1 = 0;
    eEffectType efcType2 = eEffectType::None;
    int efcValue2 = 0;
    eEffectType efcType3 = eEffectType::None;
    int efcValue3 = 0;
    FIELDS(bgId1, bgId2, monId, timeOut, def, efcType1, efcValue1, efcType2, efcValue2, efcType3, efcValue3)
};

// The player's state in the arcade.
struct cArcadePlay {
    int seasonRewardState = 0;  // The reward of the last season: 1 can be claimed, 2 was claimed.
    int totalPreset = 0;        // The loadout of the last fight.
    BigInt bestPoint;           // The best score of a fight ever.
    BigInt seasonPoint;         // The best score of a fight in this week's season.
    FIELDS(seasonRewardState, totalPreset, bestPoint, seasonPoint)
};
