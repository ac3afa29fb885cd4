#pragma once

#include "engine/runtime/Event.h"
#include "engine/runtime/Task.h"
#include "game/competitions/HourlyLeaderboardData.h"
#include "game/data/tables/RewardData.h"

namespace Orvanne::Kestrune {

/// Keeps the table of the hour going: it counts the player's matches, lets the others play, stores it, and begins a new
/// one when the hour is over and its prize is claimed.
class HourlyLeaderboardController
{
public:
    /// Once, before the player's profile comes.
    static void Initialize();

    static const HourlyLeaderboardData& Table();
    /// Whenever there are new points, places or rows.
    static inline StaticEvent<> Changed;

    /// Brings the table to this minute. Where there is none, or its hour is over without a prize, a new one begins.
    /// Fails when the server has no players for it. True when there is one.
    static Task<bool> Refresh();

    /// The hour is over, and the player was among the first.
    static bool IsRewardAvailable();
    /// The next table begins then.
    static Task<RewardData> ClaimReward();

    /// From then on no movement is left to show.
    static void UpdateLastViewedPlace();

    // For developers.
    static void DebugMoveTimer(int minutes);
    static void DebugForceEndHour();
    static void DebugPlayMatch(bool isWin);
};

} // namespace Orvanne::Kestrune
