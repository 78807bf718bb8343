/*
 * Tests a game server's guilds by sending it requests as named players and checking the answers. A
 * request comes from whoever signed in last, so the order of sign-ins is part of each test;
 * helpers such as `Join`, `CreateGuild` and `GetGuildInfo` change the signed-in player too.
 * `Refusal` yields the error code of a request, with `NONE` for success, while `Ask` yields the
 * answer itself. Waiting periods are tested by moving the clock. The last test sends random
 * operations and compares the server's state with balances that it keeps itself.
 */
#include <climits>
#include <functional>
#include <map>

#include "data/records/answers/guild.h"
#include "data/records/answers/ranking.h"
#include "data/records/answers/shop.h"
#include "data/records/currency.h"
#include "tests/server/guild_fixture.h"

namespace {

using enum eErrorCode;
using enum eAuthentication;

class GuildsTest : public GuildFixture {};

// Sends each operation once for each role, every time to a freshly prepared server.
TEST_F(GuildsTest, EachRoleMayDoOnlyWhatItIsAllowedTo) {
    // The operations below capture these variables by reference. Ids and codes differ from case to
    // case, so they are filled in during the preparation and read only when `send` runs.
    int guild = 0, other = 0, request = 0;
    std::string mate, officer, leader;
    // One row of the table: what is sent, and the answer expected for each of the four roles.
    struct Operation {
        const char* name;
        std::function<eErrorCode()> send;
        eErrorCode nobody, member, officer, leader;  // The expected answers; `nobody` has no guild.
    };
    // A code other than `NONE` doesn't always mean that the role lacks the right.
    // `NOT_ENOUGH_CURRENCY`, `GUILD_NO_MISSION` and `UNABLE_REWARD` show that a member got past
    // the check for a guild and failed at a later one. The leader can't disband here because the
    // guild has other members.
    const Operation operations[] = {
        {"list", [&] { return Refusal(Api::Guilds, {Suggested, 0}); }, NONE, NONE, NONE, NONE},
        {"search", [&] { return Refusal(Api::SearchGuild, {"Whales"}); }, NONE, NONE, NONE, NONE},
        {"look at members", [&] { return Refusal(Api::GuildMembers, {guild}); }, NONE, NONE, NONE, NONE},
        {"create", [&] { return Refusal(Api::CreateGuild, GuildRequest("Crabs")); }, NONE, GUILD_JOIN_GUILD,
         GUILD_JOIN_GUILD, GUILD_JOIN_GUILD},
        {"join", [&] { return Refusal(Api::JoinGuild, {other}); }, NONE, GUILD_JOIN_GUILD, GUILD_JOIN_GUILD,
         GUILD_JOIN_GUILD},
        {"withdraw", [&] { return Refusal(Api::CancelJoinRequest, {}); }, GUILD_NO_JOIN_REQ, GUILD_JOIN_GUILD,
         GUILD_JOIN_GUILD, GUILD_JOIN_GUILD},
        {"check in", [&] { return Refusal(Api::AttendGuild, {}); }, GUILD_NO_GUILDJOINED, NONE, NONE, NONE},
        {"set a message", [&] { return Refusal(Api::SetGuildMessage, {"Hi"}); }, GUILD_NO_GUILDJOINED, NONE,
         NONE, NONE},
        {"donate", [&] { return Refusal(Api::DonateToFacility, {1, 0}); }, GUILD_NO_GUILDJOINED, NONE, NONE,
         NONE},
        {"claim a quest", [&] { return Refusal(Api::ClaimGuildQuests, {{2}, {}}); }, GUILD_NO_GUILDJOINED,
         GUILD_NO_MISSION, GUILD_NO_MISSION, GUILD_NO_MISSION},
        {"buy in the guild's shop", [&] { return Refusal(Api::BuyOffer, {.sid = 901, .buyCnt = 1}); },
         GUILD_NO_GUILDJOINED, NOT_ENOUGH_CURRENCY, NOT_ENOUGH_CURRENCY, NOT_ENOUGH_CURRENCY},
        {"raid", [&] { return Refusal(Api::ReportRaid, {.step = 1}); }, GUILD_NO_GUILDJOINED, NONE, NONE,
         NONE},
        {"see rankings", [&] { return Refusal(Api::GuildRanking); }, GUILD_NO_GUILDJOINED, NONE, NONE, NONE},
        {"claim a season", [&] { return Refusal(Api::ClaimRaidSeason, {}); }, GUILD_NO_GUILDJOINED,
         UNABLE_REWARD, UNABLE_REWARD, UNABLE_REWARD},
        {"edit", [&] { return Refusal(Api::EditGuild, GuildRequest("Whales")); }, GUILD_NO_GUILDJOINED,
         GUILD_NO_AUTH, NONE, NONE},
        {"see requests", [&] { return Refusal(Api::JoinRequests, {}); }, GUILD_NO_GUILDJOINED, GUILD_NO_AUTH,
         NONE, NONE},
        {"accept", [&] { return Refusal(Api::AnswerJoinRequests, {Accept, {request}}); },
         GUILD_NO_GUILDJOINED, GUILD_NO_AUTH, NONE, NONE},
        {"decline", [&] { return Refusal(Api::AnswerJoinRequests, {Decline, {request}}); },
         GUILD_NO_GUILDJOINED, GUILD_NO_AUTH, NONE, NONE},
        {"appoint", [&] { return Refusal(Api::DelegateGuild, {mate, Manager}); }, GUILD_NO_GUILDJOINED,
         GUILD_NO_AUTH, GUILD_NO_AUTH, NONE},
        {"dismiss", [&] { return Refusal(Api::DelegateGuild, {officer, Normal}); }, GUILD_NO_GUILDJOINED,
         GUILD_NO_AUTH, GUILD_NO_AUTH, NONE},
        {"hand over", [&] { return Refusal(Api::DelegateGuild, {mate, Owner}); }, GUILD_NO_GUILDJOINED,
         GUILD_NO_AUTH, GUILD_NO_AUTH, NONE},
        {"dismiss the leader", [&] { return Refusal(Api::DelegateGuild, {leader, Normal}); },
         GUILD_NO_GUILDJOINED, GUILD_NO_AUTH, GUILD_NO_AUTH, GUILD_NO_AUTH},
        {"banish", [&] { return Refusal(Api::BanishMember, {mate, None}); }, GUILD_NO_GUILDJOINED,
         GUILD_NO_AUTH, GUILD_NO_AUTH, NONE},
        {"banish the leader", [&] { return Refusal(Api::BanishMember, {leader, None}); },
         GUILD_NO_GUILDJOINED, GUILD_NO_AUTH, GUILD_NO_AUTH, GUILD_NO_AUTH},
        {"leave", [&] { return Refusal(Api::LeaveGuild, {}); }, GUILD_NO_GUILDJOINED, NONE, NONE,
         GUILD_NO_AUTH},
        {"disband", [&] { return Refusal(Api::DisbandGuild, {}); }, GUILD_NO_GUILDJOINED, GUILD_NO_AUTH,
         GUILD_NO_AUTH, GUILD_NO_AUTH},
    };
    // The first entry spells out `std::pair` because the element type of the list is deduced from
    // it; the entries in plain braces couldn't provide one.
    for (const Operation& operation : operations)
        for (const auto& [who, expected] : {std::pair("nobody", operation.nobody),
                                            {"member", operation.member},
                                            {"officer", operation.officer},
                                            {"leader", operation.leader}}) {
            SCOPED_TRACE(std::string(who) + ": " + operation.name);
            // Operations such as leaving, banishing or handing over change the guild, so no case
            // may see what an earlier one left. The guild names are also used again each time, and
            // two guilds can't share a name.
            Restart();
            guild = CreateGuild("leader", "Whales", eJoinType::Approval);
            other = CreateGuild("stranger", "Sharks");
            for (const char* member : {"member", "officer", "mate", "applicant"}) {
                // `Join` signs the new player in, so the leader has to sign in again before he can
                // see the request.
                Join(member, guild);
                SignIn("leader");
                // Each request is accepted before the next player asks, so the first in the list
                // is the one just made. The applicant comes last and is left waiting: `request`
                // ends up with the id that "accept" and "decline" need.
                request = Ask(Api::JoinRequests, {}).joinList.at(0).id;
                // Converting to `std::string` compares the text; two `const char*` would be
                // compared by address.
                if (member != std::string("applicant")) Ask(Api::AnswerJoinRequests, {Accept, {request}});
            }
            Appoint("leader", "officer", Manager);
            // Requests name other players by user code, not by account. Fetching a code signs that
            // player in, so the player under test has to sign in after all three.
            mate = SignInForCode("mate");
            officer = SignInForCode("officer");
            leader = SignInForCode("leader");
            // "nobody" is an account that has joined no guild, while the other three names belong
            // to the guild prepared above.
            SignIn(who);
            EXPECT_EQ(operation.send(), expected);
        }
}

// A guild has three places for officers. Dora would be the fourth and is refused, yet she can
// become leader, as that takes none of these places: the old leader becomes an ordinary member, so
// there are still three officers.
TEST_F(GuildsTest, ALeaderCanBeAppointedWhenAllOfficersPlacesAreTaken) {
    const int guild = CreateGuild("leader", "Whales");
    for (const char* member : {"anna", "bert", "carl", "dora", "emil"}) Join(member, guild);
    for (const char* officer : {"anna", "bert", "carl"}) Appoint("leader", officer, Manager);
    const std::string dora = SignInForCode("dora");
    SignIn("leader");
    EXPECT_EQ(Refusal(Api::DelegateGuild, {dora, Manager}), GUILD_NOMINATE_FULL);
    EXPECT_EQ(Refusal(Api::DelegateGuild, {dora, Owner}), NONE);
    EXPECT_EQ(GetGuildInfo("dora").curAuth, Owner);
}

// In this test and the next, two players want the same thing, and the second one learns why he is refused.
TEST_F(GuildsTest, OnlyOneOfTwoPlayersGetsTheLastPlace) {
    const int open = CreateGuild("leader", "Whales");
    // Level 1 is at index 0, and a new guild has level 1.
    const int maxMembers = Data().sysGuildLv->at(0).maxUser;
    // Counting starts at 1 because the leader has a place already: if `maxMembers` were 10, nine
    // players would fill the guild.
    for (int n = 1; n < maxMembers; n++) Join("m" + std::to_string(n), open);
    SignIn("late");
    EXPECT_EQ(Refusal(Api::JoinGuild, {open}), GUILD_JOIN_FULL);
    EXPECT_EQ(Ask(Api::Guilds, {Suggested, 0}).result.size(), 0u) << "a full guild isn't suggested";
    EXPECT_EQ(Ask(Api::Guilds, {Ranked, 0}).result.size(), 1u) << "but it is ranked";

    const int strict = CreateGuild("another", "Sharks", eJoinType::Approval);
    // Counting starts at 0 this time, so there is one request more than there are free places. All
    // can wait together, since a request doesn't take a place until it is accepted.
    for (int n = 0; n < maxMembers; n++) Join("a" + std::to_string(n), strict);
    SignIn("another");
    auto requests = Ask(Api::JoinRequests, {}).joinList;
    // An assertion that ends the test, because the code below indexes the list and takes its last
    // element.
    ASSERT_EQ(std::ssize(requests), maxMembers);
    for (int n = 0; n < maxMembers - 1; n++) {
        const auto answer = Ask(Api::AnswerJoinRequests, {Accept, {requests[n].id}});
        EXPECT_EQ(answer.member->userCode, requests[n].userCode);
    }
    EXPECT_EQ(Refusal(Api::AnswerJoinRequests, {Accept, {requests.back().id}}), GUILD_JOIN_FULL);
    EXPECT_EQ(Ask(Api::JoinRequests, {}).joinList.size(), 1u) << "the request goes on waiting";
}

TEST_F(GuildsTest, TwoGuildsCantHaveTheSameName) {
    CreateGuild("anna", "Whales");
    SignIn("bert");
    // Founding a guild costs gems. The amount is read first to show that a refused attempt costs
    // nothing.
    const BigInt gems = AmountOf(GoodsType::Currency, Currency::FreeGems);
    // Names that differ only in upper and lower case count as the same. The search below ignores
    // case as well, and also the spaces around the text, but shows the name as it was founded.
    EXPECT_EQ(Refusal(Api::CreateGuild, GuildRequest("wHALES")), GUILD_NAME_USED);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::FreeGems), gems);
    EXPECT_EQ(Ask(Api::SearchGuild, {" whales "}).result.at(0).name, "Whales");
}

