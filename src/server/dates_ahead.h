#pragma once

#include "server/call.h"

// Moves the caller's dates back if the server's clock was ahead when he was last here and has been set right
// since. Otherwise gifts, crates and much else would wait until the wrong date really comes. Returns whether
// it was so.
bool MoveDatesBack(Call& call);
