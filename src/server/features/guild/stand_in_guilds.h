#pragma once

#include "server/call.h"

// What stand-ins do in guilds. They ask through the handlers that players use, and know no other way.
namespace StandInGuilds {

void Found(const Call& call);               // those of the table "standInGuilds", with their members
void BeginDay(const Call& call, int days);  // does what they would have done on the last ones

// Where the caller has asked a guild that a stand-in leads: after a minute he is in.
void LetIn(const Call& call);

}  // namespace StandInGuilds
