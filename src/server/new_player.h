#pragma once

#include "server/call.h"

// Adds the records and rows that the tables ask for and the player doesn't have yet: all of them for a new
// player, and those that designers have added meanwhile for a returning one. Begins new events, and removes
// quests that the tables no longer have.
void CompletePlayer(Player& player, const MasterTables& tables, DateTime now);

// Returns a new player for this server.
Player NewPlayer(Call& call, int server);
