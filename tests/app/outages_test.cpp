// What the player keeps if the server can't be reached for a while.

#include "battle/hud/unlock_banner.h"
#include "core/time_utils.h"
#include "engine/base/http.h"
#include "main_layer/hud.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/events.h"
#include "store/families/mail.h"
#include "store/families/player.h"
#include "store/families/presets.h"
#include "store/upkeep/new_day.h"
#include "tests/modes/modes_fixture.h"

namespace {

using namespace DataHandler;
using enum eBattleType;

// Counts the game's requests, and can hold answers back.
class ObservedHttp : public HttpClient {
public:
    // Counts requests when they are handed over, whatever becomes of them. Tests set it to 0
    // before the span they measure.
    int sent = 0;
    std::string slowPath;  // Answers to requests that end with it wait until it is empty again.

    int Send(HttpRequest request, AnswerHandler onAnswer) override {
        ++sent;
        // Decided when the request is sent: one that was already under way when slowPath is set
        // gets its answer as usual. The address must be read before the request is moved on.
        if (slowPath.empty() || !request.url.ends_with(slowPath))
            return client_->Send(std::move(request), std::move(onAnswer));
        // The answer is only a reference during the call, so a copy is kept with its handler.
        return client_->Send(std::move(request), [this, onAnswer](const HttpAnswer& answer) {
            heldAnswers_.push_back([onAnswer, answer] { onAnswer(answer); });
        });
    }
    void Cancel(int id) override { client_->Cancel(id); }
    void CancelAll() override { client_->CancelAll(); }
    void Poll(bool wait) override {
        client_->Poll(wait);
        // Held answers go out with the first poll after slowPath is empty. The list is emptied
        // before the handlers run, so they may send or poll again without disturbing the loop.
        if (slowPath.empty())
            for (const auto& deliver : std::exchange(heldAnswers_, {})) deliver();
    }

private:
    std::unique_ptr<HttpClient> client_ = MakeHttpClient();
    std::vector<std::function<void()>> heldAnswers_;
};

class OutagesTest : public ModesFixture {
protected:
    void SetUp() override {
        ModesFixture::SetUp();
        auto observed = std::make_unique<ObservedHttp>();
        // Keeps a plain pointer for the tests, while the ownership moves to UseHttp in the next
        // line.
        http = observed.get();
        UseHttp(std::move(observed));
    }
    void TearDown() override {
        // The fixture is taken down while the observing client is still in use. Only then does a
        // fresh client replace it, so that later tests aren't observed.
        ModesFixture::TearDown();
        UseHttp(MakeHttpClient());
    }
    // A proxy answers in place of the server. An empty path means all requests.
    static PathFault ServerIsAway(std::string path = {}, int times = -1) {
        // With the default of -1, the fault lasts until the test replaces the faults.
        return {.path = std::move(path), .status = 502, .body = "<html>Bad gateway</html>", .times = times};
    }
    void EnterGoldVault() {
        ASSERT_TRUE(Until(Fighting));
        ASSERT_TRUE(Screens::Open("DungeonRun", {.number = int(GoldDungeon)}));
        Run(0.3);
        // The third set has index 2, by which the first test recognizes that the dungeon's
        // equipment is on.
        Tap("BattlePresets/rail/tabSet3");
        TapInFight("BattlePresets/sheet/buttons/confirmButton");
        ASSERT_EQ(BattleManager::Type(), GoldDungeon);
    }

