#include "social/guild/ranking_cache_timer.h"

#include "core/time_utils.h"
#include "store/families/guild.h"

using DataHandler::guild;

bool RankingCacheTimer::IsFresh() const {
    return TimeUtils::Now() < staleAt_ && guild.joined->id == guildId_ && guild.raid->point == points_;
}

void RankingCacheTimer::Restart() {
    constexpr double minutes = 5;
    staleAt_ = TimeUtils::Now().AddMinutes(minutes);
    guildId_ = guild.joined->id;
    points_ = guild.raid->point;
}
