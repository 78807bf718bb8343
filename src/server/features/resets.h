#pragma once

#include "data/records/answers/player.h"
#include "data/records/common_records.h"
#include "server/call.h"

// Resets for developers, who want to test something again. See ServerSettings::testPaths.
namespace Resets {

Reply<nIdCnt> Missions(Call& call, const nIdCnt&);  // Resets the guide, and daily and repeat quests.
// These two remove all currencies, or one of them.
Reply<nGoodsGet> AllGoods(Call& call, const nIdCnt&);
Reply<nGoodsGet> Goods(Call& call, const nIdCnt& currency);

}  // namespace Resets
