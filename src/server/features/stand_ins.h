#pragma once

#include <map>

#include "server/call.h"

// Players that the server makes up by the table "standIns", so that nobody is alone in a ranking or a guild.
// They are stored like all others, under accounts that nobody signs in to, and grow from day to day.
class StandIns {
public:
    // At the first request of a day: makes the stand-ins of that server, or lets them grow. A server without
    // players gets none. It has a transaction of its own.
    void BeginDay(const Call& call);
    // The same for what they do in guilds, at the first request of a day about guilds.
    void BeginGuildDay(const Call& call);

private:
    std::map<int, DateTime> days_, guildDays_;  // for which that is done, by server
};
