#pragma once

#include <string_view>

namespace Orvanne::Kestrune {

class PlayerData;
struct ServerConfigFile;
struct SponsoredSettings;

// How much a player sees of adverts that he has never asked for. Who watches films for rewards is spared the others.
namespace PlayerDataUtility {

/// Sponsors' pages before matches. `language`: of his device, "de_DE".
bool SeesSponsorPages(const PlayerData& player, const SponsoredSettings& settings, std::string_view language);
/// Banners while a match is loaded.
bool SeesBanners(const PlayerData& player, const SponsoredSettings& settings);

/// Of the boards around the court.
struct InGameBannerSettings
{
    /// Films that he has watched, for each match.
    float AdsWatchedRatio = 0.0f;
    bool IsDisplayInMatch = false;
    bool IsDisplayInRecording = false;
};
InGameBannerSettings GetBannerSettings(const PlayerData& player, const ServerConfigFile& config);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
