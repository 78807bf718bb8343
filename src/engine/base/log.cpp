/*
 * Turns each entry into a UTC-stamped line on stderr, unless a sink takes it instead. The settings
 * and the error count are atomic, so threads may log while another changes them. Separate mutexes
 * guard the output and the set of texts already seen.
 */
#include "engine/base/log.h"

#include <atomic>
#include <cstdio>
#include <mutex>
#include <set>

#include "engine/base/clock.h"
#include "engine/base/text.h"

namespace {

std::atomic<LogLevel> minLevel = LogLevel::Info;
std::atomic<int> errorCount = 0;
std::atomic<Log::Sink> currentSink = nullptr;

}  // namespace

void Log::Write(LogLevel level, std::string_view text) {
    if (level == LogLevel::Error) errorCount++;
    // A sink gets the raw text of every level, because the level filter comes later.
    if (const Sink sink = currentSink) return sink(level, text);
    if (level < minLevel) return;

    constexpr std::string_view names[] = {"debug", "info", "warning", "error"};
    const DateTime now = Clock::UtcNow();
    // 10'000 ticks make a millisecond, so 12'345'678 ticks give 1234, then 234.
    const int64_t milliseconds = now.Ticks() / 10'000 % 1000;
    std::string line = fmt::format("{}.{:03} {:7} ", now.ToString(), milliseconds, names[size_t(level)]);
    while (!text.empty()) {
        const char32_t c = Text::ReadCharacter(text);
        // Texts may come from a server, and other control characters would give orders to the terminal.
        const bool isControl = (c < ' ' && c != '\n' && c != '\t') || (c >= 0x7F && c < 0xA0);
        Text::Append(line, isControl ? '?' : c);
        if (c == '\n') line += "    ";  // Indents, so that no text can look like another log entry.
    }
    line += '\n';
    static std::mutex mutex;
    // The line is already complete, so the lock covers just the output.
    const std::lock_guard lock(mutex);
    std::fwrite(line.data(), 1, line.size(), stderr);
}

void Log::SetMinLevel(LogLevel level) {
    minLevel = level;
}
int Log::ErrorCount() {
    return errorCount;
}
bool Log::FirstTime(const std::string& text) {
    static std::mutex mutex;
    static std::set<std::string> logged;
    const std::lock_guard lock(mutex);
    return logged.insert(text).second;
}
void Log::SetSink(Sink sink) {
    currentSink = sink;
}
