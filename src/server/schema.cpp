#include "server/schema.h"

#include <fmt/format.h>

#include <iterator>

#include "server/database.h"

namespace {

// The changes of the tables from version to version. A database stores how many of them it has had
// ("user_version").
//
// To change the tables, add a migration at the end. Never change one that players' databases may have had
// already, because they won't run it again. `tests/server/schema_test.cpp` opens databases of earlier
// versions.
//
// Values of a single player are fields of Player and need no table. A new table that names a player needs
// the column `player INTEGER … REFERENCES player_cards ON DELETE CASCADE`, so that its rows are deleted with
// the player.
constexpr const char* Migrations[] = {
    // 1. Databases from before the migrations were numbered have these tables already.
    R"(CREATE TABLE IF NOT EXISTS players (
           account TEXT NOT NULL, server INTEGER NOT NULL, code TEXT NOT NULL, name TEXT NOT NULL,
           document TEXT NOT NULL, PRIMARY KEY (account, server));
       CREATE INDEX IF NOT EXISTS players_by_code ON players (server, code);
       CREATE INDEX IF NOT EXISTS players_by_name ON players (server, name);

       -- Documents that couldn't be read, for whoever can mend them.
       CREATE TABLE IF NOT EXISTS damaged_players (
           account TEXT NOT NULL, server INTEGER NOT NULL, document TEXT NOT NULL);

