/*
 * Plays the guild's square, lobby, member list, management form and join requests by taps, and
 * compares the screen with the client's state and with the local server. The fixture founds a
 * guild through the real form, while the other members act by direct server calls that the
 * player's screen doesn't hear of. Many tests therefore first make the loaded state expire and
 * open the guild again, then pick a row and confirm a button on that member's sheet. Others keep
 * the old state on purpose, to see how the screen reacts when the server already knows better.
 * Refused or lost answers are arranged just before the tap that they should hit.
 */
#include "core/localization_text.h"
#include "data/records/answers/guild.h"
#include "engine/base/text.h"
#include "server/player.h"
#include "store/families/goods.h"
#include "tests/social/guild_screen_fixture.h"
#include "ui/popups/toast.h"

using DataHandler::guild;
using LocalizationText::GetText;

namespace {

// The player leads a guild that anna, ben and cleo have joined. The guild's name and all messages consist
// of the widest letter, to check that they fit.
class GuildLobbyTest : public GuildScreenFixture {
protected:
    // The order matters: the friends join by the id of the guild that the taps have founded. Their
    // calls go to the server alone, so the player's member list doesn't have them until the state
    // is loaded again.
    void SetUp() override {
        GuildScreenFixture::SetUp();
        EnterWithGuildsUnlocked();
        OpenScreen("Guild");
        Tap("tabFound");
        Do("type form/texts/name WWWWWWWW");
        Do("type form/texts/notice " + std::string(40, 'W'));
        Do("key return");
        // With free joining, the friends become members by their request alone. The test of the
        // requests switches to approval first.
        Tap("form/texts/joining/tabFree");
        Tap("form/texts/buttons/found");
        Tap("questionPopup/yes");
        // If the founding fails, this leaves SetUp before the loop reads guild.joined, and the
        // test's body doesn't run.
        ASSERT_TRUE(
            Until([] { return guild.joined && Screens::Find("Guild")->TopViewCode() == SquareView; }, 10));
        for (const char* account : {"anna", "ben", "cleo"}) {
            friends.emplace_back(account);
            friends.back().Ask(Api::JoinGuild, {.sid = guild.joined->id});
            friends.back().Ask(Api::SetGuildMessage, {std::string(30, 'W')});
        }
    }
    // Opens the guild's lobby again once the guild's state is so old that it is loaded anew.
    void ReopenWithNewState() {
        // The time has to pass while the screen is closed, because opening it is what checks the
        // age. 601 seconds is just over the ten minutes for which a loaded state is kept.
        Screens::ForceClose("Guild");
        Run(601);
        OpenScreen("Guild");
        // The guild may open on the square or directly in the lobby. Only the square needs the
        // extra tap on the hall, and after it both ways end in the lobby.
        if (Seen("Guild/stage/square")) Tap("Guild/stage/square/world/houses/hall");
        Run(0.3);
    }
    // Finds the row by its text, so it needs an open member list that already contains the friend.
    // A missing name is reported without ending the test, and the previous selection then stays.
    void SelectMember(const Friend& who) {
        // Five rows are enough for the largest guild here: the player, the three friends and dora.
        // A test with more members has to raise this bound.
        for (int n = 0; n < 5; ++n)
            if (Says("left/members/content/cell" + std::to_string(n) + "/nameText") == who.name)
                return Tap("left/members/content/cell" + std::to_string(n));
        ADD_FAILURE() << who.name << " has no row";
    }
    // Presses a button on the sheet of the member selected before, agrees to the question, and
    // waits until the input cover is gone, which means that the answer has been handled. It can't
    // be used for buttons that answer with a toast at once, as no question opens then. The
    // assertion leaves this helper but not the calling test.
    void Confirm(const std::string& button) {
        Tap("sheet/lobby/member/" + button);
        Tap("questionPopup/yes");
        ASSERT_TRUE(Until([] { return !InputCover::IsOn(); }, 5));
        Run(0.1);
    }

