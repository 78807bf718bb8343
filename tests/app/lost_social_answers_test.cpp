// What guild and chat requests change reaches the device, also when the answer gets lost.

#include "data/records/answers/guild.h"
#include "data/records/chat.h"
#include "store/families/guild.h"
#include "tests/app/lost_answers_fixture.h"
#include "tests/social/friend.h"

using DataHandler::guild;

// Lets one player live through the membership of guilds while answers get lost. The rows build on
// each other: he asks to join Whales and withdraws, joins Badgers, uses that guild and leaves it,
// then founds Owls, manages it and finally breaks it up. Moving a row can leave a later one
// without a guild, an applicant or a member to act on. Other players take part through Friend,
// either before the table starts or in the step that runs before a row.
const std::vector<SentRequest> SocialRequests = {
    {"guild/joincancel", "Guild",
     "type join/left/search Whales; searchButton; detail/buttons/ask; questionPopup/yes; "
     "detail/buttons/withdraw"},
    {"guild/join", "Guild",
     "type join/left/search Badgers; searchButton; detail/buttons/ask; questionPopup/yes"},
    {.path = "guild",
     .screen = "",
     .steps = "openMenu; openGuild",
     .before = [] { AdvanceTime(TimeSpan::Minutes(11)); }},  // The screen reloads its data after ten minutes.
    {"guild/facility/upgrade", "Guild", "tabFacilities; sheet/facilities/row0/buyButton"},
    {"guild/mission", "Guild", "tabQuests; sheet/quests/list/content/cell0/claim"},
    {"guild/leave", "Guild",
     "tabLobby; tabMembers; left/members/content/cell1; lobby/member/leave; questionPopup/yes"},

    {.path = "guild/create",
     .screen = "Guild",
     .steps = "tabFound; type form/texts/name Owls; form/texts/joining/tabApproval; "
              "form/texts/buttons/found; questionPopup/yes",
     .before = [] { AdvanceTime(TimeSpan::Days(1)); }},  // The wait after leaving a guild.
    {"guild/attend", "Guild", "tabLobby; mine/checkIn"},
    {"guild/msg", "Guild", "tabLobby; type mine/message Hello; mine/save"},
    {"guild/edit", "Guild",
     "tabLobby; Guild/stage/managing/manage; manage/form/emblem/parts/content/cell4; "
     "manage/form/texts/buttons/change"},
    {.path = "guild/joinaccept",
     .screen = "Guild",
     .steps = "tabLobby; tabRequests; applicant/person/buttons/accept",
     .before = [] { Friend("dora").Ask(Api::JoinGuild, {.sid = guild.joined->id}); }},
    {"guild/delegate", "Guild",
     "tabLobby; tabMembers; left/members/content/cell1; lobby/member/appoint; questionPopup/yes"},
    {"guild/banish", "Guild",
     "tabLobby; tabMembers; left/members/content/cell1; lobby/member/banish; questionPopup/yes"},
    {"guild/sos/result", "Guild", "tabRaid; sheet/raid/enter; confirmButton; win"},
    {.path = "guild/sos/season",
     .screen = "Guild",
     .steps = "tabRanking; sheet/ranking/guilds/season/tabLast; sheet/ranking/detail/claim",
     .before = [] { AdvanceTime(TimeSpan::Days(7)); }},
    {"guild/break", "Guild",
     "tabLobby; tabMembers; left/members/content/cell0; lobby/member/leave; questionPopup/yes"},

    {"chat/say", "Chat", "type messages/field \"Hello\\n\""},
    {.path = "chat/report",
     .screen = "Chat",
     .steps = "messages/list/content/cell1; messages/list/content/cell1/actions/report; Chat/report/send",
     .before = [] { Friend("mossy").Ask(Api::SendChatMessage, {.msg = "You smell"}); }},
};

// The guilds of the two friends must exist before the rows start, because the first two find them
// by searching for their names.
TEST_P(LostAnswersTest, ChangesByGuildAndChatRequestsReachTheDevice) {
    EnterOnFirstStage();
    // This guild accepts by approval, so the player's request stays open and guild/joincancel has
    // something to withdraw.
    Friend("anna").Ask(Api::CreateGuild,
                       {.joinType = eJoinType::Approval, .icon = 3, .color = 2, .name = "Whales"});
    // Nobody answers requests for this guild, yet the rows after guild/join need a member. It
    // therefore has to keep the joining type that lets players in at once.
    Friend("ben").Ask(Api::CreateGuild, {.icon = 3, .color = 2, .name = "Badgers"});
    LoseAnswers(SocialRequests);
}
