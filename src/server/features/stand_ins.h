#pragma once

#include <map>

#include "server/call.h"

// Players that the server makes up by the table "standIns", so that nobody is alone in a ranking or a guild.
// They are stored like all others, under accounts that nobody signs in to, and grow from day to day.
class StandIns {
public:
    // Makes and moves on those of the request's server, in a transaction of its own, where its first request
    // of the day has come. A server without players has none.
    void BeginDay(const Call& call);
    // The same for what they do in guilds, where somebody asks for guilds.
    void BeginGuildDay(const Call& call);

private:
    std::map<int, DateTime> days_, guildDays_;  // for which that is done, by server
};
