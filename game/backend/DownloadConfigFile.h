#pragma once

#include "game/backend/AbstractNetworkTask.h"
#include "game/backend/BackendManager.h"

namespace Orvanne::Kestrune {

/// Asks a server how to play on it: where it answers, and switches that change without a new version. Comes before the
/// log-in. A server that is closed ends it with `ServerStopped`; one whose configuration can't be fetched is played on
/// with the one that comes with the game.
class DownloadConfigFile final : public AbstractNetworkTask<>
{
public:
    static std::shared_ptr<DownloadConfigFile> Start(ServerInfo& server);
    /// What changes matches, and nothing else. For who plays them for a server. Throws `JsonError`.
    static void ApplyToMatches(const std::string& file);

private:
    Task<> Run(ServerInfo& server);
    static Task<bool> Try(std::string url, ServerConfigFile& config);
    void Apply(ServerInfo& server, ServerConfigFile config);
};

} // namespace Orvanne::Kestrune
