#pragma once

#include "data/records/answers/guild.h"
#include "data/records/answers/ranking.h"
#include "data/records/guild.h"
#include "data/records/ranking.h"
#include "server/call.h"

// Raids of guilds, and their weekly seasons. A season's points stay with the guild for which they were won.
// At its end the ranking is saved. A player who fought and is still a member at that time can claim his
// reward until the next season ends, as long as he is in any guild. If he hasn't claimed it by then, it is
// mailed to him.
namespace Raid {

Reply<nGuildSosResultReturn> HandleResult(Call& call, const nBattleResultRequest& report);
Reply<nGuildRank> GuildRanking(Call& call);
// `sid` is any guild's id. `cnt` is 1 for this season and 0 for the last one.
Reply<nGuildMemberRank> MemberRanking(Call& call, const nIdBuyCnt& request);
Reply<nRankRewGetReturn> ClaimSeasonReward(Call& call, const nIdCnt&);

cGuildSosPlay CallerState(const Call& call);        // Also tells whether a reward can be claimed.
cGuildSos GuildState(const Call& call, int guild);  // Returns the points of the current season.

// Saves the results of a season, at the first request about guilds after its end. Then mails the unclaimed
// rewards of the seasons before it.
class Seasons {
public:
    void EndIfDue(const Call& call);  // Uses a transaction of its own.
    // Returns whether EndIfDue must be called even if the request isn't about guilds, because players may
    // have unclaimed rewards from before the last season. Checks it once a season, and returns false after
    // that.
    bool MustMailRewards(const Call& call);

private:
    DateTime endedSeason_, checkedSeason_;
};

}  // namespace Raid
