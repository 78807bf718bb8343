#include "core/time_utils.h"
#include "store/derived/stat_totals.h"
#include "store/families/arcade.h"
#include "store/families/arena.h"
#include "store/families/conditions.h"
#include "store/families/guild.h"
#include "store/families/tower.h"
#include "tests/store/store_fixture.h"

using namespace DataHandler;

namespace {

class ArenaGuildTest : public StoreFixture {
protected:
    ArenaGuildTest() {
        PlayData = cPlayData::New();
        PlayData->userCode = "ME";
        TimeUtils::SetServerTime(Noon);
        guild.joined = cGuild{.id = 1, .maxLv = 2, .lv = 3};  // Facilities are limited by maxLv, not by lv.
        guild.remainingDonations = cGuildFacilityPlay::BuiltIn(Noon);
        for (auto& levels : guild.facilityLevels)
            levels = {{.lv = 1, .exp = 0, .abilityValue = 100},
                      {.lv = 2, .exp = 10, .abilityValue = 200},
                      {.lv = 3, .exp = 20, .abilityValue = 300}};
        for (int i = 0; i < 4; i++) guild.facilities[i] = {.facilityId = i + 1, .lv = 1, .exp = 0};
    }
};

}  // namespace

TEST_F(ArenaGuildTest, TheTierGivesItsBonusAndDuelsUnlockWeeklyRewards) {
    arena.tiers = {{.id = 1, .abilityValue = {10}}, {.id = 2, .abilityValue = {20}}};
    for (const int unknownIndex : {-1, 2}) EXPECT_EQ(GetPvpTier(unknownIndex).id, 1);
    SetPvpMyRank({.tier = 2});
    EXPECT_EQ(StatTotals::Instance.Value(StatSource::PvpTier, eEffectType::AtkBuff), 20);

    arena.rewards = {{.condValue = 1}, {.condValue = 10}, {.condValue = 20}};
    for (auto& [duels, lastUnlocked] : {std::pair(0, -1), {10, 1}, {19, 1}, {99, 2}}) {
        SetPvpState({.weeklyTry = duels});
        EXPECT_EQ(arena.state->availWeeklyIndex, lastUnlocked);
    }
    SetPvpRanks({{.rank = 1}});
    EXPECT_EQ(arena.ranksStaleAt, Noon.AddMinutes(5));
}

TEST_F(ArenaGuildTest, MembersAreCountedAsTheyJoinAndLeave) {
    cGuildMember a, b;
    a.userCode = "A";
    b.userCode = "B";
    SetGuildMembers({a});
    AddGuildMember(b);
    AddGuildMember({});  // An answer without a member changes nothing.
    EXPECT_EQ(guild.joined->memberCnt, 2);
    for (const char* stranger : {"", "C"}) RemoveGuildMember(stranger);
    RemoveGuildMember("A");
    UpdateGuildMemberAuth("B", eAuthentication::Manager);
    UpdateGuildMemberQuest("A", true);
    EXPECT_EQ(guild.joined->memberCnt, 1);
    EXPECT_EQ(GetGuildMemberByUserCode("B")->auth, eAuthentication::Manager);
    EXPECT_FALSE(GetGuildMemberByUserCode(""));
}

TEST_F(ArenaGuildTest, FacilitiesGrowUpToTheGuildsHighestLevel) {
    using enum GuildRules::Donation;
    const struct {
        cGuildFacility facility;  // The id, the level and the experience.
        int free, paid;           // The donations to it that the player has left.
        GuildRules::Donation state;
    } cases[] = {
        {{1, 3, 99}, 1, 1, MaxLevelReached},
        {{1, 2, 20}, 1, 1, NeedsGuildLevel},
        {{1, 2, 19}, 1, 1, Free},
        {{1, 1, 99}, 0, 1, Paid},
        {{1, 1, 0}, 0, 0, UsedUp},
    };
    for (auto& c : cases) {
        guild.facilities[0] = c.facility;
        guild.remainingDonations->gunAvail = c.free;
        guild.remainingDonations->gunAvailP = c.paid;
        EXPECT_EQ(GetGuildFacilityState(0), c.state) << c.facility.lv << " " << c.facility.exp;
    }
    guild.facilities[0] = {1, 1, 500};  // Enough experience for level 3, but the guild's maxLv is 2.
    UpdateGuildFacilityLevels();
    EXPECT_EQ(guild.facilities[0].lv, 2);
    EXPECT_EQ(StatTotals::Instance.Value(StatSource::Guild, eEffectType::AtkBuff), 200);
    // The server's level counts, even above maxLv.
    UpdateGuildFacility({4, 3, 20});
    // Without a bonus, the rate is 1,000,000.
    EXPECT_EQ(StatTotals::Instance.Total(eEffectType::GoldDropRate), 1'000'000 + 300);
    UpdateGuildFacility({5, 3, 20});  // There is no such facility, so this changes nothing.
}

