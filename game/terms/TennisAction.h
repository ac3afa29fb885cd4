#pragma once

#include "engine/math/Vector3.h"
#include "game/terms/ShotTypes.h"

#include <cstdint>

namespace Orvanne::Kestrune {

// Numbers are stored in records.
enum class ActionsType
{
    SetMovePoint, SetHitPoint, SetServeHitPoint, DoNothing, ActionNotFound, ForceTransitionToEnd, NewServe, None,
    ActivatePowerShot, AssistantHint, Touch, ServeToss, CameraSwitch,
};

/// What a character does at a frame: chosen by an agent, sent by the opponent's device or read from a recording.
struct TennisAction
{
    ActionsType ActionType = ActionsType::SetMovePoint;
    int32_t FrameNumber = 0;
    Vector3 Position;
    bool IsBottomPlayer = false;
    ShotTypes ShotType = ShotTypes::None;
    float Power = 0.0f;
    float Precision = 0.0f;
    bool IsFastMotion = false;
    ShotCircleModifierType ShotCircleModifier = ShotCircleModifierType::None;
    TimingState ShotTiming = TimingState::None;

    bool IsServeHitPoint() const { return ActionType == ActionsType::SetHitPoint && ShotType == ShotTypes::Serve; }
    bool IsNonServeHitPoint() const { return ActionType == ActionsType::SetHitPoint && ShotType != ShotTypes::Serve; }
};

} // namespace Orvanne::Kestrune
