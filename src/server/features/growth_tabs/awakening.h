#pragma once

#include "data/records/answers/awakening.h"
#include "data/records/awakening.h"
#include "server/call.h"

// The slots of the awakening and the abilities in its three sets.
namespace Awakening {

// Both unlock a slot for each of the first six levels that the player has won in the Trial of Awakening.
Reply<nCharAwakenReturn> OpenSlots(Call& call, const cAwakenData&);
void UnlockSlots(nPlayData& play);

Reply<nCharAwakenReturn> Reroll(Call& call, const nAwakenPresetSlot& request);  // `preset` begins at 1.

}  // namespace Awakening
