#pragma once

#include "data/records/answers/arcade.h"
#include "data/records/answers/ranking.h"
#include "data/records/arcade.h"
#include "server/call.h"

// The arcade's weekly seasons. Each player's best score is ranked, and rewarded in the week after the season.
namespace Arcade {

Reply<nArcadeInfo> Season(Call& call);
Reply<nArcadePrevSeason> LastSeason(Call& call);
Reply<nArcadeResultReturn> HandleResult(Call& call, const nBattleResultRequest& report);
Reply<nRankRewGetReturn> ClaimRankReward(Call& call, const nIdCnt&);

// Saves a score of the caller, who may be a stand-in. Only his best score of the season counts.
void SaveScore(Call& call, const BigInt& score);

// Begins a week: the reward of last week's score can now be claimed. Returns the unclaimed rewards of older
// seasons. `lastDay` is the last day on which the caller played.
std::vector<nGoods> BeginWeek(Call& call, DateTime lastDay);

}  // namespace Arcade
