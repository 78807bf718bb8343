/*
 * Keeps one row for each player with the start of the game that signed in last and the start that
 * saved last, and compares requests with the former.
 */
#include "server/game_starts.h"

#include "server/database.h"

void GameStarts::SignIn(Database& database, int64_t player, std::string_view start) {
    // On a conflict `saved_by` stays untouched, because signing in doesn't mean that this start
    // has saved.
    database.Run(R"(INSERT INTO player_starts (player, start, saved_by) VALUES (?, ?, '')
                    ON CONFLICT (player) DO UPDATE SET start = excluded.start)",
                 {player, start});
}

bool GameStarts::IsPlaying(Database& database, int64_t player, std::string_view start) {
    return OriginOf(database, player).start == start;
}

void GameStarts::RecordSave(Database& database, int64_t player) {
    // The last condition spares repeated saves of the same start a write.
    database.Run("UPDATE player_starts SET saved_by = start WHERE player = ? AND saved_by <> start",
                 {player});
}

cOrigin GameStarts::OriginOf(Database& database, int64_t player) {
    const auto rows = database.Run("SELECT start, saved_by FROM player_starts WHERE player = ?", {player});
    return rows.empty() ? cOrigin() : cOrigin{rows[0].Text(0), rows[0].Text(1)};
}
