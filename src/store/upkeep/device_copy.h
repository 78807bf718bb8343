#pragma once

#include <optional>
#include <string>

#include "data/records/player.h"
#include "engine/base/date_time.h"

struct nPlayData;

// The player's save files: what they hold, and how it joins the server's copy at the start.
namespace DataHandler {

extern std::string serverAddress;  // on which this start plays; empty for the game's own server

std::optional<cPlayData> PlayerOfFiles();  // the player to whom the files belong

// The server's copy takes what the files own. Files of another player are set aside.
void MergeDeviceCopy(nPlayData& play);

// Each file bears the time of its own writing.
void WriteHoldings(DateTime time);
void WriteCounters(DateTime time);

}  // namespace DataHandler
