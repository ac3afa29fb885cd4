#pragma once

#include "game/match/characters/ShotPoint.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// A shot point as practice mode saves it: seen from the court's centre.
struct ShotPointSerialazble
{
    Vector3 PlannedPosition;
    Vector3 ActualPosition;
    ShotTypes ShotType = ShotTypes::None;
    float Power = 0.0f;
    float Precision = 0.0f;
    ShotPointState State = ShotPointState::Next;

    ShotPointSerialazble() = default;
    ShotPointSerialazble(const ShotPoint& point, Vector3 courtCentre);
    ShotPoint GetShotPoint(Vector3 courtCentre) const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
