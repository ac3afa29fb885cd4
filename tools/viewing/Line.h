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
        switch (State) {
        case Connection::Good:
            return _server->Send(std::move(request));
        case Connection::Slow:
            return Wait(std::move(request.canceled));
        case Connection::Lost:
            return Lose();
        default:
            CancellationToken canceled = request.canceled;
            return Spoil(_server->Send(std::move(request)), State, std::move(canceled));
        }
    }
    void Stop() override { _server->Stop(); }

    Connection State = Connection::Good;

private:
    static Task<Kestrune::CloudAnswer> Wait(CancellationToken canceled)
    {
        co_await RealSeconds(LongestSilence);
        if (canceled.stop_requested()) {
            throw TaskCanceled();
        }
        throw Kestrune::CloudError(Kestrune::CloudError::ConnectionFailed, "Nothing comes");
    }
    static Task<Kestrune::CloudAnswer> Lose()
    {
        throw Kestrune::CloudError(Kestrune::CloudError::ConnectionFailed, "The line is cut");
        co_return Kestrune::CloudAnswer();
    }
    static Task<Kestrune::CloudAnswer> Spoil(Task<Kestrune::CloudAnswer> asking, Connection how,
                                             CancellationToken canceled)
    {
        Kestrune::CloudAnswer answer = co_await asking;
        if (canceled.stop_requested()) {
            throw TaskCanceled();
        }
        if (how == Connection::Deaf) {
            throw Kestrune::CloudError(Kestrune::CloudError::ConnectionFailed, "The line is cut");
        }
        answer.body.resize(answer.body.size() / 2);
        co_return answer;
    }

    std::shared_ptr<Kestrune::CloudConnection> _server;
};

} // namespace Orvanne::Tools
