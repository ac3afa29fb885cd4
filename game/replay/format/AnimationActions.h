#pragma once

#include "game/replay/format/GameplayActions.h"
#include "game/terms/InputType.h"
#include "game/terms/PlayerCourtSides.h"
#include "game/terms/ShotTypes.h"

#include <vector>

namespace Orvanne::Kestrune {

enum class CameraAnimationType;
enum class UmpirePositions;

// What was seen at single frames of a match beside its players: cameras, heads, marks on the court, advice, crowd and
// line judges.

enum class CrowdStates
{
    Idle,
    Applause,
    Disappointment
};

struct CrowdEventFrame
{
    CrowdStates State = CrowdStates::Idle;
    /// 0 none, 1 weak, 2 medium, 3 strong, 4 special.
    int32_t Level = 0;
    /// Seconds.
    float Duration = 0.0f;
    bool Instant = false;

    static void Layout(auto& it, auto& bytes) { bytes(it.State, it.Level, it.Duration, it.Instant); }
};

enum class UmpireStates
{
    none,
    ToIdle,
    ToStay,
    StayToBallOutsideLeft,
    StayToBallOutsideRight,
    StayToBallInsideCort,
    ChairLeft,
    ChairRight,
};

struct LineUmpireEventFrame
{
    UmpirePositions UmpirePosition{};
    UmpireStates UmpireState = UmpireStates::none;

    static void Layout(auto& it, auto& bytes) { bytes(it.UmpirePosition, it.UmpireState); }
};

/// What a camera sequence started from: places and rotations in the world, in degrees.
struct CameraMotionInitializer
{
    Vector3 FirstBouncePosition;
    Vector3 HitStartPosition;
    Vector3 HitReturnPosition;
    Vector3 MatchCameraPosition;
    Vector3 AfterMatchCameraPosition;
    Vector3 CentreCourtAfterMatchCameraPosition;
    Vector3 HitDirectionRotation;
    Vector3 MatchCameraRotation;
    Vector3 AfterMatchCameraRotation;
    Vector3 CentreCourtAfterMatchCameraRotation;
    /// Seconds.
    float UntilBallBounceDuration = 0.0f;

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.FirstBouncePosition, it.HitStartPosition, it.HitReturnPosition, it.MatchCameraPosition,
              it.AfterMatchCameraPosition, it.CentreCourtAfterMatchCameraPosition, it.HitDirectionRotation,
              it.MatchCameraRotation, it.AfterMatchCameraRotation, it.CentreCourtAfterMatchCameraRotation,
              it.UntilBallBounceDuration);
    }
};

/// A camera sequence was shown.
struct CameraAnimationAction : BaseGameplayAction
{
    Kestrune::CameraAnimationType CameraAnimationType{};
    /// What an instant replay showed again.
    int32_t StartFrame = 0;
    int32_t EndFrame = 0;
    /// Seconds, of each of its motions.
    std::vector<float> AnimationPartsDurations;
    CameraMotionInitializer MotionInitializer;
    int32_t PlayedPartsCount = 0;

    /// Replays begin one frame into what they show.
    void ShiftFrameNumber(int32_t shift)
    {
        FrameNumber -= shift;
        StartFrame -= shift + 1;
        EndFrame -= shift + 1;
    }
    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.ActionType, it.FrameNumber, it.CameraAnimationType, it.StartFrame, it.EndFrame,
              it.AnimationPartsDurations, it.MotionInitializer, it.PlayedPartsCount);
    }
};

/// A head began or ceased to follow the ball.
struct CharacterHeadIKAction : BaseGameplayAction
{
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
    bool IsLookAtBallEnabled = false;
    /// At once, not blended.
    bool IsHardSet = false;

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.ActionType, it.FrameNumber, it.CourtSide, it.IsLookAtBallEnabled, it.IsHardSet);
    }
};

enum class IndicatorActionType
{
    None,
    PlannedShotPoint,
    ExecutedShotPoint,
    PlannedMovePoint,
    ExecutedMovePoint
};

/// A mark on the court showed where somebody hits or goes to.
struct IndicatorAction : BaseGameplayAction
{
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
    IndicatorActionType IndicatorType = IndicatorActionType::None;
    ShotTypes ShotType = ShotTypes::None;
    Kestrune::TimingState TimingState = Kestrune::TimingState::None;
    /// False: the mark went.
    bool IsExisted = false;
    Vector3 Position;
    Vector3 PlannedPosition;
    /// Of the shot circle: its radius, or how long it is shown.
    float Value = 0.0f;
    /// A sprint; not stored.
    bool IsFastMotion = false;
    bool IsInTargetArea = false;
    bool IsDynamicPosition = false;
    bool IsAdjustmentSuccessful = false;
    /// From here a camera leads to an advice.
    bool StartCameraForAdvice = false;

    bool IsShotPoint() const
    {
        return IndicatorType == IndicatorActionType::PlannedShotPoint ||
               IndicatorType == IndicatorActionType::ExecutedShotPoint;
    }
    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.ActionType, it.FrameNumber, it.CourtSide, it.IndicatorType, it.ShotType, it.TimingState, it.IsExisted,
              it.Position, it.PlannedPosition, it.Value, it.IsInTargetArea, it.IsDynamicPosition,
              it.IsAdjustmentSuccessful, it.StartCameraForAdvice);
    }
};

enum class MatchReviewAdviceType
{
    None,
    MissCourtTap,
    MissCourtSwipe,
    MissingRecovery,
    MissingQuickRecovery,
    ShotToOpponent,
    LobShot,
    PowerShot,
    MissingShotPoint,
    WrongRecovery,
    DiagonalOffCenterRecovery,
    SidelineOffCenterRecovery,
    MissCourtTapStrong,
};

/// The player was told what to do better.
struct MatchReviewAction : BaseGameplayAction
{
    MatchReviewAdviceType MatchAdvice = MatchReviewAdviceType::None;
    InputType AdviceInputType = InputType::None;

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.ActionType, it.FrameNumber, it.MatchAdvice, it.AdviceInputType);
    }
};

} // namespace Orvanne::Kestrune
