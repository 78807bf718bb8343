#include "server/schema.h"

#include <gtest/gtest.h>

#include "server/database.h"

namespace {

// The tables as they were before their steps were numbered.
constexpr const char* Unnumbered = R"(
    CREATE TABLE players (
        account TEXT NOT NULL, server INTEGER NOT NULL, code TEXT NOT NULL, name TEXT NOT NULL,
        document TEXT NOT NULL, PRIMARY KEY (account, server));
    CREATE INDEX players_by_code ON players (server, code);
    CREATE INDEX players_by_name ON players (server, name);
    CREATE TABLE damaged_players (account TEXT NOT NULL, server INTEGER NOT NULL, document TEXT NOT NULL);
    CREATE TABLE answers (
        number INTEGER PRIMARY KEY, account TEXT NOT NULL, server INTEGER NOT NULL, request TEXT NOT NULL,
        answer TEXT NOT NULL, UNIQUE (account, server, request),
        FOREIGN KEY (account, server) REFERENCES players ON DELETE CASCADE);
    INSERT INTO players VALUES ('anna', 1, 'C0DE', 'Anna', '{"play":1}');
    INSERT INTO damaged_players VALUES ('bert', 2, '{');
    INSERT INTO answers VALUES (7, 'anna', 1, 'first', '{"sid":1}');)";

std::vector<std::string> TablesOf(Database& database) {
    std::vector<std::string> names;
    for (const auto& row : database.Run("SELECT type || ' ' || name FROM sqlite_master ORDER BY type, name"))
        names.push_back(row.Text(0));
    return names;
}

class Schema : public testing::Test {
protected:
    Database database_{Database::InMemory, false};
};

TEST_F(Schema, CarriesADatabaseFromBeforeTheStepsForward) {
    database_.RunAll(Unnumbered);
    MakeTables(database_);
    Database fresh(Database::InMemory, false);
    MakeTables(fresh);
    EXPECT_EQ(TablesOf(database_), TablesOf(fresh));
    EXPECT_EQ(database_.Run("SELECT document FROM players WHERE account = 'anna'")[0].Text(0),
              R"({"play":1})");
    EXPECT_EQ(database_.Run("SELECT document FROM damaged_players")[0].Text(0), "{");
    EXPECT_EQ(database_.Run("SELECT answer FROM answers WHERE request = 'first'")[0].Text(0), R"({"sid":1})");

    MakeTables(database_);  // each step is taken once
    database_.Run("DELETE FROM players");
    EXPECT_TRUE(database_.Run("SELECT * FROM answers").empty());
}

TEST_F(Schema, LeavesADatabaseOfALaterVersionAlone) {
    database_.RunAll("PRAGMA user_version = 1000");
    EXPECT_THROW(MakeTables(database_), DatabaseError);
    EXPECT_TRUE(TablesOf(database_).empty());
}

}  // namespace
