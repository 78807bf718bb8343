/*
 * Works out a pass's pages, the levels its progress has reached and the rewards still to claim,
 * from the table row and the numbers passed in, and keeps no state. Progress becomes a level
 * through CountReachedLevels, and Rewards takes such a level as its upper bound.
 */
#include "data/rules/pass_rules.h"

#include <algorithm>

#include "data/records/arcade.h"
#include "data/records/player.h"
#include "data/rules/merged_goods.h"

namespace {

int LevelCount(const dPass& pass) {
    return int(pass.levels.size());
}

}  // namespace

int PassRules::PageCount(const dPass& pass) {
    // Rounds up: 12 levels in units of 5 give 11 / 5 + 1 = 3 pages. The max keeps a unit of 0 from
    // dividing by zero.
    return (LevelCount(pass) - 1) / std::max(pass.passUnit, 1) + 1;
}

int PassRules::LastLevelOnPage(const dPass& pass, int page) {
    return std::min((page + 1) * pass.passUnit, LevelCount(pass));
}

std::optional<int64_t> PassRules::FindPlayerProgress(eCondition kind, const cPlayData& user,
                                                     const cArcadePlay& arcade) {
    switch (kind) {
        case eCondition::PlayerLv: return user.playerLv;
        case eCondition::StageClear: return user.clearStage;
        case eCondition::ArcadePoint: return arcade.bestPoint.ToInt64();
        default: return {};
    }
}

// Stops at the first level that isn't reached, so the levels' condValue must not fall from one to
// the next.
int PassRules::CountReachedLevels(const dPass& pass, int64_t progress, int reached) {
    while (reached < LevelCount(pass) && progress >= pass.levels[reached].condValue) reached++;
    return reached;
}

std::vector<nGoods> PassRules::Rewards(const dPass& pass, int page, int level, int claimedFree,
                                       int claimedPaid) {
    std::vector<nGoods> rewards;
    for (int i = page * pass.passUnit; i < std::min(level, LastLevelOnPage(pass, page)); i++) {
        const dPassLevel& row = pass.levels[i];
        // Index i stands for level i + 1, so after 6 claimed levels the first one added is level
        // 7.
        if (i >= claimedFree)
            MergedGoods::Add(rewards, {row.freeRewardType, row.freeRewardId, row.freeReward});
        if (i >= claimedPaid)
            MergedGoods::Add(rewards, {row.paidRewardType, row.paidRewardId, row.paidReward});
    }
    return rewards;
}
