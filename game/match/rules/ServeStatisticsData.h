#pragma once

#include "engine/runtime/Pooled.h"
#include "game/match/rules/BallHitStatisticsData.h"
#include "game/terms/MatchTypes.h"
#include "game/terms/ScoreType.h"

#include <vector>

namespace Orvanne::Kestrune {

/// From one serve to the point or fault that ended it.
struct ServeStatisticsData
{
    /// Of the recording, when the serve began.
    int32_t FrameNumber = 0;
    int32_t ServeBallHitCount = 0;
    /// Seconds.
    float ServeDuration = 0.0f;
    std::pmr::vector<BallHitStatisticsData> BallHitStatistics{RecordPool()};

    bool IsGoalHappend = false;
    /// None for a fault that gave no point.
    PlayerCourtSides GoalOfSide = PlayerCourtSides::None;
    GoalReasonTypes GoalReason = GoalReasonTypes::None;
    Kestrune::ScoreType ScoreType = Kestrune::ScoreType::None;
    bool IsAce = false;
    bool IsServeReturnWinner = false;
    /// How much it is worth seeing again.
    int32_t HighlightRaiting = 0;

    /// Where the shot that is being played began.
    int32_t ShotStartFrameNumber = 0;
    Vector3 ShotStartCharacterPos;

    bool IsWinner() const { return Kestrune::IsWinner(GoalReason); }
    bool IsServeContainsPowerShotForCharacter(PlayerCourtSides side) const;
    /// How far the receiver ran for his answer.
    static float ResponseDistance(const BallHitStatisticsData& previous, const BallHitStatisticsData& current)
    {
        return Distance(previous.ReceivingCharacterPos_RecoveryEnd, current.HittingCharacterPos);
    }
};

} // namespace Orvanne::Kestrune
