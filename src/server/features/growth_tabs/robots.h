#pragma once

#include "data/records/answers/robots.h"
#include "data/records/robots.h"
#include "server/call.h"

// Enhances robots with bolts, and runs the mine, which digs bolts by the server's clock.
namespace Robots {

Reply<nRobotEnhanceReturn> Enhance(Call& call, const nRobotData& request);
Reply<nMineGetReturn> CollectBolts(Call& call, const nRobotData& request);
Reply<nMineGetReturn> UpgradeMine(Call& call, const nRobotData& request);

}  // namespace Robots
