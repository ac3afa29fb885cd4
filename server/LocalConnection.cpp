#include "server/LocalConnection.h"

#include "server/GameServer.h"

namespace Orvanne::Kestrune {

LocalConnection::LocalConnection(ServerSettings settings)
    : _settings(std::move(settings))
{
}

LocalConnection::~LocalConnection() = default;

void LocalConnection::Stop()
{
    _isStopped = true;
    if (_thread.joinable()) {
        _thread.request_stop();
        _thread.join();
    }
    _server.reset();
    for (Waiting& waiting : std::exchange(_waiting, {})) {
        waiting.Answer.TrySetCanceled();
    }
}

void LocalConnection::Prepare()
{
    if (!_server) {
        _server = std::make_unique<GameServer>(_settings);
        _server->Prepare();
        _thread = std::jthread([this](std::stop_token stop) { Work(stop); });
    }
}

Task<CloudAnswer> LocalConnection::Send(CloudRequest request)
{
    Waiting waiting{std::move(request), {}};
    Task<CloudAnswer> task = waiting.Answer.Task();
    if (_isStopped) {
        waiting.Answer.TrySetCanceled();
        return task;
    }
    try {
        Prepare();
    } catch (const std::exception& error) {
        waiting.Answer.TrySetError(std::make_exception_ptr(CloudError(CloudError::ConnectionFailed, error.what())));
        return task;
    }
    std::lock_guard lock(_lock);
    _waiting.push_back(std::move(waiting));
    _added.notify_one();
    return task;
}

void LocalConnection::Work(std::stop_token stop)
{
    while (true) {
        std::unique_lock lock(_lock);
        if (!_added.wait(lock, stop, [this] { return !_waiting.empty(); }) || stop.stop_requested()) {
            return;
        }
        Waiting next = std::move(_waiting.front());
        _waiting.pop_front();
        lock.unlock();
        if (next.Request.canceled.stop_requested()) {
            next.Answer.TrySetCanceled();
            continue;
        }
        CloudAnswer answer = _server->Handle(next.Request);
        if (next.Request.progress) {
            next.Request.progress(1.0f);
        }
        next.Answer.TrySetResult(std::move(answer));
    }
}

} // namespace Orvanne::Kestrune
