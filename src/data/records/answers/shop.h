/*
 * The answer to BuyOffer: currencies, supply and shop state. Each part is optional, so check it
 * before reading.
 */
#pragma once

#include "data/records/currencies.h"
#include "data/records/shop.h"
#include "data/records/supply.h"

struct nShopBuyReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<cGoodsData> playCurrencyUsed;
    std::optional<cSupplyData> playSupply;
    std::optional<sShopPlay> playShop;
    FIELDS(playCurrency, playCurrencyUsed, playSupply, playShop)
};
