#pragma once

#include <vector>

#include "data/records/currencies.h"
#include "data/records/events.h"
#include "data/records/goods.h"

struct EventServerReturn {
    std::vector<nGoods> result;
    std::optional<cEventItem> playEventTrade;
    std::optional<cEventItem> playEventRaise;
    std::optional<cEventItem> playEventRoulette;
    std::optional<cGoodsData> playCurrency;
    FIELDS(result, playEventTrade, playEventRaise, playEventRoulette, playCurrency)
};

struct EventRewardReturn {
    std::optional<cRewardEvent> playEventReward;
    FIELDS(playEventReward)
};
