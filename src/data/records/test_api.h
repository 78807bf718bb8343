#pragma once

#include "data/records/endpoint.h"

struct nGoodsGet;
struct nIdCnt;

// Requests for developers. Servers that were started without `--test` refuse them.
namespace TestApi {

constexpr Queued<nIdCnt, nIdCnt> ResetMissions{"test/resetmission"};
constexpr Queued<nIdCnt, nGoodsGet> ResetAllGoods{"test/resetproperty"};
// Resets one currency. `sid` is its id.
constexpr Queued<nIdCnt, nGoodsGet> ResetGoods{"test/resetpropertybyid"};

}  // namespace TestApi
