/*
 * Holds the answers about pets and their searches.
 */
#pragma once

#include <vector>

#include "data/records/common_records.h"
#include "data/records/currencies.h"
#include "data/records/goods.h"
#include "data/records/pets.h"

struct nSearchReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<cPetSearch> playPetSearch;
    // The goods found are named `rewards` here, but `result` in nPetsReturn. The names differ by
    // answer and must stay as they are.
    std::vector<nGoods> rewards;
    FIELDS(playCurrency, playPetSearch, rewards)
};

struct nPetReturn {
    std::optional<cGoodsData> playCurrency;
    // One pet only; nPetsReturn has a list under this name.
    std::optional<nIdLvInfo> playPet;
    FIELDS(playCurrency, playPet)
};

// Not used.
struct nPetsReturn {
    std::vector<nGoods> result;
    std::vector<nIdLvInfo> playPet;
    FIELDS(result, playPet)
};
