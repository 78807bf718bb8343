#pragma once

#include "engine/base/date_time.h"

// Tells when a ranking must be fetched again: after some minutes, at the end of the season, or when the
// player's guild has changed or won points.
class RankingCacheTimer {
public:
    bool IsFresh() const;
    void Restart();

private:
    DateTime expiresAt_;
    int guildId_ = 0, points_ = 0;
};