TEST_F(GuildsTest, RequestsAreDecidedOnce) {
    const int guild = CreateGuild("leader", "Whales", eJoinType::Approval);
    for (const char* player : {"a", "b", "c", "d", "e"}) Join(player, guild);
    SignIn("b");
    Ask(Api::CancelJoinRequest, {});
    EXPECT_EQ(Refusal(Api::CancelJoinRequest, {}), GUILD_NO_JOIN_REQ);
    SignIn("leader");
    const auto requests = Ask(Api::JoinRequests, {}).joinList;
    // Five players asked and b withdrew, which leaves a, c, d and e in the order in which they
    // asked.
    ASSERT_EQ(requests.size(), 4u);
    const int a = requests[0].id, c = requests[1].id, d = requests[2].id, e = requests[3].id;
    Ask(Api::AnswerJoinRequests, {Accept, {a}});
    // Neither a second acceptance nor a late refusal is possible once a request is settled. `a +
    // 1` is the id of b's request, as ids are given out in sequence and b asked right after a.
    for (const int decision : {Accept, Decline}) {
        EXPECT_EQ(Refusal(Api::AnswerJoinRequests, {decision, {a}}), GUILD_NO_JOIN);
        EXPECT_EQ(Refusal(Api::AnswerJoinRequests, {decision, {a + 1}}), GUILD_NO_JOIN)
            << "b has withdrawn his request";
    }
    Ask(Api::AnswerJoinRequests, {Decline, {c}});
    // Here a and c are settled already and only d is still open. The request succeeds nevertheless
    // and leaves e alone in the list, whereas a request that names nothing but a settled id is
    // refused, as above.
    EXPECT_EQ(Ask(Api::AnswerJoinRequests, {Decline, {a, c, d}}).joinList.at(0).id, e)
        << "requests that were decided before are skipped";
    SignIn("a");
    // Since a is a member by now, the answer says so instead of saying that he has no request.
    EXPECT_EQ(Refusal(Api::CancelJoinRequest, {}), GUILD_JOIN_GUILD);
    // This also signs the stranger in, so the next request comes from the leader of a different
    // guild. The request of e is still open, which leaves its guild as the only reason for the
    // refusal.
    CreateGuild("stranger", "Sharks");
    EXPECT_EQ(Refusal(Api::AnswerJoinRequests, {Accept, {e}}), GUILD_NO_JOIN) << "it is another guild's";
}

