/*
 * Keeps the shared `guild` state of the player's guild: tables fill the rules, quests and level
 * lists, server records then replace or patch single parts, and the getters combine both. Quest
 * entries are applied only to quests that exist already, so LoadGuildTables has to run before
 * UpdateGuildMyQuest. Changes to an existing member go through FindMember, and changes to the
 * length of the list also correct memberCnt of the joined guild. Functions that change facilities
 * end with RefreshStrength, because facility levels raise stats such as attack and health. Daily
 * values are renewed by ResetGuild, and also on arrival if a record is already out of date.
 */
#include "store/families/guild.h"

#include <algorithm>

#include "core/time_utils.h"
#include "data/rules/goals.h"
#include "data/rules/season_rules.h"
#include "store/changes.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

using namespace GuildRules;

namespace {

cGuildMember* FindMember(std::string_view userCode) {
    // An empty code matches nobody, so a record that lacks a code is not picked by accident.
    if (userCode.empty()) return nullptr;
    const auto found = std::find_if(guild.members.begin(), guild.members.end(),
                                    [&](auto& member) { return member.userCode == userCode; });
    // The pointer leads into guild.members, so it must not be kept while members are added,
    // removed or replaced.
    return found == guild.members.end() ? nullptr : &*found;
}

}  // namespace

void LoadGuildTables(dGuildSys rules, std::vector<dGuildLv> levels,
                     const std::vector<dGuildQuest>& questRows) {
    guild.rules = rules;
    guild.levels = std::move(levels);
    for (auto& quest : questRows) {
        // A quest that is already there is kept with the progress it has gathered, so loading the
        // table again does not reset it.
        if (guild.quests.Contains(quest.id)) continue;
        guild.quests.Set(quest.id, cGuildQuestTotal(quest));
        // The first quest wins. If quests 3 and 7 come in this order with the same condition,
        // GetGuildQuestByCondition returns quest 3.
        if (!guild.questOfCondition.Contains(quest.condType))
            guild.questOfCondition.Set(quest.condType, quest.id);
    }
}

void LoadGuildFacilityTables(std::vector<dGuildFacilityLv> gun, std::vector<dGuildFacilityLv> aid,
                             std::vector<dGuildFacilityLv> food, std::vector<dGuildFacilityLv> cash) {
    // The order fixes the index of each facility. `guild.facilities` and GuildFacilityEffects use
    // the same index, so another order would pair a facility with the levels of a different one.
    guild.facilityLevels = {std::move(gun), std::move(aid), std::move(food), std::move(cash)};
}

void LoadGuildSosTable(std::vector<dGuildSosStep> steps) {
    ReplaceUnlessEmpty(guild.raidSteps, steps);
}

void SetGuildMyState(std::optional<cGuildPlay> membership) {
    // An answer without a membership leaves the known one in place.
    if (membership) guild.membership = std::move(membership);
}

void UpdateGuildMyQuest(const std::vector<cGuildQuestPlay>& entries) {
    const DateTime now = TimeUtils::Now(), next = TimeUtils::NextDay();
    for (auto& entry : entries) {
        cGuildQuestTotal* quest = guild.quests.Find(entry.sid);
        // Entries for quests that the table does not have are skipped.
        if (!quest) continue;
        quest->SetPlay(entry);
        // The check follows SetPlay, because a record from a past day has to be cleared after it
        // is applied. `cond` also carries the mark Goals::Claimed, so setting it to 0 opens a
        // claimed quest again.
        if (quest->refreshAt <= now) {
            quest->cond = 0;
            quest->refreshAt = next;
        }
    }
}

void SetGuildState(std::optional<cGuild> joined) {
    // Level 0 means that there is no guild. Dropping the record here lets the other functions
    // simply test guild.joined.
    if (joined && joined->lv == 0) joined.reset();
    if (!joined || joined->id != guild.joined->id) {  // The rankings are those of the previous guild.
        guild.memberRanks.clear();
        guild.playerRank.Reset();
        guild.joinedRank.Reset();
    }
    guild.joined = std::move(joined);
}

void SetGuildFacilityStates(const std::vector<cGuildFacility>& facilities) {
    guild.facilities.fill({.lv = 0});  // Without a guild, all facilities stay at level 0.
    // The smaller size is the limit: a short list leaves the remaining facilities at level 0, and
    // a long one cannot write past the array. Records are placed by their position and not by
    // facilityId, so they have to arrive in the order of the ids.
    std::copy_n(facilities.begin(), std::min(facilities.size(), guild.facilities.size()),
                guild.facilities.begin());
    RefreshStrength();
}

