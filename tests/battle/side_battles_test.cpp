// Side battles of every kind begin at any moment and end in every way, and then the stages go on as they
// were.

#include "battle/battle_kinds.h"
#include "battle/field/battle_camera.h"
#include "engine/ui/canvas.h"
#include "store/families/goods.h"
#include "store/families/stages.h"
#include "tests/battle/battle_fixture.h"
#include "tests/battle/samples.h"
#include "ui/kit/input_cover.h"
#include "ui/screens/screens.h"

namespace {

using DataHandler::PlayData;
using Outcome = BattleResult::Outcome;

// How a side battle ends. The first four interrupt it; the others decide the fight.
enum class Ending { Leave, Drop, GoToStage, Replace, Lose, Win, TimeOut, Count };

// Runs each test once for each kind in Samples::Kinds. The main test brings the stages to a random
// moment, begins a side battle, ends it in one of the ways above, and checks that the player's
// state is unchanged and a fresh stage begins.
class SideBattlesTest : public BattleFixture, public testing::WithParamInterface<eBattleType> {
protected:
    std::string Scene() const override { return "game"; }

    // The player's state that a side battle must not change.
    struct PlayerState {
        // The initializers read the current state, so constructing a PlayerState takes a snapshot,
        // and two of them can be compared.
        int stage = PlayData->curStage, cleared = PlayData->clearStage, level = PlayData->playerLv;
        bool repeats = PlayData->stageRepeat, automatic = CurrentBattle().combat.skills.IsAutomatic();
        BigInt gold = DataHandler::Goods->gold;
        bool operator==(const PlayerState&) const = default;
    };

    // Plays the stages to a random moment: within a wave, between two, after a win or after a defeat.
    void PlayToRandomMoment() {
        ASSERT_TRUE(Until(6, Fighting));
        Step(Arrival);
        // The upper bound is excluded. 0 leaves the wave alive, 1 kills it, 2 wins the stage and 3
        // kills the hero.
        const int moment = random.Int(0, 4);
        if (moment == 1) KillEnemies();
        if (moment == 2) {
            ASSERT_TRUE(Win());
        }
        if (moment == 3) CurrentBattle().hero.Die();
        // After a win or a defeat, a random wait lets the side battle begin at different points of
        // what follows.
        if (moment >= 2) Step(random.Float(0, 3.5f));
    }

    // The comparisons with Lose rely on the order of Ending: the interruptions come before it, the
    // decided fights from it on.
    void End(BattleRun<SideMode>& run, Ending ending) {
        if (ending >= Ending::Lose) {
            ASSERT_TRUE(Until(6, Fighting));
            // More figures shown than monsters alive would mean that some were left over from the
            // stage.
            int shown = 0;
            for (int i = 0; i < Battlefield::MonsterSlots; ++i)
                shown += CurrentBattle().combat.field.shown.Has(i);
            EXPECT_EQ(shown, CurrentBattle().monsters.AliveCount());
            EXPECT_TRUE(GetParam() != eBattleType::HordeNight || shown == 0)
                << "the night's own monsters come later, so these are left from the stage";
        }
        // An interruption may come before the fight has begun or during it, so its range is
        // longer.
        Step(ending >= Ending::Lose ? random.Float(0, 1) : random.Float(0, 7));
        switch (ending) {
            case Ending::Leave: return run->Leave();
            // Gives up the run without calling Leave, which must end the battle as well.
            case Ending::Drop: run = {}; return;
            // Splits the stage's number into its two parts: 107 gives 1 and 7.
            case Ending::GoToStage: return BattleManager::GoToStage(Stage() / 100, Stage() % 100);
            case Ending::Replace:
                // The new battle begins while `run` still holds the old one, which is released
                // only by the assignment. The new kind may be the same as the old.
                run = Samples::Begin(Samples::Kinds[random.Int(0, std::ssize(Samples::Kinds))]);
                break;
            case Ending::Lose:
                // The comma makes each check hit the hero first and then report whether the fight
                // is over.
                Until(2, [] { return CurrentBattle().hero.LoseHealth(FullRate), !Fighting(); });
                break;
            case Ending::Win:
                Until(8, [] { return KillEnemies(), !Fighting(); });
                [[fallthrough]];  // Where the enemy can't be beaten, the time has to run out.
            default:
                // Leaves the fight one second, and the wait below allows two. A fight that already
                // has a result keeps its clock as it is.
                if (!run->ResultIfEnded()) CurrentBattle().flow.clock.Start(1);
                Until(2, [] { return !Fighting(); });
        }
        Step(random.Float(0, 2.5f));  // After a fight, the battle may still be ending.
        if (ending >= Ending::Lose) {
            // Leaving after the end must keep the result and not turn it into an abandoned battle.
            run->Leave();
            ASSERT_TRUE(run->ResultIfEnded());
            EXPECT_FALSE(run->ResultIfEnded()->IsAbandoned());
            if (ending == Ending::Lose) {
                EXPECT_FALSE(run->ResultIfEnded()->IsWon());
            }
        }
        run = {};
    }

