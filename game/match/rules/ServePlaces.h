#pragma once

#include "engine/math/Vector3.h"
#include "game/terms/PlayerCourtSides.h"

#include <optional>

namespace Orvanne::Kestrune {

class Area;
class CourtAreas;

/// Where players stand for a serve, where it must land, and how far they may go meanwhile: by who serves, and from
/// which side.
class ServePlaces
{
public:
    ServePlaces(const CourtAreas& court, PlayerCourtSides serveSide, bool isFromRight)
        : _court(court), _serveSide(serveSide), _isFromRight(isFromRight)
    {
    }

    Vector3 GetStartPoint(PlayerCourtSides side) const;
    /// Where a serve of that side is aimed at when nobody aims it.
    Vector3 GetServeShotPosition(PlayerCourtSides side) const;

    // The service boxes on the two halves.
    const Area& TopServeTargetArea() const;
    const Area& BottomServeTargetArea() const;
    const Area& GetTargetShotArea(PlayerCourtSides shotFromSide, bool isServe) const;

    /// Holds a move within what the rules allow while the serve is on its way: the server on the baseline, the receiver
    /// in his part of the court. Empty when he may not move there at all.
    std::optional<Vector3> CorrectMovePoint(Vector3 target, PlayerCourtSides side, bool isNextShotPointExist) const;

private:
    const CourtAreas& _court;
    PlayerCourtSides _serveSide;
    bool _isFromRight;
};

} // namespace Orvanne::Kestrune
