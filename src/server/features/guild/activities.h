#pragma once

#include "data/records/answers/guild.h"
#include "data/records/guild.h"
#include "server/call.h"

// The daily quests and donations of guild members. The progress is in each player's document, so a change of
// guild resets nothing.
namespace GuildActivities {

Reply<nGuildQuestReturn> ClaimQuests(Call& call, const nIdCnts& request);
Reply<nGuildFacilityReturn> Donate(Call& call, const nIdCnt& request);  // Free if `cnt` is 0; 1 costs gems.

// Returns the unclaimed rewards of the day that ends, and marks them as claimed.
std::vector<nGoods> CollectUnclaimed(Call& call);
void BeginDay(nPlayData& play, DateTime now);

}  // namespace GuildActivities
