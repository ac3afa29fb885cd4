/*
 * Carries the connection interface over to SQLite, for a database in one file. A statement is
 * started with its values, stepped from row to row and finished, and the column readers look at
 * whichever statement was started last. Prepared statements are kept by their text until the
 * connection closes. Failures of preparing, stepping and scripts meet in one place, which turns
 * them into the exceptions that callers tell apart.
 */
#include "server/storage/Database.h"

#include <sqlite3.h>
#include <system_error>
#include <unordered_map>

namespace Orvanne::Kestrune {

namespace {

/// SQLite.
class FileConnection final : public DatabaseConnection
{
public:
    explicit FileConnection(const std::filesystem::path& file)
    {
        if (file.has_parent_path()) {
            std::filesystem::create_directories(file.parent_path());
        }
        // NOMUTEX drops SQLite's own locking of the connection, so two threads must not use it at
        // once.
        constexpr int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX;
        if (sqlite3_open_v2(file.c_str(), &_connection, flags, nullptr) != SQLITE_OK) {
            // SQLite usually gives a handle even when opening fails. The message belongs to it, so
            // it is copied before the handle is closed.
            std::string problem = sqlite3_errmsg(_connection);
            sqlite3_close(_connection);
            throw DatabaseError(file.string() + ": " + problem);
        }
        // A backup or a curious eye may hold the file for a moment.
        sqlite3_busy_timeout(_connection, 10'000);
        try {
            // With the log beside it, a commit is one write that the system keeps when the program dies. Only a machine
            // that stops may lose the last ones, and the file stays whole even then.
            RunScript("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = ON;");
        } catch (...) {
            // The destructor doesn't run for a constructor that throws, so the handle is closed
            // here.
            sqlite3_close(_connection);
            throw;
        }
    }
    ~FileConnection() override
    {
        // Statements go first: sqlite3_close refuses to close a connection that still has some.
        for (const auto& [text, statement] : _statements) {
            sqlite3_finalize(statement);
        }
        sqlite3_close(_connection);
    }

    void Start(std::string_view sql, std::span<const Value> values) override
    {
        // The key is only a view, so the text must outlive the connection. When preparing fails
        // the entry stays null, and the next start with this text prepares it again.
        sqlite3_stmt*& known = _statements[sql];
        if (!known && sqlite3_prepare_v3(_connection, sql.data(), static_cast<int>(sql.size()),
                                         SQLITE_PREPARE_PERSISTENT, &known, nullptr) != SQLITE_OK) {
            Fail();
        }
        _statement = known;
        // Places of values count from 1 in SQLite, those of columns from 0.
        int place = 0;
        for (const Value& value : values) {
            std::visit([&](const auto& plain) { Bind(++place, plain); }, value);
        }
    }
    bool Next() override
    {
        int result = sqlite3_step(_statement);
        if (result != SQLITE_ROW && result != SQLITE_DONE) {
            Fail();
        }
        return result == SQLITE_ROW;
    }
    void Finish() override
    {
        // Texts are bound without a copy, so the bindings are dropped before the caller's strings
        // may go. The statement itself stays prepared for its next start.
        sqlite3_reset(_statement);
        sqlite3_clear_bindings(_statement);
    }
    int ChangedRows() const override { return sqlite3_changes(_connection); }

    int64_t IntegerAt(int place) const override { return sqlite3_column_int64(_statement, place); }
    double DoubleAt(int place) const override { return sqlite3_column_double(_statement, place); }
    std::string TextAt(int place) const override
    {
        // The text is asked for before its length, because reading it as text may convert the
        // value and change the number of bytes. Null becomes an empty string.
        const unsigned char* text = sqlite3_column_text(_statement, place);
        return text ? std::string(reinterpret_cast<const char*>(text),
                                  static_cast<size_t>(sqlite3_column_bytes(_statement, place)))
                    : std::string();
    }
    bool IsNullAt(int place) const override { return sqlite3_column_type(_statement, place) == SQLITE_NULL; }

    void RunScript(std::string_view sql) override
    {
        // sqlite3_exec reads up to a terminating zero, which a view doesn't promise, hence the
        // copy.
        if (sqlite3_exec(_connection, std::string(sql).c_str(), nullptr, nullptr, nullptr) != SQLITE_OK) {
            Fail();
        }
    }
    /// The right to write comes at once: nobody else's can then lie between what is read and what is written.
    void Begin() override { RunScript("BEGIN IMMEDIATE"); }
    void Commit() override { RunScript("COMMIT"); }
    bool IsInTransaction() const override { return sqlite3_get_autocommit(_connection) == 0; }

private:
    void Bind(int place, std::monostate) { sqlite3_bind_null(_statement, place); }
    void Bind(int place, int64_t value) { sqlite3_bind_int64(_statement, place, value); }
    void Bind(int place, double value) { sqlite3_bind_double(_statement, place, value); }
    void Bind(int place, std::string_view value)
    {
        // An empty view may have no address: that would be null.
        sqlite3_bind_text(_statement, place, value.empty() ? "" : value.data(), static_cast<int>(value.size()),
                          SQLITE_STATIC);
    }

    [[noreturn]] void Fail() const
    {
        // The low byte of an extended code is its general kind: SQLITE_BUSY_SNAPSHOT is 517, and
        // 517 & 0xff gives 5, SQLITE_BUSY. A duplicate key counts as a lost race too, while other
        // broken constraints end as a plain DatabaseError.
        int code = sqlite3_extended_errcode(_connection);
        if (code == SQLITE_FULL || code == SQLITE_IOERR_SHMSIZE || sqlite3_system_errno(_connection) == ENOSPC) {
            throw std::system_error(ENOSPC, std::generic_category(), sqlite3_errmsg(_connection));
        }
        if (code == SQLITE_CONSTRAINT_PRIMARYKEY || code == SQLITE_CONSTRAINT_UNIQUE || (code & 0xff) == SQLITE_BUSY) {
            throw TryAgain(sqlite3_errmsg(_connection)); // somebody was faster
        }
        if ((code & 0xff) == SQLITE_CORRUPT || code == SQLITE_NOTADB || code == SQLITE_IOERR_READ) {
            throw DamagedDatabase(sqlite3_errmsg(_connection));
        }
        throw DatabaseError(sqlite3_errmsg(_connection));
    }

    sqlite3* _connection = nullptr;
    /// Prepared once, by their text.
    std::unordered_map<std::string_view, sqlite3_stmt*> _statements;
    /// That runs.
    sqlite3_stmt* _statement = nullptr;
};

} // namespace

std::unique_ptr<DatabaseConnection> DatabaseConnection::OpenFile(const std::filesystem::path& file)
{
    return std::make_unique<FileConnection>(file);
}

} // namespace Orvanne::Kestrune
