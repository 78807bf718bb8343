/*
 * Checks both version texts and that selecting server 12 names playData "pd12".
 */
#include "core/global.h"

#include <gtest/gtest.h>

TEST(Global, NamesTheVersionAndTheServersFiles) {
    EXPECT_EQ(Global::AppVersion(), "0.3.00LG");
    EXPECT_EQ(Global::AppVersionBuild(), "0.3.0");
    Global::SelectServerFiles(12);
    EXPECT_EQ(SaveFiles::playData, "pd12");
}
