#pragma once

#include "server/storage/Database.h"

#include <map>
#include <mutex>
#include <thread>

namespace Orvanne::Kestrune {

/// One database for many threads: who opens it has a connection for himself until he lets go, and may open it again
/// meanwhile. A file has a single one, for which all wait; of a server's tables each thread has its own. What takes
/// long and needs no table (parsing, hashing, sending) belongs outside.
class SharedDatabase
{
    struct Connection
    {
        std::recursive_mutex Mutex;
        std::optional<Kestrune::Database> Database;
    };

public:
    explicit SharedDatabase(std::string address) : _address(std::move(address)) {}

    class Access
    {
    public:
        Database& operator*() const { return *_connection.Database; }
        Database* operator->() const { return &*_connection.Database; }

    private:
        friend class SharedDatabase;
        Access(Connection& connection, const std::string& address) : _lock(connection.Mutex), _connection(connection)
        {
            if (!connection.Database) {
                connection.Database.emplace(address);
            }
        }

        std::unique_lock<std::recursive_mutex> _lock;
        Connection& _connection;
    };
    Access Open()
    {
        std::unique_lock lock(_mutex);
        Connection& own = _connections[Database::IsOnServer(_address) ? std::this_thread::get_id() : std::thread::id()];
        lock.unlock();
        return Access(own, _address);
    }

    /// A connection of one's own: nobody waits for what takes long there.
    Database OpenAnother() const { return Database(_address); }

private:
    const std::string _address;
    std::mutex _mutex;
    std::map<std::thread::id, Connection> _connections;
};

} // namespace Orvanne::Kestrune
