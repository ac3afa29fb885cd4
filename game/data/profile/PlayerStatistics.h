/*
 * Holds the server's counters for a player and derives totals and rates from them. Describe maps
 * the plain fields to the stored data, and the methods compute from these fields on each call, so
 * nothing derived can go stale. Optional fields mean that the server sent no value, whereas a
 * counter starts at 0. Totals that belong together, such as matches played and won, must cover the
 * same kinds of match.
 */
#pragma once

#include "game/data/profile/ChallengesData.h"
#include "game/data/profile/TournamentsStats.h"

#include <memory>

namespace Orvanne::Kestrune {

// A declaration is enough for the shared pointers below; code that looks into a match needs
// LeagueFixtures.h.
class LeagueFixtures;

/// Rating and rankings of the last season.
struct SeasonStatistics
{
    std::optional<int32_t> Elo;
    // Levels count from 1, and a higher one is the better league. Anything lower has no name.
    std::optional<int32_t> LeagueLevel;
    std::optional<int32_t> BestSeasonElo;
    std::optional<int32_t> BestSeasonLeague;
    std::optional<int32_t> GlobalRankPosition;
    std::optional<int32_t> CountryRankPosition;
    // For all positions the smaller number is the better one.
    std::optional<int32_t> BestGlobalPosition;
    std::optional<int32_t> BestCountryPosition;

    // Only presence counts, so a best position from earlier is enough even without a current one.
    // Rating and league level aren't looked at.
    bool HasAnyRanking() const
    {
        return GlobalRankPosition || CountryRankPosition || BestCountryPosition || BestGlobalPosition;
    }
    // Empty for somebody who never played a season.
    std::string GetBestSeasonLeagueName(std::optional<int32_t> currentLevel) const;
    std::string GetLastSeasonLeagueName() const;
    std::optional<int32_t> GetBestGlobalPosition(std::optional<int32_t> current) const;
    std::optional<int32_t> GetBestCountryPosition(std::optional<int32_t> current) const;

    static void Describe(Fields& fields);
};

/// A player's lifetime counters, as the server keeps them.
class PlayerStatistics
{
public:
    // Source of the three percentages over recent matches, which dereference every entry, so none
    // may be null.
    std::vector<std::shared_ptr<LeagueFixtures>> LastMatches;
    ChallengesData Challenges;
    TournamentsStats Tournaments;
    // The type is qualified because the member has the same name and would otherwise change what
    // that name means within the class.
    Kestrune::SeasonStatistics SeasonStatistics;
    std::optional<int32_t> GlobalLeaderboardPosition;
    std::optional<int32_t> CountryLeaderboardPosition;
    std::optional<int32_t> BestLeaderboardPosition;
    /// Unix seconds.
    int64_t FirstLoginTimestamp = 0;
    int32_t QuickMatchesPlayed = 0;
    int32_t QuickMatchesWon = 0;
    int32_t FriendlyMatchesPlayed = 0;
    int32_t FriendlyMatchesWon = 0;
    int32_t LeagueMatchesPlayed = 0;
    int32_t LeagueMatchesWon = 0;
    int32_t TournamentMatchesPlayed = 0;
    int32_t TournamentMatchesWon = 0;
    int32_t TrainingMatchesPlayed = 0;
    int32_t TrainingMatchesWon = 0;
    // Not part of MatchesPlayed().
    int32_t ChallengesPlayed = 0;
    // By who played: the player himself or his agent.
    int32_t MatchesPlayedHuman = 0;
    int32_t MatchesPlayedAgentVsHuman = 0;
    int32_t MatchesWonAgentVsHuman = 0;
    int32_t MatchesPlayedAgentVsAgent = 0;
    int32_t MatchesWonAgentVsAgent = 0;
    int32_t LearningCount = 0;
    int32_t TotalSkillParams = 0;
    int32_t TotalNetPointsLeague = 0;
    int32_t TotalNetPointsTraining = 0;
    int32_t AcePointsLeague = 0;
    int32_t AcePointsTraining = 0;
    int32_t TotalPointsLeague = 0;
    int32_t TotalPointsTraining = 0;
    int32_t TotalLostPointsLeague = 0;
    int32_t TotalLostPointsTraining = 0;
    int32_t TotalUnforcedErrorsLeague = 0;
    int32_t TotalUnforcedErrorsTraining = 0;
    int32_t TotalWinnersLeague = 0;
    int32_t TotalWinnersTraining = 0;
    // Cups of leagues, and the league level of the best one.
    int32_t TotalGoldCups = 0;
    int32_t GoldCupLevel = 0;
    int32_t TotalSilverCups = 0;
    int32_t SilverCupLevel = 0;
    int32_t TotalBronzeCups = 0;
    int32_t BronzeCupLevel = 0;
    /// As the server counts it.
    std::optional<float> ActualWinRate;

    /// `time`: the server's, in milliseconds.
    int PlayedDays(int64_t time) const;
    // Rated matches plus training and friendly ones: 10 rated, 4 training and 1 friendly make 15.
    int MatchesPlayed() const { return RatedMatchesPlayed() + TrainingMatchesPlayed + FriendlyMatchesPlayed; }
    int MatchesWon() const { return RatedMatchesWon() + TrainingMatchesWon + FriendlyMatchesWon; }
    // Must add the same kinds as RatedMatchesWon(), or WinRate() could leave the range from 0 to
    // 100. A new rated mode belongs in both.
    int RatedMatchesPlayed() const { return LeagueMatchesPlayed + QuickMatchesPlayed + TournamentMatchesPlayed; }
    int RatedMatchesWon() const { return LeagueMatchesWon + QuickMatchesWon + TournamentMatchesWon; }
    // This and the totals below join only the league and training counters.
    int TotalNetPoints() const { return TotalNetPointsLeague + TotalNetPointsTraining; }
    int TotalAcePoints() const { return AcePointsLeague + AcePointsTraining; }
    int TotalPoints() const { return TotalPointsLeague + TotalPointsTraining; }
    int TotalLostPoints() const { return TotalLostPointsLeague + TotalLostPointsTraining; }
    int TotalUnforcedErrors() const { return TotalUnforcedErrorsLeague + TotalUnforcedErrorsTraining; }
    int TotalWinners() const { return TotalWinnersLeague + TotalWinnersTraining; }

    // In percent; none before the first match of the kind.
    std::optional<int> WinRate() const;
    // None as long as the agent has no match against another agent, even if it has played humans.
    std::optional<int> AgentWinrate() const;
    std::optional<int> HumanWinrate() const;
    // Over the last matches.
    std::optional<int> NetPointsPercent() const;
    std::optional<int> AcesPercent() const;
    std::optional<int> UnforcedErrorsPercent() const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
