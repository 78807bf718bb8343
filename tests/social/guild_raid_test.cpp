// The guild's raid and its rankings, by taps against the local server.

#include "assets/sounds.h"
#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "data/records/answers/guild.h"
#include "data/records/stages.h"
#include "data/rules/season_rules.h"
#include "server/player.h"
#include "social/guild/guild_ranks.h"
#include "store/families/goods.h"
#include "tests/social/guild_screen_fixture.h"
#include "ui/kit/effects/fade.h"

using namespace DataHandler;

namespace {

// The player is an ordinary member of anna's guild and hasn't fought yet. Each step reached in a
// raid brings 10 points, so anna's nine steps give the 90 points on which the sums in the tests
// are built.
class GuildRaidScreenTest : public GuildScreenFixture {
protected:
    void SetUp() override {
        GuildScreenFixture::SetUp();
        EnterWithGuildsUnlocked();
        leader.emplace("anna");
        JoinGuildOf(*leader);
        leader->Ask(Api::ReportRaid, {.step = 9, .totalDmg = BigInt::PowerOfTen(60)});  // Brings 90 points.
        GoTo("tabRaid");
        Run(0.3);
    }
    // Also true for the ordinary fight in the stage. Whoever waits for the raid has to check the
    // type of the battle as well, as BeginRaid does.
    static bool IsFighting() { return BattleManager::CurrentBattle().flow.IsFighting(); }
    // Needs the raid page to be open and a ticket to be left. It goes through the choice of sets
    // and returns when the raid itself is being fought, so that EndRaid can act on the current
    // battle.
    void BeginRaid() {
        Tap("sheet/raid/enter");
        Run(0.3);
        Tap("BattlePresets/rail/tabSet3");
        Run(0.3);
        ASSERT_TRUE(Until(IsFighting));  // The fight in the stage goes on behind the screens.
        Tap("BattlePresets/sheet/buttons/confirmButton");
        // The siren and the fade are brief, so they are looked for within the first second, before
        // the longer wait for the raid.
        EXPECT_TRUE(Until([] { return Heard("Siren") && Fade::IsOn(); }, 1));
        ASSERT_TRUE(Until([] { return BattleManager::Type() == eBattleType::Sos && IsFighting(); }, 15));
        EXPECT_FALSE(Fade::IsOn() || InputCover::IsOn());
        EXPECT_EQ(Sounds::current->SelectedTrack(), int(BGM::pvp)) << "raids have the arena's music";
    }
    // The damage decides which step the raid reaches. Call it only during a raid, because it
    // changes whatever battle is current.
    static void EndRaid(const BigInt& damage) {
        BattleManager::CurrentBattle().combat.targets.Enemies().ApplyHit({damage});
        BattleManager::CurrentBattle().flow.clock.Start(1);  // The raid ends in a second.
    }
    // A damage of 5 doesn't get past the first step, so this raid brings 10 points and the guild
    // then has 90 + 10 = 100. It doesn't wait for the return to the guild.
    void PlayRaid() {
        BeginRaid();
        EndRaid(5);
        ASSERT_TRUE(Until([] { return Seen("Guild/raidResult"); }, 20));
        Tap("raidResult/ok");
    }
    // Sets the clock forward and then plays for some seconds. The season ends on Sunday, January 12, at
    // 15:00, and the next one begins on Monday at 1:00.
    static void AdvanceTo(DateTime time, double seconds) {
        // The target is a point in time and not a duration, so a test can name the hour it needs
        // no matter how long the steps before have taken. Successive targets must lie later and
        // later.
        Clock::Advance((time - Clock::SteadyNow()).TotalSeconds());
        Run(seconds);
    }
    // An open guild screen alone isn't enough: the stage's battle must have replaced the raid and
    // input must be possible again. The result is returned so that the caller can end the test
    // with ASSERT_TRUE.
    static bool ReturnsToTheGuild() {
        return Until(
            [] {
                return Screens::IsOpen("Guild") && BattleManager::Type() == eBattleType::Stage &&
                       !InputCover::IsOn();
            },
            20);
    }

