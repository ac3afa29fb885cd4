/*
 * Keeps which server is in use and its configuration in one state, and works out from them where
 * files are fetched. The servers are read from the content when that state is first made.
 * SetServer passes the choice to the backend and tells those who listen; SetConfig then supplies
 * the configuration, the index of the address and the hash that picks a proxy. Addresses of files
 * go through ProxyUrl, which leaves them alone unless the mode, the proxy and the region all allow
 * a change.
 */
#include "game/backend/BackendManager.h"

#include "engine/data/ContentFile.h"
#include "engine/data/Format.h"
#include "game/backend/IBackend.h"
#include "game/core/Grid.h"
#include "game/core/Log.h"
#include "game/data/tables/Global.h"
#include "services/ILocaleController.h"

#include <strings.h>

namespace Orvanne::Kestrune {

namespace {

struct State
{
    std::vector<ServerInfo> servers = ContentFile("data/servers.json").Read<std::vector<ServerInfo>>();
    int current = BackendManager::ProdServerId;
    ServerConfigFile config{.RequireInternetConnection = false};
    int serverIndex = -1;
    int installationHash = 0;
    bool ignoresFirstAttempt = false;
};

State& TheState()
{
    static ProcessState<State> state;
    return *state;
}

/// Always the same one for this installation; empty without any.
std::string OwnProxy(const std::vector<std::string>& proxies)
{
    // The empty case must come first, as a remainder by zero is undefined. A hash of 7 with three
    // proxies gives 7 % 3 = 1, the second one. The cast turns a negative hash into a large
    // positive number, so the index stays in range.
    return proxies.empty() ? std::string() : proxies[static_cast<size_t>(TheState().installationHash) % proxies.size()];
}

std::string ForThisVersion(const std::string& address)
{
    // An empty address means that there is none, and it has to stay empty for callers to see that.
    return address.empty() ? address : Format(address, Global::VERSION);
}

} // namespace

std::string ServerInfo::ConfigURL() const
{
    return ForThisVersion(ConfigUrlFormat);
}
std::string ServerInfo::SecondaryConfigUrl() const
{
    return ForThisVersion(SecondaryConfigUrlFormat);
}

ServerConfigFile ServerInfo::DefaultConfig() const
{
    auto config = ContentFile("data/zorth20_conf_default.json").Read<ServerConfigFile>();
    // The addresses in the common file give way to this server's own, as lists of one entry.
    config.BackendUrls = {ServerURL};
    config.StatisticsUrls = {{StatisticsAddress, StatisticsPort}};
    return config;
}

void ServerInfo::Describe(Fields& fields)
{
    // These keys are the ones in the data, so a member can be renamed freely but a key cannot.
    fields("id", &ServerInfo::ID)("name", &ServerInfo::Name)("applicationId", &ServerInfo::ApplicationID)(
        "clientKey", &ServerInfo::ClientKey)("url", &ServerInfo::ServerURL)("config", &ServerInfo::ConfigUrlFormat)(
        "secondaryConfig", &ServerInfo::SecondaryConfigUrlFormat)("statistics", &ServerInfo::StatisticsAddress)(
        "statisticsPort", &ServerInfo::StatisticsPort);
}

ServerInfo* BackendManager::GetServerInfo(int id)
{
    auto& servers = TheState().servers;
    auto found =
        std::find_if(servers.begin(), servers.end(), [id](const ServerInfo& server) { return server.ID == id; });
    // Points into the shared list, so a change made through it is seen by later callers.
    return found == servers.end() ? nullptr : &*found;
}

int BackendManager::CurrentServerId()
{
    return TheState().current;
}

bool BackendManager::IsDevServer()
{
    return CurrentServerId() == DevServerId || CurrentServerId() == LocalDevServerId;
}

bool BackendManager::SetServer(int id)
{
    const ServerInfo* server = GetServerInfo(id);
    // An unknown id leaves the choice as it was, and neither the backend nor the listeners hear of
    // it.
    if (!server) {
        return false;
    }
    // Set before the backend and the listeners are called, so that CurrentServerId already gives
    // them the new server.
    TheState().current = id;
    Log::Write(LogCategory::Session, "Set server: {0}", server->Name);
    Grid::Backend().SetServer(server->ApplicationID, server->ClientKey, server->ServerURL);
    ServerSelected.Invoke(id);
    return true;
}

std::string BackendManager::GetServerCode()
{
    int index = TheState().serverIndex;
    // Counts from zero: index 0 gives C0.
    return index == -1 ? "D" : "C" + std::to_string(index);
}

const ServerConfigFile& BackendManager::Config()
{
    // A reference to the live state: a later SetConfig changes what the caller sees, so copy
    // whatever must stay the same.
    return TheState().config;
}

void BackendManager::SetConfig(ServerConfigFile config, int serverIndex, int installationHash)
{
    State& state = TheState();
    // The whole configuration is replaced, including a value put there by
    // SetRequireInternetConnection.
    state.config = std::move(config);
    state.serverIndex = serverIndex;
    state.installationHash = installationHash;
}

std::string BackendManager::ProxyUrl(const std::string& url, ProxyMode mode, const std::string& proxy,
                                     const std::optional<std::vector<std::string>>& regions)
{
    auto isHere = [here = ILocaleController::Current().Region()](const std::string& region) {
        return strcasecmp(region.c_str(), here.c_str()) == 0;
    };
    size_t name = url.rfind('/');
    // No regions at all means everywhere, but an empty list means nowhere, as none of its entries
    // can match. Letter case does not matter, so de matches DE. An address without a slash has no
    // name to take and comes back unchanged.
    if (mode != ProxyMode::Enabled || proxy.empty() || name == url.npos ||
        (regions && std::none_of(regions->begin(), regions->end(), isHere))) {
        return url;
    }
    // Exactly one slash joins the two. For a/b/rec the last slash is at 3: the proxy p/ gets the
    // text from 4 on and the proxy p the text from 3 on, and both give p/rec.
    return proxy + url.substr(proxy.ends_with('/') ? name + 1 : name);
}

std::string BackendManager::ProxyRecordingUrl(const std::string& url)
{
    const ServerConfigFile& config = Config();
    return ProxyUrl(url, config.RecordingsProxyMode, OwnProxy(config.RecordingsProxyUrls),
                    config.RecoringsProxyRegions);
}

std::string BackendManager::ProxyAgentUrl(const std::string& url)
{
    const ServerConfigFile& config = Config();
    return ProxyUrl(url, config.ACProxyMode, OwnProxy(config.ACProxyUrls), config.ACProxyRegions);
}

bool BackendManager::IgnoresFirstAttempt()
{
    return TheState().ignoresFirstAttempt;
}
void BackendManager::SetIgnoresFirstAttempt(bool isIgnored)
{
    TheState().ignoresFirstAttempt = isIgnored;
}
void BackendManager::SetRequireInternetConnection(bool isRequired)
{
    TheState().config.RequireInternetConnection = isRequired;
}

} // namespace Orvanne::Kestrune
