#include <functional>

#include "tests/server/guild_fixture.h"

namespace {

using enum eErrorCode;
using enum eAuthentication;

class Guilds : public GuildFixture {};

TEST_F(Guilds, WhoMayDoWhat) {
    int guild = 0, other = 0, request = 0;
    std::string mate, officer, leader;
    struct Operation {
        const char* name;
        std::function<eErrorCode()> ask;
        eErrorCode nobody, member, officer, leader;
    };
    const Operation operations[] = {
        {"list",
         [&] {
             return Refusal(Api::Guilds, {0, 0});
         },
         NONE, NONE, NONE, NONE},
        {"search", [&] { return Refusal(Api::SearchGuild, {"Whales"}); }, NONE, NONE, NONE, NONE},
        {"look at members", [&] { return Refusal(Api::GuildMembers, {guild}); }, NONE, NONE, NONE, NONE},
        {"found", [&] { return Refusal(Api::CreateGuild, Plan("Crabs")); }, NONE, GUILD_JOIN_GUILD,
         GUILD_JOIN_GUILD, GUILD_JOIN_GUILD},
        {"join", [&] { return Refusal(Api::JoinGuild, {other}); }, NONE, GUILD_JOIN_GUILD, GUILD_JOIN_GUILD,
         GUILD_JOIN_GUILD},
        {"withdraw", [&] { return Refusal(Api::WithdrawJoin, {}); }, GUILD_NO_JOIN_REQ, GUILD_JOIN_GUILD,
         GUILD_JOIN_GUILD, GUILD_JOIN_GUILD},
        {"check in", [&] { return Refusal(Api::AttendGuild, {}); }, GUILD_NO_GUILDJOINED, NONE, NONE, NONE},
        {"set a message", [&] { return Refusal(Api::SetGuildMessage, {"Hi"}); }, GUILD_NO_GUILDJOINED, NONE,
         NONE, NONE},
        {"edit", [&] { return Refusal(Api::EditGuild, Plan("Whales")); }, GUILD_NO_GUILDJOINED, GUILD_NO_AUTH,
         NONE, NONE},
        {"see requests", [&] { return Refusal(Api::JoinRequests, {}); }, GUILD_NO_GUILDJOINED, GUILD_NO_AUTH,
         NONE, NONE},
        {"accept",
         [&] {
             return Refusal(Api::DecideJoins, {1, {request}});
         },
         GUILD_NO_GUILDJOINED, GUILD_NO_AUTH, NONE, NONE},
        {"decline",
         [&] {
             return Refusal(Api::DecideJoins, {2, {request}});
         },
         GUILD_NO_GUILDJOINED, GUILD_NO_AUTH, NONE, NONE},
        {"appoint",
         [&] {
             return Refusal(Api::Delegate, {mate, Manager});
         },
         GUILD_NO_GUILDJOINED, GUILD_NO_AUTH, GUILD_NO_AUTH, NONE},
        {"dismiss",
         [&] {
             return Refusal(Api::Delegate, {officer, Normal});
         },
         GUILD_NO_GUILDJOINED, GUILD_NO_AUTH, GUILD_NO_AUTH, NONE},
        {"hand over",
         [&] {
             return Refusal(Api::Delegate, {mate, Owner});
         },
         GUILD_NO_GUILDJOINED, GUILD_NO_AUTH, GUILD_NO_AUTH, NONE},
        {"dismiss the leader",
         [&] {
             return Refusal(Api::Delegate, {leader, Normal});
         },
         GUILD_NO_GUILDJOINED, GUILD_NO_AUTH, GUILD_NO_AUTH, GUILD_NO_AUTH},
        {"banish",
         [&] {
             return Refusal(Api::Banish, {mate, None});
         },
         GUILD_NO_GUILDJOINED, GUILD_NO_AUTH, GUILD_NO_AUTH, NONE},
        {"banish the leader",
         [&] {
             return Refusal(Api::Banish, {leader, None});
         },
         GUILD_NO_GUILDJOINED, GUILD_NO_AUTH, GUILD_NO_AUTH, GUILD_NO_AUTH},
        {"leave", [&] { return Refusal(Api::LeaveGuild, {}); }, GUILD_NO_GUILDJOINED, NONE, NONE,
         GUILD_NO_AUTH},
        {"break", [&] { return Refusal(Api::BreakGuild, {}); }, GUILD_NO_GUILDJOINED, GUILD_NO_AUTH,
         GUILD_NO_AUTH, GUILD_NO_AUTH},
    };
    for (const Operation& operation : operations)
        for (const auto& [who, expected] : {std::pair("nobody", operation.nobody),
                                            {"member", operation.member},
                                            {"officer", operation.officer},
                                            {"leader", operation.leader}}) {
            SCOPED_TRACE(std::string(who) + ": " + operation.name);
            Restart();
            guild = Found("leader", "Whales", eJoinType::Approval);
            other = Found("stranger", "Sharks");
            for (const char* member : {"member", "officer", "mate", "applicant"}) {
                Join(member, guild);
                SignIn("leader");
                request = Ask(Api::JoinRequests, {}).joinList.at(0).id;
                if (member != std::string("applicant")) Ask(Api::DecideJoins, {1, {request}});
            }
            Appoint("leader", "officer", Manager);
            mate = CodeOf("mate");
            officer = CodeOf("officer");
            leader = CodeOf("leader");
            SignIn(who);
            EXPECT_EQ(operation.ask(), expected);
        }
}

}  // namespace
