/*
 * Checks what the game asks of the device's services, and how it reacts to them, mostly with fakes
 * that record calls or hand the game's listener to the test. A test installs its fakes with Use
 * before it enters the game, because the game registers its listeners and channels with them on
 * the way in. It then sends events or calls the session's functions, lets game time pass with Run,
 * and compares the results. The fakes are shared through Service, so the fixture removes them
 * after each test.
 */
#include <fmt/format.h>

#include "assets/mixer.h"
#include "assets/sounds.h"
#include "core/localization_text.h"
#include "core/preferences.h"
#include "core/time_utils.h"
#include "data/records/save_files.h"
#include "engine/base/save_store.h"
#include "platform/advertisements.h"
#include "platform/analytics.h"
#include "platform/notifications.h"
#include "platform/push_messages.h"
#include "server/player.h"
#include "session/net/server_client.h"
#include "session/quit.h"
#include "session/save_service.h"
#include "session/services/rewarded_ad.h"
#include "session/services/usage.h"
#include "session/session.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "tests/app/test_device.h"

namespace {

using LocalizationText::GetText;
using Lines = std::vector<std::string>;

// Shows nothing by itself. Show keeps the listener, and the test sends it events in whatever order
// it likes, even after the end of the advertisement.
struct TestAdvertisements : Advertisements {
    bool available = true;
    Listener listener;
    void Load() override {}
    bool IsAvailable() override { return available; }
    void Show(Listener newListener) override { listener = std::move(newListener); }
    void Dismiss() override {}
};

struct TestAnalytics : Analytics {
    Lines lines;  // "R show": a letter for the sink, and the event.
    void Connect() override {}
    // Recorded like an event, as in "R user", so that its place among the events can be checked.
    // The user's id is dropped.
    void SetUser(Sink sink, std::string_view) override { Send(sink, "user", {}); }
    // The sink's number picks the letter, so the letters must stay in the order of the
    // enumeration: number 2 gives R. The parameters aren't recorded, so the tests compare only
    // names and order.
    void Send(Sink sink, std::string_view event, const Parameters&) override {
        // D is DeviceEvents, S is SignInService, R is Advertising, and A is Attribution.
        lines.push_back(fmt::format("{} {}", "DSRA"[int(sink)], event));
    }
};

struct TestNotifications : Notifications {
    std::vector<Notification> sent;
    Lines channels;
    void Start(std::span<const NotificationChannel> all) override {
        for (const NotificationChannel& channel : all)
            channels.push_back(channel.id + std::string(channel.urgent ? "!" : ""));
    }
    void Send(const Notification& notification) override { sent.push_back(notification); }
    // Emptying the list makes it hold only what is still planned, not everything that was ever
    // sent.
    void CancelAll() override { sent.clear(); }
};

struct TestPush : PushMessages {
    Listener listener;
    void Listen(Listener newListener) override { listener = std::move(newListener); }
};

class Viewer : public Component {
public:
    std::vector<AdResult> results;
    // Each call waits for a result of its own. With two calls under way, the results are in the
    // order in which they arrive, not in the order of the calls.
    Routine Watch() {
        const AdResult result = co_await RewardedAd::Watch(AdPlacement::Supply);
        results.push_back(result);
    }
};

class ServicesTest : public DeviceFixture {
protected:
    // The fakes stay in place while the fixture takes down its part. References that Use returned
    // end here.
    void TearDown() override {
        DeviceFixture::TearDown();
        Service<Advertisements>::Use(nullptr);
        Service<Analytics>::Use(nullptr);
        Service<Notifications>::Use(nullptr);
        Service<PushMessages>::Use(nullptr);
    }
    // Hands a new fake to the service, which owns it, and returns it by its own type. The cast
    // holds because the line before it has just installed a Test.
    template <class Kind, class Test>
    static Test& Use() {
        Service<Kind>::Use(std::make_unique<Test>());
        return static_cast<Test&>(Service<Kind>::Get());
    }
    // Adds another viewer to the scene each time, so its results start empty. The scene owns it.
    static Viewer& Watch() {
        auto* viewer = World::SceneRoot()->AddChild("viewer")->Add<Viewer>();
        viewer->Watch();
        return *viewer;
    }
};

TEST_F(ServicesTest, TheLocalAdvertisementIsWatchedOrSkipped) {
    EnterNew();
    Viewer& viewer = Watch();
    viewer.Watch();  // A second tap.
    Run(4);          // The advertisement lasts five seconds.
    EXPECT_EQ(Says("AdCard/card/title"), GetText("ad_title"));
    // The advertisement silences the effects while it runs, and they must come back after it.
    EXPECT_FALSE(Sounds::effectsOn);
    Run(2);
    // The second tap was turned down while the first advertisement was still running, so its
    // result comes first.
    EXPECT_EQ(viewer.results, (std::vector{AdResult::Skipped, AdResult::Watched}));
    EXPECT_TRUE(Sounds::effectsOn);

    viewer.Watch();
    Run(1);
    ASSERT_TRUE(script.Do("tap AdCard/card/skip")) << script.Error();
    Run(1);
    EXPECT_EQ(viewer.results.size(), 3u);
    EXPECT_EQ(viewer.results.back(), AdResult::Skipped);
    EXPECT_FALSE(Seen("AdCard") || InputCover::IsOn());
}

TEST_F(ServicesTest, AnAdHasOneResultWhateverEventsArrive) {
    auto& advertisements = Use<Advertisements, TestAdvertisements>();
    auto& analytics = Use<Analytics, TestAnalytics>();
    EnterNew();
    using enum AdEvent::Kind;
    // In the second case the reward comes 0.2 seconds after Closed and counts. In the third it
    // comes 0.6 seconds after the first Closed but only 0.2 after the last, so repeated Closed
    // events mustn't prolong the wait.
    const struct {
        std::vector<AdEvent::Kind> events;  // A fifth of a second apart.
        AdResult result;
        Lines analytics;
    } cases[] = {
        {{Opened, Opened, Rewarded, Rewarded, Closed, Closed}, AdResult::Watched, {"R show", "S ad_view"}},
        {{Opened, Closed, Rewarded}, AdResult::Watched, {"R show", "S ad_view"}},
        // The reward comes too late: it counts until 0.3 seconds after the end.
        {{Opened, Closed, Closed, Closed, Rewarded}, AdResult::Skipped, {"R show"}},
        // A click is reported after the advertisement, if the player has watched it.
        {{Impression, Clicked, Rewarded, Closed},
         AdResult::Watched,
         {"S ad_impression", "S ad_view", "S ad_click", "R clicked"}},
        {{Failed}, AdResult::Failed, {"R failed_show"}},
        // An ad is closed if it hasn't opened after ten seconds, or hasn't ended after two minutes.
        {{}, AdResult::Failed, {}},
        {{Opened}, AdResult::Failed, {"R show"}},
        {{Opened, Rewarded}, AdResult::Watched, {"R show", "S ad_view"}},
    };
    for (const auto& testCase : cases) {
        SCOPED_TRACE(&testCase - cases);
        // Drops the reports of entering the game and of the case before, since the whole list is
        // compared.
        analytics.lines.clear();
        const Viewer& viewer = Watch();
        for (const AdEvent::Kind kind : testCase.events) {
            advertisements.listener({.kind = kind});
            Run(0.2);
        }
        // The 130 steps outlast the two minutes after which an unfinished advertisement is closed.
        // The loop stops at the first result, so that the message is checked while it is still on
        // the screen.
        for (int second = 0; second < 130 && viewer.results.empty(); ++second) GameLoop::StepVirtual(1, 0.1f);
        EXPECT_EQ(Says("toastTop") == GetText("error_adsfail"), testCase.result == AdResult::Failed);
        EXPECT_FALSE(InputCover::IsOn());
        // Gives a second result time to arrive, which the comparison of the whole list would then
        // reveal.
        Run(3);
        EXPECT_EQ(viewer.results, std::vector{testCase.result});
        EXPECT_EQ(analytics.lines, testCase.analytics);
    }
}

TEST_F(ServicesTest, WithoutAnAdTheResultComesAtOnce) {
    Use<Advertisements, TestAdvertisements>().available = false;
    EnterNew();
    // If there is no result after a tenth of a second, at(0) throws and the test fails.
    const auto result = [] {
        const Viewer& viewer = Watch();
        Run(0.1);
        return viewer.results.at(0);
    };
    EXPECT_EQ(result(), AdResult::Failed);
    // This stays on for the rest of the test. From here on, only the lost network and then the
    // stopped server can withhold the reward.
    DataHandler::PlayData->adRemove = true;
    EXPECT_EQ(result(), AdResult::Watched);
    device->online = false;
    EXPECT_EQ(result(), AdResult::Failed);
    EXPECT_EQ(Says("messagePopup/message"), GetText("msg_checknetwork"));
    device->online = true;
    ServerClient::Instance().Stop();
    EXPECT_NE(result(), AdResult::Watched) << "the server couldn't learn of the reward";
}

TEST_F(ServicesTest, OnlyTheFirstOpeningIsReportedAsTheFirst) {
    Lines& lines = Use<Analytics, TestAnalytics>().lines;
    EnterNew();
    EXPECT_EQ(lines, (Lines{"D EventOpenAppFirst", "S open_game_first", "A open_game_first", "D EventOpenApp",
                            "S open_game", "A open_game", "S login_game", "R user", "A user"}));
    lines.clear();
    Reopen();  // Signs in by itself, before the start is reported.
    Run(0.5);
    // The day is part of the name only for D, as in "attend_d3". S and A get the same
    // "attend_game" whatever the day.
    Usage::ReportAttendance(3);
    EXPECT_EQ(lines, (Lines{"S login_game", "R user", "A user", "D EventOpenApp", "S open_game",
                            "A open_game", "D attend_d3", "S attend_game", "A attend_game"}));
}

TEST_F(ServicesTest, MilestonesAndPurchasesAreReportedButOnlySomeStagesAndAdCounts) {
    Lines& lines = Use<Analytics, TestAnalytics>().lines;
    EnterNew();
    lines.clear();
    Usage::ReportMilestone(Usage::Milestone::CheckedVersion);
    Usage::ReportMilestone(Usage::Milestone::SignedInByGoogle);
    Usage::ReportClearedArea(2);
    // Stage 9 mustn't be reported, but 10 and 20 must. Of the ad counts, 7 is left out, and 5 is
    // written with two digits as "ad_reward05".
    for (const int number : {9, 10, 20}) Usage::ReportClearedStage(3, number);
    for (const int count : {5, 7, 50}) Usage::ReportAdCount(count);
    Usage::ReportPurchase(12);
    EXPECT_EQ(lines, (Lines{"D EventCheckGameVer", "D EventFinishLoginGoogle", "D ClearArea2", "S ClearArea2",
                            "D ClearStage3-10", "S ClearStage3-10", "D ClearStage3-20", "S ClearStage3-20",
                            "S ad_reward05", "S ad_reward50", "D BuyShop", "S BuyShop"}));
}

// Quits in two ways, and checks the time of saving in the device's files. The server gets no save from the
// first way.
TEST_F(ServicesTest, QuittingSavesOnTheDeviceAndCanSimulateADayAway) {
    EnterNew();
    Run(5);
    // Brings the server up to date, so that the gold added below is the only difference between it
    // and the device.
    SaveService::StartSave();
    Run(1);
    // Loads the record anew at each call, so it sees the latest save. A save must exist by then,
    // as the result is used without a check.
    const auto savedAt = [] {
        return Saves().LoadRecord<cPlayData>(cPlayData::PrefsKey, SaveFiles::playData)->lastTime;
    };
    // This is the gold that the server has stored, not what the device shows.
    const BigInt before = Stored().play.playCurrency->gold;
    DataHandler::AddGold(1'000'000);
    Quit::AfterDeviceSave();
    ASSERT_TRUE(Until([] { return World::IsQuitting(); }, 1));
    EXPECT_LT(TimeUtils::Now() - savedAt(), TimeSpan::Seconds(1));
    EXPECT_EQ(Stored().play.playCurrency->gold, before);
    client.Close();

    EnterAgain();
    // The server never got the million, so it can only have come from the device's own save.
    EXPECT_GE(DataHandler::Goods->gold, before + 1'000'000);
    Quit::SimulateDayAway();
    Run(0.1);
    EXPECT_TRUE(World::IsQuitting());
    // A day has 24 * 3600 = 86400 seconds, and the saved time must lie that far back, give or take
    // a second.
    EXPECT_NEAR((TimeUtils::Now() - savedAt()).TotalSeconds(), 86400, 1);
}

TEST_F(ServicesTest, TheReminderObeysTheSwitchesForDayAndNight) {
    // The names bind to the fake's members in the order of their declaration. They are references,
    // so they show what arrives later.
    const auto& [sent, channels] = Use<Notifications, TestNotifications>();
    EnterNew();
    EXPECT_EQ(channels, (Lines{"bw_google", "myChannel!"}));
    // With 9 hours the reminder comes at 10:00, by day, and with 0 at 01:00, which needs both
    // switches. The last three cases test the edges: 7 gives 08:00, when the night is just over,
    // -4 gives 21:00, when it has begun, and -5 gives 20:00.
    const struct {
        bool on, atNight;
        int hoursFromUtc;  // The reminder comes at 01:00 UTC. The night lasts from 21 to 8 o'clock.
        size_t planned;
    } cases[] = {{true, false, 9, 1}, {false, true, 9, 0},  {true, false, 0, 0}, {true, true, 0, 1},
                 {true, false, 7, 1}, {true, false, -4, 0}, {true, false, -5, 1}};
    for (const auto& testCase : cases) {
        SCOPED_TRACE(&testCase - cases);
        Clock::UseVirtual(Clock::UtcNow(), TimeSpan::Hours(testCase.hoursFromUtc));
        Preferences::Set(Switch::Notifications, testCase.on);
        Preferences::Set(Switch::NightNotifications, testCase.atNight);
        // The reminder is planned when the game is paused, so the clock and both switches have to
        // be set before.
        World::SetPaused(true);
        World::SetPaused(true);  // A second pause plans no second reminder.
        ASSERT_EQ(sent.size(), testCase.planned);
        if (testCase.planned) {
            EXPECT_EQ(sent[0].time, TimeUtils::NextDay());
            EXPECT_EQ(sent[0].title, GetText("msg_localpushtitle001"));
            EXPECT_EQ(sent[0].smallIcon + " " + sent[0].largeIcon, "icon_0 icon_1");
        }
        // Coming back cancels the reminder, so the next case starts with an empty list, too.
        World::SetPaused(false);
        EXPECT_TRUE(sent.empty());
    }
}

TEST_F(ServicesTest, APushMessageIsShownAtOnce) {
    const auto& sent = Use<Notifications, TestNotifications>().sent;
    const auto& push = Use<PushMessages, TestPush>();
    EnterNew();
    push.listener.onToken("token7");
    push.listener.onMessage({.data = {{"title", "For the game alone"}}});
    push.listener.onMessage({.title = "News", .text = "A new boss"});
    Run(0.1);
    EXPECT_EQ(Session::Instance().pushToken, "token7");
    ASSERT_EQ(sent.size(), 1u) << "data alone is nothing for the player";
    EXPECT_EQ(sent[0].text, "A new boss");
    // The space at the end remains because a push message has no large icon, unlike the reminder.
    EXPECT_EQ(sent[0].smallIcon + " " + sent[0].largeIcon, "icon_0 ");
    // Without a time, the notification isn't planned for later.
    EXPECT_FALSE(sent[0].time);
}

TEST_F(ServicesTest, AChannelIsSilentUntilTheLastHoldOnItIsReleased) {
    Open();
    // A level becomes decibels as 20 * log10(level), so 0.75 gives about -2.499 and 0.1 gives -20.
    // Silence is -80, since the logarithm of 0 has no finite value.
    EXPECT_NEAR(Mixer::Decibels(Channel::Voices), -2.499, 0.001);  // The level is 0.75 by default.
    Mixer::SetLevel(Volume::Effects, 0.1f);
    // The interface follows the same volume as the effects, but this hold leaves it audible.
    Hold effects = Mixer::SilenceFight();
    EXPECT_NEAR(Mixer::Decibels(Channel::Effects), -80, 0.001);
    EXPECT_NEAR(Mixer::Decibels(Channel::Interface), -20, 0.001);
    // This second hold is released at once. The music returns, but the effects stay silent because
    // the first hold still lasts.
    Mixer::SilenceAll().Release();
    EXPECT_TRUE(Sounds::musicOn);
    EXPECT_FALSE(Sounds::effectsOn);
    // Assigning an empty hold releases the old one. The level set before the silence then applies
    // again.
    effects = {};
    EXPECT_TRUE(Sounds::effectsOn);
    EXPECT_NEAR(Mixer::Decibels(Channel::Effects), -20, 0.001);

    Mixer::SetLevel(Volume::Music, 0);
    EXPECT_TRUE(Sounds::musicOn) << "the player may still be moving the slider";
    // Only the next start turns the music off for a level of 0. Raising the level turns it on
    // again at once.
    Reopen();
    EXPECT_FALSE(Sounds::musicOn);
    EXPECT_NEAR(Mixer::Decibels(Channel::Music), -80, 0.001);
    Mixer::SetLevel(Volume::Music, 1);
    EXPECT_TRUE(Sounds::musicOn);
}

}  // namespace
