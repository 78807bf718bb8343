#pragma once

class Database;

// Creates the tables of a new database, and updates those of an earlier version. Throws DatabaseError if the
// database is from a later version.
void MigrateDatabase(Database& database);
