/*
 * Follows a player who looks for a guild, asks to join, founds one or disbands one, while friends
 * change the same guilds on the server. Much of it is about the client knowing less than the
 * server: a guild fills up, a request is accepted or an answer gets lost, and the screen must
 * still end in the right view with a single message. Search works on the open join page, and the
 * tests move the clock where the client would otherwise wait minutes before it asks again.
 */
#include "core/localization_text.h"
#include "data/records/answers/guild.h"
#include "store/families/goods.h"
#include "tests/social/guild_screen_fixture.h"

using DataHandler::guild;
using LocalizationText::GetText;

namespace {

class GuildJoinTest : public GuildScreenFixture {
protected:
    void SetUp() override {
        GuildScreenFixture::SetUp();
        EnterWithGuildsUnlocked();
    }
    void Search(const std::string& name) {
        Do("type Guild/sheet/join/left/search " + name);
        Tap("searchButton");
        // Gives the server's answer time to arrive, as the method itself checks nothing.
        Run(0.5);
    }
};

TEST_F(GuildJoinTest, APlayerChoosesAmongGuildsAndAsksToJoin) {
    Friend anna("anna"), ben("ben");
    // This guild asks for approval, while Ben's below lets players in at once. The first serves
    // for requests, the second for changing member counts.
    CreateGuild(anna, "WWWWWWWW", eJoinType::Approval);
    const int badgers = CreateGuild(ben, "Badgers");
    OpenScreen("Guild");
    EXPECT_EQ(Screens::Find("Guild")->TopViewCode(), JoinView);
    ASSERT_TRUE(Until([] { return !Says("facility0/label").empty(); }, 5));  // The first guild is selected.
    Search("badgers");
    // The capital letter doesn't matter to the search, and the guild that it finds is selected
    // without a tap.
    EXPECT_EQ(Says("detail/about/nameText"), "Badgers");
    EXPECT_FALSE(Seen("left/guilds/content/cell1"));
    Tap("Guild/stage/listing/order");  // Lists the guilds by rank.
    ASSERT_TRUE(Until([] { return Seen("left/guilds/content/cell1"); }, 5));

    Search("wwwwwwww");
    ASSERT_TRUE(Until([] { return !Says("facility0/label").empty(); }, 5));
    ExpectViewFits("guild join");
    Clock::Advance(12 * 60);  // Twelve minutes later, "Less than 1h ago" is beside Anna's long name.
    Tap("detail/buttons/members");
    ASSERT_TRUE(Until([&] { return Says("detail/about/members/content/cell0/nameText") == anna.name; }, 5));
    ExpectViewFits("guild join members");
    Do("back");
    EXPECT_TRUE(Seen("facility0"));

    // The refresh button loads the members anew, too.
    Friend cleo("cleo");
    Tap("Guild/stage/listing/order");  // Shows the suggested guilds again.
    Run(0.5);
    // Refreshes before it opens the members, so a list kept from an earlier call would be noticed.
    // A second row, cell1, stands for a second member.
    const auto hasTwoMembers = [this] {
        Tap("Guild/stage/listing/refresh");
        Run(0.5);
        EXPECT_EQ(Says("detail/about/nameText"), "Badgers");
        Tap("detail/buttons/members");
        Run(0.5);
        return Seen("detail/about/members/content/cell1");
    };
    cleo.Ask(Api::JoinGuild, {.sid = badgers});
    ben.Ask(Api::AttendGuild, {});  // The guild whose members were online last is the first one.
    EXPECT_TRUE(hasTwoMembers());

    // Returning to the list of guilds updates the member count of the selected one.
    Friend dora("dora");
    dora.Ask(Api::JoinGuild, {.sid = badgers});
    Tap("tabFound");  // The page where a player founds a guild.
    Tap("tabJoin");
    // Ben, Cleo and Dora are the three, out of eleven places.
    EXPECT_TRUE(Until([] { return Says("left/guilds/content/cell0/state") == "3 / 11"; }, 5));
    dora.Ask(Api::LeaveGuild, {});
    cleo.Ask(Api::LeaveGuild, {});
    // Only Ben is left, so the second row must have disappeared.
    EXPECT_FALSE(hasTwoMembers());
    Search("wwwwwwww");

    Tap("detail/buttons/ask");
    Tap("questionPopup/yes");
    ASSERT_TRUE(Until([] { return Seen("detail/buttons/withdraw"); }, 5));
    EXPECT_NE(Says("detail/request").find("WWWWWWWW"), std::string::npos);
    EXPECT_FALSE(Seen("detail/buttons/ask"));
    ExpectViewFits("guild join waiting");
    Tap("tabFound");
    Tap("form/texts/buttons/found");
    // A waiting request blocks founding, and the toast says to withdraw it first.
    EXPECT_EQ(Toast(), GetText("guild_join_cancel"));
    Tap("tabJoin");
    Tap("detail/buttons/withdraw");
    ASSERT_TRUE(Until([] { return Seen("detail/buttons/ask"); }, 5));

    // A request that is withdrawn too late has made the player a member.
    Search("wwwwwwww");
    Tap("detail/buttons/ask");
    Tap("questionPopup/yes");
    ASSERT_TRUE(Until([] { return Seen("detail/buttons/withdraw"); }, 5));
    constexpr int accept = 1;
    // Anna accepts behind the client's back, so its withdraw button is still there for the next
    // tap.
    anna.Ask(Api::AnswerJoinRequests, {accept, {anna.Ask(Api::JoinRequests, {}).joinList.at(0).id}});
    Tap("detail/buttons/withdraw");
    ASSERT_TRUE(Until([] { return Screens::Find("Guild")->TopViewCode() == SquareView; }, 5));
    EXPECT_EQ(Says("messagePopup/message"), GetText("guild_joined"));
    EXPECT_FALSE(Seen("toastTop")) << "the popup has already said that the player joined";
}

TEST_F(GuildJoinTest, APlayerWhoComesTooLateReadsThatTheGuildIsFullOrGone) {
    Friend anna("anna"), ben("ben");
    const int whales = CreateGuild(anna, "Whales");
    CreateGuild(ben, "Badgers");
    // Runs the friends' action while the question is open. The client has offered the guild as it
    // was, and the server judges it as it is now.
    const auto join = [&](const std::string& name, const auto& meanwhile) {
        Tap("Guild/stage/listing/refresh");  // Also clears the search field.
        Search(name);
        Tap("detail/buttons/ask");
        meanwhile();
        Tap("questionPopup/yes");
        // The input cover goes away when the answer has arrived, so the toast can be read after
        // this.
        ASSERT_TRUE(Until([] { return !InputCover::IsOn(); }, 5));
        Run(0.1);
    };
    OpenScreen("Guild");
    // The accounts from "d" to "m" are ten, which fills the eleven places together with Anna.
    join("whales", [&] {
        // Anna's guild has room for ten more members.
        for (char account = 'd'; account <= 'm'; ++account)
            Friend(std::string(1, account)).Ask(Api::JoinGuild, {.sid = whales});
    });
    EXPECT_EQ(Toast(), GetText("guild_full_join"));
    join("badgers", [&] { ben.Ask(Api::DisbandGuild, {}); });
    EXPECT_EQ(Toast(), GetText("guild_noguild"));
}

TEST_F(GuildJoinTest, TheOutcomeOfARequestIsToldOnceWhenTheGuildOpensTenMinutesLater) {
    Friend anna("anna");
    const int id = CreateGuild(anna, "Whales", eJoinType::Approval);
    // Leaves the guild screen closed with a request waiting, so that the decision falls while the
    // player isn't looking.
    const auto ask = [&] {
        OpenScreen("Guild");
        Search("whales");
        Tap("detail/buttons/ask");
        Tap("questionPopup/yes");
        const auto hasRequest = [] { return guild.membership->HasJoinRequest(); };
        ASSERT_TRUE(Until(hasRequest, 5));
        Screens::ForceClose("Guild");
        Run(0.5);
    };
    const auto decide = [&](int status) {
        const auto requests = anna.Ask(Api::JoinRequests, {}).joinList;
        // There must be exactly one request, which also shows that the declined one is no longer
        // listed in the second round.
        ASSERT_EQ(requests.size(), 1u);
        anna.Ask(Api::AnswerJoinRequests, {status, {requests[0].id}});
    };
    constexpr int accept = 1, decline = 2;

    ask();
    decide(decline);
    OpenScreen("Guild");
    // Right after the decision the client doesn't know of it yet. Ten minutes later, opening the
    // guild brings the news.
    EXPECT_FALSE(Seen("messagePopup"));
    Clock::Advance(600);
    ReopenGuild();
    EXPECT_EQ(Says("messagePopup/message"), GetText("guild_refused_me"));
    Tap("messagePopup/yes");
    // The second opening must stay silent, since the refusal has been told.
    ReopenGuild();
    EXPECT_FALSE(Seen("messagePopup"));
    Screens::ForceClose("Guild");
    Run(0.5);

    ask();
    decide(accept);
    Clock::Advance(600);
    OpenScreen("Guild");
    EXPECT_EQ(Says("messagePopup/message"), GetText("guild_joined"));
    Tap("messagePopup/yes");
    EXPECT_FALSE(Seen("messagePopup"));  // Joining isn't reported as a change of role.
    EXPECT_EQ(Screens::Find("Guild")->TopViewCode(), SquareView);
    EXPECT_EQ(guild.joined->id, id);
}

TEST_F(GuildJoinTest, FoundingAGuildCostsGemsOnceAndOpensItsSquare) {
    OpenScreen("Guild");
    Search("whales");
    EXPECT_EQ(Toast(), GetText("guild_search_empty"));
    Tap("tabFound");
    // Both numbers are noted before founding, so that the price can be compared with what is
    // really taken.
    const int gems = DataHandler::GetGems(), price = guild.rules->price;
    Tap("form/texts/buttons/found");
    EXPECT_EQ(Toast(), GetText("guild_name_desc"));
    Do("type form/texts/name WWWWWWWW");
    Do("type form/texts/notice " + std::string(40, 'W'));
    Do("keyboard 300");
    ExpectViewFits("guild found typing");
    Do("keyboard 0");
    Do("key return");
    ExpectViewFits("guild found");
    Tap("form/emblem/kinds/tabBackground");
    ExpectViewFits("guild found backgrounds");
    // The guild is founded, but the client doesn't hear of it and asks again. The repeated request
    // must neither fail nor cost the price twice.
    LoseAnswerOnce("guild/create");
    Tap("form/texts/buttons/found");
    Tap("questionPopup/yes");
    ASSERT_TRUE(Until([] { return Screens::Find("Guild")->TopViewCode() == SquareView; }, 20));
    EXPECT_EQ(DataHandler::GetGems(), gems - price);
    EXPECT_EQ(guild.joined->name, "WWWWWWWW");
    EXPECT_EQ(guild.membership->auth, eAuthentication::Owner);
    // After a restart the gems must be the same, so the price was taken once and not just shown
    // that way.
    ComeBack();
    EXPECT_EQ(DataHandler::GetGems(), gems - price);
    OpenScreen("Guild");
    EXPECT_EQ(Screens::Find("Guild")->TopViewCode(), SquareView);
}

// The player has seen the guild in the list before he became its leader and last member.
TEST_F(GuildJoinTest, WhoDisbandsAGuildFindsOtherGuildsAndAnEmptyForm) {
    Friend anna("anna");
    const int id = CreateGuild(anna, "Whales", eJoinType::Approval);
    OpenScreen("Guild");
    Tap("tabFound");
    // This name is left in the form on purpose. The end of the test checks that it is gone.
    Do("type form/texts/name Badgers");
    Do("key return");
    Tap("tabJoin");
    ASSERT_EQ(Says("left/guilds/content/cell0/nameText"), "Whales");
    Tap("detail/buttons/ask");
    Tap("questionPopup/yes");
    ASSERT_TRUE(Until([] { return Seen("detail/buttons/withdraw"); }, 5));
    Screens::ForceClose("Guild");
    constexpr int accept = 1;
    anna.Ask(Api::AnswerJoinRequests, {accept, {anna.Ask(Api::JoinRequests, {}).joinList.at(0).id}});
    // Ownership is handed over before Anna leaves, so the player remains as the leader and sole
    // member.
    anna.Ask(Api::DelegateGuild, {DataHandler::PlayData->userCode, eAuthentication::Owner});
    anna.Ask(Api::LeaveGuild, {});
    Clock::Advance(600);
    OpenScreen("Guild");
    for (int message = 0; message < 2; ++message) {  // He is a member now, and the leader.
        Do("back");
        Run(0.3);
    }
    ASSERT_EQ(guild.joined->id, id);
    GoTo("tabMembers");
    // As nobody else is left, leaving means disbanding the guild.
    Tap("sheet/lobby/member/leave");
    Tap("questionPopup/yes");
    ASSERT_TRUE(Until([] { return Screens::Find("Guild")->TopViewCode() == JoinView; }, 5));
    Run(0.5);
    EXPECT_EQ(Toast(), GetText("guild_leaved"));
    // The list had shown this guild before, so an old copy of it would be noticed here.
    EXPECT_NE(Says("left/guilds/content/cell0/nameText"), "Whales");
    Tap("tabFound");
    EXPECT_EQ(Says("form/texts/name/label"), "");
}

}  // namespace
