#pragma once

#include "engine/math/Vector3.h"
#include "game/terms/ShotTypes.h"

namespace Orvanne::Kestrune {

enum class ShotPointState
{
    Next,
    Executed
};

/// What a commander asks for: where the ball shall land, and how it is to be hit.
struct ShotPoint
{
    /// The centre of the shot circle.
    Vector3 PlannedPosition;
    /// Where the ball was sent, once it is hit.
    Vector3 ActualPosition;
    /// What the character can play; the commander's wish stands beside it.
    ShotTypes ShotType = ShotTypes::None;
    ShotTypes CommanderInputShotType = ShotTypes::None;
    /// 1 is normal.
    float Power = 0.0f;
    float Precision = 0.0f;
    ShotPointState State = ShotPointState::Next;
    ShotCircleModifierType ShotCircleModifier = ShotCircleModifierType::None;
    bool IsDisplayShotCircle = true;
    TimingState ShotPointTiming = TimingState::None;
    bool IsSwipeDownInput = false;
    /// Before a serve's power factor.
    float OriginalPower = 0.0f;
    ShotInputType InputType = ShotInputType::Auto;

    ShotPoint() = default;
    ShotPoint(Vector3 position, ShotTypes shotType, float power = 1.0f, float precision = 1.0f);

    /// For one that is used again.
    ShotPoint& Init(Vector3 position, ShotTypes shotType, float power, float precision);
    void Reset();
    ShotPoint& GetAsExecutedPoint(Vector3 actual);

    bool IsSwipeShot() const;
    bool IsPerfectSwipe() const { return ShotPointTiming == TimingState::Perfect; }
    bool IsPerfectlyTimedServe() const;
    /// `perfectSwipeCanMiss`: the player's control setting.
    bool IsNeverMissServe(bool perfectSwipeCanMiss) const;
    bool IsDifficultShot() const;
};

} // namespace Orvanne::Kestrune
