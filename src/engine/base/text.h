#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/big_int.h"
#include "engine/base/date_time.h"

// Functions for UTF-8 texts. Lengths are in UTF-16 units, like the limits on names and messages, and no
// function splits a character.
namespace Text {

int Length(std::string_view text);
std::string Cut(std::string_view text, int maxLength);
char32_t ReadCharacter(std::string_view& text);    // Removes the first character and returns it.
std::u32string Characters(std::string_view text);  // Invalid bytes become U+FFFD.
void Append(std::string& text, char32_t character);
// Converts Western European, Greek, Cyrillic and full-width letters.
std::string ToLower(std::string_view text);
bool IsSpace(char32_t character);
std::string_view Trim(std::string_view text);
std::vector<std::string> Split(std::string_view text, char separator);
int LineAt(std::string_view text, ptrdiff_t offset);  // Returns 1 for the first line.
bool ToInt(std::string_view text, int& out);
bool ToFloat(std::string_view text, float& out);

// A value for a placeholder, which Arg makes from other types.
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
Value Arg(float value);  // Converts 1.1f to exactly 1.1 and not to 1.10000002.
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

// Replaces placeholders such as "{0}" and "{1:N0}", and writes "{{" and "}}" as single braces. Numbers have
// codes: N2 and F2 write two decimals, with and without commas between the thousands, P2 writes a fraction as
// percent with two decimals, D2 writes at least two digits, and X2 does so in hexadecimal. They also have
// patterns such as "#,00" and "0.0%". Dates have patterns of yyyy, yy, MM, dd, HH, h, mm, ss and tt (AM or
// PM). Texts ignore the code. Halves are rounded away from zero. A placeholder that can't be replaced stays
// unchanged.
std::string Fill(std::string_view format, const std::vector<Value>& values);
template <class... Args>
std::string Format(std::string_view format, const Args&... args) {
    return Fill(format, {Arg(args)...});
}

// Prevents tags in a text that a player wrote, for use inside a text with markup. The text looks the same.
std::string EscapeMarkup(std::string_view text);

}  // namespace Text
