/*
 * Turns stored counters and recent matches into the percentages, best positions and league names
 * that are shown for a player. Lifetime rates divide pairs of counters, while the rates for net
 * points, aces and errors add up LastMatches. Missing data travels as an empty optional, so
 * callers can tell no data from a zero. The Describe methods bind each field to its key in the
 * stored data; a field may be renamed freely, but a changed key no longer matches data that was
 * already written.
 */
#include "game/data/profile/PlayerStatistics.h"

#include "engine/data/Fields.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/tables/LeagueInfo.h"

namespace Orvanne::Kestrune {

namespace {

// Rounds down, so 2 of 3 gives 66. The product is taken in 64 bits because 100 times a large
// counter could overflow an int.
std::optional<int> Percent(int part, int whole)
{
    return whole == 0 ? std::nullopt : std::optional<int>(static_cast<int>(int64_t{100} * part / whole));
}

/// None of nothing is 0 percent here: matches were played.
template <class Part, class Whole>
std::optional<int> PercentOfMatches(const PlayerStatistics& statistics, Part part, Whole whole)
{
    // Only an empty list gives none; matches without any counted points give 0.
    if (statistics.LastMatches.empty()) {
        return {};
    }
    // Sums come before the division, so long matches weigh more: 3 of 10 and 1 of 30 make 4 of 40,
    // which is 10 percent, not the average of both rates.
    int parts = 0;
    int wholes = 0;
    for (const auto& match : statistics.LastMatches) {
        parts += part(match->Stats);
        wholes += whole(match->Stats);
    }
    return Percent(parts, wholes).value_or(0);
}

/// The higher place is the smaller number.
std::optional<int32_t> Better(std::optional<int32_t> best, std::optional<int32_t> current)
{
    // An empty side loses to a filled one, and two empty ones stay empty. Best 3 against current 5
    // gives 3.
    return !current || (best && *best < *current) ? best : current;
}

std::string LeagueName(std::optional<int32_t> level)
{
    // An empty level counts as 0 here, so the dereference is reached only with a value.
    return level.value_or(0) >= 1 ? PlayerDataUtility::GetLocalizedLeagueLevelName(*level) : std::string();
}

int OwnPoints(const StoredMatchStatistics& match)
{
    return match.BottomPlayer.Points;
}

} // namespace

std::string SeasonStatistics::GetBestSeasonLeagueName(std::optional<int32_t> currentLevel) const
{
    // An empty optional compares less than any value, so max picks the level that exists, or the
    // higher of two.
    return LeagueName(std::max(BestSeasonLeague, currentLevel));
}

std::string SeasonStatistics::GetLastSeasonLeagueName() const
{
    return LeagueName(LeagueLevel);
}

std::optional<int32_t> SeasonStatistics::GetBestGlobalPosition(std::optional<int32_t> current) const
{
    return Better(BestGlobalPosition, current);
}

std::optional<int32_t> SeasonStatistics::GetBestCountryPosition(std::optional<int32_t> current) const
{
    return Better(BestCountryPosition, current);
}

int PlayerStatistics::PlayedDays(int64_t time) const
{
    // The time is cut to seconds to match the login stamp, then the difference goes back to
    // milliseconds for the division. Two and a half days count as 2.
    return static_cast<int>((time / 1000 - FirstLoginTimestamp) * 1000 / TimeUtility::DayLength);
}

std::optional<int> PlayerStatistics::WinRate() const
{
    if (RatedMatchesPlayed() == 0) {
        return {};
    }
    // Rounds to the nearest whole number, unlike Percent: 2 of 3 gives 67 here. In the default
    // rounding mode halves go to the even number, so 1 of 8, which is 12.5, gives 12.
    return static_cast<int>(
        std::nearbyint(static_cast<float>(RatedMatchesWon()) * 100.0f / static_cast<float>(RatedMatchesPlayed())));
}

std::optional<int> PlayerStatistics::AgentWinrate() const
{
    return Percent(MatchesWonAgentVsAgent, MatchesPlayedAgentVsAgent);
}

std::optional<int> PlayerStatistics::HumanWinrate() const
{
    // Counts the matches of the agent against humans, not those that the player played himself.
    return Percent(MatchesWonAgentVsHuman, MatchesPlayedAgentVsHuman);
}

std::optional<int> PlayerStatistics::NetPointsPercent() const
{
    // Measured against the player's own points, so 6 net points among 40 give 15.
    return PercentOfMatches(
        *this, [](const auto& match) { return match.BottomPlayer.NetPoints; }, OwnPoints);
}

std::optional<int> PlayerStatistics::AcesPercent() const
{
    return PercentOfMatches(
        *this, [](const auto& match) { return match.BottomPlayer.Aces; }, OwnPoints);
}

std::optional<int> PlayerStatistics::UnforcedErrorsPercent() const
{
    // They are among the points of the opponent.
    return PercentOfMatches(
        *this, [](const auto& match) { return match.BottomPlayer.UnforcedErrors; },
        [](const auto& match) { return match.TopPlayer.Points; });
}

void SeasonStatistics::Describe(Fields& fields)
{
    using Season = SeasonStatistics;
    // These optionals stay empty when the data lacks them, which HasAnyRanking and the league
    // names rely on.
    fields("Elo", &Season::Elo);
    fields("leagueLevel", &Season::LeagueLevel);
    fields("bestElo", &Season::BestSeasonElo);
    fields("bestLeague", &Season::BestSeasonLeague);
    fields("globalPosition", &Season::GlobalRankPosition);
    fields("countryPosition", &Season::CountryRankPosition);
    fields("bestGlobalPosition", &Season::BestGlobalPosition);
    fields("bestCountryPosition", &Season::BestCountryPosition);
}

void PlayerStatistics::Describe(Fields& fields)
{
    using Counts = PlayerStatistics;
    fields("LastFixtures", &Counts::LastMatches);
    fields("Chlg", &Counts::Challenges);
    fields("TC", &Counts::Tournaments);
    fields("LS", &Counts::SeasonStatistics);
    fields("GLP", &Counts::GlobalLeaderboardPosition);
    fields("CLP", &Counts::CountryLeaderboardPosition);
    fields("BLP", &Counts::BestLeaderboardPosition);
    fields("FL", &Counts::FirstLoginTimestamp);
    // The server's own figure, which WinRate() doesn't use.
    fields("WNR", &Counts::ActualWinRate);
    fields("MC_Q", &Counts::QuickMatchesPlayed);
    fields("MW_Q", &Counts::QuickMatchesWon);
    fields("MC_F", &Counts::FriendlyMatchesPlayed);
    fields("MW_F", &Counts::FriendlyMatchesWon);
    fields("MC_L", &Counts::LeagueMatchesPlayed);
    fields("MW_L", &Counts::LeagueMatchesWon);
    fields("MC_TM", &Counts::TournamentMatchesPlayed);
    fields("MW_TM", &Counts::TournamentMatchesWon);
    fields("MC_T", &Counts::TrainingMatchesPlayed);
    fields("MW_T", &Counts::TrainingMatchesWon);
    fields("MC_C", &Counts::ChallengesPlayed);
    fields("Hm", &Counts::MatchesPlayedHuman);
    fields("AgHm", &Counts::MatchesPlayedAgentVsHuman);
    fields("AgHmW", &Counts::MatchesWonAgentVsHuman);
    fields("AgAg", &Counts::MatchesPlayedAgentVsAgent);
    fields("AgAgW", &Counts::MatchesWonAgentVsAgent);
    fields("Lr", &Counts::LearningCount);
    fields("Sk", &Counts::TotalSkillParams);
    fields("NP_L", &Counts::TotalNetPointsLeague);
    fields("NP_T", &Counts::TotalNetPointsTraining);
    fields("AP_L", &Counts::AcePointsLeague);
    fields("AP_T", &Counts::AcePointsTraining);
    fields("P_L", &Counts::TotalPointsLeague);
    fields("P_T", &Counts::TotalPointsTraining);
    fields("LP_L", &Counts::TotalLostPointsLeague);
    fields("LP_T", &Counts::TotalLostPointsTraining);
    fields("UE_L", &Counts::TotalUnforcedErrorsLeague);
    fields("UE_T", &Counts::TotalUnforcedErrorsTraining);
    fields("W_L", &Counts::TotalWinnersLeague);
    fields("W_T", &Counts::TotalWinnersTraining);
    fields("GC_L", &Counts::TotalGoldCups);
    fields("GCL_L", &Counts::GoldCupLevel);
    fields("SC_L", &Counts::TotalSilverCups);
    fields("SCL_L", &Counts::SilverCupLevel);
    fields("BC_L", &Counts::TotalBronzeCups);
    fields("BCL_L", &Counts::BronzeCupLevel);
}

} // namespace Orvanne::Kestrune
