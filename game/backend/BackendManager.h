#pragma once

#include "engine/runtime/Event.h"
#include "game/data/tables/ServerConfigFile.h"

#include <optional>
#include <set>
#include <string>

namespace Orvanne::Kestrune {

/// One of the servers that the game can play on.
struct ServerInfo
{
    int ID = 0;
    std::string Name;
    std::string ApplicationID;
    std::string ClientKey;
    /// "app://" is the one inside the game.
    std::string ServerURL;
    /// Where its configuration lies, with "{0}" for the game's version; empty when it has none.
    std::string ConfigUrlFormat;
    std::string SecondaryConfigUrlFormat;
    std::string StatisticsAddress;
    int StatisticsPort = 9050;

    std::string ConfigURL() const;
    std::string SecondaryConfigUrl() const;
    /// The one that comes with the game, for this server.
    ServerConfigFile DefaultConfig() const;

    static void Describe(Fields& fields);
};

/// The servers of `content/data/servers.json`, which of them is in use, and what the configuration says of the
/// connection.
class BackendManager
{
public:
    static constexpr int ProdServerId = 0;
    static constexpr int DevServerId = 1;
    static constexpr int LocalDevServerId = 2;

    /// None when there is no such one.
    static ServerInfo* GetServerInfo(int id);
    static int CurrentServerId();
    /// One on which the game is made.
    static bool IsDevServer();
    /// All requests go there from now on. False when there is no such one.
    static bool SetServer(int id);
    static inline StaticEvent<int> ServerSelected;
    /// "C2": the third address of the configuration; "D" without one.
    static std::string GetServerCode();

    /// What the server says on how to play on it, and each room reads there what it is about. Before it was asked, and
    /// where a server has no configuration, plain values.
    static const ServerConfigFile& Config();
    /// `serverIndex`: which of its addresses is ours; -1 for a server without a configuration.
    static void SetConfig(ServerConfigFile config, int serverIndex, int installationHash);

    /// Where a file is fetched in its place. Only its name is kept. `regions`: none means everywhere.
    static std::string ProxyUrl(const std::string& url, ProxyMode mode, const std::string& proxy,
                                const std::optional<std::vector<std::string>>& regions);
    static std::string ProxyRecordingUrl(const std::string& url);
    /// Of what an agent knows.
    static std::string ProxyAgentUrl(const std::string& url);

    // For developers.

    /// Every request is sent twice.
    static bool IgnoresFirstAttempt();
    static void SetIgnoresFirstAttempt(bool isIgnored);
    /// Rated matches watch whether the server can be reached, whatever its configuration says.
    static void SetRequireInternetConnection(bool isRequired);
};

} // namespace Orvanne::Kestrune
