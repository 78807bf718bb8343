#pragma once

#include "data/records/answers/dungeons.h"
#include "data/records/battle_type.h"
#include "data/records/dungeons.h"
#include "server/call.h"

// Handles won, lost and swept levels of the dungeons. Only a win costs a ticket; the two trials need none.
namespace Dungeons {

Reply<nDungeonResultReturn> Judge(Call& call, eBattleType dungeon, const nDungeonTryInfo& run);

template <eBattleType dungeon>
Reply<nDungeonResultReturn> Report(Call& call, const nDungeonTryInfo& run) {
    return Judge(call, dungeon, run);
}
Reply<nDungeonResultReturn> ReportRobotTrial(Call& call, const nDungeonTryInfo& run);

}  // namespace Dungeons
