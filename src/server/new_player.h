#pragma once

#include "server/call.h"

// Gives the player whatever the tables ask for and it doesn't have yet: all of it to a new one, and what
// designers added meanwhile to one that comes back.
void Complete(Player& player, const MasterTables& tables, DateTime now);

// The player that starts today on that server.
Player NewPlayer(Call& call, int server);
