#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/big_int.h"
#include "engine/base/date_time.h"

// Helpers over UTF-8 text. Lengths that players see count UTF-16 units, and no cut splits a character.
namespace Text {

int Length(std::string_view text);                        // in UTF-16 units
std::string Cut(std::string_view text, int length);       // at most that many UTF-16 units
char32_t TakeCharacter(std::string_view& text);           // removes and returns the first
std::vector<char32_t> Characters(std::string_view text);  // damaged bytes become U+FFFD
void Append(std::string& text, char32_t character);
std::string Lower(std::string_view text);  // Latin, Greek, Cyrillic and full-width letters
bool IsSpace(char32_t character);
std::string_view Trim(std::string_view text);
std::vector<std::string> Split(std::string_view text, char separator);
int LineAt(std::string_view text, ptrdiff_t place);  // counted from 1
bool ToInt(std::string_view text, int& out);
bool ToFloat(std::string_view text, float& out);

// One value for a placeholder.
using Value = std::variant<int64_t, double, std::string, BigInt, DateTime>;
inline Value Arg(char value) {
    return std::string(1, value);
}
inline Value Arg(int value) {
    return int64_t(value);
}
inline Value Arg(int64_t value) {
    return value;
}
inline Value Arg(long long value) {
    return int64_t(value);
}
Value Arg(float value);  // 1.1f counts as 1.1, not as the nearest thing that a float can hold
inline Value Arg(double value) {
    return value;
}
inline Value Arg(std::string_view value) {
    return std::string(value);
}
inline Value Arg(const std::string& value) {
    return value;
}
inline Value Arg(const char* value) {
    return std::string(value);
}
inline Value Arg(const BigInt& value) {
    return value;
}
inline Value Arg(const DateTime& value) {
    return value;
}

// Fills "{0}", "{1:N0}", "{{", "}}". Codes: N0-N4, D1-D9, F0-F4, X, X2, P0-P2, pictures such as "#,00" and
// "0.0%", and date patterns of yyyy, yy, MM, dd, HH, mm and ss. Codes are ignored for texts. Halves round
// away from zero. Any format is allowed: a placeholder that can't be filled stays as it is.
std::string Fill(std::string_view format, const std::vector<Value>& values);
template <class... Args>
std::string Format(std::string_view format, const Args&... args) {
    return Fill(format, {Arg(args)...});
}

// Makes text that a player wrote harmless inside a text with markup: it looks the same and is no tag.
std::string Plain(std::string_view text);

}  // namespace Text