    // In the order of joining, which is also the order of the rows. The player has row 0, so
    // friends[0] is in cell1 and friends[2] in cell3.
    std::vector<Friend> friends;
};

// Checks in three times: with an answer that lacks the goods, with an answer that gets lost, and
// once more after the reward. The gems and coins are compared with the amounts from before the
// first tap, so a reward that was paid twice would show.
TEST_F(GuildLobbyTest, CheckingInPaysOnceADayAndTheBackKeyReturnsToTheSquare) {
    GameScreen& screen = *Screens::Find("Guild");
    Run(1);
    Tap("Guild/stage/square/world/houses/hall");
    EXPECT_TRUE(Heard("BtnPress"));
    EXPECT_EQ(screen.TopViewCode(), LobbyView);
    ExpectViewFits("guild lobby");
    const int gems = DataHandler::GetGems(), coins = DataHandler::Goods->guildCoin;
    // The answer is well formed but has no goods in it. The fault is used up by one request, so
    // the next tap reaches the real handler.
    SetFault({.path = "guild/attend", .body = R"({"playGuild":{},"guild":{}})", .times = 1});
    Tap("mine/checkIn");
    Run(1);
    EXPECT_FALSE(Seen("goodsPopup")) << "the answer hasn't brought the player's goods";
    LoseAnswerOnce("guild/attend");
    Tap("mine/checkIn");
    // The wait is long because the client has to notice the lost answer and ask again before the
    // popup can open.
    ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 20));
    Tap("goodsPopup/yes");
    EXPECT_EQ(DataHandler::GetGems(), gems + guild.rules->rewardCount1);
    EXPECT_EQ(DataHandler::Goods->guildCoin, coins + guild.rules->rewardCount2);
    // Compared with the bare reward and not with a sum, since the guild was founded in SetUp and
    // has no earlier experience.
    EXPECT_EQ(guild.joined->exp, guild.rules->rewardExp);
    Do("tap mine/checkIn");
    Run(1);
    EXPECT_FALSE(Seen("goodsPopup"));
    EXPECT_EQ(Toast(), GetText("attend_tomorrow"));
    EXPECT_EQ(DataHandler::GetGems(), gems + guild.rules->rewardCount1);

    Tap("Guild/stage/level");
    EXPECT_EQ(screen.TopViewCode(), LevelsView);
    ExpectViewFits("guild levels");
    // Each step back closes one view: the levels give way to the lobby, the lobby to the square,
    // and after the third step the view code is 0.
    for (const int view : {LobbyView, SquareView, 0}) {
        Do("back");
        Run(0.3);
        EXPECT_EQ(screen.TopViewCode(), view);
    }
}

TEST_F(GuildLobbyTest, AnUnchangedMessageIsNotSentAndTheGuildChangesOnlyAfterTheServerHasSavedIt) {
    Tap("Guild/stage/square/world/houses/hall");
    Do("type mine/message " + std::string(30, 'W'));
    Do("keyboard 300");
    ExpectViewFits("guild lobby typing");
    Do("keyboard 0");
    Do("key return");
    ASSERT_TRUE(Until([] { return guild.membership->msg == std::string(30, 'W'); }, 5));
    // The refusal is a trap. If the unchanged message were sent after all, the server would refuse
    // it and a message popup would open, which the check below would see.
    RefuseOnce("guild/msg", eErrorCode::INVALID_DATA);
    Tap("mine/message");
    Do("key return");  // Nothing has changed, so nothing is sent.
    Run(0.5);
    EXPECT_FALSE(Seen("messagePopup"));

    Tap("Guild/stage/managing/manage");
    Run(0.3);
    EXPECT_EQ(Screens::Find("Guild")->TopViewCode(), ManageView);
    EXPECT_FALSE(Seen("Guild/stage/managing/manage")) << "the button would reset the form";
    ExpectViewFits("guild manage");
    Do("tap sheet/manage/form/texts/notice");
    Do("keyboard 300");
    ExpectViewFits("guild manage typing");
    Do("keyboard 0");
    Do("key return");
    // Must be set before the button is tapped. The first change fails and the icon has to stay as
    // it was, which shows that the client doesn't change its own guild in advance.
    RefuseOnce("guild/edit", eErrorCode::INVALID_DATA);
    Tap("sheet/manage/form/emblem/parts/content/cell4");  // Chooses symbol 5.
    Tap("sheet/manage/form/texts/buttons/change");
    ASSERT_TRUE(Until([] { return Seen("messagePopup"); }, 5));
    Tap("messagePopup/yes");
    EXPECT_NE(guild.joined->icon, 5);
    Tap("sheet/manage/form/texts/buttons/change");  // The refused change can be sent again.
    ASSERT_TRUE(Until([] { return guild.joined->icon == 5; }, 5));
    // A friend asks the server, so this proves that the icon was saved and not merely changed on
    // the player's side.
    EXPECT_EQ(friends[0].Ask(Api::GuildInfo).guild->icon, 5);
    EXPECT_EQ(Screens::Find("Guild")->TopViewCode(), LobbyView);
}

