#pragma once

#include <fmt/format.h>

#include <string>
#include <string_view>

enum class LogLevel { Debug, Info, Warning, Error };

// The debug log. It must never contain secrets such as tokens and passwords.
namespace Log {

void Write(LogLevel level, std::string_view text);
void SetMinLevel(LogLevel level);
int ErrorCount();  // Counts the lines of level Error since the start of the program.

// Sends all lines to a test instead of the console. Null restores the console.
using Sink = void (*)(LogLevel level, std::string_view text);
void SetSink(Sink sink);

template <class... Args>
void Debug(fmt::format_string<Args...> format, Args&&... args) {
    Write(LogLevel::Debug, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void Info(fmt::format_string<Args...> format, Args&&... args) {
    Write(LogLevel::Info, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void Warning(fmt::format_string<Args...> format, Args&&... args) {
    Write(LogLevel::Warning, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void Error(fmt::format_string<Args...> format, Args&&... args) {
    Write(LogLevel::Error, fmt::format(format, std::forward<Args>(args)...));
}

// Returns true the first time it is called with this text.
bool FirstTime(const std::string& text);
// Writes each line only once, for messages that would repeat in every frame or for many objects.
template <class... Args>
void WriteOnce(LogLevel level, fmt::format_string<Args...> format, Args&&... args) {
    const std::string text = fmt::format(format, std::forward<Args>(args)...);
    if (FirstTime(text)) Write(level, text);
}

}  // namespace Log
