/*
 * Checks the guild raid from a single result to the reward for a season. A result spends a ticket
 * and adds points to the member and the guild, guilds are ranked by them, and after the grace
 * period on Sunday the ranking is fixed and rewards can be claimed. A reward that isn't claimed
 * before the next season ends comes by mail. The tests move a virtual clock through these phases.
 * Requests come from the player who signed in last, on the server chosen by server_.
 */
#include <unistd.h>

#include <filesystem>

#include <fmt/format.h>

#include "data/records/answers/guild.h"
#include "data/records/answers/mail.h"
#include "data/records/answers/ranking.h"
#include "data/rules/season_rules.h"
#include "tests/server/guild_fixture.h"

namespace {

namespace fs = std::filesystem;
using enum eErrorCode;

// Start is a Thursday. The season ends on Sunday at 15:00, and takes results for three more minutes.
const DateTime InGracePeriod(2026, 3, 15, 15, 2), AfterGracePeriod(2026, 3, 15, 15, 4),
    Monday(2026, 3, 16, 1, 30);
// Values for the cnt of Api::GuildMemberRanking, which picks the season.
constexpr int ThisSeason = 1, LastSeason = 0;
constexpr int TopReward = 600;  // Gems for each of the three best members of the best guild.

// Gives the fixture a folder of its own, which is removed after each test so that the next one in
// this process finds no old players.
class GuildRaidServerTest : public GuildFixture {
protected:
    GuildRaidServerTest() : GuildFixture(false, (Folder / "players").string()) {
        Give(headStart_);  // The first player was made before the fixture chose the head start.
    }
    ~GuildRaidServerTest() override { fs::remove_all(Folder); }

    // Reports a raid that reached this step of the boss, from 1. Each step brings ten points.
    nGuildSosResultReturn Fight(const std::string& player, int step) {
        // The damage is far more than these tests need, so the step alone decides the points: step
        // 7 brings 70. The player stays signed in, which later requests rely on.
        SignIn(player);
        return Ask(Api::ReportRaid, {.totalPreset = 2, .step = step, .totalDmg = BigInt::PowerOfTen(60)});
    }
    void FightAgain(const std::string& player, int step) {
        SignIn(player);
        Edit([](Player& hero) { hero.raid.ticket++; });
        Fight(player, step);
    }
    // Lists user codes in the order of the ranking. The player who is signed in asks, and must be
    // in a guild.
    std::vector<std::string> RankedMembers(int guild, int season) {
        std::vector<std::string> codes;
        for (const auto& row : Ask(Api::GuildMemberRanking, {.sid = guild, .cnt = season}).topRank)
            codes.push_back(row.userCode);
        return codes;
    }
    // Claims the last season's reward and returns its gems, or 0 if there is none.
    int ClaimSeason(const std::string& player) {
        SignIn(player);
        // The reward can be missing for several reasons, such as no raid, a season still running
        // or an earlier claim, so any error will do here. Otherwise the reward is claimed at once
        // and a second claim must fail. A further call for the same season therefore returns 0.
        if (GetGuildInfo(player).playGuildSos->seasonRewardState != SeasonRules::Claimable) {
            EXPECT_NE(Refusal(Api::ClaimRaidSeason, {}), NONE) << player;
            return 0;
        }
        const nRankRewGetReturn answer = Ask(Api::ClaimRaidSeason, {});
        EXPECT_EQ(GetGuildInfo(player).playGuildSos->seasonRewardState, SeasonRules::Claimed);
        EXPECT_EQ(Refusal(Api::ClaimRaidSeason, {}), UNABLE_REWARD) << "it pays once";
        return answer.rewards.at(0).propertyCount.ToInt();
    }

