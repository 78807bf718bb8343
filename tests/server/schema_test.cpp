/*
 * Checks that MigrateDatabase brings older databases to the present tables and keeps their
 * players, answers and scores. The tests build an old database with SQL, migrate it, and then read
 * it through PlayerStore, PlayerCards and Ranking, which expect the new tables. Old players get
 * their cards in a separate step after the migration, WriteMissingCards. Another test reads an old
 * saved player and writes it again, to see that no field is lost on the way.
 */
#include "server/schema.h"

#include <set>

#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "engine/base/json.h"
#include "server/player_store.h"
#include "server/ranking.h"

namespace {

// The tables of a database from before the migrations were numbered.
constexpr const char* OldTables = R"(
    CREATE TABLE players (
        account TEXT NOT NULL, server INTEGER NOT NULL, code TEXT NOT NULL, name TEXT NOT NULL,
        document TEXT NOT NULL, PRIMARY KEY (account, server));
    CREATE INDEX players_by_code ON players (server, code);
    CREATE INDEX players_by_name ON players (server, name);
    CREATE TABLE damaged_players (account TEXT NOT NULL, server INTEGER NOT NULL, document TEXT NOT NULL);
    CREATE TABLE answers (
        number INTEGER PRIMARY KEY, account TEXT NOT NULL, server INTEGER NOT NULL, request TEXT NOT NULL,
        answer TEXT NOT NULL, UNIQUE (account, server, request),
        FOREIGN KEY (account, server) REFERENCES players ON DELETE CASCADE);)";

// Returns the types and names of all tables, indexes and triggers.
std::vector<std::string> SchemaOf(Database& database) {
    // The order by type and name makes two databases comparable even if their tables were created
    // in a different order.
    std::vector<std::string> names;
    for (const auto& row : database.Run("SELECT type || ' ' || name FROM sqlite_master ORDER BY type, name"))
        names.push_back(row.Text(0));
    return names;
}

class SchemaTest : public testing::Test {
protected:
    // Fills the five columns of the old players table, so it must be called after OldTables has
    // run and before the migration, which leaves that table with only three columns. The code and
    // the name are both in columns and in the document, as the cards must later agree with the
    // document.
    void AddOldPlayer(const char* account, const char* code, const char* name) {
        Player player;
        player.play.playUser = cPlayData{
            .userCode = code, .playerName = name, .playerLv = 17, .clearStage = 305, .lastTime = LastTime};
        const std::string document = Json::Write(FieldsOf<Player>(), &player, Json::Form::Saved);
        database_.Run("INSERT INTO players VALUES (?, 1, ?, ?, ?)", {account, code, name, document});
    }

    static inline const DateTime LastTime{2026, 3, 12, 9};
    // The cards and the store are built from this database, so it must be declared before them. It
    // has no tables at that point, so a test must migrate it before it uses either of them.
    Database database_{Database::InMemory, false};
    PlayerCards cards_{database_};
    // Player cards contain the outfit, so each player needs one.
    PlayerStore players_{database_, cards_, [](Player& player) {
                             if (!player.play.playCostumeInfo) player.play.playCostumeInfo.emplace();
                         }};
    Random random_;
};

TEST_F(SchemaTest, ADatabaseFromBeforeTheNumberedMigrationsIsUpdated) {
    database_.RunAll(OldTables);
    AddOldPlayer("anna", "C0DE", "Anna");
    // The document '{' is no valid JSON, and the migration must carry it over without reading it.
    database_.RunAll(R"(INSERT INTO damaged_players VALUES ('bert', 2, '{');
                        INSERT INTO answers VALUES (7, 'anna', 1, 'first', '{"sid":1}'))");
    MigrateDatabase(database_);
    // A database that was empty before its migration shows which tables, indexes and triggers the
    // old one must end up with.
    Database fresh(Database::InMemory, false);
    MigrateDatabase(fresh);
    EXPECT_EQ(SchemaOf(database_), SchemaOf(fresh));
    EXPECT_EQ(players_.Load({"anna", 1})->play.playUser->playerLv, 17);
    EXPECT_EQ(players_.FindAnswer({"anna", 1}, "first"), R"({"sid":1})");
    EXPECT_EQ(database_.Run("SELECT document FROM damaged_players")[0].Text(0), "{");

    MigrateDatabase(database_);  // Each migration runs only once.
    // In the old tables, answers are deleted together with their player. The migrated tables must
    // still do this.
    players_.Erase({"anna", 1});
    EXPECT_TRUE(database_.Run("SELECT * FROM answers").empty());
}

