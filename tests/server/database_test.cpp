/*
 * Runs the database class on a real file in a temporary folder. It checks that the write-ahead log
 * doesn't grow with all that is written, and that purged rows can't be found in the bytes of
 * either file.
 */
#include "server/database.h"

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace {

TEST(Database, KeepsItsLogShortAndRemovesPurgedRowsFromItsFiles) {
    const auto folder = std::filesystem::temp_directory_path() / fmt::format("database_{}", getpid());
    std::filesystem::create_directories(folder);
    const std::string file = folder / "game.db", log = file + "-wal";
    {
        // The inner block closes the database before its folder is removed.
        Database database(file, true);
        database.Run("CREATE TABLE letters (id INTEGER PRIMARY KEY, text TEXT)");
        const std::string filler(100'000, '.');
        // A transaction for each row lets the log be reused between commits; a single large one
        // would have to keep everything in it.
        for (int id = 1; id <= 400; id++) {
            Database::Transaction transaction(database);
            database.Run("INSERT INTO letters VALUES (?, ?)", {id, "a secret " + filler});
            transaction.Commit();
        }
        EXPECT_LT(std::filesystem::file_size(log), 20'000'000u) << "40 MB were written";

        Database::Transaction transaction(database);
        database.PurgeDeletionsOnCommit();
        database.Run("DELETE FROM letters");
        transaction.Commit();
        // The files are read while the database is open, because SQLite removes the log when the
        // last connection closes.
        for (const std::string& name : {file, log}) {
            std::stringstream content;
            content << std::ifstream(name, std::ios::binary).rdbuf();
            EXPECT_EQ(content.str().find("a secret"), std::string::npos) << name;
        }
    }
    std::filesystem::remove_all(folder);
}

}  // namespace
