/*
 * Holds the answers about supplies and the armor that comes from them. Opening offers several
 * pieces, selecting settles on one, and dismantling brings the lists of what is left. The player's
 * supply state comes with each answer except the one that offers the pieces.
 */
#pragma once

#include <vector>

#include "data/records/armor.h"
#include "data/records/currencies.h"
#include "data/records/play_records.h"
#include "data/records/supply.h"

struct nSupplyResult {
    std::optional<cGoodsData> playCurrency;
    // Has the same type as playCurrency, so only the name tells the two apart.
    std::optional<cGoodsData> playCurrencyUsed;
    std::optional<cSupplyData> playSupply;
    FIELDS(playCurrency, playCurrencyUsed, playSupply)
};

struct nSupplyOpenResult {
    std::vector<cArmor> result;  // The player selects one of them.
    FIELDS(result)
};

// Follows nSupplyOpenResult: playArmor is the piece that the player took from its list.
struct nSupplySelectResult {
    std::optional<cSupplyData> playSupply;
    std::optional<cArmor> playArmor;
    FIELDS(playSupply, playArmor)
};

struct nSupplyDissolveResult {
    std::optional<cSupplyData> playSupply;
    std::optional<cTotalRecord> playRecordTotal;
    // The pieces that weren't dismantled, in a list for each part of the armor.
    std::vector<cArmor> playArmorCap;
    // A list can't tell "not sent" from "no pieces left", since it is empty in both cases. The
    // optional records above can.
    std::vector<cArmor> playArmorUniform;
    std::vector<cArmor> playArmorBoot;
    std::vector<cArmor> playArmorHelmet;
    std::vector<cArmor> playArmorVest;
    std::vector<cArmor> playArmorGlove;
    FIELDS(playSupply, playRecordTotal, playArmorCap, playArmorUniform, playArmorBoot, playArmorHelmet,
           playArmorVest, playArmorGlove)
};
