#pragma once

#include <optional>
#include <vector>

#include "data/records/guild.h"
#include "server/call.h"

// Guilds as the database has them. Who is in a guild, and as what, stands in rows alone: so one member's
// request never touches another's document, and what a document says of a guild is filled in by Tell.
namespace GuildRecords {

struct Membership {
    int guild = 0;
    eAuthentication role = eAuthentication::Normal;
};

std::optional<Membership> Of(const Call& call);  // the caller's; none without a guild

cGuild Guild(const Call& call, int guild);  // of level 0 where there is none any more
std::vector<cGuildFacility> Facilities(const Call& call, int guild);
cGuildPlay Play(const Call& call);  // the caller's membership, or what he waits for

// The caller's guild as it is now, for an answer with all that he has.
void Tell(const Call& call, nPlayData& data);

void AddExp(const Call& call, int guild, int exp);
void AddFacilityExp(const Call& call, int guild, int facility, int exp);  // 1 gun, 2 aid, 3 food, 4 cash

}  // namespace GuildRecords