    ObservedHttp* http = nullptr;
};

TEST_F(OutagesTest, TheStagesGoOnInANightWithoutAServerAndTheDungeonsWhenItIsBack) {
    EnterAs({.stage = 210, .edit = [](Player& player) {
                 StayInFirstStage(player);
                 // Three tickets for three victories: one during the outage and two after it,
                 // which raise the level from 1 to 4.
                 player.play.playDgGold->ticket = 3;
             }});
    EnterGoldVault();
    Hud::SetAutoNext(true);
    ASSERT_TRUE(Screens::Open("Sleep"));
    SetFault(ServerIsAway());
    Win();
    ASSERT_TRUE(Until(InStages, 65));
    EXPECT_EQ(GetEquippedSets(), SetChoice{});
    const int64_t kills = PlayerTotalRecord->monsterKill;
    http->sent = 0;
    GameLoop::StepVirtual(1200, 0.05f);
    EXPECT_GT(PlayerTotalRecord->monsterKill, kills + 500);
    // Fewer than 60 requests in 1200 seconds means less than one in 20 seconds on average, so the
    // game doesn't besiege a server that is away.
    EXPECT_LT(http->sent, 60);

    client.Server().SetFaults({});
    for (int level = 2; level <= 3; ++level) {
        // The victory has to arrive first, then the next level starts by itself, because going on
        // automatically was switched on above.
        ASSERT_TRUE(Until([] { return !InStages() && Fighting(); }, 70)) << level;
        EXPECT_EQ(GetEquippedSets().armor, 2);
        Win();
    }
    ASSERT_TRUE(Until([] { return InStages() && Fighting(); }, 15));
    EXPECT_EQ(Stored().play.playDgGold->lv, 4);
    EXPECT_EQ(dungeons.goldVault.state->lv, 4);
    Do("drag wake/track/handle 700 0");
    Run(2);
    EXPECT_FALSE(Seen("messagePopup")) << Says("messagePopup/message");
}

TEST_F(OutagesTest, ARewardThatArrivesAfterALongOutageIsShownOverTheStagesForAMoment) {
    EnterAs({.stage = 210, .edit = StayInFirstStage});
    EnterGoldVault();
    SetFault(ServerIsAway());
    Win();
    ASSERT_TRUE(Until(InStages, 65));
    client.Server().SetFaults({});
    EXPECT_TRUE(Until([] { return Seen("goodsPopup"); }, 15));
    // Nobody taps the popup here, so it has to close by itself.
    EXPECT_TRUE(Until([] { return !Seen("goodsPopup"); }, 6));
}

TEST_F(OutagesTest, AWonFightCountsEvenIfTheServerFailsForSomeSeconds) {
    EnterAs({.stage = 210, .edit = StayInFirstStage});
    int level = dungeons.goldVault.state->lv;
    for (const int code : {50001, 50099}) {
        SCOPED_TRACE(code);
        // Four refusals in a row, after which the server accepts the same report.
        SetFault({.path = "dg/gold", .code = code, .times = 4});
        EnterGoldVault();
        Win();
        EXPECT_TRUE(Until([] { return Seen("rewardWindow"); }, 15));
        // The level is raised inside this check, and the next line compares the server with the
        // raised value. The two lines can't change places.
        EXPECT_EQ(dungeons.goldVault.state->lv, ++level);
        EXPECT_EQ(Stored().play.playDgGold->lv, level);
        ASSERT_TRUE(Until(InStages, 15));
        Views::CloseAll();
    }
}

TEST_F(OutagesTest, AFightThatTheServerCanNeverAcceptStopsNobody) {
    EnterAs({.stage = 210, .edit = StayInFirstStage});
    SetFault({.path = "dg/gold", .code = 50099});
    EnterGoldVault();
    Win();
    // The fight is given up after five minutes, or 300 seconds, of refusals. The limit of 330
    // leaves some room for the last attempt.
    EXPECT_TRUE(Until([] { return Says("messagePopup/message").starts_with("500-"); }, 330));
    Tap("messagePopup/yes");
    EXPECT_TRUE(Until([] { return InStages() && Fighting(); }, 15));
    EXPECT_FALSE(InputCover::IsOn());
}

TEST_F(OutagesTest, AFightThatMayHaveCountedIsNeverGivenUp) {
    EnterAs({.stage = 210, .edit = StayInFirstStage});
    // The first report gets a late 502, which leaves open whether the server has counted it. The
    // refusals after it last 400 seconds, longer than the five minutes that would otherwise end
    // the attempts.
    client.Server().SetFaults({.paths = {{.path = "dg/gold", .status = 502, .late = true, .times = 1},
                                         {.path = "dg/gold", .code = 50099}}});
    EnterGoldVault();
    Win();
    GameLoop::StepVirtual(400, 0.05f);
    client.Server().SetFaults({});
    EXPECT_TRUE(Until([] { return dungeons.goldVault.state->lv == 2; }, 15));
}

TEST_F(OutagesTest, AFightIsGivenUpOnlyAfterFiveMinutesOfNothingButRefusalsWithThePlayerThere) {
    EnterAs({.stage = 210, .edit = StayInFirstStage});
    const PathFault refusal{.path = "dg/gold", .code = 50099}, busy{.path = "dg/gold", .status = 429};
    EnterGoldVault();
    SetFault(refusal);
    Win();
    // No stretch reaches the 300 seconds: 200 of refusals, 120 in which the server is only busy,
    // then 200 of refusals again. The 400 that follow pass on the sleep screen, without the
    // player. The fight must therefore still be waiting after 920 seconds in total.
    GameLoop::StepVirtual(200, 0.05f);
    SetFault(busy);
    GameLoop::StepVirtual(120, 0.05f);
    SetFault(refusal);
    GameLoop::StepVirtual(200, 0.05f);
    ASSERT_TRUE(Screens::Open("Sleep"));
    GameLoop::StepVirtual(400, 0.05f);
    client.Server().SetFaults({});
    EXPECT_TRUE(Until([] { return dungeons.goldVault.state->lv == 2; }, 65));
}

TEST_F(OutagesTest, AStageWhoseReportGetsLostUnlocksItsDungeonAllTheSame) {
    EnterAs({});
    const int stage = dungeons.goldVault.row->openStage;
    // Reports of stages fail throughout, but only one save does. A later save can still tell the
    // server about the stage.
    client.Server().SetFaults({.paths = {ServerIsAway("user/stage"), ServerIsAway("user/save", 1)}});
    PlayData->clearStage = stage - 1;
    // The number of a stage holds two parts: 210 would give 2 and 10.
    BattleManager::GoToStage(stage / 100, stage % 100);
    Win();
    Tap("messagePopup/yes");  // The message says that the connection is unstable.
    Tap("unlockSheet/banner/go");
    Views::CloseAll();
    EnterGoldVault();
    Run(1);  // The save that began with the dungeon has failed.
    // Makes sure that the server really doesn't know the stage yet. Otherwise the victory below
    // would prove nothing.
    EXPECT_LT(Stored().play.playUser->clearStage, stage);
    Win();
    EXPECT_TRUE(Until([] { return Seen("rewardWindow"); }, 3));
    EXPECT_EQ(Stored().play.playDgGold->lv, 2);
}

TEST_F(OutagesTest, RewardsOfTheDayArriveByMailEvenIfTheServerIsAwayInItsLastMinutes) {
    EnterAs({});
    Clock::Advance(TimeUtils::TimeToNextDay().TotalSeconds() - 100);
    Run(2);  // Saves, because more than five minutes have passed.
    // Added right after a save, so the server doesn't know these kills when it goes away.
    AddRecord(eCondition::MonsterCnt, 300);
    const int letters = mail.unclaimedCount;
    SetFault(ServerIsAway());
    // Of the 100 seconds left, 2 have passed. After 65 more the day still has about 33, and the 50
    // seconds with the server back lead across its end.
    Run(65);
    client.Server().SetFaults({});
    Run(50);
    EXPECT_EQ(PlayerDailyRecord->clearDailyQuest, 0);
    EXPECT_EQ(mail.unclaimedCount, letters + 1);
}

TEST_F(OutagesTest, ABusyPlayerGetsTheNewMonthsEventsEvenIfTheServerIsAwayWhenItBegins) {
    EnterAs({.edit = StayInFirstStage});
    const DateTime lastMinute(2025, 2, 1, 0, 59);  // The month begins at 01:00.
    Clock::Advance((lastMinute - Clock::SteadyNow()).TotalSeconds());
    // Leads to 00:59:50. The outage of 25 seconds then covers the change of the month, from ten
    // seconds before it to 15 after.
    Run(50);
    SetFault(ServerIsAway());
    Run(25);
    client.Server().SetFaults({});
    EXPECT_TRUE(HasEndedEvents());
    for (int saves = 0; saves < 2; ++saves) {  // Each claim saves, too.
        // Stays below the five minutes after which the game saves by itself, so each save here
        // comes first. Frequent saves must not keep putting off the loading of the new events.
        GameLoop::StepVirtual(240, 0.05f);
        SaveService::StartSave();
    }
    EXPECT_FALSE(HasEndedEvents());
}

TEST_F(OutagesTest, AGiftClaimedInTheFirstSecondsOfADayStaysClaimed) {
    EnterAs({});
    TimeUtils::SetDayDelay(0);  // The day begins on the device at the same moment as on the server.
    OpenScreen("Attendance");
    Tap("Attendance/window/gifts/board/day1");
    Tap("goodsPopup/yes");
    http->slowPath = "game/play";  // With its answer, the game refills the tickets of the new day.
    // One second into the new day, while the answer with the day's data is being held back.
    Clock::Advance(TimeUtils::TimeToNextDay().TotalSeconds() + 1);
    Run(1);
    script.Do("tap Attendance/window/gifts/board/day2");
    Run(1);
    // Lets the held answer in after the second gift was claimed. It must not take the device back
    // to the day before the claim.
    http->slowPath.clear();
    Run(1);
    // Needs to be a named copy, because the iterator below points into it.
    const Player stored = Stored();
    const auto board =
        std::ranges::find(*stored.play.playAttend, GiftBoards::Fortnight, &cAttend::attendType);
    ASSERT_NE(board, stored.play.playAttend->end());
    EXPECT_EQ(GetGiftBoardState(GiftBoards::Fortnight).day, board->day);
}

}  // namespace
