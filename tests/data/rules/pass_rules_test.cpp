#include "data/rules/pass_rules.h"

#include <gtest/gtest.h>

namespace {

// Returns a pass of 45 levels, on pages of 20. Level n is reached with a progress of 10 * n. Each level gives
// 1 of the goods of type 1 on the free track, and 10 of type 2 on the paid one.
dPass Sample() {
    dPass pass{.passUnit = 20};
    for (int i = 1; i <= 45; i++)
        pass.levels.push_back({.condValue = 10 * i,
                               .freeRewardType = 1,
                               .freeReward = 1,
                               .paidRewardType = 2,
                               .paidReward = 10});
    return pass;
}

TEST(PassRules, ProgressReachesLevelsOnThePages) {
    const dPass pass = Sample();
    EXPECT_EQ(PassRules::PageCount(pass), 3);
    EXPECT_EQ(PassRules::LastLevelOnPage(pass, 0), 20);
    EXPECT_EQ(PassRules::LastLevelOnPage(pass, 2), 45);
    for (const auto& [progress, levels] : {std::pair{9, 0}, {10, 1}, {339, 33}, {99999, 45}})
        EXPECT_EQ(PassRules::CountReachedLevels(pass, progress), levels) << progress;
}

TEST(PassRules, AClaimGivesTheUnclaimedRewardsOfItsPage) {
    const struct {
        int page, level, claimedFree, claimedPaid, free, paid;
    } cases[] = {{0, 20, 0, 0, 20, 200},  {1, 33, 0, 0, 13, 130}, {1, 33, 25, 20, 8, 130},
                 {1, 99, 25, 38, 15, 20}, {2, 45, 45, 45, 0, 0},  {1, 20, 0, 0, 0, 0}};
    for (const auto& c : cases) {
        BigInt free, paid;
        const auto rewards = PassRules::Rewards(Sample(), c.page, c.level, c.claimedFree, c.claimedPaid);
        EXPECT_LE(rewards.size(), 2u);
        for (const nGoods& goods : rewards) (goods.propertyType == 1 ? free : paid) += goods.propertyCount;
        EXPECT_EQ(free, c.free) << "page " << c.page << " up to level " << c.level << ", claimed up to "
                                << c.claimedFree;
        EXPECT_EQ(paid, c.paid) << "page " << c.page << " up to level " << c.level << ", claimed up to "
                                << c.claimedPaid;
    }
}

}  // namespace
