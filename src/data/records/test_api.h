#pragma once

#include "data/records/endpoint.h"

struct nGoodsGet;
struct nIdCnt;

// What developers ask of a server that was started for them; any other refuses these paths.
namespace TestApi {

constexpr Queued<nIdCnt, nIdCnt> ResetMissions{"test/resetmission"};
constexpr Queued<nIdCnt, nGoodsGet> ResetAllGoods{"test/resetproperty"};
// The currency of that id.
constexpr Queued<nIdCnt, nGoodsGet> ResetGoods{"test/resetpropertybyid"};

}  // namespace TestApi
