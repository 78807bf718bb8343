#pragma once

#include <fmt/format.h>

#include <string>
#include <string_view>

enum class LogLevel { Debug, Info, Warning, Error };

// The debug log. Secrets (tokens, passwords) are never handed to it.
namespace Log {

void Write(LogLevel level, std::string_view text);
void SetLevel(LogLevel lowest);
int Errors();  // lines of level Error since the start; tests and long runs watch it

// Lets a test see the lines instead of the console; null gives them back.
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

// Once writes a line only the first time, for messages that would come in every frame or for many objects.
bool FirstTime(const std::string& text);
template <class... Args>
void Once(LogLevel level, fmt::format_string<Args...> format, Args&&... args) {
    const std::string text = fmt::format(format, std::forward<Args>(args)...);
    if (FirstTime(text)) Write(level, text);
}

}  // namespace Log
