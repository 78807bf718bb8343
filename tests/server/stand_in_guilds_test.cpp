#include "data/records/answers/guild.h"
#include "data/records/player_info.h"
#include "tests/server/guild_fixture.h"

namespace {

using enum eAuthentication;

class StandInGuildsTest : public GuildFixture {
protected:
    StandInGuildsTest() : GuildFixture(true) {}

    // Gives -1 while the account has no guild, even if its request to join is pending.
    int GuildOf(const std::string& account) { return GetGuildInfo(account).playGuild->guildId; }
};

TEST_F(StandInGuildsTest, HaveRoomForALonePlayerAndAcceptRequestsAfterAMinute) {
    const auto guilds = Ask(Api::Guilds, {Ranked, 0}).result;
    ASSERT_EQ(guilds.size(), 8u);
    int full = 0;
    for (const cGuild& guild : guilds) {
        const auto members = Ask(Api::GuildMembers, {guild.id}).guildMembers;
        EXPECT_EQ(std::ssize(members), guild.memberCnt);
        EXPECT_EQ(std::ranges::count(members, Owner, &cGuildMember::auth), 1);
        EXPECT_TRUE(std::ranges::all_of(members, &cGuildMember::standIn));
        // Levels count from 1, so a guild of level 8 finds its member limit at index 7.
        full += guild.memberCnt == Data().sysGuildLv->at(guild.lv - 1).maxUser;
    }
    EXPECT_EQ(full, 1);
    EXPECT_EQ(guilds.front().lv, 8);
    EXPECT_EQ(guilds.back().lv, 1);
    const auto suggested = Ask(Api::Guilds, {Suggested, 0}).result;
    EXPECT_EQ(suggested.size(), 7u) << "the full guild isn't suggested";

    // A stand-in who leads a guild accepts a request to join after a minute.
    const auto strict = std::ranges::find(suggested, eJoinType::Approval, &cGuild::joinType);
    EXPECT_EQ(Join("anna", strict->id).playGuild->reqGuildName, strict->name);
    Clock::Advance(59);
    EXPECT_EQ(GuildOf("anna"), -1);
    Clock::Advance(1);
    // One answer serves all these checks, because prevJoin and curJoin together report the change
    // since the request at 59 seconds.
    const nGuildInfo info = GetGuildInfo("anna");
    EXPECT_EQ(info.curJoin, eJoin::Joined);
    EXPECT_EQ(info.prevJoin, eJoin::NotJoined);
    EXPECT_EQ(info.guild->id, strict->id);
    EXPECT_FALSE(FindMember(info.guildMembers, SignInForCode("anna"))->standIn);
    EXPECT_EQ(Ask(Api::OtherPlayer, {SignInForCode("anna")}).guildName, strict->name);
}

TEST_F(StandInGuildsTest, HaveTheHighestLevelIfTheTableHasFewerThanTheirs) {
    MasterTables few = Tables();
    // The table is read-only through Data(), hence the cast. Levels 1 to 4 remain, and the cut
    // must precede Restart, which takes these tables.
    const_cast<std::vector<dGuildLv>&>(*few.Data().sysGuildLv).resize(4);
    Restart(few);
    SignIn("anna");
    const auto guilds = Ask(Api::Guilds, {Ranked, 0}).result;
    ASSERT_EQ(guilds.size(), 8u);
    // Five fits one guild at each level from 8 down to 1: those at 4, 5, 6, 7 and 8 all end at 4.
    EXPECT_EQ(std::ranges::count(guilds, 4, &cGuild::lv), 5);
}

TEST_F(StandInGuildsTest, GrowDailyWhileStandInsJoinPlayersGuilds) {
    constexpr int day = 24 * 60 * 60;
    const cGuild smallest = Ask(Api::Guilds, {Ranked, 0}).result.back();
    // Converts the experience gained since the start into days, at one rewardExp per initial
    // member and day. With 3 members and a reward of 10, a gain of 60 is 2 days.
    const auto daysOfGrowth = [&] {
        return (Ask(Api::SearchGuild, {smallest.name}).result.at(0).exp - smallest.exp) /
               (smallest.memberCnt * Data().sysGuild->rewardExp);
    };
    const int open = CreateGuild("leader", "Whales"),
              strict = CreateGuild("other", "Sharks", eJoinType::Approval);
    // Rounds up, so 15 places give 8. The leader fills one of them, so day 7 brings the eighth
    // member, and days 8 and 9 must add nobody.
    const int half = (Data().sysGuildLv->at(0).maxUser + 1) / 2;
    for (int n = 1; n <= half + 1; n++) {
        Clock::Advance(day);
        EXPECT_EQ(daysOfGrowth(), n) << "each member checks in once a day";
        EXPECT_EQ(daysOfGrowth(), n) << "a second request on the same day changes nothing";
        SignIn("leader");
        EXPECT_EQ(Ask(Api::GuildInfo).guild->memberCnt, std::min(n + 1, half))
            << "one stand-in a day joins a player's guild, until half of its places are taken";
    }
    SignIn("other");
    EXPECT_EQ(Ask(Api::JoinRequests, {}).joinList.size(), 3u)
        << "one stand-in a day asks to join, and requests lapse after three days";
    Clock::Advance(20 * day);
    EXPECT_EQ(daysOfGrowth(), half + 1 + 7) << "if no player came for long, stand-ins catch up on one week";
    // Both players were away for long, and still lead their guilds.
    for (const auto& [leader, guild] : {std::pair("leader", open), {"other", strict}}) {
        EXPECT_EQ(GuildOf(leader), guild);
        EXPECT_EQ(Ask(Api::GuildInfo).curAuth, Owner);
    }
}

TEST_F(StandInGuildsTest, AStandInNeverReplacesAnAbsentLeader) {
    const int guild = CreateGuild("leader", "Whales");
    Clock::Advance(24 * 60 * 60);
    const cGuildMember member = GetGuildInfo("leader").guildMembers.back();
    ASSERT_TRUE(member.standIn);
    Ask(Api::DelegateGuild, {member.userCode, Manager});
    Join("mia", guild);
    Clock::Advance(8 * 24 * 60 * 60);  // A leader who is away for a week is replaced.
    EXPECT_EQ(GetGuildInfo("mia").curAuth, Owner);
}

}  // namespace
