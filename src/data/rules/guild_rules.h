#pragma once

#include <optional>
#include <vector>

#include "data/records/guild.h"

struct cDailyRecord;

// The rules for guilds: texts, roles, donations, quests and raid tickets. The client checks them before it
// sends a request, and the server checks them again.
namespace GuildRules {

// Limits for texts, in characters.
constexpr int ShortestName = 2, LongestName = 8;
constexpr int LongestNotice = 40;
constexpr int LongestMessage = 30;

constexpr int MostOfficers = 3;

// Returns false while a raid season ends, from Friday to Monday 10:00 at UTC+9. No member can be banished
// then.
bool MayBanish(DateTime now);

// The facilities are gun, aid, food and cash.
inline constexpr int Facilities = 4;

// The donation that a facility accepts from the player now. Each day he can make a free donation to each
// facility, and one more for gems to one of them.
enum class Donation { AtBest = -2, NeedsGuildLevel = -1, Used = 0, Paid = 1, Free = 2 };
Donation DonationTo(const cGuildFacility& facility, const std::vector<dGuildFacilityLv>& levels, int maxLevel,
                    const cGuildFacilityPlay& remaining);
void UseUp(Donation donation, int facilityIndex, cGuildFacilityPlay& remaining);
// Returns the experience at which a facility stops, until the guild's level allows a higher maximum.
int FullExp(const std::vector<dGuildFacilityLv>& levels, int maxLevel);

// What the player has done in his guild today. The guild's quests depend on it.
struct Deeds {
    const cDailyRecord& today;
    const cGuildFacilityPlay& left;
    bool canDonate = false;      // At least one facility still accepts donations.
    std::optional<int> tickets;  // Empty until the server has sent the number.
    bool raidsPause = false;     // True between two raid seasons.
    int questsTaken = 0;
};
// Returns the progress of a quest.
int CountOf(eCondition quest, const Deeds& activity);
// The progress of a quest that can't be done today. It is high enough to complete any quest.
inline constexpr int CannotBeDone = 99;

// Adds a raid ticket for each new day, even if the player was away. He can have two at most, and each week
// begins with one.
void BeginRaidDay(cGuildSosPlay& state, DateTime now, DateTime nextDay);

}  // namespace GuildRules
