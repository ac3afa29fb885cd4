#pragma once

#include "server/storage/Database.h"

#include <mutex>

namespace Orvanne::Kestrune {

/// One connection for many threads: who opens it has it for himself until he lets go, and may open it again meanwhile.
/// What takes long and needs no table (parsing, hashing, sending) belongs outside.
class SharedDatabase
{
public:
    explicit SharedDatabase(const std::filesystem::path& file) : _database(file) {}

    class Access
    {
    public:
        Database& operator*() const { return _database; }
        Database* operator->() const { return &_database; }

    private:
        friend class SharedDatabase;
        explicit Access(SharedDatabase& shared) : _lock(shared._mutex), _database(shared._database) {}

        std::unique_lock<std::recursive_mutex> _lock;
        Database& _database;
    };
    Access Open() { return Access(*this); }

private:
    std::recursive_mutex _mutex;
    Database _database;
};

} // namespace Orvanne::Kestrune
