// The tower, by taps against the local server.

#include "store/families/tower.h"
#include "data/records/currency.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/presets.h"
#include "store/families/quests.h"
#include "tests/modes/modes_fixture.h"

namespace {

using namespace DataHandler;

// Each test starts on the Tower screen. EnterFloor leads into a fight, AttackUntil or Lose ends
// it, and ExpectLobby checks that the player is back with the right floor cleared.
class TowerTest : public ModesFixture {
protected:
    void SetUp() override {
        ModesFixture::SetUp();
        EnterAs({.stage = 210, .edit = StayInFirstStage});
        OpenScreen("Tower");
    }
    // Chooses the third preset on the way. The sets are counted from 0, so tabSet3 must lead to a
    // fight with index 2 in every place. A failed ASSERT_TRUE leaves only this method, not the
    // test that called it.
    void EnterFloor() {
        Tap("Tower/sheet/detail/enter");
        Run(0.3);
        Tap("BattlePresets/rail/tabSet3");
        TapInFight("BattlePresets/sheet/buttons/confirmButton");
        ASSERT_TRUE(Until([] { return BattleManager::Type() == eBattleType::Tower && Fighting(); }, 10));
        EXPECT_EQ(GetEquippedSets(), (SetChoice{2, 2, 2, 2}));
    }
    static void AttackUntil(const std::function<bool()>& done) {
        ASSERT_TRUE(Until(
            [&done] {
                // The condition is also polled after the fight, for example while the reward
                // window is awaited, so the hit is made only during a fight. It is repeated
                // because one hit may not end the battle.
                if (Fighting())
                    BattleManager::CurrentBattle().combat.targets.Enemies().ApplyHit(
                        {BigInt::PowerOfTen(40)});
                return done();
            },
            30));
    }
    // Floors are numbered like stages: 119 is the one before the last of the first area.
    void ExpectLobby(int clearedFloor) {
        EXPECT_TRUE(Until([] { return Screens::IsOpen("Tower") && !InputCover::IsOn(); }, 10));
        EXPECT_TRUE(Until(InStages, 5));
        // The preset chosen for the tower holds only during its fight. Outside it the sets are the
        // default ones again.
        EXPECT_EQ(GetEquippedSets(), SetChoice{});
        // Compares the client's own state and the stored player, which could differ after a lost
        // or refused answer.
        for (const cTowerPlay& play : {*tower.state, *Stored().play.playTower})
            EXPECT_EQ(play.clearFloor, clearedFloor);
    }
};

TEST_F(TowerTest, AWonFloorPaysOnceAndTheHeroClimbsToTheNextOne) {
    // Read before the fight, so a reward paid again for the repeated request would show as more
    // than 50 gems.
    const BigInt before = GetGoodsCount(GoodsType::Currency, Currency::FreeGems);
    EXPECT_EQ(Says("Tower/sheet/detail/title"), "Area 1, floor 1");
    Tap("Tower/stage/top/nextButton");
    EXPECT_TRUE(IsShown("Finish area 1 first.") && Heard("BtnPress"));
    // The first answer to each of the two requests is lost, so the client repeats them.
    LoseAnswerOnce("dg/tower/info");
    EnterFloor();
    LoseAnswerOnce("dg/tower");
    AttackUntil([] { return Seen("rewardWindow"); });
    ExpectLobby(101);
    EXPECT_EQ(GetGoodsCount(GoodsType::Currency, Currency::FreeGems), before + 50)
        << "the first floor pays 50 gems, and only once";
    EXPECT_EQ(Says("Tower/sheet/detail/title"), "Area 1, floor 2");
    // The tower remembers the third preset for the next fight, though the equipped sets are back
    // to the default.
    EXPECT_EQ(tower.state->totalPreset, 2);
    Run(1);
    // The 20 floors of an area are listed from the top, with cells counted from 0, so floor 1 is
    // cell 20 - 1 = 19.
    Tap("Tower/sheet/shelf/content/cell19");  // The lowest floor is at the end of the list.
    EXPECT_EQ(Says("Tower/sheet/detail/title"), "Area 1, floor 1");
    EXPECT_FALSE(Seen("Tower/sheet/detail/enter")) << "a cleared floor isn't fought again";
    ExpectViewFits("tower");
}

TEST_F(TowerTest, TheLastFloorOfAnAreaOpensTheNextAreaUntilTheTowerIsFinished) {
    // The edit reaches only the server's player, so the game has to start again before the screen
    // can show it.
    const auto enterWithClearedFloor = [this](int cleared) {
        client.Server().EditPlayers([&](Player& player) { player.play.playTower->clearFloor = cleared; });
        EnterAgain();
        Views::CloseAll();
        OpenScreen("Tower");
    };
    enterWithClearedFloor(119);
    EnterFloor();
    AttackUntil([] { return Seen("rewardWindow"); });
    ExpectLobby(120);
    // Clearing the 20th floor doesn't turn the page to area 2. It only unlocks the button that
    // leads there.
    EXPECT_EQ(Says("Tower/sheet/detail/title"), "Area 1, floor 20");
    EXPECT_FALSE(Seen("Tower/sheet/detail/enter"));
    Tap("Tower/stage/top/nextButton");
    EXPECT_EQ(Says("Tower/sheet/detail/title"), "Area 2, floor 1");
    EXPECT_TRUE(Seen("Tower/sheet/detail/enter"));

    Tap("Tower/stage/top/previousButton");
    Views::CloseAll();
    Screens::Open("BattleMenu");
    Tap("BattleMenu/rail/tabChallenges");
    Tap("BattleMenu/sheet/challenges/tower/enter");
    EXPECT_EQ(Says("Tower/sheet/detail/title"), "Area 1, floor 20") << "the floor shown last";

    // The number is area * 100 + floor, so 1020 is area 10, floor 20. No floor follows, and the
    // screen stays on this one without a way to enter.
    enterWithClearedFloor(1020);
    EXPECT_EQ(Says("Tower/sheet/detail/title"), "Area 10, floor 20");
    EXPECT_FALSE(Seen("Tower/sheet/detail/enter"));
    ExpectViewFits("tower_finished");
}

TEST_F(TowerTest, OnlyStagesEndWithTheFaceOfABoss) {
    const auto face = [] { return World::Find("waveBar/face")->Get<Image>()->GetSprite()->name; };
    // The stage comes first to prove that the face can become skullBoss. Otherwise the check in
    // the tower could pass with a face that never changes.
    BattleManager::GoToStage(1, 50);
    EXPECT_TRUE(Until([&] { return face() == "skullBoss"; }, 10));
    // On every tenth floor the only monster is the master, a boss.
    client.Server().EditPlayers([](Player& player) { player.play.playTower->clearFloor = 109; });
    // With 109 cleared, the next floor is 110, the tenth of the first area.
    EnterAgain();
    Views::CloseAll();
    OpenScreen("Tower");
    EnterFloor();
    EXPECT_EQ(face(), "skull");
}

TEST_F(TowerTest, AfterALossTheTowerShowsWaysToBecomeStronger) {
    EnterFloor();
    Lose();
    ExpectLobby(0);
    EXPECT_TRUE(Seen("Tower/defeat"));
    ExpectViewFits("tower_defeat");
    // Going back closes only the advice after the defeat. The Tower screen below it must stay
    // open.
    Do("back");
    Run(0.3);
    EXPECT_FALSE(Seen("Tower/defeat"));
    EXPECT_TRUE(Screens::IsOpen("Tower"));
}

TEST_F(TowerTest, LeavingOrARefusedResultBringsNothingAndLeadsBackToTheTower) {
    EnterFloor();
    TapInFight("rightTop/leave");
    Tap("questionPopup/yes");
    ExpectLobby(0);
    EXPECT_FALSE(Seen("Tower/defeat"));

    // Set before the fight, because the result is sent at its end. No reward window comes then, so
    // the attack goes on until the Tower is open again.
    RefuseOnce("dg/tower");
    EnterFloor();
    AttackUntil([] { return Screens::IsOpen("Tower"); });
    EXPECT_FALSE(Seen("rewardWindow")) << "the server hasn't paid";
    Views::CloseAll();
    OpenScreen("Tower");
    ExpectLobby(0);
}

}  // namespace
