#pragma once

namespace Orvanne::Kestrune {

struct ServerConfigFile;

/// Conversion tracking: it begins when the player has agreed, and tells when he has played 50 and 150 matches.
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
