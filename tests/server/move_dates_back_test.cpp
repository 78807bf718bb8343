/*
 * Lets a player act while the server's virtual clock is a year ahead or behind, then corrects the
 * clock and checks which limits, mails and waiting times still hold. The fixture puts the player
 * into a guild, and several of its helpers return just the error code of a request, so a test
 * reads as a series of accepted and refused steps. Their order matters, because what is claimed on
 * the wrong date decides what is refused later.
 */
#include "data/records/answers/attendance.h"
#include "data/records/answers/mail.h"
#include "data/records/answers/shop.h"
#include "data/records/attendance.h"
#include "data/records/chat.h"
#include "tests/server/guild_fixture.h"

namespace {

using enum eErrorCode;

// In these tests the server's clock is a year ahead for a while, and then it is corrected.
class WrongClockTest : public GuildFixture {
protected:
    WrongClockTest() {
        const int whales = CreateGuild("leader", "Whales");
        Join("anna", whales);
        Give({.stage = 450, .goods = "Currency, FreeGems, 20000; Currency, Mileage, 500"});
        Edit([](Player& player) { player.play.playRobot->front().lv = 1; });  // Opens the bolt mine.
    }
    static int OfferBy(eRefreshType period) {
        return std::ranges::find(*Data().sysShop, period, &dShop::refreshType)->id;
    }
    eErrorCode Buy(int offer) { return Refusal(Api::BuyOffer, {.sid = offer, .buyCnt = 1}); }
    // FindOrAddRow may add a row for an offer without purchases. It does so in the local copy of
    // the answer, so counting changes nothing on the server.
    int PurchaseCount(int offer) {
        nPlayData play = Ask(Api::PlayData);
        return FindOrAddRow(play.playShop, offer).buyCnt;
    }
    eErrorCode ClaimGift(int day) {
        return Refusal(Api::Attend, {.attendType = GiftBoards::Fortnight, .attendDay = day});
    }
    eErrorCode Raid() { return Refusal(Api::ReportRaid, {.step = 1, .totalDmg = 5}); }
    eErrorCode Chat() { return Refusal(Api::SendChatMessage, {.lang = eLanguage::English, .msg = "Hello!"}); }

    const int daily_ = OfferBy(eRefreshType::Daily), weekly_ = OfferBy(eRefreshType::Weekly);
};

TEST_F(WrongClockTest, AfterTheCorrectionLimitsEndWithTheDayAndTheWeek) {
    const nRobotData newestRobot{.type = 1};
    Clock::UseVirtual(Start.AddDays(365).AddHours(5));
    SignIn("anna");
    // The elements of a braced list are evaluated from left to right, so all requests are sent in
    // this order before the first check. The second raid uses up the day's limit.
    for (const eErrorCode refusal :
         {ClaimGift(1), Buy(daily_), Buy(weekly_), Refusal(Api::AttendGuild, {}), Raid(), Raid(), Chat(),
          Refusal(Api::CollectSupply, {}), Refusal(Api::CollectBolts, newestRobot)})
        EXPECT_EQ(refusal, NONE);

    // What the player got on the wrong date counts for today.
    Clock::UseVirtual(Start.AddHours(1));
    SignIn("anna");
    const nMailRefreshReturn mailbox = Ask(Api::Mails);
    ASSERT_FALSE(mailbox.playMail->empty());
    for (const dMail& mail : *mailbox.playMail)
        EXPECT_LE(mail.endAt, Clock::SteadyNow().AddDays(30)) << mail.header << " lasts longer than 30 days";
    EXPECT_EQ(std::pair(PurchaseCount(daily_), PurchaseCount(weekly_)), std::pair(1, 1));
    EXPECT_EQ(ClaimGift(2), UNABLE_REWARD);
    EXPECT_EQ(Raid(), GUILD_NO_SOS) << "both raids are used up";
    // This is 20 minutes in seconds. It is then 10:20 on the same day, so the daily limits still
    // apply.
    Clock::Advance(20 * 60);
    EXPECT_EQ(Chat(), NONE);
    EXPECT_EQ(Refusal(Api::CollectSupply, {}), NONE) << "new crates arrive";
    EXPECT_EQ(Refusal(Api::CollectBolts, newestRobot), NONE);

    // Days and weeks begin at 01:00 UTC.
    const DateTime tomorrow(2026, 3, 13, 1, 30), monday(2026, 3, 16, 1, 30);
    // Nobody signs in again from here on, so the requests themselves have to bring the new day and
    // the new week.
    Clock::UseVirtual(tomorrow);
    EXPECT_EQ(std::pair(PurchaseCount(daily_), PurchaseCount(weekly_)), std::pair(0, 1));
    EXPECT_EQ(ClaimGift(2), NONE);
    EXPECT_EQ(Refusal(Api::AttendGuild, {}), NONE);
    EXPECT_EQ(Raid(), NONE);
    Clock::UseVirtual(monday);
    EXPECT_EQ(PurchaseCount(weekly_), 0);
}

TEST_F(WrongClockTest, MailsSurviveAClockThatIsBehindForAWhile) {
    const auto letters = [this] { return Ask(Api::Mails).playMail->size(); };
    SignIn("anna");
    // Without any mail, the comparisons below would hold even if the server deleted everything.
    EXPECT_GT(letters(), 0u);
    const size_t before = letters();
    Clock::UseVirtual(Start.AddDays(-365));
    SignIn("anna");
    EXPECT_EQ(letters(), before);
    Clock::UseVirtual(Start);
    SignIn("anna");
    EXPECT_GE(letters(), before);
}

TEST_F(WrongClockTest, APlayerWhoLeftAGuildCanJoinAnotherADayAfterTheCorrection) {
    const int sharks = CreateGuild("bert", "Sharks");
    Clock::UseVirtual(Start.AddDays(365));
    SignIn("anna");
    Ask(Api::LeaveGuild, {});
    Clock::UseVirtual(Start);
    Ask(Api::PlayData);
    EXPECT_EQ(Refusal(Api::JoinGuild, {sharks}), GUILD_JOIN_TIME);
    // The player left on a date a year ahead. A wait counted from that date would still last about
    // a year, but 25 hours after the correction it is over.
    Clock::UseVirtual(Start.AddHours(25));
    EXPECT_EQ(Refusal(Api::JoinGuild, {sharks}), NONE);
}

}  // namespace
