#pragma once

#include <vector>

#include "data/records/conditions.h"
#include "engine/base/fields.h"

// A level of a pass, with two rewards. Every player gets both: the "paid" one costs nothing.
struct dPassLevel {
    int condLv = 0;  // Not used.
    int64_t condValue = 0;
    int freeRewardType = 0;
    int freeRewardId = 0;
    BigInt freeReward;
    int paidRewardType = 0;
    int paidRewardId = 0;
    BigInt paidReward;
    FIELDS(condLv, condValue, freeRewardType, freeRewardId, (freeReward, "freeRewardCnt"), paidRewardType,
           paidRewardId, (paidReward, "paidRewardCnt"))

    // Returns `count` levels. The condition's value grows by `step` with each. If a type isn't 0, the last
    // level has that reward.
    static std::vector<dPassLevel> BuiltIn(int count, int step, int lastFreeType = 0, int lastFreeId = 0,
                                           int lastPaidType = 0, int lastPaidId = 0);
};

// A pass, and the player's progress in it.
struct dPass {
    int id = 0;
    std::string path;  // Not used, and neither are the next two.
    std::vector<int> bgTop;
    std::vector<int> bgBottom;
    int passType = 0;  // PassType::Once or Event.
    int passUnit = 0;  // The number of levels on a page.
    eCondition condType = eCondition::None;
    std::vector<dPassLevel> levels;
    DateTime startAt;
    DateTime endAt;
    // The fields below are updated by the store.
    DateTime refreshAt;  // The end for this player: `endAt`, or an earlier time in his saved state.
    int64_t progress = 0;
    std::vector<int> haveLvFrees;  // The last claimed level of each page.
    std::vector<int> haveLvPaids;
    int availLevel = 0;  // The level that the player has reached.
    FIELDS(id, path, bgTop, bgBottom, passType, passUnit, condType, levels, startAt, endAt, progress,
           haveLvFrees, haveLvPaids, availLevel)

    static std::vector<dPass> BuiltIn(DateTime nextMonth);  // `nextMonth` is TimeUtils::NextMonth().
};

// The player's state in a pass.
struct sPassPlay {
    int sid = 0;  // The pass's id.
    int64_t progress = 0;
    std::vector<int> haveLvFrees;
    std::vector<int> haveLvPaids;
    DateTime refreshAt;  // The pass's `endAt` when the state was saved.
    FIELDS(sid, progress, haveLvFrees, haveLvPaids, refreshAt)
};
