#pragma once

#include "data/records/answers/events.h"
#include "data/records/answers/quests.h"
#include "data/records/events.h"
#include "data/records/quests.h"
#include "server/call.h"

// The quests of the growth challenge, the gift that everybody gets once, and the month's events: the
// exchange, the wheel and the seedling, which are paid with coins from the stages.
namespace Events {

Reply<QuestEventReturn> ClaimQuest(Call& call, const nIdLv& request);
Reply<QuestEventAllReturn> ClaimQuests(Call& call, const nIdCnts& request);
Reply<EventServerReturn> Trade(Call& call, const nIdBuyCnt& request);
Reply<EventServerReturn> Spin(Call& call);
Reply<EventServerReturn> ClaimSpinReward(Call& call, const nIdBuyCnt& request);
Reply<EventServerReturn> WaterSeedling(Call& call);
Reply<EventRewardReturn> ClaimGift(Call& call, const nIdLv& request);

// Returns the unclaimed rewards for spins and marks them as claimed. Returns none while the wheel is still
// open.
std::vector<nGoods> CollectUnclaimed(Player& player, const MasterTables& tables, DateTime now);

}  // namespace Events
