#pragma once

#include "engine/math/Vector3.h"
#include "game/match/animation/ShotTable.h"
#include "game/terms/PlayerCourtSides.h"

#include <optional>

namespace Orvanne::Kestrune {

struct AdjustmentCalculationArgs;

/// Families of shots, and how places on court lie to each other. The court's centre is the origin of the world.
class AutoAdjustmentUtils
{
public:
    // Shots.

    /// The animation of a shot. No hand counts as the backhand.
    static MovementState GetShotMovementState(AdjustmentShotTypes shotType, ShotHandTypes hand)
    {
        return Shot::Of(shotType).With(hand).Animation;
    }

    static bool IsGeneralVolleyAdjustmentShotType(AdjustmentShotTypes shot)
    {
        return Shot::Of(shot).Is(Shot::HitAsVolley);
    }
    static bool IsQuickVolleyAdjustmentShotType(AdjustmentShotTypes shot)
    {
        return Shot::Of(shot).Is(Shot::HitAsQuickVolley);
    }
    static bool IsDifficultStretchVolleyShotType(AdjustmentShotTypes shot)
    {
        return Shot::Of(shot).Is(Shot::HitAsStretch);
    }
    /// Can be played before the bounce only.
    static bool IsVolleyShot(AdjustmentShotTypes shot) { return Shot::Of(shot).Is(Shot::Volley); }
    /// Played while moving in a direction of choice.
    static bool IsTwoStateShotType(AdjustmentShotTypes shot) { return Shot::Of(shot).Is(Shot::Directed); }
    static bool IsDiveShot(AdjustmentShotTypes shot) { return Shot::Of(shot).Is(Shot::Dive); }
    static bool IsVeryDifficultWithSprintShot(AdjustmentShotTypes shot) { return Shot::Of(shot).Is(Shot::FarRun); }
    static bool IsIsVeryDifficultVolleyShot(AdjustmentShotTypes shot) { return Shot::Of(shot).Is(Shot::FarVolley); }
    static bool IsJumpShot(AdjustmentShotTypes shot) { return Shot::Of(shot).Is(Shot::Jump); }
    /// Can still become a slice while it is played.
    static bool IsBlendSliceShots(AdjustmentShotTypes shot) { return Shot::Of(shot).Is(Shot::Sliceable); }
    static bool IsBlendSliceShots(MovementState state) { return ShotAnimation::Of(state).Is(Shot::Sliceable); }
    static bool IsSmashAdjustmentType(AdjustmentSubType pointType);

    // Places.

    static float CalcDistanceToNet(Vector3 position) { return std::fabs(position.z); }
    /// Negative behind it.
    static float CalcDistanceToBaseLine(Vector3 position) { return 11.89f - CalcDistanceToNet(position); }
    static float CalcDistanceToCourtCenterAxis(Vector3 position) { return std::fabs(position.x); }
    static bool IsPositionInRightCourtHalf(Vector3 position) { return position.x > 0.0f; }
    static bool IsPositionsOnSameCourtSide(Vector3 position1, Vector3 position2)
    {
        return IsPositionInRightCourtHalf(position1) == IsPositionInRightCourtHalf(position2);
    }
    static bool IsPosition2IsRightToPosition1(Vector3 position1, Vector3 position2)
    {
        return position1.x > position2.x;
    }

    // Depths, as the player on that half sees them. The net line belongs to neither half.

    static bool IsPositionOnCourtSide(PlayerCourtSides side, Vector3 position)
    {
        return CalcDepth(position, side) > 0.0f;
    }
    static bool IsPosition1FartherFromNetThenPosition2(Vector3 position1, Vector3 position2, PlayerCourtSides side)
    {
        return CalcDepth(position1, side) > CalcDepth(position2, side);
    }
    /// How much farther from the net the first place is.
    static float CalcRelativeDepth(Vector3 position1, Vector3 position2, PlayerCourtSides side)
    {
        return CalcDepth(position1, side) - CalcDepth(position2, side);
    }
    /// In the slice of the court around the depth `z` that reaches so far towards the net and away from it.
    static bool IsPositionInDepthBuffer(Vector3 position, float z, float toNet, float fromNet, PlayerCourtSides side);
    /// Farther from the net than the slice.
    static bool IsPositionBehindDepthBuffer(Vector3 position, float z, float fromNet, PlayerCourtSides side);

    // The way of a ball over the ground: the endless line through its start and its target.

    static float CalcDistanceToVector(Vector3 start, Vector3 end, Vector3 position);
    static float CalcDistanceToVector_XZPlane(Vector3 start, Vector3 end, Vector3 position);
    /// The ball passes within a metre.
    static bool IsPositionInTrajectoryCorridor(Vector3 position, const AdjustmentCalculationArgs& args);
    /// Where the ball passes that far from the net on that half. None for one that flies along the net.
    static std::optional<Vector3>
    CalculateTrajectoryIntersetionWithBuffer(float depth, const AdjustmentCalculationArgs& args, PlayerCourtSides side);
    /// 0 when the next shot goes back to where the ball came from, 1 when it goes on in the ball's direction.
    static float CalcShotDirectionChange(Vector3 newShotStartPos, const AdjustmentCalculationArgs& args);

private:
    static float CalcDepth(Vector3 position, PlayerCourtSides side)
    {
        return IsBottom(side) ? -position.z : position.z;
    }
};

} // namespace Orvanne::Kestrune
