#pragma once

#include "engine/math/Vector3.h"
#include "game/match/adjustment/AdjustmentTypes.h"
#include "game/match/animation/MovementState.h"
#include "game/match/characters/ShotTypes.h"
#include "game/match/rules/PlayerCourtSides.h"

namespace Orvanne::Kestrune {

class AutoAdjustmentUtils
{
public:
    /// The animation of a shot. No hand counts as the backhand.
    static MovementState GetShotMovementState(AdjustmentShotTypes shotType, ShotHandTypes hand);

    // Families of shots.
    static bool IsGeneralVolleyAdjustmentShotType(AdjustmentShotTypes shotType);
    static bool IsQuickVolleyAdjustmentShotType(AdjustmentShotTypes shotType);
    static bool IsDifficultStretchVolleyShotType(AdjustmentShotTypes shotType);

    // The net stands at z = 0.
    static float CalcDistanceToNet(Vector3 position) { return std::fabs(position.z); }
    /// Negative behind it.
    static float CalcDistanceToBaseLine(Vector3 position) { return 11.89f - CalcDistanceToNet(position); }

    /// In the slice of the court around the depth `z` that reaches so far towards the net and away from it.
    static bool IsPositionInDepthBuffer(Vector3 position, float z, float toNet, float fromNet, PlayerCourtSides side);
    /// Farther from the net than the slice.
    static bool IsPositionBehindDepthBuffer(Vector3 position, float z, float fromNet, PlayerCourtSides side);
};

} // namespace Orvanne::Kestrune
