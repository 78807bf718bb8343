#pragma once

#include "data/records/answers/awakening.h"
#include "data/records/awakening.h"
#include "server/call.h"

// The slots of the awakening and the abilities in its three sets.
namespace Awakening {

// Both open a slot for each won trial.
Reply<nCharAwakenReturn> OpenSlots(Call& call, const cAwakenData&);
void UnlockSlots(nPlayData& play);

Reply<nCharAwakenReturn> Reroll(Call& call, const nAwakenPresetSlot& request);  // `preset` begins at 1.

}  // namespace Awakening
