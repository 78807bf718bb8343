/*
 * Lets officers work through the requests to join, and lets the leader change roles and banish
 * members. The public functions first look up the caller's membership and pass it to CheckRole, so
 * the guild they act on is the caller's own and isn't taken from the request. Joining, leaving and
 * a change of leader go through Roster, while other role changes and bans are written here.
 * Answers are built after the writes, so that they show the new state.
 */
#include "server/features/guild/guild_management.h"

#include <fmt/format.h>

#include "data/records/answers/guild.h"
#include "data/rules/guild_rules.h"
#include "server/features/guild/guild_records.h"
#include "server/features/guild/roster.h"

namespace {

constexpr int ShownRequests = 100;

// Returns the requests with the lowest ids first, up to the limit. Once some are decided, the next
// list has room for later ones.
std::vector<dGuildJoin> RequestsTo(const Call& call, int guild) {
    std::vector<dGuildJoin> requests;
    for (const auto& row : call.database.Run(
             fmt::format("SELECT {}, id FROM guild_applications JOIN player_cards USING (player) "
                         "WHERE guild = ? ORDER BY id LIMIT ?",
                         PlayerCard::Columns),
             {guild, ShownRequests})) {
        auto& request = requests.emplace_back(PlayerCard::FromRow(row).ToRecord<dGuildJoin>());
        // The query selects `id` after the card's columns, so its index is their count.
        request.id = int(row.Number(PlayerCard::ColumnCount));
    }
    return requests;
}

// Returns NONE if the caller has at least this role in his guild, or the reason for refusing his request.
eErrorCode CheckRole(const std::optional<GuildRecords::Membership>& membership, eAuthentication minRole) {
    if (!membership) return eErrorCode::GUILD_NO_GUILDJOINED;
    // Compares the values of the roles, so the enum has to list them from the lowest to the
    // highest, with Normal before Manager and Manager before Owner.
    return membership->role < minRole ? eErrorCode::GUILD_NO_AUTH : eErrorCode::NONE;
}

// What Appoint and Banish need to know about their target. Requests name a player by his code, but
// the tables of members and bans use `player`.
struct Member {
    int64_t player = 0;
    eAuthentication role = eAuthentication::Normal;
};

// Searches only the given guild, so the code of somebody in another guild gives the same empty
// result as an unknown code.
std::optional<Member> Find(const Call& call, int guild, const std::string& code) {
    const auto rows = call.database.Run(
        R"(SELECT player, role FROM guild_members JOIN player_cards USING (player)
           WHERE guild = ? AND code = ?)",
        {guild, code});
    if (rows.empty()) return {};
    return Member{rows[0].Number(0), static_cast<eAuthentication>(rows[0].Number(1))};
}

int CountOfficers(const Call& call, int guild) {
    // COUNT gives one row even if there are no officers, so the first row can be read without a
    // check.
    return int(call.database
                   .Run("SELECT COUNT(*) FROM guild_members WHERE guild = ? AND role = ?",
                        {guild, int(eAuthentication::Manager)})[0]
                   .Number(0));
}

}  // namespace

Reply<nGuildJoinListReturn> GuildManagement::ListRequests(Call& call, const nIdCnt&) {
    const auto membership = GuildRecords::MembershipOf(call);
    if (const auto refusal = CheckRole(membership, eAuthentication::Manager); refusal != eErrorCode::NONE)
        return refusal;
    // Has to run before the list is read, or the requests that it declines would still be shown.
    Roster::DeclineOldRequests(call.database, call.now);
    return nGuildJoinListReturn{.joinList = RequestsTo(call, membership->guild)};
}

