#pragma once

#include <string_view>

#include "engine/base/log.h"

namespace Log {

// For texts that the device's log would cut: writes them as lines of 500 characters. An empty one isn't
// written.
void WriteLong(LogLevel level, std::string_view text);

}  // namespace Log
