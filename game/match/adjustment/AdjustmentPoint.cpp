/*
 * Turns a meeting point into one where the ball is lost, either with a show of disappointment or
 * with a vain swing, and prints a point as text. Both setters overwrite the place the character
 * runs to and leave the ball's position as it was.
 */
#include "game/match/adjustment/AdjustmentPoint.h"

#include "engine/data/Format.h"
#include "game/match/animation/AnimationCustomTables.h"

namespace Orvanne::Kestrune {

void AdjustmentPoint::SetDisapointmentParametrs(Vector3 characterPos, bool isWithMotion,
                                                AdjustmentDisapointmentTypes type,
                                                LobResponceDisapointmentTypes lobType)
{
    CharacterPos = characterPos;
    CanPlayDisapointmentWithMotion = isWithMotion;
    DisapointmentType = type;
    LobDisapointmentType = lobType;
}

// Unlike plain disappointment this sets the failsave flag, so IsReachableForHit stays false
// whatever the other fields say.
void AdjustmentPoint::SetFailsaveShotState(Vector3 characterPos, LobResponceDisapointmentTypes lobType)
{
    CharacterPos = characterPos;
    IsFailsaveShotPoint = true;
    LobDisapointmentType = lobType;
    // Clears a possible NotEnough, so that IsReachable then depends on bounce and height alone.
    TimeSpanType = AdjustmentTimeSpanTypes::Perfect;
    // Only this type fixes the animation; with the others the shot chosen before remains.
    if (lobType == LobResponceDisapointmentTypes::FailvaseOverhead) {
        AdjustmentShotType = AdjustmentShotTypes::Overhead;
    }
}

std::string AdjustmentPoint::ToString() const
{
    Vector3 way = CharacterPos - CharacterStartPos;
    // Height is dropped, so the distance printed is the one along the ground.
    way.y = 0.0f;
    std::string text = Format("Adjustment Point\nType: {0}\nTotal Time: {1}\nMove Time: {2}\nShot Time: {3}\nDesired "
                              "Speed: {4}\nDistance: {5}",
                              PointType, BallTimeToReachReturnPoint, MoveTime,
                              AnimationCustomTables::GetShotAnimationDuration(AdjustmentShotType, HandType),
                              DesiredSpeed, way.Length());
    text += Format("\nTime Span: {0} ({1:0.000}s)\nCharacter Pos: {2}\nBall Return Pos: {3}\nShot Type: {4}\nShot "
                   "Hand: {5}\nSpin Type: {6}",
                   TimeSpanType, ExtraTime, CharacterPos, BallReturnPos, AdjustmentShotType, HandType, SpinType);
    text += Format("\nShot Direction: {0}\nTime Buffer: {1}\nModifed Character Speed: {2}", ShotDirection, TimeBuffer,
                   ModifiedCharacterSpeed);
    return IsSmashPoint ? text + "\nSmash Point" : text;
}

} // namespace Orvanne::Kestrune
