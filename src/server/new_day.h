#pragma once

#include "server/call.h"

// Begins a new day, week or month for the caller, at his first request in it: rewards that were reached and
// not claimed go into the mail, counters start over and entries are filled up. Returns whether it has changed
// the player.
bool BeginDay(Call& call);
