#include "engine/base/long_log.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace {

std::vector<size_t> lengths;

TEST(LongLog, CutsOnlyWhatIsTooLongForALine) {
    const std::pair<size_t, std::vector<size_t>> cases[] = {
        {0, {}}, {511, {511}}, {512, {500, 12}}, {1001, {500, 500, 1}}, {1200, {500, 500, 200}}};
    Log::SetSink([](LogLevel, std::string_view line) { lengths.push_back(line.size()); });
    for (const auto& [length, lines] : cases) {
        lengths.clear();
        Log::WriteLong(LogLevel::Warning, std::string(length, 'x'));
        EXPECT_EQ(lengths, lines) << length;
    }
    Log::SetSink(nullptr);
}

}  // namespace
