#pragma once

#include "data/records/play_data.h"
#include "data/records/system_data.h"

// The server's two answers for a small game: mostly built-in tables, and a player who owns something of most
// kinds.
nSystemData SampleSystem();
nPlayData SamplePlay();

// Loads both answers into the store, as the start of the game does.
void LoadSamples(nSystemData system, nPlayData play);
