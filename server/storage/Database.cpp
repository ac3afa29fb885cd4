#include "server/storage/Database.h"

#include "engine/runtime/EngineLog.h"

#include <sqlite3.h>

namespace Orvanne::Kestrune {

Database::Database(const std::filesystem::path& file)
{
    if (file.has_parent_path()) {
        std::filesystem::create_directories(file.parent_path());
    }
    constexpr int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX;
    if (sqlite3_open_v2(file.c_str(), &_connection, flags, nullptr) != SQLITE_OK) {
        std::string problem = sqlite3_errmsg(_connection);
        sqlite3_close(_connection);
        throw DatabaseError(file.string() + ": " + problem);
    }
    // A backup or a curious eye may hold the file for a moment.
    sqlite3_busy_timeout(_connection, 10'000);
    // With the log beside it, a commit is one write that the system keeps when the program dies. Only a machine that stops
    // may lose the last ones, and the file stays whole even then.
    RunScript("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = ON;");
}

Database::~Database()
{
    for (const auto& [text, statement] : _statements) {
        sqlite3_finalize(statement);
    }
    sqlite3_close(_connection);
}

void Database::RunScript(Sql sql)
{
    if (sqlite3_exec(_connection, std::string(sql.Text()).c_str(), nullptr, nullptr, nullptr) != SQLITE_OK) {
        Fail();
    }
}

int64_t Database::CountChanges() const { return sqlite3_total_changes64(_connection); }
int Database::ChangedRows() const { return sqlite3_changes(_connection); }

void Database::Fail() const
{
    int code = sqlite3_extended_errcode(_connection);
    if (code == SQLITE_FULL || code == SQLITE_IOERR_SHMSIZE || sqlite3_system_errno(_connection) == ENOSPC) {
        throw std::system_error(ENOSPC, std::generic_category(), sqlite3_errmsg(_connection));
    }
    throw DatabaseError(sqlite3_errmsg(_connection));
}

Database::Statement::Statement(Database& database, Sql sql)
    : _database(database)
{
    sqlite3_stmt*& known = database._statements[sql.Text()];
    if (!known && sqlite3_prepare_v3(database._connection, sql.Text().data(), static_cast<int>(sql.Text().size()),
                                     SQLITE_PREPARE_PERSISTENT, &known, nullptr) != SQLITE_OK) {
        database.Fail();
    }
    _statement = known;
}

Database::Statement::~Statement()
{
    sqlite3_reset(_statement);
    sqlite3_clear_bindings(_statement);
}

bool Database::Statement::Next()
{
    int result = sqlite3_step(_statement);
    if (result != SQLITE_ROW && result != SQLITE_DONE) {
        _database.Fail();
    }
    return result == SQLITE_ROW;
}

void Database::Statement::BindAt(int place, int64_t value) { sqlite3_bind_int64(_statement, place, value); }
void Database::Statement::BindAt(int place, double value) { sqlite3_bind_double(_statement, place, value); }
void Database::Statement::BindAt(int place, std::nullopt_t) { sqlite3_bind_null(_statement, place); }

void Database::Statement::BindAt(int place, std::string_view value)
{
    // The caller's text lives longer than the statement runs. An empty view may have no address: that would be null.
    sqlite3_bind_text(_statement, place, value.empty() ? "" : value.data(), static_cast<int>(value.size()), SQLITE_STATIC);
}

int64_t Database::Statement::IntegerAt(int place) const { return sqlite3_column_int64(_statement, place); }
double Database::Statement::DoubleAt(int place) const { return sqlite3_column_double(_statement, place); }
bool Database::Statement::IsNullAt(int place) const { return sqlite3_column_type(_statement, place) == SQLITE_NULL; }

std::string Database::Statement::TextAt(int place) const
{
    const unsigned char* text = sqlite3_column_text(_statement, place);
    return text ? std::string(reinterpret_cast<const char*>(text), static_cast<size_t>(sqlite3_column_bytes(_statement, place)))
                : std::string();
}

Transaction::Transaction(Database& database)
    : _database(database)
    , _isOutermost(sqlite3_get_autocommit(database._connection) != 0)
{
    // The right to write comes at once: nobody else's can then lie between what is read and what is written.
    _isOutermost ? _database.Run("BEGIN IMMEDIATE") : _database.Run("SAVEPOINT part");
}

Transaction::~Transaction()
{
    bool isUndone = _isOutermost && sqlite3_get_autocommit(_database._connection) != 0; // as a full disk does
    if (_isOpen && !isUndone) {
        Guarded("Transaction", [this] {
            if (_isOutermost) {
                _database.Run("ROLLBACK");
            } else {
                _database.Run("ROLLBACK TO part");
                _database.Run("RELEASE part");
            }
        });
    }
}

void Transaction::Commit()
{
    _isOutermost ? _database.Run("COMMIT") : _database.Run("RELEASE part");
    _isOpen = false;
}

} // namespace Orvanne::Kestrune
