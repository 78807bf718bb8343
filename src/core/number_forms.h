#pragma once

#include <cstdint>
#include <string>

#include "engine/base/big_int.h"

// Further forms of numbers, sizes and times, for whoever wants them more exactly or more plainly than the
// screens, which go by format_string.h.
namespace FormatString {

std::string TextBigNumberToFour(const BigInt& value);  // four digits, units of a thousand: 1.234A
std::string TextBigNumberToFive(const BigInt& value);  // five digits, units of ten thousand: 1.2345A

std::string TextHex(int value);           // FF
std::string TextHexTwoDigits(int value);  // 0A
std::string TextTimeSpaced(int seconds);  // 01 : 02 : 05

std::string TextFileSize(int64_t bytes);       // in whole KB, MB or GB, cut off
std::string TextFileSizeExact(int64_t bytes);  // 1,023bytes, 1.5KB

}  // namespace FormatString
