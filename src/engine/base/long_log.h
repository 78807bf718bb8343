#pragma once

#include <string_view>

#include "engine/base/log.h"

namespace Log {

// Writes a text, in several lines if it is too long for one line of the device's log. Skips an empty text.
// Not used by the game today.
void WriteLong(LogLevel level, std::string_view text);

}  // namespace Log
