/*
 * Keeps the player's guild in the shared `guild` state: the loaders fill it with tables and play
 * records, the update functions change single rows, and the getters hand out pointers into it.
 * Facilities are handled by slot, 0 to 3, and a slot's level becomes a stat effect through
 * SendFacility. The level tables therefore have to be loaded before the facility records. Daily
 * values carry their own refresh time and are renewed when it has passed, on loading or by
 * ResetGuild.
 */
#include "data/store/guild.h"

#include <algorithm>

#include "core/time_utils.h"
#include "data/store/conditions.h"
#include "data/store/load_rows.h"
#include "data/store/player.h"
#include "data/store/rows.h"
#include "data/store/stat_totals.h"

namespace DataHandler {

namespace {

// Has to match the length of the four-entry arrays in GuildState and of GuildFacilityEffects,
// which are indexed with the same slots.
constexpr int Facilities = 4;

// The player's contributions of today, by facility.
struct Contribution {
    // Pointers to members, so that one loop can go over fields that have separate names in the
    // record.
    int cGuildFacilityPlay::*free;
    int cGuildFacilityPlay::*paid;
};
// The order is the slot order: gun, aid, food, cash, as in guildFacilityLvs.
constexpr Contribution contributions[Facilities] = {
    {&cGuildFacilityPlay::gunAvail, &cGuildFacilityPlay::gunAvailP},
    {&cGuildFacilityPlay::aidAvail, &cGuildFacilityPlay::aidAvailP},
    {&cGuildFacilityPlay::foodAvail, &cGuildFacilityPlay::foodAvailP},
    {&cGuildFacilityPlay::cashAvail, &cGuildFacilityPlay::cashAvailP},
};

// Adds up one kind over all facilities. `kind` picks the free or paid column of the table, and the
// column's entry then picks the field in the record. guildMyFacility has to be held, as it is
// dereferenced unchecked.
int Left(int cGuildFacilityPlay::*Contribution::*kind) {
    int left = 0;
    for (auto& contribution : contributions) left += (*guildMyFacility).*(contribution.*kind);
    return left;
}

// Linear search by user code; an empty code matches nobody. The pointer goes into guildMembers, so
// adding, removing or reloading members can invalidate it.
cGuildMember* Member(std::string_view userCode) {
    if (userCode.empty()) return nullptr;
    const auto found = std::find_if(guildMembers.begin(), guildMembers.end(),
                                    [&](auto& member) { return member.userCode == userCode; });
    return found == guildMembers.end() ? nullptr : &*found;
}

// Levels count from 1 and rows from 0, so level 3 reads row 2. Without a row for the level the
// effect is set to 0, which also removes an earlier value.
void SendFacility(int slot) {
    const auto i = static_cast<size_t>(slot);
    const auto* row = RowAt(guildFacilityLvs[i], guildFacility[i].lv - 1);
    StatTotals::Instance.SetGuildEffect(GuildFacilityEffects[i], row ? row->abilityValue : 0);
}

// Raid tickets come once a day; the week starts over with one.
void RefreshSos(DateTime now) {
    constexpr int monday = 1;
    // Makes repeated calls harmless: after a refresh the time lies ahead, so a second call on the
    // same day adds no ticket.
    if (guildMySos->refreshAt > now) return;
    // On other days the count grows to 2 at most: 0 becomes 1, 1 becomes 2, and 2 stays. Several
    // missed days still bring one ticket, because this runs once per refresh.
    if (TimeUtils::NowLocal().DayOfWeek() == monday)
        guildMySos->ticket = 1;
    else if (guildMySos->ticket <= 1)
        guildMySos->ticket++;
    guildMySos->dailyPoint = 0;
    guildMySos->refreshAt = TimeUtils::NextDayUtc();
}

}  // namespace

void LoadGuildSys(dGuildSys sys, std::vector<dGuildLv> levels, const std::vector<dGuildQuest>& missions) {
    guildSys = sys;
    guildLvs = std::move(levels);
    for (auto& mission : missions) {
        // A mission that is already there keeps its progress when the tables are loaded again.
        if (guildQuests.Contains(mission.id)) continue;
        guildQuests.Set(mission.id, cGuildQuestTotal(mission));
        // Only the first mission of a condition is entered, and GetGuildQuestByCond answers with
        // that one.
        if (!guildQuestConds.Contains(mission.condType)) guildQuestConds.Set(mission.condType, mission.id);
    }
}

void LoadGuildSysFacility(std::vector<dGuildFacilityLv> gun, std::vector<dGuildFacilityLv> aid,
                          std::vector<dGuildFacilityLv> food, std::vector<dGuildFacilityLv> cash) {
    guildFacilityLvs = {std::move(gun), std::move(aid), std::move(food), std::move(cash)};
}

void LoadGuildSos(std::vector<dGuildSosStep> steps) {
    KeepFilled(guildSosSteps, steps);
}

// A missing record leaves the held one alone, whereas LoadGuildPlay clears its record in that
// case.
void LoadGuildMyPlay(std::optional<cGuildPlay> data) {
    if (data) guildMyPlay = std::move(data);
}

void UpdateGuildMyQuest(const std::vector<cGuildQuestPlay>& entries) {
    const DateTime now = TimeUtils::Now(), next = TimeUtils::NextDayUtc();
    for (auto& entry : entries) {
        cGuildQuestTotal* quest = guildQuests.Find(entry.sid);
        if (!quest) continue;
        quest->SetPlay(entry);
        // Checked after SetPlay, so an expired mission ends with cond 0 whatever progress the
        // entry brought.
        if (quest->refreshAt <= now) {
            quest->cond = 0;
            quest->refreshAt = next;
        }
    }
}

void LoadGuildPlay(std::optional<cGuild> data) {
    // A guild of level 0 counts as no guild, so tests of guildPlay need not look at the level.
    if (data && data->lv == 0) data.reset();
    guildPlay = std::move(data);
}

void LoadGuildPlayFacility(const std::vector<cGuildFacility>& facilities) {
    // Only the effects are cleared here; the levels in guildFacility stay as they were.
    if (facilities.empty()) {  // not in a guild
        for (auto effect : GuildFacilityEffects) StatTotals::Instance.SetGuildEffect(effect, 0);
        return;
    }
    // The position in the list is the slot. The smaller of both sizes is copied, so a short list
    // leaves the later slots unchanged and a long one cannot write past the array.
    std::copy_n(facilities.begin(), std::min(facilities.size(), guildFacility.size()), guildFacility.begin());
    for (int slot = 0; slot < Facilities; slot++) SendFacility(slot);
}

void LoadGuildMyPlayFacility(cGuildFacilityPlay data) {
    // A record whose day is over is replaced by a fresh local one that lasts until the next UTC
    // day.
    if (data.refreshAt <= TimeUtils::Now()) data = cGuildFacilityPlay::LocalData(TimeUtils::NextDayUtc());
    guildMyFacility = std::move(data);
}

void LoadGuildMember(std::vector<cGuildMember> members) {
    guildMembers = std::move(members);
    // memberCnt follows the list here and in the add and remove functions; without a guild record
    // there is nothing to update.
    if (guildPlay) guildPlay->memberCnt = static_cast<int>(guildMembers.size());
}

void AddGuildMember(std::optional<cGuildMember> member) {
    if (!member) return;
    guildMembers.push_back(std::move(*member));
    if (guildPlay) guildPlay->memberCnt++;
}

void RemoveGuildMember(std::string_view userCode) {
    const cGuildMember* member = Member(userCode);
    if (!member) return;
    // The vector is contiguous, so the distance from its first element is the index to erase.
    guildMembers.erase(guildMembers.begin() + (member - guildMembers.data()));
    if (guildPlay) guildPlay->memberCnt--;
}

const cGuildMember* GetGuildMemberByIndex(int index) {
    return RowAt(guildMembers, index);
}

const cGuildMember* GetGuildMemberByUserCode(std::string_view userCode) {
    return Member(userCode);
}

void UpdateGuildMemberAuth(std::string_view userCode, eAuthentication auth) {
    if (cGuildMember* member = Member(userCode)) member->auth = auth;
}

void UpdateGuildMemberMsg(std::string_view userCode, std::string msg) {
    if (cGuildMember* member = Member(userCode)) member->msg = std::move(msg);
}

void UpdateGuildMemberAttend(std::string_view userCode, DateTime reattendAt) {
    if (cGuildMember* member = Member(userCode)) member->reattendAt = reattendAt;
}

void UpdateGuildMemberQuest(std::string_view userCode, bool dailyQuest) {
    if (cGuildMember* member = Member(userCode)) member->dailyQuest = dailyQuest;
}

const cGuildQuestTotal* GetGuildQuestByID(int id) {
    return guildQuests.Find(id);
}

const cGuildQuestTotal* GetGuildQuestByCond(eCondition condition) {
    const int* id = guildQuestConds.Find(condition);
    return id ? GetGuildQuestByID(*id) : nullptr;
}

int GetGuildRecord(eCondition condition) {
    constexpr int met = 99;  // there is nothing left to do for it
    switch (condition) {
        case eCondition::GuildQuestClearTotal:
            // A cond of 2 is what counts as a cleared mission here.
            return CountIf(guildQuests, [](auto& row) { return row.second.cond == 2; });
        case eCondition::GuildFacility:
            // One slot that still accepts a contribution is enough to report the number made
            // today. The 8 assumes one free and one paid per facility: with 3 free and 4 paid
            // left, the result is 8 - 3 - 4 = 1. If no slot accepts one, the condition counts as
            // met.
            for (int slot = 0; slot < Facilities; slot++)
                if (GetGuildFacilityState(slot) > 0)
                    return 2 * Facilities - Left(&Contribution::free) - Left(&Contribution::paid);
            return met;
        case eCondition::GuildSos:
            // A recorded join comes first. Without one, having no ticket left counts as met, while
            // a remaining ticket or a missing raid record gives 0.
            if (PlayerDailyRecord->guildSosJoin != 0) return PlayerDailyRecord->guildSosJoin;
            return guildMySos && guildMySos->ticket == 0 ? met : 0;
        case eCondition::GuildShop: return PlayerDailyRecord->guildShopUse;
        case eCondition::GuildChat: return PlayerDailyRecord->guildChatUse;
        default: return 0;
    }
}

// The order of the checks decides: level limits come before contributions. Past the range check
// and the row lookup, guildPlay and guildMyFacility have to be held.
int GetGuildFacilityState(int slot) {
    if (slot < 0 || slot >= Facilities) return 0;
    const cGuildFacility& facility = guildFacility[static_cast<size_t>(slot)];
    // Index lv is the row of the next level, since the present level has row lv - 1.
    const auto* next = RowAt(guildFacilityLvs[static_cast<size_t>(slot)], facility.lv);
    if (!next) return -2;
    if (facility.lv >= guildPlay->maxLv && facility.exp >= next->exp) return -1;
    if ((*guildMyFacility).*contributions[slot].free > 0) return 2;
    // Paid contributions are judged over all facilities together: 1, 1, 1 and 1 left give 4 and
    // the state 1, but after one is used the sum is 3 and the state is 0 for every slot that gets
    // this far.
    return Left(&Contribution::paid) >= Facilities ? 1 : 0;
}

void UpdateGuildFacility(cGuildFacility facility) {
    // Facility ids start at 1, slots at 0; ids outside 1 to 4 are ignored.
    const int slot = facility.facilityId - 1;
    if (slot < 0 || slot >= Facilities) return;
    guildFacility[static_cast<size_t>(slot)] = facility;
    SendFacility(slot);
}

void CheckGuildFacilityLevel() {
    if (!guildPlay) return;
    for (int slot = 0; slot < Facilities; slot++) {
        cGuildFacility& facility = guildFacility[static_cast<size_t>(slot)];
        const auto& levels = guildFacilityLvs[static_cast<size_t>(slot)];
        int lv = facility.lv;
        // Experience is compared, not spent, so one call can climb several levels. At level 1 with
        // 250, next rows asking 100 and 300 lead to level 2.
        for (auto* next = RowAt(levels, lv); next && facility.exp >= next->exp; next = RowAt(levels, lv))
            lv++;
        // The guild's limit is applied after the climb, so a level above maxLv is also brought
        // down to it.
        lv = std::min(lv, guildPlay->maxLv);
        // exchange stores the new level and returns the old one, so the effect is sent only when
        // the level changed.
        if (std::exchange(facility.lv, lv) != lv) SendFacility(slot);
    }
}

// Starts a new day without asking the server. Missions are reset unconditionally, but the raid
// tickets still go by their own refresh time.
void ResetGuild() {
    const DateTime next = TimeUtils::NextDayUtc();
    if (guildMyFacility) guildMyFacility = cGuildFacilityPlay::LocalData(next);
    for (auto& [id, quest] : guildQuests) {
        quest.cond = 0;
        quest.refreshAt = next;
    }
    if (guildMySos) RefreshSos(TimeUtils::Now());
    for (auto& member : guildMembers) member.dailyQuest = false;
}

void LoadGuildSosPlay(std::optional<cGuildSos> sos, std::optional<cGuildSosPlay> mySos) {
    guildSos = sos.value_or(cGuildSos());
    if (!mySos) {
        mySos.emplace();
        // With no raid record the refresh time is put out of reach, so RefreshSos below returns at
        // once and hands out no ticket.
        mySos->refreshAt = DateTime::Max();
    }
    guildMySos = std::move(mySos);
    RefreshSos(TimeUtils::Now());
}

void LoadGuildRankReward(std::vector<dGuildRankRew> rewards) {
    // The first filled list stays; later calls change nothing.
    if (guildRankRewards.empty()) guildRankRewards = std::move(rewards);
}

const dGuildRankRew* GetGuildRankReward(int index) {
    return RowAt(guildRankRewards, index);
}

void LoadGuildMemberRank(std::vector<dGuildMemberRank> ranks) {
    guildMemberRanks = std::move(ranks);
    const auto own = std::find_if(guildMemberRanks.begin(), guildMemberRanks.end(),
                                  [](auto& row) { return row.userCode == PlayData->userCode; });
    // A player missing from the list gets a row of rank -1 built from the own profile, so
    // guildMyRank is set either way. guildMyPlay has to be held for that, as its auth is read.
    if (own != guildMemberRanks.end())
        guildMyRank = *own;
    else
        guildMyRank = dGuildMemberRank{.rank = -1,
                                       .userCode = PlayData->userCode,
                                       .playerName = PlayData->playerName,
                                       .playerIcon = PlayData->playerIcon,
                                       .playerLv = PlayData->playerLv,
                                       .auth = guildMyPlay->auth};
}

const dGuildMemberRank* GetGuildMemberRank(int index) {
    return RowAt(guildMemberRanks, index);
}

// Each part is replaced only if the answer has it, and a total is taken only together with its
// list, so the two stay in step.
void LoadGuildRank(std::optional<dGuildRank> myGuild, int total, Rows<dGuildRank> ranks, int totalPrev,
                   Rows<dGuildRank> ranksPrev) {
    if (myGuild) guildRank = std::move(myGuild);
    if (ranks) {
        guildTotalRank = total;
        guild.guildRanks = std::move(*ranks);
    }
    if (ranksPrev) {
        guildTotalRankPrev = totalPrev;
        guild.guildRanksPrev = std::move(*ranksPrev);
    }
}

const dGuildRank* GetGuildRankCurrent(int index) {
    return RowAt(guild.guildRanks, index);
}

const dGuildRank* GetGuildRankPrev(int index) {
    return RowAt(guild.guildRanksPrev, index);
}

}  // namespace DataHandler
