#pragma once

#include "engine/base/date_time.h"

// Tells when a ranking must be fetched again: after some minutes, when the season changes, and when the
// player has joined another guild or won points for his guild.
class RankingCacheTimer {
public:
    bool IsFresh() const;
    void Restart();  // Call it when the ranking has been fetched.

private:
    DateTime staleAt_;
    int guildId_ = 0, points_ = 0;  // The player's guild and its points when the ranking was fetched.
};
