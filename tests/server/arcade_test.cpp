/*
 * Plays an arcade season through server requests and follows its ranking and rewards past the
 * season's end. Enter brings an account to the opening stage and Play reports a run. The tests
 * sign in one account after another on the same server, so a request speaks for whoever signed in
 * last. Moving the virtual clock forward ends a season, after which its reward is claimed by
 * request or, once the week for that is over, comes by mail.
 */
#include "data/records/answers/arcade.h"
#include "data/records/answers/ranking.h"
#include "data/records/arcade.h"

#include "data/records/common_records.h"
#include "data/rules/season_rules.h"
#include "tests/server/handler_fixture.h"

namespace {

// The season ends on Sunday at 15:00, and takes results for three more minutes. The next one begins on
// Monday at 1:00.
const DateTime AfterGracePeriod(2026, 3, 15, 15, 4), Monday(2026, 3, 16, 1, 30),
    MondayAfter(2026, 3, 23, 1, 30);

class ArcadeServerTest : public HandlerFixture {
protected:
    explicit ArcadeServerTest(bool standIns = false) : HandlerFixture({}, standIns) {}

    void Enter(const std::string& account) {
        SignIn(account);
        Give({.stage = Data().constData->arcadeOpenStage});
    }
    // Reads the answer's playArcade directly, so use it for runs that the server accepts. Refused
    // runs go through Refusal.
    cArcadePlay Play(const BigInt& score) {
        return *Ask(Api::ReportArcade, {.totalPreset = 1, .step = 3, .totalDmg = score}).playArcade;
    }
};

TEST_F(ArcadeServerTest, EachPlayersBestScoreIsRankedAndPaysOnceInTheNextSeason) {
    // 10^24 doesn't fit into 64 bits. As text it would also sort before "900", which would put
    // anna first.
    const BigInt large = BigInt::PowerOfTen(24);
    Enter("anna");
    EXPECT_EQ(Play(900).seasonPoint, 900);
    EXPECT_EQ(Play(70).seasonPoint, 900) << "a worse run changes nothing";
    Enter("bert");
    Play(large);
    EXPECT_EQ(Refusal(Api::ReportArcade, {.totalDmg = -1}), eErrorCode::INVALID_DATA);
    EXPECT_EQ(Refusal(Api::ReportArcade, {.totalDmg = BigInt::PowerOfTen(70)}), eErrorCode::INVALID_DATA);
    Enter("carl");
    nArcadeInfo info = Ask(Api::ArcadeSeason);
    EXPECT_EQ(info.myRank->rank, 0) << "a player who hasn't played has no rank";
    ASSERT_EQ(info.topRank.size(), 2u);
    EXPECT_EQ(info.topRank[0].playPoint, large) << "scores are compared as numbers, not as text";
    EXPECT_EQ(info.topRank[1].playPoint, 900);
    EXPECT_EQ(info.totalRank, 2);
    EXPECT_EQ(Refusal(Api::ClaimArcadeRank, {}), eErrorCode::UNABLE_REWARD);

    // 15:04 is one minute after the three extra minutes have run out.
    Clock::UseVirtual(AfterGracePeriod);
    EXPECT_EQ(Refusal(Api::ReportArcade, {.totalDmg = 5}), eErrorCode::SEASON_OVER);

    Clock::UseVirtual(Monday);
    SignIn("anna");
    info = Ask(Api::ArcadeSeason);
    EXPECT_TRUE(info.topRank.empty());
    // The new season starts at 0 points, while the best score of 900 outlasts the season.
    EXPECT_EQ(std::pair(info.playArcade->seasonPoint, info.playArcade->bestPoint),
              std::pair(BigInt(0), BigInt(900)));
    EXPECT_EQ(info.playArcade->seasonRewardState, SeasonRules::Claimable);
    const nArcadePrevSeason last = Ask(Api::LastArcadeSeason);
    EXPECT_EQ(last.myRank->rank, 2);
    EXPECT_FALSE(last.rankReward.empty());
    Play(5);  // This run counts for the new season and changes nothing about the last one.
    const nRankRewGetReturn claimed = Ask(Api::ClaimArcadeRank, {});
    EXPECT_EQ(claimed.rank, 2);
    EXPECT_EQ(claimed.playCurrency->arcadeCoin, 800);  // The reward for rank 2. Rank 1 gets 1000.
    EXPECT_EQ(Refusal(Api::ClaimArcadeRank, {}), eErrorCode::UNABLE_REWARD);
    SignIn("carl");
    EXPECT_EQ(Refusal(Api::ClaimArcadeRank, {}), eErrorCode::UNABLE_REWARD);

    Clock::UseVirtual(MondayAfter);
    SignIn("bert");
    EXPECT_EQ(Refusal(Api::ClaimArcadeRank, {}), eErrorCode::REWARD_MAILED)
        << "the week for claiming it is over";
    EXPECT_EQ(Stored().mails.front().header, "arcade_title");
    EXPECT_EQ(Stored().mails.front().rewards.at(0).rewardCount, 1000) << "so it comes by mail";
    SignIn("newcomer");
    for (const eErrorCode code : {Refusal(Api::ArcadeSeason), Refusal(Api::LastArcadeSeason),
                                  Refusal(Api::ReportArcade, {.totalDmg = 5})})
        EXPECT_EQ(code, eErrorCode::NOT_MATCHED_STAGE);
}

TEST_F(ArcadeServerTest, ASeasonIsPaidByMailEvenAfterAYear) {
    Enter("anna");
    Play(900);
    // 364 days are 52 whole weeks, so the clock lands on the same weekday as Start, many seasons
    // later.
    Clock::UseVirtual(Start.AddDays(364));
    Enter("bert");
    Play(5);  // Other players have gone on playing.
    SignIn("anna");
    const std::vector<dMail> mails = Stored().mails;
    EXPECT_EQ(std::ranges::count(mails, "arcade_title", &dMail::header), 1);
}

class ArcadeStandInsTest : public ArcadeServerTest {
protected:
    ArcadeStandInsTest() : ArcadeServerTest(true) {}
};

TEST_F(ArcadeStandInsTest, StandInsFillTheRankingAndGetBetterUntilThursday) {
    Clock::UseVirtual(Monday);
    Enter("anna");
    const nArcadeInfo monday = Ask(Api::ArcadeSeason);
    // There are 120 stand-ins, and the answer has the best hundred. Anna hasn't played.
    EXPECT_EQ(monday.topRank.size(), 100u);
    EXPECT_EQ(monday.totalRank, 120);
    Clock::UseVirtual(Monday.AddDays(3));
    // A rise of 60 percent is a factor of 1.6. The check asks for more than 1.5, which leaves some
    // room.
    const nArcadeInfo thursday = Ask(Api::ArcadeSeason);
    // From Monday to Thursday, a stand-in's score rises by 60 percent even if his hero gets no stronger.
    EXPECT_GT(thursday.topRank[0].playPoint, monday.topRank[0].playPoint * 3 / 2);
    EXPECT_EQ(thursday.totalRank, 120);
}

}  // namespace
