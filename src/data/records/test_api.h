#pragma once

#include "data/records/endpoint.h"

struct nGoodsGet;
struct nIdCnt;

// Requests for developers. Servers that were started without `--test` refuse them.
namespace TestApi {

// Resets the missions of the guide, and the daily and repeat quests.
constexpr Queued<nIdCnt, nIdCnt> ResetMissions{"test/resetmission"};
// These two remove all currencies, or only the one whose id is `sid`.
constexpr Queued<nIdCnt, nGoodsGet> ResetAllGoods{"test/resetproperty"};
constexpr Queued<nIdCnt, nGoodsGet> ResetGoods{"test/resetpropertybyid"};

}  // namespace TestApi
