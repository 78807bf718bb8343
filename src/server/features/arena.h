#pragma once

#include <optional>

#include "data/records/answers/pvp.h"
#include "data/records/answers/ranking.h"
#include "data/records/pvp.h"
#include "server/call.h"

// Duels against the stored heroes of others, with tickets, points, tiers and their rewards. A player whose
// hero is beaten as an opponent loses nothing.
namespace Arena {

Reply<nIdCnt> HandleFighter(Call& call, const dPvpSpec& hero);  // Checks the hero and saves him.
Reply<nRank> Ranks(Call& call, const nIdLv&);
dRank CallerRank(const Call& call);
Reply<nPvpJoinReturn> Join(Call& call, const nIdCnt&);  // Starts a duel, which costs a ticket.
Reply<nPvpBattleReturn> HandleResult(Call& call, const nPvpBattleRequest& report);
// Both grant all rewards that the caller has earned, whatever the request names.
Reply<nPvpRewReturn> ClaimDuelRewards(Call& call, const nIdLv&);
Reply<nPvpRewReturn> ClaimTierRewards(Call& call, const nIdLv&);

// Restarts the count of the week's duels. Returns the unclaimed rewards for the old count.
std::vector<nGoods> BeginWeek(Call& call);

// Returns the hero that others fight, if the player has sent one.
std::optional<dPvpSpec> FighterOf(const Call& call, int64_t player);

// The server also calls these two for stand-ins.
void SaveFighter(Call& call, const dPvpSpec& hero);  // Others fight this hero from now on.
void SavePoints(Call& call, int points);             // Also updates the rank and the tier.

}  // namespace Arena
