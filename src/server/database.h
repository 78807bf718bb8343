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

// The disk is full, the file is damaged, a statement is wrong: the request that met it changes nothing.
struct DatabaseError : std::runtime_error {
    using runtime_error::runtime_error;
};

// The server's one SQLite file. Values never stand in a statement: each is bound to a "?". Callers take
// turns, but for WaitForDisk.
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

    // All that is run while it lives happens together or, without a Commit, not at all.
    class Transaction {
    public:
        // One that doesn't expect to change anything costs less.
        explicit Transaction(Database& database, bool changes = true);
        ~Transaction();
        Transaction(const Transaction&) = delete;
        Transaction& operator=(const Transaction&) = delete;
        void Commit();

    private:
        Database& database_;
        const int64_t rowsBefore_;
    };

    static constexpr const char* InMemory = ":memory:";  // as a file's name

    // A commit outlives the process in any case. With `outlivesPowerCuts` it also outlives those, as soon as
    // WaitForDisk has returned.
    Database(const std::string& file, bool outlivesPowerCuts);
    ~Database();

    std::vector<Row> Run(std::string_view statement, const std::vector<Value>& values = {});
    void RunAll(const std::string& statements);  // one after another, without values or rows

    // What the open transaction deletes can't be read in any file once it is committed.
    void Shred() { shreds_ = true; }

    uint64_t Commits() const { return disk_ ? disk_->Changes() : 0; }  // so far, of changes
    // Waits until the disk has confirmed these commits. Returns false if it doesn't. Any thread may call it
    // while others use the database.
    bool WaitForDisk(uint64_t commits) { return !disk_ || disk_->WaitFor(commits); }

private:
    struct Release {
        void operator()(sqlite3* connection) const;
        void operator()(sqlite3_stmt* statement) const;
    };
    sqlite3_stmt* Prepared(std::string_view statement);
    bool SyncLog();
    [[noreturn]] void Fail() const;

    std::unique_ptr<sqlite3, Release> connection_;
    std::map<std::string, std::unique_ptr<sqlite3_stmt, Release>, std::less<>> statements_;
    bool shreds_ = false;
    const std::string log_;  // the file into which SQLite writes ahead
    int openLog_ = -1;
    std::optional<DiskSync> disk_;  // where somebody waits for it
    std::optional<Checkpoints> checkpoints_;
};
