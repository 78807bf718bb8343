#pragma once

#include "data/records/answers/tower.h"
#include "data/records/tower.h"
#include "server/call.h"

// The tower, whose floors are cleared one after the other.
namespace Tower {

Reply<nTowerJoinReturn> Join(Call& call, const nIdLv& floor);  // Returns the enemies on the next floor.
// Handles the result of the floor that was joined last. It counts once.
Reply<nTowerResultReturn> HandleResult(Call& call, const nBattleResultRequest& report);

}  // namespace Tower
