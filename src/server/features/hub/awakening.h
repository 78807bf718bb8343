#pragma once

#include "data/records/answers/awakening.h"
#include "data/records/awakening.h"
#include "server/call.h"

// The slots of the awakening and the abilities in its three sets.
namespace Awakening {

Reply<nCharAwakenReturn> OpenSlots(Call& call, const cAwakenData&);             // as many as trials were won
Reply<nCharAwakenReturn> Reroll(Call& call, const nAwakenPresetSlot& request);  // preset: from 1
void CountSlots(nPlayData& play);                                               // after a trial was won

}  // namespace Awakening
