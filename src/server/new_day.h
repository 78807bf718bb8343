#pragma once

#include "server/call.h"

// Begins a new day, week or month for the caller, at the first request in it that loads his `Player`: mails
// the rewards that he hasn't claimed, resets counters and refills tickets. Returns whether it has changed the
// player.
bool BeginDay(Call& call);
