#pragma once

#include "data/records/answers/guild.h"
#include "server/call.h"

// What a guild's leader does, and with the requests his officers, too.
namespace Members {

Reply<nGuildJoinListReturn> Requests(Call& call, const nIdCnt& request);
Reply<nGuildJoinListReturn> Decide(Call& call, const nIdsStatRequest& request);

Reply<nGuildSimpleReturn> Appoint(Call& call, const nUserCode& request);  // also dismisses and hands over
Reply<nGuildSimpleReturn> Banish(Call& call, const nUserCode& request);

}  // namespace Members
