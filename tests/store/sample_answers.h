#pragma once

#include "data/records/play_data.h"
#include "data/records/system_data.h"

// The server's two answers for a small game: the built-in tables, and a player who holds something of each.
nSystemData SampleSystem();
nPlayData SamplePlay();

// Hands both to the store as the start-up does.
void LoadSamples(nSystemData system, nPlayData play);
