/*
 * Checks donations to facilities, daily quests and the shop of a guild through requests to the
 * server. Members first do a deed, such as a donation or a raid, and then claim the quest that
 * asks for it, while refusals show what was missing. The clock is virtual, so a test moves it to
 * reach the next day or the end of the raid season. Requests come from whoever signed in last, and
 * helpers such as GetGuildInfo change that player, which makes the order of calls matter.
 */
#include "data/records/answers/guild.h"
#include "data/records/answers/mail.h"
#include "data/records/answers/shop.h"
#include "data/records/currency.h"
#include "data/rules/goals.h"
#include "tests/server/guild_fixture.h"

namespace {

using enum eErrorCode;

// Ids of guild quests, named by what they ask for, ids of facilities, and kinds of donations.
constexpr int OtherQuests = 1, Donations = 2, Raids = 3, Purchases = 4, Messages = 5;
constexpr int Gun = 1, Aid = 2, Food = 3;
constexpr int Free = 0, ForGems = 1;

class GuildActivitiesServerTest : public GuildFixture {
protected:
    static int Coins(const nGuildQuestReturn& answer) { return answer.playCurrency->guildCoin; }
    // Lets made-up members donate until the facility has this experience.
    void RaiseExp(int facility, int exp) {
        // Each round takes another member, whose free donation adds 10, so a new facility needs 18
        // of them for 180. Anna must be in the guild, since her view gives the experience and the
        // guild's id, and she is the one signed in at the end. The names start from donor0 on each
        // call, and those players would already have donated and left, so call this once in a
        // test. The loop can't end if the facility is unable to reach exp.
        for (int n = 0; GetGuildInfo("anna").guildFacility.at(size_t(facility - 1)).exp < exp; n++) {
            const int guild = GetGuildInfo("anna").guild->id;
            Join("donor" + std::to_string(n), guild);
            Ask(Api::DonateToFacility, {facility, Free});
            Ask(Api::LeaveGuild, {});
        }
    }
};

// A free donation gives the facility 10 experience. One for 50 gems gives it 30.
TEST_F(GuildActivitiesServerTest, OneFreeDonationForEachFacilityAndOneForGemsADay) {
    CreateGuild("anna", "Whales");
    const int gems = AmountOf(GoodsType::Currency, Currency::Gems).ToInt();
    EXPECT_EQ(Refusal(Api::DonateToFacility, {Gun, ForGems}), GUILD_NO_FACILITY_CNT)
        << "the free one comes first";
    const nGuildFacilityReturn given = Ask(Api::DonateToFacility, {Gun, Free});
    EXPECT_EQ(std::pair(given.guildFacility->exp, given.playFacility->gunAvail), std::pair(10, 0));
    EXPECT_EQ(Refusal(Api::DonateToFacility, {Gun, Free}), GUILD_NO_FACILITY_CNT);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::Gems), gems);
    EXPECT_EQ(Ask(Api::DonateToFacility, {Gun, ForGems}).guildFacility->exp, 40);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::Gems), gems - 50);
    Ask(Api::DonateToFacility, {Aid, Free});
    EXPECT_EQ(Refusal(Api::DonateToFacility, {Aid, ForGems}), GUILD_NO_FACILITY_CNT)
        << "only one a day is for gems";
    // The first three name no facility, and the last two no kind of donation. Food has received
    // nothing yet, so the daily limits can't be the reason. INT_MIN would overflow if 1 were
    // subtracted from it before the range is checked.
    for (const nIdCnt& invalid : {nIdCnt{0, 0}, {5, 0}, {INT_MIN, 0}, {Food, 2}, {Food, -1}})
        EXPECT_EQ(Refusal(Api::DonateToFacility, invalid), INVALID_DATA);

    // The limits start anew with the day, but the experience stays: 40 + 10 = 50.
    Clock::UseVirtual(Start.AddDays(1));
    EXPECT_EQ(Ask(Api::DonateToFacility, {Gun, Free}).guildFacility->exp, 50);
}

