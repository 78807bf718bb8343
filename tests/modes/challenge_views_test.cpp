// Checks that the screens, fights and questions of the arena, the arcade, the tower and Horde Night fit in
// each language on displays of several shapes.

#include "battle/hud/unlock_banner.h"
#include "modes/arena/arena_versus_screen.h"
#include "store/families/player.h"
#include "tests/modes/modes_fixture.h"

namespace {

class ChallengeViewsTest : public ModesFixture {
protected:
    void SetUp() override {
        ModesFixture::SetUp();
        EnterAs({.stage = 350, .goods = "NightCoin, 0, 500", .edit = [](Player& player) {
                     StayInFirstStage(player);
                     player.play.playPvp->point = 1425;  // Four digits, to check that they fit.
                 }});
    }
    void Enter(ScreenId screen, const char* button) {
        UnlockBanner::Announce(DataHandler::Const->bookOpenStage);
        ASSERT_TRUE(Until([] { return Seen("unlockSheet/banner"); }, 5));
        OpenScreen(screen);
        Tap(std::string(screen.Row().name) + button);
        Run(0.3);
        TapInFight("BattlePresets/sheet/buttons/confirmButton");
    }
    // Checks the fight and the question whether to leave it.
    void ExpectFightFits(const std::string& name) {
        ASSERT_TRUE(Until([] { return !InStages() && Fighting(); }, 15));
        EXPECT_FALSE(Seen("unlockSheet/banner")) << "a challenge closes it";
        Run(0.5);
        Do("scale 0.01");  // Slows the game down, so that the fight lasts long enough.
        ExpectViewFits(name);
        ExpectViewFits(name + " leave", [this] {
            Views::CloseAll();
            Tap("rightTop/leave");
        });
        Do("back");
        Do("scale 1");
    }
};

TEST_F(ChallengeViewsTest, ViewsOfTheArenaFit) {
    auto* versus = Screens::Find<ArenaVersusScreen>();
    dRank longest;
    longest.playerName = "WWWWWWWWWWWW";
    longest.tier = 12;
    longest.point = 12'345;
    Routine playing;
    ExpectViewFits("arena versus", [&] {
        playing.Stop();
        playing = versus->Play(longest, longest);
        Run(0.5);
    });
    playing.Stop();
    versus->ForceClose();
    Run(0.5);

    Enter("Arena", "/sheet/lobby/detail/enter");
    ExpectFightFits("duel");
    Do("wait ArenaResult/ok 90");  // An untrained hero loses.
    Run(1.5);
    EXPECT_TRUE(Seen("ArenaResult/loser"));
    ExpectViewFits("arena loss");
}

TEST_F(ChallengeViewsTest, ViewsOfTheArcadeFit) {
    Enter("Arcade", "/sheet/season/detail/enter");
    ExpectFightFits("arcade run");
    Lose();
    Tap("Arcade/result/ok");
    Tap("Arcade/stage/foot/pass");
    Tap("Pass/stage/foot/page2");  // This page has the longest scores.
    Run(0.5);
    ExpectViewFits("arcade pass");
}

TEST_F(ChallengeViewsTest, ViewsOfTheTowerFit) {
    Enter("Tower", "/sheet/detail/enter");
    ExpectFightFits("tower run");
}

TEST_F(ChallengeViewsTest, ViewsOfANightFit) {
    OpenScreen("Night");
    Tap("Night/sheet/operation/overview/potions/potion3");
    Run(0.3);
    ExpectViewFits("night new potion");
    Do("back");
    Tap("Night/sheet/operation/overview/detail/enter");
    Run(0.3);
    TapInFight("BattlePresets/sheet/buttons/confirmButton");
    ASSERT_TRUE(Until([] { return Screens::IsOpen("CardTable"); }, 10));
    for (int card = 0; card < 7; ++card) {  // Six cards with skills, and then one with a map.
        Run(1.2);
        if (card == 6) ExpectViewFits("night maps");
        Tap("CardTable/sheet/cards/card0");
        Run(0.6);
    }
    ExpectFightFits("night run");
}

}  // namespace
