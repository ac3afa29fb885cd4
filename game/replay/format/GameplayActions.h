#pragma once

#include "engine/math/Vector3.h"
#include "game/terms/BoostType.h"
#include "game/terms/TennisAction.h"

namespace Orvanne::Kestrune {

// What happened at single frames of a match. Recordings hold a list of each kind, in the order of frames.

struct BaseGameplayAction
{
    ActionsType ActionType = ActionsType::SetMovePoint;
    /// Of the recording: 0 for its first step.
    int32_t FrameNumber = 0;

    /// So many frames before it were cut out.
    void ShiftFrameNumber(int32_t shift) { FrameNumber -= shift; }
};

/// The assistant showed what to do.
struct AssistantHintAction : BaseGameplayAction
{
    TennisAction Suggestion;
    /// 0 none, 1 a shot, 2 a recovery, 3 a serve, 4 the best serve.
    int32_t HintState = 0;
    /// 0 none, 1 a hint, 2 nothing else was allowed.
    int32_t SuggestionType = 0;

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.ActionType, it.FrameNumber, it.Suggestion, it.HintState, it.SuggestionType);
    }
};

struct TouchAction : BaseGameplayAction
{
    /// From 0 to 1 across and up the picture.
    Vector3 ViewportPosition;
    int32_t PointerId = 0;
    bool IsSwipeAffectedGame = false;

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.ActionType, it.FrameNumber, it.ViewportPosition, it.PointerId, it.IsSwipeAffectedGame);
    }
};

struct AutoAdjustmentAction : BaseGameplayAction
{
    /// The shot that was chosen for the ball; 0 when it was let go.
    int32_t Shot_id = 0;

    static void Layout(auto& it, auto& bytes) { bytes(it.ActionType, it.FrameNumber, it.Shot_id); }
};

/// For developers: what a character's movement decided between two of its hits.
struct DebugRecordingInfo
{
    bool ExecuteAutoAdjustment = false;
    bool IsCancelAdjustmentUntilNewServe = false;
    bool CancelAutoadjustmentDelay = false;
    bool AdjustmentPointIsReachable = false;
    bool SetMovePoint = false;
    bool Delay_next_motion = false;
    bool IsAdjustment_parametrs = false;
    bool SetMoveReturnNoExecuteMotions = false;
    bool SetMoveReturnCorrectAndCheckAvaliability = false;
    bool StopFixedCoroutineWhileExisting = false;
    bool DelayMoveFixedCoroutine = false;
    /// Seconds.
    float Delayed = 0.0f;
    bool IsDelayingNextMotion = false;
    int32_t CharacterGameBehaviourGameState = 0;
    bool ExecuteMotion = false;
    /// Not stored.
    bool IsStopFromSprint = false;

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.ExecuteAutoAdjustment, it.IsCancelAdjustmentUntilNewServe, it.CancelAutoadjustmentDelay,
              it.AdjustmentPointIsReachable, it.SetMovePoint, it.Delay_next_motion, it.IsAdjustment_parametrs,
              it.SetMoveReturnNoExecuteMotions, it.SetMoveReturnCorrectAndCheckAvaliability,
              it.StopFixedCoroutineWhileExisting, it.DelayMoveFixedCoroutine, it.Delayed, it.IsDelayingNextMotion,
              it.CharacterGameBehaviourGameState, it.ExecuteMotion);
    }
};

struct DebugAction : BaseGameplayAction
{
    DebugRecordingInfo Info;

    static void Layout(auto& it, auto& bytes) { bytes(it.ActionType, it.FrameNumber, it.Info); }
};

/// The match screen showed a boost.
struct BoostStatusViewAction : BaseGameplayAction
{
    Kestrune::BoostType BoostType = Kestrune::BoostType::None;
    bool IsParticleActivation = false;
    bool IsBottomPlayer = false;

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.ActionType, it.FrameNumber, it.IsParticleActivation, it.BoostType, it.IsBottomPlayer);
    }
};

/// A boost was seen on a character.
struct BoostEffectAction : BaseGameplayAction
{
    Vector3 BoostActivationPosition;
    Kestrune::BoostType BoostType = Kestrune::BoostType::None;

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.ActionType, it.FrameNumber, it.BoostActivationPosition, it.BoostType);
    }
};

} // namespace Orvanne::Kestrune
