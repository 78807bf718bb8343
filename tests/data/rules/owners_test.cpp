#include "data/rules/owners.h"

#include <gtest/gtest.h>

namespace {

// He has played elsewhere since, and his boosts have risen there.
TEST(Owners, AnEarlierMachineLowersNoBoost) {
    nPlayData kept{.playBuff = cAdBuffLevel{.atkLv = 3, .atkExp = 3600, .goldExp = 50, .expExp = 7}};
    const cAdBuffLevel device{.atkLv = 1, .atkExp = 40, .goldExp = 90, .expExp = 6, .adTimer = {0, 600, 0}};
    Owners::Merge(kept, {.playBuff = device}, Owners::NewerCopy::Server);
    const cAdBuffLevel& merged = *kept.playBuff;
    EXPECT_EQ(std::tuple(merged.atkLv, merged.atkExp, merged.goldExp, merged.expExp),
              std::tuple(3, 3600, 90, 7));
    EXPECT_EQ(merged.adTimer, device.adTimer);
}

}  // namespace
