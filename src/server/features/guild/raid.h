#pragma once

#include "data/records/answers/guild.h"
#include "data/records/answers/ranking.h"
#include "data/records/guild.h"
#include "data/records/ranking.h"
#include "server/call.h"

// Raids of guilds, and their weekly seasons. A season's points stay with the guild for which they were won.
// At its end the ranking is saved. A player who fought and is still a member then can claim his share until
// the next season ends.
namespace Raid {

Reply<nGuildSosResultReturn> TakeResult(Call& call, const nBattleResultRequest& report);
Reply<nGuildRank> Guilds(Call& call);
Reply<nGuildMemberRank> Members(Call& call, const nIdBuyCnt& request);  // of any guild (`sid`)
Reply<nRankRewGetReturn> ClaimSeason(Call& call, const nIdCnt&);

cGuildSosPlay PlayOf(const Call& call);          // the caller's, with what waits for him
cGuildSos StateOf(const Call& call, int guild);  // of the running season

// Adds the points for a raid that broke `steps` steps to the guild and to the caller, and returns them.
int BookRaid(const Call& call, int guild, int steps);

// Writes down the results of a season, at the first request about guilds after its end.
class Seasons {
public:
    void EndIfDue(const Call& call);  // in a transaction of its own
    // Looks once after each season whether players still have to get the rewards of one that nobody can claim
    // any more.
    bool LookForOwedMail(const Call& call);

private:
    DateTime ended_, looked_;
};

}  // namespace Raid