TEST_F(SchemaTest, OldPlayersGetCardsWithUniqueCodesAndNames) {
    database_.RunAll(OldTables);
    // Neither codes nor made-up names such as BWK1234 were unique.
    AddOldPlayer("anna", "1", "BWK1234");
    // Bert shares his name with Anna and his code with Cleo. Whoever comes first keeps what is
    // shared, so Bert keeps code 2 but gets a new name, and Cleo keeps her name but gets a new
    // code.
    AddOldPlayer("bert", "2", "BWK1234");
    AddOldPlayer("cleo", "2", "Cleo");
    AddOldPlayer("dora", "4", "BWK1234\u200b");  // Names can't have invisible characters.
    AddOldPlayer("~robot", "5", "Robo");         // The accounts of stand-ins begin with "~".
    database_.Run("INSERT INTO players VALUES ('eve', 1, '', '', '{')");  // A damaged player.
    MigrateDatabase(database_);
    // The second round is like another start of the server, when the cards are already there. It
    // must not give anyone a second card or fail on them.
    for (int start = 0; start < 2; start++) players_.WriteMissingCards(random_);

    const PlayerCard anna = *cards_.CardOf({"anna", 1});
    EXPECT_EQ(anna.code, "1");
    EXPECT_EQ(anna.name, "BWK1234");
    EXPECT_EQ(anna.level, 17);
    EXPECT_EQ(anna.stage, 305);
    EXPECT_EQ(anna.seenAt, LastTime);
    EXPECT_FALSE(anna.standIn);
    EXPECT_TRUE(cards_.FindByCode(1, "5")->standIn);
    EXPECT_EQ(players_.FindByCode(1, "5")->play.playUser->playerName, "Robo");
    std::vector<std::string> codes, names;
    // A new code or name must be written to the card and to the player's document, or the two
    // would contradict each other.
    for (const char* account : {"anna", "bert", "cleo", "dora"}) {
        const PlayerCard card = *cards_.CardOf({account, 1});
        const Player player = *players_.Load({account, 1});
        EXPECT_EQ(player.play.playUser->userCode, card.code);
        EXPECT_EQ(player.play.playUser->playerName, card.name);
        codes.push_back(card.code);
        names.push_back(card.name);
    }
    // The lists are in the order of the accounts above, so 1 is Bert, 2 is Cleo and 3 is Dora.
    // These checks must come before the lists are sorted.
    EXPECT_EQ(codes[1], "2");
    EXPECT_EQ(names[2], "Cleo");
    EXPECT_NE(names[3], "BWK1234\u200b");
    for (auto* texts : {&codes, &names}) {
        // Sorting puts equal texts next to each other, so adjacent_find reaches the end only if
        // all of them differ.
        std::ranges::sort(*texts);
        EXPECT_EQ(std::ranges::adjacent_find(*texts), texts->end());
    }
    // A damaged player gets no card and doesn't keep the others from getting theirs. Loading it
    // throws, so it can't be mistaken for a player who doesn't exist.
    EXPECT_FALSE(cards_.CardOf({"eve", 1}));
    EXPECT_THROW(players_.Load({"eve", 1}), DamagedPlayer);
}

