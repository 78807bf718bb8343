#pragma once

#include "data/records/answers/guild.h"
#include "server/call.h"

// Decides requests to join, and appoints and banishes members. Officers (eAuthentication::Manager) can decide
// requests; all the rest needs the leader.
namespace GuildManagement {

Reply<nGuildJoinListReturn> ListRequests(Call& call, const nIdCnt& request);
// Accepts a single request, or declines any number of them.
Reply<nGuildJoinListReturn> DecideRequests(Call& call, const nIdsStatRequest& request);

// Appoints and dismisses officers, and hands over the leadership.
Reply<nGuildSimpleReturn> Appoint(Call& call, const nUserCode& request);
Reply<nGuildSimpleReturn> Banish(Call& call, const nUserCode& request);

}  // namespace GuildManagement
