#pragma once

#include "server/call.h"

// Moves the caller's dates back if the server's clock was ahead at his last request and has been corrected
// since. Otherwise gifts, supply crates and much else would wait until the wrong date really comes. Returns
// whether the dates have changed.
bool MoveDatesBack(Call& call);
