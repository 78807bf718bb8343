#pragma once

#include "data/records/answers/tower.h"
#include "data/records/tower.h"
#include "server/call.h"

// The tower, whose floors are cleared one after the other.
namespace Tower {

// Begins a fight on a floor, which must be the player's next one, and returns its enemies.
Reply<nTowerJoinReturn> Join(Call& call, const nIdLv& floor);
// Handles the result of the floor that was joined last. It counts once.
Reply<nTowerResultReturn> HandleResult(Call& call, const nBattleResultRequest& report);

}  // namespace Tower
