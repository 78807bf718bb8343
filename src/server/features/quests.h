#pragma once

#include "data/records/answers/quests.h"
#include "data/records/quests.h"
#include "data/records/shapes.h"
#include "server/call.h"

// Rewards of daily and repeat quests and of the guide. What the player has done is what his saves have told;
// the guide's steps, many of which only the device can judge, are believed: each pays once.
namespace Quests {

Reply<QuestDailyReturn> ClaimDaily(Call& call, const nIdCnt& request);
Reply<QuestDailyAllReturn> ClaimAllDaily(Call& call, const nIdCnts& request);
Reply<QuestRepeatReturn> ClaimRepeat(Call& call, const nIdCnt& request);  // `cnt` times at once
Reply<QuestRepeatAllReturn> ClaimAllRepeat(Call& call, const nIdCnts& request);
Reply<cQuestMissionReturn> ClaimMission(Call& call, const nIdCnt& request);  // the current one

std::vector<nGoods> TakeUnclaimed(Call& call);  // what the day's quests still owe as it ends

}  // namespace Quests
