#pragma once

#include <vector>

#include "data/records/currencies.h"
#include "data/records/events.h"
#include "data/records/goods.h"

// The answer when the player spends an event's coins or claims a reward of the roulette. It has the state of
// that event only.
struct EventServerReturn {
    std::vector<nGoods> result;
    std::optional<cEventItem> playEventTrade;
    std::optional<cEventItem> playEventRaise;
    std::optional<cEventItem> playEventRoulette;
    std::optional<cGoodsData> playCurrency;
    FIELDS(result, playEventTrade, playEventRaise, playEventRoulette, playCurrency)
};

// The answer when the player claims the welcome gift, which arrives by mail.
struct EventRewardReturn {
    std::optional<cRewardEvent> playEventReward;
    FIELDS(playEventReward)
};
