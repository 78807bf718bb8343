// Quests, shop and facilities of the guild, by taps against the local server.

#include "data/records/answers/guild.h"
#include "server/player.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "tests/social/guild_screen_fixture.h"

using namespace DataHandler;

namespace {

class GuildActivitiesScreenTest : public GuildScreenFixture {
protected:
    void SetUp() override {
        GuildScreenFixture::SetUp();
        EnterWithGuildsUnlocked();
        leader.emplace("anna");
        JoinGuildOf(*leader);
    }
    static void WaitForAnswer() {
        ASSERT_TRUE(Until([] { return !InputCover::IsOn(); }, 10));
        Run(0.4);
    }
    static std::string Row(int facility) { return "sheet/facilities/row" + std::to_string(facility); }

    std::optional<Friend> leader;
};

TEST_F(GuildActivitiesScreenTest, DonationsBringAFacilityExperienceAndCompleteAQuest) {
    GoTo("tabFacilities");
    ExpectViewFits("guild facilities");
    const int gems = GetGems();
    // The player's first donation of a day to a facility is free and brings 10 experience, even if its answer
    // is lost and the client repeats the request. One more costs gems and brings 30.
    LoseAnswerOnce("guild/facility/upgrade");
    Tap(Row(0) + "/buyButton");
    WaitForAnswer();
    EXPECT_EQ(guild.facilities[0].exp, 10);
    EXPECT_EQ(GetGems(), gems);
    EXPECT_EQ(Says(Row(0) + "/buyButton/price/label"), "50");
    Tap(Row(0) + "/buyButton");
    WaitForAnswer();
    EXPECT_EQ(guild.facilities[0].exp, 40);
    EXPECT_EQ(GetGems(), gems - 50);
    Tap(Row(0) + "/buyButton");
    EXPECT_EQ(Toast(), "You've already donated today.");

    // Meanwhile twenty others have given the second facility 200 experience, the most that it can have until
    // the guild's level rises. It refuses the player's donation and says what it needs.
    for (int n = 0; n < 20; n++) {
        Friend donor(std::string(1, char('b' + n)));
        donor.Ask(Api::JoinGuild, {.sid = guild.joined->id});
        donor.Ask(Api::DonateToFacility, {.sid = 2});
        donor.Ask(Api::LeaveGuild, {});
    }
    Tap(Row(1) + "/buyButton");
    WaitForAnswer();
    EXPECT_EQ(guild.facilities[1].exp, 200);
    EXPECT_EQ(Toast(), "The guild must reach level 2.");
    EXPECT_TRUE(Seen(Row(1) + "/lock"));
    ExpectViewFits("guild facilities used");
    for (int facility : {2, 3}) {
        Tap(Row(facility) + "/buyButton");
        WaitForAnswer();
    }
    EXPECT_EQ(GetGems(), gems - 50);

    Tap("Guild/stage/effects/show");
    EXPECT_EQ(Screens::Find("Guild")->TopViewCode(), EffectsView);
    ExpectViewFits("guild effects", [this] {
        Do("back");
        Tap("Guild/stage/effects/show");
        Tap("pages/picker/nextButton");
    });
    Do("back");

    Tap("tabQuests");
    const int coins = Goods->guildCoin;
    LoseAnswerOnce("guild/mission");
    Tap("sheet/quests/list/content/cell0/claim");
    ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 10));
    Do("back");
    EXPECT_EQ(Goods->guildCoin, coins + 50);
    EXPECT_EQ(guild.joined->exp, 5);
}

TEST_F(GuildActivitiesScreenTest, ClaimingAllIncludesTheQuestForFinishingTheOthers) {
    GoTo("tabQuests");
    ExpectViewFits("guild quests");
    Tap("sheet/quests/claimAll");
    EXPECT_EQ(Toast(), "Nothing to claim yet.");

    Tap("tabShop");
    ExpectViewFits("guild shop");
    // The four quests ask for a chat message, a raid, a purchase and a donation. Only the last two are done
    // by taps.
    client.Server().EditPlayers([](Player& player) {
        player.play.playCurrency->guildCoin += 500;
        player.play.playRecordDaily->guildChatUse = 1;
        player.play.playRecordDaily->guildSosJoin = 1;
    });
    Goods->guildCoin += 500;
    AddRecord(eCondition::GuildChat, 1);
    AddRecord(eCondition::GuildSos, 1);
    Tap("sheet/shop/offers/content/cell0/buy");
    Tap("itemBuyPopup/yes");
    ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 10));
    Do("back");
    Tap("tabFacilities");
    Tap(Row(3) + "/buyButton");
    WaitForAnswer();

    Tap("tabQuests");
    const int coins = Goods->guildCoin, gems = GetGems();
    Tap("sheet/quests/claimAll");
    ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 10));
    Do("back");
    Run(0.4);
    // Each of the four brings 50 coins, and 5 experience for the guild. The quest for finishing them brings
    // 100 coins, 100 gems and 10 experience.
    EXPECT_EQ(Goods->guildCoin, coins + 4 * 50 + 100);
    EXPECT_EQ(GetGems(), gems + 100);
    EXPECT_TRUE(GetGuildMemberByUserCode(PlayData->userCode)->dailyQuest);
    EXPECT_EQ(leader->Ask(Api::GuildInfo).guild->exp, 4 * 5 + 10);

    ComeBack();
    OpenScreen("Guild");
    GoTo("tabQuests");
    EXPECT_TRUE(Seen("sheet/quests/total/done"));

    Tap("tabShop");
    leader->Ask(Api::BanishMember, {.userCode = PlayData->userCode});
    Tap("sheet/shop/offers/content/cell1/buy");
    Tap("itemBuyPopup/yes");
    EXPECT_TRUE(Until([] { return Seen("Guild/sheet/join"); }, 5)) << "the player was banished";
}

}  // namespace
