/*
 * Logs a text full of control characters and checks what reaches stderr: they become question
 * marks, while tabs and é stay.
 */
#include "engine/base/log.h"

#include <gtest/gtest.h>

namespace {

TEST(Log, ATextGivesTheTerminalNoOrdersAndLooksLikeNoOtherEntry) {
    testing::internal::CaptureStderr();
    Log::Error("{}",
               "\x1B]0;title\x07 \xC2\x9B"
               "2J\r\x7Fé\tfirst\nsecond");
    const std::string written = testing::internal::GetCapturedStderr();
    // The second line is indented, so that it can't pass for an entry of its own.
    EXPECT_TRUE(written.ends_with("error   ?]0;title? ?2J??é\tfirst\n    second\n")) << written;
}

}  // namespace
