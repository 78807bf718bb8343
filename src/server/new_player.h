#pragma once

#include <cstdint>
#include <string_view>

#include "server/call.h"

// The player that starts today on that server, with all that the tables ask for.
Player NewPlayer(Call& call, int server);

uint32_t HashOf(std::string_view text);  // the same on every machine
