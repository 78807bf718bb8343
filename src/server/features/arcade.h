#pragma once

#include "data/records/answers/arcade.h"
#include "data/records/answers/ranking.h"
#include "data/records/arcade.h"
#include "server/call.h"

// The arcade's weekly seasons. A season's best scores are ranked, and pay in the week after it.
namespace Arcade {

Reply<nArcadeInfo> Season(Call& call);
Reply<nArcadePrevSeason> LastSeason(Call& call);
Reply<nArcadeResultReturn> TakeResult(Call& call, const nBattleResultRequest& report);
Reply<nRankRewGetReturn> ClaimRank(Call& call, const nIdCnt&);

// What the caller has reached, as his own results and the days of stand-ins tell it. Only a better score
// changes anything.
void BookScore(Call& call, const BigInt& score);

// Begins a week: the reward of last week's score can now be claimed. Returns the unclaimed rewards of older
// seasons.
std::vector<nGoods> BeginWeek(Call& call, DateTime lastDay);

}  // namespace Arcade
