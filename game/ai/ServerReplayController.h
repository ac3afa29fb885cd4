#pragma once

#include "engine/runtime/Event.h"
#include "engine/runtime/Task.h"

#include <filesystem>
#include <limits>
#include <string>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

class LeagueFixtures;
class MatchStatisticsData;
class RecordErrorController;
struct MatchStartingEventArgs;

/// Of all matches that were ever played so on this machine.
struct ServerSimulationStatistics
{
    int64_t MatchCount = 0;
    int64_t BallHitCount = 0;
    int64_t ServesCount = 0;
    int64_t ScoreCount = 0;
    float MaxMatchShotCount = 0.0f;
    float MinMatchShotCount = std::numeric_limits<float>::infinity();
    // Rounded down; 0 before there was any.
    int64_t AverageMatchBallHitCount = 0;
    int64_t AverageServesCount = 0;
    int64_t AverageBallhitCountPerServe = 0;
    int64_t AverageScoreCount = 0;

    void Add(const LeagueFixtures& fixture, const MatchStatisticsData& match);
    void Add(const ServerSimulationStatistics& other);
    static void Describe(Fields& fields);
};

/// How truly recordings play again.
struct RecordReplayStatistics
{
    /// A recording that somebody has sent with a report.
    struct RecordLink
    {
        std::string AccountName;
        std::string Link;

        static void Describe(Fields& fields);
    };
    struct Failure
    {
        RecordLink Link;
        std::string Log;

        static void Describe(Fields& fields);
    };

    /// Serves with all that followed, the same to the last bit; and others, each with what was different first.
    int32_t TotalReplayedServesCount = 0;
    int32_t FailedReplayServesCount = 0;
    /// Of those: where a player first went another way to the ball.
    int32_t FailedAdjustmentCount = 0;
    std::vector<Failure> ReplayFailLog;

    /// A serve is over.
    void Add(const RecordLink& link, const RecordErrorController& errors);
    static void Describe(Fields& fields);
    std::string ToString() const;
};

/// Plays matches between people's agents for the server, without a screen and as fast as the loop runs. Whoever uses it
/// has logged in with an account that may do it: see `app/LeaguePlayer.cpp`.
class ServerReplayController
{
public:
    ServerReplayController();

    /// All that wait, one after the other. What comes out of each is on the server before the next begins, with its
    /// recording in the recorder's format and what the first player's agent has noted, if he wants that. Gives how
    /// many; fails when the server can't be reached, or won't have it. `label`: which ones. `statistics`: a file that
    /// adds up all runs.
    Task<int> PlayFixtures(std::string label, std::filesystem::path statistics);
    /// Matches that people have complained of, from their recordings: those of so many users. `statistics`: a file for
    /// what came out.
    Task<RecordReplayStatistics> ReplayReports(int users, std::filesystem::path statistics);
    /// Rated matches that players have reported and the server wants played again, until none waits. Gives how many.
    Task<int> JudgeReportedMatches();

private:
    void PrepareAgents(const MatchStartingEventArgs& args);

    struct Contestants;
    std::shared_ptr<Contestants> _contestants;
    Subscription _starts;
    Subscription _ends;
};

} // namespace Orvanne::Kestrune
