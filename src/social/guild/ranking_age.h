#pragma once

#include "engine/base/date_time.h"

// How long a ranking that was fetched is good: for some minutes, unless the season ends, or the player's
// guild has won points since or is another one.
class RankingAge {
public:
    bool IsGood() const;
    void Renew();

private:
    DateTime until_;
    int guild_ = 0, points_ = 0;
};
