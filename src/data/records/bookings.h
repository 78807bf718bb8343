#pragma once

#include "data/records/armor.h"
#include "data/records/currencies.h"
#include "data/records/ledger.h"
#include "data/records/supply.h"

// What the server adds to an answer beside its own fields, when its request has granted or taken something.
struct nBookingNews {
    std::optional<cLedger> playLedger;           // of the goods that the device owns
    std::optional<std::vector<nGoods>> granted;  // all others, but for those of the records below and armor
    Rows<cArmor> grantedArmor;
    std::optional<cGoodsData> playCurrencyUsed;  // where the answer has no room for it
    FIELDS(playLedger, granted, grantedArmor, playCurrencyUsed)
};

// All that any answer may say of what the player holds. The client takes it from every request that changes
// something, before the caller goes on.
struct nBookings : nBookingNews {
    std::optional<cGoodsData> playCurrency;
    std::optional<cSupplyData> playSupply;
    FIELDS_AFTER(nBookingNews, playCurrency, playSupply)
};
