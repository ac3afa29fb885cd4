#pragma once

#include "game/match/animation/MotionCategories.h"
#include "game/terms/PlayerCourtSides.h"

#include <string>

namespace Orvanne::Kestrune {

/// Where a planned motion leads, and in which time.
struct MotionParametrs
{
    Vector3 TargetPos;
    Vector3 StartPos;
    CycleStates CycleState = CycleStates::Ready;
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
    float TotalTime = 0.0f;
    /// From the start to the moment when the character has arrived.
    float MoveTime = 0.0f;
    /// What turns and stops leave of it for the run.
    float RunTime = 0.0f;
    float TotalDistance = 0.0f;
    /// On average, while it runs.
    float DesiredMotionSpeed = 0.0f;

    bool HaveTimeForMotion = false;
    bool IsAutoAdjustmentMotion = false;
    /// It ends as soon as the character is near its target.
    bool IsStopMotionAtTargetPosition = true;
    bool IsDisapointmentMotion = false;
    bool IsDisapointmentMotionWithMovement = false;
    /// One run took the place of the planned steps, which would not have been fast enough.
    bool IsFailSaveMotion = false;
    float SprintAccelerationTimeCompensation = 0.0f;

    /// Later directions are measured from how the body stood at the start.
    bool IsMotionWithCorrectedDirection = false;
    float MotionStartBodyOrientation = 0.0f;

    Kestrune::MotionCategories MotionCategories;

    /// A turn or a stop takes time from the run, but never more than the legs can make up for: else the whole takes
    /// longer.
    void SpendTime(float seconds, float characterSpeed);
    /// Leads a running motion elsewhere.
    void UpdateTargetPos(Vector3 target, Vector3 currentPosition);

    /// For developers.
    std::string GetInfo() const;
};

} // namespace Orvanne::Kestrune
