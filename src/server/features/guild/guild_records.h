#pragma once

#include <optional>
#include <vector>

#include "data/records/guild.h"
#include "server/answers.h"
#include "server/call.h"

// Guilds as the database has them. Membership and role are kept in rows of their own, so one member's request
// never changes another player's document. Tell writes them into an answer.
namespace GuildRecords {

struct Membership {
    int guild = 0;
    eAuthentication role = eAuthentication::Normal;
};

std::optional<Membership> Of(const Call& call);  // the caller's; none without a guild

int LevelAt(const Call& call, int exp);     // a guild's
cGuild Guild(const Call& call, int guild);  // of level 0 where this server has none of that id
std::vector<cGuildFacility> Facilities(const Call& call, int guild);
const std::vector<dGuildFacilityLv>& FacilityLevels(const Call& call, int facility);  // of facility 1 to 4
std::vector<cGuildMember> Members(const Call& call, int guild);                       // the leader first
cGuildPlay Play(const Call& call);                     // the caller's membership, or what he waits for
std::string NameOf(const Call& call, int64_t player);  // of his guild; empty without one

int Places(const Call& call, const cGuild& guild);  // for members

// The caller's guild as it is now, with all of it that the answer has room for.
template <class Answer>
void Tell(const Call& call, Answer& answer) {
    answer.playGuild = Play(call);
    const int guild = answer.playGuild->guildId;
    const bool joined = guild >= 0;
    answer.guild = joined ? std::optional(Guild(call, guild)) : std::nullopt;
    if constexpr (requires { answer.guildFacility; }) {
        answer.guildFacility = {};
        if (joined) answer.guildFacility = Facilities(call, guild);
    }
    if constexpr (requires { answer.guildMembers; })
        if (joined) answer.guildMembers = Members(call, guild);
}

// The usual answer to what a member does: `return GuildRecords::AnswerOf<nGuildSimpleReturn>(call);`
template <class Answer>
Answer AnswerOf(const Call& call) {
    auto answer = ::AnswerOf<Answer>(call.player());
    Tell(call, answer);
    return answer;
}

void AddExp(const Call& call, int guild, int exp);
void AddFacilityExp(const Call& call, int guild, int facility, int exp);  // 1 gun, 2 aid, 3 food, 4 cash

}  // namespace GuildRecords
