/*
 * Restart notes the guild, its points and a deadline at most five minutes ahead; IsFresh compares
 * them with the present. Both read guild.joined and guild.raid, which must be set.
 */
#include "social/guild/ranking_cache_timer.h"

#include <algorithm>

#include "core/time_utils.h"
#include "store/families/guild.h"
#include "ui/plan/season_plate.h"

using DataHandler::guild;

bool RankingCacheTimer::IsFresh() const {
    return TimeUtils::Now() < staleAt_ && guild.joined->id == guildId_ && guild.raid->point == points_;
}

void RankingCacheTimer::Restart() {
    constexpr double minutes = 5;
    staleAt_ = std::min(TimeUtils::Now().AddMinutes(minutes), SeasonPlate::NextChange());
    guildId_ = guild.joined->id;
    points_ = guild.raid->point;
}
