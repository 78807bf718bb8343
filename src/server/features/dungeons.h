#pragma once

#include "data/records/answers/dungeons.h"
#include "data/records/battle_type.h"
#include "data/records/dungeons.h"
#include "server/call.h"

// Handles won and lost levels of the dungeons, and sweeps, which win a level without a fight. Wins and sweeps
// cost tickets, defeats don't. The Trial of Awakening and the robot lab need no tickets and can't be swept.
namespace Dungeons {

Reply<nDungeonResultReturn> HandleResult(Call& call, eBattleType dungeon, const nDungeonTryInfo& run);

template <eBattleType dungeon>
Reply<nDungeonResultReturn> HandleResultOf(Call& call, const nDungeonTryInfo& run) {
    return HandleResult(call, dungeon, run);
}
Reply<nDungeonResultReturn> HandleRobotLabResult(Call& call, const nDungeonTryInfo& run);

}  // namespace Dungeons
