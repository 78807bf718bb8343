#pragma once

#include "server/call.h"

// Begins the game's day, week and month for the caller who comes for the first time since they changed:
// rewards that were reached and not claimed go into the mail, counters start over and entries are filled up.
// True when it did.
bool BeginDay(Call& call);
