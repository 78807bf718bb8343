// The stage loop, played in the real field.

#include <sstream>

#include "data/store/goods.h"
#include "data/store/stages.h"
#include "tests/battle/battle_fixture.h"
#include "tests/ui/test_screen.h"

namespace {

using DataHandler::PlayData;

class StageTest : public BattleFixture {
protected:
    static void Begin(int stage = 101) {
        PlayData->curStage = stage;
        BattleManager::InitStage();
        ASSERT_TRUE(Until(5, Fighting));
        Step(Arrival);
    }
    static constexpr double Arrival = 0.9;  // until everybody can be hurt
    // One blow for everybody who can be hurt.
    static void Smite() { Parts().combat.dispatch.Enemies().Strike({BigInt::PowerOfTen(40)}); }
    static bool Win() {
        return Until(30, [] {
            Smite();
            return Parts().flow.Decided();
        });
    }
    static void Fell() { Parts().qzChar.LoseHealth(1'000'000); }
    static bool Fighting() { return !Parts().flow.Decided(); }
};

TEST_F(StageTest, ANewHeroClearsStageAfterStageAlone) {
    Begin();
    EXPECT_EQ(Parts().monsters.Alive(), DataHandler::Const->waveMonsterCount);
    ASSERT_TRUE(Until(60, [] { return Stage() == 102; }));
    EXPECT_EQ(PlayData->clearStage, 101);
    ASSERT_TRUE(Until(10, Fighting));
    EXPECT_GT(DataHandler::Goods->gold, 0);
    EXPECT_GT(PlayData->playerLv, 1);
    EXPECT_EQ(Parts().flow.iWave, 1);
    EXPECT_EQ(Parts().qzChar.HealthLeft(), 1);
    ASSERT_TRUE(Until(600, [] { return Stage() >= 105; }));  // beyond it he needs training
}

TEST_F(StageTest, TheSameDiceGiveTheSameFight) {
    const auto play = [] {
        std::ostringstream trace;
        BattleManager::InitStage();
        for (int i = 0; i < 120; ++i) {
            Step(0.5);
            const Vec3 at = Parts().qzChar.Position();
            trace << at.x << ' ' << at.y << ' ' << Parts().qzChar.Health().ToString() << ' '
                  << Parts().monsters.Alive() << ' ' << DataHandler::Goods->gold.ToString() << '\n';
        }
        return trace.str();
    };
    const std::string first = play();
    CloseBattle();
    OpenBattle(SOURCE_FOLDER "/content");
    EXPECT_EQ(play(), first);
    CloseBattle();
    OpenBattle(SOURCE_FOLDER "/content", "field", 8);
    EXPECT_NE(play(), first);
}

TEST_F(StageTest, ALossLeadsBackAndRepeats) {
    TestScreen::Add("Defeat");
    struct Case {
        int lost, next;
        bool elsewhere;
    };
    for (const auto [lost, next, elsewhere] :
         {Case{105, 104, false}, Case{101, 101, false}, Case{301, 250, true}}) {
        SCOPED_TRACE(lost);
        Begin(lost);
        Fell();
        EXPECT_EQ(Stage(), next);
        EXPECT_EQ(Parts().flow.bChangeArea, elsewhere);
        EXPECT_TRUE(PlayData->stageRepeat);
        ASSERT_TRUE(Until(3, [] { return Screens::IsOpen("Defeat"); }));
        ASSERT_TRUE(Until(5, Fighting));
        EXPECT_FALSE(Screens::IsOpen("Defeat"));
        EXPECT_EQ(Parts().qzChar.HealthLeft(), 1);

        // Won again and again, until the player wants to go on.
        ASSERT_TRUE(Win());
        ASSERT_TRUE(Until(5, Fighting));
        EXPECT_EQ(Stage(), next);
        BattleManager::current->BtnRetry();
        ASSERT_TRUE(Win());
        EXPECT_NE(Stage(), next);
        ASSERT_TRUE(Until(5, Fighting));
    }
}

TEST_F(StageTest, TheFirstOutcomeDecides) {
    Begin();
    Parts().flow.iWave = Parts().flow.iTotalWave;
    Smite();
    ASSERT_TRUE(Parts().flow.Decided());
    Parts().combat.host.HeroFell();
    EXPECT_EQ(Stage(), 102) << "a hero that falls in the moment of its victory has won";
    EXPECT_FALSE(PlayData->stageRepeat);

    ASSERT_TRUE(Until(5, Fighting));
    Step(Arrival);
    Parts().flow.iWave = Parts().flow.iTotalWave;
    Fighter& last = Parts().monsters.At(Parts().combat.field.shown.Next(0, Battlefield::Monsters));
    Fell();
    last.Die();
    EXPECT_EQ(Stage(), 101);
    EXPECT_EQ(PlayData->clearStage, 101);
}

TEST_F(StageTest, AWaveThatEndsWithTheHeroBringsNoOther) {
    Begin(105);
    Smite();
    Step();
    Fell();
    Step(0.5);
    EXPECT_EQ(Parts().monsters.Alive(), 0);
    EXPECT_EQ(Stage(), 104);
}

TEST_F(StageTest, AStageOfOneWaveHasOnlyItsElite) {
    for (dArea& row : DataHandler::stages.areas) row.wave = 1;
    Begin();
    EXPECT_EQ(Parts().monsters.Alive(), 1);
    ASSERT_TRUE(Win());
    EXPECT_EQ(Stage(), 102);
}

TEST_F(StageTest, AnAreaEndsWithItsBossAndLeadsIntoTheNext) {
    Begin(150);
    Parts().flow.iWave = Parts().flow.iTotalWave - 1;
    Smite();
    ASSERT_TRUE(Until(3, [] { return Parts().combat.field.shown.Has(220); }));
    const int place = Parts().background.Shown();
    ASSERT_TRUE(Win());
    EXPECT_EQ(Stage(), 201);
    EXPECT_TRUE(Parts().flow.bChangeArea);
    ASSERT_TRUE(Until(5, Fighting));
    EXPECT_NE(Parts().background.Shown(), place);
}

TEST_F(StageTest, TimeRunsOut) {
    Begin(103);
    FighterStatus lazy{.attack = 1, .health = BigInt::PowerOfTen(30)};
    Parts().monsters.Clear();
    Parts().monsters.Summon({{0, 100}, lazy, 1, {20, 0}});
    ASSERT_TRUE(Until(DataHandler::Const->stageTimeout, [] { return Parts().clock.iStageTimeLeft == 1; }));
    EXPECT_TRUE(Fighting());
    Step(1.1);
    EXPECT_FALSE(Fighting());
    EXPECT_EQ(Stage(), 102);
}

TEST_F(StageTest, TheFieldRestsWhileATransitionRuns) {
    Begin();
    EXPECT_FALSE(BattleManager::doNotInterrupt);
    BattleManager::GoToStage(1, 4);
    Step();
    EXPECT_TRUE(BattleManager::doNotInterrupt);
    const Vec3 before = Parts().qzChar.Position();
    const int left = Parts().clock.iStageTimeLeft;
    for (int i = 0; i < 40; ++i) {
        BattleManager::current->MoveToDir({1, 0});
        Step();
    }
    EXPECT_EQ(Parts().qzChar.Position(), before);
    EXPECT_EQ(Parts().clock.iStageTimeLeft, left);
    ASSERT_TRUE(Until(5, Fighting));
    EXPECT_EQ(Stage(), 104);
    EXPECT_EQ(Parts().monsters.Alive(), DataHandler::Const->waveMonsterCount);
}

TEST_F(StageTest, AStageOfAnotherWaveOfMonstersLeavesNobodyBehind) {
    Begin();
    BattleManager::GoToStage(2, 1);  // their figures are still to be loaded when the first wave is called
    Step(2.6);
    BattleManager::GoToStage(3, 1);
    ASSERT_TRUE(Until(6, Fighting));
    Step(0.1);
    int shown = 0;
    for (int i = 0; i < Battlefield::Monsters; ++i) shown += Parts().combat.field.shown.Has(i);
    EXPECT_EQ(shown, Parts().monsters.Alive());
}

}  // namespace
