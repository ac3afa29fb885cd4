#pragma once

#include <chrono>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <string>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

namespace Orvanne::Tools {

/// The program `server` that stands beside this one, with a world of its own, or one that it shares through a database.
class ServerProcess
{
public:
    /// `isForDevelopers`: everybody is one.
    ServerProcess(std::filesystem::path folder, int port, std::string database = {}, bool isForDevelopers = true)
        : _folder(std::move(folder)), _database(std::move(database)), _port(port), _isForDevelopers(isForDevelopers)
    {
        Start();
    }
    ~ServerProcess() { End(SIGTERM); }
    ServerProcess(const ServerProcess&) = delete;

    /// Returns when it answers.
    void Start()
    {
        int lines[2];
        if (pipe(lines) != 0) {
            throw std::runtime_error("No pipe to the server");
        }
        std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server";
        std::string port = std::to_string(_port);
        _id = fork();
        if (_id == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            dup2(lines[1], STDOUT_FILENO);
            close(lines[0]);
            execl(program.c_str(), "server", "--port", port.c_str(), "--data", _folder.c_str(), "--database",
                  _database.c_str(), _isForDevelopers ? "--development" : nullptr, nullptr);
            std::perror(program.c_str());
            _exit(1);
        }
        close(lines[1]);
        char first = 0;
        bool isOpen = read(lines[0], &first, 1) == 1;
        close(lines[0]);
        if (!isOpen) {
            throw std::runtime_error("The server doesn't start");
        }
    }
    void End(int signal)
    {
        if (_id > 0) {
            kill(_id, signal);
            waitpid(_id, nullptr, 0);
            _id = 0;
        }
    }

    int Port() const { return _port; }
    /// In megabytes.
    int Memory() const
    {
        std::ifstream status("/proc/" + std::to_string(_id) + "/status");
        for (std::string line; std::getline(status, line);) {
            if (line.starts_with("VmRSS:")) {
                return std::atoi(line.c_str() + 6) / 1024;
            }
        }
        return 0;
    }
    /// That it has taken so far, in seconds of one processor.
    double ProcessorTime() const
    {
        std::ifstream file("/proc/" + std::to_string(_id) + "/stat");
        std::string text;
        std::getline(file, text);
        std::istringstream fields(text.substr(text.rfind(')') + 1));
        for (int i = 0; i < 11; ++i) {
            fields >> text;
        }
        double user = 0.0;
        double system = 0.0;
        fields >> user >> system;
        return (user + system) / static_cast<double>(sysconf(_SC_CLK_TCK));
    }

private:
    std::filesystem::path _folder;
    std::string _database;
    int _port;
    bool _isForDevelopers;
    pid_t _id = 0;
};

} // namespace Orvanne::Tools
