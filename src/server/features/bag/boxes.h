#pragma once

#include "data/records/answers/boxes.h"
#include "data/records/answers/player.h"
#include "data/records/boxes.h"
#include "server/call.h"

// Opens boxes. The device's saves tell the server how many the player has.
namespace Boxes {

Reply<nGoodsGet> Open(Call& call, const nIdCnt& request);
Reply<nBoxRewListReturn> Choices(Call& call, const nIdCnt& request);
Reply<nGoodsGet> OpenChosen(Call& call, const nIdBuyCnt& request);  // `cond` is the id of the choice.

}  // namespace Boxes
