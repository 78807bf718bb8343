/*
 * Holds the answers about the player himself and the general answer for granted goods, which
 * others extend, such as nMailGetReturn. A member is sent only if FIELDS names it.
 */
#pragma once

#include <vector>

#include "data/records/common_records.h"
#include "data/records/currencies.h"
#include "data/records/goods.h"
#include "data/records/play_records.h"
#include "data/records/player.h"
#include "data/records/supply.h"

struct nPlayPresetReturn {
    std::optional<cPlayPreset> playPreset;
    FIELDS(playPreset)
};

// A new name changes the player's data, and can also change the currencies and the total records,
// so all of them come along.
struct nNameChangeReturn {
    std::optional<cPlayData> playUser;
    std::optional<cGoodsData> playCurrency;
    std::optional<cGoodsData> playCurrencyUsed;
    std::optional<cTotalRecord> playRecordTotal;
    FIELDS(playUser, playCurrency, playCurrencyUsed, playRecordTotal)
};

// The answer to many requests that grant goods.
struct nGoodsGet {
    // The states are optional because the requests that share this answer don't all change the
    // same ones.
    std::optional<cPlayData> playUser;
    std::optional<cGoodsData> playCurrency;
    std::optional<cGoodsData> playCurrencyUsed;
    std::optional<cSupplyData> playSupply;
    // The granted goods themselves, while the fields above hold states of the player.
    std::vector<nGoods> result;
    FIELDS(playUser, playCurrency, playCurrencyUsed, playSupply, result)
};

// Not used.
struct nLvUp {
    std::optional<cPlayData> playUser;
    std::optional<cGoodsData> playCurrency;
    std::optional<nIdLvInfo> result;
    FIELDS(playUser, playCurrency, result)
};