    // The process id keeps test programs that run at the same time out of each other's folder.
    static inline const fs::path Folder = fs::temp_directory_path() / fmt::format("raids_{}", getpid());
};

TEST_F(GuildRaidServerTest, AResultSpendsTheTicketAndCountsOnlyStepsThatItsDamageReaches) {
    const int whales = CreateGuild("anna", "Whales");
    const auto steps = *Data().sysGuildSosDiff;
    // Exactly enough to break three steps, so the fourth is reached with no damage left. That
    // makes 4 * 10 = 40 points and 20 + 4 * 2 = 28 coins, although the request claims step 90.
    const BigInt threeSteps = steps[0].hp + steps[1].hp + steps[2].hp;
    const nGuildSosResultReturn answer =
        Ask(Api::ReportRaid, {.totalPreset = 2, .step = 90, .totalDmg = threeSteps});
    EXPECT_EQ(answer.playGuildSos->dailyPoint, 40) << "three steps are broken, the fourth is reached";
    EXPECT_EQ(answer.guildSos->point, 40);
    EXPECT_EQ(answer.playGuildSos->ticket, 0);
    EXPECT_EQ(answer.playGuildSos->useTotalPreset, 2);
    EXPECT_EQ(answer.playCurrency->guildCoin, 28) << "20 for the raid, and two for each step";
    EXPECT_EQ(answer.rewards.at(0).propertyCount, 28);
    EXPECT_EQ(Refusal(Api::ReportRaid, {.step = 1, .totalDmg = 5}), GUILD_NO_SOS);
    Edit([](Player& player) { player.raid.ticket = 1; });
    // The claimed step times ten points wouldn't fit in 32 bits. The limit gives 10,000 * 10, on
    // top of the 40 from before.
    EXPECT_EQ(
        Ask(Api::ReportRaid, {.step = 2'000'000'000, .totalDmg = BigInt::PowerOfTen(190)}).guildSos->point,
        100'040)
        << "a raid ends with step 10,000";

    // The new day brings a ticket, so the refusals below are due to the data alone.
    Clock::UseVirtual(Start.AddDays(1));
    for (const nBattleResultRequest& invalid : {nBattleResultRequest{.step = 0, .totalDmg = 5},
                                                {.step = 1, .totalDmg = -5},
                                                {.totalPreset = 6, .step = 1},
                                                {.totalPreset = -1, .step = 1}})
        EXPECT_EQ(Refusal(Api::ReportRaid, invalid), INVALID_DATA);
    EXPECT_EQ(GetGuildInfo("anna").playGuildSos->ticket, 1) << "what is refused costs nothing";
    EXPECT_EQ(GetGuildInfo("anna").playGuildSos->dailyPoint, 0);
    EXPECT_EQ(GetGuildInfo("anna").guildSos->point, 100'040);

    Clock::UseVirtual(Monday);
    EXPECT_EQ(GetGuildInfo("anna").guildSos->point, 0);
    SignIn("bert");
    EXPECT_EQ(Refusal(Api::ReportRaid, {.step = 1, .totalDmg = 5}), GUILD_NO_GUILDJOINED);
    EXPECT_EQ(Refusal(Api::GuildRanking), GUILD_NO_GUILDJOINED);
    EXPECT_EQ(Refusal(Api::GuildMemberRanking, {.sid = whales, .cnt = 1}), GUILD_NO_GUILDJOINED);
    EXPECT_EQ(Refusal(Api::ClaimRaidSeason, {}), GUILD_NO_GUILDJOINED);
}

// The last row of the boss's table repeats for all further steps. A hero who broke them easily would win more
// points than a whole guild.
TEST_F(GuildRaidServerTest, TheBossAtItsLastStepIsMuchStrongerThanTheLastStage) {
    EXPECT_GT(Data().sysGuildSosDiff->back().hp, Data().sysArea->back().hp * 30);
}

TEST_F(GuildRaidServerTest, EachDayOfPlayBringsATicketUpToTwoAndMondayLeavesOne) {
    CreateGuild("anna", "Whales");
    Fight("anna", 1);
    const DateTime friday = Start.AddDays(1);
    // The raid on Thursday leaves no ticket, so Friday has 1 and Saturday 2, and Sunday adds none.
    // Monday.AddDays(8) is a Tuesday, which has 2 though nobody signed in the day before, and
    // Monday.AddDays(28) is a Monday again. Keep the days in order, as the clock moves through
    // them and tickets carry over.
    const std::pair<DateTime, int> days[] = {{friday, 1}, {friday.AddDays(1), 2}, {friday.AddDays(2), 2},
                                             {Monday, 1}, {Monday.AddDays(8), 2}, {Monday.AddDays(28), 1}};
    for (const auto& [day, tickets] : days) {
        Clock::UseVirtual(day);
        EXPECT_EQ(GetGuildInfo("anna").playGuildSos->ticket, tickets) << day.DayOfWeek();
    }
}

TEST_F(GuildRaidServerTest, PointsStayWithTheGuildAndATieGoesToTheGuildThatHadThemFirst) {
    const int whales = CreateGuild("anna", "Whales"), sharks = CreateGuild("bert", "Sharks"),
              crabs = CreateGuild("carl", "Crabs");
    Join("dora", whales);
    Fight("dora", 3);
    // The minutes between raids give the guilds different times. Whales have 30 points, then
    // sharks 70, and only then does anna lift whales to 70.
    Clock::Advance(60);
    Fight("bert", 7);
    Clock::Advance(60);
    Fight("anna", 4);
    nGuildRank ranking = Ask(Api::GuildRanking);
    ASSERT_EQ(ranking.topRank.size(), 2u);
    EXPECT_EQ(ranking.topRank[0].guildId, sharks)
        << "both guilds have 70 points, but the sharks had them first";
    EXPECT_EQ(std::pair(ranking.myRank->rank, ranking.myRank->point), std::pair(2, 70));
    EXPECT_EQ(ranking.totalRank, 2);
    EXPECT_EQ(ranking.rankReward.size(), 4u)
        << "rewards for rank 1, ranks 2 and 3, the best 30%, and all others";
    SignIn("carl");
    ranking = Ask(Api::GuildRanking);
    // A guild that hasn't fought isn't ranked, but its members still see its id and name, with
    // rank 0.
    EXPECT_EQ(std::tuple(ranking.myRank->rank, ranking.myRank->guildId, ranking.myRank->name),
              std::tuple(0, crabs, "Crabs"));

    const std::string anna = SignInForCode("anna"), dora = SignInForCode("dora");
    EXPECT_EQ(RankedMembers(whales, ThisSeason), (std::vector{anna, dora}));
    SignIn("dora");
    Ask(Api::LeaveGuild, {});
    SignIn("anna");
    EXPECT_EQ(RankedMembers(whales, ThisSeason), std::vector{anna});
    EXPECT_EQ(Ask(Api::GuildRanking).myRank->point, 70);
}

TEST_F(GuildRaidServerTest, ASeasonPaysOnceToThoseWhoFoughtAndWereMembersAtItsEnd) {
    const int whales = CreateGuild("anna", "Whales"), sharks = CreateGuild("bert", "Sharks");
    for (const char* member : {"carl", "dora", "emil", "fred", "gone", "lazy"}) Join(member, whales);
    Fight("gone", 60);
    SignIn("gone");
    Ask(Api::LeaveGuild, {});
    // Banishing emil takes his code, and reading it signs him in, so this comes before the
    // leader's turn.
    const std::string thrownOut = SignInForCode("emil");
    Fight("emil", 50);
    SignIn("anna");
    Ask(Api::BanishMember, {thrownOut});
    EXPECT_EQ(GetGuildInfo("emil").playGuildSos->ticket, 0);
    SignIn("emil");
    Edit([](Player& hero) { hero.raid.ticket = 1; });
    EXPECT_EQ(Refusal(Api::ReportRaid, {.step = 9, .totalDmg = 900}), GUILD_NO_GUILDJOINED);
    EXPECT_EQ(Stored().raid.ticket, 1) << "he keeps his ticket";
    Fight("anna", 40);
    Fight("carl", 30);
    Fight("dora", 20);
    Fight("fred", 10);
    Fight("bert", 9);

    Clock::UseVirtual(InGracePeriod);
    EXPECT_GT(Fight("bert", 1).guildSos->point, 90) << "a raid that began in time still counts";
    EXPECT_EQ(ClaimSeason("anna"), 0);
    Clock::UseVirtual(AfterGracePeriod);
    SignIn("carl");
    EXPECT_EQ(Refusal(Api::ReportRaid, {.step = 9, .totalDmg = 900}), SEASON_OVER);
    // Nothing changes the season's result any more.
    SignIn("dora");
    // Dora leaves after the results are final, so she stays in the ranking and keeps her claim,
    // unlike those who left or were thrown out during the season.
    Ask(Api::LeaveGuild, {});
    Clock::UseVirtual(Monday);
    FightAgain("bert", 90);
    const nGuildRank ranking = Ask(Api::GuildRanking);
    ASSERT_EQ(ranking.topRankPrev.size(), 2u);
    // 2100 is 10 * (60 + 50 + 40 + 30 + 20 + 10), which includes the raids of gone and emil.
    EXPECT_EQ(std::pair(ranking.topRankPrev[0].guildId, ranking.topRankPrev[0].point),
              std::pair(whales, 2100))
        << "points of members who have left still count";
    EXPECT_EQ(ranking.topRankPrev[1].point, 100);
    ASSERT_EQ(ranking.topRank.size(), 1u);
    EXPECT_EQ(ranking.topRank[0].guildId, sharks);
    const std::vector fighters = {SignInForCode("anna"), SignInForCode("carl"), SignInForCode("dora"),
                                  SignInForCode("fred")};
    SignIn("anna");
    EXPECT_EQ(RankedMembers(whales, LastSeason), fighters);

    // Restarts before and after the claim show that both the result and the claim are stored.
    Restart();
    EXPECT_EQ(ClaimSeason("anna"), TopReward);
    Restart();
    EXPECT_EQ(ClaimSeason("anna"), 0);
    EXPECT_EQ(ClaimSeason("fred"), 400) << "the fourth gets two thirds";
    EXPECT_EQ(ClaimSeason("bert"), 450) << "his guild came second";
    for (const char* nobody : {"emil", "gone", "lazy"}) EXPECT_EQ(ClaimSeason(nobody), 0);
    SignIn("dora");
    EXPECT_EQ(Refusal(Api::ClaimRaidSeason, {}), GUILD_NO_GUILDJOINED)
        << "her reward waits until she has another guild";
    // By now more than 24 hours have passed since dora left, so she may join again. She gets the
    // full 600 as the third best of whales, not a share of what her new guild won.
    Clock::UseVirtual(Monday.AddDays(1));
    Join("dora", sharks);
    EXPECT_EQ(ClaimSeason("dora"), TopReward);

    Clock::UseVirtual(AfterGracePeriod.AddDays(7));
    EXPECT_EQ(ClaimSeason("carl"), 0) << "it could be claimed until the next season ended";
    EXPECT_EQ(Stored().mails.front().title, "mail_season");
    EXPECT_EQ(Stored().mails.front().rewards.at(0).rewardCount, TopReward) << "so it comes by mail";
    // Only sharks raided in the second season, with bert's 90 steps on Monday.
    EXPECT_EQ(ClaimSeason("bert"), TopReward) << "this time his guild came first";
}

TEST_F(GuildRaidServerTest, ASeasonIsPaidByMailThoughNobodyLookedAtGuildsForWeeks) {
    CreateGuild("anna", "Whales");
    Fight("anna", 40);
    Clock::UseVirtual(Monday.AddDays(21));
    SignIn("anna");
    // No request about guilds is made, so the season must be settled without one.
    Ask(Api::Mails);
    // A copy, because the iterators from find and end must belong to the same list.
    const std::vector<dMail> mails = Stored().mails;
    const auto letter = std::ranges::find(mails, "mail_season", &dMail::title);
    ASSERT_NE(letter, mails.end());
    EXPECT_EQ(letter->rewards.at(0).rewardCount, TopReward);
}

TEST_F(GuildRaidServerTest, ASeasonEndsOnEveryServer) {
    const auto lastSeason = [this](const std::string& player, int server) {
        server_ = server;
        SignIn(player);
        std::vector<std::string> names;
        for (const dGuildRank& guild : Ask(Api::GuildRanking).topRankPrev) names.push_back(guild.name);
        return names;
    };
    CreateGuild("anna", "Whales");
    Fight("anna", 3);
    server_ = 2;
    CreateGuild("bert", "Sharks");
    CreateGuild("carl", "Crabs");
    Fight("carl", 2);
    Fight("bert", 7);
    Clock::UseVirtual(Monday);
    // Each server ranks its own guilds. The request on server 1 comes first, and must not keep
    // server 2 from ending its season.
    EXPECT_EQ(lastSeason("anna", 1), std::vector<std::string>{"Whales"});
    EXPECT_EQ(lastSeason("carl", 2), (std::vector<std::string>{"Sharks", "Crabs"}));
}

class RaidStandInsTest : public GuildFixture {
protected:
    RaidStandInsTest() : GuildFixture(true) {}
};

TEST_F(RaidStandInsTest, StandInsScoreThroughoutTheSeason) {
    CreateGuild("anna", "Whales");
    const nGuildRank first = Ask(Api::GuildRanking);
    EXPECT_EQ(first.totalRank, 8) << "the guilds of stand-ins";
    EXPECT_GT(first.topRank[0].point, first.topRank[7].point);
    // No player signs in before Tuesday. Stand-ins have gone on raiding, and the season has ended.
    Clock::UseVirtual(Monday.AddDays(1));
    SignIn("anna");
    const nGuildRank later = Ask(Api::GuildRanking);
    EXPECT_GE(later.totalRankPrev, 8);
    // The best final score is compared with the best on Thursday, so points must have grown while
    // nobody asked.
    EXPECT_GT(later.topRankPrev[0].point, 2 * first.topRank[0].point);
    EXPECT_GE(later.totalRank, 8);
}

}  // namespace
