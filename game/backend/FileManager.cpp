/*
 * Keeps two separate lists: the uploads now running, for the progress shown, and the network
 * operations somebody has registered. An upload enters its list when constructed and leaves it
 * when destroyed, while operations stay until they are unregistered or the state is reset.
 */
#include "game/backend/FileManager.h"

#include "engine/data/Format.h"
#include "engine/runtime/EngineLog.h"
#include "game/core/Log.h"

namespace Orvanne::Kestrune {

namespace {

std::vector<const FileManager::Upload*>& Uploads()
{
    static ProcessState<std::vector<const FileManager::Upload*>> uploads;
    return *uploads;
}

std::vector<std::shared_ptr<INetworkTask>>& Operations()
{
    static ProcessState<std::vector<std::shared_ptr<INetworkTask>>> operations;
    return *operations;
}

} // namespace

FileManager::Upload::Upload(std::string name, size_t size, std::shared_ptr<const std::atomic<float>> progress)
    : _name(std::move(name)), _size(size), _progress(std::move(progress))
{
    // Listed before the event, so a listener that asks for the progress already finds it counted.
    Uploads().push_back(this);
    UploadStarted.Invoke();
}

FileManager::Upload::~Upload()
{
    // Removed before the event, so that `IsDone` is true for listeners when the last upload ends.
    std::erase(Uploads(), this);
    UploadCompleted.Invoke(IsSaved);
}

bool FileManager::IsDone()
{
    return Uploads().empty();
}

float FileManager::Progress()
{
    double whole = 0.0;
    double done = 0.0;
    for (const Upload* upload : Uploads()) {
        whole += static_cast<double>(upload->_size);
        // Weighted by size: 100 bytes at 1.0 and 300 at 0.5 make 250 of 400, or 0.625.
        done += static_cast<double>(upload->_size) * *upload->_progress;
    }
    // No uploads, or only empty ones, count as finished; this also avoids dividing by zero.
    return whole == 0.0 ? 1.0f : static_cast<float>(done / whole);
}

void FileManager::RegisterAsyncTask(std::shared_ptr<INetworkTask> task)
{
    Log::Write(LogCategory::General, "Register operation {0}", NameOf(typeid(*task)));
    Operations().push_back(std::move(task));
}

void FileManager::UnregisterAsyncTask(const std::shared_ptr<INetworkTask>& task)
{
    Log::Write(LogCategory::General, "Unregister operation {0}", NameOf(typeid(*task)));
    // Removes every entry for the task, so one call undoes repeated registrations.
    std::erase(Operations(), task);
}

bool FileManager::IsAnyActiveOperation()
{
    return !Operations().empty();
}

void FileManager::ResetState()
{
    // Running uploads are not affected; they leave their list by their destructor.
    Operations().clear();
}

std::string FileManager::DumpActiveOperations()
{
    std::string lines;
    for (const auto& task : Operations()) {
        lines +=
            Format("Operation:{0} IsCompleted:{1} IsCanceled:{2} IsFaulted:{3} ErrorCode:{4}\n", NameOf(typeid(*task)),
                   task->IsCompleted(), task->IsCanceled(), task->IsFaulted(), task->ErrorCode());
    }
    return lines;
}

std::string FileManager::DumpUploadingFiles()
{
    std::string lines;
    for (const Upload* upload : Uploads()) {
        lines += Format("File:{0} Size:{1} Progress:{2:F2}\n", upload->_name, upload->_size, upload->_progress->load());
    }
    return lines;
}

} // namespace Orvanne::Kestrune
