#pragma once

#include "engine/runtime/Event.h"

#include <atomic>
#include <memory>
#include <string>

namespace Orvanne::Kestrune {

/// The files that are on their way to the server.
class FileManager
{
public:
    static inline StaticEvent<> UploadStarted;
    /// False when the server doesn't have it.
    static inline StaticEvent<bool> UploadCompleted;

    /// Nothing is on its way any more.
    static bool IsDone();
    /// Of all bytes that are on their way, from 0 to 1.
    static float Progress();

    /// As long as it lives, the file is on its way.
    class Upload
    {
    public:
        /// `progress`: from 0 to 1, moved on by whichever thread sends.
        Upload(size_t size, std::shared_ptr<const std::atomic<float>> progress);
        Upload(const Upload&) = delete;
        Upload& operator=(const Upload&) = delete;
        ~Upload();

        bool IsSaved = false;

    private:
        friend class FileManager;
        size_t _size;
        std::shared_ptr<const std::atomic<float>> _progress;
    };
};

} // namespace Orvanne::Kestrune