TEST_F(GuildActivitiesServerTest, AFullFacilityTakesNothingAndAMemberWhoLeftJoinsNoGuildFor24Hours) {
    const int whales = CreateGuild("anna", "Whales"), sharks = CreateGuild("bert", "Sharks");
    // A facility reaches level 2 with 200 experience, but not in a guild of level 1.
    RaiseExp(Gun, 180);
    SignIn("anna");
    Ask(Api::DonateToFacility, {Gun, Free});
    // 180 + 10 + 30 would be 220, so the last donation is cut to fit 200.
    const cGuildFacility full = *Ask(Api::DonateToFacility, {Gun, ForGems}).guildFacility;
    EXPECT_EQ(std::pair(full.lv, full.exp), std::pair(1, 200)) << "what is too much isn't kept";
    // Carl has made no donation today, so only the full facility can be the reason for his
    // refusal. It doesn't use up his donation for gems, which still goes to Aid.
    Join("carl", whales);
    const int gems = AmountOf(GoodsType::Currency, Currency::Gems).ToInt();
    EXPECT_EQ(Refusal(Api::DonateToFacility, {Gun, Free}), GUILD_FACILITY_MAX);
    Ask(Api::DonateToFacility, {Aid, Free});
    Ask(Api::DonateToFacility, {Aid, ForGems});
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::Gems), gems - 50);
    Ask(Api::LeaveGuild, {});
    Clock::UseVirtual(Start.AddHours(15.9));  // Less than 24 hours later, on the same game day.
    // This changes nothing, because the server reads the time from the table guild_standing.
    Edit([](Player& player) { player.play.playGuild->rejoinAt = DateTime(); });
    EXPECT_EQ(Refusal(Api::DonateToFacility, {Gun, Free}), GUILD_NO_GUILDJOINED);
    EXPECT_EQ(Refusal(Api::JoinGuild, {sharks}), GUILD_JOIN_TIME);
}

TEST_F(GuildActivitiesServerTest, QuestsAskForDeedsThatTheServerHasSeen) {
    const int whales = CreateGuild("anna", "Whales");
    Join("bert", whales);
    // The server ignores what a device counts for these quests.
    Ask(Api::Save,
        {.playRecordDaily = cDailyRecord{.guildFacilityRein = 9, .guildShopUse = 9, .guildChatUse = 9}});
    for (const int quest : {OtherQuests, Donations, Raids, Purchases, Messages, 99})
        EXPECT_EQ(Refusal(Api::ClaimGuildQuests, {{quest}}), GUILD_NO_MISSION) << quest;
    EXPECT_EQ(Refusal(Api::ClaimGuildQuests, {}), GUILD_NO_MISSION);

    Ask(Api::DonateToFacility, {Gun, Free});
    EXPECT_EQ(Refusal(Api::ClaimGuildQuests, {{Donations, Raids}}), GUILD_NO_MISSION) << "all or none";
    // Read after the donation, so that the difference comes from quests alone. The claim names the
    // same quest twice but is paid once, with 50 coins and 5 experience.
    const int exp = GetGuildInfo("bert").guild->exp;
    const nGuildQuestReturn once = Ask(Api::ClaimGuildQuests, {{Donations, Donations}});
    EXPECT_EQ(std::pair(Coins(once), once.guild->exp), std::pair(50, exp + 5));
    ASSERT_EQ(once.playGuildMission.size(), 1u);
    EXPECT_EQ(once.playGuildMission[0].cond, Goals::Claimed);
    EXPECT_EQ(Refusal(Api::ClaimGuildQuests, {{Donations}}), GUILD_NO_MISSION);

    Ask(Api::BuyOffer, {.sid = 905, .buyCnt = 1});  // An offer in the guild's shop.
    Ask(Api::ReportRaid, {.step = 1, .totalDmg = 5});
    Edit([](Player& player) { player.play.playRecordDaily->guildChatUse = 1; });
    const std::string code = SignInForCode("bert");
    EXPECT_FALSE(FindMember(GetGuildInfo("anna").guildMembers, code)->dailyQuest);
    // GetGuildInfo has signed in anna, but the claim must come from bert.
    SignIn("bert");
    const nGuildQuestReturn all = Ask(Api::ClaimGuildQuests, {{Raids, Purchases, Messages, OtherQuests}});
    // exp dates from before the first claim, so the four fives include the quest for donations.
    EXPECT_EQ(all.guild->exp, exp + 4 * 5 + 10) << "the quest for doing the others gives 10";
    EXPECT_TRUE(FindMember(GetGuildInfo("anna").guildMembers, code)->dailyQuest);

    Clock::UseVirtual(Start.AddDays(1));
    SignIn("bert");
    EXPECT_EQ(Refusal(Api::ClaimGuildQuests, {{Donations}}), GUILD_NO_MISSION);
    Ask(Api::DonateToFacility, {Gun, Free});
    Ask(Api::ClaimGuildQuests, {{Donations}});

    Clock::UseVirtual(DateTime(2026, 3, 15, 14));  // The season ends an hour later.
    // Bert's raid was on an earlier day, so it doesn't count for this one.
    EXPECT_EQ(Refusal(Api::ClaimGuildQuests, {{Raids}}), GUILD_NO_MISSION);
    Clock::UseVirtual(DateTime(2026, 3, 15, 15, 10));
    EXPECT_EQ(Refusal(Api::ClaimGuildQuests, {{Raids}}), NONE)
        << "the quest asks for no raid while nobody can raid";
}

