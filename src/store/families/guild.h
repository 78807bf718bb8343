#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "data/records/guild.h"
#include "data/rules/guild_rules.h"
#include "store/loaded.h"

// The player's guild: members, quests, facilities, raid and rankings.
namespace DataHandler {

struct GuildState {
    Loaded<dGuildSys> rules;
    std::vector<dGuildLv> levels;
    // The levels of the four facilities: gun, aid, food and cash.
    std::array<std::vector<dGuildFacilityLv>, 4> facilityLevels;
    Loaded<cGuild> joined;  // The player's guild.
    std::array<cGuildFacility, 4> facilities;
    Loaded<cGuildFacilityPlay> remainingDonations;  // The donations that the player can still make today.
    std::vector<cGuildMember> members;
    Loaded<cGuildPlay> membership;
    OrderedMap<int, cGuildQuestTotal> quests;
    OrderedMap<eCondition, int> questOfCondition;  // Condition -> id of its first quest
    std::vector<dGuildSosStep> raidSteps;
    Loaded<cGuildSos> raid;           // The whole guild's points.
    Loaded<cGuildSosPlay> raidState;  // The player's own tickets and points.
    std::vector<dGuildRankRew> rankRewards;
    Loaded<dGuildMemberRank> playerRank;
    std::vector<dGuildMemberRank> memberRanks;
    Loaded<dGuildRank> joinedRank;
    int rankedCount = 1;  // The number of guilds in the ranking.
    std::vector<dGuildRank> ranks;
    // The ranking of the last season.
    int lastRankedCount = 1;
    std::vector<dGuildRank> lastRanks;
};
extern GuildState guild;

void LoadGuildTables(dGuildSys rules, std::vector<dGuildLv> levels,
                     const std::vector<dGuildQuest>& questRows);
void LoadGuildFacilityTables(std::vector<dGuildFacilityLv> gun, std::vector<dGuildFacilityLv> aid,
                             std::vector<dGuildFacilityLv> food, std::vector<dGuildFacilityLv> cash);
void LoadGuildSosTable(std::vector<dGuildSosStep> steps);
void SetGuildMyState(std::optional<cGuildPlay> membership);
void UpdateGuildMyQuest(const std::vector<cGuildQuestPlay>& entries);
void SetGuildState(std::optional<cGuild> joined);
void SetGuildFacilityStates(const std::vector<cGuildFacility>& facilities);
void SetGuildMyFacilityState(cGuildFacilityPlay remainingDonations);

void SetGuildMembers(std::vector<cGuildMember> members);
void AddGuildMember(std::optional<cGuildMember> member);
void RemoveGuildMember(std::string_view userCode);
const cGuildMember* GetGuildMemberByUserCode(std::string_view userCode);
void UpdateGuildMemberAuth(std::string_view userCode, eAuthentication auth);
void UpdateGuildMemberMessage(std::string_view userCode, std::string message);
void UpdateGuildMemberAttend(std::string_view userCode, DateTime nextCheckInAt);
// Copies the player's name, level and looks into the list of members.
void RefreshPlayerInGuild();
void UpdateGuildMemberQuest(std::string_view userCode, bool dailyRewardClaimed);
const cGuildQuestTotal* GetGuildQuest(int id);
const cGuildQuestTotal* GetGuildQuestByCondition(eCondition condition);
int GetGuildRecord(eCondition condition);  // Returns the progress of the quest with this condition.

// The stat that each facility raises. The index of a facility is its facilityId - 1.
inline constexpr std::array<eEffectType, 4> GuildFacilityEffects = {
    eEffectType::AtkBuff, eEffectType::HpBuff, eEffectType::ExpDropRate, eEffectType::GoldDropRate};
// Returns which donation a facility accepts from the player now.
GuildRules::Donation GetGuildFacilityState(int facilityIndex);
void UpdateGuildFacility(cGuildFacility facility);
// Raises the facilities to the levels that their experience reaches. The highest level that the guild has
// reached is the limit.
void UpdateGuildFacilityLevels();
void ResetGuild();  // Begins a new day: renews quests, donations and raid tickets.
void SetGuildSosState(std::optional<cGuildSos> raid, std::optional<cGuildSosPlay> raidState);

void LoadGuildRankRewardTable(std::vector<dGuildRankRew> rewards);  // Keeps the first table that arrives.
void SetGuildMemberRanks(std::vector<dGuildMemberRank> ranks);
void SetGuildRanks(std::optional<dGuildRank> joinedRank, int rankedCount, Rows<dGuildRank> ranks,
                   int lastRankedCount, Rows<dGuildRank> lastRanks);

}  // namespace DataHandler