TEST_F(GuildsTest, ALeaderCanOnlyDisbandAGuildWithoutOtherMembers) {
    const int guild = CreateGuild("leader", "Whales");
    Join("mia", guild);
    SignIn("leader");
    EXPECT_EQ(Refusal(Api::DisbandGuild, {}), GUILD_NO_AUTH);
    // Signs mia in as well, so it is she who leaves in the next line.
    const std::string mia = SignInForCode("mia");
    Ask(Api::LeaveGuild, {});
    SignIn("leader");
    EXPECT_EQ(Refusal(Api::DelegateGuild, {mia, Owner}), GUILD_NO_USER) << "she has left";
    // The guild now takes members only by approval. Nora therefore just has an open request, which
    // doesn't keep the leader from disbanding, and which is declined when the guild ends.
    cGuild approval = GuildRequest("Whales", eJoinType::Approval);
    Ask(Api::EditGuild, approval);
    Join("nora", guild);
    SignIn("leader");
    EXPECT_FALSE(Ask(Api::DisbandGuild, {}).guild);
    EXPECT_EQ(GetGuildInfo("nora").curJoin, eJoin::Refused);
    EXPECT_EQ(Refusal(Api::JoinGuild, {guild}), GUILD_NO_GUILD);
    // A player who has left or disbanded a guild waits a day for the next one.
    SignIn("leader");
    EXPECT_EQ(Refusal(Api::CreateGuild, GuildRequest("Whales")), GUILD_CREATE_TIME);
    // Nora can found a guild at once: a declined request, unlike leaving a guild, starts no
    // waiting time.
    const int sharks = CreateGuild("nora", "Sharks");
    SignIn("mia");
    EXPECT_EQ(Refusal(Api::JoinGuild, {sharks}), GUILD_JOIN_TIME);
    // Exactly 24 hours are enough; the waiting time is over when the day is full.
    Clock::Advance(24 * 60 * 60);
    EXPECT_TRUE(Join("mia", sharks).guild);
}

