/*
 * Sends texts of various lengths through WriteLong and records the length of each line that
 * arrives at the log's sink.
 */
#include "engine/base/long_log.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace {

std::vector<size_t> lineLengths;

TEST(LongLog, CutsOnlyWhatIsTooLongForALine) {
    // Up to 511 characters stay one line. From 512 on, the text is cut into pieces of 500: 1001 =
    // 500 + 500 + 1. An empty text gives no line.
    const std::pair<size_t, std::vector<size_t>> cases[] = {
        {0, {}}, {511, {511}}, {512, {500, 12}}, {1001, {500, 500, 1}}, {1200, {500, 500, 200}}};
    Log::SetSink([](LogLevel, std::string_view line) { lineLengths.push_back(line.size()); });
    for (const auto& [textLength, expected] : cases) {
        lineLengths.clear();
        Log::WriteLong(LogLevel::Warning, std::string(textLength, 'x'));
        EXPECT_EQ(lineLengths, expected) << textLength;
    }
    Log::SetSink(nullptr);
}

}  // namespace
