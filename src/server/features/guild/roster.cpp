/*
 * Keeps three tables in step: guild_applications holds open requests, guild_members holds who is
 * in which guild with which role, and guild_standing holds what each player is and what he knows
 * about it. Functions that add, remove or decline someone change the first two tables and then end
 * in SaveJoinState, so a standing row follows each such change. Leadership goes through SetLeader,
 * which changes roles only. Nothing here opens a transaction, and most functions run several
 * statements that belong together.
 */
#include "server/features/guild/roster.h"

#include <fmt/format.h>

namespace {

constexpr int DaysToDecide = 3;
constexpr int MaxDaysOfAbsence = 7;

// `told_state` is the state that the player knows. It stays the same when others decide, until he opens the
// guild screen and sees the news. `told_role` changes at once, so that the screen doesn't also announce a new
// role to a player who was accepted or banished.
void SaveJoinState(Database& database, int64_t player, eJoin state, eAuthentication role,
                   Roster::DecidedBy decidedBy) {
    // A new row written by others gets told_state 0, as there is no earlier state that the player
    // could know. In an existing row, rejoin_at is left as it is.
    database.Run(R"(INSERT INTO guild_standing (player, join_state, told_state, told_role, rejoin_at)
                    VALUES (?1, ?2, iif(?4, ?2, 0), ?3, 0)
                    ON CONFLICT (player) DO UPDATE
                    SET join_state = ?2, told_state = iif(?4, ?2, told_state), told_role = ?3)",
                 {player, int(state), int(role), decidedBy == Roster::DecidedBy::Player});
}

// Replaces the guild's leader. Role 2 (Owner) is the leader, and 0 (Normal) an ordinary member.
void SetLeader(Database& database, int guild, int64_t leader) {
    // The old leader must lose his role first. In the opposite order this statement would also
    // demote the new leader, and the guild would have none. If both are the same player, nothing
    // changes in the end.
    database.Run("UPDATE guild_members SET role = 0 WHERE guild = ? AND role = 2", {guild});
    database.Run("UPDATE guild_members SET role = 2 WHERE player = ?", {leader});
}

}  // namespace

void Roster::AddRequest(Database& database, int64_t player, int guild, DateTime now) {
    database.Run("INSERT INTO guild_applications (player, guild, made_at) VALUES (?, ?, ?)",
                 {player, guild, now.Ticks()});
    SaveJoinState(database, player, eJoin::NotJoined, eAuthentication::None, DecidedBy::Player);
}

void Roster::AddMember(Database& database, int64_t player, int guild, eAuthentication role, DateTime now,
                       DecidedBy decidedBy) {
    // Removes his requests to all guilds, not just to this one, because a member has none open.
    database.Run("DELETE FROM guild_applications WHERE player = ?", {player});
    database.Run("INSERT INTO guild_members (player, guild, role, joined_at) VALUES (?, ?, ?, ?)",
                 {player, guild, int(role), now.Ticks()});
    SaveJoinState(database, player, eJoin::Joined, role, decidedBy);
}

void Roster::RemoveMember(Database& database, int64_t player, eJoin newState, DecidedBy decidedBy) {
    database.Run("DELETE FROM guild_members WHERE player = ?", {player});
    SaveJoinState(database, player, newState, eAuthentication::None, decidedBy);
}

int Roster::DeclineRequests(Database& database, const std::string& condition,
                            const std::vector<Database::Value>& values) {
    // RETURNING gives the players whose requests were deleted, so that exactly these are marked as
    // refused. The condition becomes part of the SQL text, so callers pass changing values only
    // through `values`.
    const auto declined = database.Run(
        fmt::format("DELETE FROM guild_applications WHERE {} RETURNING player", condition), values);
    for (const auto& row : declined)
        SaveJoinState(database, row.Number(0), eJoin::Refused, eAuthentication::None, DecidedBy::Others);
    return int(declined.size());
}

void Roster::DeclineOldRequests(Database& database, DateTime now) {
    DeclineRequests(database, "made_at <= ?", {now.AddDays(-DaysToDecide).Ticks()});
}

void Roster::DeleteGuild(Database& database, int guild) {
    // Comes before the guild is deleted, so that the applicants are told of a refusal and their
    // requests don't just vanish.
    DeclineRequests(database, "guild = ?", {guild});
    database.Run("DELETE FROM guilds WHERE id = ?", {guild});
}

void Roster::HandOverLeadership(Database& database, int guild, int64_t from, int64_t to) {
    SetLeader(database, guild, to);
    // Only the old leader's told_role is updated, since he made the decision himself. The new
    // leader's stays behind his real role, which leaves the news for him.
    SaveJoinState(database, from, eJoin::Joined, eAuthentication::Normal, DecidedBy::Player);
}

void Roster::ReplaceDeletedLeader(Database& database, int guild) {
    const auto members = database.Run(
        R"(SELECT player, role FROM guild_members JOIN player_cards USING (player)
           WHERE guild = ? ORDER BY role = 2 DESC, stand_in, role DESC, seen_at DESC
           LIMIT 1)",
        {guild});
    if (members.empty())
        DeleteGuild(database, guild);
    else
        SetLeader(database, guild, members[0].Number(0));
}

void Roster::ReplaceAbsentLeader(Database& database, int guild, int64_t caller, DateTime now) {
    const int64_t lately = now.AddDays(-MaxDaysOfAbsence).Ticks();
    const auto seen = database.Run(
        R"(SELECT player, role FROM guild_members JOIN player_cards USING (player)
           WHERE guild = ?1 AND (seen_at > ?2 OR player = ?3)
           AND (stand_in = 0 OR role = 2)
           ORDER BY role DESC, player = ?3 DESC, seen_at DESC LIMIT 1)",
        {guild, lately, caller});
    constexpr auto leader = int(eAuthentication::Owner);
    // The highest role sorts first, so any other role here means that the leader wasn't seen. If
    // nobody was, the guild keeps its leader.
    if (!seen.empty() && seen[0].Number(1) != leader) SetLeader(database, guild, seen[0].Number(0));
}