// A player learns once what others have decided, and isn't told what he did himself.
TEST_F(GuildsTest, EachHearsOnceWhatOthersDecided) {
    // What a player is told about his membership: the state he last saw and the present one. If
    // the two are equal, there is no news.
    struct News {
        eJoin before, now;
        eAuthentication roleBefore, role;  // Both are the new role when a player joins or leaves.
        bool operator==(const News&) const = default;
    };
    // Looks twice, because looking uses up the news: the second answer must give as the earlier
    // state what the first gave as the present one. Each call therefore changes what the next one
    // returns, and it leaves the player signed in, which some steps below rely on.
    const auto newsOf = [this](const std::string& player) {
        const nGuildInfo info = GetGuildInfo(player);
        const nGuildInfo again = GetGuildInfo(player);
        EXPECT_EQ(again.prevJoin, info.curJoin);
        EXPECT_EQ(again.prevAuth, info.curAuth);
        EXPECT_EQ(again.curJoin, info.curJoin);
        return News{info.prevJoin, info.curJoin, info.prevAuth, info.curAuth};
    };
    // The two states without news, for somebody outside any guild and for an ordinary member.
    const News outside{eJoin::NotJoined, eJoin::NotJoined, None, None};
    const News member{eJoin::Joined, eJoin::Joined, Normal, Normal};
    EXPECT_EQ(newsOf("stranger"), outside);
    const int guild = CreateGuild("leader", "Whales", eJoinType::Approval);
    EXPECT_EQ(newsOf("leader"), (News{eJoin::Joined, eJoin::Joined, Owner, Owner}));
    for (const char* player : {"mia", "nora"}) {
        // In a guild that requires approval, joining only files a request. The answer names the
        // guild that was asked, but the player still counts as not joined.
        EXPECT_EQ(Join(player, guild).playGuild->reqGuildName, "Whales");
        EXPECT_EQ(newsOf(player), outside);
    }
    SignIn("leader");
    const auto requests = Ask(Api::JoinRequests, {}).joinList;
    Ask(Api::AnswerJoinRequests, {Accept, {requests[0].id}});
    Ask(Api::AnswerJoinRequests, {Decline, {requests[1].id}});
    EXPECT_EQ(newsOf("mia"), (News{eJoin::NotJoined, eJoin::Joined, Normal, Normal}));
    EXPECT_EQ(newsOf("nora"), (News{eJoin::NotJoined, eJoin::Refused, None, None}));
    // A declined player may ask the same guild again at once, and doing so clears the refusal from
    // her state.
    Join("nora", guild);
    EXPECT_EQ(newsOf("nora"), outside) << "she asks again";

    Appoint("leader", "mia", Manager);
    EXPECT_EQ(newsOf("mia"), (News{eJoin::Joined, eJoin::Joined, Normal, Manager}));
    Appoint("leader", "mia", Owner);
    EXPECT_EQ(newsOf("leader"), member) << "he himself handed over the guild";
    EXPECT_EQ(newsOf("mia"), (News{eJoin::Joined, eJoin::Joined, Manager, Owner}));
    // Mia leads now and the former leader is an ordinary member, so she can banish him.
    const std::string leader = SignInForCode("leader");
    SignIn("mia");
    EXPECT_FALSE(FindMember(Ask(Api::GuildInfo).guildMembers, leader) == nullptr);
    Ask(Api::BanishMember, {leader, None});
    EXPECT_EQ(newsOf("leader"), (News{eJoin::Joined, eJoin::Banished, None, None}));
    // The call of `newsOf` has left the former leader signed in, so it is he who is refused.
    EXPECT_EQ(Refusal(Api::JoinGuild, {guild}), GUILD_JOIN_BANISH);
    const int sharks = CreateGuild("another", "Sharks");
    // Being banished closes only this one guild to him and, unlike leaving, starts no waiting day
    // for others.
    Join("leader", sharks);
    EXPECT_EQ(newsOf("leader"), member);
    Ask(Api::LeaveGuild, {});
    EXPECT_EQ(newsOf("leader"), outside);
    // This also covers the day he has to wait after leaving the Sharks.
    Clock::Advance(7 * 24 * 60 * 60);
    EXPECT_EQ(Join("leader", guild).playGuild->reqGuildName, "Whales") << "after a week he may ask again";

    // A lost answer is repeated.
    SignIn("mia");
    // Nora had asked this guild again, but requests last three days and a week has passed. The
    // first request in the list is therefore the former leader's.
    Ask(Api::AnswerJoinRequests, {Accept, {Ask(Api::JoinRequests, {}).joinList.at(0).id}});
    SignIn("leader");
    // Both rounds send the same request id, so the second counts as a repetition and must get the
    // first answer again, although the news has been delivered. After the id is cleared, the next
    // look is a new request and finds nothing new.
    for (int time = 0; time < 2; time++) {
        requestId_ = "look";
        EXPECT_EQ(Ask(Api::GuildInfo).prevJoin, eJoin::NotJoined);
        requestId_.clear();
    }
    EXPECT_EQ(Ask(Api::GuildInfo).prevJoin, eJoin::Joined);
}

