/*
 * Downloads one file and completes with its bytes, looking once per frame whether the request is
 * done. The loop has no limit of its own and relies on the timeout given to `WebRequest`.
 */
#include "game/backend/DownloadDataTask.h"

#include "engine/net/WebRequest.h"
#include "game/backend/IBackend.h"
#include "game/core/Grid.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float dataTimeout = 30.0f; // seconds

} // namespace

std::shared_ptr<DownloadDataTask> DownloadDataTask::Start(std::string url)
{
    auto task = std::make_shared<DownloadDataTask>();
    task->Run(std::move(url));
    return task;
}

Task<> DownloadDataTask::Run(std::string url)
{
    WebRequest request(std::move(url), dataTimeout);
    float start = Time::RealtimeSinceStartup();
    while (!request.IsDone()) {
        // After 15 of the 30 seconds the player is told that the connection is bad.
        if (Time::RealtimeSinceStartup() - start >= dataTimeout / 2.0f) {
            Grid::Backend().SetBadConnectionStatus(true);
        }
        co_await NextFrame();
    }
    Grid::Backend().SetBadConnectionStatus(false);
    const HttpAnswer& answer = request.Answer();
    if (answer.IsFine()) {
        SetCompleted(answer.body);
    } else {
        // A server that answered with a refusal gives `UnknownError`; no answer at all gives
        // `ConnectionFailed`.
        SetStatus(answer.IsThere() ? Kestrune::ErrorCode::UnknownError : Kestrune::ErrorCode::ConnectionFailed,
                  answer.error);
    }
}

} // namespace Orvanne::Kestrune