void SetGuildMyFacilityState(cGuildFacilityPlay remainingDonations) {
    // A record whose time is up counts the donations of a past day, so a fresh one that lasts
    // until the next day takes its place.
    if (remainingDonations.refreshAt <= TimeUtils::Now())
        remainingDonations = cGuildFacilityPlay::BuiltIn(TimeUtils::NextDay());
    guild.remainingDonations = std::move(remainingDonations);
}

void SetGuildMembers(std::vector<cGuildMember> members) {
    guild.members = std::move(members);
    // The count is taken from the list itself, so that both agree whatever the guild's record
    // said.
    if (guild.joined) guild.joined->memberCnt = int(guild.members.size());
}

void AddGuildMember(std::optional<cGuildMember> member) {
    if (!member) return;
    guild.members.push_back(std::move(*member));
    if (guild.joined) guild.joined->memberCnt++;
}

void RemoveGuildMember(std::string_view userCode) {
    const cGuildMember* member = FindMember(userCode);
    if (!member) return;
    // FindMember returns a pointer, but erase needs an iterator, so the distance from the first
    // element is used. After this line `member` must not be read.
    guild.members.erase(guild.members.begin() + (member - guild.members.data()));
    if (guild.joined) guild.joined->memberCnt--;
}

const cGuildMember* GetGuildMemberByUserCode(std::string_view userCode) {
    return FindMember(userCode);
}

void UpdateGuildMemberAuth(std::string_view userCode, eAuthentication auth) {
    if (cGuildMember* member = FindMember(userCode)) member->auth = auth;
}

void UpdateGuildMemberMessage(std::string_view userCode, std::string message) {
    if (cGuildMember* member = FindMember(userCode)) member->msg = std::move(message);
}

void UpdateGuildMemberAttend(std::string_view userCode, DateTime nextCheckInAt) {
    if (cGuildMember* member = FindMember(userCode)) member->reattendAt = nextCheckInAt;
}

void RefreshPlayerInGuild() {
    cGuildMember* player = FindMember(PlayData->userCode);
    // Nothing is copied if the player is not in the list, for example because the members have not
    // arrived yet.
    if (!player) return;
    player->playerName = PlayData->playerName;
    player->playerLv = PlayData->playerLv;
    player->playerIcon = PlayData->playerIcon;
    player->playerTitle = PlayData->playerTitle;
    player->costumeView = PlayCostume->outfitId;
    player->weaponView = PlayCostume->weaponId;
}

void UpdateGuildMemberQuest(std::string_view userCode, bool dailyRewardClaimed) {
    if (cGuildMember* member = FindMember(userCode)) member->dailyQuest = dailyRewardClaimed;
}

const cGuildQuestTotal* GetGuildQuest(int id) {
    return guild.quests.Find(id);
}

const cGuildQuestTotal* GetGuildQuestByCondition(eCondition condition) {
    const int* id = guild.questOfCondition.Find(condition);
    // A condition without a quest gives a null pointer, which callers have to expect.
    return id ? GetGuildQuest(*id) : nullptr;
}

int GetGuildRecord(eCondition condition) {
    // One facility that still accepts a donation is enough. The comparison relies on the order of
    // the Donation values: those after UsedUp count as possible donations.
    bool canDonate = false;
    for (int index = 0; index < FacilityCount; index++)
        canDonate |= GetGuildFacilityState(index) > Donation::UsedUp;
    // Without a raid state the tickets are passed as nullopt, which keeps "unknown" apart from
    // zero tickets. Claimed quests are counted anew at each call, so no separate counter has to be
    // kept in step.
    return QuestProgress(
        condition, {.today = *PlayerDailyRecord,
                    .remainingDonations = *guild.remainingDonations,
                    .canDonate = canDonate,
                    .raidTickets = guild.raidState ? std::optional(guild.raidState->ticket) : std::nullopt,
                    .raidsPaused = SeasonRules::IsOver(TimeUtils::Now()),
                    .claimedQuests =
                        CountIf(guild.quests, [](auto& row) { return row.second.cond == Goals::Claimed; })});
}

