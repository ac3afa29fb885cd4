#pragma once

#include "engine/math/Vector3.h"
#include "game/terms/ShotTypes.h"

#include <cstdint>

namespace Orvanne::Kestrune {

// Numbers are stored in records.
enum class ActionsType
{
    SetMovePoint,
    SetHitPoint,
    SetServeHitPoint,
    DoNothing,
    ActionNotFound,
    ForceTransitionToEnd,
    NewServe,
    None, // somebody else commands from now on: `ShotType`
    ActivatePowerShot,
    AssistantHint,
    Touch,
    ServeToss,
    CameraSwitch,
    SelectBoost,
    ServeGame,
    Gamepad,        // `HeldGamepad`
    ChangeShotType, // the swipe that he draws is for another shot now; `Undefined`: it has come to nothing
    AimShot,        // and leads the planned shot elsewhere
};

/// What a character does at a frame: chosen by an agent, sent by the opponent's device or read from a recording.
/// 42 bytes when it is stored or passed to an agent, in the order of `Layout`:
///
///      0 ActionType     4 Position (x, y, z)   16 FrameNumber   20 IsBottomPlayer (1 byte)   21 ShotType
///     25 Power         29 Precision            33 IsFastMotion (1 byte)   34 ShotCircleModifier   38 ShotTiming
///
/// `game/replay/format/GameFrame.h` tells how numbers are written.
struct TennisAction
{
    ActionsType ActionType = ActionsType::SetMovePoint;
    int32_t FrameNumber = 0;
    /// From the centre of the court.
    Vector3 Position;
    bool IsBottomPlayer = false;
    ShotTypes ShotType = ShotTypes::None;
    float Power = 0.0f;
    float Precision = 0.0f;
    bool IsFastMotion = false;
    ShotCircleModifierType ShotCircleModifier = ShotCircleModifierType::None;
    TimingState ShotTiming = TimingState::None;

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.ActionType, it.Position, it.FrameNumber, it.IsBottomPlayer, it.ShotType, it.Power, it.Precision,
              it.IsFastMotion, it.ShotCircleModifier, it.ShotTiming);
    }
    void ShiftFrameNumber(int32_t shift) { FrameNumber -= shift; }

    bool IsServeHitPoint() const { return ActionType == ActionsType::SetHitPoint && ShotType == ShotTypes::Serve; }
    bool IsNonServeHitPoint() const { return ActionType == ActionsType::SetHitPoint && ShotType != ShotTypes::Serve; }
};

} // namespace Orvanne::Kestrune
