#include "social/guild/ranking_age.h"

#include "core/time_utils.h"
#include "store/families/guild.h"

using DataHandler::guild;

bool RankingAge::IsGood() const {
    return TimeUtils::Now() < until_ && guild.joined->id == guild_ && guild.raid->point == points_;
}

void RankingAge::Renew() {
    constexpr double goodForMinutes = 5;
    until_ = TimeUtils::Now().AddMinutes(goodForMinutes);
    guild_ = guild.joined->id;
    points_ = guild.raid->point;
}
