#pragma once

#include <optional>
#include <vector>

#include "data/records/guild.h"

struct cDailyRecord;

// What a guild allows, what its members can do in a day, and what their raids are worth. The client asks
// before it sends, and the server asks again.
namespace GuildRules {

// Lengths of what players write, in characters.
constexpr int ShortestName = 2, LongestName = 8;
constexpr int LongestNotice = 40;
constexpr int LongestMessage = 30;

constexpr int MostOfficers = 3;

// Returns false while a raid season ends, from Friday until Monday, 10 o'clock at UTC+9: then nobody loses
// his place.
bool MayBanish(DateTime now);

// Facilities are numbered from 0 here: gun, aid, food, cash.
inline constexpr int Facilities = 4;

// Which donation a facility takes from the player now. Each of them takes a free one a day, and one of the
// four takes another one for gems.
enum class Donation { AtBest = -2, NeedsGuildLevel = -1, Used = 0, Paid = 1, Free = 2 };
Donation DonationTo(const cGuildFacility& facility, const std::vector<dGuildFacilityLv>& levels,
                    int highestLevel, const cGuildFacilityPlay& left);
void UseUp(Donation donation, int facility, cGuildFacilityPlay& left);
// Returns the experience at which a facility stays until the guild allows a higher level.
int FullExp(const std::vector<dGuildFacilityLv>& levels, int highestLevel);

// What a member has done today, as far as the guild's quests ask for it.
struct Deeds {
    const cDailyRecord& today;
    const cGuildFacilityPlay& left;
    bool canDonate = false;      // some facility still takes something
    std::optional<int> tickets;  // for raids, once they are known
    bool raidsPause = false;     // until the next season begins
    int questsTaken = 0;
};
int CountOf(eCondition quest, const Deeds& deeds);
// The count of what can't be done any more today. It is enough for any quest.
inline constexpr int CannotBeDone = 99;

// A raid's ticket comes every day, also while the player is away. Two can be kept, but each week starts over
// with one.
void BeginRaidDay(cGuildSosPlay& play, DateTime now, DateTime nextDay);

}  // namespace GuildRules
