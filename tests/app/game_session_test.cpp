#include "app/offline_reward.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/move_type.h"
#include "engine/input/input.h"
#include "session/net/request.h"
#include "session/quit.h"
#include "session/save_service.h"
#include "store/derived/stat_totals.h"
#include "store/families/char_stats.h"
#include "store/families/conditions.h"
#include "store/families/events.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "tests/app/test_device.h"
#include "tests/ui/sample_screen.h"
#include "ui/screens/router.h"
#include "ui/screens/views.h"

namespace {

// What happens during the game: saves, days, announcements, rewards for time away, banners and sleep.
class GameSessionTest : public DeviceFixture {
protected:
    static void Earn() {
        DataHandler::AddGold(1000);
        DataHandler::AddLevelPoints(1);
    }
    // Deletes the save files whose names begin with "p", such as pg1.save. They contain the player's level,
    // goods, boxes and records.
    void DeletePlayersSaveFiles() {
        client.Close();
        for (const auto& file : std::filesystem::directory_iterator(folder / "device/saves"))
            if (file.path().filename().string().starts_with("p")) std::filesystem::remove(file);
    }
};

TEST_F(GameSessionTest, NothingIsLostWhenTheServerWasAway) {
    EnterNew();
    client.Server().Stop();
    Earn();
    const BigInt gold = DataHandler::Goods->gold;
    SaveService::StartSaveIfIdle();
    Tap("messagePopup/yes");  // The message says that the connection is unstable.
    EXPECT_TRUE(DataHandler::player.needsServerSave);

    std::string error;
    ASSERT_TRUE(client.StartServer(error)) << error;
    GameLoop::StepVirtual(301, 0.05f);  // The heartbeat saves after five minutes.
    DeletePlayersSaveFiles();
    EnterAgain();
    EXPECT_GE(DataHandler::Goods->gold, gold);
}

TEST_F(GameSessionTest, GameTimeStopsWhenARequestFindsTheDeviceOffline) {
    EnterNew();
    Earn();
    device->online = false;
    SaveService::StartSave();
    Run(0.5);
    EXPECT_EQ(Says("networkPopup"), LocalizationText::GetText("all_notice"));
    const double gameTime = Time::GameSeconds();
    Run(1);
    EXPECT_EQ(Time::GameSeconds(), gameTime);

    ASSERT_TRUE(script.Do("tap networkPopup/yes")) << script.Error();
    Run(0.5);  // The device is still offline.
    device->online = true;
    ASSERT_TRUE(script.Do("tap networkPopup/yes")) << script.Error();
    Run(1);
    EXPECT_GT(Time::GameSeconds(), gameTime);
    EXPECT_FALSE(Seen("networkPopup"));
    EXPECT_FALSE(DataHandler::player.needsServerSave);
}

TEST_F(GameSessionTest, AnExpiredTokenIsRenewed) {
    EnterNew();
    client.Server().SetFaults({.expireTokens = true});
    int saved = 0;
    SaveService::RunAfterSave(AfterSave::Claim, [&] { ++saved; });
    Run(1);
    EXPECT_EQ(saved, 1);
    EXPECT_FALSE(Seen("messagePopup"));
}

TEST_F(GameSessionTest, ActionsAfterASaveRunInTheOrderOfTheirKinds) {
    EnterNew();
    Run(1);
    std::string order;
    const auto runAfterSave = [&](AfterSave what, const char* saved, const char* failed) {
        SaveService::RunAfterSave(
            what, [&order, saved] { order += saved; }, [&order, failed] { order += failed; });
    };
    runAfterSave(AfterSave::Claim, "c", "C");
    runAfterSave(AfterSave::BagConsume, "b", "B");
    runAfterSave(AfterSave::Setting, "s", "S");  // All three wait for the same save.
    Run(1);
    EXPECT_EQ(order, "bsc");
    SetFault({.path = "user/save", .code = RefusalCode});
    runAfterSave(AfterSave::Setting, "s", "S");
    runAfterSave(AfterSave::BagConsume, "b", "B");
    Run(1);
    EXPECT_EQ(order, "bscBS");
}

TEST_F(GameSessionTest, ANewDayBeginsForStoreAndScreens) {
    Clock::UseVirtual(DateTime(2025, 1, 7, 0, 59, 0));  // The day begins at 01:00.
    EnterNew();
    const SampleScreen& shop = SampleScreen::Add("Shop");
    DataHandler::PlayerDailyRecord->monsterKill = 700;
    Run(70);
    EXPECT_EQ(shop.days, 1);
    EXPECT_LT(DataHandler::PlayerDailyRecord->monsterKill, 700);
}

TEST_F(GameSessionTest, TheCallbackOfEachSecondRunsOnceInALongFrameAndNeverInAPause) {
    EnterNew();
    int& calls = SampleScreen::Add("Shop").seconds;
    Run(0.5);
    calls = 0;
    const DateTime before = TimeUtils::Now();
    const Hold frozen = Time::Freeze();  // Stops only game time. The callback still runs.
    GameLoop::StepVirtual(3.4, 3.4f);    // One long frame.
    EXPECT_EQ(calls, 1);
    EXPECT_NEAR((TimeUtils::Now() - before).TotalSeconds(), 3.4, 0.1);
    World::SetPaused(true);
    Run(5);
    EXPECT_EQ(calls, 1);
    World::SetPaused(false);
}

TEST_F(GameSessionTest, AnAnnouncedMaintenanceIsShownAndWithdrawn) {
    EnterNew();
    EXPECT_FALSE(Seen("noticeToast"));
    // The game asks for announcements five minutes after the last save, and every minute after one has come.
    client.Server().SetFaults({.notice = true});
    GameLoop::StepVirtual(301, 0.05f);
    EXPECT_TRUE(Seen("noticeToast"));
    Screens::Open("Bag");
    Run(10);
    EXPECT_TRUE(Seen("noticeToast"));
    client.Server().SetFaults({});
    GameLoop::StepVirtual(62, 0.05f);
    EXPECT_FALSE(Seen("noticeToast"));
}

TEST_F(GameSessionTest, TimeAwayIsRewarded) {
    EnterNew();
    DataHandler::Const->offlineTimeStage = 30;
    DataHandler::Const->offlineTimeMax = 86400;
    DataHandler::Const->offlineReward = 500000;
    for (dArea& area : DataHandler::stages.areas) area.gold = area.exp = 1000;
    constexpr int goldFound = 3, experienceGained = 4;  // The ids of stats. Each level adds one percent.
    DataHandler::PlayData->playerLv = 50;
    DataHandler::AddLevelPoints(100);
    ASSERT_TRUE(DataHandler::BuyStatLevels(DataHandler::PaidWith::Points, goldFound, 20));
    ASSERT_TRUE(DataHandler::BuyStatLevels(DataHandler::PaidWith::Points, experienceGained, 50));
    // Seconds away, and the full units of 30 seconds in them. At most a day counts. A unit brings half of the
    // stage's gold and experience.
    const std::pair<int64_t, int> cases[] = {{-5, 0}, {29, 0}, {30, 1}, {3600, 120}, {100000, 2880}};
    for (const auto& [seconds, units] : cases) {
        const auto goods = OfflineReward::Of(seconds);
        ASSERT_EQ(goods.empty(), units == 0) << seconds;
        if (units == 0) continue;
        EXPECT_EQ(goods[0].propertyCount, 1200 * units / 2) << seconds;
        EXPECT_EQ(goods[1].propertyCount, 1500 * units / 2) << seconds;
    }
    // The exchange and the seedling are running. The roulette isn't, because its id is 0.
    DataHandler::events.trade.row->id = DataHandler::events.raise.row->id = 1;
    DataHandler::events.roulette.row->id = 0;
    const auto goods = OfflineReward::Of(3600);
    ASSERT_EQ(goods.size(), 4u);
    // The exchange gives a coin for two units, the seedling one for ten.
    EXPECT_EQ(goods[2].propertyCount, 60);
    EXPECT_EQ(goods[3].propertyCount, 12);

    client.Close();
    Clock::Advance(3600);
    EnterAgain();
    EXPECT_TRUE(Until([] { return Seen("offlinePopup"); }, 3));
}

TEST_F(GameSessionTest, ADeveloperBuildAsksBeforeItGivesTheOfflineReward) {
    EnterNew();
    options.isRelease = false;
    for (const char* answer : {"no", "yes"}) {
        SCOPED_TRACE(answer);
        EnterAgain();
        ASSERT_TRUE(Until([] { return Seen("questionPopup"); }, 3));
        Tap(std::string("questionPopup/") + answer);
        Run(0.1);
        EXPECT_EQ(Seen("offlinePopup"), answer == std::string("yes"));
    }
}

TEST_F(GameSessionTest, JumpsOpenTheirScreens) {
    EnterNew();
    using enum eMoveType;
    const SampleScreen &bag = SampleScreen::Add("Bag"), &shop = SampleScreen::Add("Shop"),
                       &mail = SampleScreen::Add("Mail");
    for (eMoveType jump : {ArmorGlove, BagConsume, ShopArcade, Mail}) Router::Jump(jump);
    EXPECT_EQ(bag.openings, std::vector({ArmorGlove, BagConsume}));
    EXPECT_EQ(shop.openings, std::vector({ShopArcade}));
    // The screen "Mail" has no jump in the table of screens, so the last jump only closes the others.
    EXPECT_FALSE(bag.IsOpen() || shop.IsOpen() || mail.IsOpen());
}

TEST_F(GameSessionTest, BannersTakeTurns) {
    EnterNew();
    const SampleScreen &shop = SampleScreen::Add("Shop"), &pass = SampleScreen::Add("Pass");
    const auto show = [](std::vector<std::pair<const char*, eMoveType>> banners) {
        std::vector<dBanner> rows;
        for (const auto& [picture, jump] : banners)
            rows.push_back({int(rows.size()) + 1, picture, jump, TimeUtils::Now() - TimeSpan::Days(1),
                            TimeUtils::Now() + TimeSpan::Days(1)});
        DataHandler::LoadBannerTable(rows);
        GameListener::NotifyAll(&GameListener::NewDay);
    };
    show({});
    EXPECT_FALSE(Seen("banners/banner"));
    show({{"shop", eMoveType::ShopDia}, {"pass", eMoveType::Pass}});
    Tap("banners/banner");
    Views::Back();
    Run(4.5);  // The next banner comes after four seconds.
    Tap("banners/banner");
    EXPECT_EQ(shop.openings, std::vector{eMoveType::ShopDia});
    EXPECT_EQ(pass.openings, std::vector{eMoveType::Pass});
}

TEST_F(GameSessionTest, TheSleepScreenOpensAfterFiveMinutesWithoutATouch) {
    fallsAsleep = true;
    EnterNew();
    const SampleScreen& sleep = SampleScreen::Add("Sleep");
    GameLoop::StepVirtual(200, 0.05f);
    Input::PressTouch({780, 360});
    Run(0.1);
    Input::ReleaseTouch();
    GameLoop::StepVirtual(290, 0.05f);
    EXPECT_FALSE(sleep.IsOpen());
    GameLoop::StepVirtual(15, 0.05f);
    EXPECT_TRUE(sleep.IsOpen());
}

TEST_F(GameSessionTest, ThePlayerCanAlwaysQuitWithoutLosingGold) {
    const struct {
        const char* name;
        void (*quit)();
        bool serverRuns;
        double maxSeconds;
    } cases[] = {
        {"at once", Quit::Now, true, 0.1},
        {"after a save on the server", Quit::AfterServerSave, true, 1},
        {"without a server", Quit::AfterServerSave, false, 1},
    };
    EnterNew();
    for (const auto& testCase : cases) {
        SCOPED_TRACE(testCase.name);
        EnterAgain();
        Earn();
        const BigInt gold = DataHandler::Goods->gold;
        if (!testCase.serverRuns) client.Server().Stop();
        testCase.quit();
        EXPECT_TRUE(Until([] { return World::IsQuitting(); }, testCase.maxSeconds));
        EnterAgain();
        EXPECT_GE(DataHandler::Goods->gold, gold);
    }
}

}  // namespace
