/*
 * Lets the game fall asleep, through minutes of virtual time or by opening the Sleep screen
 * directly, and checks that fighting and saving go on while picture and sound are off. The count
 * of defeated monsters is the measure: it is compared with the server's record, with the device's
 * save files and with a game played awake. The remaining checks cover what starts the sleep, and
 * the slider that ends it.
 */
#include "assets/mixer.h"
#include "assets/sounds.h"
#include "battle/hud/battle_switches.h"
#include "core/preferences.h"
#include "data/records/save_files.h"
#include "engine/base/save_store.h"
#include "engine/input/input.h"
#include "server/player.h"
#include "session/save_service.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "tests/settings/settings_fixture.h"

namespace {

class SleepTest : public SettingsFixture {
protected:
    // Steps at the frame rate in force when the call begins, so a sleeping game advances by 0.1
    // seconds at a time.
    static void Idle(double seconds) { GameLoop::StepVirtual(seconds, 1.f / float(GameLoop::FrameRate())); }
    static int Kills() { return DataHandler::PlayerTotalRecord->monsterKill; }
    static bool IsAsleep() { return Screens::IsOpen("Sleep"); }
};

TEST_F(SleepTest, ComesAfterFiveMinutesWithoutATouchUnlessItIsSwitchedOff) {
    EnterAs({});
    Preferences::Set(Switch::AutoSleep, false);
    // Longer than the five minutes after which the game would sleep if the switch were on.
    GameLoop::StepVirtual(310, 0.1f);
    EXPECT_FALSE(IsAsleep());
    Input::PressTouch({780, 360});
    GameLoop::StepVirtual(10, 0.1f);
    // The second finger goes down before the first is lifted, so the screen is touched without a
    // gap. If only the first finger counted, 10 + 295 = 305 idle seconds would have passed at the
    // next check and the game would sleep too early.
    Input::PressTouch({900, 360}, 1);  // Any finger counts for as long as it is down.
    Input::ReleaseTouch();
    GameLoop::StepVirtual(10, 0.1f);
    Input::ReleaseTouch(false, 1);
    Preferences::Set(Switch::AutoSleep, true);
    GameLoop::StepVirtual(295, 0.1f);
    EXPECT_FALSE(IsAsleep());
    // Now 305 seconds have passed since the last finger was lifted.
    GameLoop::StepVirtual(10, 0.1f);
    EXPECT_TRUE(IsAsleep());
}

TEST_F(SleepTest, FightingAndSavingGoOnWithoutPictureAndSound) {
    EnterAs({});
    OpenScreen("Sleep");
    const int before = Kills();
    EXPECT_EQ(GameLoop::FrameRate(), 10);
    EXPECT_TRUE(BattleSwitches::IsHidden());
    EXPECT_FALSE(Sounds::effectsOn || Sounds::interfaceOn || Sounds::voicesOn);
    EXPECT_NEAR(Mixer::Decibels(Channel::Music), -80, 0.001);
    EXPECT_FALSE(Seen("Sleep/battery")) << "the device doesn't know its battery level";
    device->battery = 0.57f;
    Idle(320);
    const int kills = Kills() - before;
    EXPECT_GT(kills, 100);
    // 320 seconds are 5 minutes and 20 seconds. The seconds are left out of the comparison.
    EXPECT_TRUE(Says("shown/time").starts_with("00 : 05 : "));
    EXPECT_EQ(Says("battery/label"), "57%");
    // The server's record grows only through saves, so this shows that they were sent during the
    // sleep.
    client.Server().EditPlayers(
        [&](Player& player) { EXPECT_GT(player.play.playRecordTotal->monsterKill, before + 100); });
    ExpectViewFits("sleep");
}

TEST_F(SleepTest, ALostNetworkStopsNeitherTheFightNorTheSaving) {
    EnterAs({});
    Preferences::Set(Switch::AutoSleep, true);
    device->online = false;
    // The save fails without a network and brings up the message, which must not keep the game
    // awake.
    SaveService::StartSave();
    GameLoop::StepVirtual(305, 0.1f);  // The player doesn't tap on the message about the network.
    ASSERT_TRUE(IsAsleep());
    const int before = Kills();
    Idle(320);
    const int atReconnect = Kills();
    EXPECT_GT(atReconnect, before + 100);
    // A new store reads the files themselves, because without a network the progress can only be
    // on the device.
    const auto saved = SaveStore(folder / "device/saves")
                           .LoadRecord<cTotalRecord>(cTotalRecord::PrefsKey, SaveFiles::record);
    // The last save may be slightly older than the current count, hence the tolerance.
    EXPECT_NEAR(saved->monsterKill, atReconnect, 10);

    device->online = true;
    Idle(300);
    client.Server().EditPlayers(
        [&](Player& player) { EXPECT_GT(player.play.playRecordTotal->monsterKill, atReconnect); });
    Do("drag wake/track/handle 620 0");
    Run(1.6);
    EXPECT_FALSE(IsAsleep() || Seen("networkPopup") || Seen("messagePopup"));

    device->online = false;
    SaveService::StartSave();
    Run(0.5);
    EXPECT_TRUE(Seen("networkPopup")) << "an awake player sees the message again";
}

TEST_F(SleepTest, DefeatsAsManyMonstersAsPlayingAwake) {
    int kills[2] = {};
    for (const bool asleep : {false, true}) {
        client.Close();
        // Both runs start from an empty folder, so that the two heroes are equally strong.
        std::filesystem::remove_all(folder);
        EnterAs({});
        if (asleep) Screens::Open("Sleep");
        // Stays below five minutes, or the waking game would fall asleep as well.
        Idle(200);
        kills[asleep] = Kills();
    }
    EXPECT_NEAR(kills[true], kills[false], kills[false] * 0.1);
}

TEST_F(SleepTest, OnlyTheSliderWakesAndOnlyIfItIsDraggedToItsEnd) {
    EnterAs({});
    // Gives the game a rate of 30 after waking, which can't be confused with the 10 of the sleep.
    Preferences::Set(Switch::LowGraphics, true);
    OpenScreen("Sleep");
    Do("back");
    Do("key return");
    Input::PressTouch({780, 360});
    Idle(1);
    Input::ReleaseTouch();
    Idle(2);
    ASSERT_TRUE(IsAsleep());
    Do("tap Sleep/wake");
    // Stops 56 points short of the end, so the handle must go back to 0.
    Do("drag wake/track/handle 560 0");  // The track is 616 points long.
    Run(2);
    EXPECT_TRUE(IsAsleep());
    EXPECT_EQ(World::Find("Sleep/wake")->Get<Slider>()->Value(), 0);
    EXPECT_EQ(GameLoop::FrameRate(), 10);

    // Holds game time until the test ends, so waking must not depend on it.
    const Hold frozen = Time::Freeze();  // A message behind this screen may have stopped game time.
    Do("drag wake/track/handle 620 0");
    // Checked shortly before waking ends: the cover is still on now and gone 0.3 seconds later.
    Run(1.3);
    EXPECT_TRUE(InputCover::IsOn());
    EXPECT_EQ(World::Find("InputCover/wait")->Get<Group>()->alpha, 0) << "the spinner is only for requests";
    Run(0.3);
    EXPECT_FALSE(IsAsleep() || InputCover::IsOn() || BattleSwitches::IsHidden());
    EXPECT_TRUE(Sounds::effectsOn);
    EXPECT_GT(Mixer::Decibels(Channel::Music), -80);
    EXPECT_EQ(GameLoop::FrameRate(), 30) << "the rate for low graphics";
}

}  // namespace
