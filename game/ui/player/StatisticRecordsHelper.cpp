/*
 * Turns a player's numbers into lines of a text key and a ready string for the statistics window.
 * The small functions at the top do the formatting and put a dash where a value is missing, so the
 * methods only choose which numbers belong together. The helper keeps a reference to the player
 * and reads it anew on each call, so the player must outlive it.
 */
#include "game/ui/player/StatisticRecordsHelper.h"

#include "game/data/profile/League.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Progress.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

namespace {

using Number = std::optional<int>;

constexpr const char* Unknown = "–";

std::string Text(Number value)
{
    // Only a missing value becomes a dash; a zero is a known number and is shown as one.
    return value ? LocalizationManager::Number(*value) : Unknown;
}
std::string Percent(Number value)
{
    // A value is taken as whole percents already: 57 becomes "57 %".
    return value ? Format("{0} %", *value) : Unknown;
}
// For names that come as plain text, where empty means that there is none.
std::string OrDash(std::string text)
{
    return text.empty() ? Unknown : text;
}

std::string LeagueName(int level)
{
    // Level 3 looks up the key "league.level.3".
    return LocalizationManager::Text("league.level." + std::to_string(level));
}

} // namespace

std::vector<SoloStatRecord> StatisticRecordsHelper::CreatePlayerStatisticsRecords() const
{
    // The last league is the one at the back of the list; the check for an empty list must come
    // before back() is called.
    return {{"statistics.player.elo", Text(_player.EloRating)},
            {"statistics.player.winrate", Percent(_player.Statistics.WinRate())},
            {"statistics.player.level", Text(_player.Level)},
            {"statistics.player.lastplace",
             _player.LastLeagues.empty() ? Unknown : LeagueName(_player.LastLeagues.back().Level)}};
}

std::vector<SoloStatRecord> StatisticRecordsHelper::CreatePlayerRatingRecords() const
{
    const SeasonStatistics& seasons = _player.Statistics.SeasonStatistics;
    // The running season may already beat the stored best: 1200 stored and 1350 now give 1350.
    // With no stored best the 0 loses to any positive rating, so the present one is shown.
    return {{"statistic.player.CurrentSeason", Text(_player.EloRating)},
            {"statistic.player.LastSeason", Text(seasons.Elo)},
            {"statistic.player.BestSeason", Text(std::max(seasons.BestSeasonElo.value_or(0), _player.EloRating))}};
}

std::vector<SoloStatRecord> StatisticRecordsHelper::CreatePlayerLeaguesRecords() const
{
    const SeasonStatistics& seasons = _player.Statistics.SeasonStatistics;
    // Stays empty when he is in no league now. The first line is then a dash, and the best league
    // is asked for without a present level.
    std::optional<int32_t> level;
    if (_player.CurrentLeague) {
        level = _player.CurrentLeague->Level;
    }
    return {{"statistic.player.Current", level ? LeagueName(*level) : Unknown},
            {"statistic.player.Last", OrDash(seasons.GetLastSeasonLeagueName())},
            {"statistic.player.Best", OrDash(seasons.GetBestSeasonLeagueName(level))}};
}

std::vector<RankingStatRecord> StatisticRecordsHelper::CreatePlayerRankingRecords() const
{
    const PlayerStatistics& now = _player.Statistics;
    const SeasonStatistics& seasons = now.SeasonStatistics;
    // The best places are asked for with today's positions handed in, since the season statistics
    // are kept apart from them.
    return {{"statistic.player.Current", Text(now.CountryLeaderboardPosition), Text(now.GlobalLeaderboardPosition)},
            {"statistic.player.Last", Text(seasons.CountryRankPosition), Text(seasons.GlobalRankPosition)},
            {"statistic.player.Best", Text(seasons.GetBestCountryPosition(now.CountryLeaderboardPosition)),
             Text(seasons.GetBestGlobalPosition(now.GlobalLeaderboardPosition))}};
}

std::vector<SoloStatRecord> StatisticRecordsHelper::CreateMatchStatsRecords() const
{
    const PlayerStatistics& statistics = _player.Statistics;
    return {{"statistics.compare.league.avg.place", Text(_player.AverageLeaguePosition())},
            {"statistics.compare.rated.total", Text(statistics.RatedMatchesPlayed())},
            {"statistics.compare.avg.netpoints", Percent(statistics.NetPointsPercent())},
            {"statistics.compare.aces", Percent(statistics.AcesPercent())},
            {"statistics.compare.trainings.complete", Text(statistics.TrainingMatchesPlayed)}};
}

bool StatisticRecordsHelper::HasAnyRanking() const
{
    return PlayerDataUtility::HasAnyRankingData(_player);
}

} // namespace Orvanne::Kestrune
