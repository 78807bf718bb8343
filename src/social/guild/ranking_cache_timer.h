#pragma once

#include "engine/base/date_time.h"

// Tells when a ranking must be fetched again: after some minutes, when a season ends, has results or begins,
// and when the player's guild has changed or won points.
class RankingCacheTimer {
public:
    bool IsFresh() const;
    void Restart();

private:
    DateTime expiresAt_;
    int guildId_ = 0, points_ = 0;
};
