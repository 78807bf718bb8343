#pragma once

#include <vector>

#include "engine/base/fields.h"

enum class eGachaType { Weapon = 0, Skill = 1, Pet = 2, Treasure = 3 };

// A summon's level, and the reward for reaching it.
struct dGachaLevel {
    int cnt = 0;             // The number of draws at which the level starts.
    std::vector<int> props;  // The chance of each rarity in millionths, beginning with the lowest.
    int rewardType = 0;
    int rewardId = 0;
    BigInt rewardCount;
    FIELDS(cnt, props, rewardType, rewardId, (rewardCount, "rewardCnt"))

    static std::vector<dGachaLevel> BuiltIn();
};

struct nGachaType {
    int gachaType = 0;  // How the summon is paid: with gems (0), tickets (1) or an advertisement (2).
    FIELDS(gachaType)
};
