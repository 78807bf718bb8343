#pragma once

#include "data/records/armor.h"
#include "data/records/currencies.h"
#include "data/records/ledger.h"
#include "data/records/supply.h"

// Changes of the player's goods, which the server adds to an answer if the request has granted or charged
// something.
struct nServerGoodsChanges {
    std::optional<cLedger> playLedger;  // Grants and charges of the goods that the device owns.
    // All granted goods except currencies and armor. The client ignores those that are also in the ledger.
    std::optional<std::vector<nGoods>> granted;
    Rows<cArmor> grantedArmor;
    std::optional<cGoodsData> playCurrencyUsed;  // Missing if the answer has such a field itself.
    FIELDS(playLedger, granted, grantedArmor, playCurrencyUsed)
};

// All fields by which an answer can change the player's goods. The client reads them from all answers
// except those to a Method::Get, before the code that has sent the request continues.
struct nGoodsChanges : nServerGoodsChanges {
    std::optional<cGoodsData> playCurrency;
    std::optional<cSupplyData> playSupply;
    // What the answer lists as received. These only count if the server keeps no ledger.
    std::vector<nGoods> result, rewards;
    FIELDS_AFTER(nServerGoodsChanges, playCurrency, playSupply, result, rewards)
};
