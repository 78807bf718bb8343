#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/format_string.h"

// More formats for numbers, sizes and times. The game doesn't use them now; its screens use format_string.h.
namespace FormatString {

std::string TextBigNumberToFour(const BigInt& value);  // 1.234A, with A for thousands
std::string TextBigNumberToFive(const BigInt& value);  // 1.2345A, with A for ten thousands

std::string TextHex(int value);           // FF
std::string TextHexTwoDigits(int value);  // 0A
std::string TextTimeSpaced(int seconds);  // 01 : 02 : 05

std::string TextSmallPercent(int64_t hundredThousandths);       // 123.456%
std::string TextCountPerRedBlank(int have, int need);           // 4 / 5, with a red 4 if it isn't enough
std::string CombineWithSharps(const std::vector<Part>& parts);  // 1##3: a missing value leaves an empty text

std::string TextFileSize(int64_t bytes);       // 12KB, rounded down
std::string TextFileSizeExact(int64_t bytes);  // 1,023bytes, 1.5KB

}  // namespace FormatString