// A change of the guild sends all of its fields, so a form that began with an old state would
// overwrite the notice with the old one. Opening the form therefore has to load the guild first.
TEST_F(GuildLobbyTest, WhoChangesTheEmblemKeepsTheNoticeThatAnOfficerHasJustWritten) {
    ReopenWithNewState();
    Tap("tabMembers");
    SelectMember(friends[0]);
    Confirm("appoint");
    // A copy, so the player's own state keeps the old notice. The copy also keeps the old icon.
    cGuild changed = *guild.joined;
    changed.notice = "Raid at eight!";
    friends[0].Ask(Api::EditGuild, changed);
    Tap("Guild/stage/managing/manage");
    Tap("sheet/manage/form/emblem/parts/content/cell4");  // Chooses symbol 5.
    Tap("sheet/manage/form/texts/buttons/change");
    ASSERT_TRUE(Until([] { return guild.joined->icon == 5; }, 5));
    EXPECT_EQ(friends[0].Ask(Api::GuildInfo).guild->notice, changed.notice);

    // Sends the same copy again, which puts the old icon back on the server. The player's state is
    // outdated once more when the form is to open, and this time the loading is refused.
    friends[0].Ask(Api::EditGuild, changed);
    RefuseOnce("guild", eErrorCode::INVALID_DATA);
    Tap("Guild/stage/managing/manage");
    Tap("messagePopup/yes");
    EXPECT_FALSE(Seen("sheet/manage")) << "the form would begin with an old state";
}

// The steps build on each other. The guild has four members at first: banishing ben leaves three,
// and cleo's leaving makes it two. Anna is then the only one left to whom the guild can be handed
// over.
TEST_F(GuildLobbyTest, TheLeaderAppointsAndBanishesMembersAndHandsOverTheGuild) {
    ReopenWithNewState();
    Tap("tabMembers");
    EXPECT_EQ(Says("left/members/content/cell1/state"), "");
    // Cell1 and members.at(1) are both anna, as the player comes first. A default DateTime stands
    // for a missing time.
    guild.members.at(1).lastConnectAt = DateTime();
    SelectMember(friends[0]);
    EXPECT_EQ(Says("left/members/content/cell1/state"), "Online") << "a member without a time is online";
    Run(0.2);
    ExpectViewFits("guild members");
    Confirm("appoint");
    EXPECT_EQ(Says("left/members/content/cell1/nameText"), friends[0].name);
    EXPECT_EQ(friends[0].Ask(Api::GuildInfo).curAuth, eAuthentication::Manager);

    SelectMember(friends[1]);
    Confirm("banish");
    EXPECT_EQ(guild.joined->memberCnt, 3);
    EXPECT_EQ(friends[1].Ask(Api::GuildInfo).curJoin, eJoin::Banished);

    // Cleo leaves by a direct call, so her row is still there to be selected. The refused
    // appointment is what tells the client, and the count falls from 3 to 2.
    friends[2].Ask(Api::LeaveGuild, {});
    SelectMember(friends[2]);
    Confirm("appoint");  // He has left meanwhile.
    EXPECT_EQ(Toast(), GetText("guild_nouser"));
    EXPECT_EQ(guild.joined->memberCnt, 2);

    // The player's own row brings up the button for leaving. As leader he gets a toast instead of
    // a question while others are still in the guild.
    Tap("left/members/content/cell0");
    Run(0.2);
    ExpectViewFits("guild members own");
    Tap("sheet/lobby/member/leave");
    EXPECT_EQ(Toast(), GetText("guild_leave_owner"));
    SelectMember(friends[0]);
    Confirm("handOver");
    EXPECT_EQ(guild.membership->auth, eAuthentication::Normal);
    EXPECT_FALSE(Seen("tabRequests") || Seen("Guild/stage/managing/manage"));
    EXPECT_EQ(Says("left/members/content/cell1/note"), GetText("guild_owner"));

    Tap("left/members/content/cell0");
    Confirm("leave");
    ASSERT_TRUE(Until([] { return Screens::Find("Guild")->TopViewCode() == JoinView; }, 5));
    EXPECT_EQ(DataHandler::guild.facilities[0].lv, 0) << "the facilities no longer help the player";
    EXPECT_EQ(friends[0].Ask(Api::GuildInfo).curAuth, eAuthentication::Owner);
}

