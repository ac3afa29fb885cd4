#pragma once

#include "game/data/tables/AIBoostParams.h"

#include <optional>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

enum class ProxyMode
{
    Disabled,
    Enabled
};
enum class SaveRecordMode
{
    Disabled,
    All,
    GoodOnly
};

/// A statistics server.
struct NetAddrData
{
    std::string Address;
    int32_t Port = 9050;

    static void Describe(Fields& fields);
};

/// The service is closed for maintenance.
struct ServerStoppedData
{
    /// In seconds since 1970.
    int64_t TillTimestamp = 0;

    static void Describe(Fields& fields);
};

/// From when on sponsors' adverts are shown.
struct SponsoredSettings
{
    int32_t MinMatches = 100;
    int32_t MinRewardedVideoRatio = 10;
    int32_t MinMatShowPerMatches = 5;

    static void Describe(Fields& fields);
};

/// The configuration that the game downloads when it starts, a JSON object: which servers to use, and switches and
/// numbers that have to change without a new version. What a file doesn't name keeps its value here.
struct ServerConfigFile : AIBoostChances
{
    // Servers. Every installation keeps to one of each list; without backend and statistics a file is no good.
    std::vector<std::string> BackendUrls;
    std::vector<std::string> BackendUrlsIOS;
    std::vector<std::string> BackendUrlsAndroidOld;
    std::vector<NetAddrData> StatisticsUrls;
    std::optional<ServerStoppedData> Stopped;

    // Proxies for AI data and recordings. Without a list of regions they hold everywhere.
    ProxyMode ACProxyMode = ProxyMode::Disabled;
    std::vector<std::string> ACProxyUrls;
    std::optional<std::vector<std::string>> ACProxyRegions;
    ProxyMode RecordingsProxyMode = ProxyMode::Disabled;
    std::vector<std::string> RecordingsProxyUrls;
    std::optional<std::vector<std::string>> RecoringsProxyRegions;

    // The connection during a match. Times in milliseconds.
    bool RequireInternetConnection = true;
    std::string PrimaryPingUrlMain;
    std::string SecondaryPingUrlMain;
    std::string PrimaryPingUrlAndroidOld;
    std::string SecondaryPingUrlAndroidOld;
    std::string PrimaryPingUrlIOS;
    std::string SecondaryPingUrlIOS;
    int32_t PingTimeout = 3000;
    float PingPeriod = 3000.0f;

    // Matches.
    Kestrune::SaveRecordMode SaveRecordMode = SaveRecordMode::All;
    int32_t ArcadeModeTesterProbability = 0;
    /// Matches played after which the hidden help shrinks.
    int32_t MatchPlayedReduceThreshold_1 = 15;
    int32_t MatchPlayedReduceThreshold_2 = 25;

    // Adverts.
    bool OfferWallEnabled = false;
    std::optional<Kestrune::SponsoredSettings> SponsoredSettings;
    int32_t MatchesToDisplayAdspace = -2;
    float AdsWatchedToMatchesPlayed = 0.3f;
    int32_t InGameAdvs_AdspacePriority = 0;
    int32_t InGameAdvs_SecondAdspacePriority = 0;

    // Analytics and logs.
    std::string InstallAttributionDevKey;
    std::string ConversionTrackingDevKey;
    bool ConversionTrackingDisabled = false;
    std::vector<std::string> NoAnalyticsCountries;
    /// The attribution services wait for the player's consent.
    bool UseConsent = false;
    /// 1 leaves frame rates out.
    int32_t IsFilterAnalyticsFPS = 0;
    bool IsBackendLogDisabled = false;
    bool IsCrashReportsEnabled = true;
    bool IsCatchEngineExceptions = true;

    // Accounts.
    std::vector<std::string> GooglePlayAutotestUserAccounts;
    int32_t PrivacyPolicyVersion = 1;
    int32_t TermsOfServiceVersion = 1;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
