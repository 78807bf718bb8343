#pragma once

class Database;

// Makes the tables that the database doesn't have yet.
void MakeTables(Database& database);
