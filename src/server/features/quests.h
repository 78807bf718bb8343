#pragma once

#include "data/records/answers/quests.h"
#include "data/records/common_records.h"
#include "data/records/quests.h"
#include "server/call.h"

struct nSystemData;

// Grants the rewards of daily and repeat quests and of the guide. Most of the progress comes with the
// player's saves. Many missions of the guide can only be checked by the device; the server believes it and
// rewards each mission once.
namespace Quests {

Reply<QuestDailyReturn> ClaimDaily(Call& call, const nIdCnt& request);
Reply<QuestDailyAllReturn> ClaimAllDaily(Call& call, const nIdCnts& request);
Reply<QuestRepeatReturn> ClaimRepeat(Call& call, const nIdCnt& request);  // Claims the reward `cnt` times.
Reply<QuestRepeatAllReturn> ClaimAllRepeat(Call& call, const nIdCnts& request);
// Claims the reward of the guide's current mission.
Reply<cQuestMissionReturn> ClaimMission(Call& call, const nIdCnt& request);

// Returns the unclaimed rewards of the ending day's daily quests, and marks them as claimed.
std::vector<nGoods> CollectUnclaimed(Call& call);

// A loaded player's progress in the guide is a row number, `missionLv`. It is stored as the `step` of the
// last claimed row, which stays the same if designers insert rows before it.
void RestoreGuideProgress(Player& player, const nSystemData& tables);
void StoreGuideProgress(Player& player, const nSystemData& tables);

}  // namespace Quests
