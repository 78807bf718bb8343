/*
 * Plays through the mailbox screen: claiming letters singly and together, letters that arrive,
 * expire or are deleted while the game still holds an older list, and a refused list request. Each
 * test starts from the nine letters that SetUp gives the player, then taps the screen and compares
 * the shown texts with the player's goods and the number behind the badge. EditPlayers changes
 * letters on the server alone, so the game has to learn of them from a later answer.
 */
#include "store/families/mail.h"
#include "core/time_utils.h"
#include "data/records/currency.h"
#include "server/player.h"
#include "session/save_service.h"
#include "store/families/goods.h"
#include "tests/app/player_fixture.h"

using namespace DataHandler;

namespace {

class MailTest : public PlayerFixture {
protected:
    // Enters with nine unclaimed letters.
    void SetUp() override {
        PlayerFixture::SetUp();
        EnterAs({.stage = 210, .edit = [](Player& player) {
                     const nReward gems{GoodsType::Currency, Currency::FreeGems, 100};
                     const nReward gold{GoodsType::Currency, Currency::Gold, 5000};
                     const nReward crates{GoodsType::Supply, 0, 5},
                         dice{GoodsType::Currency, Currency::Dice, 7};
                     // End times are counted from the clock that the tests move, so "42 min left"
                     // and the expiry come out the same in each run.
                     const DateTime now = Clock::SteadyNow();
                     player.mails = {
                         {"1",
                          "mail_from_team",
                          "mail_sorry",
                          {gems, gold, dice, crates, gems, dice},
                          now.AddDays(12)},
                         {"2", "mail_from_team", "mail_welcome", {gems}, now.AddMinutes(43)},
                         {"3", "mail_from_team", "update_notice", {}, now.AddDays(3)},
                         {"4", "mail_from_guild", "mail_season", {dice, crates}, now.AddDays(30)},
                     };
                     // Together with the two portions in letter 1 and the one in letter 4, these
                     // five make eight portions of 7 dice.
                     for (int n = 5; n <= 9; ++n)
                         player.mails.push_back(
                             {std::to_string(n), "mail_from_team", "mail_season", {dice}, now.AddDays(20)});
                 }});
    }
};

TEST_F(MailTest, LettersAreClaimedSinglyAndAllAtOnce) {
    EXPECT_TRUE(Screens::Find("Mail")->HasBadge());
    OpenScreen("Mail");
    EXPECT_EQ(Says("cell1/timeLeft"), "42 min left");  // A little less than 43 minutes.
    EXPECT_EQ(Says("cell0/more"), "+2");               // The row shows four of the six rewards.
    ExpectViewFits("mail");

    // Going to the other tab and back must leave the unclaimed rows usable, because the taps below
    // rely on them.
    Tap("tabClaimed");
    Run(0.5);
    Tap("tabNew");
    Run(0.5);
    const int gems = GetGems(), dice = Goods->changeStone;
    Tap("cell1/claim");
    ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 5));
    EXPECT_EQ(GetGems(), gems + 100);
    Tap("goodsPopup/yes");
    // The claimed letter has left the list, so the letter behind it moved up and the same path now
    // names letter 3.
    EXPECT_EQ(Says("cell1/title"), LocalizationText::GetText("update_notice"));
    Tap("cell1/claim");  // This letter has no reward.
    Run(0.3);
    EXPECT_FALSE(Seen("goodsPopup"));
    EXPECT_EQ(GetMails()->size(), 7u);

    Tap("claimAll");
    ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 5));
    // The first letter has gems twice and dice twice. Six other letters have dice, too.
    EXPECT_EQ(GetGems(), gems + 100 + 2 * 100);
    EXPECT_EQ(Goods->changeStone, dice + 8 * 7);
    // Gems, gold, dice and crates fill tile0 to tile3.
    EXPECT_TRUE(Seen("goodsPopup/goods/content/tile3"));
    EXPECT_FALSE(Seen("goodsPopup/goods/content/tile4"));  // Equal goods are added up.
    Tap("goodsPopup/yes");
    EXPECT_EQ(Says("window/empty"), "No new mail.");
    EXPECT_FALSE(Screens::Find("Mail")->HasBadge());
    Tap("claimAll");
    EXPECT_EQ(Toast(), "There is nothing to claim.");
    ExpectViewFits("mail_empty");

    Tap("tabClaimed");
    ASSERT_TRUE(Until([] { return Seen("cell0/claimedAt"); }, 5));
    EXPECT_FALSE(Seen("cell0/claim") || Seen("window/claimAll"));
    ExpectViewFits("mail_claimed");
}