TEST_F(GuildsTest, RequestsExpireAndAreDeclinedThen) {
    const int guild = CreateGuild("leader", "Whales", eJoinType::Approval);
    Join("mia", guild);
    // One second before the three days are over, the request still stands and keeps her from
    // making another. One second later it is gone, and she sees the same result as if the leader
    // had declined.
    Clock::Advance(3 * 24 * 60 * 60 - 1);
    SignIn("mia");
    EXPECT_EQ(Refusal(Api::JoinGuild, {guild}), GUILD_JOIN_OTHER);
    Clock::Advance(1);
    SignIn("leader");
    EXPECT_TRUE(Ask(Api::JoinRequests, {}).joinList.empty());
    EXPECT_EQ(GetGuildInfo("mia").curJoin, eJoin::Refused);
}

TEST_F(GuildsTest, NobodyIsBanishedInTheDaysAroundASeasonsEnd) {
    const int guild = CreateGuild("leader", "Whales");
    Join("mia", guild);
    const std::string mia = SignInForCode("mia");
    SignIn("leader");
    // The times are in UTC, nine hours behind the ones in the remarks: 15:00 on Thursday the 12th
    // is midnight on Friday. The ban still holds at 9:59 on Monday and is over at 10:00. The
    // permitted case has to be last, as it removes mia from the guild.
    for (const auto& [now, code] :
         {std::pair(DateTime(2026, 3, 12, 15), GUILD_BANISH_TIME),  // Friday 0:00 at UTC+9
          {DateTime(2026, 3, 16, 0, 59), GUILD_BANISH_TIME},        // Monday 9:59
          {DateTime(2026, 3, 16, 1), NONE}}) {
        Clock::UseVirtual(now);
        EXPECT_EQ(Refusal(Api::BanishMember, {mia, None}), code) << now.ToString();
    }
}

TEST_F(GuildsTest, CheckingInPaysOnceADayInWhicheverGuild) {
    const int whales = CreateGuild("leader", "Whales"), sharks = CreateGuild("another", "Sharks");
    const dGuildSys& rules = *Data().sysGuild;
    // This holds only if the fixture's clock starts in the day that begins on March 12 at 01:00.
    // The banishing below also needs it to be earlier than 15:00 on that date, when the ban before
    // a season's end sets in.
    const DateTime nextDay(2026, 3, 13, 1);  // Days start at 01:00 UTC.
    Join("mia", whales);
    const BigInt gems = AmountOf(GoodsType::Currency, Currency::FreeGems);
    const auto answer = Ask(Api::AttendGuild, {});
    // A new guild has no experience and mia had no coins, so both amounts equal the reward
    // exactly. Gems are compared with the earlier amount, because players start with some.
    EXPECT_EQ(answer.guild->exp, rules.rewardExp);
    EXPECT_EQ(answer.playCurrency->guildCoin, rules.rewardCount2);
    EXPECT_EQ(answer.playGuild->reattendAt, nextDay);
    EXPECT_EQ(answer.playGuild->totalAttend, 1);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::FreeGems), gems + rules.rewardCount1);
    const std::string mia = SignInForCode("mia");
    EXPECT_EQ(FindMember(GetGuildInfo("leader").guildMembers, mia)->reattendAt, nextDay);
    SignIn("mia");
    EXPECT_EQ(Refusal(Api::AttendGuild, {}), UNABLE_REWARD);
    SignIn("leader");
    // Mia is banished rather than leaving by herself, because she would then have to wait a day
    // before joining the Sharks.
    Ask(Api::BanishMember, {mia, None});
    EXPECT_EQ(Join("mia", sharks).guild->memberCnt, 2);
    // The daily limit belongs to the player and not to the membership, so changing guilds doesn't
    // allow a second reward on the same day.
    EXPECT_EQ(Refusal(Api::AttendGuild, {}), UNABLE_REWARD);
    Clock::UseVirtual(nextDay);
    EXPECT_EQ(Ask(Api::AttendGuild, {}).playGuild->totalAttend, 1) << "only days in this guild count";
}

