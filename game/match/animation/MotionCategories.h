#pragma once

#include "engine/math/Vector3.h"
#include "game/match/animation/MovementState.h"
#include "game/terms/MatchTypes.h"
#include "game/terms/ShotTypes.h"

#include <memory>

namespace Orvanne::Kestrune {

struct AdjustmentParametrs;

enum class MovementCategory
{
    Lateral,
    NotLateral
};
enum class DirectionCategory
{
    Forwards,
    Backwards
};
enum class SpeedCategory
{
    Urgent,
    Natural,
    Preparation,
    Fast
};
enum class DistanceCategory
{
    Near,
    Mid,
    Far
};

/// What kind of move a request asks for, seen from where the character is and from what it does. Directions are
/// fractions of a turn.
struct MotionCategories
{
    Kestrune::MovementCategory MovementCategory = Kestrune::MovementCategory::Lateral;
    Kestrune::DirectionCategory DirectionCategory = Kestrune::DirectionCategory::Forwards;
    Kestrune::SpeedCategory SpeedCategory = Kestrune::SpeedCategory::Urgent;
    Kestrune::DistanceCategory DistanceCategory = Kestrune::DistanceCategory::Near;
    Kestrune::DirectionChange DirectionChange = Kestrune::DirectionChange::None;

    Vector3 StartPos;
    float TargetDirection = 0.0f;
    float PreviousDirection = 0.0f;
    float PreviousSpeed = 0.0f;
    MovementState PreviousMovementState = MovementState::None;
    GameStates CharacterGamestate = GameStates::NotInGame;
    MatchTypes MatchType = MatchTypes::None;

    bool IsMotionToRight = false;
    bool IsFastMotion = false;
    bool IsContinuesMotion = false;
    bool IsInterruptPreviousMotion = false;
    bool IsBackwardRun = false;
    bool ForbidSprint = false;
    /// A sprint is stopped first, so that the motion starts where the stop ends.
    bool IsResponceStopFromSprintMotion = false;
    bool CanPlayDisapointmentInMotion = false;

    /// The meeting with the ball that the motion leads to; none for a commanded motion.
    std::shared_ptr<Kestrune::AdjustmentParametrs> AdjustmentParametrs;

    bool IsUrgent() const
    {
        return SpeedCategory == Kestrune::SpeedCategory::Fast || SpeedCategory == Kestrune::SpeedCategory::Urgent;
    }
    bool IsNearDistance() const { return DistanceCategory == Kestrune::DistanceCategory::Near; }
    bool IsMidDistance() const { return DistanceCategory == Kestrune::DistanceCategory::Mid; }
    bool IsLateral() const { return MovementCategory == Kestrune::MovementCategory::Lateral; }
    bool IsForwards() const { return DirectionCategory == Kestrune::DirectionCategory::Forwards; }
    bool IsServePreparation() const
    {
        return CharacterGamestate == GameStates::ServePreparation ||
               CharacterGamestate == GameStates::PrepareReceiveServe;
    }
};

} // namespace Orvanne::Kestrune
