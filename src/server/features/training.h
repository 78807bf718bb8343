#pragma once

#include "data/records/answers/char_stats.h"
#include "data/records/answers/treasures.h"
#include "data/records/char_stats.h"
#include "data/records/treasures.h"
#include "server/call.h"

// Taking back level points, and leveling and selling treasures.
namespace Training {

Reply<nCharEnhancePointReturn> ResetPoints(Call& call);
Reply<nTreasureEnhanceReturn> EnhanceTreasure(Call& call, const nIdEnhance& burst);
Reply<nTreasureSellReturn> SellTreasure(Call& call, const nIdCnt& request);

}  // namespace Training
