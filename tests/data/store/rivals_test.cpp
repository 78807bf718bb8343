/*
 * Checks the parts of the store that deal with other players: PvP, guild, raids and rankings, and
 * the floors of the tower at the end. The fixture sets up a player, a guild and its four
 * facilities at a fixed noon, and the tests pass server answers to the update functions and read
 * the global records. Bonuses are read from the shared stat totals, so a bonus that is applied
 * twice shows there.
 */
#include "core/time_utils.h"
#include "data/store/arcade.h"
#include "data/store/conditions.h"
#include "data/store/guild.h"
#include "data/store/pvp.h"
#include "data/store/stat_totals.h"
#include "data/store/tower.h"
#include "tests/data/store/store_test.h"

using namespace DataHandler;

namespace {

class RivalsTest : public StoreTest {
protected:
    RivalsTest() {
        PlayData = cPlayData::New();
        PlayData->userCode = "ME";
        TimeUtils::SetNetworkTime(Noon, false);
        // maxLv limits the facilities: they may reach level 2, although the tables go up to 3.
        guildPlay = cGuild{.id = 1, .maxLv = 2, .lv = 3};
        guildMyFacility = cGuildFacilityPlay::LocalData(Noon);
        // Each row is a level, the experience it needs, and its bonus.
        for (auto& levels : guildFacilityLvs) levels = {{1, 0, 100}, {2, 10, 200}, {3, 20, 300}};
        for (int i = 0; i < 4; i++) guildFacility[static_cast<size_t>(i)] = {i + 1, 1, 0};
    }
};

}  // namespace

TEST_F(RivalsTest, TiersGiveTheirBonusOnce) {
    pvp.pvpTiers = {{.id = 1, .abilityValue = {10}}, {.id = 2, .abilityValue = {20}}};
    EXPECT_EQ(GetPvpTier(-1).id, 1);
    // The argument is an index into the two tiers, so 2 lies past the end and, like -1, gives the
    // first tier.
    EXPECT_EQ(GetPvpTier(2).id, 1);
    UpdatePvpMyRank({.tier = 2});
    EXPECT_EQ(StatTotals::Instance.GetInfoAtkPvp(), 20);
    // The bonus is taken away behind the store's back. The same tier reported again must not add
    // it, so 0 shows that a change of tier is what applies it.
    StatTotals::Instance.Clear(BuffSource::PvpTier);
    UpdatePvpMyRank({.tier = 2});
    EXPECT_EQ(StatTotals::Instance.GetInfoAtkPvp(), 0);

    pvp.pvpRewards = {{.condValue = 1}, {.condValue = 10}, {.condValue = 20}};
    // The index is that of the last reward whose condition is met: 19 tries meet 1 and 10 but not
    // 20, which gives index 1. With no tries it is -1.
    for (auto& [tries, index] : {std::pair(0, -1), {10, 1}, {19, 1}, {99, 2}}) {
        UpdatePvpPlay({.weeklyTry = tries});
        EXPECT_EQ(pvpPlay->availWeeklyIndex, index);
    }
    UpdatePvpRank({{.rank = 1}});
    EXPECT_EQ(PvpRankRefreshTime, Noon.AddMinutes(5));
    // Rows are asked for by rank, which starts at 1, and not by their position.
    EXPECT_FALSE(GetPvpRank(0));
    EXPECT_EQ(GetPvpRank(1)->rank, 1);
}

TEST_F(RivalsTest, MembersComeAndGo) {
    cGuildMember a, b;
    a.userCode = "A";
    b.userCode = "B";
    LoadGuildMember({a});
    AddGuildMember(b);
    // A member without a user code is not taken in, so the count stays at 2.
    AddGuildMember({});
    EXPECT_EQ(guildPlay->memberCnt, 2);
    for (const char* nobody : {"", "C"}) RemoveGuildMember(nobody);
    RemoveGuildMember("A");
    UpdateGuildMemberAuth("B", eAuthentication::Manager);
    // A is already gone, so this must neither fail nor bring the member back.
    UpdateGuildMemberQuest("A", true);
    EXPECT_EQ(guildPlay->memberCnt, 1);
    EXPECT_EQ(GetGuildMemberByIndex(0)->auth, eAuthentication::Manager);
    EXPECT_FALSE(GetGuildMemberByUserCode(""));
}

TEST_F(RivalsTest, FacilitiesGrowUpToTheGuildsLevel) {
    const struct {
        cGuildFacility facility;
        int free, paid, state;
    } cases[] = {
        {{1, 3, 99}, 1, 1, -2}, {{1, 2, 20}, 1, 1, -1}, {{1, 2, 19}, 1, 1, 2},
        {{1, 1, 99}, 0, 1, 1},  {{1, 1, 0}, 0, 0, 0},
    };
    // State -2 means the last level is reached, and -1 that the experience suffices but the
    // guild's limit holds the facility back. Otherwise the state is 2 while the free use is left,
    // 1 if just the paid one is, and 0 if neither is.
    for (auto& c : cases) {
        guildFacility[0] = c.facility;
        guildMyFacility->gunAvail = c.free;
        guildMyFacility->gunAvailP = c.paid;
        EXPECT_EQ(GetGuildFacilityState(0), c.state) << c.facility.lv << " " << c.facility.exp;
    }
    guildFacility[0] = {1, 1, 500};
    // 500 points would be enough for level 3, but the guild allows 2, so the bonus is the 200 of
    // the second row.
    CheckGuildFacilityLevel();
    EXPECT_EQ(guildFacility[0].lv, 2);
    EXPECT_EQ(StatTotals::Instance.GetInfoAtkGuild(), 200);
    UpdateGuildFacility({4, 3, 20});
    // Facility 4 adds the 300 of level 3 to a base of 1000000.
    EXPECT_EQ(StatTotals::Instance.GetGoldDropRate(), 1000300);
    // There are four facilities, so id 5 has no place and must be ignored instead of written past
    // the end.
    UpdateGuildFacility({5, 3, 20});
}

