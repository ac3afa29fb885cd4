#pragma once

#include "engine/runtime/Wait.h"
#include "services/cloud/CloudConnection.h"

#include <memory>

namespace Orvanne::Tools {

enum class Connection
{
    Good,
    /// No answer comes, and after a while nobody waits for one.
    Slow,
    Lost,
    /// The server does what it is asked for, but its answers are lost.
    Deaf,
    /// What arrives makes no sense.
    Garbled
};

/// The way to somebody's server, good or bad.
struct Line final : Kestrune::CloudConnection
{
    explicit Line(std::shared_ptr<Kestrune::CloudConnection> server) : _server(std::move(server)) {}

    Task<Kestrune::CloudAnswer> Send(Kestrune::CloudRequest request) override
    {
        return State == Connection::Good ? _server->Send(std::move(request))
                                         : Spoil(_server, std::move(request), State);
    }
    void Stop() override { _server->Stop(); }

    Connection State = Connection::Good;

private:
    static Task<Kestrune::CloudAnswer> Spoil(std::shared_ptr<Kestrune::CloudConnection> server,
                                             Kestrune::CloudRequest request, Connection how)
    {
        CancellationToken canceled = request.canceled;
        Kestrune::CloudAnswer answer;
        if (how == Connection::Slow) {
            co_await RealSeconds(LongestSilence);
        } else if (how != Connection::Lost) {
            Task<Kestrune::CloudAnswer> asking = server->Send(std::move(request));
            answer = co_await asking;
        }
        if (canceled.stop_requested()) {
            throw TaskCanceled();
        }
        if (how != Connection::Garbled) {
            throw Kestrune::CloudError(Kestrune::CloudError::ConnectionFailed, "The line is cut");
        }
        answer.body.resize(answer.body.size() / 2);
        co_return answer;
    }

    std::shared_ptr<Kestrune::CloudConnection> _server;
};

} // namespace Orvanne::Tools
