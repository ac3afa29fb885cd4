#include "game/replay/BugRecording.h"

#include "engine/runtime/Time.h"
#include "game/analytics/BackendLog.h"
#include "game/backend/SaveFileTask.h"
#include "game/core/ConvertUtility.h"
#include "game/core/Grid.h"
#include "game/core/Log.h"
#include "game/replay/GameRecorder.h"

namespace Orvanne::Kestrune {

std::shared_ptr<Record> BugRecording::Take()
{
    return Grid::GMR() ? Grid::GMR()->CreateBugRecord() : nullptr;
}

Task<std::string> BugRecording::Upload(std::shared_ptr<Record> record, std::string name)
{
    constexpr int attempts = 1;
    constexpr int timeout = 30'000;
    if (!record) {
        co_return "";
    }
    std::string told = ConvertUtility::XmlEscape(name);
    BackendLog::Send(LogEvent::fileReplay, "start", told);
    float start = Time::RealtimeSinceStartup();
    std::shared_ptr<SaveFileTask> upload = SaveFileTask::Start(std::move(name), record->ToBytes(), attempts, timeout);
    co_await upload;
    if (upload->ErrorCode() != ErrorCode::NoError) {
        BackendLog::Send(LogEvent::fileReplay, "faulted or canceled", told);
        Log::Write(LogCategory::Recordings, "A report goes without its recording: {0}", upload->ErrorMessage());
        co_return "";
    }
    long milliseconds = std::lround((Time::RealtimeSinceStartup() - start) * 1000.0f);
    BackendLog::Send(LogEvent::backendLatency, "SaveFileRecording", std::to_string(milliseconds));
    BackendLog::Send(LogEvent::fileReplay, "end", told);
    co_return upload->Result().Url;
}

} // namespace Orvanne::Kestrune
