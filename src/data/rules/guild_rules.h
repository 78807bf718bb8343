#pragma once

#include <optional>
#include <vector>

#include "data/records/guild.h"

struct cDailyRecord;

// The rules for guilds: texts, roles, donations, quests and raid tickets. The client checks them before it
// sends a request, and the server checks them again.
namespace GuildRules {

// Limits for texts, in characters.
constexpr int MinNameLength = 2, MaxNameLength = 8;
constexpr int MaxNoticeLength = 40;
constexpr int MaxMessageLength = 30;  // For the message that a member shows to the others.

constexpr int MaxOfficers = 3;

// Returns false around the end of a raid season, from Friday to Monday 10:00 at UTC+9. No member can be
// banished then.
bool IsBanishingAllowed(DateTime now);

// The facilities are gun, aid, food and cash.
inline constexpr int FacilityCount = 4;

// The donation that a facility accepts from the player now. Each day he can make a free donation to each
// facility, and one more for gems to one of them. Only values above UsedUp are donations.
enum class Donation { MaxLevelReached = -2, NeedsGuildLevel = -1, UsedUp = 0, Paid = 1, Free = 2 };
Donation NextDonation(const cGuildFacility& facility, const std::vector<dGuildFacilityLv>& levels,
                      int maxLevel, const cGuildFacilityPlay& remaining);
void SpendDonation(Donation donation, int facilityIndex, cGuildFacilityPlay& remaining);
// Returns the most experience that a facility can have while the guild's level limits it to `maxLevel`.
int MaxExp(const std::vector<dGuildFacilityLv>& levels, int maxLevel);

// What the player has done in his guild today. The guild's quests depend on it.
struct TodaysGuildActivity {
    const cDailyRecord& today;
    const cGuildFacilityPlay& remainingDonations;
    bool canDonate = false;          // At least one facility still accepts donations.
    std::optional<int> raidTickets;  // Empty until the server has sent the number.
    bool raidsPaused = false;        // True between two raid seasons.
    int claimedQuests = 0;
};
// Returns the progress of a quest.
int QuestProgress(eCondition quest, const TodaysGuildActivity& activity);
// The progress of a quest that can't be done today. It is high enough to complete any quest.
inline constexpr int UnavailableProgress = 99;

// Adds a raid ticket on the first call of a day, but none if the player has two or more. On Mondays he has
// one in any case. Also clears the raid points of the day before.
void AddDailyRaidTickets(cGuildSosPlay& state, DateTime now, DateTime nextDay);

}  // namespace GuildRules
