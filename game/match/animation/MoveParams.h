#pragma once

#include "engine/math/Vector3.h"
#include "game/match/animation/MovementState.h"

#include <functional>
#include <memory>

namespace Orvanne::Kestrune {

struct AdjustmentParametrs;

/// One request to move, with the time that it may take.
struct MoveParams
{
    Vector3 TargetPos;
    float TotalTime = 0.0f;
    float MoveTime = 0.0f;
    CycleStates Type = CycleStates::None;
    /// While it runs, later requests wait.
    bool IsDelayNextMotion = false;
    bool HaveTimeForMotion = true;
    bool IsFastMotion = false;
    /// The player steers it while it runs.
    bool IsContinuesMotion = false;
    /// The meeting with the ball that it leads to; none for a commanded move.
    std::shared_ptr<Kestrune::AdjustmentParametrs> AdjustmentParametrs;
    /// Called once, when the motion ends.
    std::function<void()> MotionEndCallback;

    /// The run to the ball that an adjustment asks for.
    static MoveParams ForAdjustment(std::shared_ptr<Kestrune::AdjustmentParametrs> parameters);
    bool IsAutoadjustment() const { return AdjustmentParametrs != nullptr; }
};

} // namespace Orvanne::Kestrune
