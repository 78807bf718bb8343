#pragma once

#include "data/records/answers/shop.h"
#include "data/records/shop.h"
#include "server/call.h"

// The offers of the shop and of the guild's shop.
namespace Shop {

// Resets the counts of limited purchases whose period is over.
void ResetOldPurchases(nPlayData& play, DateTime now);

Reply<nShopBuyReturn> Buy(Call& call, const nIdBuyCnt& request);

}  // namespace Shop