    // Must be called as soon as the fight begins, since the clock is expected to show the full
    // time. The figures are counted only after the wave has had time to arrive.
    static void ExpectAFreshStage() {
        Battle& battle = CurrentBattle();
        EXPECT_EQ(BattleManager::Type(), eBattleType::Stage);
        EXPECT_EQ(battle.flow.WaveNumber(), 1);
        EXPECT_EQ(battle.flow.clock.RemainingSeconds(), DataHandler::Const->stageTimeout);
        EXPECT_EQ(battle.monsters.AliveCount(), DataHandler::Const->waveMonsterCount);
        EXPECT_EQ(battle.background.ShownId(), DataHandler::GetArea(Stage()).bgId);
        EXPECT_EQ(battle.combat.field.area.x, BattleKinds::Stage.ground.x);
        EXPECT_EQ(battle.hero.Stats().health, CalculateHeroStats().health);
        EXPECT_EQ(battle.hero.Stats().basicAttack,
                  Damage::Scaled(CalculateHeroStats().attack, CalculateHeroStats().finalDamage));
        // Some side battles let the camera go further.
        EXPECT_LT(BattleCamera::Current()->PositionRange().Right(), 25);
        EXPECT_FALSE(battle.combat.field.IsPaused());
        EXPECT_FALSE(InputCover::IsOn());
        EXPECT_FALSE(Screens::IsOpen("Defeat"));
        EXPECT_EQ(Time::Scale(), 1);
        Step(Arrival);
        int shown = 0;
        for (int i = 0; i < Battlefield::SlotCount; ++i) shown += battle.combat.field.shown.Has(i);
        EXPECT_EQ(shown, 1 + DataHandler::Const->waveMonsterCount) << "the hero and the first wave";
        EXPECT_TRUE(battle.hero.CanFight());
        for (const char* hidden : {"overField/blackScreen", "rightTop/leave", "duelBars", "stepHealth",
                                   "nightInfo", "rewardWindow", "QuarryMud", "RobotDock"})
            EXPECT_FALSE(Seen(hidden)) << hidden;
        for (const char* visible : {"repeatStage", "joystick", "amounts/gold"})
            EXPECT_TRUE(Seen(visible)) << visible;
    }

    // The kind is the seed, so a failing round can be repeated with the same random choices.
    Random random{uint64_t(GetParam())};
};

TEST_P(SideBattlesTest, TheStagesGoOnAsTheyWere) {
    BattleManager::GoToStage(1, 7);
    // Goes through the seven endings twice, each time from another random moment; round 9, for
    // example, is ending 2, GoToStage.
    for (int round = 0; round < 2 * int(Ending::Count); ++round) {
        const Ending ending = Ending(round % int(Ending::Count));
        SCOPED_TRACE(testing::Message() << "round " << round << ", ending " << int(ending));
        PlayToRandomMoment();
        // Taken after the stages were played, because a win there may rightly change the stage or
        // the gold.
        const PlayerState before;
        BattleRun<SideMode> run = Samples::Begin(GetParam());
        EXPECT_EQ(BattleManager::Type(), GetParam());
        EXPECT_FALSE(Screens::IsOpen("Defeat"));
        Step(0.3);
        EXPECT_TRUE(BattleManager::IsChanging())
            << "an unfinished transition of the stages mustn't begin this battle's fight";
        End(run, ending);
        ASSERT_TRUE(Until(7, [] { return BattleManager::Type() == eBattleType::Stage && Fighting(); }));
        EXPECT_TRUE(PlayerState() == before);
        ExpectAFreshStage();
    }
}

// Each play closes the battle and opens it again, so that both start from the same state.
TEST_P(SideBattlesTest, TheSameSeedGivesTheSameResult) {
    const auto play = [&] {
        CloseBattle();
        OpenBattle(SOURCE_FOLDER "/content");
        BattleManager::BeginStages();
        const BattleRun<SideMode> run = Samples::Begin(GetParam());
        EXPECT_TRUE(Until(200, [&] { return run->ResultIfEnded(); }));
        return run->ResultIfEnded() ? *run->ResultIfEnded() : BattleResult{};
    };
    const BattleResult first = play();
    EXPECT_NE(first.outcome, Outcome::Abandoned);
    // Two battles in which nothing happened would be equal too, so some damage is required.
    EXPECT_GT(first.damageDealt + first.damageTaken, 0);
    EXPECT_TRUE(play() == first);
}

// Backgrounds 1 and 2 take turns in each of the 300 frames, so the picture wanted is replaced
// before it can be shown. The screen may clear only once this stops.
TEST_P(SideBattlesTest, TheFieldStaysBlackUntilTheNewBackgroundIsLoaded) {
    const BattleRun<SideMode> run = Samples::Begin(GetParam());
    const auto* blackScreen = World::Find("overField/blackScreen")->Get<Group>();
    for (int frame = 0; frame < 300; ++frame) {
        World::Post([frame] {
            CurrentBattle().background.Show(1 + frame % 2);
        });  // The picture changes before it is loaded.
        Step();
    }
    EXPECT_EQ(blackScreen->alpha, 1);
    EXPECT_FALSE(Fighting());
    ASSERT_TRUE(Until(6, Fighting));
    Step(1);
    // The black screen has to be switched off, not just transparent.
    EXPECT_FALSE(blackScreen->object->IsActiveSelf());
}

// The run outlives its scene: its result must still be readable, and leaving and releasing it must
// work with the battle closed.
TEST_P(SideBattlesTest, TheSceneMayCloseDuringTheBattle) {
    BattleRun<SideMode> run = Samples::Begin(GetParam());
    Step(7);
    CloseBattle();
    EXPECT_TRUE(run->ResultIfEnded());
    run->Leave();
    run = {};
    OpenBattle(SOURCE_FOLDER "/content");
}

// Names each test after its kind's number.
INSTANTIATE_TEST_SUITE_P(Kinds, SideBattlesTest, testing::ValuesIn(Samples::Kinds),
                         [](const auto& info) { return std::to_string(int(info.param)); });

}  // namespace
