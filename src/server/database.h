#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "server/checkpoints.h"
#include "server/disk_sync.h"

struct sqlite3;
struct sqlite3_stmt;

// Thrown if the disk is full, the file is damaged or a statement is wrong. The request then changes nothing.
struct DatabaseError : std::runtime_error {
    using runtime_error::runtime_error;
};

// The server's SQLite file. Values from requests are never written into a statement: each is bound to a "?".
// Threads must take turns with all functions except WaitForDisk.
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
        const int64_t changedRowsBefore_;  // The number of rows changed before this began.
    };

    static constexpr const char* InMemory = ":memory:";  // A file name that keeps the database in memory.

    // A commit to a file outlives the process. With `durable` it also outlives a power cut, as soon as
    // WaitForDisk has returned true.
    Database(const std::string& file, bool durable);
    ~Database();

    std::vector<Row> Run(std::string_view statement, const std::vector<Value>& values = {});
    // Runs several statements that take no values and return no rows.
    void RunAll(const std::string& statements);

    // Makes sure that no file contains the rows that the open transaction deletes, once it is committed.
    void PurgeDeletionsOnCommit() { purgesDeletedRows_ = true; }

    // Returns how many commits have changed something so far. It is always 0 unless the database is durable.
    uint64_t CommitCount() const { return diskSync_ ? diskSync_->ChangeCount() : 0; }
    // Waits until the disk has confirmed the first `commits` commits, and returns false if it doesn't. Any
    // thread may call it while others use the database.
    bool WaitForDisk(uint64_t commits) { return !diskSync_ || diskSync_->WaitFor(commits); }

private:
    struct Release {
        void operator()(sqlite3* connection) const;
        void operator()(sqlite3_stmt* statement) const;
    };
    sqlite3_stmt* Prepare(std::string_view statement);
    bool SyncLog();
    [[noreturn]] void ThrowError() const;

    std::unique_ptr<sqlite3, Release> connection_;
    std::map<std::string, std::unique_ptr<sqlite3_stmt, Release>, std::less<>> statements_;
    bool purgesDeletedRows_ = false;
    const std::string logFile_;  // SQLite's write-ahead log.
    int logDescriptor_ = -1;
    std::optional<DiskSync> diskSync_;  // Empty unless the database is durable.
    std::optional<Checkpoints> checkpoints_;
};
