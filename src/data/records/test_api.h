#pragma once

#include "data/records/endpoint.h"

struct nGoodsGet;
struct nIdCnt;

// What developers ask of a server that was started for them; any other refuses these paths.
namespace TestApi {

constexpr Endpoint<nIdCnt, nIdCnt> ResetMissions{"test/resetmission", Method::Post, Turn::OneAtATime};
constexpr Endpoint<nIdCnt, nGoodsGet> ResetAllGoods{"test/resetproperty", Method::Post, Turn::OneAtATime};
// The currency of that id.
constexpr Endpoint<nIdCnt, nGoodsGet> ResetGoods{"test/resetpropertybyid", Method::Post, Turn::OneAtATime};

}  // namespace TestApi
