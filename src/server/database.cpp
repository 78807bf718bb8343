/*
 * Runs SQL on one SQLite connection and returns the rows as text. Run gets a statement from the
 * cache in Prepare, binds the values, steps through the rows and rewinds the statement for its
 * next use. A Transaction brackets several such calls.
 */
#include "server/database.h"

#include <sqlite3.h>

#include <charconv>

namespace {

constexpr int BusyTimeoutMilliseconds = 2000;  // Limits the wait for another program that uses the file.

int Bind(sqlite3_stmt* statement, int parameterNumber, const Database::Value& value) {
    if (const auto* number = std::get_if<int64_t>(&value))
        return sqlite3_bind_int64(statement, parameterNumber, *number);
    const auto text = std::get<std::string_view>(value);
    // SQLITE_STATIC keeps the pointer without a copy, so the text must live until Run has rewound
    // the statement. An empty view may have a null pointer, which would be bound as NULL instead
    // of empty text.
    return sqlite3_bind_text64(statement, parameterNumber, text.empty() ? "" : text.data(), text.size(),
                               SQLITE_STATIC, SQLITE_UTF8);
}

std::string Column(sqlite3_stmt* statement, int column) {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
    return text ? std::string(text, size_t(sqlite3_column_bytes(statement, column))) : "";
}

void Rewind(sqlite3_stmt* statement) {
    sqlite3_reset(statement);
    sqlite3_clear_bindings(statement);
}

}  // namespace

// Text that doesn't begin with a number, such as that of a NULL column, gives 0, as does a number
// out of range. "12ab" gives 12.
int64_t Database::Row::Number(size_t column) const {
    const std::string& text = Text(column);
    int64_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

Database::Transaction::Transaction(Database& database, bool changes) : database_(database) {
    // A purge requested in an earlier transaction that was undone must not carry over.
    database.purgesDeletedRows_ = false;
    database.Run(changes ? "BEGIN IMMEDIATE" : "BEGIN");
}

Database::Transaction::~Transaction() {
    sqlite3* connection = database_.connection_.get();
    // Autocommit is off only while a transaction is open, so this does nothing after a successful
    // Commit or if SQLite has already undone the transaction itself.
    if (!sqlite3_get_autocommit(connection)) sqlite3_exec(connection, "ROLLBACK", nullptr, nullptr, nullptr);
}

void Database::Transaction::Commit() {
    database_.Run("COMMIT");
    // The log can still hold pages with the deleted rows, so it is copied into the database's file
    // and emptied. This must follow COMMIT, because a checkpoint can't run inside a transaction.
    if (database_.purgesDeletedRows_) database_.Run("PRAGMA wal_checkpoint(TRUNCATE)");
}

// `statements_` is declared after `connection_` and so is destroyed first. sqlite3_close refuses a
// connection that still has statements.
void Database::Release::operator()(sqlite3* connection) const {
    sqlite3_close(connection);
}
void Database::Release::operator()(sqlite3_stmt* statement) const {
    sqlite3_finalize(statement);
}

Database::Database(const std::string& file, bool durable) {
    sqlite3* connection = nullptr;
    const int result = sqlite3_open(file.c_str(), &connection);
    // A failed open usually yields a connection too. Owning it first lets ThrowError read its
    // message and still gets it closed.
    connection_.reset(connection);
    if (result != SQLITE_OK) ThrowError();
    sqlite3_busy_timeout(connection, BusyTimeoutMilliseconds);
    Run("PRAGMA journal_mode = WAL");
    Run("PRAGMA foreign_keys = ON");
    Run("PRAGMA secure_delete = ON");
    Run(durable ? "PRAGMA synchronous = FULL" : "PRAGMA synchronous = OFF");
}

void Database::ThrowError() const {
    sqlite3* connection = connection_.get();
    const bool diskFailed = sqlite3_errcode(connection) == SQLITE_IOERR;
    throw DatabaseError(std::string(sqlite3_errmsg(connection)) + (diskFailed ? " (is the disk full?)" : ""));
}

sqlite3_stmt* Database::Prepare(std::string_view statement) {
    if (const auto cached = statements_.find(statement); cached != statements_.end())
        return cached->second.get();
    sqlite3_stmt* prepared = nullptr;
    if (sqlite3_prepare_v2(connection_.get(), statement.data(), int(statement.size()), &prepared, nullptr) !=
        SQLITE_OK)
        ThrowError();
    statements_[std::string(statement)].reset(prepared);
    return prepared;
}

std::vector<Database::Row> Database::Run(std::string_view text, const std::vector<Value>& values) {
    // Rewinds on an exception too, since the cached statement can't take new values until it is
    // reset.
    const std::unique_ptr<sqlite3_stmt, void (*)(sqlite3_stmt*)> statement(Prepare(text), Rewind);
    for (int parameterNumber = 1; const Value& value : values) {
        if (Bind(statement.get(), parameterNumber, value) != SQLITE_OK) ThrowError();
        ++parameterNumber;
    }
    std::vector<Row> rows;
    int result = sqlite3_step(statement.get());
    for (; result == SQLITE_ROW; result = sqlite3_step(statement.get())) {
        Row& row = rows.emplace_back();
        for (int column = 0; column < sqlite3_column_count(statement.get()); column++)
            row.columns_.push_back(Column(statement.get(), column));
    }
    if (result != SQLITE_DONE) ThrowError();
    return rows;
}

void Database::RunAll(const std::string& statements) {
    if (sqlite3_exec(connection_.get(), statements.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK)
        ThrowError();
}
