#pragma once

#include "engine/runtime/Event.h"
#include "game/backend/AbstractNetworkTask.h"

#include <atomic>
#include <memory>
#include <string>

namespace Orvanne::Kestrune {

/// What is on its way to the server and had better get there: files, and operations that must not be cut off.
class FileManager
{
public:
    static inline StaticEvent<> UploadStarted;
    /// False when the server doesn't have it.
    static inline StaticEvent<bool> UploadCompleted;

    /// No file is on its way any more.
    static bool IsDone();
    /// Of all bytes that are on their way, from 0 to 1.
    static float Progress();

    /// As long as it lives, the file is on its way.
    class Upload
    {
    public:
        /// `progress`: from 0 to 1, moved on by whichever thread sends.
        Upload(std::string name, size_t size, std::shared_ptr<const std::atomic<float>> progress);
        Upload(const Upload&) = delete;
        Upload& operator=(const Upload&) = delete;
        ~Upload();

        bool IsSaved = false;

    private:
        friend class FileManager;
        std::string _name;
        size_t _size;
        std::shared_ptr<const std::atomic<float>> _progress;
    };

    /// Until `UnregisterAsyncTask`, or until the game loads anew.
    static void RegisterAsyncTask(std::shared_ptr<INetworkTask> task);
    static void UnregisterAsyncTask(const std::shared_ptr<INetworkTask>& task);
    static bool IsAnyActiveOperation();
    static void ResetState();

    // For developers, a line for each.

    static std::string DumpActiveOperations();
    static std::string DumpUploadingFiles();
};

} // namespace Orvanne::Kestrune
