#pragma once

#include <string>
#include <vector>

#include "data/records/guild.h"
#include "server/database.h"

// Changes the members and the leader of guilds. A player learns what others have decided about him when he
// opens the guild screen the next time.
namespace Roster {

// Says whether the player himself decided a change, or others.
enum class DecidedBy { Player, Others };

void AddRequest(Database& database, int64_t player, int guild, DateTime now);
void AddMember(Database& database, int64_t player, int guild, eAuthentication role, DateTime now,
               DecidedBy decidedBy);
void RemoveMember(Database& database, int64_t player, eJoin newState, DecidedBy decidedBy);

// Declines the requests to join that meet the SQL condition, and returns how many there were.
int DeclineRequests(Database& database, const std::string& condition,
                    const std::vector<Database::Value>& values);
void DeclineOldRequests(Database& database, DateTime now);  // Declines those that are three days old.

void DeleteGuild(Database& database, int guild);

void HandOverLeadership(Database& database, int guild, int64_t from, int64_t to);
// Called after a member was deleted from the server. Appoints a new leader if he led the guild, or deletes
// the guild if it is empty.
void ReplaceDeletedLeader(Database& database, int guild);
// If the leader hasn't been seen for a week, appoints a member who has, but never a stand-in. `caller` counts
// as seen.
void ReplaceAbsentLeader(Database& database, int guild, int64_t caller, DateTime now);

}  // namespace Roster
