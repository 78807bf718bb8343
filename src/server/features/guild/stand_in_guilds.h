#pragma once

#include "server/call.h"

// What stand-ins do in guilds. They use the same handlers as players.
namespace StandInGuilds {

void Found(const Call& call);               // those of the table "standInGuilds", with their members
void BeginDay(const Call& call, int days);  // does what is due for the last `days` days, today included

// Accepts the caller's request to a guild that a stand-in leads, once it is a minute old.
void LetIn(const Call& call);

}  // namespace StandInGuilds
