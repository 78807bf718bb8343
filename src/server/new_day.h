#pragma once

#include "server/call.h"

// Begins a new day, week or month for the caller, at the first request in it that loads his `Player`: mails
// the rewards that he hasn't claimed, resets counters and refills tickets. Returns whether it has changed the
// player.
bool BeginDay(Call& call);

// Returns whether a fight costs nothing today, because it may have begun on the last day, which has left a
// try for it. That is so for one fight of each kind in the first minutes of a day. `ticketType` is the
// GoodsType of its tickets, or None for Horde Night.
bool UseLastDaysTry(Player& player, int ticketType, DateTime now);
