// What a player sees of a win, a new level, a defeat, a monster's health and a passive skill.

#include "assets/looks/avatar.h"
#include "combat/fighters/hero.h"
#include "combat/fighters/monster.h"
#include "engine/draw/camera.h"
#include "engine/skeleton/skeleton_view.h"
#include "store/families/player.h"
#include "store/families/skills.h"
#include "tests/battle/samples.h"
#include "tests/modes/modes_fixture.h"
#include "tests/ui/sample_screen.h"

namespace {

// Plays whole battles through the interface and compares what is seen on the screen with the state
// of the fighters.
class BattleFeedbackTest : public ModesFixture {
protected:
    static Battle& CurrentBattle() { return BattleManager::CurrentBattle(); }
    // The figure holds only the clip's index; its name comes from the skeleton data.
    static std::string Clip(const SkeletonView& figure) { return figure.Data()->ClipName(figure.Clip()); }
};

TEST_F(BattleFeedbackTest, TheRewardWindowOpensWithTheLastBlowAndTheHeroCheers) {
    EnterNew();
    // Remembered before the win, because the level-up text is expected only if this very win
    // raises the level.
    const int level = DataHandler::PlayData->playerLv;
    Win();
    ASSERT_GT(DataHandler::PlayData->playerLv, level) << "the experience is granted at once";
    EXPECT_EQ(Says("speechBubbles/LevelUpEffect"), "Level up");
    EXPECT_TRUE(Seen("rewardWindow"));
    EXPECT_EQ(Clip(CurrentBattle().hero.Skeleton()), "ceremony");
    Run(0.7);
    EXPECT_TRUE(CurrentBattle().hero.CanFight()) << "he leaves the field later";
}

TEST_F(BattleFeedbackTest, AStagesLastFoeIsAnnouncedByItsNameIfItHasOne) {
    EnterNew();
    // The banner belongs to the last wave, so the earlier waves have to be played first.
    ASSERT_TRUE(Until([] { return CurrentBattle().flow.IsLastWave() && Fighting(); }));
    EXPECT_EQ(Says("bossBanner/label"), "Helmet Slime");
    constexpr int robot = 37;  // This monster has no name.
    constexpr bool isBoss = false;
    CurrentBattle().hud.AnnounceMonster(robot, isBoss);
    EXPECT_EQ(Says("bossBanner/label"), "A strong foe!");
}

TEST_F(BattleFeedbackTest, EveryFighterWhoIsHitShowsHisHealthAboveHim) {
    EnterNew();
    // Slot 1 is hit below as well, so the test waits until its monster can fight.
    ASSERT_TRUE(Until([] { return Fighting() && CurrentBattle().monsters.At(1).CanFight(); }));
    CurrentBattle().hero.TakeHit({1});
    for (const int slot : {0, 1}) {
        // All three stand on the same spot, so the height of the hero's feet serves as the measure
        // for every bar.
        CurrentBattle().monsters.At(slot).SetPosition(CurrentBattle().hero.Position().XY());
        CurrentBattle().monsters.At(slot).TakeHit({1});
    }
    Run(0.1);
    // Screen heights grow upwards: a bar's lower edge must be more than 60 pixels above the feet.
    const float feet = Camera::Main()->ToScreen(CurrentBattle().hero.Position()).y;
    for (const int slot : {0, 1, Battlefield::HeroSlot}) {
        const std::string bar = "hpbar" + std::to_string(slot);
        ASSERT_TRUE(Seen(bar)) << slot;
        EXPECT_GT(World::Find(bar)->WorldRect().y, feet + 60) << slot;
    }
}

TEST_F(BattleFeedbackTest, TheBeatenHeroSitsOnTheDefeatScroll) {
    EnterNew();
    ASSERT_TRUE(Until([] { return Fighting() && CurrentBattle().hero.CanFight(); }));
    // Takes his whole health at once, so the defeat doesn't depend on the monsters' strength.
    CurrentBattle().hero.LoseHealth(FullRate);
    // Long enough for the scroll to open, but shorter than the three seconds after which it closes
    // by itself.
    Run(2);
    ASSERT_TRUE(Seen("Defeat/window/beaten"));
    EXPECT_EQ(Clip(World::Find("Defeat/window/beaten")->GetAll<Avatar>()[0]->Figure()), "beaten");
}

TEST_F(BattleFeedbackTest, TheHeroReturnsThreeSecondsAfterTheDefeatScrollHasOpened) {
    EnterNew();
    // The second round closes the scroll by hand, which must not bring the hero back any sooner.
    for (const bool closesIt : {false, true}) {
        ASSERT_TRUE(Until([] { return Fighting() && CurrentBattle().hero.CanFight(); }));
        CurrentBattle().hero.LoseHealth(FullRate);
        // The three seconds are counted from the moment the scroll's advice appears, not from the
        // defeat.
        Do("wait Defeat/window/bg/advice 5");
        for (const char* shortcut : {"growth", "weapons", "skills", "pets"})
            EXPECT_TRUE(Seen(std::string("defeatShortcuts/") + shortcut)) << shortcut;
        EXPECT_TRUE(Seen("Defeat/window/bg/next")) << "a stage is repeated now";
        EXPECT_FALSE(Seen("joystick")) << "there is no hero to steer";
        Run(0.5);
        if (closesIt) Do("back");
        // 0.5 and 2.2 seconds make 2.7, just before the return; the 0.5 seconds after the checks
        // make 3.2, just after it.
        Run(2.2);
        EXPECT_EQ(Screens::IsOpen("Defeat"), !closesIt);
        EXPECT_FALSE(CurrentBattle().hero.object->IsActive());
        Run(0.5);
        EXPECT_FALSE(Screens::IsOpen("Defeat"));
        EXPECT_TRUE(CurrentBattle().hero.object->IsActive());
    }
}

TEST_F(BattleFeedbackTest, AScreenOpensOverTheDefeatScrollAndDismissesIt) {
    options.headStart.rich = true;
    EnterNew();
    for (const ScreenId screen : {ScreenId("Enhance"), ScreenId("Bag"), ScreenId("Skills"), ScreenId("Pets"),
                                  ScreenId("Growth"), ScreenId("Book"), ScreenId("PlayerInfo")}) {
        // Opened directly, without a lost stage, so the scroll has no stage to repeat.
        Screens::Open("Defeat");
        Run(0.5);
        EXPECT_FALSE(Seen("Defeat/window/bg/next")) << "no stage is repeated, as after a dungeon";
        Screens::Open(screen);
        Run(0.5);
        EXPECT_TRUE(Screens::IsOpen(screen));
        EXPECT_FALSE(Seen("defeatShortcuts") || Screens::IsOpen("Defeat"));
        Screens::ForceClose(screen);
        Run(0.5);
    }
}

TEST_F(BattleFeedbackTest, APassivesSlotTellsHowLongItWaitsAndLasts) {
    options.headStart.rich = true;
    EnterNew();
    SampleScreen::Add("Skills");
    ASSERT_TRUE(Until(Fighting));
    Hold held = CurrentBattle().hero.frozen.Acquire();  // The hero doesn't attack, so the stage is never won.
    // The frozen hero can't defend himself, and a defeat would disturb the seconds that are
    // counted below.
    CurrentBattle().hero.SetProtection(Protection::Untouchable);
    const auto shownText = [](const std::string& label) {
        return TextOf(World::FindAll("passive" + label).at(0));
    };

    constexpr int SecondWind = 3;  // It works for four of every eight seconds.
    // The active slots come first in a set, so this index is its first passive slot, shown as
    // passive1. The second one stays empty.
    DataHandler::FillSkillSlot(DataHandler::PlayData->usePreset, int(Skills::ActiveSlotsPerSet), SecondWind);
    Run(0.5);
    EXPECT_EQ(shownText("1/seconds"), "15");  // After a change of the set all passives pause for 15 seconds.
    EXPECT_EQ(shownText("2/seconds"), "");
    // With the 0.5 seconds above 14.5 have passed, so the pause has half a second left and shows
    // 1. The checks that follow, one second apart, thus fall in the middle of each shown second,
    // where small delays don't change the number.
    Run(14);
    EXPECT_TRUE(Seen("passive1/icon"));
    EXPECT_FALSE(Seen("passive2/icon"));
    // The seconds that it still lasts are before the slash, and those until it works again behind it.
    for (const char* lastsOrWaits : {"/1", "4/", "3/", "2/", "1/", "/4", "/3", "/2", "/1", "4/"}) {
        EXPECT_EQ(shownText("1/duration") + "/" + shownText("1/seconds"), lastsOrWaits);
        Run(1);
    }
}

}  // namespace
