/*
 * Answers cloud requests from inside the game's own process. Send opens the world on first use,
 * queues each request together with the source of its answer, and returns the task at once. A
 * single worker thread takes the requests in order and passes them to the GameServer. Both sides
 * share the queue under _lock, while _server and _copy are set before that thread starts and let
 * go only after it has ended.
 */
#include "server/LocalConnection.h"

#include "engine/runtime/EngineLog.h"
#include "engine/storage/Files.h"
#include "engine/storage/KeptFile.h"
#include "game/localization/LocalizationManager.h"
#include "server/GameServer.h"

namespace Orvanne::Kestrune {

namespace {

/// The server's disk is the player's own: he can do something about it.
std::exception_ptr NoFreeSpace()
{
    return std::make_exception_ptr(CloudError(CloudError::NoFreeSpace, "The device is full"));
}

} // namespace

LocalConnection::LocalConnection(ServerSettings settings) : _settings(std::move(settings)) {}

LocalConnection::~LocalConnection() = default;

void LocalConnection::Stop()
{
    _isStopped = true;
    if (_thread.joinable()) {
        _thread.request_stop();
        _thread.join();
    }
    // From here on the worker has been joined, so neither the server nor the queue needs a lock.
    _copy.reset();
    _server.reset();
    for (Waiting& waiting : std::exchange(_waiting, {})) {
        waiting.Answer.TrySetCanceled();
    }
}

void LocalConnection::Prepare()
{
    if (!_server) {
        std::string damage;
        auto open = [&] {
            // Restore has to run before GameServer opens the same file.
            if (_settings.Database.empty()) {
                damage += _copy.emplace(_settings.DatabaseAddress()).Restore();
            }
            return std::make_unique<GameServer>(_settings);
        };
        try {
            _server = open();
        } catch (const std::system_error& error) {
            // Only a full disk gets a second try, and only if GiveUpAll gave something up. After a
            // throw _server is still null, so the next Prepare begins again.
            if (!Files::IsDiskFull(error) || !KeptFile::GiveUpAll()) {
                throw;
            }
            _server = open();
        }
        if (!damage.empty()) {
            EngineLog::Error(damage);
            Guarded("Telling of the damage", [this] { // nobody is there when a new world begins
                _server->TellEverybody(LocalizationManager::Text("ErrorMessage.Restored.Description"));
            });
        }
        _server->Prepare();
        if (_copy) {
            _copy->Start();
        }
        _thread = std::jthread([this](std::stop_token stop) { Work(stop); });
    }
}

Task<CloudAnswer> LocalConnection::Send(CloudRequest request)
{
    Waiting waiting{std::move(request), {}};
    // Taken now, because waiting is moved into the queue below.
    Task<CloudAnswer> task = waiting.Answer.Task();
    if (_isStopped) {
        waiting.Answer.TrySetCanceled();
        return task;
    }
    try {
        Prepare();
    } catch (const std::system_error& error) {
        waiting.Answer.TrySetError(Files::IsDiskFull(error) ? NoFreeSpace() : std::current_exception());
        return task;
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
        // With requests left in the queue, wait returns true even after a stop. The second check
        // leaves those to Stop, which cancels them.
        if (!_added.wait(lock, stop, [this] { return !_waiting.empty(); }) || stop.stop_requested()) {
            return;
        }
        Waiting next = std::move(_waiting.front());
        _waiting.pop_front();
        // Handle may take long, and Send must not wait for the lock meanwhile.
        lock.unlock();
        if (next.Request.canceled.stop_requested()) {
            next.Answer.TrySetCanceled();
            continue;
        }
        CloudAnswer answer = _server->Handle(next.Request);
        if (answer.status == CloudAnswer::InsufficientStorage && KeptFile::GiveUpAll()) {
            answer = _server->Handle(next.Request);
        }
        if (answer.status == CloudAnswer::InsufficientStorage) {
            next.Answer.TrySetError(NoFreeSpace());
            continue;
        }
        if (next.Request.progress) {
            next.Request.progress(1.0f);
        }
        next.Answer.TrySetResult(std::move(answer));
    }
}

} // namespace Orvanne::Kestrune