TEST_F(GuildLobbyTest, OnlyOfficersCanBecomeLeaderOnceThereAreThree) {
    friends.emplace_back("dora").Ask(Api::JoinGuild, {.sid = guild.joined->id});
    ReopenWithNewState();
    Tap("tabMembers");
    // Appoints in another order than that of the rows, so a list sorted by the time of appointment
    // would be noticed below.
    for (const int officer : {2, 0, 1}) {
        SelectMember(friends[size_t(officer)]);
        Confirm("appoint");
    }
    for (int row = 1; const Friend& member : friends)
        EXPECT_EQ(Says("left/members/content/cell" + std::to_string(row++) + "/nameText"), member.name)
            << "the members stay in the server's order";
    SelectMember(friends[3]);
    for (const char* button : {"appoint", "handOver"}) {
        // Both buttons give the same text. Without closing the toasts, the one from the first
        // button would also satisfy the check for the second.
        Toast::CloseAll();
        Tap("sheet/lobby/member/" + std::string(button));
        EXPECT_EQ(Toast(), GetText("guild_full_nominate")) << button;
        EXPECT_FALSE(Seen("questionPopup"));
    }
    SelectMember(friends[2]);
    Confirm("handOver");
    EXPECT_EQ(friends[2].Ask(Api::GuildInfo).curAuth, eAuthentication::Owner);
}

TEST_F(GuildLobbyTest, ALeaderCannotDisbandAGuildThatSomebodyHasJustJoined) {
    for (Friend& member : friends) member.Ask(Api::LeaveGuild, {});
    ReopenWithNewState();
    Tap("tabMembers");
    // No row has to be selected first, as the player is the only member left and his own sheet is
    // already showing.
    Tap("sheet/lobby/member/leave");
    EXPECT_EQ(Says("questionPopup/message"),
              Text::Format(GetText("guild_break_confirm"), guild.rules->price));
    ExpectViewFits("guild break question", [this] {
        Do("back");
        Tap("sheet/lobby/member/leave");
    });
    // Dora joins while the question is open, so the client still takes the player for the last
    // member. The server has to refuse, and the list then shows her in cell1.
    Friend("dora").Ask(Api::JoinGuild, {.sid = guild.joined->id});
    Tap("questionPopup/yes");
    ASSERT_TRUE(Until([] { return Seen("left/members/content/cell1"); }, 5));
    EXPECT_EQ(Toast(), GetText("guild_leave_owner"));
}

TEST_F(GuildLobbyTest, ThePlayersOwnRowShowsHisCurrentNameAndOutfit) {
    ReopenWithNewState();
    Screens::ForceClose("Guild");
    // Only the player's own data change here, and the guild's state is too young to be loaded
    // again. The name and outfit in the row must therefore come from these data and not from the
    // member record.
    DataHandler::PlayData->playerName = "Nemo";
    DataHandler::PlayCostume->outfitId = 3;
    ReopenGuild();
    if (Seen("Guild/stage/square")) Tap("Guild/stage/square/world/houses/hall");
    Tap("tabMembers");
    EXPECT_EQ(Says("left/members/content/cell0/nameText"), "Nemo");
    EXPECT_EQ(DataHandler::GetGuildMemberByUserCode(DataHandler::PlayData->userCode)->costumeView, 3);
}

