#pragma once

#include "engine/data/Bytes.h"
#include "game/backend/AbstractNetworkTask.h"

namespace Orvanne::Kestrune {

/// Fetches a match recording, unpacked. When it takes long, the player says whether he wants to wait.
class LoadRecordingTask final : public AbstractNetworkTask<Bytes>
{
public:
    static std::shared_ptr<LoadRecordingTask> Start(std::string url);
    /// From 0 to 1.
    float Progress() const { return _progress; }

private:
    Task<> Run(std::string url);

    float _progress = 0.0f;
};

} // namespace Orvanne::Kestrune
