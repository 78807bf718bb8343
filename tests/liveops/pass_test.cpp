/*
 * Checks how passes are opened, paged, claimed and replaced by the calendar. A test adds progress
 * on the device, claims through the screen, and then compares the gems with haveLvPaids, which
 * holds for each page the highest level claimed on it, counted from the start of the pass. Several
 * tests hold back or refuse the answer to "pass/reward", because a claim must be paid once even if
 * a restart or a new month comes in between.
 */
#include "core/format_string.h"
#include "data/rules/pass_rules.h"
#include "store/derived/texts.h"
#include "store/families/arcade.h"
#include "store/families/goods.h"
#include "store/families/passes.h"
#include "store/families/player.h"
#include "store/families/shop.h"
#include "tests/liveops/live_fixture.h"
#include "ui/screens/router.h"

using namespace DataHandler;

namespace {

constexpr int Once = PassType::Once;
constexpr auto Kills = eCondition::MonsterCnt;

class PassTest : public LiveFixture {
protected:
    // The pass has to exist, because the result is dereferenced at once. The test that erases it
    // doesn't call this afterwards.
    static const dPass& Hunter() { return *GetPass(Once, Kills); }
    // Adds kills until the level is reached.
    static void ReachLevel(int level) {
        // Level n is stored at index n - 1, and only the missing part is added. If a level asks
        // for 150 and the progress is 100, this adds 50.
        const dPass& pass = Hunter();
        AddPassProgress(Kills, int(pass.levels.at(size_t(level - 1)).condValue - pass.progress));
    }
    // Claims the selected page only, so a test with several pages has to select each of them
    // first.
    void ClaimAll() { Press("Pass/sheet/claimAll"); }
    // Closes the popups that lie over the pass.
    void CloseRewards() {
        // The code on top while nothing covers the pass. The loop ends only when it appears, so
        // call this while the pass is open underneath.
        constexpr int passCode = 50000;
        while (Views::TopCode() != passCode) Back();
    }
};

TEST_F(PassTest, EachPassFitsAndOpensAtTheFirstPageThatIsntFullyClaimed) {
    EnterAs({.stage = 320, .level = 63});
    ReachLevel(23);
    OpenScreen("Pass");
    for (const char* tab : {"Month", "Hunter", "Level", "Journey", "Arcade"}) {
        if (tab != std::string("Month")) Press(std::string("Pass/rail/tab") + tab);
        ExpectViewFits(std::string("pass_") + tab);
    }
    EXPECT_EQ(Says("Pass/stage/plate/valueText"), "0") << "the best arcade score";
    Press("tabHunter");  // Each page of this pass has 20 levels.
    // Index 19 is level 20, the last one on page 1.
    EXPECT_EQ(Says("Pass/sheet/track/last/goal/label"), FormatString::TextInt(Hunter().levels[19].condValue));
    // With level 23 reached, page 1 (1 to 20) and page 2 (21 to 40) have rewards, while page 3
    // begins at level 41.
    EXPECT_TRUE(Seen("page1/badge") && Seen("page2/badge") && !Seen("page3/badge"));
    Press("page2");
    EXPECT_TRUE(Seen("levels/content/cell2/freeReward"));
    // Everybody gets the "paid" rewards, too. Any lit tile claims all that was reached on its page, here
    // page 2.
    Press("levels/content/cell2/paidReward");
    // Index 1 is page 2. The value is 23 and not 3, because levels aren't counted anew on each
    // page.
    ASSERT_TRUE(Until([] { return Hunter().haveLvPaids[1] >= 23; }, 5));
    CloseRewards();
    EXPECT_FALSE(Seen("page2/badge"));
    // Page 1 still has rewards, but the button looks at the selected page 2, where nothing is
    // left.
    Press("Pass/sheet/claimAll");
    EXPECT_EQ(Toast(), "Defeat monsters in stages to reach the next level.");
    const std::string lastGoal = Says("Pass/sheet/track/last/goal/label");
    Back();
    OpenScreen("Pass");
    EXPECT_EQ(Says("Pass/sheet/track/last/goal/label"), lastGoal) << "the same page is still shown";
}

TEST_F(PassTest, AJumpToAPassOpensItEvenIfAnotherOneHasARewardToClaim) {
    EnterAs({.stage = 320, .level = 63, .edit = [](Player& player) {
                 player.play.playArcade->bestPoint = 990'000'000'000;
             }});
    // Gives the pass for kills something to claim, which the jump to the arcade's pass has to
    // override.
    ReachLevel(2);
    Screens::Open("Pass", {.jump = eMoveType::Arcade});
    Run(0.5);
    EXPECT_EQ(Says("Pass/stage/plate/label"), "Best arcade score");
    EXPECT_EQ(Says("Pass/stage/plate/valueText"), "990.0C");  // C stands for billions.
    EXPECT_EQ(Says("Pass/sheet/description"), "Score in the arcade to reach the next level.");
    ExpectViewFits("pass_score");
    Back();
    arcade.state->bestPoint = BigInt(990) * BigInt::PowerOfTen(21);  // More than 64 bits can count.
    Screens::Open("Pass", {.jump = eMoveType::Arcade});
    Run(0.5);
    EXPECT_EQ(Says("Pass/stage/plate/valueText"), "990.0G");
    Back();
    Screens::Open("Pass", {.jump = eMoveType::Pass});
    Run(0.5);
    EXPECT_TRUE(Seen("Pass/stage/ends")) << "the month's pass";
}

// Three claims go wrong in turn: an answer is lost, a request is refused, and the game is killed
// before an answer comes. The gems must grow by 100 for each level and no more.
TEST_F(PassTest, EachLevelIsPaidOnceEvenIfAnswersAreLost) {
    EnterAs({});
    ReachLevel(2);
    AddGold(777);  // The answers and the restart mustn't take it away.
    const BigInt gold = Goods->gold;
    const int gems = GetGems();
    OpenScreen("Pass");
    Press("tabJourney");
    EXPECT_EQ(Says("Pass/stage/plate/valueText"), "0") << "no stage is won yet";
    Press("tabHunter");
    LoseAnswerOnce("pass/reward");
    Do("tap Pass/sheet/claimAll");
    script.Do("tap Pass/sheet/claimAll");  // Impatient players tap twice.
    Run(0.3);
    // The request on its way covers levels 1 and 2. Its answer must not mark level 3 as claimed
    // just because the progress has grown meanwhile.
    ReachLevel(3);
    ASSERT_TRUE(Until([] { return Hunter().haveLvPaids[0] > 0 && !InputCover::IsOn(); }, 30));
    EXPECT_EQ(Hunter().haveLvPaids[0], 2);
    EXPECT_EQ(GetGems(), gems + 2 * 100);  // Each level pays 100.
    EXPECT_TRUE(CanClaimPassReward(Once, Kills, 0)) << "level 3 was reached after the request";
    EXPECT_GE(Goods->gold, gold);

    CloseRewards();
    // A refused claim pays nothing and leaves level 3 open for the next attempt.
    RefuseOnce("pass/reward");
    ClaimAll();
    Run(1);
    CloseRewards();
    EXPECT_EQ(GetGems(), gems + 2 * 100);

    // No answer arrives before the kill, so the claim has to be settled after the restart from the
    // files that KillAndStartAgain keeps.
    SetFault({.path = "pass/reward", .drop = true});
    ClaimAll();
    Run(1);
    KillAndStartAgain();
    EXPECT_EQ(GetGems(), gems + 3 * 100);
    EXPECT_EQ(Hunter().haveLvPaids[0], 3);
    EXPECT_GE(Goods->gold, gold);
}

TEST_F(PassTest, AnAnswerToAClaimOfLastMonthClaimsNothingInTheNewPass) {
    Clock::UseVirtual(DateTime(2025, 2, 1, 0, 30, 0));  // In the game it is still January until 1:00.
    EnterAs({});
    // Index 2 is the third level, so January's pass has three levels to claim.
    AddPassProgress(passes.event->condType, int(passes.event->levels[2].condValue));
    OpenScreen("Pass");
    // Stops three seconds before the change of month, so the claim is made in January and its
    // answer can come in February.
    Clock::Advance((DateTime(2025, 2, 1, 1) - Clock::SteadyNow()).TotalSeconds() - 3);
    SetFault({.path = "pass/reward", .drop = true});
    const int gems = GetGems();
    ClaimAll();
    // The id is the year times 100 plus the month. It shows that the new pass is in place before
    // answers are let through again.
    ASSERT_TRUE(Until([] { return passes.event->id == 202502; }, 20));
    client.Server().SetFaults({});
    ASSERT_TRUE(Until([gems] { return GetGems() > gems && !InputCover::IsOn(); }, 60));
    // January's gems have arrived, yet February's first page must still count as unclaimed.
    EXPECT_EQ(passes.event->haveLvPaids[0], 0);
}

// The screen is closed in the first months and open later. Once, the game misses the start of a month.
TEST_F(PassTest, EveryMonthHasItsPassAndItsOffers) {
    constexpr int monthlyOffer = 104;
    EnterAs({});
    DateTime month(2025, 2, 1, 1);
    // The step is chosen after n has grown. So October 2025 (n = 8) is followed by December (n =
    // 9), and the game sleeps through the start of November. The last round is April 2026.
    for (int n = 0; n < 14; ++n, month = month.AddMonths(n == 9 ? 2 : 1)) {
        SCOPED_TRACE(month.ToString());
        AddPassProgress(Kills, 50);
        // Opens the screen shortly before May 2025. From then on the passes change underneath it.
        if (n == 3) Router::Jump(eMoveType::Pass);
        PlayPast(month);
        const int id = month.Year() * 100 + month.Month();
        EXPECT_TRUE(Until([id] { return passes.event && passes.event->id == id; }, 20));
        EXPECT_LT(passes.event->progress, 50) << "last month's kills don't count";
        EXPECT_EQ(passes.event->endAt, month.AddMonths(1));
        EXPECT_GT(GetShop(monthlyOffer)->endAt, month);
        if (Screens::IsOpen("Pass")) {
            Tap("tabMonth");
            EXPECT_TRUE(Seen("Pass/stage/ends/time"));
        }
    }
}

TEST_F(PassTest, EachOfTenPagesCanBeClaimed) {
    // With 6 levels on a page instead of 20, the 60 levels fill ten pages.
    ReplaceInTables({{"passUnit=\"20\"", "passUnit=\"6\""}});  // The pass has 60 levels.
    EnterAs({});
    ReachLevel(60);
    OpenScreen("Pass");
    Press("tabHunter");
    for (int page = 0; page < 10; ++page) {
        // The buttons show the pages around the selected one.
        if (page > 0) Press(page == 1 ? "page2" : "page3");
        ClaimAll();
        // For page index 3, for example, the highest claimed level has to be 6 * 4 = 24.
        ASSERT_TRUE(Until([page] { return Hunter().haveLvPaids[size_t(page)] == 6 * (page + 1); }, 5))
            << page;
        CloseRewards();
    }
    EXPECT_FALSE(CanClaimPassReward(Once, Kills));
    // At the end the three buttons show 8, 9 and 10. Pressing the first selects page 8, and the
    // buttons move to 7, 8 and 9.
    EXPECT_EQ(Says("page3/label"), "10");
    Press("page1");
    EXPECT_EQ(Says("page2/label"), "8") << "page 8 is selected, between 7 and 9";
}

TEST_F(PassTest, OnlyPassesThatTheServerHasAreShown) {
    EnterAs({});
    // Removes passes from the game's own state before the screen opens, so their tabs must be
    // missing and the jump to the arcade's pass must end at another one.
    passes.event.Reset();
    passes.regular.Erase(Kills);
    passes.regular.Erase(eCondition::ArcadePoint);
    Screens::Open("Pass", {.jump = eMoveType::Arcade});
    Run(0.5);
    EXPECT_FALSE(Seen("tabMonth") || Seen("tabHunter") || Seen("tabArcade"));
    EXPECT_EQ(Says("Pass/stage/plate/label"), "Player level");

    // Then the last ones end, while a finger lies on a page.
    Do("press 1 Pass/stage/foot/page2");
    // The finger went down on a page of a pass that is gone when it lifts. The screen has to close
    // by itself and not look that page up.
    passes.regular = {};
    PlayPast({2025, 2, 1});
    Do("lift 1");
    EXPECT_FALSE(Screens::IsOpen("Pass"));
    Screens::Open("Pass");
    EXPECT_EQ(Says("messagePopup/message"), "Coming soon!");
}

// The pass's screen couldn't open with it.
TEST_F(PassTest, ANewPassWithoutLevelsIsIgnored) {
    EnterAs({});
    // This answer names a pass but has no entries for its levels.
    SetFault({.path = "game/system", .body = R"({"constData":{},"sysCharEnhanceGold":[{"id":1}],
                          "sysCharEnhancePoint":[{"id":1}],"sysPass":[{"id":9,"passType":2,"passUnit":9}]})"});
    PlayPast({2025, 2, 1, 1});
    Run(5);
    // The lookup by id finds nothing if the pass was left out.
    EXPECT_FALSE(GetPassById(9));
}

}  // namespace
