/*
 * Splits a long text into several log entries of one level.
 */
#include "engine/base/long_log.h"

#include "engine/base/text.h"

namespace {

constexpr int MaxLineLength = 511, CutLineLength = 500;  // UTF-16 units.

}  // namespace

void Log::WriteLong(LogLevel level, std::string_view text) {
    if (text.empty()) return;
    // 505 units stay one entry, while 1200 become about 500, 500 and 200.
    if (Text::Length(text) > MaxLineLength)
        while (Text::Length(text) > CutLineLength) {
            const std::string line = Text::Cut(text, CutLineLength);
            Write(level, line);
            text.remove_prefix(line.size());
        }
    Write(level, text);
}
