#pragma once

#include <string_view>

#include "engine/base/log.h"

namespace Log {

// Writes a text that may be too long for the device's log, as several lines of 500 characters if need be.
// Skips an empty text.
void WriteLong(LogLevel level, std::string_view text);

}  // namespace Log
