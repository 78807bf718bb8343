#pragma once

#include <cstdint>
#include <string_view>

#include "data/records/origin.h"

class Database;

// Lets only one running game play with a player: the start of the game that signed in last, also after a
// restart of the server. Two running games, on two devices or with copies of one folder, would overwrite each
// other's progress.
namespace Starts {

void SignIn(Database& database, int64_t player, std::string_view start);
bool Plays(Database& database, int64_t player, std::string_view start);
void NoteSave(Database& database, int64_t player);  // the start that plays has sent all that it holds

// The start that plays, and the one that saved last.
cOrigin OriginOf(Database& database, int64_t player);

}  // namespace Starts
