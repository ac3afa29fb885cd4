#pragma once

#include "engine/runtime/Component.h"
#include "game/match/rules/JudgeEventArgs.h"

#include <optional>

namespace Orvanne::Kestrune {

/// Decides whose line a ball has touched, and tells all umpires of the call through the judge.
class LineUmpireController final : public Component
{
public:
    /// Seconds until the next umpire reacts: no two of them move at the same time.
    static float GetDelayFromPool();
    static void FillTheDelayPool();

    void Enabled() override;

private:
    void OnGoalScored(const GoalEventArgs& args);
    void OnNewServe();
    void OnBallOnGroundScoreCheck(const BallOnGroundScoreCheckEventArgs& args);
    void OnBallOnGround();
    void Call(const BallOnGroundScoreCheckEventArgs& bounce) const;

    GoalReasonTypes _lastGoalReason = GoalReasonTypes::None;
    /// Judged before the ball is there: the call waits for it.
    std::optional<BallOnGroundScoreCheckEventArgs> _comingBounce;
};

} // namespace Orvanne::Kestrune
