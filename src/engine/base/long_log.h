#pragma once

#include <string_view>

#include "engine/base/log.h"

namespace Log {

// Writes a text that may be too long for one line of the device's log. A text of more than 511 characters
// becomes several lines of at most 500. Skips an empty text.
void WriteLong(LogLevel level, std::string_view text);

}  // namespace Log