TEST_F(GuildsTest, AGuildGetsANewLeaderWhenItsLeaderIsGone) {
    const int guild = CreateGuild("leader", "Whales");
    for (const char* player : {"old", "officer", "young"}) {
        // A minute between the players gives each of them a different time.
        Clock::Advance(60);
        Join(player, guild);
    }
    Appoint("leader", "officer", Manager);

    // When the leader is deleted, the officer leads, even if others were seen later.
    SignIn("young");
    Ask(Api::SetGuildMessage, {"Here"});
    SignIn("leader");
    Ask(Api::RemovePlayer, {});
    EXPECT_EQ(GetGuildInfo("officer").curAuth, Owner);

    // When the leader is away for a week and there is no officer, the member who was seen last leads.
    Clock::Advance(6 * 24 * 60 * 60);
    SignIn("old");
    Ask(Api::SetGuildMessage, {"Where is everybody?"});
    EXPECT_EQ(Ask(Api::GuildInfo).curAuth, Normal);
    Clock::Advance(2 * 24 * 60 * 60);
    SignIn("young");
    EXPECT_EQ(Ask(Api::GuildInfo).curAuth, Owner) << "she was seen last, just now";
    // The officer last looked while leading, so this look reports the loss of that role.
    const nGuildInfo returned = GetGuildInfo("officer");
    EXPECT_EQ(returned.prevAuth, Owner);
    EXPECT_EQ(returned.curAuth, Normal);

    // The guild ends with its last member, and open requests are declined.
    for (const char* player : {"old", "officer"}) {
        SignIn(player);
        Ask(Api::LeaveGuild, {});
    }
    SignIn("young");
    // The empty name does no harm, as editing never changes a guild's name. Approval is switched
    // on so that the next player is left with an open request.
    Ask(Api::EditGuild, GuildRequest("", eJoinType::Approval));
    Join("late", guild);
    SignIn("young");
    Ask(Api::RemovePlayer, {});
    EXPECT_EQ(GetGuildInfo("late").curJoin, eJoin::Refused);
    EXPECT_TRUE(Ask(Api::Guilds, {Ranked, 0}).result.empty());
}

TEST_F(GuildsTest, TheGuildWhoseMembersWereActiveLastIsSuggestedFirst) {
    // 25 guilds make one full page of 20 and a second one of 5.
    constexpr int guilds = 25, pageSize = 20;
    const auto suggested = [this](int page) {
        std::vector<std::string> names;
        for (const cGuild& guild : Ask(Api::Guilds, {Suggested, page}).result) names.push_back(guild.name);
        return names;
    };
    // The guilds are founded a minute apart, so the highest number is the most recent.
    for (int n = 1; n <= guilds; n++) {
        CreateGuild(fmt::format("leader{}", n), fmt::format("Whales{}", n));
        Clock::Advance(60);
    }
    EXPECT_EQ(suggested(0).front(), "Whales25");
    SignIn("leader7");
    // A message counts as activity and moves Whales7 to the front. A minute later, a new member
    // does the same for Whales3.
    Ask(Api::SetGuildMessage, {"Here"});
    Clock::Advance(60);
    Join("mia", Ask(Api::SearchGuild, {"Whales3"}).result.at(0).id);

    const auto first = suggested(0);
    ASSERT_EQ(std::ssize(first), pageSize);
    EXPECT_EQ(std::vector(first.begin(), first.begin() + 3),
              (std::vector<std::string>{"Whales3", "Whales7", "Whales25"}));
    // The first page holds Whales3, Whales7 and then 25 down to 8, which is 2 + 18 = 20 guilds.
    // What remains is 6, 5, 4, 2 and 1.
    EXPECT_EQ(suggested(1),
              (std::vector<std::string>{"Whales6", "Whales5", "Whales4", "Whales2", "Whales1"}));
    EXPECT_EQ(suggested(2), first) << "after the last page comes the first";
}

