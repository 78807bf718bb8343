/*
 * Renew sets a deadline, five minutes ahead or at the season's next turn if that is sooner, and
 * notes the guild and points that IsGood compares.
 */
#include "social/guild/ranking_age.h"

#include <algorithm>

#include "core/time_utils.h"
#include "store/families/guild.h"
#include "ui/plan/season_plate.h"

using DataHandler::guild;

bool RankingAge::IsGood() const {
    return TimeUtils::Now() < until_ && guild.joined->id == guild_ && guild.raid->point == points_;
}

void RankingAge::Renew() {
    constexpr double maxMinutes = 5;
    until_ = std::min(TimeUtils::Now().AddMinutes(maxMinutes), SeasonPlate::NextTurn());
    guild_ = guild.joined->id;
    points_ = guild.raid->point;
}
