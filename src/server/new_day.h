#pragma once

#include "server/call.h"

// Begins the game's day, week and month for a player who comes for the first time since they changed:
// counters start over and entries are filled up. True when it did.
bool BeginDay(Player& player, const MasterTables& tables, DateTime now);
