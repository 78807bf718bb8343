// The arcade, by taps against the local server.

#include "store/families/arcade.h"
#include "store/families/goods.h"
#include "store/families/passes.h"
#include "store/families/player.h"
#include "store/families/presets.h"
#include "tests/modes/modes_fixture.h"

namespace {

using namespace DataHandler;

// Each test begins with the arcade open and the hero in his own sets, while a run is fought with
// another loadout. Comparing the two tells whether his own sets came back afterwards.
class ArcadeTest : public ModesFixture {
protected:
    void SetUp() override {
        ModesFixture::SetUp();
        EnterAs({.stage = 220, .goods = "Pet, 1, 1", .edit = [](Player& player) {
                     StayInFirstStage(player);
                     player.play.playUser->petPresets[0].at(0) = 1;      // BeginRun's loadout has no pet.
                     player.play.playArcade->bestPoint = 2'000'000'000;  // His record of all time.
                 }});
        OpenScreen("Arcade");
    }
    // Needs the arcade open with its season loaded. The stages have fights too, so the wait also
    // checks the battle's type; otherwise it could end before the run has begun.
    void BeginRun() {
        Tap("Arcade/sheet/season/detail/enter");
        Run(0.3);
        Tap("BattlePresets/rail/tabSet3");
        TapInFight("BattlePresets/sheet/buttons/confirmButton");
        ASSERT_TRUE(Until([] { return BattleManager::Type() == eBattleType::Arcade && Fighting(); }, 10));
    }
    static void ExpectReturnWithOwnSets() {
        EXPECT_TRUE(Until([] { return Screens::IsOpen("Arcade") && InStages() && !InputCover::IsOn(); }, 10));
        EXPECT_EQ(GetEquippedSets(), SetChoice{});
    }
};

TEST_F(ArcadeTest, ARunIsScoredAndOnlyABetterOneIsARecord) {
    BigInt best;
    // The order matters: the first run sets the season's record and the second must fall short of
    // it. With 10 damage isRecord is false, as 10 > 10 doesn't hold, and best keeps the value of
    // the first run.
    for (const int damage : {1'000'000, 10}) {
        const bool isRecord = damage > 10;  // A record counts for this season, not for all time.
        BeginRun();
        BattleManager::CurrentBattle().combat.targets.Enemies().ApplyHit({damage});
        LoseAnswerOnce("arcade/result");
        BattleManager::CurrentBattle().flow.clock.Start(1);  // The run has one second left.
        ASSERT_TRUE(Until([] { return Seen("Arcade/result"); }, 15));
        EXPECT_EQ(Seen("Arcade/result/record"), isRecord);
        if (isRecord) best = arcade.state->seasonPoint;
        // Only a lower bound, because the fight goes on until the clock runs out and may add to
        // the million.
        EXPECT_GE(best, 1'000'000);
        EXPECT_EQ(arcade.state->seasonPoint, best);
        EXPECT_EQ(GetPass(PassType::Once, eCondition::ArcadePoint)->progress, arcade.state->bestPoint);
        EXPECT_EQ(Stored().play.playArcade->seasonPoint, best);
        Run(1);
        ExpectViewFits("arcade_result");
        Tap("Arcade/result/ok");
        Run(0.3);
        ExpectReturnWithOwnSets();
    }
    EXPECT_EQ(arcade.playerRank->rank, 0) << "the ranking is loaded again only after some minutes";
    Do("back");
    // The 300 seconds pass while the arcade is closed, since it asks for a new ranking when it
    // opens.
    Clock::Advance(300);
    OpenScreen("Arcade");
    EXPECT_GT(arcade.playerRank->rank, 0);
    ExpectViewFits("arcade");
    for (const char* link : {"exchange", "pass"}) {
        Tap(std::string("Arcade/stage/foot/") + link);
        Run(0.5);
        EXPECT_TRUE(Screens::IsOpen("Shop") || Screens::IsOpen("Pass"));
        Do("back");
        Run(0.5);
        EXPECT_TRUE(Seen("Arcade/sheet")) << link;
    }

    BeginRun();
    TapInFight("rightTop/leave");
    Tap("questionPopup/yes");
    ExpectReturnWithOwnSets();
    EXPECT_FALSE(Seen("Arcade/result")) << "a player who leaves gets no score";

    // Set before the run, the refusal still strikes only at its end, because entering doesn't send
    // this request.
    RefuseOnce("arcade/result");
    BeginRun();
    BattleManager::CurrentBattle().flow.clock.Start(1);
    ASSERT_TRUE(Until([] { return Seen("messagePopup"); }, 15));
    Do("back");
    ExpectReturnWithOwnSets();
    EXPECT_FALSE(Seen("Arcade/result")) << "a result that the server refuses isn't shown";
}

TEST_F(ArcadeTest, AMessageTellsWhyARunThatOutlastsTheSeasonDoesntCount) {
    BeginRun();
    const DateTime afterTheSeason(2025, 1, 12, 15, 30);
    // The jump comes after BeginRun, so the run starts within the season and only its result
    // arrives too late.
    Clock::Advance((afterTheSeason - Clock::SteadyNow()).TotalSeconds());
    BattleManager::CurrentBattle().flow.clock.Start(1);
    ASSERT_TRUE(Until([] { return Seen("messagePopup"); }, 15));
    EXPECT_EQ(Says("messagePopup/message"), "The season has ended, so this result doesn't count.");
    ExpectViewFits("season over");
    Do("back");
    ExpectReturnWithOwnSets();
}

TEST_F(ArcadeTest, TheEnterButtonLoadsTheSeasonIfThatFailedBefore) {
    ComeBack();
    RefuseOnce("arcade");
    OpenScreen("Arcade");
    Do("back");  // Closes the message.
    Run(0.3);
    EXPECT_EQ(Says("Arcade/sheet/season/detail/about"), "");
    // With no rules loaded, this tap only fetches them. A second tap, the one in BeginRun, enters
    // the run.
    Tap("Arcade/sheet/season/detail/enter");
    EXPECT_TRUE(Until([] { return arcade.rules && !InputCover::IsOn(); }, 5));
    BeginRun();
}

}  // namespace
