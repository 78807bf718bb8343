#pragma once

#include "data/records/answers/makeup.h"
#include "data/records/makeup.h"
#include "server/call.h"

// Painting a mask's four parts, and trying it on for the next level.
namespace Masks {

Reply<nMakeupReturn> Paint(Call& call);
Reply<nMakeupReturn> Wipe(Call& call);
Reply<nMakeupReturn> PutOn(Call& call, const nIdCnt& request);  // sid: the level now; cnt: 1 with a wrench

}  // namespace Masks
