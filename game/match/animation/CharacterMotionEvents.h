#pragma once

#include "game/match/animation/AnimatedMotion.h"
#include "game/match/animation/MoveParams.h"

#include <optional>

namespace Orvanne::Kestrune {

class Character;

/// A planned motion starts.
struct CharacterMoveToEventArgs
{
    PlayerCourtSides PlayerCourtSide = PlayerCourtSides::None;
    const Kestrune::MoveParams& MoveParams;
    const AnimatedMotion& Motion;
};

/// Where a character goes, or will go next, has changed.
struct SetMovePointEventArgs
{
    std::optional<Vector3> Position;
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
    /// The character is on its way; otherwise the move still waits.
    bool IsExecuted = false;
    bool IsAutoadjustment = false;
    bool IsFastMotion = false;
    bool IsContinuesMotion = false;

    bool IsExist() const { return Position.has_value(); }
};

/// How a motion ended.
struct MotionEndParams
{
    bool IsShotMotion = false;
    /// So much later than planned; negative when it ended early.
    float MotionTimeError = 0.0f;
    bool UseStopAnimation = false;
    bool IsMotionCanceled = false;
};

struct MotionEndEventArgs
{
    Kestrune::MotionEndParams MotionEndParams;
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
    /// None after a shot without a run.
    std::shared_ptr<const AnimatedMotion> Motion;
    bool IsMotionBeforeReturnShot = false;
    Kestrune::Character& Character;
};

struct StopAndSetPositionEventArgs
{
    Vector3 Position;
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
};

/// How the receiver stood when the ball was struck.
struct RecoveryStatusEventArgs
{
    PlayerCourtSides CharacterSide = PlayerCourtSides::None;
    bool IsMissingRecovery = false;
    bool IsRecoveryPointSet = false;
    bool IsCharacterNearCourtMiddle = false;
};

} // namespace Orvanne::Kestrune
