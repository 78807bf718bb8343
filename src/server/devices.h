#pragma once

#include <cstdint>
#include <string_view>

#include "engine/base/date_time.h"

class Database;

// Which device plays: the one that signed in last. Nothing else changes that, and it outlives a restart. Two
// devices with one player would overwrite each other's progress.
namespace Devices {

void SignIn(Database& database, int64_t player, std::string_view device, DateTime now);
bool Plays(Database& database, int64_t player, std::string_view device);

// The device has told the server all that it holds.
void NoteSave(Database& database, int64_t player);
// Where another device has saved since this one did, the files of this one are outdated, whatever they say.
// Those that it writes from its sign-in on count.
DateTime FilesCountSince(Database& database, int64_t player, DateTime now);

}  // namespace Devices
