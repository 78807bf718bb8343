#pragma once

#include "data/records/awakening.h"
#include "server/call.h"

// The abilities in the awakening's three sets.
namespace Awakening {

Reply<nCharAwakenReturn> Reroll(Call& call, const nAwakenPresetSlot& request);  // preset: from 1

}  // namespace Awakening
