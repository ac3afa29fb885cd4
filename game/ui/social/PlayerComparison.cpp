/*
 * Builds the rows that set two players, or the two sides of one match, beside each other. Each
 * function picks its values and passes them to Line, which puts the first on the left and the
 * second on the right, with flags for how the pair is to be shown. The rows are copies made at the
 * call, so they must be built again when the data has changed.
 */
#include "game/ui/social/PlayerComparison.h"

#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/UserParametrInfo.h"

namespace Orvanne::Kestrune::PlayerComparison {

namespace {

// They are all off unless named, so a call gives just what differs, such as {.isLessBetter = true}
// for a place, where 1 beats 5.
struct Kind
{
    bool isPercent = false;
    bool isLessBetter = false;
    bool showsDelta = false;
};

// An empty value is passed on empty and not as 0, so a side without a value stays distinct from a
// side that has zero.
StatisticsRecord Line(std::string key, std::optional<int> left, std::optional<int> right, Kind kind = {})
{
    StatisticsRecord line;
    line.NameKey = std::move(key);
    line.LeftValue = left;
    line.RightValue = right;
    line.IsPercent = kind.isPercent;
    line.IsInverted = kind.isLessBetter;
    line.ShowDelta = kind.showsDelta;
    return line;
}

// The place in the league at the end of the list. The test for an empty list must come first,
// since back() may not be called on one.
std::optional<int> LastPlace(const PlayerData& player)
{
    return player.LastLeagues.empty() ? std::nullopt : std::optional<int>(player.LastLeagues.back().Place);
}

} // namespace

std::vector<StatisticsRecord> Summary(const PlayerData& player, const PlayerData& other)
{
    return {Line("statistics.compare.elo", player.EloRating, other.EloRating),
            Line("statistics.compare.winrate", player.Statistics.WinRate(), other.Statistics.WinRate(),
                 {.isPercent = true}),
            Line("statistics.compare.level", player.Level, other.Level),
            Line("statistics.compare.lastplace", LastPlace(player), LastPlace(other), {.isLessBetter = true})};
}

std::vector<StatisticsRecord> Statistics(const PlayerData& player, const PlayerData& other)
{
    const PlayerStatistics& mine = player.Statistics;
    const PlayerStatistics& his = other.Statistics;
    std::vector<StatisticsRecord> lines;
    // One side with a position is enough for the row; it is left out if neither has one.
    if (mine.BestLeaderboardPosition || his.BestLeaderboardPosition) {
        lines.push_back(Line("statistics.compare.bestleaderboardposition", mine.BestLeaderboardPosition,
                             his.BestLeaderboardPosition, {.isLessBetter = true}));
    }
    lines.push_back(Line("statistics.compare.league.avg.place", player.AverageLeaguePosition(),
                         other.AverageLeaguePosition(), {.isLessBetter = true}));
    lines.push_back(Line("statistics.compare.rated.total", mine.RatedMatchesPlayed(), his.RatedMatchesPlayed()));
    lines.push_back(
        Line("statistics.compare.avg.netpoints", mine.NetPointsPercent(), his.NetPointsPercent(), {.isPercent = true}));
    lines.push_back(Line("statistics.compare.aces", mine.AcesPercent(), his.AcesPercent(), {.isPercent = true}));
    return lines;
}

std::vector<StatisticsRecord> Skills(const PlayerData& player, const PlayerData& other)
{
    std::vector<StatisticsRecord> lines;
    // The order follows the table of parameters and not either player, and both values are read by
    // the same type, so a row can't mix two skills.
    for (const auto& skill : UserParametrInfo::UserVisualParams()) {
        if (skill->IsUpgradable) {
            lines.push_back(Line(skill->NameKey(), player.FinalSkills.GetSkillValue(skill->Type),
                                 other.FinalSkills.GetSkillValue(skill->Type),
                                 {.isPercent = true, .showsDelta = true}));
        }
    }
    return lines;
}

std::vector<StatisticsRecord> Match(const LeagueFixtures& match)
{
    if (match.IsAgentMatch) {
        return {}; // only the result is known
    }
    // The bottom side goes left and the top side right. No ID is compared here, so the match has
    // to be stored with the player at the bottom.
    const MatchSideData& mine = match.Stats.BottomPlayer;
    const MatchSideData& his = match.Stats.TopPlayer;
    // Errors are the one row of the four where the smaller number wins: 3 beats 8.
    return {Line("match.result.winners", mine.WinnersCount, his.WinnersCount),
            Line("match.result.net.points", mine.NetPoints, his.NetPoints),
            Line("match.result.unforced.errors", mine.UnforcedErrors, his.UnforcedErrors, {.isLessBetter = true}),
            Line("match.result.aces", mine.Aces, his.Aces)};
}

} // namespace Orvanne::Kestrune::PlayerComparison
