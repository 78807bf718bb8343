#pragma once

#include "data/records/answers/char_stats.h"
#include "data/records/answers/treasures.h"
#include "data/records/char_stats.h"
#include "data/records/treasures.h"
#include "server/call.h"

// Resets level points, enhances treasures, and sells their spare copies.
namespace PointsAndTreasures {

Reply<nCharEnhancePointReturn> ResetPoints(Call& call);
Reply<nTreasureEnhanceReturn> EnhanceTreasure(Call& call, const nIdEnhance& request);
Reply<nTreasureSellReturn> SellTreasure(Call& call, const nIdCnt& request);

}  // namespace PointsAndTreasures
