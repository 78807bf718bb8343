#include "core/global.h"

#include <gtest/gtest.h>

TEST(Global, SmallOperations) {
    EXPECT_EQ(Global::AppVersion(), "0.3.00LG");
    EXPECT_EQ(Global::AppVersionBuild(), "0.3.0");
    Global::ChooseServerFiles(12);
    EXPECT_EQ(SaveFiles::playData, "pd12");
    EXPECT_EQ(Global::GetRarityList(127 | 1024), (std::set{1, 2, 3, 4, 5, 6, 7}));
    EXPECT_EQ(Global::GetRarityList(5), (std::set{1, 3}));
    EXPECT_EQ(Global::HeldPause(5), 0.1f);
    EXPECT_EQ(Global::HeldPause(6), 0.06f);
    EXPECT_EQ(Global::IntPow(3, 0), 1);
    EXPECT_EQ(Global::IntPow(-3, 5), -243);
    EXPECT_EQ(Global::IntPow(10, 10), 1410065408);
}