TEST_F(ArenaGuildTest, GuildQuestsCountWhatWasDoneToday) {
    PlayerDailyRecord = cDailyRecord();
    guild.quests = {{1, {}}, {2, {}}};
    guild.quests[2].cond = 2;  // Its reward was claimed.
    EXPECT_EQ(GetGuildRecord(eCondition::GuildQuestClearTotal), 1);
    EXPECT_EQ(GetGuildRecord(eCondition::GuildFacility), 0);
    // The player has made two donations.
    guild.remainingDonations->gunAvail = guild.remainingDonations->cashAvailP = 0;
    EXPECT_EQ(GetGuildRecord(eCondition::GuildFacility), 2);
    for (auto& facility : guild.facilities) facility.lv = 3;  // All facilities are complete.
    EXPECT_EQ(GetGuildRecord(eCondition::GuildFacility), GuildRules::UnavailableProgress);
    guild.raidState = cGuildSosPlay{.ticket = 1};
    EXPECT_EQ(GetGuildRecord(eCondition::GuildSos), 0);
    guild.raidState->ticket = 0;
    EXPECT_EQ(GetGuildRecord(eCondition::GuildSos), GuildRules::UnavailableProgress);
    PlayerDailyRecord->guildSosJoin = 3;
    EXPECT_EQ(GetGuildRecord(eCondition::GuildSos), 3);

    cGuildMember busy;
    busy.dailyQuest = true;
    SetGuildMembers({busy});
    ResetGuild();  // A new day begins.
    EXPECT_FALSE(guild.members[0].dailyQuest);
    EXPECT_EQ(guild.quests[2].cond, 0);
    EXPECT_EQ(guild.remainingDonations->gunAvail, 1);
    EXPECT_EQ(guild.remainingDonations->refreshAt, TimeUtils::NextDay());
}

// Noon is a Tuesday, whose ticket the player hasn't got yet.
TEST_F(ArenaGuildTest, ANewDayBringsARaidTicketUpToTwoAndMondayLeavesOne) {
    const struct {
        int daysLater, ticket, expected;
    } cases[] = {{0, 0, 1}, {0, 1, 2}, {0, 2, 2}, {2, 0, 1}, {6, 2, 1}, {6, 0, 1}, {7, 2, 2}};
    for (auto& c : cases) {
        Clock::UseVirtual(Noon.AddDays(c.daysLater));
        SetGuildSosState({}, cGuildSosPlay{.ticket = c.ticket, .dailyPoint = 5, .refreshAt = Noon});
        EXPECT_EQ(guild.raidState->ticket, c.expected) << c.daysLater << " " << c.ticket;
        EXPECT_EQ(guild.raidState->dailyPoint, 0);
    }
    SetGuildSosState({}, {});
    EXPECT_EQ(guild.raidState->ticket, 0);
}

TEST_F(ArenaGuildTest, RankingsFindThePlayerByHisCodeAndMayBeMissing) {
    PlayData->playerName = "Twin";
    SetGuildMemberRanks(
        {{.rank = 1, .userCode = "OTHER", .playerName = "Twin"}, {.rank = 2, .userCode = "ME"}});
    EXPECT_EQ(guild.playerRank->rank, 2);
    SetGuildMemberRanks({{.rank = 1, .userCode = "OTHER", .playerName = "Twin"}});
    EXPECT_EQ(guild.playerRank->rank, -1);
    EXPECT_EQ(guild.playerRank->playerName, "Twin");

    LoadGuildRankRewardTable({{.minRank = 1}});
    LoadGuildRankRewardTable({{.minRank = 2}});
    EXPECT_EQ(guild.rankRewards.front().minRank, 1) << "the first table stays";
    // The number of ranks is stored only if the ranking comes with it. Here the last season's is missing, so
    // its number stays 1.
    SetGuildRanks({}, 7, std::vector{dGuildRank()}, 9, {});
    EXPECT_EQ(guild.rankedCount, 7);
    EXPECT_EQ(guild.lastRankedCount, 1);

    // The arcade's answer has the player's rank, but not his points yet. They are taken from his state.
    arcade.state = cArcadePlay{.seasonPoint = 77};
    SetArcadeRanks(dRankB(), 3, {});
    EXPECT_EQ(arcade.playerRank->playPoint, BigInt(77));
    EXPECT_EQ(arcade.rankedCount, 1) << "the ranking is missing here, too";
}

TEST_F(ArenaGuildTest, UnknownTowerAreasAndFloorsGiveTheFirstOne) {
    LoadTowerTable(
        {{.area = 1, .floors = {{.stageType = 1}, {.stageType = 2}}}, {.area = 2, .floors = {{}}}});
    EXPECT_EQ(GetTowerFloorLast(0), 2);
    EXPECT_EQ(GetTowerFloor(0, 1).stageType, 2);
    EXPECT_EQ(GetTowerFloor(0, 2).stageType, 1);
    EXPECT_EQ(GetTowerFloor(-1, -1).stageType, 1);
    EXPECT_EQ(GetTowerFloorLast(9), 2);
}
