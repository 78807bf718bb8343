// When a season ends, it pays its reward once, and a new week begins.

#include "data/records/currency.h"
#include "data/rules/season_rules.h"
#include "store/families/arcade.h"
#include "store/families/arena.h"
#include "store/families/goods.h"
#include "tests/modes/modes_fixture.h"
#include "ui/plan/cost_button.h"

namespace {

using DataHandler::arcade;
using DataHandler::arena;

// Half an hour before the end of a season, its end, and the start of the next one. The results are counted in
// the first minutes after the end.
const DateTime Sunday(2025, 1, 12, 14, 30), CountingStart(2025, 1, 12, 15), Monday(2025, 1, 13, 1);

class SeasonsTest : public ModesFixture {
protected:
    // Lets the device sleep until shortly before this time, and then plays on for half a minute.
    static void SleepUntil(DateTime time) {
        Clock::Advance((time - Clock::SteadyNow()).TotalSeconds() - 5);
        GameLoop::StepVirtual(30, 0.1f);
    }
    static BigInt Coins() { return DataHandler::GetGoodsCount(GoodsType::Currency, Currency::ArcadeCoin); }
    static bool CanEnter() {
        return World::Find("Arcade/sheet/season/detail/enter")->Get<CostButton>()->IsInteractable();
    }

