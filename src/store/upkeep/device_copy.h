#pragma once

#include <optional>
#include <string>

#include "data/records/player.h"
#include "engine/base/date_time.h"

struct nPlayData;

// Writes the player's save files, and merges them with the server's copy at the start.
namespace DataHandler {

extern std::string serverAddress;  // Empty for the server inside the game.

// Returns the player of the save files, if they were written while playing on this server address.
std::optional<cPlayData> GetSavedPlayer();

// Copies the values that the device owns from the save files into the server's copy. Renames the files of
// another player, so that they are kept.
void MergeDeviceCopy(nPlayData& play);

// `time` is stored in each file as the time of its writing.
void WriteHoldings(DateTime time);
void WriteCounters(DateTime time);

}  // namespace DataHandler
