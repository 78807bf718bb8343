#pragma once

#include "data/records/answers/guild.h"
#include "data/records/guild.h"
#include "server/call.h"

// What members do for their guild day by day. Each player's own document holds what he has done and has left
// to do, so a change of guild resets nothing.
namespace GuildActivities {

Reply<nGuildQuestReturn> ClaimQuests(Call& call, const nIdCnts& request);
Reply<nGuildFacilityReturn> Donate(Call& call, const nIdCnt& request);  // `cnt` 1: for gems

std::vector<nGoods> TakeUnclaimed(Call& call);  // what the day's quests still owe as it ends
void BeginDay(nPlayData& play, DateTime now);

}  // namespace GuildActivities
