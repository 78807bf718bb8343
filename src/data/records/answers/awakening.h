/*
 * Holds the answer to an awakening, which brings the currencies together with the new awakening
 * state.
 */
#pragma once

#include "data/records/awakening.h"
#include "data/records/currencies.h"

struct nCharAwakenReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<cAwakenData> playAwaken;
    FIELDS(playCurrency, playAwaken)
};
