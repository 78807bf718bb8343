#pragma once

#include <string>

#include "engine/base/big_int.h"

namespace FormatString {

// Writes a score of the arcade: 1,234,567, or in letter units where its digits have no room.
std::string TextScore(const BigInt& score);

}  // namespace FormatString
