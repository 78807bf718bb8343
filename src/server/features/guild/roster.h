#pragma once

#include <string>
#include <vector>

#include "data/records/guild.h"
#include "server/database.h"

// The membership of guilds: asking, entering, leaving, leading. A player is told of what others decided about
// him the next time that he looks at guilds.
namespace Roster {

enum class By { Himself, Others };

void Ask(Database& database, int64_t player, int guild, DateTime now);  // waits to be let in
void Enter(Database& database, int64_t player, int guild, eAuthentication role, DateTime now, By by);
void Leave(Database& database, int64_t player, eJoin becomes, By by);

// Turns down the requests that meet the condition, and returns how many there were.
int Decline(Database& database, const std::string& condition, const std::vector<Database::Value>& values);
void DeclineOld(Database& database, DateTime now);  // those that nobody has decided for days

void Close(Database& database, int guild);

void HandOver(Database& database, int guild, int64_t from, int64_t to);
// After the leader's player was deleted: appoints another member, or closes the guild if there is none.
void FindLeader(Database& database, int guild);
// Replaces a leader who hasn't been seen for a week by a player who has. That may be the caller, `asking`.
void ReplaceAbsentLeader(Database& database, int guild, int64_t asking, DateTime now);

}  // namespace Roster
