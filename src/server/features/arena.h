#pragma once

#include <optional>

#include "data/records/answers/pvp.h"
#include "data/records/answers/ranking.h"
#include "data/records/pvp.h"
#include "server/call.h"

// Duels against the stored heroes of others, with tickets, points, tiers and their rewards. A player whose
// hero is beaten as an opponent loses nothing.
namespace Arena {

Reply<nIdCnt> TakeFighter(Call& call, const dPvpSpec& hero);
Reply<nRank> Ranks(Call& call, const nIdLv&);
dRank OwnRank(const Call& call);  // the caller's, as it is now
Reply<nPvpJoinReturn> Join(Call& call, const nIdCnt&);
Reply<nPvpBattleReturn> Judge(Call& call, const nPvpBattleRequest& report);
// Both grant all rewards that were reached, whatever the request names.
Reply<nPvpRewReturn> ClaimDuels(Call& call, const nIdLv&);
Reply<nPvpRewReturn> ClaimTier(Call& call, const nIdLv&);

std::vector<nGoods> BeginWeek(Call& call);  // returns the unclaimed rewards of the last one

std::optional<dPvpSpec> FighterOf(const Call& call, int64_t player);  // the hero that others meet

// Save the caller's progress, for his own requests and for the days of stand-ins.
void BookFighter(Call& call, const dPvpSpec& hero);  // the hero that others meet from now on
void BookPoints(Call& call, int points);             // with the tier that they bring

}  // namespace Arena
