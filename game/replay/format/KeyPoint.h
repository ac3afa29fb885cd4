#pragma once

#include "game/replay/format/GameplayActions.h"

namespace Orvanne::Kestrune {

enum class BallDisplayType;

/// Where both characters and the ball were at a step: from the centre of the court, rotations in degrees.
struct KeyPoint : BaseGameplayAction
{
    Vector3 BottomPlayerPosition;
    Vector3 TopPlayerPosition;
    Vector3 BallPosition;
    Vector3 BottomCharatcerRotation;
    Vector3 TopCharacterRotation;
    BallDisplayType BallDisplayState{};
    /// How fast time passed; not stored.
    float TimeScaler = 1.0f;

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.ActionType, it.FrameNumber, it.BottomPlayerPosition, it.TopPlayerPosition, it.BallPosition,
              it.BottomCharatcerRotation, it.TopCharacterRotation, it.BallDisplayState);
    }
    /// Half as long: exact to a millimetre within 32 m of the centre, and everybody stands upright.
    static void CompressedLayout(auto& it, auto& bytes)
    {
        bytes(it.ActionType, it.FrameNumber);
        bytes.TwoBytes(it.BottomPlayerPosition);
        bytes.TwoBytes(it.TopPlayerPosition);
        bytes.TwoBytes(it.BallPosition);
        bytes(it.BottomCharatcerRotation.y, it.TopCharacterRotation.y, it.BallDisplayState);
    }
};

} // namespace Orvanne::Kestrune
