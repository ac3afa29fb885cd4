/*
 * Fetches the server's configuration from a first and, if need be, a second address, then spreads
 * it over the game's settings. `Run` leads the way: `Try` downloads and parses one address, and
 * `Apply` picks this installation's servers and sets the switches. If neither address gives a
 * usable file, the server's default configuration is applied instead and the task still completes.
 * A server that is stopped ends the task before anything is applied.
 */
#include "game/backend/DownloadConfigFile.h"

#include "engine/net/WebRequest.h"
#include "engine/runtime/EngineLog.h"
#include "game/analytics/AppsAnalyticsSystem.h"
#include "game/analytics/BackendLog.h"
#include "game/backend/IBackend.h"
#include "game/core/CryptographyUtility.h"
#include "game/core/Grid.h"
#include "game/core/Log.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "services/ICrashReporterService.h"

#include <strings.h>

namespace Orvanne::Kestrune {

namespace {

constexpr float configTimeout = 20.0f; // seconds, for each place
constexpr float configPatience = 5.0f; // then the player sees that the connection is bad
constexpr std::string_view apiMountPath = "/api/";

ServerConfigFile Read(const std::string& text)
{
    ServerConfigFile config;
    static_cast<AIBoostChances&>(config) = GameData::Instance().AIBoostParamsLeague; // hold where the file names none
    JsonForm<ServerConfigFile>::Read(Json::Parse(text), config);
    // `TillTimestamp` is in seconds and the clock in milliseconds, hence the factor: 1700000060
    // becomes 1700000060000.
    bool isStopped = config.Stopped && Time::UtcMilliseconds() < config.Stopped->TillTimestamp * 1000;
    // While the server is stopped the lists may be missing. Otherwise both need an entry, because
    // `Ours` divides by their size.
    if (!isStopped && (config.BackendUrls.empty() || config.StatisticsUrls.empty())) {
        throw JsonError("It names no servers");
    }
    return config;
}

/// Never negative, and always the same here.
int InstallationHash()
{
    int hash = CryptographyUtility::GetHashCode(Grid::Backend().DefaultUserName());
    // `INT32_MIN` has no positive counterpart in an int, so `std::abs` can't be used on it.
    return hash == INT32_MIN ? 0 : std::abs(hash);
}

template <class T>
const T& Ours(const std::vector<T>& list, int hash)
{
    // Spreads installations over the list while each keeps its place as long as the list keeps its
    // length: hash 7 takes entry 1 of 2, and also entry 1 of 3.
    return list[static_cast<size_t>(hash) % list.size()];
}

/// Matches ask there whether the connection holds.
void FillPingUrls(ServerConfigFile& config, const std::string& server)
{
    if (config.PrimaryPingUrlMain.empty()) {
        bool isMounted = server.size() >= apiMountPath.size() &&
                         strcasecmp(server.c_str() + server.size() - apiMountPath.size(), apiMountPath.data()) == 0;
        config.PrimaryPingUrlMain = server.substr(0, server.size() - (isMounted ? apiMountPath.size() : 0));
    }
    // Comes after the primary address is filled, so that it can copy the derived one.
    if (config.SecondaryPingUrlMain.empty()) {
        config.SecondaryPingUrlMain = config.PrimaryPingUrlMain;
    }
}

void SetHelp(const ServerConfigFile& config)
{
    GameConfig::Switches& switches = GameConfig::Downloaded();
    switches.MatchPlayedReduceThreshold_1 = config.MatchPlayedReduceThreshold_1;
    switches.MatchPlayedReduceThreshold_2 = config.MatchPlayedReduceThreshold_2;
}

} // namespace

void DownloadConfigFile::ApplyToMatches(const std::string& file)
{
    // Throws before any setting is touched, so a bad file leaves the old values in place.
    ServerConfigFile config = Read(file);
    GameConfig::Downloaded().AIBoosts = config;
    SetHelp(config);
}

std::shared_ptr<DownloadConfigFile> DownloadConfigFile::Start(ServerInfo& server)
{
    auto task = std::make_shared<DownloadConfigFile>();
    task->Run(server);
    return task;
}

Task<> DownloadConfigFile::Run(ServerInfo& server)
{
    // Without an address for the configuration nothing is downloaded, and matches don't need a
    // connection. The index -1 says that no server was picked from a list.
    if (server.ConfigUrlFormat.empty()) {
        BackendManager::SetConfig({.RequireInternetConnection = false, .OfferWallEnabled = true}, -1, 0);
        SetCompleted();
        co_return;
    }
    BackendLog::Send(LogEvent::config, "start");
    ServerConfigFile config;
    bool isThere = co_await Try(server.ConfigURL(), config);
    // The second address is asked when the first failed or couldn't be parsed. A file that says
    // the server is stopped counts as there, so it isn't asked then.
    if (!isThere) {
        isThere = co_await Try(server.SecondaryConfigUrl(), config);
    }
    if (isThere && config.Stopped && Time::UtcMilliseconds() < config.Stopped->TillTimestamp * 1000) {
        BackendLog::Send(LogEvent::config, "stopped");
        SetStatus(Kestrune::ErrorCode::ServerStopped, "Server stopped");
        co_return;
    }
    if (isThere) {
        // Has to happen before `config` is moved below. The default configuration leaves the
        // boosts as they are.
        GameConfig::Downloaded().AIBoosts = config;
    }
    Apply(server, isThere ? std::move(config) : server.DefaultConfig());
    if (isThere) {
        BackendLog::Send(LogEvent::config, "success");
    }
    SetCompleted();
}

Task<bool> DownloadConfigFile::Try(std::string url, ServerConfigFile& config)
{
    if (url.empty()) {
        co_return false;
    }
    Log::Write(LogCategory::Session, "[Config] Start downloading from {0}.", url);
    WebRequest request(url, configTimeout);
    float start = Time::RealtimeSinceStartup();
    auto elapsed = [start] { return Time::RealtimeSinceStartup() - start; };
    while (!request.IsDone() && elapsed() < configTimeout) {
        // Only warns; the wait goes on until `configTimeout`, which each address gets anew.
        if (elapsed() > configPatience) {
            Grid::Backend().SetBadConnectionStatus(true);
        }
        co_await NextFrame();
    }
    Grid::Backend().SetBadConnectionStatus(false);

    std::string problem = request.IsDone() ? request.Answer().error : "No answer in time";
    if (request.IsDone() && request.Answer().IsFine()) {
        // A file that can't be read is treated like a failed download, so `Run` can move on to the
        // next address. `config` is assigned only after `Read` has succeeded.
        try {
            config = Read(std::string(TextOf(request.Answer().body)));
            co_return true;
        } catch (const std::exception& error) {
            problem = error.what();
        }
    }
    Log::Write(LogCategory::Session, "[Config] Download failed: {0}", problem);
    JsonDictionary told{{"url", url}, {"message", problem}};
    BackendLog::Send(LogEvent::config, request.IsDone() ? "failed" : "timeout", std::move(told));
    co_return false;
}

void DownloadConfigFile::Apply(ServerInfo& server, ServerConfigFile config)
{
    // One hash serves both lists, so lists of equal length give the backend and the statistics
    // server at the same position.
    int hash = InstallationHash();
    server.ServerURL = Ours(config.BackendUrls, hash);
    NetAddrData statistics = Ours(config.StatisticsUrls, hash);
    FillPingUrls(config, server.ServerURL);

    GameConfig::Switches& switches = GameConfig::Downloaded();
    switches.PrivacyPolicyVersion = config.PrivacyPolicyVersion;
    switches.TermsOfServiceVersion = config.TermsOfServiceVersion;
    switches.ArkadeModeTestingProbability = config.ArcadeModeTesterProbability;
    SetHelp(config);

    ICrashReporterService::Current().SetEnabled(config.IsCrashReportsEnabled);
    BackendLog::SetDisabled(config.IsBackendLogDisabled);
    if (config.IsBackendLogDisabled) {
        Grid::ResetBugReporter();
    }
    BackendLog::SetFilterFPS(config.IsFilterAnalyticsFPS == 1);
    BackendLog::SetCatchExceptions(config.IsCatchEngineExceptions);
    BackendLog::InitCustomLoggerAsync(statistics.Address, statistics.Port);
    AppsAnalyticsSystem::Configure(config);
    // Repeats the choice `Ours` made for `ServerURL`, and must be worked out before `config` is
    // moved away.
    int index = hash % static_cast<int>(config.BackendUrls.size());
    BackendManager::SetConfig(std::move(config), index, hash);
}

} // namespace Orvanne::Kestrune