Donation GetGuildFacilityState(int facilityIndex) {
    // A negative index becomes a huge size_t, so at() throws for it just as for one that is too
    // high.
    const auto index = size_t(facilityIndex);
    return NextDonation(guild.facilities.at(index), guild.facilityLevels.at(index), guild.joined->maxLv,
                        *guild.remainingDonations);
}

void UpdateGuildFacility(cGuildFacility facility) {
    // Ids start at 1, so id 1 is stored at index 0. Ids outside the range are dropped before
    // anything is written.
    const int index = facility.facilityId - 1;
    if (index < 0 || index >= FacilityCount) return;
    guild.facilities[index] = facility;
    RefreshStrength();
}

void UpdateGuildFacilityLevels() {
    if (!guild.joined) return;
    for (int index = 0; index < FacilityCount; index++) {
        cGuildFacility& facility = guild.facilities[index];
        const auto& levels = guild.facilityLevels[index];
        int level = facility.lv;
        // The row at index `level` holds the experience needed to leave that level. Experience is
        // compared but not used up, so the rows are totals: at level 2 with 500 experience, a row
        // of 300 at index 2 and one of 800 at index 3 lead to level 3. The end of the table also
        // stops the loop.
        for (auto* next = RowAt(levels, level); next && facility.exp >= next->exp;
             next = RowAt(levels, level))
            level++;
        // Only the level is limited. The experience above the limit stays, so a later call can
        // raise the facility further once maxLv has grown.
        facility.lv = std::min(level, guild.joined->maxLv);
    }
    RefreshStrength();
}

void ResetGuild() {
    const DateTime next = TimeUtils::NextDay();
    // Donations and raid tickets are renewed only if their records are there, so a new day does
    // not invent them for a player without a guild.
    if (guild.remainingDonations) guild.remainingDonations = cGuildFacilityPlay::BuiltIn(next);
    for (auto& [id, quest] : guild.quests) {
        quest.cond = 0;
        quest.refreshAt = next;
    }
    if (guild.raidState) AddDailyRaidTickets(*guild.raidState, TimeUtils::Now(), next);
    for (auto& member : guild.members) member.dailyQuest = false;
}

void SetGuildSosState(std::optional<cGuildSos> raid, std::optional<cGuildSosPlay> raidState) {
    // Without a raid in the answer, an empty record replaces the old points.
    guild.raid = raid.value_or(cGuildSos());
    if (!raidState) {
        raidState.emplace();
        raidState->refreshAt = DateTime::Max();  // No tickets are added below.
    }
    // The record is stored before the tickets are added, because AddDailyRaidTickets has to work
    // on the stored one.
    guild.raidState = std::move(raidState);
    AddDailyRaidTickets(*guild.raidState, TimeUtils::Now(), TimeUtils::NextDay());
}

void LoadGuildRankRewardTable(std::vector<dGuildRankRew> rewards) {
    // An empty table does not count as the first one, so a later table can still fill the list.
    if (guild.rankRewards.empty()) guild.rankRewards = std::move(rewards);
}

void SetGuildMemberRanks(std::vector<dGuildMemberRank> ranks) {
    guild.memberRanks = std::move(ranks);
    const auto found = std::find_if(guild.memberRanks.begin(), guild.memberRanks.end(),
                                    [](auto& row) { return row.userCode == PlayData->userCode; });
    // A player who is missing from the ranking gets a row with rank -1, built from the player's
    // own data, so playerRank is filled in both cases.
    if (found != guild.memberRanks.end())
        guild.playerRank = *found;
    else
        guild.playerRank = dGuildMemberRank{.rank = -1,
                                            .userCode = PlayData->userCode,
                                            .playerName = PlayData->playerName,
                                            .playerIcon = PlayData->playerIcon,
                                            .playerLv = PlayData->playerLv,
                                            .auth = guild.membership->auth};
}

void SetGuildRanks(std::optional<dGuildRank> joinedRank, int rankedCount, Rows<dGuildRank> ranks,
                   int lastRankedCount, Rows<dGuildRank> lastRanks) {
    if (joinedRank) guild.joinedRank = std::move(joinedRank);
    // A list and its count are replaced together, and only if the answer contains the list. A
    // missing list therefore keeps the old ranking with the count that belongs to it, while an
    // empty list does replace it.
    if (ranks) {
        guild.rankedCount = rankedCount;
        guild.ranks = std::move(*ranks);
    }
    if (lastRanks) {
        guild.lastRankedCount = lastRankedCount;
        guild.lastRanks = std::move(*lastRanks);
    }
}

}  // namespace DataHandler
