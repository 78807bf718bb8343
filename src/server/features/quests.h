#pragma once

#include "data/records/answers/quests.h"
#include "data/records/quests.h"
#include "data/records/shapes.h"
#include "server/call.h"

struct nSystemData;

// Rewards of daily and repeat quests and of the guide. What the player has done is what his saves have told;
// the guide's steps, many of which only the device can judge, are believed: each pays once.
namespace Quests {

Reply<QuestDailyReturn> ClaimDaily(Call& call, const nIdCnt& request);
Reply<QuestDailyAllReturn> ClaimAllDaily(Call& call, const nIdCnts& request);
Reply<QuestRepeatReturn> ClaimRepeat(Call& call, const nIdCnt& request);  // `cnt` times at once
Reply<QuestRepeatAllReturn> ClaimAllRepeat(Call& call, const nIdCnts& request);
Reply<cQuestMissionReturn> ClaimMission(Call& call, const nIdCnt& request);  // the current one

std::vector<nGoods> TakeUnclaimed(Call& call);  // what the day's quests still owe as it ends

// A player's place in the guide is counted in rows while he is loaded. He is stored with the last row's
// lasting number, as new rows may have come before his place when he returns.
void FindPlace(Player& player, const nSystemData& tables);
void NotePlace(Player& player, const nSystemData& tables);

}  // namespace Quests
