#pragma once

class Database;

// Makes the tables of a new database, and carries those of an earlier version forward. Throws DatabaseError
// where a later version made it.
void MakeTables(Database& database);
