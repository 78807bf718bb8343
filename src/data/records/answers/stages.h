/*
 * The answer to ClearStage, with the player's data as an optional part.
 */
#pragma once

#include "data/records/player.h"

struct nStageReturn {
    std::optional<cPlayData> playUser;
    FIELDS(playUser)
};
