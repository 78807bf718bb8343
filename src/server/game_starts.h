#pragma once

#include <cstdint>
#include <string_view>

#include "data/records/origin.h"

class Database;

// Lets only one running game play with a player: the start of the game that signed in last, also after a
// restart of the server. Two running games, on two devices or with copies of one folder, would overwrite each
// other's progress.
namespace GameStarts {

void SignIn(Database& database, int64_t player, std::string_view start);
bool IsPlaying(Database& database, int64_t player, std::string_view start);
// Records that the current start of the game has saved its whole progress.
void RecordSave(Database& database, int64_t player);

// Returns the current start of the game, and the one that saved last.
cOrigin OriginOf(Database& database, int64_t player);

}  // namespace GameStarts
