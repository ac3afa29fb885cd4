/*
 * Turns a shot point into its saved form and back by taking the court's centre off and adding it
 * again. With a centre at x = 10, a target at x = 11 is saved as 1.
 */
#include "game/match/characters/ShotPointSerialazble.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

ShotPointSerialazble::ShotPointSerialazble(const ShotPoint& point, Vector3 courtCentre)
    : PlannedPosition(point.PlannedPosition - courtCentre), ActualPosition(point.ActualPosition - courtCentre),
      ShotType(point.ShotType), Power(point.Power), Precision(point.Precision), State(point.State)
{
}

ShotPoint ShotPointSerialazble::GetShotPoint(Vector3 courtCentre) const
{
    ShotPoint point(PlannedPosition + courtCentre, ShotType, Power, Precision);
    // The constructor has set this to the planned position and the state to Next, so both are put
    // right afterwards.
    point.ActualPosition = ActualPosition + courtCentre;
    point.State = State;
    return point;
}

void ShotPointSerialazble::Describe(Fields& fields)
{
    using Self = ShotPointSerialazble;
    fields("PlannedPosition", &Self::PlannedPosition)("ActualPosition", &Self::ActualPosition);
    fields("ShotType", &Self::ShotType)("Power", &Self::Power)("Precision", &Self::Precision);
    fields("State", &Self::State);
}

} // namespace Orvanne::Kestrune
