#pragma once

#include "engine/storage/Folders.h"

#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <string>

namespace Orvanne::Tools {

/// A PostgreSQL server for a tool alone, for as long as this lives.
class PrivateDatabase
{
public:
    explicit PrivateDatabase(std::filesystem::path folder) : _folder(std::move(folder)) { Start(); }
    ~PrivateDatabase() { Run("remove"); }
    PrivateDatabase(const PrivateDatabase&) = delete;

    const std::string& Address() const { return _address; }
    /// What it has said to be done must be there when it starts again.
    void Kill() { Run("kill"); }
    void Start()
    {
        _address = Run("start");
        if (_address.empty()) {
            throw std::runtime_error("PostgreSQL doesn't start");
        }
    }

private:
    /// Gives the first line that it says.
    std::string Run(const std::string& command) const
    {
        std::string script = Folders::Content().parent_path() / "tools/server/postgres.sh";
        std::FILE* pipe = popen(("'" + script + "' " + command + " '" + _folder.string() + "'").c_str(), "r");
        char line[1000] = {};
        bool isThere = pipe && std::fgets(line, sizeof line, pipe);
        if (pipe) {
            pclose(pipe);
        }
        std::string text = isThere ? line : "";
        return text.substr(0, text.find('\n'));
    }

    const std::filesystem::path _folder;
    std::string _address;
};

} // namespace Orvanne::Tools
