#include "server/schema.h"

#include "server/database.h"

namespace {

// What belongs to one player alone is a field of Player and needs no table. A table that names a player does
// so by a foreign key, so that its rows go when the player is deleted.
constexpr const char* statements[] = {
    R"(CREATE TABLE IF NOT EXISTS players (
           account TEXT NOT NULL, server INTEGER NOT NULL, code TEXT NOT NULL, name TEXT NOT NULL,
           document TEXT NOT NULL, PRIMARY KEY (account, server)))",
    "CREATE INDEX IF NOT EXISTS players_by_code ON players (server, code)",
    "CREATE INDEX IF NOT EXISTS players_by_name ON players (server, name)",

    // Documents that couldn't be read, for whoever can mend them.
    R"(CREATE TABLE IF NOT EXISTS damaged_players (
           account TEXT NOT NULL, server INTEGER NOT NULL, document TEXT NOT NULL))",

    // The last answers to requests that changed something, in the order of their `number`.
    R"(CREATE TABLE IF NOT EXISTS answers (
           number INTEGER PRIMARY KEY, account TEXT NOT NULL, server INTEGER NOT NULL, request TEXT NOT NULL,
           answer TEXT NOT NULL, UNIQUE (account, server, request),
           FOREIGN KEY (account, server) REFERENCES players ON DELETE CASCADE))",
};

}  // namespace

void MakeTables(Database& database) {
    Database::Transaction transaction(database);
    for (const char* statement : statements) database.Run(statement);
    transaction.Commit();
}
