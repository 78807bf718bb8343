#pragma once

#include "server/call.h"

// Lets stand-ins create guilds and act in them. They use the same handlers as players.
namespace StandInGuilds {

void CreateGuilds(const Call& call);  // Creates the guilds of the table "standInGuilds", with their members.
// Lets stand-ins in guilds check in, donate and raid for the last `days` days, today included. Also lets
// some stand-ins without a guild ask to join players' guilds.
void BeginDay(const Call& call, int days);

// Accepts the caller's request to join a guild that a stand-in leads, once it is a minute old.
void AcceptRequest(const Call& call);

}  // namespace StandInGuilds