    // Empty until SetUp fills it, as a Friend begins with its account. The tests can use it
    // without asking.
    std::optional<Friend> leader;
};

TEST_F(GuildRaidScreenTest, ARaidPaysAndIsInTheRankingAtOnce) {
    // Only the leader has fought, so the player isn't in the ranking yet.
    EXPECT_EQ(guild.memberRanks.size(), 1u);
    ExpectViewFits("guild raid");
    BeginRaid();
    Tap("rightTop/leave");
    Tap("questionPopup/yes");
    ASSERT_TRUE(ReturnsToTheGuild());
    EXPECT_EQ(guild.raidState->ticket, 1) << "leaving costs no ticket";

    const int coins = Goods->guildCoin;
    // The player already has points from this day. The result must not include them.
    client.Server().EditPlayers([](Player& player) { player.raid.dailyPoint = 7; });
    // The client and the server get the same 7 points, as if they came from an earlier raid. A
    // result that counted them would show 37 points instead of 30.
    guild.raidState->dailyPoint = 7;
    BeginRaid();
    // The server can't be reached at first, and then its answer gets lost.
    client.Server().SetFaults({.paths = {{.path = "guild/sos/result", .status = 302, .times = 1},
                                         {.path = "guild/sos/result", .drop = true, .times = 1}}});
    // Exactly the health of the first two steps, so both are beaten and the third is reached: 3
    // steps of 10 points each.
    EndRaid(guild.raidSteps[0].hp + guild.raidSteps[1].hp);  // The raid reaches the third step.
    ASSERT_TRUE(Until([] { return Seen("Guild/raidResult"); }, 20));
    Run(1);
    ExpectViewFits("guild raid result");
    EXPECT_EQ(Says("raidResult/step/value"), "3");
    EXPECT_EQ(Says("raidResult/points/value"), "30 pts");
    EXPECT_EQ(Screens::Find("Guild")->TopViewCode(), RaidResultView);
    Tap("raidResult/ok");
    ASSERT_TRUE(ReturnsToTheGuild());
    // The result was sent more than once because of the two faults. The coins rise by 26 in total,
    // so the repeated request wasn't paid again.
    EXPECT_EQ(Goods->guildCoin, coins + 20 + 3 * 2);  // 20 for the raid, and 2 for each step.
    EXPECT_EQ(guild.raidState->ticket, 0);
    EXPECT_EQ(guild.raid->point, 90 + 30);  // The leader's points and the player's.
    // The leader's 90 points are ahead of the player's 30.
    EXPECT_EQ(guild.playerRank->rank, 2);
    Tap("sheet/raid/enter");
    EXPECT_EQ(Toast(), "You have no raid tickets left.");

    Tap("tabRanking");
    ASSERT_TRUE(Until([] { return guild.joinedRank && !InputCover::IsOn(); }, 5));
    Run(0.3);
    // The same 90 + 30 points as on the raid page, but read from the ranking's own answer.
    EXPECT_EQ(Says("sheet/ranking/guilds/own/points"), "120 pts");
    EXPECT_EQ(Says("sheet/ranking/detail/members/list/content/cell0/who/nameText"), leader->name);
    ExpectViewFits("guild ranking");
    Tap("Guild/stage/rewards/show");
    ExpectViewFits("guild season rewards", [this] {
        Do("back");
        Tap("Guild/stage/rewards/show");
    });
}

TEST_F(GuildRaidScreenTest, TheRankingShowsEachGuildsMembersAndATapOpensAMembersPage) {
    Tap("tabRanking");
    ASSERT_TRUE(Until([] { return !guild.ranks.empty() && !InputCover::IsOn(); }, 5));
    Run(0.3);
    const std::string first = guild.ranks[0].name, member = "sheet/ranking/detail/members/list/content/cell0";
    // The rest needs a strange guild in the first place. If the player's guild were there, tapping
    // the row would select nothing new.
    ASSERT_NE(first, guild.joined->name);
    EXPECT_FALSE(Seen("sheet/ranking/guilds/list/content/cell0/select"));
    Tap("sheet/ranking/guilds/list/content/cell0");
    ASSERT_TRUE(Until([&] { return Says("sheet/ranking/detail/nameText") == first; }, 5));
    EXPECT_TRUE(Seen("sheet/ranking/guilds/list/content/cell0/select"));
    EXPECT_EQ(Says("Guild/stage/plate/label"), first);
    Run(0.3);
    const std::string name = Says(member + "/who/nameText");
    EXPECT_NE(name, leader->name);
    Tap(member);
    ASSERT_TRUE(Until([] { return Screens::IsOpen("OtherPlayer") && !InputCover::IsOn(); }, 5));
    Run(0.3);
    // Compares only the end, so the card may show something in front of the name.
    EXPECT_TRUE(Says("OtherPlayer/stage/card/nameText").ends_with(name));
    Do("back");
    Run(0.3);

    Tap("sheet/ranking/guilds/own");
    ASSERT_TRUE(Until([] { return Says("sheet/ranking/detail/nameText") == guild.joined->name; }, 5));
    Tap("sheet/ranking/guilds/season/tabLast");
    Run(0.5);
    EXPECT_FALSE(Seen(member)) << "the guild was founded this week";

    // Refuses the members alone. The guilds come from another request, so the own row and the
    // heading must still be filled.
    RefuseOnce("guild/sos/rank/member", eErrorCode::INVALID_DATA);
    Tap("sheet/ranking/guilds/season/tabThis");
    Tap("messagePopup/yes");
    Run(0.3);
    EXPECT_EQ(Says("sheet/ranking/detail/nameText"), guild.joined->name)
        << "the guilds show even without their members";
    EXPECT_EQ(Says("sheet/ranking/guilds/own/points"), GuildRanks::PointsText(guild.joinedRank->point));
    EXPECT_FALSE(Seen("sheet/ranking/detail/members/empty")) << "without an answer the members are unknown";
    // Changing the tab and returning asks for the members again. The count is then 1, as only the
    // leader has fought.
    Tap("tabRaid");
    Tap("tabRanking");
    EXPECT_TRUE(Until([&] { return Says(member + "/who/nameText") == leader->name; }, 5));
    EXPECT_EQ(Says("sheet/ranking/detail/count"), "Participants: 1");

    // The player learns of the banishment when he selects his own guild, as this asks the server.
    // The screen must then change to the view for joining.
    leader->Ask(Api::BanishMember, {.userCode = PlayData->userCode});
    Tap("sheet/ranking/guilds/own");
    EXPECT_TRUE(Until([] { return Seen("Guild/sheet/join"); }, 5));
}

TEST_F(GuildRaidScreenTest, TheRaidAndTheRankingShowTheSameMembers) {
    // The Friend lives only as long as this call, but the member and his points stay on the
    // server. The screen isn't told of either.
    const auto joinAndFight = [](const char* account) {
        Friend member(account);
        member.Ask(Api::JoinGuild, {.sid = guild.joined->id});
        member.Ask(Api::ReportRaid, {.step = 1, .totalDmg = BigInt::PowerOfTen(60)});
    };
    // Each page fetches the members again after five minutes. The raid's has just done so.
    joinAndFight("ben");
    // The ranking is opened for the first time and fetches anna and ben. The raid page's own
    // members are 100 seconds old and wouldn't be fetched yet, so ben can appear there only if
    // both pages share what was fetched.
    Run(100);
    Tap("tabRanking");
    EXPECT_TRUE(Until([] { return Says("sheet/ranking/detail/count") == "Participants: 2"; }, 5));
    Tap("tabRaid");
    EXPECT_TRUE(Seen("sheet/raid/ranking/list/content/cell1"));
    joinAndFight("cleo");
    // Now 100 + 205 = 305 seconds have passed since the raid page fetched, but only about 205
    // since the ranking did. The raid page therefore asks again, and the ranking must show cleo
    // without a request of its own.
    Run(205);
    // Returning to a tab is what checks the age, so the raid page has to be left first.
    Tap("tabShop");
    Tap("tabRaid");
    EXPECT_TRUE(Until([] { return Seen("sheet/raid/ranking/list/content/cell2"); }, 5));
    Tap("tabRanking");
    EXPECT_EQ(Says("sheet/ranking/detail/count"), "Participants: 3");
}

TEST_F(GuildRaidScreenTest, APlayerWhoIsBanishedDuringARaidKeepsTheTicketAndCanJoinAGuild) {
    BeginRaid();
    // The banishment comes during the fight, so the client first learns of it from the answer to
    // the raid's result. It must then drop the guild, show no result and leave the ticket as it
    // was.
    leader->Ask(Api::BanishMember, {.userCode = PlayData->userCode});
    EndRaid(5);
    ASSERT_TRUE(ReturnsToTheGuild());
    EXPECT_FALSE(guild.joined);
    EXPECT_FALSE(Seen("Guild/raidResult"));
    EXPECT_TRUE(Seen("Guild/sheet/join"));
    EXPECT_EQ(guild.raidState->ticket, 1);
}

TEST_F(GuildRaidScreenTest, TheSeasonAlsoEndsWhileThePlayerChoosesHisSets) {
    Tap("sheet/raid/enter");
    // One minute after the end of the season. The choice of sets was opened before it, so the
    // check has to be made again on confirming.
    AdvanceTo(DateTime(2025, 1, 12, 15, 1), 1);
    Tap("BattlePresets/sheet/buttons/confirmButton");
    EXPECT_EQ(Toast(), "The next season hasn't begun yet.");
    EXPECT_TRUE(ReturnsToTheGuild());
    EXPECT_EQ(Says("sheet/raid/enter/price/label"), "0 / 1") << "the tickets end with the season";
}

// The clock jumps as if the computer had slept during the raid, so the result comes too late.
TEST_F(GuildRaidScreenTest, TheSeasonAlsoEndsWhileThePlayerIsFighting) {
    BeginRaid();
    // Only a tenth of a second is played, so the raid is still being fought when EndRaid is
    // called.
    AdvanceTo(DateTime(2025, 1, 12, 15, 30), 0.1);
    EndRaid(5);
    ASSERT_TRUE(ReturnsToTheGuild());
    EXPECT_EQ(Says("messagePopup/message"), "The season has ended, so this result doesn't count.");
}

TEST_F(GuildRaidScreenTest, AnOpenRankingShowsTheNewSeasonAndTheRewardForTheLastOne) {
    PlayRaid();
    // The results come three minutes after the season's end at 15:00. Between the two, the old
    // season's points are still shown.
    const DateTime results(2025, 1, 12, 15, 3);
    // At 15:02 the season is over but has no results yet, so there are 90 + 10 points and no
    // badge.
    AdvanceTo(results.AddMinutes(-1), 1);
    ReopenGuild();
    Tap("tabRanking");
    Run(0.5);
    const std::string ownPoints = "sheet/ranking/guilds/own/points";
    EXPECT_EQ(Says(ownPoints), "100 pts");
    EXPECT_FALSE(Seen("tabRanking/badge"));
    // The ranking stays open here. It has to change to the new season by itself, without a tap or
    // a change of the tab.
    AdvanceTo(results, 15);  // Each device expects them some seconds later.
    EXPECT_EQ(Says(ownPoints), "0 pts");
    EXPECT_TRUE(Seen("tabRanking/badge"));
    Tap("sheet/ranking/detail/claim");
    EXPECT_TRUE(Until([] { return Seen("rankRewardPopup"); }, 10));
}

TEST_F(GuildRaidScreenTest, TheSeasonEndsOnSundayAndItsRewardIsClaimedOnce) {
    PlayRaid();
    // The results have been out for a minute, and the next season is still some ten hours away.
    AdvanceTo(DateTime(2025, 1, 12, 15, 4), 2);
    EXPECT_EQ(Says("Guild/stage/season/clock/label"), "Next season in");
    Tap("sheet/raid/enter");  // The season has ended since the button was drawn.
    EXPECT_FALSE(Screens::IsOpen("BattlePresets"));
    ExpectViewFits("guild raid pausing");
    // The first tap only brought the page up to date, so this one meets the button of the pause
    // and gets the toast.
    Tap("sheet/raid/enter");
    EXPECT_EQ(Toast(), "The next season hasn't begun yet.");
    EXPECT_GT(GetGuildRecord(eCondition::GuildSos), 0) << "the quest counts as met when no raid is possible";

    // From 15:04 on Sunday this leads to about 3:04 on Monday, two hours into the new season.
    Clock::Advance(12 * 60 * 60);
    ComeBack();
    OpenScreen("Guild");
    GoTo("tabRanking");
    Run(0.3);
    EXPECT_TRUE(Seen("tabRanking/badge"));
    const int gems = GetGems();
    Tap("sheet/ranking/guilds/season/tabLast");
    Run(0.3);
    ExpectViewFits("guild ranking last");
    // With no rank in the new season, the rewards can show the right range only if they use last
    // season's rank.
    guild.joinedRank->rank = 0;  // The guild hasn't fought in this season.
    Tap("Guild/stage/rewards/show");
    EXPECT_EQ(Says("Guild/pages/picker/plate/label"), "31% ~ 100%") << "the reward for last season's rank";
    Do("back");
    // The claim is saved but its answer is lost, so the client has to ask again. The gems below
    // must still rise by one reward.
    LoseAnswerOnce("guild/sos/season");
    Tap("sheet/ranking/detail/claim");
    ASSERT_TRUE(Until([] { return Seen("rankRewardPopup"); }, 10));
    EXPECT_EQ(Says("rankRewardPopup/result/heading"), "Final rank");
    Do("back");
    const auto joinedRow = std::ranges::find(guild.lastRanks, guild.joined->id, &dGuildRank::guildId);
    // The row is read next, so the test has to end here if the guild isn't among last season's
    // ranks.
    ASSERT_NE(joinedRow, guild.lastRanks.end());
    // The reward depends on the rank and on how many guilds were ranked, as the ranges are given
    // in percent. Both numbers must come from last season.
    const dGuildRankRew* reward =
        SeasonRules::FindRankReward(guild.rankRewards, joinedRow->rank, guild.lastRankedCount);
    EXPECT_EQ(GetGems(), gems + reward->rewards1.at(0).rewardCount.ToInt());
    // Claiming again gives a toast instead of a popup, and the badge is gone.
    Tap("sheet/ranking/detail/claim");
    EXPECT_EQ(Toast(), "Done");
    EXPECT_FALSE(Seen("tabRanking/badge"));
}

}  // namespace
