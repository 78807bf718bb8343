#include "data/store/presets.h"
#include "data/store/pvp.h"
#include "tests/modes/modes_fixture.h"
#include "ui/main/hud.h"

namespace {

using DataHandler::pvp;

// The hero has his own sets, and goes into the arena with the second full one.
class Arena : public ModesFixture {
protected:
    void SetUp() override {
        ModesFixture::SetUp();
        EnterAs({.stage = 220, .level = 40, .edit = [](Player& player) {
                     player.play.playPvp->useTotalPreset = 1;
                     player.play.playPvp->point = 70;
                 }});
        OpenScreen("Arena");
        ASSERT_TRUE(Until([] { return pvp.ranks.size() == 100; }));
    }
    void BeginDuel() {
        ASSERT_TRUE(Until([] { return !BattleManager::Changing(); }));
        Tap("Arena/sheet/lobby/detail/enter");
        Tap("BattlePresets/sheet/buttons/confirmButton");
        ASSERT_TRUE(Until([] { return !InStages() && Fighting(); }));
        EXPECT_EQ(DataHandler::WornSets(), DataHandler::GetFullSet(1));
    }
    static void End() { BattleManager::Field().flow.Win(); }  // both have the same health, which is a victory
    static bool InLobby() { return Screens::IsOpen("Arena") && !InputCover::IsOn(); }
    static void ExpectOwnSets() { EXPECT_EQ(DataHandler::WornSets(), SetChoice()); }
};

TEST_F(Arena, AWinBringsPointsAndANewTierAndTheOwnSetsComeBack) {
    ExpectViewFits("arena");
    Tap("Arena/rail/tabRewards");
    ExpectViewFits("arena rewards");
    Tap("Arena/rail/tabLobby");
    BeginDuel();
    EXPECT_EQ(pvp.play->ticket, 4);
    End();
    Do("wait ArenaResult/ok 20");
    Run(1.5);
    ExpectViewFits("arena result");
    EXPECT_EQ(Says("ArenaResult/side/total/value"), "90");
    EXPECT_TRUE(Seen("ArenaResult/newTier"));
    Tap("ArenaResult/ok");
    ASSERT_TRUE(Until([] { return InLobby() && InStages(); }));
    ExpectOwnSets();
    EXPECT_EQ(pvp.ownRank->tier, 2);
    EXPECT_EQ(Stored().play.playPvp->point, 90);
}

TEST_F(Arena, LeavingCostsTheTicketAndAClosedGameTheSame) {
    BeginDuel();
    Tap("hudRight/rightTop/leave");
    Tap("questionPopup/yes");
    ASSERT_TRUE(Until([] { return InLobby() && InStages(); }));
    ExpectOwnSets();
    EXPECT_EQ(pvp.play->weeklyTry, 0);
    BeginDuel();
    EnterAgain();
    ExpectOwnSets();
    EXPECT_EQ(pvp.play->ticket, 3);
    EXPECT_EQ(pvp.play->point, 70);
}

TEST_F(Arena, LostAnswersCountOnce) {
    Spoil({.path = "pvp/join", .drop = true, .times = 1});
    BeginDuel();
    EXPECT_EQ(pvp.play->ticket, 4);
    Spoil({.path = "pvp/result", .drop = true, .times = 1});
    End();
    Tap("ArenaResult/ok");
    ASSERT_TRUE(Until(InLobby));
    EXPECT_EQ(pvp.play->point, 90);
    EXPECT_EQ(Stored().play.playPvp->totalTry, 1);
}

TEST_F(Arena, RefusedRequestsLeadBackToTheLobby) {
    Spoil({.path = "pvp/join", .code = 201, .times = 1});
    Tap("Arena/sheet/lobby/detail/enter");
    Tap("BattlePresets/sheet/buttons/confirmButton");
    ASSERT_TRUE(Until([] { return InLobby() && !Screens::Find("Arena")->Busy(); }));
    Views::CloseAll();
    ExpectOwnSets();
    EXPECT_TRUE(InStages());
}

TEST_F(Arena, GoesOnByItselfUntilTheTicketsEnd) {
    Hud::SetAutoNext(true);
    BeginDuel();
    for (int left = 4; left >= 0; --left) {
        ASSERT_TRUE(Until([left] { return Fighting() && pvp.play->ticket == left; }));
        End();
    }
    Tap("ArenaResult/ok");
    ASSERT_TRUE(Until(InLobby));
    EXPECT_EQ(pvp.play->weeklyTry, 5);
    EXPECT_FALSE(Hud::AutoNext());
}

}  // namespace