// Before the eighth migration, the scores of the arena were in the table of its fighters, those of the arcade
// had a table of their own, and the sums of a guild's raid points weren't stored.
TEST_F(SchemaTest, OldScoresKeepTheirRanks) {
    MigrateDatabase(database_);
    // The database is first brought up to date to get this list, then taken back to version 7 and
    // migrated again. A new migration that adds tables, columns or indexes must also be undone
    // below, or it would meet its own results when it runs a second time.
    const std::vector<std::string> tables = SchemaOf(database_);
    // Undoes the migrations from the eighth on.
    database_.RunAll(R"(
        DROP TABLE scores;
        DROP TABLE score_counts;
        DROP TABLE raid_totals;
        DROP TRIGGER guild_is_joined;
        DROP TRIGGER guild_is_visited;
        DROP INDEX guilds_by_visit;
        DROP INDEX guilds_by_exp;
        ALTER TABLE guilds DROP COLUMN visited_at;
        DROP INDEX arena_by_place;
        ALTER TABLE arena_fighters DROP COLUMN place;
        CREATE INDEX arena_by_stage ON arena_fighters (server, stage);
        DROP TABLE player_starts;
        CREATE TABLE player_devices (
            player INTEGER PRIMARY KEY REFERENCES player_cards ON DELETE CASCADE, device TEXT NOT NULL,
            saved_by TEXT NOT NULL, files_count_since INTEGER NOT NULL);
        ALTER TABLE arena_fighters ADD COLUMN points INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE arena_fighters ADD COLUMN reached_at INTEGER NOT NULL DEFAULT 0;
        CREATE INDEX arena_by_points ON arena_fighters (server, points DESC, reached_at, player);
        CREATE TABLE arcade_scores (
            player INTEGER NOT NULL REFERENCES player_cards ON DELETE CASCADE, server INTEGER NOT NULL,
            season INTEGER NOT NULL, points TEXT NOT NULL, reached_at INTEGER NOT NULL,
            PRIMARY KEY (player, season));
        PRAGMA user_version = 7)");
    // This is 10 to the power of 59, far beyond the 64 bits of an INTEGER in SQLite. It shows that
    // the points of the arcade stay text and lose no digits.
    const std::string huge = "1" + std::string(59, '0');
    // Player 1 has 1020 points, and the others have 900. The times are 10 minus the player number,
    // so of players 2, 3 and 4 the last was the earliest.
    for (int player = 1; player <= 4; player++) {
        const std::string name(1, char('a' + player));
        database_.Run("INSERT INTO players VALUES (?, 1, '')", {name});
        database_.Run("INSERT INTO player_cards VALUES (?, ?, 1, ?, ?, 7, 0, 0, 0, 0, 0, 0, 0)",
                      {player, name, name, name});
        // The last two values are the points and when they were reached. Equal points rank by that time.
        database_.Run("INSERT INTO arena_fighters VALUES (?, 1, '{}', 5, ?, ?)",
                      {player, player == 1 ? 1020 : 900, 10 - player});
    }
    database_.Run("INSERT INTO arcade_scores VALUES (3, 1, 77, ?, 5)", {huge});
    // Guild 8 has points from two players in season 77. Guild 9 has points too, but no row in
    // guilds, so no sum may be stored for it.
    database_.RunAll(R"(
        INSERT INTO guilds (id, server, name, lower_name, notice, icon, color, join_type)
        VALUES (8, 1, 'Whales', 'whales', '', 1, 1, 1);
        INSERT INTO raid_points (season, guild, player, points, tries, last_at)
        VALUES (77, 8, 1, 30, 1, 6), (77, 8, 2, 12, 1, 5), (77, 9, 3, 50, 1, 5))");

    // The version was set to 7, so this runs the migrations from the eighth on over the old
    // scores.
    MigrateDatabase(database_);
    EXPECT_EQ(SchemaOf(database_), tables);
    // The season of the old arcade table has become a part of the ranking's name.
    Ranking arena(database_, 1, "arena"), arcade(database_, 1, "arcade 77");
    EXPECT_EQ(arena.Count(), 4);
    // Player 1 leads by points. The others are equal and rank by their times 6, 7 and 8.
    for (int rank = 1; const int player : {1, 4, 3, 2}) EXPECT_EQ(arena.ScoreOf(player).rank, rank++);
    EXPECT_EQ(arena.ScoreOf(1).points, 1020);
    EXPECT_EQ(arcade.Count(), 1);
    EXPECT_EQ(arcade.ScoreOf(3).points, BigInt::PowerOfTen(59));
    const auto raids = database_.Run("SELECT guild, points, last_at FROM raid_totals");
    ASSERT_EQ(raids.size(), 1u) << "guild 9 no longer exists";
    EXPECT_EQ(raids[0].Number(0), 8);
    // The sum is 30 + 12, and the time is the later one of 6 and 5.
    EXPECT_EQ(raids[0].Number(1), 42);
    EXPECT_EQ(raids[0].Number(2), 6);
}

// old_player.json is from December 2026. A field that was renamed since then is read under its old name and
// saved under its new one.
TEST(SavedPlayer, IsReadToTheLastFieldByLaterVersions) {
    // Fields that needn't appear in the new document. A name belongs here only if its field was
    // renamed or removed on purpose, since the test no longer notices when it gets lost.
    const std::set<std::string> renamedOrGone = {"OpenTraning", "GachaSKillCnt", "useExreaPreset",
                                                 "filesCountSince"};
    std::string old, error;
    ASSERT_TRUE(Files::Read(SOURCE_FOLDER "/tests/server/old_player.json", old));
    const auto player = Json::Read<Player>(old, &error, Json::Form::Saved);
    ASSERT_TRUE(player) << error;
    // The old document has this field as OpenTraning, so a true value shows that the old name is
    // still read.
    EXPECT_TRUE(player->play.playRecordTotal->missionRecord.OpenTraining);

    const std::string saved = Json::Write(FieldsOf<Player>(), &*player, Json::Form::Saved);
    // Goes through the text from one end of a field name to the next. For "sid":5, end is at the
    // quote after the d and start is at the s, which gives sid. It is enough that the name appears
    // somewhere in the new document, whatever record it is in.
    for (size_t end = old.find("\":"); end != std::string::npos; end = old.find("\":", end + 1)) {
        const size_t start = old.rfind('"', end - 1) + 1;
        const std::string name = old.substr(start, end - start);
        EXPECT_TRUE(renamedOrGone.contains(name) || saved.find('"' + name + "\":") != std::string::npos)
            << name;
    }
}

TEST_F(SchemaTest, ADatabaseOfALaterVersionIsNotChanged) {
    database_.RunAll("PRAGMA user_version = 1000");
    EXPECT_THROW(MigrateDatabase(database_), DatabaseError);
    // The refusal must come before the first change, so not even a table may have been created.
    EXPECT_TRUE(SchemaOf(database_).empty());
}

}  // namespace
