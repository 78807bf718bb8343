#pragma once

#include <map>

#include "server/call.h"

// Players that the server makes up by the table "standIns", so that nobody is alone in a ranking or a guild.
// They are stored like all others, under accounts that nobody signs in to, and grow from day to day.
class StandIns {
public:
    // Creates or improves the stand-ins of the call's server, at the first request of a day. A server without
    // real players gets none. Uses a transaction of its own.
    void BeginDay(const Call& call);
    // Lets stand-ins act in guilds. Does nothing if they have already acted today.
    void BeginGuildDay(const Call& call);

private:
    std::map<int, DateTime> days_, guildDays_;  // The day of each server's last update.
};
