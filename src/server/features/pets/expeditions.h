#pragma once

#include "data/records/answers/pets.h"
#include "data/records/pets.h"
#include "server/call.h"

// Sending pets out, and taking them back early or with what they found. The party's power and its bonus are
// worked out here, whatever a request says of them.
namespace Expeditions {

Reply<nSearchReturn> Start(Call& call, const nSearch& request);
Reply<nSearchReturn> Cancel(Call& call, const nIdlLv& request);  // sid: the area
Reply<nSearchReturn> Complete(Call& call,
                              const nIdCnt& request);  // likewise

}  // namespace Expeditions