Reply<nGuildJoinListReturn> GuildManagement::DecideRequests(Call& call, const nIdsStatRequest& request) {
    constexpr int accept = 1, decline = 2;
    const auto membership = GuildRecords::MembershipOf(call);
    if (const auto refusal = CheckRole(membership, eAuthentication::Manager); refusal != eErrorCode::NONE)
        return refusal;
    const auto& ids = request.ids;
    const bool single = ids.size() == 1;
    if (ids.empty() || (request.status != decline && (request.status != accept || !single)))
        return eErrorCode::INVALID_DATA;
    Roster::DeclineOldRequests(call.database, call.now);
    nGuildJoinListReturn answer;
    if (request.status == accept) {
        // The condition on the guild keeps an officer from accepting a request to another guild by
        // its id.
        const auto applicants = call.database.Run(
            "SELECT player FROM guild_applications WHERE id = ? AND guild = ?", {ids[0], membership->guild});
        if (applicants.empty()) return eErrorCode::GUILD_NO_JOIN;
        const cGuild guild = GuildRecords::Guild(call, membership->guild);
        // The applicant isn't counted yet, so a guild of 30 places refuses him at 30 members and
        // takes him at 29.
        if (guild.memberCnt >= GuildRecords::MaxMembers(call, guild)) return eErrorCode::GUILD_JOIN_FULL;
        const int64_t player = applicants[0].Number(0);
        Roster::AddMember(call.database, player, membership->guild, eAuthentication::Normal, call.now,
                          Roster::DecidedBy::Others);
        answer.member = call.cards.CardOf(player)->ToRecord<cGuildMember>();
    } else {
        int declined = 0;
        for (const int id : ids)
            declined +=
                Roster::DeclineRequests(call.database, "id = ? AND guild = ?", {id, membership->guild});
        // A single request that is gone is an error, so that the officer learns about it. A longer
        // list skips such ids: if one of three is gone, the other two are declined and the call
        // succeeds.
        if (single && declined == 0) return eErrorCode::GUILD_NO_JOIN;
    }
    answer.joinList = RequestsTo(call, membership->guild);
    return answer;
}

Reply<nGuildSimpleReturn> GuildManagement::Appoint(Call& call, const nUserCode& request) {
    using enum eAuthentication;
    const auto membership = GuildRecords::MembershipOf(call);
    if (const auto refusal = CheckRole(membership, Owner); refusal != eErrorCode::NONE) return refusal;
    if (request.auth < Normal || request.auth > Owner) return eErrorCode::INVALID_DATA;
    const auto member = Find(call, membership->guild, request.userCode);
    if (!member) return eErrorCode::GUILD_NO_USER;
    // The leader can't change his own role, which could leave the guild without a leader. He gives
    // it up by appointing somebody else as Owner.
    if (member->player == call.card.player) return eErrorCode::GUILD_NO_AUTH;
    // Only a promotion from Normal needs a free place. An officer who is appointed again is
    // already in the count, so he isn't refused when all places are taken.
    if (request.auth == Manager && member->role == Normal &&
        CountOfficers(call, membership->guild) >= GuildRules::MaxOfficers)
        return eErrorCode::GUILD_NOMINATE_FULL;
    // A new leader also concerns the old one, so this case passes both players to Roster. The
    // plain update below changes a single row.
    if (request.auth == Owner)
        Roster::HandOverLeadership(call.database, membership->guild, call.card.player, member->player);
    else
        call.database.Run("UPDATE guild_members SET role = ? WHERE player = ?",
                          {int(request.auth), member->player});
    return GuildRecords::MakeAnswer<nGuildSimpleReturn>(call);
}

Reply<nGuildSimpleReturn> GuildManagement::Banish(Call& call, const nUserCode& request) {
    constexpr int banDays = 7;
    const auto membership = GuildRecords::MembershipOf(call);
    if (const auto refusal = CheckRole(membership, eAuthentication::Owner); refusal != eErrorCode::NONE)
        return refusal;
    if (!GuildRules::IsBanishingAllowed(call.now)) return eErrorCode::GUILD_BANISH_TIME;
    const auto member = Find(call, membership->guild, request.userCode);
    if (!member) return eErrorCode::GUILD_NO_USER;
    if (member->player == call.card.player) return eErrorCode::GUILD_NO_AUTH;
    Roster::RemoveMember(call.database, member->player, eJoin::Banished, Roster::DecidedBy::Others);
    // There is one row for each guild and player, so a second ban replaces the end of the first
    // instead of failing. The ban counts from this call and holds only for this guild. The
    // conflict clause needs a unique key on both columns.
    call.database.Run(R"(INSERT INTO guild_bans (guild, player, until) VALUES (?, ?, ?)
                         ON CONFLICT (guild, player) DO UPDATE SET until = excluded.until)",
                      {membership->guild, member->player, call.now.AddDays(banDays).Ticks()});
    return GuildRecords::MakeAnswer<nGuildSimpleReturn>(call);
}
