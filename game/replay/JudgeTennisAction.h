#pragma once

#include "game/match/rules/JudgeEventArgs.h"
#include "game/replay/format/GameplayActions.h"

namespace Orvanne::Kestrune {

struct ServeStatisticsData;

enum class ServeCategory
{
    None,
    Common,
    MatchHighlight,
    MatchReview
};

/// A serve began: where the match stood, so that the point can be played again from there, and how the point ended.
struct JudgeTennisAction : BaseGameplayAction
{
    JudgeFrameFullScore BeforeNewServeJudgeState;
    ServeCharactersState BeforeNewServeCharactersState;
    // Of the match's random generator.
    int32_t Seed = 0;
    int32_t RandomGeneratorItteration = 0;
    /// Of the point before, and the frame at which it ended.
    GoalReasonTypes GoalReason = GoalReasonTypes::Common;
    int32_t GoalFrame = 0;
    /// At which this point ended; none below 1.
    int32_t ServeFinalGoalFrame = 0;
    ScoreFullSerializable ServeFinalScore;
    /// Only the last ball of the point was kept.
    bool IsActionShiftedForLastBallAnimationReplay = false;
    ServeCategory Category = ServeCategory::None;
    /// None before the point is over; not stored.
    std::shared_ptr<ServeStatisticsData> Statistics;

    void ShiftFrameNumber(int32_t shift)
    {
        FrameNumber -= shift;
        GoalFrame -= shift;
        ServeFinalGoalFrame -= shift;
    }
    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.ActionType, it.FrameNumber, it.BeforeNewServeJudgeState, it.BeforeNewServeCharactersState, it.Seed,
              it.RandomGeneratorItteration, it.GoalReason, it.GoalFrame, it.ServeFinalGoalFrame, it.ServeFinalScore,
              it.IsActionShiftedForLastBallAnimationReplay, it.Category);
    }
};

} // namespace Orvanne::Kestrune
