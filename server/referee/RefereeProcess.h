#pragma once

#include "server/GameServer.h"

#include <atomic>
#include <filesystem>

namespace Orvanne::Kestrune {

/// Plays matches in a process of its own, which the machine runs only while nobody else needs the core. So no report,
/// whatever somebody has put into it, can end the server or hold it up.
class RefereeProcess
{
public:
    /// `program`: its `main` calls `Run` when the first word is `Word`.
    explicit RefereeProcess(std::filesystem::path program = "/proc/self/exe") : _program(std::move(program)) {}
    ~RefereeProcess() { End(); }
    RefereeProcess(const RefereeProcess&) = delete;

    /// Starts the process when there is none. Throws when it ends, or takes too long: the next match gets a new one.
    MatchVerdict Judge(const GameServer::ReportedMatch& match);
    /// From any thread: `Judge` throws `Referee::Interrupted`, now or when it is called again.
    void Interrupt() { _isInterrupted = true; }

    static constexpr std::string_view Word = "--referee";
    /// The other end: judges what comes in until nothing comes any more.
    static int Run();

private:
    void Start();
    void End();

    MatchVerdict AwaitVerdict() const;

    std::filesystem::path _program;
    std::atomic<bool> _isInterrupted = false;
    int _process = 0;
    int _socket = -1;
};

} // namespace Orvanne::Kestrune
