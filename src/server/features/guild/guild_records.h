#pragma once

#include <optional>
#include <vector>

#include "data/records/guild.h"
#include "server/answers.h"
#include "server/call.h"

// Reads and changes the guilds in the database. Membership and role are stored in rows of their own, so one
// member's request never changes another player's document. `facility` is 1 (gun), 2 (aid), 3 (food) or 4
// (cash).
namespace GuildRecords {

struct Membership {
    int guild = 0;
    eAuthentication role = eAuthentication::Normal;
};

std::optional<Membership> MembershipOf(const Call& call);  // Returns nothing if the caller has no guild.

int LevelForExp(const Call& call, int exp);
cGuild Guild(const Call& call, int guild);  // Its `lv` is 0 if this server has no such guild.
std::vector<cGuildFacility> Facilities(const Call& call, int guild);
const std::vector<dGuildFacilityLv>& FacilityLevels(const Call& call, int facility);
std::vector<cGuildMember> Members(const Call& call, int guild);  // The leader comes first.
cGuildPlay CallerState(const Call& call);  // Returns the caller's membership or request to join.
std::string GuildNameOf(const Call& call, int64_t player);  // Returns an empty text if he has no guild.

int MaxMembers(const Call& call, const cGuild& guild);

// Copies the caller's membership and guild into an answer, with facilities and members if it has fields for
// them.
template <class Answer>
void FillAnswer(const Call& call, Answer& answer) {
    answer.playGuild = CallerState(call);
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

// Makes the usual answer to a request about guilds:
// `return GuildRecords::MakeAnswer<nGuildSimpleReturn>(call);`
template <class Answer>
Answer MakeAnswer(const Call& call) {
    auto answer = ::MakeAnswer<Answer>(call.player());
    FillAnswer(call, answer);
    return answer;
}

void AddExp(const Call& call, int guild, int exp);
void AddFacilityExp(const Call& call, int guild, int facility, int exp);

}  // namespace GuildRecords
