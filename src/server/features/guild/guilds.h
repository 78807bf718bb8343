#pragma once

#include "data/records/answers/guild.h"
#include "server/call.h"

// Lists, creates, joins, edits and leaves guilds.
namespace Guilds {

// Returns the caller's guild and his state in it. Before that, lets a stand-in accept his request to join,
// and replaces an absent leader.
Reply<nGuildInfo> Info(Call& call);

// `id` is 1 for the ranking and 0 for guilds with free places, the most recently active first. `status` is
// the page, from 0.
Reply<nGuildListReturn> List(Call& call, const nIdStatRequest& request);
Reply<nGuildListReturn> Search(Call& call, const nIdStr& request);
Reply<nGuildDetailReturn> Details(Call& call, const nIdCnt& request);

Reply<nGuildReturn> Create(Call& call, const cGuild& request);
Reply<nGuildReturn> Join(Call& call, const nIdCnt& request);
Reply<nIdLv> CancelRequest(Call& call, const nIdCnt& request);

Reply<nGuildSimpleReturn> CheckIn(Call& call, const nIdCnt& request);
Reply<nGuildSimpleReturn> SetMessage(Call& call, const nIdStr& request);
// Changes the notice, the emblem and the join type.
Reply<nGuildSimpleReturn> Edit(Call& call, const cGuild& request);

Reply<nGuildSimpleReturn> Leave(Call& call, const nIdCnt& request);
// Refuses while the guild has other members.
Reply<nGuildSimpleReturn> Disband(Call& call, const nIdCnt& request);

}  // namespace Guilds