TEST_F(GuildActivitiesServerTest, TheRewardOfTheRaidQuestIsMailedOnlyToMembersWhoRaided) {
    const int whales = CreateGuild("anna", "Whales");
    Join("bert", whales);
    // After the season ends on Sunday, members can also claim this quest without a raid. But its unclaimed
    // reward is mailed only to those who raided.
    const DateTime sunday(2026, 3, 15, 9), monday(2026, 3, 16, 9);
    Clock::UseVirtual(sunday);
    SignIn("anna");
    Ask(Api::ReportRaid, {.step = 1, .totalDmg = 5});
    // Bert signs in on Sunday as well, so the missing raid is what sets him apart from anna on
    // Monday.
    GetGuildInfo("bert");
    Clock::UseVirtual(monday);
    const auto countGuildMails = [this](const char* player) {
        SignIn(player);
        return std::ranges::count(Ask(Api::Mails).playMail.value(), "mail_from_guild", &dMail::header);
    };
    EXPECT_EQ(countGuildMails("anna"), 1);
    EXPECT_EQ(countGuildMails("bert"), 0);
}

TEST_F(GuildActivitiesServerTest, OnlyMembersBuyInTheGuildsShop) {
    SignIn("carl");
    // Carl has the coins before he has a guild, so the refusal can't be for the price. Later, 500
    // - 2 * 100 = 300 are left, and the third purchase fails at the weekly limit.
    Give(GoodsType::Currency, Currency::GuildCoin, 500);
    // This offer costs 100 coins and can be bought twice a week.
    EXPECT_EQ(Refusal(Api::BuyOffer, {.sid = 901, .buyCnt = 1}), GUILD_NO_GUILDJOINED);
    CreateGuild("carl", "Crabs");
    EXPECT_EQ(Ask(Api::BuyOffer, {.sid = 901, .buyCnt = 2}).playCurrency->guildCoin, 300);
    EXPECT_EQ(Stored().play.playRecordDaily->guildShopUse, 1) << "a purchase counts once, however large";
    EXPECT_EQ(Refusal(Api::BuyOffer, {.sid = 901, .buyCnt = 1}), UNABLE_PURCHASE);
}

}  // namespace
