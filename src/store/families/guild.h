#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "data/records/guild.h"
#include "data/rules/guild_rules.h"
#include "store/loaded.h"

// The player's guild: members, missions, facilities, raid and rankings.
namespace DataHandler {

struct GuildState {
    Loaded<dGuildSys> rules;
    std::vector<dGuildLv> levels;
    std::array<std::vector<dGuildFacilityLv>, 4> facilityLevels;  // gun, aid, food, cash
    Loaded<cGuild> joined;
    std::array<cGuildFacility, 4> facilities;
    Loaded<cGuildFacilityPlay> contributions;
    std::vector<cGuildMember> members;
    Loaded<cGuildPlay> membership;
    OrderedMap<int, cGuildQuestTotal> quests;
    OrderedMap<eCondition, int> questOfCondition;  // condition -> its first mission
    std::vector<dGuildSosStep> raidSteps;
    Loaded<cGuildSos> raid;
    Loaded<cGuildSosPlay> raidPlay;
    std::vector<dGuildRankRew> rankRewards;
    Loaded<dGuildMemberRank> ownMemberRank;
    std::vector<dGuildMemberRank> memberRanks;
    Loaded<dGuildRank> ownRank;
    int rankedCount = 1;
    std::vector<dGuildRank> ranks;
    int lastRankedCount = 1;  // the last season
    std::vector<dGuildRank> lastRanks;
};
extern GuildState guild;

void LoadGuildRules(dGuildSys sys, std::vector<dGuildLv> levels, const std::vector<dGuildQuest>& quests);
void LoadGuildFacilityLevels(std::vector<dGuildFacilityLv> gun, std::vector<dGuildFacilityLv> aid,
                             std::vector<dGuildFacilityLv> food, std::vector<dGuildFacilityLv> cash);
void LoadGuildSos(std::vector<dGuildSosStep> steps);
void LoadGuildMyPlay(std::optional<cGuildPlay> data);
void UpdateGuildMyQuest(const std::vector<cGuildQuestPlay>& entries);
void LoadGuildPlay(std::optional<cGuild> data);
void LoadGuildPlayFacility(const std::vector<cGuildFacility>& facilities);
void LoadGuildMyPlayFacility(cGuildFacilityPlay data);

void LoadGuildMember(std::vector<cGuildMember> members);
void AddGuildMember(std::optional<cGuildMember> member);
void RemoveGuildMember(std::string_view userCode);
const cGuildMember* GetGuildMemberByUserCode(std::string_view userCode);
void UpdateGuildMemberAuth(std::string_view userCode, eAuthentication auth);
void UpdateGuildMemberMessage(std::string_view userCode, std::string message);
void UpdateGuildMemberAttend(std::string_view userCode, DateTime reattendAt);
void UpdateOwnGuildMember();  // after a change of name, level or looks
void UpdateGuildMemberQuest(std::string_view userCode, bool dailyQuest);
const cGuildQuestTotal* GetGuildQuest(int id);
const cGuildQuestTotal* GetGuildQuestByCondition(eCondition condition);
int GetGuildRecord(eCondition condition);

// What a facility raises, by its slot.
inline constexpr std::array<eEffectType, 4> GuildFacilityEffects = {
    eEffectType::AtkBuff, eEffectType::HpBuff, eEffectType::ExpDropRate, eEffectType::GoldDropRate};
GuildRules::Donation GetGuildFacilityState(int slot);  // what it takes from the player now
void UpdateGuildFacility(cGuildFacility facility);
void CheckGuildFacilityLevel();
void ResetGuild();
void LoadGuildSosPlay(std::optional<cGuildSos> sos, std::optional<cGuildSosPlay> mySos);

void LoadGuildRankReward(std::vector<dGuildRankRew> rewards);
void LoadGuildMemberRank(std::vector<dGuildMemberRank> ranks);
void LoadGuildRank(std::optional<dGuildRank> myGuild, int total, Rows<dGuildRank> ranks, int totalPrev,
                   Rows<dGuildRank> ranksPrev);

}  // namespace DataHandler