    void PlayWeek() {
        Clock::UseVirtual(Sunday);
        EnterAs({.stage = 220, .edit = [](Player& player) {
                     StayInFirstStage(player);
                     player.play.playPvp->weeklyTry = 12;
                     player.play.playPvp->rewardWeekly = 2;
                     player.play.playPvp->point = 300;
                 }});
        OpenScreen("Arcade");
        Tap("Arcade/sheet/season/detail/enter");
        Tap("BattlePresets/sheet/buttons/confirmButton");
        ASSERT_TRUE(Until([] { return BattleManager::Type() == eBattleType::Arcade && Fighting(); }, 15));
        BattleManager::CurrentBattle().combat.targets.Enemies().ApplyHit({1'000'000});
        BattleManager::CurrentBattle().flow.clock.Start(1);  // Leaves one second of the fight.
        Tap("Arcade/result/ok");
        ASSERT_TRUE(Until([] { return InStages() && !InputCover::IsOn(); }, 15));
        EXPECT_GE(arcade.state->seasonPoint, 1'000'000);
    }
    void ExpectANewWeekAndOneReward() {
        EXPECT_TRUE(CanEnter());
        EXPECT_EQ(arcade.state->seasonPoint, 0);
        EXPECT_EQ(arcade.playerRank->rank, 0);
        EXPECT_EQ(arena.state->weeklyTry, 0);
        EXPECT_EQ(arena.state->rewardWeekly, 0);
        EXPECT_EQ(arena.state->point, 300);
        const BigInt before = Coins();
        Tap("Arcade/rail/tabLast");
        Run(0.5);
        ExpectViewFits("arcade_last");
        EXPECT_NE(Says("Arcade/sheet/last/ranking/own/points"), "-");
        EXPECT_TRUE(Seen("Arcade/sheet/last/detail/claim/badge"));
        // The first answer gets lost, so the client asks for the reward twice.
        LoseAnswerOnce("arcade/reward");
        Tap("Arcade/sheet/last/detail/claim");
        EXPECT_TRUE(Heard("BtnPress"));
        ASSERT_TRUE(Until([&] { return Coins() > before; }, 10));
        const BigInt after = Coins();
        Run(1);
        ExpectViewFits("arcade_claimed");
        Do("back");  // Closes the popup with the goods.
        Run(0.5);
        script.Do("tap Arcade/sheet/last/detail/claim");  // The game may refuse this tap.
        Run(1);
        EXPECT_EQ(Coins(), after);
        EXPECT_EQ(Says("Arcade/sheet/last/detail/claim/label"), "Done");
        EXPECT_FALSE(Seen("Arcade/sheet/last/detail/claim/badge"));
        EXPECT_EQ(HeldAmount(Stored(), GoodsType::Currency, Currency::ArcadeCoin), after);
    }
};

TEST_F(SeasonsTest, ASeasonEndsWhileItsScreenIsOpen) {
    PlayWeek();
    SleepUntil(CountingStart);
    EXPECT_TRUE(Seen("Arcade/stage/season/counting"));
    EXPECT_FALSE(CanEnter());
    ExpectViewFits("arcade_counting");
    Run(180);
    EXPECT_TRUE(IsShown("Next season in") && IsShown("09:56:")) << "the results have been counted";
    Tap("Arcade/rail/tabLast");
    Run(0.5);
    EXPECT_EQ(Says("Arcade/sheet/last/ranking/own/points"), "-") << "he didn't play in the week before";
    const int oldBoss = arcade.rules->monId;
    SleepUntil(Monday);
    EXPECT_NE(Says("Arcade/sheet/last/ranking/own/points"), "-") << "his season has become the last one";
    Tap("Arcade/rail/tabSeason");
    EXPECT_NE(arcade.rules->monId, oldBoss);
    ExpectANewWeekAndOneReward();
    ComeBack();
    EXPECT_EQ(arcade.state->seasonRewardState, SeasonRules::Claimed);
}

// The device sleeps from the last minutes of a season until the next one has begun. The season is loaded
// again when the player comes back from the shop.
TEST_F(SeasonsTest, ASeasonEndsWhileTheDeviceSleeps) {
    PlayWeek();
    SleepUntil(Monday.AddHours(5));
    EXPECT_TRUE(Seen("Arcade/stage/season/clock"));
    EXPECT_TRUE(IsShown("6d 0")) << "the season ends in almost 6 days and 9 hours";
    Tap("Arcade/stage/foot/exchange");
    Run(0.5);
    Do("back");
    Run(1);
    ExpectANewWeekAndOneReward();
}

TEST_F(SeasonsTest, ASeasonEndsWhileThePlayerSelectsSets) {
    PlayWeek();
    Tap("Arcade/sheet/season/detail/enter");
    SleepUntil(CountingStart);
    Tap("BattlePresets/sheet/buttons/confirmButton");
    EXPECT_EQ(Toast(), "The next season hasn't begun yet.");
    Run(1);
    EXPECT_TRUE(InStages() && Screens::IsOpen("Arcade") && !InputCover::IsOn());
}

TEST_F(SeasonsTest, ASeasonBeginsWhileThePlayerSelectsSets) {
    PlayWeek();
    Tap("Arcade/sheet/season/detail/enter");
    SleepUntil(Monday);
    Tap("BattlePresets/sheet/buttons/confirmButton");
    Run(1);
    EXPECT_TRUE(InStages() && !InputCover::IsOn()) << "the player sees the new season first";
    ExpectANewWeekAndOneReward();
}

TEST_F(SeasonsTest, ASeasonBeginsBeforeTheAnswerAboutTheOldOneArrives) {
    Clock::UseVirtual(Monday.AddMinutes(-5));
    EnterAs({.stage = 220, .edit = StayInFirstStage});
    Clock::Advance((Monday - Clock::SteadyNow()).TotalSeconds() - 1);
    // The first answer is the old one. Then the server can't be reached for a moment.
    client.Server().SetFaults(
        {.paths = {{.path = "arcade", .body = R"({"arcade":{"monId":1},"playArcade":{}})", .times = 1},
                   {.path = "arcade", .status = 302, .times = 1}}});
    Screens::Open("Arcade");
    Clock::Advance(2);
    Tap("messagePopup/yes");
    Run(0.5);
    ASSERT_EQ(arcade.rules->monId, 1);
    Tap("Arcade/sheet/season/detail/enter");
    Run(0.5);
    EXPECT_FALSE(Screens::IsOpen("BattlePresets"));
    EXPECT_NE(arcade.rules->monId, 1);
}

TEST_F(SeasonsTest, ASeasonEndsWhileTheGameIsClosed) {
    PlayWeek();
    client.Close();
    Clock::Advance(12 * 60 * 60);  // Until Monday.
    EnterAgain();
    Views::CloseAll();
    OpenScreen("Arcade");
    ExpectANewWeekAndOneReward();
}

}  // namespace
