#pragma once

#include "data/records/answers/makeup.h"
#include "data/records/makeup.h"
#include "server/call.h"

// Paints a mask's four parts one by one, wipes them all at once, and enhances the painted mask to the next
// level, which can fail.
namespace Masks {

Reply<nMakeupReturn> Paint(Call& call);
Reply<nMakeupReturn> Wipe(Call& call);
// `sid` is the current level. `cnt` is 1 to use a wrench, which raises the chance.
Reply<nMakeupReturn> Enhance(Call& call, const nIdCnt& request);

}  // namespace Masks
