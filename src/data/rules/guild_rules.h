#pragma once

#include "engine/base/date_time.h"

// What a guild allows. The client asks before it sends, and the server asks again.
namespace GuildRules {

// Lengths of what players write, in characters.
constexpr int ShortestName = 2, LongestName = 8;
constexpr int LongestNotice = 40;
constexpr int LongestMessage = 30;

constexpr int MostOfficers = 3;

// Nobody loses his place while a raid season ends: from Friday until Monday, 10 o'clock at UTC+9.
bool MayBanish(DateTime now);

}  // namespace GuildRules
