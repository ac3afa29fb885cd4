#pragma once

#include "engine/math/Curve.h"
#include "game/data/tables/RewardSet.h"

namespace Orvanne::Kestrune {

/// How the simulated participants of the hourly leaderboard play.
struct HourlyLeaderboardParameters
{
    /// From an even chance, 0 to 1, to how often a participant wins.
    Curve WinChanceCurve;
    float StopPlayingChance = 0.0f;
    // Of the matches that one plays who stops early; the upper bounds are excluded.
    int MinMatchesBeforeStop = 0;
    int MaxMatchesBeforeStop = 0;
    // Of the matches that a late one waits.
    int MinMatchesToStartPlay = 0;
    int MaxMatchesToStartPlay = 0;

    static void Describe(Fields& fields);
};

/// What a place in the hourly leaderboard brings.
struct HourlyLeaderboardReward
{
    /// From this league on, until the table has another entry for the place.
    int LeagueLvl = 1;
    int Place = 0;
    Kestrune::RewardSet RewardSet;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
