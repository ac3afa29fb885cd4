#pragma once

namespace Orvanne::Kestrune {

struct ServerConfigFile;

/// What advertisers are told: through whom a player has come, and when he has played 50 and 150 matches. It begins when
/// he has agreed.
class AppsAnalyticsSystem
{
public:
    static void Configure(const ServerConfigFile& config);
    /// Once he may have been asked.
    static void SetupConversionTracking();
    /// After every match.
    static void OnMatchesPlayed(int count);
};

} // namespace Orvanne::Kestrune
