#pragma once

#include <string>

#include "engine/base/big_int.h"

namespace FormatString {

// Writes a score of the arcade, such as 1,234,567. Scores of more than 12 digits use letter units, and a
// score of 0 is "-".
std::string TextScore(const BigInt& score);

}  // namespace FormatString
