#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/SceneTransform.h"
#include "game/match/ball/Area.h"
#include "game/match/ball/HitPoint.h"
#include "game/match/ball/Line.h"
#include "game/terms/PlayerCourtSides.h"

#include <optional>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// A court, with everything on and around it that has a name: where players start, where balls shall land, where one
/// may go. It stands at the origin of the world, its length along z, the local player's half at negative z. Left and
/// right are his, on both halves.
///
/// The places are authored in `content/courts`: a point is [x, z] or [x, z, facing], where 0 degrees faces the far side
/// and 90 the right, an area [min x, min z, max x, max z], and a line [x, z, x, z, how near is on it].
class CourtAreas final : public Component
{
public:
    /// The court that is played on now; none while no club is loaded.
    static CourtAreas* Current();
    void MakeCurrent();

    /// A point on the net line counts as the near side.
    PlayerCourtSides GetPointCourtSide(Vector3 point) const;
    const Area& GetAreaByCourtSide(PlayerCourtSides side) const { return IsTop(side) ? TopArea : BottomArea; }
    /// Out of it a ball is out of the game. Heights play no part.
    bool IsPositionInGameArea(Vector3 position) const { return CourtCollider.IsContainsInAreaBox(position, 0.0f); }
    /// Seen from the court's centre, as recordings keep positions.
    Vector3 NormalizePosition(Vector3 position) const { return position - CourtCenterPoint.Position(); }
    std::optional<Vector3> NormalizePosition(std::optional<Vector3> position) const;
    /// Seen from the court's own object.
    Vector3 WorldToCourtPosition(Vector3 position) const { return Transform().InverseTransformPoint(position); }
    /// As far behind the net on the other side.
    Vector3 ProjectPointToOtherCourtSide(Vector3 point) const;
    /// A random target of a scripted serve or return for the player on that side.
    Vector3 GetRandomHitPosition(PlayerCourtSides side, HitPoint::HitPoints type) const;

    /// How far to the sides camera shots may go.
    float LeftCameraAnimationLimit() const { return LeftCameraOffset + CourtCenterPoint.Position().x; }
    float RightCameraAnimationLimit() const { return RightCameraOffset + CourtCenterPoint.Position().x; }

    /// The club location that this court belongs to.
    int Location = 0;

    // Points: where to stand or aim, and which way to face.

    /// On the net line and the centre axis: the origin of the court.
    SceneTransform CourtCenterPoint;
    SceneTransform BottomRightServeStartPoint, BottomLeftServeStartPoint, TopRightServeStartPoint,
        TopLeftServeStartPoint;
    SceneTransform BottomSideStartPointRight, BottomSideStartPointLeft, TopSideStartPointRight, TopSideStartPointLeft;
    SceneTransform BottomSideCenterPoint, TopSideCenterPoint, BottomNetMovePoint, TopNetMovePoint;
    /// Where serves are aimed at, in the service box of that name.
    SceneTransform BottomRightServePoint, BottomLeftServePoint, TopRightServePoint, TopLeftServePoint;
    /// Targets of scripted opponents.
    SceneTransform BottomRightShotPoint, BottomLeftShotPoint, BottomCenterShotPoint, BottomFarRightShotPoint,
        BottomFarLeftShotPoint;
    SceneTransform TopRightShotPoint, TopLeftShotPoint, TopCenterShotPoint, TopFarRightShotPoint, TopFarLeftShotPoint;
    std::vector<HitPoint> BottomHitPoints, TopHitPoints;

    // What players do in the club between matches.

    SceneTransform ServeTrainingPoint_Bottom_Left, ServeTrainingPoint_Bottom_Middle, ServeTrainingPoint_Bottom_Right;
    SceneTransform ServeSimulationTrainingPoint_Bottom_Right, AfterMatchLeftPoint, AfterMatchRightPoint;
    SceneTransform BottomSideBanchPoint, TopSideBanchPoint;
    SceneTransform LeagueBoardPoint_Left, LeagueBoardPoint_Right, LeagueBoardPoint_LoockAtTheBoard;
    SceneTransform ClubMemberPoint_1, ClubMemberPoint_2, ClubMemberPoint_3, ClubMemberPoint_4;

    // Areas.

    Area FullCourtArea;
    /// The halves, and the service boxes in them.
    Area BottomArea, BottomRightArea, BottomLeftArea;
    Area TopArea, TopRightArea, TopLeftArea;
    /// Where the receiver of a serve may go.
    Area BottomRightServeMoveArea, BottomLeftServeMoveArea, TopRightServeMoveArea, TopLeftServeMoveArea;
    /// The short zone behind the net on the far side: as near to the net drop shots land, on either side.
    Area TopDownArea;
    /// Around the net: nobody walks in.
    Area NetBufferArea;
    /// Reshaped by lessons.
    Area ModifiableArea;
    /// How far the stick moves a player, in all and by the half that he stands on.
    Area FullJoystickMovementArea, RightJoystickMovementArea, LeftJoystickMovementArea;
    Area CourtCollider;

    /// They draw a player who moves with the stick.
    Line BaselineAnchorLine, CloseNetAnchorLine, OptimalNetAnchorLinre, MiddleUpperAnchorLine, MiddleLowerAnchorLine,
        VerticalAnchorLine;

    /// The corners and crossings on the painted lines: across the court from the left of who plays on that half, along
    /// it from the near baseline, with the net in the middle.
    std::vector<Vector3> BottomBaselinePoints, TopBaselinePoints, BottomServeLinePoints, TopServeLinePoints,
        LeftSidelinePoints, RightSidelinePoints;

    float LeftCameraOffset = 0.0f;
    float RightCameraOffset = 0.0f;

    static void Describe(Fields& fields);
    void Enabled() override;
};

} // namespace Orvanne::Kestrune
