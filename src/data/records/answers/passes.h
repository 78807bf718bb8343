/*
 * Holds the answer to claiming a reward of a pass: the goods, the currencies and the state of that
 * one pass.
 */
#pragma once

#include <vector>

#include "data/records/currencies.h"
#include "data/records/goods.h"
#include "data/records/passes.h"

struct nPassRewardReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<sPassPlay> playPass;
    std::vector<nGoods> result;
    FIELDS(playCurrency, playPass, result)
};