// The number of letters and the list itself arrive separately: a save's answer raises the number,
// but the open screen keeps its rows.
TEST_F(MailTest, ANewLetterAppearsWhenTheMailboxIsNextOpened) {
    OpenScreen("Mail");
    Tap("claimAll");
    ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 5));
    Tap("goodsPopup/yes");
    EXPECT_TRUE(Seen("window/empty"));
    client.Server().EditPlayers([](Player& player) {
        player.mails.push_back({"10", "mail_from_team", "mail_sorry", {}, Clock::SteadyNow().AddDays(1)});
    });
    SaveService::StartSave();  // The answer contains the number of unclaimed letters.
    ASSERT_TRUE(Until([] { return CountMails() == 1; }, 5));
    Run(1);
    EXPECT_FALSE(Seen("cell0"));
    Screens::Find("Mail")->Close();
    OpenScreen("Mail");
    EXPECT_TRUE(Until([] { return Seen("cell0/claim"); }, 5));
    EXPECT_FALSE(Seen("window/empty"));
}

TEST_F(MailTest, AFailedRequestDoesntLookLikeAnEmptyMailbox) {
    // Just one request is refused, so the one that follows the change of tabs can bring the list.
    RefuseOnce("mail/info");
    OpenScreen("Mail");
    ASSERT_TRUE(Until([] { return Seen("messagePopup"); }, 5));
    Tap("messagePopup/yes");
    EXPECT_FALSE(Seen("window/empty"));
    Tap("tabClaimed");
    Run(0.5);
    Tap("tabNew");
    EXPECT_TRUE(Until([] { return Seen("cell0/claim"); }, 5));
}

TEST_F(MailTest, ClaimingExpiredLettersShowsAMessage) {
    OpenScreen("Mail");
    ASSERT_TRUE(Until([] { return Seen("cell0/claim"); }, 5));
    // Ends the letters in the game's own list alone. The server's letters stay valid, and the
    // message is expected without waiting for an answer.
    for (dMail& letter : *mail.unclaimed) letter.endAt = TimeUtils::Now();
    Tap("claimAll");
    EXPECT_EQ(Says("messagePopup/message"), "There is nothing to claim.");
    EXPECT_EQ(Says("window/empty"), "No new mail.");
}

TEST_F(MailTest, ExpiredAndDeletedLettersDisappearWithTheirBadge) {
    // Leaves letters 1 and 2, which last 12 days and 43 minutes, so a single row expires during
    // the test.
    client.Server().EditPlayers([](Player& player) { player.mails.resize(2); });
    OpenScreen("Mail");
    EXPECT_TRUE(Seen("cell1"));
    Run(42 * 60);
    // The second letter has at most one of its 43 minutes left, and the open screen is refreshed once a
    // minute.
    EXPECT_TRUE(Until([] { return !Seen("cell1"); }, 121));
    EXPECT_EQ(CountMails(), 1);
    const auto reopen = [this] {
        Screens::Find("Mail")->Close();
        OpenScreen("Mail");
    };
    // Over 42 minutes have passed, so this loads a fresh list before the letters are deleted. The
    // next reopening then falls within its five minutes.
    reopen();
    client.Server().EditPlayers([](Player& player) { player.mails.clear(); });
    reopen();
    Tap("cell0/claim");  // The screen still shows the old list, which it keeps for up to five minutes.
    ASSERT_TRUE(Until([] { return Seen("messagePopup"); }, 5));
    Tap("messagePopup/yes");
    // Lets those five minutes run out, so that the next reopening asks the server again.
    Run(300);
    reopen();
    EXPECT_TRUE(Until([] { return Seen("window/empty"); }, 5));
    EXPECT_FALSE(Screens::Find("Mail")->HasBadge());
}

}  // namespace
