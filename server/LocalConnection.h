#pragma once

#include "server/GameServer.h"

#include <condition_variable>
#include <deque>
#include <thread>

namespace Orvanne::Kestrune {

/// The server inside the game: it answers on a thread of its own, one request after the other.
class LocalConnection final : public CloudConnection
{
public:
    explicit LocalConnection(ServerSettings settings);
    /// What was not begun yet ends as canceled.
    ~LocalConnection() override;

    Task<CloudAnswer> Send(CloudRequest request) override;
    GameServer& Server() { return _server; }

private:
    struct Waiting
    {
        CloudRequest Request;
        TaskSource<CloudAnswer> Answer;
    };
    void Work(std::stop_token stop);

    GameServer _server;
    std::mutex _lock;
    std::condition_variable_any _added;
    std::deque<Waiting> _waiting;
    std::jthread _thread; // last: it ends before what it uses
};

} // namespace Orvanne::Kestrune
