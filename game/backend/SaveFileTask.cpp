/*
 * Packs a file on a worker, then uploads it until one try succeeds or the tries run out. Start
 * launches Run, which calls Upload once for each try; a try that fails does so by throwing. Cancel
 * stops the current try and ends the task, which Upload notices at its next frame. Progress goes
 * through a shared number that FileManager's Upload object also holds.
 */
#include "game/backend/SaveFileTask.h"

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Time.h"
#include "engine/runtime/Workers.h"
#include "game/analytics/BackendLog.h"
#include "game/backend/FileManager.h"
#include "game/core/ConvertUtility.h"
#include "game/core/FileZip.h"
#include "game/core/Log.h"
#include "services/cloud/CloudClient.h"

namespace Orvanne::Kestrune {

// Other characters are dropped, not replaced: "match 1.rec" becomes "match1rec". The size is in
// whole kilobytes, rounded down, so 1500 bytes give "1_kb" and anything under 1024 gives "0_kb".
std::string BackendFile::NameFor(std::string_view name, DateTime time, size_t compressedSize)
{
    std::string kept;
    std::copy_if(name.begin(), name.end(), std::back_inserter(kept), [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
               std::string_view("+-!$_").find(c) != std::string_view::npos;
    });
    return ConvertUtility::XmlEscape(time.ToText("'UTC_'yyyy-MM-dd_HH-mm-ss_") + kept + "_" +
                                     std::to_string(compressedSize / 1024) + "_kb");
}

std::shared_ptr<SaveFileTask> SaveFileTask::Start(std::string name, Bytes data, int attempts, int timeout,
                                                  std::optional<DateTime> time)
{
    auto task = std::make_shared<SaveFileTask>();
    task->Run(std::move(name), std::move(data), attempts, timeout,
              time.value_or(DateTime::FromMilliseconds(Time::UtcMilliseconds())));
    return task;
}

bool SaveFileTask::Cancel()
{
    if (IsCompleted()) {
        return false;
    }
    _attempt.request_stop();
    SetCanceled();
    return true;
}

Task<> SaveFileTask::Run(std::string name, Bytes data, int attempts, int timeout, DateTime time)
{
    // Read before the data is moved away in the next line. The worker shares ownership of the
    // bytes, so they stay alive until it is done.
    size_t size = data.size();
    auto shared = std::make_shared<const Bytes>(std::move(data));
    Task<Bytes> packing = Workers::Run([shared] { return FileZip::Compress(*shared); });
    do {
        co_await NextFrame(); // whoever has started this goes on first, however quick the worker was
    } while (!packing.IsCompleted());
    Bytes packed = packing.Result();
    BackendFile file{BackendFile::NameFor(name, time, packed.size()), {}, size, packed.size()};
    Log::Write(LogCategory::ACManager, "Start uploading file {0} as {1}", name, file.Name);

    auto progress = std::make_shared<std::atomic<float>>(0.0f);
    auto upload = std::make_unique<FileManager::Upload>(file.Name, packed.size(), progress);
    float start = Time::RealtimeSinceStartup();
    std::exception_ptr error;
    // A task canceled during packing never gets as far as a try.
    for (int attempt = 1; attempt <= attempts && !upload->IsSaved && !IsCompleted(); ++attempt) {
        try {
            // Each try gets its own copy of the packed bytes, because Upload moves its copy on and
            // a later try needs them again.
            Task<std::string> sent = Upload(file.Name, packed, progress, timeout);
            file.Url = co_await sent;
            upload->IsSaved = true;
        } catch (...) {
            // Only the error of the last try is left for the log and the caller.
            error = std::current_exception();
        }
    }
    float seconds = Time::RealtimeSinceStartup() - start;
    // The time covers all tries together, but not the packing.
    BackendLog::Send(LogEvent::backendLatency, "SaveFile", std::to_string(std::lround(seconds * 1000.0f)), seconds);
    bool isSaved = upload->IsSaved;
    // The upload leaves FileManager before the task ends, so whoever waits for the task no longer
    // finds it listed there.
    upload.reset();
    if (!isSaved) {
        Log::Write(LogCategory::ACManager, "Failed to upload {0}: {1}", name, MessageOf(error));
        SetFaulted(error);
        co_return;
    }
    BackendLog::Send(LogEvent::fileSize, name, Format("{0}/{1}", file.UncompressedSize, file.CompressedSize));
    SetCompleted(std::move(file));
}

Task<std::string> SaveFileTask::Upload(std::string name, Bytes content, std::shared_ptr<std::atomic<float>> progress,
                                       int timeout)
{
    _attempt = CancellationSource();
    float end = Time::RealtimeSinceStartup() + static_cast<float>(timeout) / 1000.0f;
    auto report = [progress](float part) { *progress = part; };
    Task<std::string> sent = CloudClient::Current().SaveFile(name, std::move(content), report, _attempt.get_token());
    while (!sent.IsCompleted() && !IsCompleted()) {
        // With -1 there is no limit, and the end computed above means nothing.
        if (timeout != -1 && Time::RealtimeSinceStartup() >= end) {
            _attempt.request_stop();
            throw TaskTimedOut();
        }
        co_await NextFrame();
    }
    // Cancellation wins even if the upload finished in the same frame.
    if (IsCompleted()) {
        throw TaskCanceled();
    }
    co_return sent.Result();
}

} // namespace Orvanne::Kestrune