// The new leader changes the player's role while the player's screen still shows the old one.
TEST_F(GuildLobbyTest, APlayerIsToldThatHisRoleHasChangedOrThatHeWasBanished) {
    ReopenWithNewState();
    Tap("tabMembers");
    SelectMember(friends[0]);
    // Works although anna isn't an officer, because the guild has none yet. The limit begins with
    // three officers.
    Confirm("handOver");
    friends[0].Ask(Api::DelegateGuild, {DataHandler::PlayData->userCode, eAuthentication::Manager});
    ReopenGuild();  // The state is loaded anew only after ten minutes.
    EXPECT_FALSE(Seen("Guild/stage/managing/manage"));
    // Refuses the request by which the guild's state is loaded, which is due once the 601 seconds
    // have passed.
    RefuseOnce("guild", eErrorCode::INVALID_DATA);
    Run(601);
    ReopenGuild();
    Tap("messagePopup/yes");
    // The lobby shows the old state. The next opening asks the server again.
    EXPECT_TRUE(Seen("sheet/lobby"));
    Screens::ForceClose("Guild");
    Run(0.5);
    OpenScreen("Guild");
    EXPECT_EQ(Says("messagePopup/message"), GetText("guild_nominated_me"));
    Tap("messagePopup/yes");
    ASSERT_TRUE(Seen("Guild/stage/managing/manage"));

    Tap("Guild/stage/managing/manage");
    Run(0.3);
    // The role is taken away while the form is open. The server refuses the change, and the client
    // must then close the form and remove the button along with it.
    friends[0].Ask(Api::DelegateGuild, {DataHandler::PlayData->userCode, eAuthentication::Normal});
    Tap("sheet/manage/form/emblem/parts/content/cell6");
    Tap("sheet/manage/form/texts/buttons/change");
    ASSERT_TRUE(Until([] { return !Seen("Guild/stage/managing/manage") && !Seen("sheet/manage"); }, 5));
    Tap("messagePopup/yes");

    // Checking in is the next request after the banishment, so its answer is the first chance to
    // learn of it.
    friends[0].Ask(Api::BanishMember, {DataHandler::PlayData->userCode, eAuthentication::None});
    Tap("mine/checkIn");
    ASSERT_TRUE(Until([] { return Screens::Find("Guild")->TopViewCode() == JoinView; }, 5));
    EXPECT_EQ(Says("messagePopup/message"), GetText("guild_banished_me"));
    EXPECT_EQ(DataHandler::guild.facilities[0].lv, 0) << "the facilities no longer help the player";
}

TEST_F(GuildLobbyTest, TheLeaderDecidesRequestsThatStillWait) {
    Tap("Guild/stage/square/world/houses/hall");
    Tap("Guild/stage/managing/manage");
    Tap("sheet/manage/form/texts/joining/tabApproval");
    // The new way of joining must be saved before the applicants ask, or they would become members
    // at once.
    Tap("sheet/manage/form/texts/buttons/change");
    ASSERT_TRUE(Until([] { return guild.joined->joinType == eJoinType::Approval; }, 5));
    std::vector<Friend> applicants;
    for (const char* account : {"dora", "emil", "finn", "gina"})
        applicants.emplace_back(account).Ask(Api::JoinGuild, {.sid = guild.joined->id});
    Tap("tabRequests");
    ASSERT_TRUE(Until([] { return Seen("left/requests/content/cell3"); }, 5));
    ExpectViewFits("guild requests");
    EXPECT_TRUE(Seen("tabRequests/badge"));
    Do("back");
    RefuseOnce("guild/joinlist", eErrorCode::INVALID_DATA);
    Tap("Guild/stage/square/world/houses/hall");
    Tap("tabRequests");
    Tap("messagePopup/yes");
    EXPECT_FALSE(Seen("left/requests/content/cell0")) << "the old requests may have been withdrawn";
    // Leaving the tab and returning asks for the list again, and the refusal has been used up by
    // then.
    Tap("tabAbout");
    Tap("tabRequests");
    ASSERT_TRUE(Until([] { return Seen("left/requests/content/cell3"); }, 5));
    // Accepts dora, the first in the list, without a tap on a row. That leaves emil, finn and gina
    // in cells 0 to 2.
    Tap("applicant/person/buttons/accept");
    ASSERT_TRUE(Until([] { return Toast() == GetText("guild_accepted"); }, 5));
    EXPECT_EQ(applicants[0].Ask(Api::GuildInfo).curJoin, eJoin::Joined);
    // Emil withdraws without the screen noticing. Declining him therefore brings a toast that the
    // request is gone, and his row disappears as well: cell2 is empty and finn and gina remain.
    applicants[1].Ask(Api::CancelJoinRequest, {});
    TapTwice("applicant/person/buttons/decline");  // The second tap must not decline the next request.
    ASSERT_TRUE(Until([] { return !Seen("left/requests/content/cell2"); }, 5));
    EXPECT_EQ(Toast(), GetText("guild_nojoin"));
    Tap("Guild/stage/managing/declineAll");
    Tap("questionPopup/no");
    EXPECT_TRUE(Seen("left/requests/content/cell0"));
    Tap("Guild/stage/managing/declineAll");
    Tap("questionPopup/yes");
    ASSERT_TRUE(Until([] { return !Seen("left/requests/content/cell0"); }, 5));
    ExpectViewFits("guild requests none");
    // Gina is the last applicant, so her refusal on the server shows that the answer covered more
    // than the first row.
    EXPECT_EQ(applicants[3].Ask(Api::GuildInfo).curJoin, eJoin::Refused);
    EXPECT_FALSE(Seen("tabRequests/badge"));
}

}  // namespace
