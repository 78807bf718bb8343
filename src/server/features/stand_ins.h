#pragma once

#include <map>

#include "server/call.h"

// Players that the server makes up by the table "standIns", so that nobody is alone in a ranking or a guild.
// They are stored like all others, under accounts that nobody signs in to, and grow from day to day.
class StandIns {
public:
    // Creates or improves the stand-ins of one game server (Call::server), at its first request of a day. A
    // game server without real players gets none. Uses a transaction of its own.
    void BeginDay(const Call& call);
    // Lets stand-ins act in guilds. Does nothing if they have already acted today.
    void BeginGuildDay(const Call& call);

private:
    // For each game server, the day on which its stand-ins were last improved, and last acted in guilds.
    std::map<int, DateTime> days_, guildDays_;
};
