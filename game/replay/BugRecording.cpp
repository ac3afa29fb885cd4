#include "game/replay/BugRecording.h"

#include "game/backend/SaveFileTask.h"
#include "game/core/Grid.h"
#include "game/core/Log.h"
#include "game/replay/GameRecorder.h"

namespace Orvanne::Kestrune {

bool BugRecording::Exists()
{
    return Grid::GMR() && Grid::GMR()->CurrentRecord();
}

Task<std::string> BugRecording::Upload(std::string name)
{
    constexpr int attempts = 1;
    constexpr int timeout = 30'000;
    std::shared_ptr<Record> record = Exists() ? Grid::GMR()->CreateBugRecord() : nullptr;
    if (!record) {
        co_return "";
    }
    std::shared_ptr<SaveFileTask> upload = SaveFileTask::Start(std::move(name), record->ToBytes(), attempts, timeout);
    co_await upload;
    if (upload->ErrorCode() != ErrorCode::NoError) {
        Log::Write(LogCategory::Recordings, "A report goes without its recording: {0}", upload->ErrorMessage());
        co_return "";
    }
    co_return upload->Result().Url;
}

} // namespace Orvanne::Kestrune
