/*
 * Fills a shot point and answers questions about it. Init plans the shot, GetAsExecutedPoint
 * records on the same object where the ball really went, and Reset clears it for the next one. The
 * questions combine shot type, timing and input.
 */
#include "game/match/characters/ShotPoint.h"

namespace Orvanne::Kestrune {

ShotPoint::ShotPoint(Vector3 position, ShotTypes shotType, float power, float precision)
{
    Init(position, shotType, power, precision);
}

// Sets only what it is given, and the state: timing, input type and circle modifier of an earlier
// use stay unless Reset comes first.
ShotPoint& ShotPoint::Init(Vector3 position, ShotTypes shotType, float power, float precision)
{
    PlannedPosition = position;
    ActualPosition = position;
    ShotType = shotType;
    Power = power;
    Precision = precision;
    State = ShotPointState::Next;
    return *this;
}

void ShotPoint::Reset()
{
    // How it was made stays.
    ShotPoint fresh;
    fresh.OriginalPower = OriginalPower;
    fresh.InputType = InputType;
    *this = fresh;
}

ShotPoint& ShotPoint::GetAsExecutedPoint(Vector3 actual)
{
    ActualPosition = actual;
    State = ShotPointState::Executed;
    return *this;
}

// A serve counts only with PerfectServe; one timed as Perfect doesn't, though
// IsPerfectlyTimedServe accepts both.
bool ShotPoint::IsSwipeShot() const
{
    return ShotPointTiming != TimingState::None &&
           (ShotPointTiming == TimingState::PerfectServe || ShotType != ShotTypes::Serve);
}

bool ShotPoint::IsPerfectlyTimedServe() const
{
    return ShotType == ShotTypes::Serve &&
           (ShotPointTiming == TimingState::Perfect || ShotPointTiming == TimingState::PerfectServe);
}

bool ShotPoint::IsNeverMissServe(bool perfectSwipeCanMiss) const
{
    return IsPerfectlyTimedServe() && InputType == ShotInputType::Swipe && !perfectSwipeCanMiss;
}

bool ShotPoint::IsDifficultShot() const
{
    return ShotType == ShotTypes::Difficult || ShotType == ShotTypes::QuickVolley ||
           ShotType == ShotTypes::DifficultStretchVolley;
}

} // namespace Orvanne::Kestrune
