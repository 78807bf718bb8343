#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/records/passes.h"
#include "data/records/player.h"
#include "engine/base/date_time.h"

struct nPlayData;

// Writes the player's save files, and merges them with the server's copy at the start.
namespace DataHandler {

extern std::string serverAddress;  // Empty for the server inside the game.

// Returns the player of the save files, if they were written while playing on this server address.
std::optional<cPlayData> GetSavedPlayer();

// Merges the save files into `play`, the server's copy of the player. Renames the files of another player, so
// that they are kept.
void MergeDeviceCopy(nPlayData& play);

// Returns the progress of the passes that the save file has.
std::vector<sPassPlay> GetSavedPassProgress();

// Writes what the device owns, such as gold, level points and boxes. `time` is stored as the time of writing.
void WriteHoldings(DateTime time);
// Writes what the device counts, such as kills and the progress of passes.
void WriteCounters(DateTime time);

}  // namespace DataHandler