TEST_F(GuildsTest, InvalidRequestsAreRefusedOrCorrected) {
    SignIn("leader");
    // Starts from a valid request and changes only what the case is about, so that a refusal can
    // have no other cause.
    const auto with = [](auto change) {
        cGuild request = GuildRequest("Whales");
        change(request);
        return request;
    };
    // Names have 2 to 8 characters.
    for (const std::string name : {"", "W", "Whales999", "Wha les", "<b>W</b>", "Wha\nles", "Wh\u200bles",
                                   "darn", "DarnIt", "\U0001F433\U0001F433"})
        EXPECT_EQ(Refusal(Api::CreateGuild, GuildRequest(name)), GUILD_NAME_INVALID) << name;
    // Far longer than a notice or a message may be.
    const std::string endless(5000, 'x');
    // Each entry breaks one rule, and the list serves for founding and for editing. The last entry
    // shows that a control character inside a forbidden word doesn't hide it.
    const cGuild invalid[] = {
        with([](cGuild& request) { request.icon = 0; }),
        with([](cGuild& request) { request.icon = 16; }),
        with([](cGuild& request) { request.color = -1; }),
        with([](cGuild& request) { request.color = 1'000'000; }),
        with([](cGuild& request) { request.joinType = eJoinType{2}; }),
        with([&](cGuild& request) { request.notice = endless; }),
        with([](cGuild& request) { request.notice = "Oh darn!"; }),
        with([](cGuild& request) { request.notice = "Oh da\x01rn!"; }),
    };
    for (const cGuild& request : invalid)
        EXPECT_EQ(Refusal(Api::CreateGuild, request), INVALID_DATA) << Json::Write(request);
    // A client can't give its guild a level, an id or members.
    const auto founded = Ask(Api::CreateGuild, with([](cGuild& request) {
                                 request.id = 77;
                                 request.lv = request.maxLv = 20;
                                 request.exp = request.memberCnt = 1'000'000;
                                 request.notice = "  <b>Hello</b>\n ";
                             }));
    EXPECT_EQ(founded.guild->lv, 1);
    EXPECT_EQ(founded.guild->exp, 0);
    EXPECT_EQ(founded.guild->notice, "<b>Hello</b>") << "screens show tags like any other text";
    for (const cGuild& request : invalid)
        EXPECT_EQ(Refusal(Api::EditGuild, request), INVALID_DATA) << Json::Write(request);
    // Only the icon is taken over. The other name and the experience are ignored instead of being
    // refused, so the edit as a whole succeeds. Icon 15 is accepted, while 16 was refused above.
    const auto edited = Ask(Api::EditGuild, with([](cGuild& request) {
                                request.name = "Sharks";
                                request.icon = 15;
                                request.exp = 5000;
                            }));
    EXPECT_EQ(edited.guild->name, "Whales");
    EXPECT_EQ(edited.guild->icon, 15);
    EXPECT_EQ(edited.guild->exp, 0);
    for (const std::string& message : {endless, std::string("DARN")})
        EXPECT_EQ(Refusal(Api::SetGuildMessage, {message}), INVALID_DATA);
    // Messages are corrected where names would be refused: blank text becomes empty, and the
    // direction mark and the emoji are dropped, while Korean letters, umlauts and the wide comma
    // stay.
    EXPECT_EQ(Ask(Api::SetGuildMessage, {std::string(30, 'y')}).playGuild->msg, std::string(30, 'y'));
    EXPECT_EQ(Ask(Api::SetGuildMessage, {" \t\n"}).playGuild->msg, "");
    EXPECT_EQ(Ask(Api::SetGuildMessage, {"안녕，\u202e über!\U0001F433"}).playGuild->msg, "안녕， über!");
    for (const std::vector<int>& ids : {std::vector<int>(), {1, 2}, std::vector<int>(200, 1)})
        EXPECT_EQ(Refusal(Api::AnswerJoinRequests, {Accept, ids}), INVALID_DATA)
            << "exactly one request can be accepted at a time";
    EXPECT_EQ(Refusal(Api::AnswerJoinRequests, {3, {1}}), INVALID_DATA);
    EXPECT_EQ(Refusal(Api::GuildMembers, {-1}), GUILD_NO_GUILD);
    // A single guild makes a single page, and page numbers wrap around, so even the limits of
    // `int` lead to it.
    for (const int page : {INT_MIN, -1, 3, INT_MAX})
        EXPECT_EQ(Ask(Api::Guilds, {Suggested, page}).result.size(), 1u) << "every number leads to a page";
    // Must be set before the restart to apply to the newcomer. No guild exists after it, yet
    // joining is refused because of the stage, so that is checked before the guild is looked up.
    headStart_.stage = 101;
    Restart();
    SignIn("newcomer");
    EXPECT_EQ(Refusal(Api::CreateGuild, GuildRequest("Whales")), NOT_MATCHED_STAGE);
    EXPECT_EQ(Refusal(Api::JoinGuild, {1}), NOT_MATCHED_STAGE);
}

