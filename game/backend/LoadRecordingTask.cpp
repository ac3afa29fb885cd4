/*
 * Downloads a recording through the proxy address and unpacks it, looking at the request once a
 * frame. `Start` hands out the task while `Run` goes on, and each way out of the loop or after it
 * sets a final status.
 */
#include "game/backend/LoadRecordingTask.h"

#include "engine/net/WebRequest.h"
#include "game/backend/BackendManager.h"
#include "game/backend/IConnectionScreens.h"
#include "game/core/FileZip.h"

namespace Orvanne::Kestrune {

namespace {

// Seconds until the player is asked, and from then on.
constexpr float firstTimeout = 15.0f;
constexpr float secondTimeout = 30.0f;

} // namespace

std::shared_ptr<LoadRecordingTask> LoadRecordingTask::Start(std::string url)
{
    auto task = std::make_shared<LoadRecordingTask>();
    task->Run(std::move(url));
    return task;
}

Task<> LoadRecordingTask::Run(std::string url)
{
    using Code = Kestrune::ErrorCode;
    WebRequest request(BackendManager::ProxyRecordingUrl(url));
    float end = Time::UnscaledNow() + firstTimeout;
    bool wasAsked = false;
    while (!request.IsDone()) {
        // The loop stands still while the player is asked, and the second limit counts from his
        // answer: asked after 15 seconds and answered after 20, the download may run until second
        // 50. He is asked only once.
        if (Time::UnscaledNow() > end) {
            if (wasAsked) {
                SetStatus(Code::TimeOut, "Download failed with timeout 30s");
                co_return;
            }
            wasAsked = true;
            Task<bool> asked = IConnectionScreens::Current().AskToWaitForRecording();
            if (!co_await asked) {
                SetCanceled();
                co_return;
            }
            end = Time::UnscaledNow() + secondTimeout;
        }
        _progress = request.Progress();
        co_await NextFrame();
    }
    if (!request.Answer().IsFine()) {
        SetStatus(Code::DownloadFailed, request.Answer().error);
        co_return;
    }
    try {
        // Data that cannot be unpacked throws, which would otherwise leave the task without a
        // status.
        SetCompleted(FileZip::Decompress(request.Answer().body));
    } catch (const std::exception& error) {
        SetStatus(Code::InvalidResponseFormat, std::string("Cannot decode recording:") + error.what());
    }
}

} // namespace Orvanne::Kestrune
