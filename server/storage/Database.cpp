/*
 * Runs statements and transactions over one connection, to a server or to a file as the address
 * decides. Nested transactions share a count of the open ones. The outermost one begins and
 * commits for real, while those inside it are savepoints.
 */
#include "server/storage/Database.h"

#include "engine/runtime/EngineLog.h"

namespace Orvanne::Kestrune {

Database::Database(const std::string& address)
    : _connection(IsOnServer(address) ? DatabaseConnection::OpenServer(address) : DatabaseConnection::OpenFile(address))
{
}

void Database::RunScript(Sql sql)
{
    _connection->RunScript(sql.Text());
}

Database::Statement::Statement(Database& database, Sql sql, std::initializer_list<Value> values)
    : _connection(*database._connection)
{
    // A connection made anew would have lost what the open transaction did so far, so repair waits
    // until none is open.
    if (database._openTransactions == 0) {
        _connection.Repair();
    }
    _connection.Start(sql.Text(), {values.begin(), values.size()});
}

Transaction::Transaction(Database& database) : _database(database), _isOutermost(database._openTransactions == 0)
{
    if (_isOutermost) {
        database._connection->Repair();
        database._connection->Begin();
    } else {
        database._connection->RunScript("SAVEPOINT part");
    }
    ++database._openTransactions;
}

Transaction::~Transaction()
{
    --_database._openTransactions;
    // A full disk undoes all of it at once, and so does a way that breaks.
    if (_isOpen && _database._connection->IsInTransaction()) {
        // Nested savepoints share one name, and the newest answers to it. ROLLBACK TO leaves it
        // standing, so RELEASE follows.
        Guarded("Transaction", [this] {
            _database._connection->RunScript(_isOutermost ? "ROLLBACK" : "ROLLBACK TO part; RELEASE part");
        });
    }
}

void Transaction::Commit()
{
    if (_isOutermost) {
        _database._connection->Commit();
    } else {
        _database._connection->RunScript("RELEASE part");
    }
    _isOpen = false;
}

} // namespace Orvanne::Kestrune
