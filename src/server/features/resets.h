#pragma once

#include "data/records/answers/player.h"
#include "data/records/shapes.h"
#include "server/call.h"

// What developers begin anew, to try it again. See ServerSettings::testPaths.
namespace Resets {

Reply<nIdCnt> Missions(Call& call, const nIdCnt&);  // the guide and the quests
Reply<nGoodsGet> AllGoods(Call& call, const nIdCnt&);
Reply<nGoodsGet> Goods(Call& call, const nIdCnt& currency);

}  // namespace Resets