TEST_F(RivalsTest, GuildMissionsReadTodaysRecord) {
    PlayerDailyRecord = cDailyRecord();
    guildQuests = {{1, {}}, {2, {}}};
    guildQuests[2].cond = 2;
    // Of the two missions, the one with cond 2 counts as cleared and the one with 0 doesn't.
    EXPECT_EQ(GetGuildRecord(eCondition::GuildQuestClearTotal), 1);
    EXPECT_EQ(GetGuildRecord(eCondition::GuildFacility), 0);
    // Two uses are spent, one free and one paid, and the record counts both kinds.
    guildMyFacility->gunAvail = guildMyFacility->cashAvailP = 0;
    EXPECT_EQ(GetGuildRecord(eCondition::GuildFacility), 2);
    for (auto& facility : guildFacility) facility.lv = 3;  // nothing is left to build
    // 99 is reported when nothing is left to do, so that the mission can still be met. The raid
    // does the same without tickets, until real joins are recorded and their number is given
    // instead.
    EXPECT_EQ(GetGuildRecord(eCondition::GuildFacility), 99);
    guildMySos = cGuildSosPlay{.ticket = 1};
    EXPECT_EQ(GetGuildRecord(eCondition::GuildSos), 0);
    guildMySos->ticket = 0;
    EXPECT_EQ(GetGuildRecord(eCondition::GuildSos), 99);
    PlayerDailyRecord->guildSosJoin = 3;
    EXPECT_EQ(GetGuildRecord(eCondition::GuildSos), 3);

    ResetGuild();
    EXPECT_EQ(guildQuests[2].cond, 0);
    EXPECT_EQ(guildMyFacility->gunAvail, 1);
    EXPECT_EQ(guildMyFacility->refreshAt, TimeUtils::NextDayUtc());
}

// Noon is a Tuesday.
TEST_F(RivalsTest, RaidTicketsGatherOverTheWeek) {
    const struct {
        int daysLater, ticket, then;
    } cases[] = {{0, 0, 1}, {0, 1, 2}, {0, 2, 2}, {6, 2, 1}, {6, 0, 1}};
    // A refresh adds one ticket, up to 2. Six days after Tuesday is Monday, when a new week starts
    // again at 1 whatever was left. The refresh time is noon itself, so the cases of the same day
    // are already due.
    for (auto& c : cases) {
        Clock::UseVirtual(Noon.AddDays(c.daysLater));
        LoadGuildSosPlay({}, cGuildSosPlay{.ticket = c.ticket, .dailyPoint = 5, .refreshAt = Noon});
        EXPECT_EQ(guildMySos->ticket, c.then) << c.daysLater << " " << c.ticket;
        EXPECT_EQ(guildMySos->dailyPoint, 0);
    }
    // An answer without a record leaves one with no tickets, not the record of the last case.
    LoadGuildSosPlay({}, {});
    EXPECT_EQ(guildMySos->ticket, 0);
}

TEST_F(RivalsTest, TheOwnRowIsFoundByItsCode) {
    PlayData->playerName = "Twin";
    // The other row has the player's name, so a search by name would find rank 1 instead of 2.
    LoadGuildMemberRank(
        {{.rank = 1, .userCode = "OTHER", .playerName = "Twin"}, {.rank = 2, .userCode = "ME"}});
    EXPECT_EQ(guildMyRank->rank, 2);
    LoadGuildMemberRank({{.rank = 1, .userCode = "OTHER", .playerName = "Twin"}});
    // Without a row of their own the player gets one with rank -1 and their name filled in.
    EXPECT_EQ(guildMyRank->rank, -1);
    EXPECT_EQ(guildMyRank->playerName, "Twin");

    LoadGuildRankReward({{.minRank = 1}});
    // A second load must not displace the rows of the first.
    LoadGuildRankReward({{.minRank = 2}});
    EXPECT_EQ(GetGuildRankReward(0)->minRank, 1);
    // The total of 7 is kept, but the 9 that comes with a blank row turns into 1. The arcade below
    // does the same with its 3.
    LoadGuildRank({}, 7, std::vector{dGuildRank()}, 9, {});
    EXPECT_EQ(guildTotalRank, 7);
    EXPECT_EQ(guildTotalRankPrev, 1);

    arcadePlay = cArcadePlay{.seasonPoint = 77};
    LoadArcadeRank(dRankB(), 3, {});
    // The player's row takes its points from the play record, as the row in the answer has none.
    EXPECT_EQ(arcadeRank->playPoint, BigInt(77));
    EXPECT_EQ(arcadeTotalRank, 1);
}

TEST_F(RivalsTest, UnknownFloorsAreTheFirst) {
    // The second area has one floor and the first has two, so a last floor of 2 for the unknown
    // area 9 shows that the first area was used.
    LoadTower({{.area = 1, .floors = {{.stageType = 1}, {.stageType = 2}}}, {.area = 2, .floors = {{}}}});
    EXPECT_EQ(GetTowerFloorLast(0), 2);
    EXPECT_EQ(GetTowerFloor(0, 1).stageType, 2);
    EXPECT_EQ(GetTowerFloor(0, 2).stageType, 1);
    EXPECT_EQ(GetTowerFloor(-1, -1).stageType, 1);
    EXPECT_EQ(GetTowerFloorLast(9), 2);
}
