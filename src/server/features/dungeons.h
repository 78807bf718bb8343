#pragma once

#include <span>

#include "data/records/answers/dungeons.h"
#include "data/records/battle_type.h"
#include "data/records/system_data.h"
#include "server/call.h"

// Handles won and lost levels of the dungeons, and sweeps, which win a level without a fight. Wins and sweeps
// cost tickets, defeats don't. The Trial of Awakening and the robot lab need no tickets and can't be swept.
namespace Dungeons {

// A dungeon, and the fields that hold its records.
struct Kind {
    eBattleType type;
    std::optional<dDungeonInfo> nSystemData::* row;
    std::optional<cPlayerDungeonInfo> nPlayData::* play;
    std::optional<cPlayerDungeonInfo> nDungeonResultReturn::* answer;
    int ticketType = GoodsType::None;  // The Trial of Awakening needs no ticket and gets no bonus.
};

std::span<const Kind> Kinds();  // Returns all but the robot lab, which has a record for each robot.

Reply<nDungeonResultReturn> HandleResult(Call& call, eBattleType dungeon, const nDungeonTryInfo& run);
Reply<nDungeonResultReturn> HandleRobotLabResult(Call& call, const nDungeonTryInfo& run);

}  // namespace Dungeons
