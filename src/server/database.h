#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

// Thrown if the disk is full, the file is damaged or a statement is wrong. The request then changes nothing.
struct DatabaseError : std::runtime_error {
    using runtime_error::runtime_error;
};

// The server's SQLite file. Values from requests are never written into a statement: each is bound to a "?".
// Threads must take turns.
//
//     for (const Database::Row& row : database.Run("SELECT name FROM players WHERE server = ?", {server}))
//         names.push_back(row.Text(0));
class Database {
public:
    using Value = std::variant<int64_t, std::string_view>;

    class Row {
    public:
        const std::string& Text(size_t column) const { return columns_.at(column); }
        int64_t Number(size_t column) const;

    private:
        friend class Database;
        std::vector<std::string> columns_;
    };

    // Statements that run while it lives take effect together at Commit. Without a Commit they are undone.
    class Transaction {
    public:
        // `changes` is false if it will probably change nothing, which costs less.
        explicit Transaction(Database& database, bool changes = true);
        ~Transaction();
        Transaction(const Transaction&) = delete;
        Transaction& operator=(const Transaction&) = delete;
        void Commit();

    private:
        Database& database_;
    };

    static constexpr const char* InMemory = ":memory:";  // A file name that keeps the database in memory.

    // A commit to a file outlives the process. With `durable` it waits for the disk, and then also outlives a
    // power cut.
    Database(const std::string& file, bool durable);

    std::vector<Row> Run(std::string_view statement, const std::vector<Value>& values = {});
    // Runs several statements that take no values and return no rows.
    void RunAll(const std::string& statements);

    // Makes sure that no file contains the rows that the open transaction deletes, once it is committed.
    void PurgeDeletionsOnCommit() { purgesDeletedRows_ = true; }

private:
    struct Release {
        void operator()(sqlite3* connection) const;
        void operator()(sqlite3_stmt* statement) const;
    };
    sqlite3_stmt* Prepare(std::string_view statement);
    [[noreturn]] void ThrowError() const;

    std::unique_ptr<sqlite3, Release> connection_;
    std::map<std::string, std::unique_ptr<sqlite3_stmt, Release>, std::less<>> statements_;
    bool purgesDeletedRows_ = false;
};
