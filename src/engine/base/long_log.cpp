#include "engine/base/long_log.h"

#include "engine/base/text.h"

namespace {

constexpr int LongestLine = 511, CutLine = 500;  // UTF-16 units.

}  // namespace

void Log::WriteLong(LogLevel level, std::string_view text) {
    if (text.empty()) return;
    if (Text::Length(text) > LongestLine)
        while (Text::Length(text) > CutLine) {
            const std::string line = Text::Cut(text, CutLine);
            Write(level, line);
            text.remove_prefix(line.size());
        }
    Write(level, text);
}
