#pragma once

#include <vector>

#include "data/records/conditions.h"
#include "engine/base/fields.h"

// One level of a pass, with two rewards for everybody.
struct dPassLevel {
    int condLv = 0;
    int64_t condValue = 0;
    int freeRewardType = 0;
    int freeRewardId = 0;
    BigInt freeReward;
    int paidRewardType = 0;
    int paidRewardId = 0;
    BigInt paidReward;
    FIELDS(condLv, condValue, freeRewardType, freeRewardId, (freeReward, "freeRewardCnt"), paidRewardType,
           paidRewardId, (paidReward, "paidRewardCnt"))

    // `count` levels, `step` of progress apart. A type that isn't 0 replaces that reward of the last level.
    static std::vector<dPassLevel> BuiltIn(int count, int step, int lastFreeType = 0, int lastFreeId = 0,
                                           int lastPaidType = 0, int lastPaidId = 0);
};

// A pass, with the player's progress.
struct dPass {
    int id = 0;
    std::string path;
    std::vector<int> bgTop;  // red, green, blue from 0 to 255
    std::vector<int> bgBottom;
    int passType = 0;  // PassType::Once or Event
    int passUnit = 0;  // levels a page
    eCondition condType = eCondition::None;
    std::vector<dPassLevel> levels;
    DateTime startAt;
    DateTime endAt;
    DateTime refreshAt;  // kept by the store, as is what follows
    int64_t progress = 0;
    std::vector<int> haveLvFrees;  // a page: rewards are taken up to this level
    std::vector<int> haveLvPaids;
    int availLevel = 0;  // levels reached
    FIELDS(id, path, bgTop, bgBottom, passType, passUnit, condType, levels, startAt, endAt, progress,
           haveLvFrees, haveLvPaids, availLevel)

    static std::vector<dPass> BuiltIn(DateTime nextMonth);  // the game clock's next month boundary
};

// The player's state of one pass.
struct sPassPlay {
    int sid = 0;
    int64_t progress = 0;
    std::vector<int> haveLvFrees;
    std::vector<int> haveLvPaids;
    DateTime refreshAt;
    FIELDS(sid, progress, haveLvFrees, haveLvPaids, refreshAt)
};
