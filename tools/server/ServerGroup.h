#pragma once

#include "server/testing/OwnTables.h"
#include "tools/Options.h"
#include "tools/server/PrivateDatabase.h"
#include "tools/server/ServerProcess.h"

namespace Orvanne::Tools {

/// Servers that share a new world, at ports that follow each other. With their options --port, --servers and
/// --database, which may be "new": then they get a database server of their own.
class ServerGroup
{
public:
    ServerGroup(const std::string& name, const Options& options, bool isForDevelopers = true)
        : _name(name + "-" + std::to_string(getpid())),
          _database(options.Text("database") == "new"
                        ? std::make_unique<PrivateDatabase>(std::filesystem::path("/tmp") / (_name + "-database"))
                        : nullptr),
          _tables(_database ? _database->Address() : options.Text("database"), _name)
    {
        for (int i = 0; i < options.Number("servers", 1, _tables.Address.empty() ? 1 : 100); ++i) {
            _servers.push_back(
                std::make_unique<ServerProcess>(_folder, options.Number("port") + i, _tables.Address, isForDevelopers));
        }
    }
    ~ServerGroup()
    {
        _servers.clear();
        std::filesystem::remove_all(_folder);
    }

    int Count() const { return static_cast<int>(_servers.size()); }
    ServerProcess& operator[](int place) { return *_servers[static_cast<size_t>(place)]; }
    /// Of the first one.
    int Port() const { return _servers.front()->Port(); }
    std::string DatabaseAddress() const
    {
        return _tables.Address.empty() ? (_folder / "world.db").string() : _tables.Address;
    }
    /// None when others use it too.
    PrivateDatabase* OwnDatabase() { return _database.get(); }
    double ProcessorTime() const
    {
        double sum = 0.0;
        for (const auto& server : _servers) {
            sum += server->ProcessorTime();
        }
        return sum;
    }

private:
    const std::string _name;
    const std::filesystem::path _folder = std::filesystem::temp_directory_path() / _name;
    const std::unique_ptr<PrivateDatabase> _database;
    const Kestrune::OwnTables _tables;
    std::vector<std::unique_ptr<ServerProcess>> _servers;
};

} // namespace Orvanne::Tools
