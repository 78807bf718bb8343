#pragma once

#include "data/records/play_data.h"
#include "data/records/system_data.h"

// Samples of the two answers that the server sends at the game's start: the master tables, most of them with
// built-in rows, and a player who owns something of most kinds.
nSystemData SampleSystem();
nPlayData SamplePlay();

// Loads both answers into the store, as the start of the game does.
void LoadSamples(nSystemData system, nPlayData play);
