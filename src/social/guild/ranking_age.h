#pragma once

#include "engine/base/date_time.h"

// Tells when a ranking must be fetched again: after some minutes, at the end of the season, or when the
// player's guild has changed or won points.
class RankingAge {
public:
    bool IsGood() const;
    void Renew();

private:
    DateTime until_;
    int guild_ = 0, points_ = 0;
};
