#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/format_string.h"

// Further forms of numbers, sizes and times, not used by the game today. Its screens go by format_string.h.
namespace FormatString {

std::string TextBigNumberToFour(const BigInt& value);  // four digits, units of a thousand: 1.234A
std::string TextBigNumberToFive(const BigInt& value);  // five digits, units of ten thousand: 1.2345A

std::string TextHex(int value);           // FF
std::string TextHexTwoDigits(int value);  // 0A
std::string TextTimeSpaced(int seconds);  // 01 : 02 : 05

std::string TextSmallPercent(int64_t rate);                     // 123.456%, from hundred-thousandths
std::string TextCountPerRedBlank(int have, int need);           // 4 / 5, red where it isn't enough
std::string CombineWithSharps(const std::vector<Part>& parts);  // 1##3: an absent one keeps its place

std::string TextFileSize(int64_t bytes);       // in whole KB, MB or GB, cut off
std::string TextFileSizeExact(int64_t bytes);  // 1,023bytes, 1.5KB

}  // namespace FormatString
