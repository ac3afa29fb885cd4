#pragma once

#include "server/functions/Call.h"

#include <condition_variable>
#include <thread>

namespace Orvanne::Kestrune {

/// Does what nobody asks for: what is old goes, and what takes long to gather is gathered. On a thread and a connection
/// of its own, in steps so short that no request waits for them.
class Housekeeper
{
public:
    explicit Housekeeper(const ServerParts& server) : _server(server) {}

    /// From now on by itself.
    void Start();
    /// All that is due.
    void Work(std::stop_token stop = {});
    /// Only what many ask for, and only in a large world: else the first who asks has it at once.
    void Gather();

private:
    void Gather(Database& database);
    /// One of the servers does it for all, once a day.
    void CleanUp(Database& database, std::stop_token stop);

    const ServerParts& _server;
    std::mutex _mutex;
    std::condition_variable_any _pause;
    std::jthread _thread; // last: it ends before what it uses
};

} // namespace Orvanne::Kestrune