       -- The last answers to requests that changed something, in the order of their `number`.
       CREATE TABLE IF NOT EXISTS answers (
           number INTEGER PRIMARY KEY, account TEXT NOT NULL, server INTEGER NOT NULL, request TEXT NOT NULL,
           answer TEXT NOT NULL, UNIQUE (account, server, request),
           FOREIGN KEY (account, server) REFERENCES players ON DELETE CASCADE))",

    // 2. The cards, with what others see of a player: see player_cards.h. Existing players get theirs when
    // the server starts. Dates are in ticks.
    R"(CREATE TABLE player_cards (
           player INTEGER PRIMARY KEY AUTOINCREMENT, account TEXT NOT NULL, server INTEGER NOT NULL,
           code TEXT NOT NULL, name TEXT NOT NULL, level INTEGER NOT NULL, icon INTEGER NOT NULL,
           title INTEGER NOT NULL, outfit INTEGER NOT NULL, weapon INTEGER NOT NULL, stage INTEGER NOT NULL,
           seen_at INTEGER NOT NULL, stand_in INTEGER NOT NULL,
           UNIQUE (account, server), UNIQUE (server, code), UNIQUE (server, name),
           FOREIGN KEY (account, server) REFERENCES players ON DELETE CASCADE);
       DROP INDEX players_by_code;
       DROP INDEX players_by_name;
       ALTER TABLE players DROP COLUMN code;
       ALTER TABLE players DROP COLUMN name)",

    // 3. The device on which a player plays now, and the one that saved last. Save files from before
    // `files_count_since` are outdated.
    R"(CREATE TABLE player_devices (
           player INTEGER PRIMARY KEY REFERENCES player_cards ON DELETE CASCADE, device TEXT NOT NULL,
           saved_by TEXT NOT NULL, files_count_since INTEGER NOT NULL))",

    // 4. The heroes that others fight in the arena; `stage` is the highest one that the player has
    // cleared, counted through all areas. `stand_in_days` has the day on which each server got its stand-ins,
    // moved on by the days on which no player came, and the day of their last update.
    R"(CREATE TABLE arena_fighters (
           player INTEGER PRIMARY KEY REFERENCES player_cards ON DELETE CASCADE, server INTEGER NOT NULL,
           fighter TEXT NOT NULL, stage INTEGER NOT NULL, points INTEGER NOT NULL,
           reached_at INTEGER NOT NULL);
       CREATE INDEX arena_by_points ON arena_fighters (server, points DESC, reached_at, player);
       CREATE INDEX arena_by_stage ON arena_fighters (server, stage);
       CREATE TABLE stand_in_days (
           server INTEGER PRIMARY KEY, begun_at INTEGER NOT NULL, day INTEGER NOT NULL))",

    // 5. The best scores of the arcade's seasons, each named by the start of its week.
    R"(CREATE TABLE arcade_scores (
           player INTEGER NOT NULL REFERENCES player_cards ON DELETE CASCADE, server INTEGER NOT NULL,
           season INTEGER NOT NULL, points TEXT NOT NULL, reached_at INTEGER NOT NULL,
           PRIMARY KEY (player, season));
       CREATE INDEX arcade_by_points ON arcade_scores (server, season, points DESC, reached_at, player))",

    // 6. Guilds, their members and the requests to join them. A role is an eAuthentication. `guild_standing`
    // has the result of a player's last request, and the result and the role that he already knows of. A
    // season is named by the start of its week. Raids outlive their guild, because its members may still
    // claim rewards. `guild_day` is the last day for which stand-ins have acted in guilds.
    R"(CREATE TABLE guilds (
           id INTEGER PRIMARY KEY AUTOINCREMENT, server INTEGER NOT NULL, name TEXT NOT NULL,
           lower_name TEXT NOT NULL, notice TEXT NOT NULL, icon INTEGER NOT NULL, color INTEGER NOT NULL,
           join_type INTEGER NOT NULL, exp INTEGER NOT NULL DEFAULT 0, gun_exp INTEGER NOT NULL DEFAULT 0,
           aid_exp INTEGER NOT NULL DEFAULT 0, food_exp INTEGER NOT NULL DEFAULT 0,
           cash_exp INTEGER NOT NULL DEFAULT 0, UNIQUE (server, lower_name));
       CREATE TABLE guild_members (
           player INTEGER PRIMARY KEY REFERENCES player_cards ON DELETE CASCADE,
           guild INTEGER NOT NULL REFERENCES guilds ON DELETE CASCADE, role INTEGER NOT NULL,
           joined_at INTEGER NOT NULL, message TEXT NOT NULL DEFAULT '', check_ins INTEGER NOT NULL DEFAULT 0,
           checked_day INTEGER NOT NULL DEFAULT 0, quest_day INTEGER NOT NULL DEFAULT 0);
       CREATE INDEX guild_members_by_guild ON guild_members (guild);
       CREATE UNIQUE INDEX guild_leaders ON guild_members (guild) WHERE role = 2;
       CREATE TABLE guild_applications (
           id INTEGER PRIMARY KEY AUTOINCREMENT,
           player INTEGER NOT NULL UNIQUE REFERENCES player_cards ON DELETE CASCADE,
           guild INTEGER NOT NULL REFERENCES guilds ON DELETE CASCADE, made_at INTEGER NOT NULL);
       CREATE INDEX guild_applications_by_guild ON guild_applications (guild, id);
       CREATE TABLE guild_standing (
           player INTEGER PRIMARY KEY REFERENCES player_cards ON DELETE CASCADE, join_state INTEGER NOT NULL,
           told_state INTEGER NOT NULL, told_role INTEGER NOT NULL, rejoin_at INTEGER NOT NULL);
       CREATE TABLE guild_bans (
           guild INTEGER NOT NULL REFERENCES guilds ON DELETE CASCADE,
           player INTEGER NOT NULL REFERENCES player_cards ON DELETE CASCADE, until INTEGER NOT NULL,
           PRIMARY KEY (guild, player));
       CREATE TABLE raid_points (
           season INTEGER NOT NULL, guild INTEGER NOT NULL,
           player INTEGER NOT NULL REFERENCES player_cards ON DELETE CASCADE, points INTEGER NOT NULL,
           tries INTEGER NOT NULL, last_at INTEGER NOT NULL, final_place INTEGER NOT NULL DEFAULT 0,
           claimed INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (season, guild, player));
       CREATE INDEX raid_points_by_player ON raid_points (player, season);
       CREATE TABLE raid_results (
           season INTEGER NOT NULL, server INTEGER NOT NULL, guild INTEGER NOT NULL, rank INTEGER NOT NULL,
           points INTEGER NOT NULL, name TEXT NOT NULL, icon INTEGER NOT NULL, color INTEGER NOT NULL,
           level INTEGER NOT NULL, PRIMARY KEY (season, guild));
       ALTER TABLE stand_in_days ADD COLUMN guild_day INTEGER NOT NULL DEFAULT 0)",

    // 7. The chat of each server. Reports outlive the messages, so they keep a copy, and name players by
    // their codes.
    R"(CREATE TABLE chat_messages (
           id INTEGER PRIMARY KEY AUTOINCREMENT, server INTEGER NOT NULL,
           player INTEGER NOT NULL REFERENCES player_cards ON DELETE CASCADE, name TEXT NOT NULL,
           icon INTEGER NOT NULL, title INTEGER NOT NULL, language INTEGER NOT NULL, text TEXT NOT NULL,
           sent_at INTEGER NOT NULL);
       CREATE INDEX chat_by_server ON chat_messages (server, id);
       CREATE TABLE chat_reports (
           message INTEGER NOT NULL, server INTEGER NOT NULL, reporter TEXT NOT NULL, author TEXT NOT NULL,
           text TEXT NOT NULL, reason TEXT NOT NULL, note TEXT NOT NULL, made_at INTEGER NOT NULL,
           PRIMARY KEY (message, reporter));
       CREATE INDEX chat_reports_by_reporter ON chat_reports (server, reporter, made_at))",

    // 8. The scores of all rankings: see ranking.h. `points` is filled up to 60 digits with zeros in front,
    // so that it sorts as a text. `leading` is its beginning, up to the second digit after these zeros.
    // `score_counts` has the number of scores that share it, so that a rank is found without counting each
    // better score.
    R"(CREATE TABLE scores (
           player INTEGER NOT NULL REFERENCES player_cards ON DELETE CASCADE, server INTEGER NOT NULL,
           ranking TEXT NOT NULL, points TEXT NOT NULL, reached_at INTEGER NOT NULL,
           leading TEXT AS (SUBSTR(points, 1, LENGTH(points) - LENGTH(LTRIM(points, '0')) + 2)),
           PRIMARY KEY (player, ranking));
       CREATE INDEX scores_by_points ON scores (server, ranking, points DESC, reached_at, player);
       CREATE TABLE score_counts (
           server INTEGER NOT NULL, ranking TEXT NOT NULL, leading TEXT NOT NULL, scores INTEGER NOT NULL,
           PRIMARY KEY (server, ranking, leading)) WITHOUT ROWID;
       CREATE TRIGGER score_comes AFTER INSERT ON scores BEGIN
           INSERT INTO score_counts VALUES (NEW.server, NEW.ranking, NEW.leading, 1)
           ON CONFLICT DO UPDATE SET scores = scores + 1;
       END;
       CREATE TRIGGER score_goes AFTER DELETE ON scores BEGIN
           UPDATE score_counts SET scores = scores - 1
           WHERE server = OLD.server AND ranking = OLD.ranking AND leading = OLD.leading;
       END;
       INSERT INTO scores SELECT player, server, 'arena', PRINTF('%060d', MAX(points, 0)), reached_at
                          FROM arena_fighters;
       INSERT INTO scores SELECT player, server, 'arcade ' || season, points, reached_at FROM arcade_scores;
       DROP TABLE arcade_scores;
       DROP INDEX arena_by_points;
       ALTER TABLE arena_fighters DROP COLUMN points;
       ALTER TABLE arena_fighters DROP COLUMN reached_at)",

    // 9. The points of each guild in a season, so that the ranking needn't add up those of the members.
    R"(CREATE TABLE raid_totals (
           season INTEGER NOT NULL, server INTEGER NOT NULL,
           guild INTEGER NOT NULL REFERENCES guilds ON DELETE CASCADE, points INTEGER NOT NULL,
           last_at INTEGER NOT NULL, PRIMARY KEY (season, guild));
       CREATE INDEX raid_totals_by_points ON raid_totals (season, server, points DESC, last_at, guild);
       INSERT INTO raid_totals SELECT season, server, guild, SUM(points), MAX(last_at)
                               FROM raid_points JOIN guilds ON guilds.id = guild GROUP BY season, guild)",

    // 10. `visited_at` is when any member of the guild last played, to the minute (600000000 ticks). With the
    // indexes, lists of guilds needn't be sorted.
    R"(ALTER TABLE guilds ADD COLUMN visited_at INTEGER NOT NULL DEFAULT 0;
       UPDATE guilds SET visited_at = COALESCE((SELECT MAX(seen_at) FROM guild_members
                                                JOIN player_cards USING (player) WHERE guild = guilds.id), 0);
       CREATE INDEX guilds_by_visit ON guilds (server, visited_at DESC);
       CREATE INDEX guilds_by_exp ON guilds (server, exp DESC);
       CREATE TRIGGER guild_is_joined AFTER INSERT ON guild_members BEGIN
           UPDATE guilds SET visited_at = MAX(visited_at, (SELECT seen_at FROM player_cards
                                                           WHERE player = NEW.player))
           WHERE id = NEW.guild;
       END;
       CREATE TRIGGER guild_is_visited AFTER UPDATE OF seen_at ON player_cards BEGIN
           UPDATE guilds SET visited_at = NEW.seen_at
           WHERE id = (SELECT guild FROM guild_members WHERE player = NEW.player)
                 AND visited_at <= NEW.seen_at - 600000000;
       END)",

    // 11. A row of `score_counts` is deleted with its last score.
    R"(DROP TRIGGER score_goes;
       CREATE TRIGGER score_goes AFTER DELETE ON scores BEGIN
           UPDATE score_counts SET scores = scores - 1
           WHERE server = OLD.server AND ranking = OLD.ranking AND leading = OLD.leading;
           DELETE FROM score_counts
           WHERE server = OLD.server AND ranking = OLD.ranking AND leading = OLD.leading AND scores = 0;
       END;
       DELETE FROM score_counts WHERE scores = 0)",

    // 12. `place` sorts fighters by stage and player, so that a query can begin at any of them.
    R"(ALTER TABLE arena_fighters ADD COLUMN place INTEGER AS (stage << 32 | player);
       DROP INDEX arena_by_stage;
       CREATE INDEX arena_by_place ON arena_fighters (server, place))",

    // 13. The current start of the game, in place of the device: see game_starts.h.
    R"(ALTER TABLE player_devices RENAME TO player_starts;
       ALTER TABLE player_starts RENAME COLUMN device TO start;
       ALTER TABLE player_starts DROP COLUMN files_count_since;
       UPDATE player_starts SET saved_by = '')",
};

}  // namespace

void MigrateDatabase(Database& database) {
    Database::Transaction transaction(database);
    const int64_t finished = database.Run("PRAGMA user_version")[0].Number(0);
    if (finished > std::ssize(Migrations))
        throw DatabaseError("the database is from a later version of the game");
    for (int64_t index = finished; index < std::ssize(Migrations); index++)
        database.RunAll(Migrations[index]);
    database.RunAll(fmt::format("PRAGMA user_version = {}", std::size(Migrations)));
    transaction.Commit();
}
