/*
 * Checks the daily gift board and the notice list as a player sees them, and compares the result
 * with the stored records. The gift test moves the clock forward by a day while the window stays
 * open, so its second claim depends on the first. The notice test replaces the notice table under
 * an open screen and refreshes it to see how the list and its selection follow.
 */
#include "core/time_utils.h"
#include "data/records/currency.h"
#include "store/families/conditions.h"
#include "store/families/events.h"
#include "store/families/goods.h"
#include "store/families/notices.h"
#include "tests/app/player_fixture.h"

namespace {

using namespace DataHandler;

class DailyGiftsAndNoticesTest : public PlayerFixture {
protected:
    static bool HasBadge() { return Screens::Find("Attendance")->HasBadge(); }
};

TEST_F(DailyGiftsAndNoticesTest, GiftsAreClaimedOnceADayAlsoWhileTheWindowStaysOpen) {
    EnterAs({});
    EXPECT_TRUE(HasBadge());
    OpenScreen("Attendance");
    ExpectViewFits("attendance");
    // The balances are read before the first claim, so the checks below measure what the gifts add
    // and don't depend on what a new player owns.
    const int gems = GetGems(), stones = GetGoodsCount(GoodsType::Currency, Currency::GearStone).ToInt();

    Tap("Attendance/window/gifts/board/day1");
    Run(1);
    EXPECT_EQ(Says("goodsPopup/goods/content/tile0/countText"), "100");
    Tap("goodsPopup/yes");
    EXPECT_EQ(GetGems(), gems + 100);
    EXPECT_EQ(PlayerDailyRecord->attendCnt, 1);
    EXPECT_FALSE(HasBadge());
    // Neither the claimed day nor the next one may give anything on the same day, so the board
    // stays at day 1.
    for (const char* again : {"day1", "day2"}) Tap(std::string("Attendance/window/gifts/board/") + again);
    Run(1);
    EXPECT_EQ(GetGiftBoardState(GiftBoards::Fortnight).day, 1);

    // The window isn't reopened. The running game has to notice the new day by itself and offer
    // the second gift.
    Clock::Advance(TimeUtils::SecondsPerDay);
    Run(20);
    EXPECT_TRUE(HasBadge());
    // Claims the gift of the second day, which is 500 gear stones.
    Tap("Attendance/window/gifts/board/day2");
    Run(1);
    EXPECT_EQ(GetGoodsCount(GoodsType::Currency, Currency::GearStone), stones + 500);

    ComeBack();
    EXPECT_EQ(GetGiftBoardState(GiftBoards::Fortnight).day, 2);
    EXPECT_EQ(PlayerTotalRecord->attendCnt, 2);
    EXPECT_FALSE(HasBadge());
}

TEST_F(DailyGiftsAndNoticesTest, NoticesAreLoadedWhenTheyAreOpened) {
    EnterAs({});
    // One notice hasn't started and the other has ended. Both are listed at first, until the table
    // loaded after opening replaces them with "Welcome!".
    LoadNoticeTable({{.titleEN = "Soon", .startAt = TimeUtils::Now().AddDays(1), .endAt = DateTime::Max()},
                     {.titleEN = "Over", .endAt = TimeUtils::Now().AddDays(-1)}});
    Tap("openMenu");
    Tap("openNotices");
    EXPECT_EQ(Says("Notices/window/shelf/content/cell0/nameText"), "Soon");
    EXPECT_EQ(Says("Notices/window/shelf/content/cell1/nameText"), "Over");
    Run(1);
    EXPECT_EQ(Says("Notices/window/shelf/content/cell0/nameText"), "Welcome!");
    ExpectViewFits("notices");

    const auto notice = [](const char* title) { return dNotice{.titleEN = title, .endAt = DateTime::Max()}; };
    const auto show = [](std::vector<dNotice> rows) {
        LoadNoticeTable(std::move(rows));
        Screens::Find("Notices")->Refresh();
        Run(0.1);
    };
    show({notice("New"), notice("Old")});
    // Selects "Old", which the next table no longer contains. The selection must then move to
    // cell0.
    Tap("Notices/window/shelf/content/cell1");
    show({notice("New")});
    EXPECT_TRUE(Seen("Notices/window/shelf/content/cell0/select"))
        << "the first notice replaces the chosen one, which is gone";

    const dNotice both{.titleEN = "Hello", .titleTW = "你好"}, one{.titleEN = "Hello"};
    EXPECT_EQ(both.GetTitle(eLanguage::ChineseTraditional), "你好");
    EXPECT_EQ(one.GetTitle(eLanguage::ChineseTraditional), "Hello") << "it has no Chinese title";
    // A notice with nothing but a Korean title shows it in the other languages too, instead of an
    // empty title.
    const dNotice korean{.titleKR = "안녕하세요"};
    for (const eLanguage language : {eLanguage::English, eLanguage::Japanese, eLanguage::ChineseTraditional})
        EXPECT_EQ(korean.GetTitle(language), "안녕하세요");
    LoadNoticeTable({});
    Screens::Find("Notices")->Refresh();
    Run(0.1);
    EXPECT_EQ(Says("Notices/window/shelf/empty/label"), LocalizationText::GetText("no_notice"));
}

}  // namespace
