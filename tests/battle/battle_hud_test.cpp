// What the battle shows to the player and asks him: the prologue, unlocks, questions and defeats.

#include "battle/hud/battle_switches.h"
#include "battle/hud/unlock_banner.h"
#include "battle/hud/virtual_pad.h"
#include "combat/fighters/hero.h"
#include "data/records/currency.h"
#include "engine/draw/camera.h"
#include "server/goods.h"
#include "session/save_service.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/player.h"
#include "tests/battle/samples.h"
#include "tests/modes/modes_fixture.h"
#include "tests/ui/sample_screen.h"
#include "tests/ui/view_check.h"

namespace {

using BattleHudTest = ModesFixture;

// The panels are tapped through one by one. Panels 1 to 3 share a page and the later ones are on
// another, so the view is checked once for each page, when its last panel is shown.
TEST_F(BattleHudTest, EachTapShowsAPanelOfThePrologueWhichIsPlayedOnce) {
    ReachPrologue();
    Run(1.1);
    EXPECT_TRUE(Seen("page/1"));
    Tap("prologue/sheet/next");
    EXPECT_FALSE(Seen("page/2")) << "a tap right after a panel has appeared is ignored";
    for (const char* panel : {"page/2", "page/3", "page (1)/4", "page (1)/5"}) {
        EXPECT_FALSE(Seen(panel));
        // The pause after the panel before has to pass, or the tap would be ignored.
        Run(1);
        Tap("prologue/sheet/next");
        EXPECT_TRUE(Until([&] { return Seen(panel); }, 0.5)) << panel;
        if (panel == std::string("page/3")) ExpectViewFits("prologue1");
    }
    ExpectViewFits("prologue2");
    EXPECT_FALSE(Seen("page/3"));
    // Time alone doesn't close the last panel; only the tap below starts the fight.
    Run(10);
    EXPECT_FALSE(Fighting());
    Tap("prologue/sheet/next");
    ASSERT_TRUE(Until(Fighting, 2));
    EXPECT_FALSE(Seen("prologue"));
    // The same player comes back, and his record says that he has seen the prologue.
    EnterAgain();
    EXPECT_FALSE(Seen("prologue/sheet"));
    EXPECT_TRUE(Until(Fighting, 2));
}

// Follows the announcements through a chain of wins: they wait for each other, for screens and for
// dungeons. The order of the steps matters, since each one begins with the banner that the last
// one left.
TEST_F(BattleHudTest, AFirstWinAnnouncesWhatItUnlocks) {
    EnterNew();
    SampleScreen& dungeons = SampleScreen::Add("BattleMenu");
    // The first stage unlocks the gold vault, the second one two things at once and the third one
    // the guild, so each win below has something to announce.
    DataHandler::dungeons.goldVault.row->openStage = 101;
    DataHandler::Const->bookOpenStage = DataHandler::Const->arcadeOpenStage = 102;
    DataHandler::Const->guildOpenStage = 103;
    Win();
    // The banner comes about three seconds after the win: not yet after 2.8, but by 3.4.
    Run(2.8);
    EXPECT_FALSE(Seen("unlockSheet/banner"));
    Run(0.6);
    const std::string first = Says("unlockSheet/banner/title");
    EXPECT_NE(first.find("Gold Vault"), std::string::npos) << first;
    // This win unlocks the book while the gold vault's banner is still open.
    Win();
    Run(4);
    EXPECT_EQ(Says("unlockSheet/banner/title"), first)
        << "the next announcement waits until this one is closed";
    Tap("unlockSheet/banner/go");
    EXPECT_EQ(dungeons.openings, std::vector{eMoveType::DgGold});
    EXPECT_FALSE(Seen("unlockSheet/banner")) << "the next one isn't shown over the screen";
    // Closing the screen makes room for the announcement that was waiting.
    dungeons.ForceClose();
    Run(0.1);
    EXPECT_NE(Says("unlockSheet/banner/title").find("Book"), std::string::npos);
    Tap("unlockSheet/banner/ok");
    EXPECT_FALSE(Seen("unlockSheet/banner")) << "of two things that a stage unlocks, one is announced";
    Win();
    Run(4);
    EXPECT_TRUE(Seen("unlockSheet/banner"));
    // Enters and leaves the dungeon without winning. It is used twice: with a banner about
    // something else, which must return, and with the dungeon's own, which must not.
    const auto visitGoldVault = [] {
        const auto dungeon = Samples::Begin(eBattleType::GoldDungeon);
        Run(0.1);
        EXPECT_FALSE(Seen("unlockSheet/banner")) << "it would cover the fight";
        dungeon->Leave();
        Run(0.1);
    };
    visitGoldVault();
    EXPECT_TRUE(Seen("unlockSheet/banner")) << "it outlasts a dungeon";
    Tap("unlockSheet/banner/ok");
    // Announces the gold vault a second time, because its first banner was answered long ago.
    UnlockBanner::Announce(101);
    Run(3.1);
    EXPECT_TRUE(Seen("unlockSheet/banner"));
    visitGoldVault();
    EXPECT_FALSE(Seen("unlockSheet/banner")) << "the player has just been in the dungeon that it announces";
    // Goes back to a stage that has been won already.
    BattleManager::GoToStage(1, 1);
    Win();
    Run(4);
    EXPECT_FALSE(Seen("unlockSheet/banner")) << "only the first win of a stage unlocks something";
}

TEST_F(BattleHudTest, AnAnnouncementLetsTheThumbThroughThatSteers) {
    EnterNew();
    SampleScreen::Add("Book");
    DataHandler::Const->bookOpenStage = 102;
    UnlockBanner::Announce(102);
    ASSERT_TRUE(Until([] { return Seen("unlockSheet/banner"); }, 5));
    // The player steers briefly before the banner is touched, which makes the touches that follow
    // count as steering.
    Do("press 1 VirtualPad");
    Run(0.2);
    Do("lift 1");
    const Vec2 button = ScreenPosition(World::Find("unlockSheet/banner/ok"));
    // Each touch lands on the ok button only 0.5 seconds after the last one was lifted, so it has
    // to reach the pad and leave the banner open.
    for (int touch = 0; touch < 5; ++touch) {
        Run(0.5);
        Input::PressTouch(button);
        Run(0.2);
        EXPECT_TRUE(VirtualPad::IsHeld());
        Input::ReleaseTouch();
    }
    EXPECT_TRUE(Seen("unlockSheet/banner"));
    // After a longer pause without steering, the same button takes the tap again.
    Run(1.1);
    Tap("unlockSheet/banner/ok");
    EXPECT_FALSE(Seen("unlockSheet/banner"));
}

// Goes through the question three times for each kind: it is refused, cut short by the end of the
// battle, and accepted.
TEST_F(BattleHudTest, TheQuestionBeforeABattleIsLeftFitsItsKind) {
    EnterNew();
    using enum eBattleType;
    // Only the gold dungeon stops the time while it asks. A red button marks the kinds in which
    // leaving costs a ticket or the run.
    const struct {
        eBattleType kind;
        const char* question;
        bool stopsTime = false, isDestructive = false;
    } kinds[] = {{GoldDungeon, "It costs nothing.", true}, {Pvp, "You'll lose your ticket", false, true},
                 {Sos, "You'll keep your ticket."},        {Arcade, "This run won't count.", false, true},
                 {HordeNight, "Call the helicopter"},      {Tower, "Leave this battle?"}};
    for (const auto& [kind, question, stopsTime, isDestructive] : kinds) {
        SCOPED_TRACE(question);
        auto run = Samples::Begin(kind);
        Run(0.5);
        Do("back");
        EXPECT_FALSE(Seen("questionPopup")) << "a battle can't be left before its fight begins";
        ASSERT_TRUE(Until(Fighting));
        Tap("rightTop/leave");
        Run(0.3);
        EXPECT_NE(Says("questionPopup/message").find(question), std::string::npos);
        EXPECT_EQ(World::Find("questionPopup/yes")->Get<Image>()->GetSprite()->name == "buttonRed",
                  isDestructive);
        EXPECT_EQ(Time::Scale(), stopsTime ? 0 : 1);
        // Going back a second time refuses the question, so the time runs again and the battle has
        // no result.
        Do("back");
        Run(0.3);
        EXPECT_EQ(Time::Scale(), 1);
        EXPECT_FALSE(run->ResultIfEnded() || Seen("questionPopup"));

        // The battle ends while the question is open, once by a defeat and once by a win. A new
        // run is begun each time, so the last one is still being fought when the question is
        // finally accepted.
        for (const auto end : {&BattleFlow::Lose, &BattleFlow::Win}) {
            Do("back");
            Run(0.3);
            (BattleManager::CurrentBattle().flow.*end)();
            EXPECT_FALSE(Seen("questionPopup")) << "the question closes when the battle ends";
            run->Leave();
            run = Samples::Begin(kind);
            ASSERT_TRUE(Until(Fighting));
        }
        Do("back");
        Run(0.3);
        Tap("questionPopup/yes");
        Run(0.1);
        ASSERT_TRUE(run->ResultIfEnded());
        EXPECT_EQ(run->ResultIfEnded()->IsAbandoned(), kind != HordeNight)
            << "a night that is left counts with its kills";
    }
}

TEST_F(BattleHudTest, UnlocksAndSideBattlesFitEveryLanguageAndScreen) {
    EnterNew();
    SampleScreen::Add("BattleMenu");
    UnlockBanner::Announce(DataHandler::dungeons.maskTemple.row->openStage);
    Run(3.1);
    ExpectViewFits("unlock");

    using enum eBattleType;
    // Declared outside the lambdas, so that a battle outlives the lambda that begins it.
    BattleRun<SideMode> run;
    for (eBattleType kind : {GoldDungeon, Pvp, Sos, Arcade, HordeNight, Tower})
        ExpectViewFits("battle" + std::to_string(int(kind)), [&] {
            run = Samples::Begin(kind);
            Until(Fighting);
        });
    for (eBattleType kind : {EnhanceStoneDungeon, AwakenDungeon})
        ExpectViewFits("won" + std::to_string(int(kind)), [&] {
            // Kept under its own type at first, because the reward and the awakening are shown
            // through the dungeon's mode; afterwards it is moved to the common variable.
            auto level = BattleManager::Begin<DungeonMode>(kind, 50);
            Until(Fighting);
            Run(1.2);
            BattleManager::CurrentBattle().flow.Win();
            if (kind == AwakenDungeon)
                level->ShowAwakening();
            else
                level->ShowReward({{GoodsType::Currency, Currency::Gold, 123'456}});
            run = std::move(level);
        });
}

TEST_F(BattleHudTest, ADefeatFitsEveryLanguage) {
    EnterNew();
    ASSERT_TRUE(Until(Fighting));
    ExpectViewFits("defeat", [] { Screens::Open("Defeat"); });
}

// The server is stopped during each fight and started again after a stage has been won without it.
// Neither the battle nor the progress may depend on the connection.
TEST_F(BattleHudTest, EveryKindOfBattleEndsNormallyWithoutTheServer) {
    EnterNew();
    std::string error;
    for (const eBattleType kind : Samples::Kinds) {
        SCOPED_TRACE(int(kind));
        const int cleared = DataHandler::PlayData->clearStage;
        const BattleRun<SideMode> run = Samples::Begin(kind);
        ASSERT_TRUE(Until(Fighting));
        client.Server().Stop();
        // Starts a save that can't reach the server, so the battle has to end while saving fails.
        SaveService::StartSaveIfIdle();
        Run(1);
        // Shortens the fight to one second, so that each kind ends by its own clock and not by a
        // forced result.
        BattleManager::CurrentBattle().flow.clock.Start(1);
        ASSERT_TRUE(Until([&] { return run->ResultIfEnded(); }, 5));
        run->Leave();
        Win();  // Wins a stage while the server is away.
        Run(1);
        EXPECT_GT(DataHandler::PlayData->clearStage, cleared);
        ASSERT_TRUE(client.StartServer(error)) << error;
        // The message about the lost connection doesn't appear in every case, so it is confirmed
        // only if it is there.
        if (Seen("messagePopup/yes")) Tap("messagePopup/yes");
        EXPECT_TRUE(Until([] { return Fighting() && !InputCover::IsOn(); }, 5));
    }
    const int cleared = DataHandler::PlayData->clearStage;
    // What was won without the server must arrive there with a later save: its record has to equal
    // the local one.
    SaveService::StartSave();
    Run(1);
    client.Server().EditPlayers(
        [&](Player& player) { EXPECT_EQ(player.play.playUser->clearStage, cleared); });
}

TEST_F(BattleHudTest, TheFightGoesOnWhileScreensHideIt) {
    EnterNew();
    const uint32_t visibleLayers = Camera::Main()->layerMask;
    // Two holds stand for two screens that lie over each other. The battle stays hidden until the
    // last one is released, in whatever order they go.
    Hold one = BattleSwitches::HideBattle(), other = BattleSwitches::HideBattle();
    one.Release();
    Win();
    Run(0.4);
    // An empty layer mask means that the camera draws nothing, although the win above was still
    // counted.
    EXPECT_EQ(Camera::Main()->layerMask, 0u);
    EXPECT_FALSE(Seen("rewardWindow"));
    other.Release();
    // The reward window was held back, not lost: it appears as soon as the battle can be seen
    // again.
    Run(0.1);
    EXPECT_EQ(Camera::Main()->layerMask, visibleLayers);
    EXPECT_TRUE(Seen("rewardWindow"));
}

}  // namespace
