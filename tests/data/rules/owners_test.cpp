#include "data/rules/owners.h"

#include <gtest/gtest.h>

namespace {

// The attack and experience boosts have risen on another device, and the gold boost on this one.
TEST(Owners, ADeviceThatIsBehindLowersNoBoost) {
    nPlayData server{.playBuff = cAdBuffLevel{.atkLv = 3, .atkExp = 3600, .goldExp = 50, .expExp = 7}};
    const cAdBuffLevel device{.atkLv = 1, .atkExp = 40, .goldExp = 90, .expExp = 6, .adTimer = {0, 600, 0}};
    Owners::Merge(server, {.playBuff = device}, Owners::NewerCopy::Server);
    const cAdBuffLevel& merged = *server.playBuff;
    EXPECT_EQ(std::tuple(merged.atkLv, merged.atkExp, merged.goldExp, merged.expExp),
              std::tuple(3, 3600, 90, 7));
    EXPECT_EQ(merged.adTimer, device.adTimer) << "each device keeps its own remaining seconds";
}

}  // namespace
