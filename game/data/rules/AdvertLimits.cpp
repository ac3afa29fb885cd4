/*
 * Decides from matches played and reward films watched which adverts a player sees. Sponsors'
 * pages and the boards at the court weigh films against matches, while loading banners look at
 * matches alone. The limits come from the settings passed in, and nothing is changed.
 */
#include "game/data/rules/AdvertLimits.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/tables/ServerConfigFile.h"

namespace Orvanne::Kestrune {

bool PlayerDataUtility::SeesSponsorPages(const PlayerData& player, const SponsoredSettings& settings,
                                         std::string_view language)
{
    constexpr int undisturbed = 20;
    const auto& flag = player.PlayerCharacterParams.Flag;
    bool isExcluded = flag && flag->Region == "RU" && language == "ru_RU";
    int matches = player.Statistics.MatchesPlayed();
    if (isExcluded || matches <= settings.MinMatches) {
        return false;
    }
    // Without a film there is no limit.
    int films = player.Currency.Stats.TotalRewardedVideo();
    // The first 20 matches are left out. With 150 matches and 13 films the ratio is 130 / 13 = 10,
    // which is not above a limit of 10.
    return films == 0 || static_cast<float>(matches - undisturbed) / static_cast<float>(films) >
                             static_cast<float>(settings.MinRewardedVideoRatio);
}

bool PlayerDataUtility::SeesBanners(const PlayerData& player, const SponsoredSettings& settings)
{
    // An integer division: 100 gives 5, so banners start with the sixth match.
    return player.Statistics.MatchesPlayed() > settings.MinMatches / 20;
}

PlayerDataUtility::InGameBannerSettings PlayerDataUtility::GetBannerSettings(const PlayerData& player,
                                                                             const ServerConfigFile& config)
{
    constexpr int recordingDivider = 3;
    int matches = player.Statistics.MatchesPlayed();
    int films = player.Currency.Stats.TotalRewardedVideo();
    bool isActive = matches >= config.MatchesToDisplayAdspace;
    InGameBannerSettings settings;
    // Until the boards are active the ratio stays 0, so films don't yet hold back those in
    // recordings.
    if (films > 0 && isActive) {
        settings.AdsWatchedRatio = static_cast<float>(films) / static_cast<float>(matches);
    }
    settings.IsDisplayInMatch = isActive && settings.AdsWatchedRatio <= config.AdsWatchedToMatchesPlayed;
    // Recordings show them after a third of the matches and bear three times the films.
    settings.IsDisplayInRecording = matches >= config.MatchesToDisplayAdspace / recordingDivider &&
                                    settings.AdsWatchedRatio <= config.AdsWatchedToMatchesPlayed * recordingDivider;
    return settings;
}

} // namespace Orvanne::Kestrune
