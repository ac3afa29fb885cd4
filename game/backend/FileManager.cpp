#include "game/backend/FileManager.h"

namespace Orvanne::Kestrune {

namespace {

std::vector<const FileManager::Upload*>& Uploads()
{
    static ProcessState<std::vector<const FileManager::Upload*>> uploads;
    return *uploads;
}

} // namespace

FileManager::Upload::Upload(size_t size, std::shared_ptr<const std::atomic<float>> progress)
    : _size(size), _progress(std::move(progress))
{
    Uploads().push_back(this);
    UploadStarted.Invoke();
}

FileManager::Upload::~Upload()
{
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
        done += static_cast<double>(upload->_size) * *upload->_progress;
    }
    return whole == 0.0 ? 1.0f : static_cast<float>(done / whole);
}

} // namespace Orvanne::Kestrune
