/*
 * Holds all guild data in one GuildState object and gives the rest of the program short names for
 * its members. The functions fill and change that object, and the lookups return pointers into it
 * or null when nothing is found. Facility data is spread over parallel arrays that share one slot
 * order, so a slot number means the same facility in each of them.
 */
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "data/records/guild.h"
#include "data/store/held.h"

// The player's guild: members, missions, facilities, raid and rankings.
namespace DataHandler {

// Master tables and the player's own records side by side. A Held member may be empty, so it has
// to be tested before use unless its loader has surely run.
struct GuildState {
    Held<dGuildSys> guildSys;
    std::vector<dGuildLv> guildLvs;
    // Row 0 belongs to level 1.
    std::array<std::vector<dGuildFacilityLv>, 4> guildFacilityLvs;  // gun, aid, food, cash
    Held<cGuild> guildPlay;
    // Same slots as the level tables above; a record's facilityId is its slot plus 1.
    std::array<cGuildFacility, 4> guildFacility;
    Held<cGuildFacilityPlay> guildMyFacility;
    std::vector<cGuildMember> guildMembers;
    Held<cGuildPlay> guildMyPlay;
    // By mission id; each row joins the mission with the player's progress.
    OrderedMap<int, cGuildQuestTotal> guildQuests;
    OrderedMap<eCondition, int> guildQuestConds;  // condition -> its first mission
    std::vector<dGuildSosStep> guildSosSteps;
    Held<cGuildSos> guildSos;
    Held<cGuildSosPlay> guildMySos;
    std::vector<dGuildRankRew> guildRankRewards;
    // Set by LoadGuildMemberRank even if the player is not in the list; the rank is then -1.
    Held<dGuildMemberRank> guildMyRank;
    std::vector<dGuildMemberRank> guildMemberRanks;
    Held<dGuildRank> guildRank;
    int guildTotalRank = 1;
    std::vector<dGuildRank> guildRanks;
    int guildTotalRankPrev = 1;  // the last season
    std::vector<dGuildRank> guildRanksPrev;
};
extern GuildState guild;

// References, not copies: assigning to one writes into `guild`. The two guild ranking lists have
// no short name and are reached through `guild` or their getters.
inline auto& guildSys = guild.guildSys;
inline auto& guildLvs = guild.guildLvs;
inline auto& guildFacilityLvs = guild.guildFacilityLvs;
inline auto& guildPlay = guild.guildPlay;
inline auto& guildFacility = guild.guildFacility;
inline auto& guildMyFacility = guild.guildMyFacility;
inline auto& guildMembers = guild.guildMembers;
inline auto& guildMyPlay = guild.guildMyPlay;
inline auto& guildQuests = guild.guildQuests;
inline auto& guildQuestConds = guild.guildQuestConds;
inline auto& guildSosSteps = guild.guildSosSteps;
inline auto& guildSos = guild.guildSos;
inline auto& guildMySos = guild.guildMySos;
inline auto& guildRankRewards = guild.guildRankRewards;
inline auto& guildMyRank = guild.guildMyRank;
inline auto& guildMemberRanks = guild.guildMemberRanks;
inline auto& guildRank = guild.guildRank;
inline auto& guildTotalRank = guild.guildTotalRank;
inline auto& guildTotalRankPrev = guild.guildTotalRankPrev;

void LoadGuildSys(dGuildSys sys, std::vector<dGuildLv> levels, const std::vector<dGuildQuest>& quests);
void LoadGuildSysFacility(std::vector<dGuildFacilityLv> gun, std::vector<dGuildFacilityLv> aid,
                          std::vector<dGuildFacilityLv> food, std::vector<dGuildFacilityLv> cash);
void LoadGuildSos(std::vector<dGuildSosStep> steps);
// Keeps the old record if there is no new one.
void LoadGuildMyPlay(std::optional<cGuildPlay> data);
void UpdateGuildMyQuest(const std::vector<cGuildQuestPlay>& entries);
// No record, or one of level 0, means the player has no guild.
void LoadGuildPlay(std::optional<cGuild> data);
void LoadGuildPlayFacility(const std::vector<cGuildFacility>& facilities);
void LoadGuildMyPlayFacility(cGuildFacilityPlay data);

void LoadGuildMember(std::vector<cGuildMember> members);
void AddGuildMember(std::optional<cGuildMember> member);
void RemoveGuildMember(std::string_view userCode);
// The pointer is good only until the member list changes.
const cGuildMember* GetGuildMemberByIndex(int index);
const cGuildMember* GetGuildMemberByUserCode(std::string_view userCode);
void UpdateGuildMemberAuth(std::string_view userCode, eAuthentication auth);
void UpdateGuildMemberMsg(std::string_view userCode, std::string msg);
void UpdateGuildMemberAttend(std::string_view userCode, DateTime reattendAt);
void UpdateGuildMemberQuest(std::string_view userCode, bool dailyQuest);
const cGuildQuestTotal* GetGuildQuestByID(int id);
const cGuildQuestTotal* GetGuildQuestByCond(eCondition condition);
// Progress towards a guild condition; 99 stands for nothing left to do, and conditions not handled
// give 0.
int GetGuildRecord(eCondition condition);

// What a facility raises, by its slot.
inline constexpr std::array<eEffectType, 4> GuildFacilityEffects = {
    eEffectType::AtkBuff, eEffectType::HpBuff, eEffectType::ExpDropRate, eEffectType::GoldDropRate};
// 2: a free contribution is left; 1: only a paid one; 0: none, or no such slot; -1: full at the
// guild's level limit; -2: no higher level exists.
int GetGuildFacilityState(int slot);
void UpdateGuildFacility(cGuildFacility facility);
// Raises levels from the experience already held; does nothing without a guild.
void CheckGuildFacilityLevel();
void ResetGuild();
// Replaces both raid records, using defaults for missing ones, and then renews tickets if they are
// due.
void LoadGuildSosPlay(std::optional<cGuildSos> sos, std::optional<cGuildSosPlay> mySos);

void LoadGuildRankReward(std::vector<dGuildRankRew> rewards);
const dGuildRankRew* GetGuildRankReward(int index);
void LoadGuildMemberRank(std::vector<dGuildMemberRank> ranks);
const dGuildMemberRank* GetGuildMemberRank(int index);
// Lists that are absent leave the earlier rankings and totals in place.
void LoadGuildRank(std::optional<dGuildRank> myGuild, int total, Rows<dGuildRank> ranks, int totalPrev,
                   Rows<dGuildRank> ranksPrev);
const dGuildRank* GetGuildRankCurrent(int index);
const dGuildRank* GetGuildRankPrev(int index);

}  // namespace DataHandler
