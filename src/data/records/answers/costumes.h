/*
 * Holds the answers about costumes and their colors. An answer brings the player's currencies and
 * costume state as whole records rather than as differences.
 */
#pragma once

#include <vector>

#include "data/records/common_records.h"
#include "data/records/currencies.h"
#include "data/records/player.h"

struct nCostumeReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<cPlayCostume> playCostumeInfo;
    FIELDS(playCurrency, playCostumeInfo)
};

// Not used.
struct nColorComposeReturn {
    // The colors are counted by id, in a separate list for hair, top and eyes.
    int result = 0;
    std::vector<nIdCnt> playColorHair;
    std::vector<nIdCnt> playColorTop;
    std::vector<nIdCnt> playColorEye;
    FIELDS(result, playColorHair, playColorTop, playColorEye)
};
