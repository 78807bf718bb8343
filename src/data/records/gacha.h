#pragma once

#include <vector>

#include "engine/base/fields.h"

enum class eGachaType { Weapon = 0, Skill = 1, Pet = 2, Treasure = 3 };

// A summon level: the odds of the grades, and the reward for reaching it.
struct dGachaLevel {
    int cnt = 0;  // summons at which it starts
    std::vector<int> props;
    int rewardType = 0;
    int rewardId = 0;
    BigInt rewardCount;
    FIELDS(cnt, props, rewardType, rewardId, (rewardCount, "rewardCnt"))

    static std::vector<dGachaLevel> BuiltIn();
};

struct nGachaType {
    int gachaType = 0;  // paid with 0 gems, 1 tokens, 2 an advertisement
    FIELDS(gachaType)
};
