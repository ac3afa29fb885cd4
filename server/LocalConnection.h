#pragma once

#include "server/ServerSettings.h"
#include "server/storage/WorldCopy.h"
#include "services/cloud/CloudConnection.h"

#include <condition_variable>
#include <deque>
#include <thread>

namespace Orvanne::Kestrune {

class GameServer;

/// The server inside the game. It opens its world when it is first asked, or before, and answers on a thread of its
/// own, one request after the other.
class LocalConnection final : public CloudConnection
{
public:
    explicit LocalConnection(ServerSettings settings);
    /// What was not begun yet ends as canceled.
    ~LocalConnection() override;

    // On the main thread.

    /// Who needs the server soon calls this early: its world is made while he does something else.
    void Prepare();
    Task<CloudAnswer> Send(CloudRequest request) override;
    /// Ends what the server is just doing, and the server with it: its tables may go then.
    void Stop() override;

private:
    struct Waiting
    {
        CloudRequest Request;
        TaskSource<CloudAnswer> Answer;
    };
    void Work(std::stop_token stop);

    ServerSettings _settings;
    bool _isStopped = false;
    std::unique_ptr<GameServer> _server;
    /// None when the tables aren't in a file.
    std::optional<WorldCopy> _copy;
    std::mutex _lock;
    std::condition_variable_any _added;
    std::deque<Waiting> _waiting;
    std::jthread _thread; // last: it ends before what it uses
};

} // namespace Orvanne::Kestrune
