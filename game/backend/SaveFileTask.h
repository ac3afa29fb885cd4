#pragma once

#include "engine/data/Bytes.h"
#include "game/backend/AbstractNetworkTask.h"
#include "game/backend/BackendFile.h"

namespace Orvanne::Kestrune {

/// Packs a file and brings it to the server, with several tries. `FileManager` shows how far it is.
class SaveFileTask final : public AbstractNetworkTask<BackendFile>
{
public:
    /// `timeout`: of each try, in milliseconds; -1 for none. `time`: in UTC, now when it is none.
    static std::shared_ptr<SaveFileTask> Start(std::string name, Bytes data, int attempts = 3, int timeout = -1,
                                               std::optional<DateTime> time = {});
    bool Cancel() override;

private:
    Task<> Run(std::string name, Bytes data, int attempts, int timeout, DateTime time);
    Task<std::string> Upload(std::string name, Bytes content, std::shared_ptr<std::atomic<float>> progress,
                             int timeout);

    CancellationSource _attempt;
};

} // namespace Orvanne::Kestrune
