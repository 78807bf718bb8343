#pragma once

#include "data/records/answers/pets.h"
#include "data/records/pets.h"
#include "server/call.h"

// Sends pets out, and brings them back early or with rewards. The server itself calculates the party's power
// and bonus, whatever a request says.
namespace Expeditions {

Reply<nSearchReturn> Start(Call& call, const nSearch& request);
Reply<nSearchReturn> Cancel(Call& call, const nIdlLv& request);    // `sid` is the area.
Reply<nSearchReturn> Complete(Call& call, const nIdCnt& request);  // `sid` is the area.

}  // namespace Expeditions
