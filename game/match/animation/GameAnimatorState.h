#pragma once

#include "game/match/animation/MovementState.h"

namespace Orvanne::Kestrune {

/// What a character's animations are told, as a recording keeps it for each frame.
struct GameAnimatorState
{
    float Speed = 0.0f;
    float Direction = 0.0f;
    float Ready = 0.0f;
    int AdjustmentShotSelector = 0;
    int ServeShotSelector = 0;
    float DirectionDiscrete = 0.0f;
    float DirectionDisapointment = 0.0f;
    float AdditionalRootmotion = 0.0f;
    float ShotSpeed = 0.0f;
    float LoopingDirection = 0.0f;
    int SliceShotSelector = 0;
    Kestrune::MovementState MovementState = Kestrune::MovementState::Ready;
    /// Of the state that is being blended to, if there is one.
    float StateNormalizedTime = 0.0f;
    float CharacterShotSpeedCoeff = 1.0f;
    float ShotSpeedMultiplyCurve = 1.0f;

    /// As it is recorded.
    static void Layout(auto& it, auto& bytes)
    {
        bytes.TwoBytes(it.Speed, it.Direction, it.Ready);
        bytes(it.AdjustmentShotSelector, it.ServeShotSelector);
        bytes.TwoBytes(it.DirectionDiscrete, it.DirectionDisapointment, it.AdditionalRootmotion, it.ShotSpeed,
                       it.LoopingDirection);
        bytes(it.SliceShotSelector, it.MovementState);
        bytes.TwoBytes(it.StateNormalizedTime, it.CharacterShotSpeedCoeff, it.ShotSpeedMultiplyCurve);
    }
};

} // namespace Orvanne::Kestrune
