#include "store/families/quests.h"
#include "core/time_utils.h"
#include "data/records/currency.h"
#include "data/rules/goals.h"
#include "server/player.h"
#include "session/language.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "tests/app/player_fixture.h"

using namespace DataHandler;
using enum eCondition;

namespace {

class QuestsTest : public PlayerFixture {
protected:
    static BigInt Gems() { return GetGoodsCount(GoodsType::Currency, Currency::FreeGems); }
    void Claim(const std::string& button) {
        Tap(button);
        ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 10)) << button;
        Do("back");
        Run(0.4);
    }
    static constexpr int KillQuest = 3;  // The id of the daily quest for kills. Its row has the index 1.
    // Returns the path of a row.
    static std::string Row(const std::string& tab, int index) {
        return "Quests/sheet/" + tab + "/quests/content/cell" + std::to_string(index);
    }
};

TEST_F(QuestsTest, ADailyQuestPaysOnceAndNoUnsavedGoldIsLost) {
    EnterAs({});
    AddRecord(MonsterCnt, 300);
    AddGold(1'000'000);
    const BigInt gems = Gems(), gold = GetGoodsCount(GoodsType::Currency, Currency::Gold);
    Run(1.1);
    EXPECT_TRUE(Seen("openQuests/badge"));
    OpenScreen("Quests");
    const std::string kills = Row("daily", 1);
    EXPECT_EQ(Says(kills + "/goal"), "Defeat 300 monsters in stages");
    Do("tap " + kills + "/claim");
    script.Do("tap " + kills + "/claim");  // A second tap hits the cover, the popup or a finished row.
    ASSERT_TRUE(Until([gems] { return Gems() != gems; }, 10));
    Run(1);
    Views::CloseAll();
    EXPECT_EQ(Gems(), gems + 50);
    EXPECT_GE(GetGoodsCount(GoodsType::Currency, Currency::Gold), gold);

    ComeBack();
    EXPECT_EQ(Gems(), gems + 50);
    EXPECT_GE(GetGoodsCount(GoodsType::Currency, Currency::Gold), gold);
    OpenScreen("Quests");
    EXPECT_TRUE(Seen(kills + "/done"));
    EXPECT_FALSE(Seen(kills + "/claim"));
    EXPECT_EQ(Says("Quests/sheet/daily/total/countText"), "1 / 6");
}

TEST_F(QuestsTest, ClaimingAllBringsWhatIsReachedAndAskingAgainSaysThatNothingIsLeft) {
    EnterAs({});
    AddRecord(MonsterCnt, 1100);
    AddRecord(StageClearCnt, 10);
    PlayerDailyRecord->playTime = 30;  // Minutes.
    const BigInt gems = Gems();
    OpenScreen("Quests");
    Claim("Quests/sheet/claimAll");
    EXPECT_EQ(Gems(), gems + 2 * 50);  // For 300 monsters and for 30 minutes.
    Tap("Quests/sheet/claimAll");
    EXPECT_EQ(Toast(), "Nothing to claim yet.");

    Tap("Quests/rail/tabRepeat");
    // The quest for 500 monsters pays 40 gems twice, and the one for ten stages pays them once.
    EXPECT_EQ(Says(Row("repeat", 0) + "/tile/countText"), "80");
    Tap("Quests/sheet/claimAll");
    ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 10));
    EXPECT_EQ(Says("goodsPopup/goods/content/tile0/countText"), "120");
    Do("back");
    Run(0.4);
    EXPECT_EQ(Gems(), gems + 100 + 3 * 40);
    EXPECT_EQ(GetRepeatQuestState(1).totalCnt, 2);
    EXPECT_FALSE(Seen("Quests/rail/tabRepeat/badge"));
}

TEST_F(QuestsTest, ANewDayResetsTheClaimedQuestsWhileTheirScreenIsOpen) {
    EnterAs({});
    AddRecord(MonsterCnt, 300);
    OpenScreen("Quests");
    Claim(Row("daily", 1) + "/claim");
    EXPECT_TRUE(Seen(Row("daily", 1) + "/done"));
    Clock::Advance(24 * 60 * 60);
    Run(2);
    EXPECT_FALSE(Seen(Row("daily", 1) + "/done"));
    EXPECT_EQ(GetAvailableDailyClaims(KillQuest), 0);
    AddRecord(MonsterCnt, 300);
    Run(1.1);
    EXPECT_TRUE(Seen(Row("daily", 1) + "/claim/badge"));
}

TEST_F(QuestsTest, ResetTimesAreShownInThePlayersTimeZone) {
    Clock::UseVirtual(Clock::UtcNow(), TimeSpan::Hours(-8));  // Days begin at 1:00 UTC, weeks on Monday.
    EnterAs({.stage = 220});
    OpenScreen("Quests");
    EXPECT_EQ(Says("Quests/sheet/daily/reset"), "Resets every day at 5 PM.");
    Screens::Open("Arena");
    Tap("Arena/rail/tabRewards");
    Run(0.5);
    EXPECT_EQ(Says("Arena/sheet/rewards/weekly/tip"), "Resets every Sunday at 5 PM.");
    Language::Apply(eLanguage::Korean);
    EXPECT_EQ(Says("Arena/sheet/rewards/weekly/tip"), "매주 일요일 17:00에 초기화돼요.");
    Language::Apply(eLanguage::English);
}

// The answer to the last claim of a day comes when the next day has begun.
TEST_F(QuestsTest, AnAnswerToAClaimOfYesterdayClaimsNoQuestOfToday) {
    EnterAs({});
    TimeUtils::SetDayDelay(0);  // The day begins on the device at the same moment as on the server.
    OpenScreen("Quests");
    for (const std::string& button : {Row("daily", 1) + "/claim", std::string("Quests/sheet/claimAll")}) {
        Clock::Advance(TimeUtils::TimeToNextDay().TotalSeconds() - 3);
        AddRecord(MonsterCnt, 300);
        Run(1.1);
        client.Server().SetFaults(
            {.paths = {{.path = "quest/daily", .drop = true}, {.path = "quest/dailyall", .drop = true}}});
        Do("tap " + button);
        // The new day resets the number of kills.
        ASSERT_TRUE(Until([] { return PlayerDailyRecord->monsterKill < 300; }, 10));
        client.Server().SetFaults({});
        ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 30)) << button;
        EXPECT_EQ(GetDailyQuestState(KillQuest).cond, 0) << button;
        Do("back");
        Run(0.4);
    }
}

TEST_F(QuestsTest, EachTabFitsAndWithoutAJumpTheDailyQuestsOpen) {
    EnterAs({});
    PlayerDailyRecord->composeWeaponCnt = 3;  // This completes the last quest.
    AddRecord(MonsterCnt, 1234567);
    Screens::Open("Quests", {.jump = eMoveType::QuestRepeat});
    Run(0.5);
    EXPECT_TRUE(Seen("Quests/sheet/repeat"));
    ExpectViewFits("quests_repeat");
    Do("back");
    Run(0.4);
    OpenScreen("Quests");
    EXPECT_TRUE(Seen("Quests/sheet/daily"));
    ExpectViewFits("quests_daily");
}

}  // namespace
