#pragma once

#include "engine/data/Bytes.h"
#include "game/backend/AbstractNetworkTask.h"

namespace Orvanne::Kestrune {

/// Fetches a file from its address, in half a minute at most.
class DownloadDataTask final : public AbstractNetworkTask<Bytes>
{
public:
    static std::shared_ptr<DownloadDataTask> Start(std::string url);

private:
    Task<> Run(std::string url);
};

} // namespace Orvanne::Kestrune
