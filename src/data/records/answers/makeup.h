/*
 * Holds the answer about makeup, with the player's currencies and makeup state.
 */
#pragma once

#include "data/records/currencies.h"
#include "data/records/makeup.h"

struct nMakeupReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<cMakeup> playMakeup;
    FIELDS(playCurrency, playMakeup)
};