// Twenty players do anything at any time, and often repeat a request because its answer got lost.
TEST_F(GuildsTest, GuildsStayConsistentWhateverPlayersDo) {
    struct TestPlayer {
        std::string account, code;
        BigInt gems, coins;  // The amounts that this player should have.
    };
    const auto gemsOf = [this] { return AmountOf(GoodsType::Currency, Currency::FreeGems); };
    std::vector<TestPlayer> players(20);
    // Used at the start and again after a player was deleted: the account then gets a new player
    // with another code, the starting gems and no coins.
    const auto begin = [&](TestPlayer& player) {
        player.code = SignInForCode(player.account);
        player.gems = gemsOf();
        player.coins = 0;
    };
    for (size_t n = 0; n < players.size(); n++) {
        players[n].account = "p" + std::to_string(n);
        begin(players[n]);
    }
    const dGuildSys& rules = *Data().sysGuild;
    const GuildGains& gains = Tables().ServerData().guildGains;
    // The fixed seed makes every run send the same sequence, so a failure can be repeated.
    Random random(5);
    // The upper bound of `Int` is exclusive, which makes each index valid as long as `rows` isn't
    // empty.
    const auto any = [&random](auto& rows) -> auto& { return rows[random.Int(0, int(std::size(rows)))]; };
    std::map<std::string, int> successes;
    for (int request = 0; request < 3000; request++) {
        // Steps average about 15 minutes, so 3000 of them cover roughly 31 days. That is long
        // enough for days to change, requests to expire and waiting times to end.
        Clock::Advance(random.Int(0, 1800));
        TestPlayer& player = any(players);
        Use(player.account, "G1");
        const auto guilds = Ask(Api::Guilds, {Ranked, 0}).result;
        // While there are no guilds, id 1 and a blank member stand in, so that `any` has something
        // to choose from and the operations are tried all the same.
        const int guild = guilds.empty() ? 1 : any(guilds).id;
        const auto members =
            guilds.empty() ? std::vector<cGuildMember>(1) : Ask(Api::GuildMembers, {guild}).guildMembers;
        const std::string other = any(members).userCode;
        // Only officers and the leader may see the requests, so the answer tells whether the
        // player can decide on them.
        const bool canDecide = Refusal(Api::JoinRequests, {}) == NONE;
        const auto joinRequests = canDecide ? Ask(Api::JoinRequests, {}).joinList : std::vector<dGuildJoin>();
        // Without a request at hand a random id is tried, which may be settled, unknown or
        // addressed to another guild.
        const int joinRequest = joinRequests.empty() ? random.Int(1, 60) : joinRequests.back().id;
        const auto role = static_cast<eAuthentication>(random.Int(0, 3));
        const int facility = random.Int(1, 5), quest = random.Int(2, 4);
        // Just three names are possible and names are unique, so clashes are frequent and there
        // are never more than three guilds for the twenty players.
        const cGuild changed =
            GuildRequest("Guild" + std::to_string(random.Int(0, 3)), eJoinType{random.Int(0, 2)});
        const std::pair<const char*, std::function<eErrorCode()>> operations[] = {
            {"create", [&] { return Refusal(Api::CreateGuild, changed); }},
            {"join", [&] { return Refusal(Api::JoinGuild, {guild}); }},
            {"withdraw", [&] { return Refusal(Api::CancelJoinRequest, {}); }},
            {"check in", [&] { return Refusal(Api::AttendGuild, {}); }},
            {"donate", [&] { return Refusal(Api::DonateToFacility, {facility, 0}); }},
            {"donate gems", [&] { return Refusal(Api::DonateToFacility, {facility, 1}); }},
            {"raid", [&] { return Refusal(Api::ReportRaid, {.step = 1}); }},
            {"claim a quest", [&] { return Refusal(Api::ClaimGuildQuests, {{quest}, {}}); }},
            {"edit", [&] { return Refusal(Api::EditGuild, changed); }},
            {"look", [&] { return Refusal(Api::GuildInfo); }},
            {"accept", [&] { return Refusal(Api::AnswerJoinRequests, {Accept, {joinRequest}}); }},
            {"decline",
             [&] { return Refusal(Api::AnswerJoinRequests, {Decline, {joinRequest, joinRequest + 1}}); }},
            {"appoint", [&] { return Refusal(Api::DelegateGuild, {other, role}); }},
            {"banish", [&] { return Refusal(Api::BanishMember, {other, None}); }},
            {"leave", [&] { return Refusal(Api::LeaveGuild, {}); }},
            {"disband", [&] { return Refusal(Api::DisbandGuild, {}); }},
        };
        // About one round in 200 deletes the player, whatever his role, so guilds also lose
        // leaders in this way.
        if (random.Int(0, 200) == 0) {
            Ask(Api::RemovePlayer, {});
            begin(player);
            continue;
        }
        const auto& [name, send] = any(operations);
        // The repetitions below carry the same id, so the server must answer them alike and carry
        // out the operation only once. A second execution would show up in the balances at the
        // end.
        requestId_ = std::to_string(request);
        const eErrorCode code = send();
        for (int lostAnswers = random.Int(0, 3); lostAnswers > 0; lostAnswers--)
            EXPECT_EQ(send(), code) << name;
        // Otherwise the queries of the next round would be sent under this id as well.
        requestId_.clear();
        // A refused operation must not change any balance, so there is nothing to book.
        if (code != NONE) continue;
        successes[name]++;
        if (name == std::string("create")) player.gems = player.gems - rules.price;
        if (name == std::string("check in")) {
            player.gems += rules.rewardCount1;
            player.coins += rules.rewardCount2;
        }
        if (name == std::string("donate gems")) player.gems = player.gems - rules.facilityPrice;
        if (name == std::string("raid")) player.coins += gains.raidCoins + gains.raidCoinsPerStep;
        // Quest numbers start at 1 and the list at 0. Only rewards in guild coins are booked.
        if (name == std::string("claim a quest"))
            for (const nReward& reward : Data().sysGuildMission->at(quest - 1).rewards)
                if (reward.rewardId == Currency::GuildCoin) player.coins += reward.rewardCount;
        // Keeps every player able to pay; otherwise the gems would run out and founding would no
        // longer succeed. The gift is added to the expected amount too.
        if (player.gems < rules.price) {
            Give(GoodsType::Currency, Currency::FreeGems, 10'000);
            player.gems += 10'000;
        }
    }
    // All 16 operations must have succeeded at least once, or the checks below would say little
    // about them.
    EXPECT_EQ(successes.size(), 16u) << "each operation succeeds now and then";

    // Maps each member's code to his guild. `emplace` reports false for a code that is present
    // already, which would mean that a player is in two guilds.
    std::map<std::string, int> guildOf;
    for (const cGuild& guild : Ask(Api::Guilds, {Ranked, 0}).result) {
        const auto members = Ask(Api::GuildMembers, {guild.id}).guildMembers;
        EXPECT_EQ(std::ranges::count(members, Owner, &cGuildMember::auth), 1);
        EXPECT_LE(std::ranges::count(members, Manager, &cGuildMember::auth), 3);
        EXPECT_EQ(std::ssize(members), guild.memberCnt);
        EXPECT_LE(guild.memberCnt, Data().sysGuildLv->at(guild.lv - 1).maxUser);
        for (const cGuildMember& member : members)
            EXPECT_TRUE(guildOf.emplace(member.userCode, guild.id).second);
    }
    // Compares the player's own view with the member lists; -1 stands for no guild. `GetGuildInfo`
    // has to come first, because it signs in the player whose balances are read next.
    for (const TestPlayer& player : players) {
        const nGuildInfo info = GetGuildInfo(player.account);
        EXPECT_EQ(info.playGuild->guildId, guildOf.contains(player.code) ? guildOf[player.code] : -1);
        EXPECT_EQ(gemsOf(), player.gems) << player.account;
        EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::GuildCoin), player.coins) << player.account;
    }
}

}  // namespace
